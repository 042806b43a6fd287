/*
 * Brings up the valley map and leads from it to the areas or home. A first arrival shows the
 * title, a return skips it; both then go through CheckResources, LoadMap and TitleEnd to Init,
 * which reads the difficulty and sets the locks. Locks, guide and settings are members of the same
 * class, and share the scene objects found in OnCreated. The flags kFirstGuide and UnlockFlag
 * decide what can be entered.
 */
#include "games/animalmath/zoo/animal_math_map.h"

#include "engine/ui/canvas_group.h"
#include "engine/widgets/button.h"
#include "foundation/app/app.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/saves/player_save_data_manager.h"
#include "games/animalmath/data/resource_download_page.h"
#include "games/animalmath/zoo/zoo_rules.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "shell/parents/game_play_time_manager.h"

namespace AnimalMath {
namespace {

constexpr char kMapMusic[] = "BGM_scene1";
constexpr float kTitleSeconds = 2, kTitleFadeSeconds = 0.5f;

} // namespace

COMPONENT(AnimalMathMap);

void AnimalMathMap::OnCreated()
{
    mSettings = Get("Map_0");
    mMap = Get("Map_1");
    mGuider = mMap->Get("Guider");

    OnClick("Map_1/RainforestBtn", {this, &AnimalMathMap::OnClickRainforest});
    // These two go through the lock check, and the click sound is made there, so that a press
    // during the keeper's dialog stays silent.
    mMap->Get<Button>("GrasslandsBtn")->onClick.Add({this, [this] { OnClickLockedArea(Area::Grassland); }});
    mMap->Get<Button>("DesertBtn")->onClick.Add({this, [this] { OnClickLockedArea(Area::Desert); }});
    OnClick("Map_1/ReturnBtn", {this, &AnimalMathMap::OnClickMap1ReturnBtn});
    OnClick("Map_1/LevelBtn", {this, &AnimalMathMap::OnClickLevelBtn});
    mMap->Get<Button>("TestButton")->onClick.Add({this, &AnimalMathMap::OnClickTestBtn});
    OnClick("Map_1/Guider/Dialog/NextBtn", {this, &AnimalMathMap::OnClickNext});
    BindSettings();
    mMap->Get("TestButton")->SetActive(HostValues::DEBUG);

    // Whatever else is stored counts as addition; storing that makes the other scenes agree.
    if (AnimalSave::GetGameLevel() != GameLevel::Feeding)
        AnimalSave::SetGameLevel(GameLevel::Addition);
    Commons::SendGameEvent("animalmath_map1");
}

void AnimalMathMap::OnStarted()
{
    if (GameDataManager::instance.isBack2Map)
        CheckResources();
    else
        Start(InitTitle());
}

Routine AnimalMathMap::InitTitle()
{
    Music(kMapMusic);
    // The covers are set before anything is loaded, so the map under the title already shows the
    // right locks.
    InitMap();
    Voice("zuri_1");
    co_await Seconds(kTitleSeconds);
    CheckResources();
}

void AnimalMathMap::CheckResources()
{
    const Ref<ResourceDownloadPage> download = Get<ResourceDownloadPage>("ResourceDownload");
    // On success the callback starts LoadMap; giving up leads home. The page is active afterwards
    // only if something has to be fetched.
    download->Ensure(GameResourceManager::kBookId, {this, [this] { Start(LoadMap()); }}, GoHome);
    if (download->IsActive()) { // The title has been seen: the map fades up from the page's sky.
        Hide(Get("title/Bg"), Get("title/Image_title"));
        Show(Get("title/Sky"));
    }
}

Routine AnimalMathMap::LoadMap()
{
    const std::shared_ptr<PagePayload> payload = OpenPack();
    // A pack that can't be opened isn't fatal: the failure page offers another CheckResources,
    // which comes back here, or the way home.
    if (!payload)
        co_return Get<ResourceDownloadPage>("ResourceDownload")
            ->ShowFailure({this, &AnimalMathMap::CheckResources}, GoHome);
    const Pending<bool> bundles = LoadBundles(payload->sceneMap1);
    // The template comes from these bundles, so it is asked for only after they have finished.
    co_await bundles;
    Log::I("LoadBundlesFinish");
    const Pending<Ref<Template>> valley = LoadTemplate("map1");
    PutBehind(co_await valley, mMap);
    co_await TitleEnd();
}

Routine AnimalMathMap::TitleEnd()
{
    // InitTitle didn't run on a return, so the music starts here, and the title goes without a
    // fade.
    if (GameDataManager::instance.isBack2Map) {
        Music(kMapMusic);
    } else {
        co_await TweenAlpha(Get<CanvasGroup>("title"), 0, kTitleFadeSeconds);
    }
    Hide(Get("title"));
    GamePlayTimeManager::BeginAfterCheck(object(), {this, &AnimalMathMap::Init});
    // The flag serves one arrival only; left set, a later start would skip the title.
    GameDataManager::instance.isBack2Map = false;
}

void AnimalMathMap::Init()
{
    // Has to come before InitTips, which places its pages by the level in force.
    LoadGameLevel();
    if (!kFirstGuide.IsSet())
        InitTips();
    // Coming from feeding, the child passes straight on to the rainforest. The settings that
    // InitTips may just have opened are hidden again first.
    if (GameDataManager::instance.preSceneName == "AnimalMathFeed") {
        Hide(mSettings);
        Click();
        OnClickRainforest();
    }
    InitLockMap();
}

void AnimalMathMap::EnterArea(Area area)
{
    StopVoice();
    GameDataManager::instance.EnterArea(area);
    GoThroughLoadingTo(SceneOf(area));
}

void AnimalMathMap::OnClickRainforest()
{
    // Going into the forest is what completes the welcome. From then on the forest stays uncovered
    // and the settings open with the quick choice.
    if (!kFirstGuide.IsSet())
        kFirstGuide.Store();
    EnterArea(Area::Rainforest);
}

void AnimalMathMap::OnClickLockedArea(Area area)
{
    // While the keeper is speaking, these areas neither answer nor click.
    if (mGuider->Get("Dialog")->IsActive())
        return;
    Click();
    if (UnlockFlag(area).IsSet()) {
        UnlockShownFlag(area).Set(); // Whoever is inside needn't be shown it opening.
        EnterArea(area);
    } else {
        // The hint names what is missing. The grassland gives zuri_15; the desert gives zuri_16 if
        // the grassland is open, and zuri_16_forest if that is closed too.
        Voice(area == Area::Grassland ? "zuri_15" : UnlockFlag(Area::Grassland).IsSet() ? "zuri_16" : "zuri_16_forest");
    }
}

void AnimalMathMap::OnClickMap1ReturnBtn()
{
    StopVoice();
    GoHome();
}

void AnimalMathMap::GoHome()
{
    // Cleared so that the next visit begins with the title again, even if loading was broken off
    // before TitleEnd.
    GameDataManager::instance.isBack2Map = false;
    SkeletonBundleLoader::Unload(false);
    GameSceneManager::TransferTo("03.Home", "LoadSceneWithLeave");
}

void AnimalMathMap::OnClickTestBtn()
{
    for (const Area area : {Area::Grassland, Area::Desert}) {
        // Opens both areas for both difficulties: two areas, two flags and two levels make eight
        // values. As the openings count as shown too, InitLockMap removes the covers without
        // animation.
        for (const SaveFlag& flag : {UnlockFlag(area), UnlockShownFlag(area)}) {
            flag.setFeeding();
            flag.setAddition();
        }
    }
    PlayerSaveDataManager::GetInstance().Flush(true);
    InitLockMap();
}

} // namespace AnimalMath
