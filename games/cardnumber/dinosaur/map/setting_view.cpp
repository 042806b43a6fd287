/*
 * Leads the player through the settings pages and stores the chosen mode. CMD_SHOW_SETTING starts
 * LeafThrough, which presets the toggles, waits on each page for its confirm button and saves
 * after the last. It then hands control back to the map, by message for the first guide or by a
 * direct call if the mode has changed.
 */
#include "games/cardnumber/dinosaur/map/setting_view.h"

#include "engine/widgets/toggle.h"
#include "games/cardnumber/dinosaur/map/map_scene.h"

namespace Zelto::CardNumber {
namespace {

constexpr int kPages = 3;
constexpr float kPageAwayY = -2200, kPageInSeconds = 0.5f, kPageOutSeconds = 0.3f;

std::string TogglePath(GameMode mode)
{
    return fmt::format("Tip2/Level{}", int(mode) + 1);
}

} // namespace

COMPONENT(SettingView);

void SettingView::OnCreated()
{
    Hide(Get("Shadow"));
    for (int mode = 0; mode < kModeCount; ++mode)
        Get<Toggle>(TogglePath(GameMode(mode)))->onChanged.Add({this, [this, mode](bool isOn) {
                                                                    AudioManager::PlayButtonClickEffect();
                                                                    // Toggles also report being switched off, which must
                                                                    // not overwrite the choice.
                                                                    if (isOn)
                                                                        mCurGameMode = GameMode(mode);
                                                                }});
}

void SettingView::OnStarted()
{
    PresetMode();
    Listen(CMD_SHOW_SETTING, &SettingView::ShowSettingUI);
}

void SettingView::PresetMode()
{
    mLastGameMode = Save()->gameMode;
    mCurGameMode = Save()->Mode();
    Get<Toggle>(TogglePath(mCurGameMode))->SetOn(true);
    AudioManager::PlayButtonClickEffect();
}

void SettingView::ShowSettingUI()
{
    // A second request while the pages are open is ignored, or two coroutines would move the same
    // pages.
    if (!mLeafing.IsRunning())
        mLeafing = Start(LeafThrough());
}

Routine SettingView::LeafThrough()
{
    PresetMode();
    Show(Get("Shadow"));
    for (int number = 1; number <= kPages; ++number) {
        co_await ShowPage(number);
        if (number == kPages) {
            // The map's stories take this shadow as the sign of an open page, so they may go on
            // while the last page still slides out.
            Hide(Get("Shadow"));
            Log::I("mCurGameMode:{}", NameOf(mCurGameMode));
            Data().mCurrentGameMode = mCurGameMode;
            Save()->gameMode = int(mCurGameMode);
        }
        const Ref<Object> page = Get(fmt::format("Tip{}", number));
        co_await TweenLocalY(page, kPageAwayY, kPageOutSeconds);
        Hide(page);
    }

    if (Save()->isFirstPlaySettingGuide)
        Send(CMD_FIRST_GUIDE_SHOW);
    else if (mLastGameMode != int(mCurGameMode))
        Get<MapScene>("..")->ShowDiffertGameModeTips();
}

/// Until it is confirmed.
Routine SettingView::ShowPage(int number)
{
    const Ref<Object> page = Get(fmt::format("Tip{}", number));
    const Pending<bool> confirmed;
    OnClick(fmt::format("Tip{0}/Tip{0}ConfirmBtn", number), Unowned([confirmed] { confirmed.Set(true); }));
    Show(page);
    const Tween rising = TweenLocalY(page, 0, kPageInSeconds);
    VoiceFrom("AnimalMath/Aduios", fmt::format("zuri_{}", number + 1));
    co_await confirmed;
    // A quick confirmation can come within the half second of rising, and both tweens would then
    // pull at the page's y.
    rising.Kill();
}

} // namespace Zelto::CardNumber
