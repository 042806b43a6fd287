#include "engine/assets/pictures.h"

#include <algorithm>
#include <sstream>

#include "engine/assets/unused_assets.h"
#include "engine/base/log.h"
#include "engine/base/parse_number.h"
#include "engine/gfx/shapes.h"
#include "engine/scene/field_text.h"

namespace engine {
namespace {

constexpr std::string_view kPictureExtensions[] = {".png", ".jpg"};
constexpr std::string_view kSheetExtension = ".sheet";
constexpr std::string_view kIndexQuery = "?index=";

/// Shared while anybody holds it, but not kept in memory for nobody.
TexturePtr TextureOfFile(const std::string& file, AssetSource& source)
{
    // The source keeps only a weak reference, so the texture goes with its last holder. One that
    // is still held but already destroyed is made anew below.
    auto& shared = source.Kept<std::weak_ptr<Texture>>(file);
    TexturePtr texture = shared ? shared->lock() : nullptr;
    if (!texture || texture->IsDestroyed()) {
        texture = Texture::FromBytes(source.Read(file).value_or(""), file);
        shared = std::make_shared<std::weak_ptr<Texture>>(texture);
    }
    return texture;
}

SpriteSheet ReadSheet(const std::string& file, const std::string& text, const TexturePtr& texture)
{
    SpriteSheet sheet;
    std::istringstream lines(text);
    int number = 1;
    for (std::string line; std::getline(lines, line); ++number) {
        std::istringstream words(line);
        Sprite sprite{.texture = texture};
        auto& [x, y, width, height] = sprite.area;
        if (!(words >> sprite.name))
            continue;
        if (!(words >> x >> y >> width >> height) || !texture->Holds(sprite.area)) {
            LogError("{}:{}: Write a name, then x, y, width and height of a part of the picture.", file, number);
            // One bad line empties the whole sheet; skipping it would shift the index of each
            // sprite after it.
            return {};
        }
        // The file measures from the top, the area from the bottom: in a picture 256 high, y 10
        // with height 40 becomes 206.
        y = texture->Height() - y - height;
        sheet.push_back(std::make_shared<Sprite>(std::move(sprite)));
    }
    if (sheet.empty())
        LogError("{}:1: The sheet is empty. Write one sprite a line.", file);
    return sheet;
}

bool FreeSheetIfUnused(const std::string& file)
{
    auto& sheet = BuiltInAssets().Kept<SpriteSheet>(file);
    // A count of 1 means that only the kept sheet holds the sprite. A single sprite in use
    // elsewhere keeps the whole sheet.
    if (sheet && std::ranges::all_of(*sheet, [](const SpritePtr& sprite) { return sprite.use_count() == 1; }))
        sheet.reset();
    return !sheet;
}

} // namespace

TexturePtr FindTexture(std::string_view path, AssetSource& source)
{
    // Both extensions are tried in the given source before the built-in assets, so a bundle's .jpg
    // wins over a built-in .png.
    for (AssetSource* holder : {&source, &BuiltInAssets()})
        for (const std::string_view extension : kPictureExtensions)
            if (const std::string file = std::string(path).append(extension); !holder->IsGone() && holder->Has(file))
                return TextureOfFile(file, *holder);
    return nullptr;
}

TexturePtr LoadTexture(std::string_view path, AssetSource& source)
{
    TexturePtr texture = FindTexture(path, source);
    if (!texture)
        LogError("The picture \"{}\" is missing or is no whole PNG or JPEG.", path);
    return texture;
}

SpriteSheet FindSheet(std::string_view path, AssetSource& source)
{
    const std::string file = std::string(path).append(kSheetExtension);
    AssetSource& holder = source.SourceOf(file);
    const TexturePtr texture = holder.Has(file) ? FindTexture(path, holder) : nullptr;
    if (!texture)
        return {};

    auto& sheet = holder.Kept<SpriteSheet>(file);
    // Offered only when no sheet is kept, thus once for each time it is filled; after a freeing,
    // the next request offers it again.
    if (!sheet && &holder == &BuiltInAssets())
        OfferForFreeing([file] { return FreeSheetIfUnused(file); });
    if (!sheet || sheet->empty() || sheet->front()->texture != texture)
        sheet = std::make_shared<SpriteSheet>(ReadSheet(file, holder.Read(file).value_or(""), texture));
    return *sheet;
}

SpriteSheet LoadSheet(std::string_view path, AssetSource& source)
{
    const std::string file = std::string(path).append(kSheetExtension);
    // LoadTexture is asked first for its log line, as FindSheet says nothing of a missing picture.
    if (source.SourceOf(file).Has(file))
        return LoadTexture(path, source) ? FindSheet(path, source) : SpriteSheet{};
    LogError("The sheet \"{}\" is missing.", path);
    return {};
}

SpritePtr LoadSprite(std::string_view path, AssetSource& source)
{
    // Also cuts the query off path, so the lines below see the bare path.
    const int index = TakeSheetIndex(path);
    if (index < 0)
        return MakeSprite(LoadTexture(path, source), std::string(path.substr(path.rfind('/') + 1)));

    const SpriteSheet sheet = LoadSheet(path, source);
    if (index < std::ssize(sheet))
        return sheet[index];
    if (!sheet.empty())
        LogError("The sheet \"{}\" has no sprite number {}, only {} from 0 on.", path, index, sheet.size());
    return nullptr;
}

int TakeSheetIndex(std::string_view& path)
{
    const size_t query = path.rfind(kIndexQuery);
    if (query == path.npos)
        return -1;
    const auto index = ParseNumber<int>(path.substr(query + kIndexQuery.size()));
    // Without a readable number the path keeps its query. "icons?index=2" gives 2 and leaves
    // "icons"; a negative number is cut off too, but gives -1, which LoadSprite takes for a whole
    // picture.
    if (!index)
        return -1;
    path = path.substr(0, query);
    return std::max(*index, -1);
}

const SpritePtr& StandInSprite()
{
    static const SpritePtr sprite = MakeSprite(std::make_shared<Texture>(StandInBitmap()), "stand-in");
    return sprite;
}

void ReadField(FieldText& text, TexturePtr& texture)
{
    texture = LoadTexture(text.Take(), text.assets());
    if (!texture)
        texture = StandInSprite()->texture;
}

void ReadField(FieldText& text, SpritePtr& sprite)
{
    sprite = LoadSprite(text.Take(), text.assets());
    if (!sprite)
        sprite = StandInSprite();
}

} // namespace engine
