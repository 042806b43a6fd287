#include "games/cardalphabet/runner/map/map_scene.h"

#include "engine/time/clock.h"
#include "engine/ui/text.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "games/cardalphabet/runner/map/resource_download_page.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "shell/kit/click_action.h"
#include "shell/kit/fit/fits_screen.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr int kLevels = Common::alphabet.size();
constexpr float kItemSpacing = 1040;
constexpr Vec2 kFirstItemPlace{-12980, -936};
constexpr Vec3 kCharacterPlace{-55, -1055, 0};

constexpr float kWalkCheckSeconds = 0.1f;
constexpr float kLeastWalk = 10;       // from one check to the next
constexpr float kSecondLetterAt = 750; // this far scrolled, the character has come to B
constexpr float kHandGoalX = 250;

constexpr char kHomeScene[] = "03.Home";

bool ComesFromHome()
{
    return GameTmpDataManager::instance.mPreSceneName == kHomeScene;
}

void GoHome()
{
    GameSceneManager::TransferTo(kHomeScene);
}

} // namespace

COMPONENT(MapScene);
COMPONENT(ResourceDownloadPage);

void MapScene::OnCreated()
{
    transferPage = Get(ComesFromHome() ? "Loading" : "Transfer");
    Show(transferPage);

    Save().DropLooseItems();
    Data().lastIpSkinId = Save().ipSkinId;
    isGameReturn = std::exchange(Data().isGameingReturn, false);
    ClickAction::Bind(Get<Button>("Menu/NaviBack"), GoHome);

    mAlphabetScrollrect = Get<ScrollView>("Scroll View");
    mAlphabetContentTrans = mAlphabetScrollrect->Get("Viewport/Content");
    MakeLevelItems();
    clickAni = Get("ClickAnimation");
    ghostTrans = Get("GhostTrans");
    handImageTrans = Get("HandImage");
    Hide(clickAni, ghostTrans, handImageTrans);
}

void MapScene::MakeLevelItems()
{
    for (int index = 0; index < kLevels; ++index) {
        const Ref<Object> item = Get("Item1")->Copy(mAlphabetContentTrans);
        item->name = fmt::format("item{}", index);
        item->SetAnchoredPosition(kFirstItemPlace + Vec2{kItemSpacing * float(index), 0});
        item->SetScale(1);
        item->Get<Text>("Text")->text = fmt::format("关卡{}", index + 1);
        item->Get<Image>("Image")->sprite = At(mAlphabetItemBgSprites, index);
        ClickAction::Bind(item->Get<Button>("normalBtn"), {this, [this, index] { EnterLevel(index); }});
        Show(item);
        Plays(item->Get<Puppet>("alphabetSkele"), Idle(Common::alphabet[index]), Looping);
    }
}

void MapScene::CheckResources()
{
    // There is no map without the pack, so giving up leads home.
    Get<ResourceDownloadPage>("ResourceDownload")
        ->Ensure(GameDataManager::kBookId, {this, [this] { Start(LoadPack()); }}, GoHome);
}

Routine MapScene::LoadPack()
{
    GameDataManager& data = Data();
    data.SetGameBook(GameDataManager::kBookId);
    data.SetGamePage(GameDataManager::kPageId);
    const std::shared_ptr<PagePayload> payload = data.GetPagePayload();

    bool isWhole = payload != nullptr;
    if (payload) {
        SkeletonBundleLoader::SetBasePath(data.GetResourceBasePath().value());
        SkeletonBundleLoader::Unload(false);
        for (const AlphabetResource* resource : std::array{&payload->bgMap1, &payload->bgMap2, &payload->roadMonster,
                                                           &payload->ipAni, &payload->wordAni}) {
            const Pending<bool> loaded;
            SkeletonBundleLoader::LoadBundles(*this, resource->androidUrls, Unowned([loaded] { loaded.Set(true); }),
                                              false);
            co_await loaded;
        }
        Log::I("LoadBundlesFinish");
        const std::tuple<const char*, const char*, Ref<Template>*> templates[] = {
            {"bgmap1", "bgMap1", &data.bgMap[0]},
            {"bgmap2", "bgMap2", &data.bgMap[1]},
            {"roadmonster", "road_1", &data.roadMonster[0]},
            {"roadmonster", "road_2", &data.roadMonster[1]},
            {"roadmonster", "road_3", &data.roadMonster[2]},
            {"ipani", "ipAni", &data.ipAni},
            {"wordani", "wordAni", &data.wordAni}};
        for (const auto& [bundle, name, place] : templates) {
            co_await LoadTemplate(bundle, name, place);
            isWhole &= bool(*place);
        }
    }
    if (!isWhole) {
        Log::E("The runner's pack cannot be played");
        Get<ResourceDownloadPage>("ResourceDownload")->ShowFailure({this, &MapScene::CheckResources}, GoHome);
        co_return;
    }

    Log::I("FinishLoad");
    if (!ComesFromHome())
        co_await Plays(Get<Puppet>("Transfer/Skele"), IsLying() ? "zc4" : "zc3");
    Hide(transferPage);
    Init();
}

Routine MapScene::LoadTemplate(std::string bundle, std::string name, Ref<Template>* place)
{
    const Pending<Ref<Template>> loaded;
    SkeletonBundleLoader::LoadAsset(SkeletonBundleLoader::Find(bundle, false), name, loaded.Setter());
    *place = co_await loaded;
}

void MapScene::Init()
{
    const Ref<Object> character = Make(Data().ipAni, object(), "IpSkele");
    character->SetPlace(clickAni->Place() - 1);
    character->SetScale(1);
    character->SetLocalPosition(kCharacterPlace);
    mIpSkele = character->Get<Puppet>();
    Dress(mIpSkele);
    Plays(mIpSkele, "1currency_idle", Looping);

    const float x = std::clamp(Save().lastScrollrectX, -kItemSpacing * (kLevels - 1), 0.f);
    mAlphabetContentTrans->SetLocalPosition({x, mAlphabetContentTrans->LocalPosition().y, 0});
    GamePlayTimeManager::BeginAfterCheck(object(), {this, &MapScene::Guide});
}

void MapScene::Guide()
{
    if (!isGameReturn) {
        if (!Save().isFirstEnterMap)
            mGuide = Start(GuideFirstVisit());
    } else if (!Save().isFirstBackMap) {
        if (Data().gameReturnType == ReturnType::Settlement)
            mGuide = Start(GuideFirstReturn());
        else
            StartHandGuide();
    }
}

void MapScene::EnterLevel(int index)
{
    Log::I("{}", index);
    if (!Common::GetData(index, *Data().GetPagePayload()))
        return;
    Data().mCurrentLevelId = index;
    Save().lastScrollrectX = mAlphabetContentTrans->LocalPosition().x;
    GameSceneManager::TransferTo(GameDataManager::kPlayScene);
}

void MapScene::OnFrame()
{
    if (mIpSkele && (time -= Clock::FrameTime()) <= 0) {
        time = kWalkCheckSeconds;
        CheckWalk();
    }
    if (handImageTrans->IsActive())
        ghostEffect.Tick();
}

void MapScene::CheckWalk()
{
    const float nowPos = mAlphabetContentTrans->LocalPosition().x;
    const float moved = nowPos - std::exchange(oldPos, nowPos);
    SetGait(std::abs(moved) <= kLeastWalk ? Gait::Idle : moved > 0 ? Gait::Left : Gait::Right);

    const int letter = LetterInTheMiddle();
    if (letter < kLevels && !std::exchange(mIsLetterSpeaking, true))
        LetLetterSpeak(letter);
    if (letter >= 1) // A flick may pass B between two checks.
        EndHandGuide();
}

int MapScene::LetterInTheMiddle() const
{
    return int((std::abs(mAlphabetContentTrans->LocalPosition().x) - kSecondLetterAt) / kItemSpacing + 1);
}

void MapScene::SetGait(Gait gait)
{
    if (std::exchange(mGait, gait) == gait)
        return;
    if (gait == Gait::Idle) {
        StopMinorEffect();
    } else {
        mIpSkele->object().SetAngles({0, gait == Gait::Left ? 180.f : 0.f, 0});
        MinorEffect("word_IP_walk01", Looping);
    }
    Plays(mIpSkele, gait == Gait::Idle ? "1currency_idle" : "1currency_walk1", Looping);
}

void MapScene::LetLetterSpeak(int index)
{
    const Ref<Puppet> figure = LevelItem(index)->Get<Puppet>("alphabetSkele");
    const char letter = Common::alphabet[index];
    Plays(figure, Speak(letter)).OnComplete({this, [this, figure, letter] {
                                                 Plays(figure, Idle(letter), Looping);
                                                 mIsLetterSpeaking = false;
                                             }});
}

/// The list stays locked for this visit.
Routine MapScene::GuideFirstVisit()
{
    mAlphabetScrollrect->horizontal = false;
    for (int index = 0; index < kLevels; ++index)
        LevelItem(index)->Get<Button>("normalBtn")->SetEnabled(false);
    co_await Voice("word_34");
    co_await Voice("word_35");
    Save().isFirstEnterMap = true;
    Show(clickAni);
    LevelItem(0)->Get<Button>("normalBtn")->SetEnabled(true);
}

Routine MapScene::GuideFirstReturn()
{
    mAlphabetScrollrect->horizontal = false;
    co_await Voice("word_36");
    if (LetterInTheMiddle() < kLevels - 1) // Beyond the last, a swipe moves nothing.
        co_await Voice("word_37");
    StartHandGuide();
}

void MapScene::StartHandGuide()
{
    Save().isFirstBackMap = true;
    mAlphabetScrollrect->horizontal = true;
    Show(handImageTrans, ghostTrans);
    ghostEffect.Init(handImageTrans, ghostTrans);
    curTweener = TweenLocalX(handImageTrans, kHandGoalX, 1).SetLoops(kEndless);
}

void MapScene::EndHandGuide()
{
    curTweener.Kill();
    Hide(handImageTrans, ghostTrans);
}

} // namespace Zelto::CardAlphabet
