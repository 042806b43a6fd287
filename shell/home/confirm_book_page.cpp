/*
 * Shows a question page with a bobbing ship, speaks the question, and reveals the confirm button
 * when the voice is done. The click only dismisses the dialog; the stored action runs from
 * OnDismiss.
 */
#include "shell/home/confirm_book_page.h"

#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr float kBobHeights[] = {-10, 0, 10, 0};
constexpr float kBobStepSeconds = 0.3f;
constexpr float kSecondsBeforeQuestion = 0.4f;

} // namespace

COMPONENT(ConfirmBookPage);

void ConfirmBookPage::launch(Action action)
{
    mNextStep = std::move(action);
    Show();
}

void ConfirmBookPage::OnCreated()
{
    mConfirm = Get("AreUReadly/Button_1");
    ClickAction::Bind(mConfirm->Get<Button>(), {this, &ConfirmBookPage::OnClickConfirm});
    mConfirm->SetActive(false);

    const Ref<Object> ship = Get("AreUReadly/Ship");
    const Sequence bobbing;
    // Offsets from the starting height: a ship at 100 goes to 90, 100, 110 and back to 100, so the
    // loop closes without a jump.
    for (const float height : kBobHeights)
        bobbing.Append(TweenAnchoredY(ship, ship->AnchoredPosition().y + height, kBobStepSeconds));
    // Built once and left paused; OnShow resumes it and the click pauses it again.
    mShipAnimSequence = bobbing.SetLoops(kEndless).Pause();
}

void ConfirmBookPage::OnShow()
{
    mShipAnimSequence.Resume();
    WaitMoment(kSecondsBeforeQuestion, [this] {
        PlayDubAudioFromResource("Au_UniverseMaster_Guidance_7a", [this] { mConfirm->SetActive(true); });
    });
}

void ConfirmBookPage::OnClickConfirm()
{
    mShipAnimSequence.Pause();
    mConfirm->SetActive(false);
    Dismiss();
}

void ConfirmBookPage::OnDismiss()
{
    StopDubAudio();
    mNextStep();
}

} // namespace Zelto
