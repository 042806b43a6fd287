/*
 * Holds the steps that zoo scenes share: open the pack, load its bundles, take templates out of
 * them, and leave through the loading page. OpenPack sets the base path of the bundle loader, so
 * it comes before LoadBundles, and LoadTemplate finds a bundle only after that has finished. The
 * asynchronous steps return a Pending that the loader's callback fills.
 */
#include "games/animalmath/zoo/zoo_scene.h"

#include "engine/scene/scene.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "shell/kit/click_action.h"

namespace AnimalMath {

std::shared_ptr<PagePayload> ZooScene::OpenPack()
{
    GameResourceManager& pack = GameResourceManager::GetInstance();
    const std::shared_ptr<PagePayload> payload = pack.OpenPack();
    if (payload)
        SkeletonBundleLoader::SetBasePath(pack.GetResourceBasePath().value_or(""));
    // Done whether or not the pack opened, so old bundles do not linger after a failure.
    SkeletonBundleLoader::Unload(false);
    return payload;
}

Pending<bool> ZooScene::LoadBundles(const AnimalResource& resource)
{
    const Pending<bool> done;
    // The callback keeps its own copy of the handle, since this function returns before loading
    // ends.
    SkeletonBundleLoader::LoadBundles(*this, resource.androidUrls, Unowned([done] { done.Set(true); }), false);
    return done;
}

Pending<Ref<Template>> ZooScene::LoadTemplate(const std::string& name)
{
    const Ref<Bundle> bundle = SkeletonBundleLoader::Find(name, false);
    // A bundle that failed to load is not reported here as unlisted. The log line is for a name
    // that the loader does not know at all.
    if (!bundle && !SkeletonBundleLoader::HasFailed(name))
        Log::E("The pack lists no bundle {}", name);
    const Pending<Ref<Template>> loaded;
    SkeletonBundleLoader::LoadAsset(bundle, name, loaded.Setter());
    return loaded;
}

void ZooScene::PutBehind(const Ref<Template>& scenery, const Ref<Object>& parent)
{
    if (scenery)
        scenery->Copy(parent)->MakeFirst();
}

void ZooScene::GoThroughLoadingTo(std::string_view scene)
{
    // Both names are stored before the loading page is opened, so that they are in place when it
    // starts.
    GameTmpDataManager::instance.mTransferSceneName = scene;
    GameTmpDataManager::instance.mPreSceneName = Scene::Name();
    GameSceneManager::GoThroughLoading("LoadingSence");
}

void ZooScene::OnClick(std::string_view button, Action action) const
{
    ClickAction::Bind(Get<Button>(button), std::move(action));
}

} // namespace AnimalMath
