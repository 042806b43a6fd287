/*
 * Reads asset bundles from disk into two static sets and hands out templates from them.
 * LoadBundles starts LoadList on the host, which takes the entries in turn through LoadEntry and
 * then judges success by whether Find sees the key. The host is also kept, because LoadAsset
 * starts its own routine on it, so LoadBundles has to come first. Both sets are emptied through a
 * callback registered with the home scene.
 */
#include "games/kit/skeletons/skeleton_bundle_loader.h"

#include <filesystem>

#include "engine/storage/files.h"
#include "engine/storage/inside_folder.h"
#include "foundation/log/log.h"
#include "shell/home/home_scene.h"

namespace Zelto {
namespace {

[[maybe_unused]] const bool kUnloadsAtHome = HomeScene::RegisterOnCreated([] {
    SkeletonBundleLoader::Unload(false);
    SkeletonBundleLoader::Unload(true);
});

// "a/b/cat.x.y" gives "cat". Without a slash, npos + 1 wraps to 0 and the search begins at the
// start of the entry. Entries with the same file name in different folders share one key.
std::string BundleKeyOf(const std::string& entry)
{
    const std::string name = entry.substr(entry.rfind('/') + 1);
    return name.substr(0, name.find('.'));
}

std::string WithForwardSlashes(std::string path)
{
    std::ranges::replace(path, '\\', '/');
    return path;
}

Routine DeliverTemplate(Ref<Bundle> bundle, std::string name, Callback<Ref<Template>> callback)
{
    co_await NextFrame();
    callback(bundle ? bundle->LoadTemplate(name) : nullptr);
}

} // namespace

void SkeletonBundleLoader::LoadBundles(Component& host, std::vector<std::string> entries, Action done, bool inGame)
{
    mMono = host;
    host.Start(LoadList(std::move(entries), std::move(done), inGame));
}

Routine SkeletonBundleLoader::LoadList(std::vector<std::string> entries, Action done, bool inGame)
{
    Log::I(inGame ? "is in game" : "not in game");
    for (const std::string& entry : entries) {
        const std::string key = BundleKeyOf(entry);
        if (!Find(key, inGame))
            co_await LoadEntry(entry, inGame);
        if (Find(key, inGame))
            sFailedKeys.erase(key);
        else
            sFailedKeys.insert(key);
    }
    done();
}

Routine SkeletonBundleLoader::LoadEntry(std::string entry, bool inGame)
{
    const std::string path = WithForwardSlashes(std::filesystem::path(_basePath) / entry);
    Log::I("path:file://{}", path);
    // The slashes are turned here too, so that the check sees the same separators as the path that
    // is read.
    if (!StaysInsideFolder(WithForwardSlashes(entry))) {
        Log::E("The bundle {} lies outside its pack", entry);
        co_return;
    }

    const auto reading = OnWorker([path] { return TryReadFile(path); });
    std::optional<std::string> bytes = co_await reading;
    if (!bytes) {
        Log::E("Cannot read file://{}", path);
        co_return;
    }
    if (bytes->empty()) {
        Log::E("COULDN'T DOWNLOAD ASSET BUNDLE FROM URL (0 bytes)");
        co_return;
    }

    const auto unpacking = Bundle::FromBytes(std::move(*bytes), entry);
    const std::shared_ptr<Bundle> bundle = co_await unpacking;
    if (!bundle) {
        Log::E("assetBundle is null:{}", entry);
        co_return;
    }
    SetOf(inGame)[BundleKeyOf(entry)] = bundle;
    Log::I("{} name:===>{}", inGame ? "bundlesDictGame" : "bundlesDict", BundleKeyOf(entry));
}

Ref<Bundle> SkeletonBundleLoader::Find(std::string_view key, bool inGame)
{
    const auto found = SetOf(inGame).find(key);
    return found == SetOf(inGame).end() ? nullptr : found->second.get();
}

void SkeletonBundleLoader::LoadAsset(Ref<Bundle> bundle, std::string name, Callback<Ref<Template>> callback)
{
    mMono->Start(DeliverTemplate(bundle, std::move(name), std::move(callback)));
}

void SkeletonBundleLoader::Unload(bool inGame)
{
    // The exchange empties the set before the first bundle is unloaded, so Find cannot return one
    // that is going away.
    for (const auto& [key, bundle] : std::exchange(SetOf(inGame), {}))
        bundle->Unload();
}

} // namespace Zelto
