#pragma once

#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/raw_image.h"
#include "foundation/resources/audio_clip_loader.h"
#include "foundation/resources/texture_loader.h"

namespace Zelto {

/// Loads pictures and sounds by URL: "resource:///" + asset path (+ "?index=2" for a sprite of a sheet), an absolute
/// path, "file://" + path, or a web address.
///
/// The result comes in a later frame, and is none after a failure. A widget that is gone by then is left alone, and the
/// action still runs. False means that nothing was started, and nobody will be called.
class ResourceManager final : public Component
{
public:
    using Url = std::optional<std::string>;

    static Ref<ResourceManager> GetInstance();

    static bool Load(Url url, Callback<SpritePtr> callback, bool disableCache = true);
    static bool Load(Url url, Callback<TexturePtr> callback, bool disableCache = true);
    static bool Load(Url url, Callback<AudioClipPtr> callback, bool disableCache = true);
    static bool Load(Url url, Ref<Image> image, Action action = {}, bool disableCache = true);
    static bool Load(Url url, Ref<RawImage> image, Action action = {}, bool disableCache = true);
    static bool Load(Url url, Ref<AudioSource> source, Action action = {}, bool disableCache = true);

    // The same for a built-in asset. An index below 0 means the whole picture.

    static bool LoadFromResources(std::string_view name, Callback<SpritePtr> callback);
    static bool LoadFromResources(std::string_view name, Callback<TexturePtr> callback);
    static bool LoadFromResources(std::string_view name, Callback<AudioClipPtr> callback);
    static bool LoadFromResources(std::string_view name, Ref<Image> image, Action action = {});
    static bool LoadFromResources(std::string_view name, Ref<RawImage> image, Action action = {});
    static bool LoadFromResources(std::string_view name, Ref<AudioSource> source, Action action = {});
    static bool LoadFromResources(std::string_view name, int index, Callback<SpritePtr> callback);
    static bool LoadFromResources(std::string_view name, int index, Callback<TexturePtr> callback);
    static bool LoadFromResources(std::string_view name, int index, Ref<Image> image, Action action = {});
    static bool LoadFromResources(std::string_view name, int index, Ref<RawImage> image, Action action = {});

    /// Trims the memory caches.
    static void CheckCache();

private:
    void OnCreated() override;
    /// Logs the request and completes the URL; none when nothing can be started.
    static Ref<ResourceManager> Prepare(Url& url);

    static inline Ref<ResourceManager> sInstance;
    Varnoki::Utils::TextureLoader mTextureLoader;
    Varnoki::Utils::AudioClipLoader mAudioClipLoader;
};

} // namespace Zelto
