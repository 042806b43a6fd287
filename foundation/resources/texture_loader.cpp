/*
 * Turns a URL into a texture in one of three ways: cut from the built-in assets, read from the
 * disk cache, or fetched as a file or web picture. The callback runs once for each load, with null
 * after a failure. A picture that came from the web goes to the disk cache after the callback, on
 * a worker.
 */
#include "foundation/resources/texture_loader.h"

#include "engine/assets/pictures.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "foundation/graphics/texture_utils.h"
#include "foundation/resources/resource_url.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"

namespace Varnoki::Utils {
namespace {

constexpr std::int64_t kTextureCacheBytes = 2'097'152;
// Too large for a 32-bit int, as are the times it is compared with.
constexpr std::int64_t kDiskCacheMilliseconds = 2'592'000'000; // 30 days

TexturePtr BuiltInTexture(const std::string& url)
{
    const std::string pathWithQuery = AssetPathOf(url);
    std::string_view path = pathWithQuery;
    const int index = TakeSheetIndex(path);
    if (index < 0)
        return FindTexture(path);

    const SpriteSheet sheet = FindSheet(path);
    TexturePtr cut;
    // An index past the end gives no texture: of three sprites, index 2 is the last.
    if (index < std::ssize(sheet))
        Guarded([&] { cut = TextureUtils::Sub(*sheet[index]->texture, sheet[index]->Bounds()); });
    return cut;
}

std::string DiskCacheFile(const std::string& url)
{
    return DataFolder() + "/cache/texture/" + Md5::ComputeString(url);
}

bool StillCounts(const std::string& file)
{
    const std::optional<FileInfo> info = InfoOfFile(file);
    return info && info->size > 0 &&
           TimeUtils::TimeInMillseconds() - TimeUtils::TicksToMilliseconds(info->writeTicks) < kDiskCacheMilliseconds;
}

void WriteToDiskCache(const std::string& url, std::string picture)
{
    // Taken before the work is handed over, so a busy worker doesn't make the file look younger.
    const std::int64_t now = TimeUtils::MillisecondsToTicks(TimeUtils::TimeInMillseconds());
    const auto write = [file = DiskCacheFile(url), picture = std::move(picture), now] {
        WriteFile(file, EncodePng(DecodePicture(picture)));
        SetWriteTime(file, now); // its age is judged by the app's clock
    };
    RunOnWorker(write, {});
}

} // namespace

TextureLoader::TextureLoader() : ResourceLoader(kTextureCacheBytes) {}

Routine TextureLoader::Load(std::string url, Callback<TexturePtr> action)
{
    if (url.starts_with(kResourceScheme)) {
        const TexturePtr texture = BuiltInTexture(url); // now, so that it is decoded during the wait
        co_await NextFrame();
        if (!texture)
            Log::E("Failed to load texture: {}", url);
        action(texture);
        co_return;
    }

    // Only the place to read from changes on a cache hit. The texture and the log keep the name in
    // url.
    std::string source = url;
    if (IsWebUrl(url) && StillCounts(DiskCacheFile(url))) {
        source = std::string(kFileScheme) + DiskCacheFile(url);
        Log::I("Sprite cache hit: {} => {}", url, source);
    }

    std::optional<std::string> bytes;
    co_await FetchUrl(source, bytes);
    const TexturePtr texture = bytes ? Texture::FromBytes(*bytes, url) : nullptr;
    if (!texture)
        Log::E("Failed to load sprite: {}", url);
    action(texture);
    // A picture from the disk cache has a file source here and isn't written again. So its age
    // runs on, and after 30 days it is fetched anew.
    if (texture && IsWebUrl(source))
        WriteToDiskCache(url, std::move(*bytes));
}

std::int64_t TextureLoader::CalculateElementSize(const Texture& item) const
{
    // Four bytes for each pixel: 512 x 512 counts as 1,048,576, half of kTextureCacheBytes.
    // Widening before the product keeps it from overflowing an int.
    return std::int64_t(item.Width()) * item.Height() * 4;
}

} // namespace Varnoki::Utils
