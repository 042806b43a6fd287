/*
 * Lets a parent confirm and set the difficulty. At a first visit one coroutine asks two questions
 * in turn, each answered by a click that completes a pending value, and then calls back whoever
 * showed it. The other two pages work on the same saved difficulty, one writing it at a click, the
 * other reading it when shown and writing it back when hidden.
 */
#include "games/books/detective/map/parents_pages.h"

#include "engine/motion/tween.h"
#include "engine/widgets/toggle.h"
#include "foundation/analytics/event_tracker.h"
#include "games/books/detective/data/game_save.h"
#include "shell/kit/click_action.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto::TOLV {
namespace {

constexpr float kSettingsTipSeconds = 2, kSelectorSeconds = 0.1f;
constexpr std::pair<Difficulty, const char*> kDifficultyToggles[] = {
    {Difficulty::Simple, "GradeDifficultyImage/ToggleGroup/Simple"},
    {Difficulty::Medium, "GradeDifficultyImage/ToggleGroup/Medium"},
    {Difficulty::Difficult, "GradeDifficultyImage/ToggleGroup/Difficult"},
};

} // namespace

COMPONENT(UIParentsConfirmation);
COMPONENT(UISelectLevel);
COMPONENT(StartGameSettingPage);

void BindReported(const Ref<Button>& button, std::string eventId, Action action)
{
    // Listeners from before go first, so that binding a button again neither reports nor acts
    // twice. The event is added ahead of the action, which may close the page.
    button->onClick.Clear();
    button->onClick.Add(Unowned([eventId] { EventTracker::SendEvent(eventId); }));
    button->onClick.Add(ClickAction::Create(std::move(action)));
}

void UIParentsConfirmation::Show(Action doneCallback)
{
    // Stored before the page goes active, because Confirm, which OnStarted sets going, ends by
    // calling it.
    mDoneCallback = std::move(doneCallback);
    SetActive(true);
}

Routine UIParentsConfirmation::Confirm()
{
    co_await Ask("Dialog1", "Au_UniverseMaster_Guidance_8", "detective_map_click_parent_confirm");
    co_await Ask("Dialog2", "Au_UniverseMaster_Guidance_9", "detective_map_click_difficulty_confirm");
    Get("NaviSettings")->SetActive(true);
    PlayDubAudioFromResource("Au_UniverseMaster_Guidance_10");
    co_await Seconds(kSettingsTipSeconds);
    SetActive(false);
    mDoneCallback();
}

Routine UIParentsConfirmation::Ask(std::string dialogName, std::string voice, std::string eventId)
{
    const Ref<InertiaDialog> dialog = Get<InertiaDialog>(dialogName);
    const Ref<Button> confirm = dialog->Get<Button>("Button_1");
    // The click handler keeps a copy of this, and setting the copy ends the wait below, as copies
    // share one state.
    const Pending<bool> confirmed;
    BindReported(confirm, eventId, {this, [confirmed] { confirmed.Set(true); }});
    dialog->Show({this, [=, this] { PlayDubAudioFromResource(voice, [confirm] { confirm->SetActive(true); }); }});
    co_await confirmed;
    // A second click does nothing while the dialog leaves. The wait for it to go keeps the second
    // dialog from opening over the first.
    confirm->clickable = false;
    dialog->Dismiss();
    co_await Until([&] { return !dialog->IsActive(); });
}

void UISelectLevel::OnStarted()
{
    const Ref<Object> selector = Get("Image_12");
    const auto buttonOf = [this](Difficulty difficulty) { return Get(fmt::format("Text_9_{}", int(difficulty))); };
    // Put there without a tween, so the marker is at the saved choice from the start.
    selector->SetLocalPosition(buttonOf(GameSave::Read()->GetDifficulty())->LocalPosition());
    for (const Difficulty difficulty : {Difficulty::Simple, Difficulty::Medium, Difficulty::Difficult}) {
        const Ref<Object> button = buttonOf(difficulty);
        const auto choose = [=] {
            GameSave::Read()->SetDifficulty(difficulty);
            TweenLocalPosition(selector, button->LocalPosition(), kSelectorSeconds);
        };
        BindReported(button->Get<Button>(), fmt::format("detective_map_difficulty_select{}", int(difficulty)),
                     {this, choose});
    }
}

void StartGameSettingPage::OnCreated()
{
    Get<Button>("BackButton")->onClick.Add(ClickAction::Close(object()));
    ClickAction::Bind(Get<Button>("BtnCustomerService"), {this, [this] { ShowServiceCode(true); }});
    ClickAction::Bind(Get<Button>("OneKeyBack"), {this, [this] { ShowServiceCode(false); }});
}

void StartGameSettingPage::OnShown()
{
    for (const auto& [difficulty, path] : kDifficultyToggles)
        if (difficulty == GameSave::Read()->GetDifficulty())
            Get<Toggle>(path)->SetOn(true);
}

void StartGameSettingPage::OnHidden()
{
    // With no toggle on, the saved difficulty stays as it was.
    for (const auto& [difficulty, path] : kDifficultyToggles)
        if (Get<Toggle>(path)->IsOn())
            GameSave::Read()->SetDifficulty(difficulty);
}

void StartGameSettingPage::ShowServiceCode(bool shown) const
{
    Get("CustomerServiceCode")->SetActive(shown);
    Get("OneKeyBack")->SetActive(shown);
}

} // namespace Zelto::TOLV
