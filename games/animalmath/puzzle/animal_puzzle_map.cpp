#include "games/animalmath/puzzle/animal_puzzle_map.h"

#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/storage/preferences.h"
#include "engine/time/clock.h"
#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/puzzle/puzzle_data.h"
#include "games/kit/pause/reminder.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::AnimalPuzzle {
namespace {

constexpr char kGuidedKey[] = "IsGuided";
constexpr int kBear = 0;

constexpr float kStripAtAnimals = -2605;
constexpr Vec2 kSwipeStart{1150, -110};
constexpr float kArrivalPace = 6; // The share of the way that is left, a second.
constexpr float kAnimalShare = 0.7f; // Of the width of its button.
constexpr float kSwipeEndX = -250, kSecondsUntilTapHint = 4.5f;

} // namespace

COMPONENT(AnimalPuzzleMap);

void AnimalPuzzleMap::OnCreated()
{
    _map1Trans = Get("Map_1");
    _map2Trans = Get("Map_2");
    _handImageTrans = _map2Trans->Get("HandImage");
    _scrollRect = _map2Trans->Get<ScrollView>("Scroll View");
    _animalBtnList = {_scrollRect->content->Get("Animal2Btn"), _scrollRect->content->Get("Animal3Btn")};
    _clickTipUI = _animalBtnList[kBear]->Get("ClickAnimation");

    _map1Trans->Get<Button>("RainforestBtn")->onClick.Add({this, &AnimalPuzzleMap::OnClickRainforest});
    _map1Trans->Get<Button>("ClearDataBtn")->onClick.Add({this, &AnimalPuzzleMap::OnClickClearData});
    _map1Trans->Get<Button>("LevelReturnBtn")->onClick.Add([] {
        SceneTransfer::CloseIfPresent(GameSceneManager::LoadHome);
    });
    _map2Trans->Get<Button>("ReturnBtn")->onClick.Add({this, &AnimalPuzzleMap::OnClickReturn});
    _map2Trans->Get<Reminder>()->onSpeaking.Add({this, [this] { Reminder::ComeBackTo(_animalBtnList); }});
    for (int level = 0; level < kLevels; ++level)
        _animalBtnList[level]->Get<Button>()->onClick.Add({this, [this, level] { OnClickAnimal(level); }});
    Device::PauseChanged().Add({this, [](bool) { Preferences::DeleteKey(kGuidedKey); }});
    InitUI();
}

void AnimalPuzzleMap::OnStarted()
{
    GamePlayTimeManager::BeginAfterCheck(object(), {this, &AnimalPuzzleMap::InitLevel});
}

void AnimalPuzzleMap::InitUI()
{
    Show(_map1Trans);
    Hide(_map2Trans, _clickTipUI);
    _isGuided = Preferences::GetInt(kGuidedKey) == 1;
    _map2Trans->Get("Guider")->SetActive(!_isGuided);
}

void AnimalPuzzleMap::InitLevel()
{
    if (!Preferences::HasKey(kGuidedKey))
        Voice("pimbo_01");
    for (int level = 0; level < kLevels; ++level)
        if (const Ref<Object> shadow = _animalBtnList[level]->Get("shadow"); shadow->ChildCount() == 0)
            CreateAnimal(level, shadow);
    if (GameDataManager::instance.preSceneName == "AnimalFeed")
        OnClickRainforest();
}

void AnimalPuzzleMap::ResetUI()
{
    StopTasks();
    KillTweens(_handImageTrans);
    Hide(_handImageTrans, _clickTipUI);
    _handImageTrans->SetLocalPosition(kSwipeStart);
}

void AnimalPuzzleMap::OnClickRainforest()
{
    Hide(_map1Trans);
    Show(_map2Trans);
    _isClickReturn = _isArrive = false;
    _scrollRect->horizontal = true;
    ResetUI();

    _scrollRect->content->SetLocalPosition({_isGuided ? kStripAtAnimals : 0, _scrollRect->content->LocalPosition().y});
    if (_isGuided)
        return;
    Voice("pimbo_02", {this, [this] {
                           if (!_isClickReturn && !_isGuided && !_isArrive)
                               Voice("pimbo_03");
                       }});
    Show(_handImageTrans);
    TweenLocalX(_handImageTrans, kSwipeEndX, 1).SetLoops(kEndless);
}

void AnimalPuzzleMap::OnFrame()
{
    if (IsWaitingForSwipe())
        CheckIsArrive();
    // The child can no longer scroll, so neither a wild swipe nor a turn of the tablet may leave the bear out of sight.
    if (_isArrive)
        GlideToBear();
}

void AnimalPuzzleMap::GlideToBear()
{
    const Vec2 way = _scrollRect->WayTo(*_animalBtnList[kBear]);
    _scrollRect->content->SetAnchoredPosition(_scrollRect->content->AnchoredPosition() +
                                              way * std::min(kArrivalPace * Clock::FrameTime(), 1.f));
}

/// Whoever sees all of the bear needs to swipe no further.
void AnimalPuzzleMap::CheckIsArrive()
{
    const Ref<Object> bear = _animalBtnList[kBear];
    const float right = bear->LocalPosition().x + kAnimalShare * bear->Size().x / 2;
    if (right + _scrollRect->content->LocalPosition().x > CanvasSize().x)
        return;
    _isArrive = true;
    _scrollRect->horizontal = false;
    Hide(_handImageTrans);
    Voice("pimbo_04");
    After(kSecondsUntilTapHint, [this] { Show(_clickTipUI); });
}

void AnimalPuzzleMap::OnClickAnimal(int level)
{
    if (level == kBear) {
        Preferences::SetInt(kGuidedKey, 1);
        _isGuided = true;
    }
    GameDataManager::instance.curLevel = level;
    GameSceneManager::LoadSceneAsync("AnimalPuzzle");
}

void AnimalPuzzleMap::OnClickReturn()
{
    Show(_map1Trans);
    Hide(_map2Trans);
    ResetUI();
    _isClickReturn = true;
    StopVoice();
}

void AnimalPuzzleMap::OnClickClearData()
{
    AnimalSave::DeleteAll();
    Preferences::DeleteKey(kGuidedKey);
    ResetUI();
    InitUI();
    InitLevel();
}

} // namespace Zelto::AnimalPuzzle
