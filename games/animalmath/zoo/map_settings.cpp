// The page on which a parent chooses the difficulty: in three tips, or, having seen those once, with two toggles.

#include "foundation/log/log.h"
#include "foundation/saves/player_save_data_manager.h"
#include "games/animalmath/zoo/animal_math_map.h"
#include "games/animalmath/zoo/zoo_rules.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"

namespace AnimalMath {
namespace {

constexpr float kTipRiseSeconds = 0.5f, kTipSinkSeconds = 0.3f;
// The two choice pages lie side by side, this far apart; the one not chosen waits off to its side.
constexpr float kTipAwayY = -2100, kChoiceAwayY = -2272, kChoicePageDistance = 1800;

const char* ChoicePageOf(GameLevel level)
{
    return level == GameLevel::Feeding ? "Tip2/Level1" : "Tip2/Level2";
}

GameLevel OtherThan(GameLevel level)
{
    return level == GameLevel::Feeding ? GameLevel::Addition : GameLevel::Feeding;
}

} // namespace

void AnimalMathMap::BindSettings()
{
    using enum GameLevel;
    // Bound without the check in OnClickTip, since it changes no tip; it has its own check against
    // talking over itself.
    OnClick("Map_0/Tip1/Tip1Bg/Tip1SoundBtn", {this, &AnimalMathMap::OnClickTip1Sound});
    OnClickTip("Tip1/Tip1ConfirmBtn", {this, &AnimalMathMap::OnClickTip1Confirm});
    OnClick("Map_0/Tip2/Level1/Tip2RightBtn", {this, [this] { TurnTip2To(Addition); }});
    OnClick("Map_0/Tip2/Level2/Tip2LeftBtn", {this, [this] { TurnTip2To(Feeding); }});
    OnClickTip("Tip2/Level1/Tip2Confirm1Btn", {this, [this] { OnClickTip2Confirm(Feeding); }});
    OnClickTip("Tip2/Level2/Tip2Confirm2Btn", {this, [this] { OnClickTip2Confirm(Addition); }});
    OnClickTip("Tip3/Tip3ConfirmBtn", {this, &AnimalMathMap::OnClickTip3Confirm});
    OnClick("Map_0/ConfirmBtn", {this, &AnimalMathMap::OnClickConfirmBtn});
    OnClick("Map_0/Back", {this, &AnimalMathMap::SettingsBack});
    for (const GameLevel level : {Feeding, Addition}) {
        const Ref<Toggle> toggle = mSettings->Get<Toggle>(level == Feeding ? "Level1" : "Level2");
        toggle->onChanged.Add({this, [this, level, toggle](bool isOn) {
                                   if (toggle->IsActive())
                                       Click();
                                   // Only the toggle that goes on decides; one going off would
                                   // otherwise name the level just left.
                                   if (isOn)
                                       _selectLevel = level;
                               }});
    }
}

/// While tips change, the leaving one is deaf.
void AnimalMathMap::OnClickTip(std::string_view button, Action action)
{
    // The test is made at the press, not at binding. Without it a second press during the 0.8
    // seconds of a change would start another ChangeTip on the same objects.
    const auto answer = [this, click = ClickAction::Create(std::move(action))] {
        if (!mTipChange.IsRunning())
            click();
    };
    mSettings->Get<Button>(button)->onClick.Add({this, answer});
}

void AnimalMathMap::LoadGameLevel()
{
    _lastLevel = AnimalSave::GetGameLevel();
    ShowToggles();
}

void AnimalMathMap::ShowToggles()
{
    mSettings->Get<Toggle>(_lastLevel == GameLevel::Feeding ? "Level1" : "Level2")->SetOn(true);
    // Set outright, because a toggle that was already on may report no change, and a choice that
    // was given up would stay.
    _selectLevel = _lastLevel;
}

void AnimalMathMap::ShowQuickChoice(bool isShown)
{
    for (const char* name : {"ChoiceBg", "Level1", "Level2", "ConfirmBtn", "Back"})
        mSettings->Get(name)->SetActive(isShown);
}

void AnimalMathMap::OnClickLevelBtn()
{
    Commons::SendGameEvent("animalmath_click_map1_set");
    InitTips();
}

void AnimalMathMap::InitTips()
{
    Show(mSettings);
    // Whoever has finished the welcome gets the toggles along with the first tip; on the first
    // visit there are only the tips.
    ShowQuickChoice(kFirstGuide.IsSet());
    mSettings->Get("Tip1")->SetLocalPosition({0, kTipAwayY});
    // The voice waits until the tip has risen, so closing the page early must stop this move;
    // CloseSettings does.
    TweenLocalY(mSettings->Get("Tip1"), 0, kTipRiseSeconds).OnComplete({this, &AnimalMathMap::SayTip1});
    // The second tip is still out of sight, but its pages are set now to open on the level in
    // force.
    SlideTip2To(_lastLevel);
    Show(mSettings->Get(ChoicePageOf(_lastLevel)));
    Hide(mSettings->Get(ChoicePageOf(OtherThan(_lastLevel))));
}

void AnimalMathMap::SayTip1()
{
    const Ref<Puppet> speaker = mSettings->Get<Puppet>("Tip1/Tip1Bg/Tip1SoundBtn/Ani");
    // The speaker comes to rest when the voice ends, which ties the animation to the sound and not
    // to a fixed time.
    Voice("zuri_2", {this, [speaker] { Plays(speaker, "std"); }});
    Plays(speaker, "play", Looping);
}

void AnimalMathMap::OnClickTip1Sound()
{
    if (!AudioManager::GetInstance()->IsDubAudioPlaying())
        SayTip1();
}

void AnimalMathMap::OnClickTip1Confirm()
{
    Commons::SendGameEvent("animalmath_click_parent_confirm");
    StopVoice();
    // Going on with the tips gives up the quick choice, so that two ways of confirming aren't open
    // together.
    ShowQuickChoice(false);
    mTipChange = Start(ChangeTip("Tip1", kTipAwayY, "Tip2", "zuri_3"));
}

// The strings are taken by value because the routine outlives the call that started it. One tip
// sinks for 0.3 seconds, then the next rises for 0.5, and only then is it spoken.
Routine AnimalMathMap::ChangeTip(std::string from, float belowY, std::string to, std::string voice)
{
    // The tip may be confirmed while still rising, and that move would work against the sinking.
    KillTweens(mSettings->Get(from));
    co_await TweenLocalY(mSettings->Get(from), belowY, kTipSinkSeconds);
    co_await TweenLocalY(mSettings->Get(to), 0, kTipRiseSeconds);
    Voice(voice);
}

void AnimalMathMap::TurnTip2To(GameLevel level)
{
    const Ref<Object> left = mSettings->Get(ChoicePageOf(OtherThan(level)));
    // Both pages have to be visible while one pushes the other out; the leaving one is hidden at
    // the end of its move.
    Show(left, mSettings->Get(ChoicePageOf(level)));
    SlideTip2To(level).OnComplete({this, [left] { Hide(left); }});
    _selectLevel = level;
}

/// Gives the move of the page that leaves.
Tween AnimalMathMap::SlideTip2To(GameLevel level)
{
    const Ref<Object> coming = mSettings->Get(ChoicePageOf(level));
    const Ref<Object> leaving = mSettings->Get(ChoicePageOf(OtherThan(level)));
    // Quick turns back and forth would otherwise leave two moves pulling one page in opposite
    // directions.
    KillTweens(coming);
    KillTweens(leaving);
    TweenLocalX(coming, 0, kTipRiseSeconds);
    // Feeding is the left page, addition the right. Choosing feeding sends the addition page to
    // 1800; choosing addition sends the feeding page to -1800.
    return TweenLocalX(leaving, (level == GameLevel::Feeding ? 1 : -1) * kChoicePageDistance, kTipRiseSeconds);
}

void AnimalMathMap::OnClickTip2Confirm(GameLevel level)
{
    Commons::SendGameEvent(level == GameLevel::Feeding ? "animalmath_click_select_level1"
                                                       : "animalmath_click_select_level2");
    _selectLevel = level; // A toggle may have said otherwise before.
    mTipChange = Start(ChangeTip("Tip2", kChoiceAwayY, "Tip3", "zuri_4"));
}

void AnimalMathMap::OnClickTip3Confirm()
{
    Commons::SendGameEvent("animalmath_click_level_reset_confirm");
    mTipChange = Start(ConfirmTips());
}

Routine AnimalMathMap::ConfirmTips()
{
    co_await TweenLocalY(mSettings->Get("Tip3"), kTipAwayY, kTipSinkSeconds);
    Hide(mSettings);
    // The curtain is drawn only for a real change of level, since then the locks may change;
    // otherwise the map simply goes on.
    if (_selectLevel != _lastLevel) {
        const Pending<bool> closed;
        // The curtain outlives this scene, so it opens by itself.
        SceneTransfer::CloseIfPresent(Unowned([closed] {
            closed.Set(true);
            SceneTransfer::OpenIfPresent();
        }));
        // The new level and its locks are applied behind the closed curtain.
        co_await closed;
    }
    // The unlock flags are kept separately for each difficulty, so the level has to be in force
    // before InitLockMap reads them.
    ApplyLevel();
    InitLockMap();
    PlayMapGuide();
}

void AnimalMathMap::OnClickConfirmBtn()
{
    CloseSettings();
    ApplyLevel();
    CheckUnlockMap();
    InitLockMap();
    PlayMapGuide();
}

// Leaves without applying: ShowToggles puts the selection back to the level in force, so a later
// confirmation can't pick up the abandoned one.
void AnimalMathMap::SettingsBack()
{
    CloseSettings();
    ShowToggles();
    PlayMapGuide();
}

void AnimalMathMap::CloseSettings()
{
    // Stops the first tip from rising on and then speaking after the page has closed.
    KillTweens(mSettings->Get("Tip1"));
    StopVoice();
    Hide(mSettings);
}

void AnimalMathMap::ApplyLevel()
{
    _lastLevel = _selectLevel;
    AnimalSave::SetGameLevel(_lastLevel);
    // Written out at once, so the choice doesn't depend on a later save.
    PlayerSaveDataManager::GetInstance().Flush(true);
    ShowToggles();
    Log::I("----当前难度:{}", int(_lastLevel));
}

} // namespace AnimalMath
