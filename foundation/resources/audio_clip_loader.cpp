/*
 * Loads a clip from the built-in assets or as fetched bytes, and tells the base class its size for
 * the cache.
 */
#include "foundation/resources/audio_clip_loader.h"

#include "foundation/resources/resource_url.h"

namespace Varnoki::Utils {
namespace {

constexpr std::int64_t kClipCacheBytes = 2'097'152;

} // namespace

AudioClipLoader::AudioClipLoader() : ResourceLoader(kClipCacheBytes) {}

Routine AudioClipLoader::Load(std::string url, Callback<AudioClipPtr> action)
{
    if (url.starts_with(kResourceScheme)) {
        // Keeps the promise of the base class that the action never runs inside the call.
        co_await NextFrame();
        action(LoadAudioClip(AssetPathOf(url)));
        co_return;
    }

    std::optional<std::string> bytes;
    co_await FetchUrl(url, bytes);
    if (!bytes)
        Log::E("Failed to load audio clip: {}", url);
    const AudioFormat format = url.ends_with("ogg") ? AudioFormat::OggVorbis : AudioFormat::Mpeg;
    action(bytes ? ReadAudioClip(url, std::move(*bytes), format) : nullptr);
}

std::int64_t AudioClipLoader::CalculateElementSize(const AudioClip& item) const
{
    // Ten seconds of stereo at 44,100 Hz count as 441,000 * 2 * 2 = 1,764,000 bytes, most of the
    // cache's budget.
    return std::int64_t(item.samples) * item.channels * 2;
}

} // namespace Varnoki::Utils
