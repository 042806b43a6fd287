/*
 * Runs the map screen from loading to its per-frame work. OnCreated finds the scene's objects,
 * hooks up buttons and messages, and then checks the downloaded pack; LoadBundles fetches the
 * templates one after another, and Init lays the ground and raises isInit. That flag gates nearly
 * all of OnFrame and also releases the story coroutines waiting for dinosaurs. From then on each
 * frame either zooms in on the car, pans for the guide, or handles touches, random placements and
 * the camera. Data() carries the templates, the car's last spot and the return flag between this
 * scene and the game.
 */
#include "games/cardnumber/dinosaur/map/map_scene.h"

#include "engine/base/random.h"
#include "engine/time/clock.h"
#include "foundation/app/host_values.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/cardnumber/dinosaur/data/resource_download_page.h"
#include "games/cardnumber/dinosaur/map/placement.h"
#include "games/kit/pause/reminder.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"

namespace Zelto::CardNumber {
namespace {

constexpr float kSecondsBetweenPlacements = 60;
constexpr float kGuidePanX = -390;
constexpr float kEntryZoom = 3, kEntryZoomSeconds = 2;

constexpr const char* randomEffectName[] = {"effect_wind", "effect_dinosaurice_seagull", "effect_windsnow"};
constexpr float kSecondsBetweenFlights = 30, kFlightSeconds = 16, kFlightFromX = -2100, kFlightToX = 3300;
constexpr int kSeagullsInFlight = 3;

float SecondsToNextAmbientSound()
{
    // RandomInt leaves out its upper bound, as its use for array indices below shows, so this
    // gives 15 to 19 whole seconds.
    return float(RandomInt(15, 20));
}

using Loader = SkeletonBundleLoader;

Pending<Ref<Template>> FromBundle(std::string_view bundle, std::string name)
{
    // The setter completes the same Pending that is returned, so the caller can co_await the
    // template. An asset that could not be loaded is looked for only at the end of LoadBundles.
    const Pending<Ref<Template>> loaded;
    Loader::LoadAsset(Loader::Find(bundle, false), std::move(name), loaded.Setter());
    return loaded;
}

void GoHome()
{
    GameSceneManager::TransferTo("03.Home");
}

} // namespace

COMPONENT(MapScene);

void MapScene::OnCreated()
{
    Music("Au_Card_Fish_MapBgMusic");
    map = Get("Map2");
    car = map->Get("car");
    carSkele = car->Get<Puppet>("skele");
    follower = car->Get<PathFollower>();
    targetPos = map->Get("targetPos");
    dialog = Get("GuideUI/dialog");
    clickAnimation = Get("GuideUI/clickAnimation");

    Get("testBtn")->SetActive(HostValues::DEBUG);
    Get<Button>("testBtn")->onClick.Add({this, [this] {
                                             if (!isInit) // A level needs the dinosaurs that are still being loaded.
                                                 return;
                                             Data().mCurrentGameMode = Save()->Mode();
                                             GameSceneManager::TransferTo("CardNumberGame");
                                         }});
    OnClick("NaviBack", GoHome);
    OnClick("SettingBtn", {this, [this] {
                               Send(CMD_SHOW_SETTING);
                               StopPath();
                           }});
    Get<Button>("CollectBtn")->onClick.Add({this, [this] {
                                                StopVoice();
                                                ShowCollect();
                                            }});
    Get<Reminder>()->onSpeaking.Add({this, &MapScene::SeekDinosaur});
    follower->onWayFound.Add({this, &MapScene::OnPathComplete});
    Listen(CMD_MAP_DRAGON_COLLIDER_CAR, &MapScene::LoadLevel);

    // Drawn before the first frame, because a wait of 0 would drop below zero at once and set off
    // a sound immediately.
    waitPlaySeagullTime = SecondsToNextAmbientSound();
    CheckResources();
}

void MapScene::OnStarted()
{
    Start(ShowTipPage());
    ShowCollectBtnData();
    Listen(CMD_FIRST_GUIDE_SHOW, &MapScene::ShowGuidUI);
    Listen(CMD_FIRST_COLLECT_TO_MAP, &MapScene::FirstFromCollectToMap);
}

void MapScene::OnFrame()
{
    if (!isInit)
        return;
    if (isStartShowMixAuido && !Get("Collect")->IsActive() && !Get("bg_title")->IsActive() &&
        !Get("MaskShader")->IsActive())
        UpdateAmbience();

    // Entering a level wins over the guide's pan, and both keep fingers and new placements out.
    // The map's target is the car's position times -3, which cancels the car's offset once the map
    // is three times as large: a car at (100, -200) sends the map to (-300, 600).
    if (isEnter) {
        TweenAnchoredPosition(map, car->AnchoredPosition() * -kEntryZoom, kEntryZoomSeconds);
        TweenScale(map, kEntryZoom, kEntryZoomSeconds);
    } else if (isRefreshTips1) {
        MoveCamera();
    } else {
        for (const Touch& touch : Input::Touches())
            FollowFinger(touch);
        Refresh();
        FollowCar();
    }
    KeepHandInSight();
    Get<Reminder>()->SetEnabled(!IsOnItsWay() && !IsCovered());
}

// Loading

void MapScene::CheckResources()
{
    // There is no map without the pack, so giving up leads home.
    Get<ResourceDownloadPage>("ResourceDownload")
        ->Ensure(GameDataManager::kBookId, {this, [this] { Start(LoadBundles()); }}, GoHome);
}

Routine MapScene::LoadBundles()
{
    GameDataManager& data = Data();
    const std::shared_ptr<PagePayload> payload = data.OpenPack();
    if (!payload)
        co_return ShowBrokenPack();
    Loader::SetBasePath(data.GetResourceBasePath().value_or(""));
    data.collectImg = payload->collectImg;
    Loader::Unload(false);
    // The lists load strictly in turn, each iteration waiting for its own Pending before the next
    // list is requested.
    for (const auto list : {&PagePayload::dragon, &PagePayload::realdragon, &PagePayload::boom, &PagePayload::BG}) {
        const Pending<bool> loaded;
        Loader::LoadBundles(*this, (*payload.*list).androidUrls, Unowned([loaded] { loaded.Set(true); }), false);
        co_await loaded;
    }

    Log::I("LoadBundlesFinish");
    // Asset names count from 1 and ids from 0, so id 0 gets "dragon1".
    for (size_t i = 0; i < data.dragon.size(); ++i)
        data.dragon[i] = co_await FromBundle("dragons", fmt::format("dragon{}", i + 1));
    for (size_t i = 0; i < data.realDragon.size(); ++i)
        data.realDragon[i] = co_await FromBundle("realdragons", fmt::format("dragon{}", i + 1));
    data.boom = co_await FromBundle("boom", "boom");
    const Ref<Template> BG = co_await FromBundle("bg", "BG");

    // A single missing template makes the whole pack count as broken. Init is then not called, so
    // isInit stays false and the map doesn't react to taps.
    bool isWhole = data.boom && BG;
    for (int id = 0; id < Common::kDinosaurCount; ++id)
        isWhole = isWhole && data.dragon[id] && data.realDragon[id];
    if (isWhole)
        Init(*BG);
    else
        ShowBrokenPack();
}

void MapScene::ShowBrokenPack()
{
    Log::E("The map stays empty: the pack {} is broken", GameDataManager::kBookId);
    // Trying again goes back through CheckResources, so the pack is ensured and all bundles are
    // loaded from the start.
    Get<ResourceDownloadPage>("ResourceDownload")->ShowFailure({this, &MapScene::CheckResources}, GoHome);
}

void MapScene::Init(const Template& BG)
{
    const Ref<Object> land = BG.Copy(map);
    land->name = "BG";
    land->SetPlace(1);
    // Must come before carPos is reset below, since the placement keeps that spot free for the
    // returning car. It draws at once because curTime starts at INFINITY.
    Refresh();

    // Both values are taken out of Data() as they are read, so a later visit to the map won't act
    // on an old return.
    isGamingReturn = std::exchange(Data().isGameingReturn, false);
    if (isGamingReturn) {
        const int spot = std::exchange(Data().carPos, -1);
        // Spots run from 0 to 11, and -1 means none. Without a valid spot, or with playIndex at 2
        // or less, the car stays where the scene has put it.
        if (Save()->playIndex > 2 && spot >= 0 && spot < kMapSpots) {
            car->SetWorldPosition(map->Get("dragons")->Child(spot)->WorldPosition());
            isFollow = true;
        }
    }
    targetPos->SetWorldPosition(car->WorldPosition());
    // Raised last, when ground, car and target are in place: it lets OnFrame work and ends the
    // waits in RefreshTips1 and RefreshTips2.
    isInit = true;
    Log::I("isInit true");
}

// Dinosaurs

Ref<Dragon> MapScene::Place(int id, bool isRescued, Ref<Object> spot)
{
    const Ref<Dragon> dragon = Data().dragon[id]->Copy(spot)->Get<Dragon>();
    dragon->Init(id, isRescued);
    return dragon;
}

Routine MapScene::RefreshTips1()
{
    // The first dinosaur is pointed out until it has been rescued, which is playIndex 1 with
    // animal 0 unlocked. While isRefreshTips1 is set, OnFrame only moves the camera and taps are
    // ignored, so nothing disturbs the one-second pan.
    if (Save()->playIndex > 1 || (Save()->playIndex == 1 && Save()->mapAnimals[0].isUnlocked))
        co_return;
    isRefreshTips1 = true;
    co_await TweenAnchoredX(map, kGuidePanX, 1);
    isRefreshTips1 = false;
    co_await Until([this] { return isInit; });
    // Both the opening and the guide start this routine, so a dinosaur that already stands here is
    // kept.
    if (const Ref<Object> spot = map->Get("dragonTips1")->Child(0); !spot->FindInTree<Dragon>())
        Place(0, false, spot)->object().MakeFirst();
}

Routine MapScene::RefreshTips2()
{
    if (Save()->playIndex != 1)
        co_return;
    co_await Until([this] { return isInit; });
    // A spot's place among its siblings is its index in the current row of dragonsMap. Filled
    // spots are passed over, which makes a repeated call harmless.
    for (const Ref<Object>& spot : map->Get("dragonsTips2")->Children())
        if (spot->ChildCount() == 0) {
            const int id = Common::dragonsMap[Common::mapIndex][spot->Place()];
            Place(id, Save()->mapAnimals[id].isUnlocked, spot);
        }
}

void MapScene::Refresh()
{
    const std::shared_ptr<GameSave> save = Save();
    // Before playIndex 2 the dinosaurs come from the two tip routines instead. While the car runs
    // the clock stands still too, so its goal can't vanish on the way.
    if (save->playIndex < 2 || isCarRun)
        return;
    if (curTime < kSecondsBetweenPlacements) {
        curTime += Clock::FrameTime();
        return;
    }
    curTime = 0;
    // The list is emptied as it is read, so the loop below fills it with the new placement alone.
    for (const Ref<Dragon>& dragon : std::exchange(dragonList, {}))
        dragon->Disappear();
    for (const auto [spot, id] : DrawPlacement(*save, Data().carPos))
        dragonList.push_back(Place(id, save->mapAnimals[id].isUnlocked, map->Get("dragons")->Child(spot)));
}

// The album

void MapScene::ShowCollect()
{
    Show(Get("Collect"));
    Hide(Get("CollectBtn/reddot"));
    StopPath();
}

void MapScene::ShowCollectBtnData()
{
    const std::vector<Animal> animals = Save()->mapAnimals;
    // The red dot marks an animal that is unlocked but whose unlock effect hasn't been played; the
    // button itself needs just one unlocked animal.
    const auto awaitsReveal = [](const Animal& animal) { return animal.isUnlocked && !animal.isPlayLockEffect; };
    Get("CollectBtn")->SetActive(std::ranges::any_of(animals, &Animal::isUnlocked));
    Get("CollectBtn/reddot")->SetActive(std::ranges::any_of(animals, awaitsReveal));
}

// Wind and gulls

void MapScene::UpdateAmbience()
{
    waitPlaySeagullTime -= Clock::FrameTime();
    if (waitPlaySeagullTime < 0) {
        waitPlaySeagullTime = SecondsToNextAmbientSound();
        MinorEffect(randomEffectName[RandomInt(0, std::size(randomEffectName))]);
    }
    tempSeagullTime += Clock::FrameTime();
    if (tempSeagullTime > kSecondsBetweenFlights) {
        FlySeagulls();
        tempSeagullTime = 0;
        // The random wait starts over with the flight, so no other ambient sound follows for at
        // least 15 seconds.
        waitPlaySeagullTime = SecondsToNextAmbientSound();
        MinorEffect("effect_dinosaurice_seagull");
    }
}

void MapScene::FlySeagulls()
{
    const Ref<Object> flock = Get("seagullTrans");
    std::set<int> flying;
    // The set drops repeated draws, so this goes on until three different gulls are found. The
    // flock needs at least three children, or the loop would not end.
    while (flying.size() < kSeagullsInFlight)
        flying.insert(RandomInt(0, flock->ChildCount()));
    for (const Ref<Object>& seagull : flock->Children())
        seagull->SetActive(flying.contains(seagull->Place()));
    Show(flock);
    flock->SetLocalPosition({kFlightFromX, 0});
    // The 5400 units take 16 seconds, so the flock is hidden again before the next flight, which
    // is at least 30 seconds away.
    TweenLocalX(flock, kFlightToX, kFlightSeconds).OnComplete(Unowned([flock] { Hide(flock); }));
}

} // namespace Zelto::CardNumber
