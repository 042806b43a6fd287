/*
 * Serves textures, sprites and audio clips by URL through one object that survives scene changes.
 * The overloads narrow down step by step: names become resource URLs, widgets become callbacks,
 * and the callback versions hand over to the texture or the audio loader, each with a cache of its
 * own. Prepare comes first in each of these, as it completes the URL and finds the manager that
 * owns the running load.
 */
#include "foundation/resources/resource_manager.h"

#include "engine/scene/scene.h"
#include "foundation/resources/resource_url.h"

namespace Zelto {
namespace {

std::string ResourceUrl(std::string_view name, int index = -1)
{
    const std::string url = std::string(Varnoki::Utils::kResourceScheme).append(name);
    // Index 2 appends "?index=2", and a negative one nothing. Since the loaders cache by URL, each
    // index has its own entry.
    return index < 0 ? url : fmt::format("{}?index={}", url, index);
}

template <class Widget, class Item>
Callback<Item> IntoWidget(Ref<Widget> widget, void (Widget::*set)(Item), Action action)
{
    // The widget is tested when the item arrives, as it may have gone while the load ran. The
    // action runs in either case, and also after a failure, when the item is null.
    return Unowned([widget, set, action](Item item) {
        if (widget)
            (widget.get()->*set)(std::move(item));
        action();
    });
}

} // namespace

COMPONENT(ResourceManager);

Ref<ResourceManager> ResourceManager::GetInstance()
{
    // Looks for a manager placed in the scene before making one. The last return relies on Add
    // having run OnCreated, which is what sets sInstance.
    if (!sInstance)
        sInstance = Scene::First<ResourceManager>();
    if (!sInstance)
        Object::Make("ResourceManager")->Add<ResourceManager>();
    return sInstance;
}

void ResourceManager::OnCreated()
{
    // A second manager leaves the first in charge, and isn't kept across scene loads itself.
    if (sInstance && sInstance.get() != this)
        return;
    sInstance = this;
    // The manager owns both the caches and the running loads, so it has to outlast the scene that
    // asked for them.
    Scene::KeepAcrossLoads(object());
}

// Changes the caller's URL in place, so it must run before the URL is used. Null means that there
// was no URL.
Ref<ResourceManager> ResourceManager::Prepare(Url& url)
{
    Log::I("Resource manager loads: {}", url.value_or(""));
    if (!url)
        return nullptr;
    // A plain absolute path such as "/a/b.png" gets the file scheme in front; other URLs stay as
    // they are.
    if (url->starts_with('/'))
        url->insert(0, Varnoki::Utils::kFileScheme);
    return GetInstance();
}

// False means that no load was started and the callback won't be called. True only says that the
// URL was present; a failed load is told through the callback.
bool ResourceManager::Load(Url url, Callback<SpritePtr> callback, bool disableCache)
{
    const Ref<ResourceManager> manager = Prepare(url);
    if (!manager)
        return false;
    // Holds copies of the URL and the callback, since it may run long after this call. The cache
    // keeps textures, not sprites, so MakeSprite runs on each delivery, even for a cached texture.
    const auto asSprite = [url = *url, callback](TexturePtr texture) {
        if (!texture)
            Log::E("Failed to load texture: {}", url);
        callback(MakeSprite(std::move(texture)));
    };
    manager->mTextureLoader.Load(*manager, *url, Unowned(asSprite), disableCache);
    return true;
}

bool ResourceManager::Load(Url url, Callback<TexturePtr> callback, bool disableCache)
{
    const Ref<ResourceManager> manager = Prepare(url);
    // The URL is passed by reference while the callback is moved, as nothing here needs the
    // callback again.
    if (manager)
        manager->mTextureLoader.Load(*manager, *url, std::move(callback), disableCache);
    return bool(manager);
}

bool ResourceManager::Load(Url url, Callback<AudioClipPtr> callback, bool disableCache)
{
    const Ref<ResourceManager> manager = Prepare(url);
    if (manager)
        manager->mAudioClipLoader.Load(*manager, *url, std::move(callback), disableCache);
    return bool(manager);
}

bool ResourceManager::Load(Url url, Ref<Image> image, Action action, bool disableCache)
{
    // The type that the setter takes decides Item, and so which of the callback overloads does the
    // loading.
    return Load(std::move(url), IntoWidget(image, &Image::SetLoaded, std::move(action)), disableCache);
}

bool ResourceManager::Load(Url url, Ref<RawImage> image, Action action, bool disableCache)
{
    return Load(std::move(url), IntoWidget(image, &RawImage::SetLoaded, std::move(action)), disableCache);
}

bool ResourceManager::Load(Url url, Ref<AudioSource> source, Action action, bool disableCache)
{
    return Load(std::move(url), IntoWidget(source, &AudioSource::SetClip, std::move(action)), disableCache);
}

bool ResourceManager::LoadFromResources(std::string_view name, Callback<SpritePtr> callback)
{
    return Load(ResourceUrl(name), std::move(callback));
}

bool ResourceManager::LoadFromResources(std::string_view name, Callback<TexturePtr> callback)
{
    return Load(ResourceUrl(name), std::move(callback));
}

bool ResourceManager::LoadFromResources(std::string_view name, Callback<AudioClipPtr> callback)
{
    return Load(ResourceUrl(name), std::move(callback));
}

bool ResourceManager::LoadFromResources(std::string_view name, Ref<Image> image, Action action)
{
    return Load(ResourceUrl(name), image, std::move(action));
}

bool ResourceManager::LoadFromResources(std::string_view name, Ref<RawImage> image, Action action)
{
    return Load(ResourceUrl(name), image, std::move(action));
}

bool ResourceManager::LoadFromResources(std::string_view name, Ref<AudioSource> source, Action action)
{
    return Load(ResourceUrl(name), source, std::move(action));
}

// The index becomes part of the URL, so the loader sees an ordinary address and needs no parameter
// for it.
bool ResourceManager::LoadFromResources(std::string_view name, int index, Callback<SpritePtr> callback)
{
    return Load(ResourceUrl(name, index), std::move(callback));
}

bool ResourceManager::LoadFromResources(std::string_view name, int index, Callback<TexturePtr> callback)
{
    return Load(ResourceUrl(name, index), std::move(callback));
}

bool ResourceManager::LoadFromResources(std::string_view name, int index, Ref<Image> image, Action action)
{
    return Load(ResourceUrl(name, index), image, std::move(action));
}

bool ResourceManager::LoadFromResources(std::string_view name, int index, Ref<RawImage> image, Action action)
{
    return Load(ResourceUrl(name, index), image, std::move(action));
}

void ResourceManager::CheckCache()
{
    // Never null, as GetInstance makes a manager when there is none. The two loaders are trimmed
    // separately: each does nothing while its own cache is below its limit, however full the other
    // is.
    const Ref<ResourceManager> manager = GetInstance();
    manager->mTextureLoader.Organize();
    manager->mAudioClipLoader.Organize();
}

} // namespace Zelto
