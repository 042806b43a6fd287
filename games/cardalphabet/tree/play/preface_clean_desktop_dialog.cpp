/*
 * Holds a question back until the table is empty. The first Show introduces the card area for 7
 * seconds, with the card service disabled, and then arms the check. A further Show turns the open
 * dialog into a request to clear the table. From then on OnCard counts empty readings, and
 * OnClosed hides the dialog and runs the stored action.
 */
#include "games/cardalphabet/tree/play/preface_clean_desktop_dialog.h"

namespace Zelto::Card {
namespace {

constexpr int MAX_COUNT = 2; // empty readings in a row
constexpr float kAreaSeconds = 7, kBlinkSeconds = 0.6f;
constexpr int kBlinks = 3;
constexpr char kAreaVoice[] = "Au_Card_IP3_Tutorial_16_RecognizeArea_1";
constexpr char kCleanVoice[] = "Au_Card_IP3_Tutorial_16_RecognizeArea_2";

} // namespace

COMPONENT(PrefaceCleanDesktopDialog);

void PrefaceCleanDesktopDialog::OnCreated()
{
    CardService::AddOnCardCallback({this, &PrefaceCleanDesktopDialog::OnCard});
    SetActive(false);
}

void PrefaceCleanDesktopDialog::OnFrame()
{
    if (mPatience.IsOver())
        Voice(kCleanVoice);
}

void PrefaceCleanDesktopDialog::OnHidden()
{
    KillTweens(object());
    Retract(kCleanVoice);
    Data().CloseRecognition();
}

void PrefaceCleanDesktopDialog::Show(Action closeCallback)
{
    const bool wasUp = IsActive();
    // An open dialog ignores further calls, except once the introduction has ended and set bClean.
    // It then changes its look without bouncing in again.
    if (wasUp && (bAreaTips || !bClean))
        return;
    if (bAreaTips)
        CardService::Disable();
    Voice(bAreaTips ? kAreaVoice : kCleanVoice);
    bClean = false;
    mCloseCallback = std::move(closeCallback);
    ApplyLook();
    if (wasUp)
        return;

    SetActive(true);
    BounceIn(object());
    if (bAreaTips)
        IntroduceArea();
    Effect("Au#_card_06");
}

void PrefaceCleanDesktopDialog::ApplyLook()
{
    tipsText->text = bAreaTips ? "这里是识别区域哦~" : "请先清空桌面哦~";
    imageArea->SetActive(bAreaTips);
    for (const Ref<Image>& image : {imageClear, imageCard1, imageCard2, imageCard3, imageHand})
        image->SetActive(!bAreaTips);
}

void PrefaceCleanDesktopDialog::IntroduceArea()
{
    // The end of this tween ends the introduction. The blinking takes 3 x 1.2 = 3.6 seconds and so
    // fits within the 7.
    TweenScale(imageArea->object(), 1, kAreaSeconds).OnComplete({this, [this] {
                                                                     bAreaTips = false;
                                                                     SetCheck(true);
                                                                     bClean = true;
                                                                 }});
    imageArea->SetAlpha(1);
    const Sequence blinking;
    for (int blink = 0; blink < kBlinks; ++blink)
        blinking.Append(TweenAlpha(imageArea, 0, kBlinkSeconds)).Append(TweenAlpha(imageArea, 1, kBlinkSeconds));
}

void PrefaceCleanDesktopDialog::SetCheck(bool check)
{
    bCheckDesk = check;
    check ? Data().OpenRecognition() : Data().CloseRecognition();
}

bool PrefaceCleanDesktopDialog::GetCheck()
{
    // No action is passed, so closing the dialog would leave the check armed.
    if (bCheckDesk && bAreaTips)
        Show({});
    return bCheckDesk;
}

void PrefaceCleanDesktopDialog::OnCard(const std::vector<CardService::Card>& cards)
{
    // A single card starts the count again, so only empty readings in a row close the dialog.
    if (!cards.empty())
        mCleanCount = 0;
    else if (IsActive() && !bAreaTips && ++mCleanCount >= MAX_COUNT)
        BounceOut(object()).OnComplete({this, &PrefaceCleanDesktopDialog::OnClosed});
}

void PrefaceCleanDesktopDialog::OnClosed()
{
    SetActive(false);
    bClean = true;
    if (!mCloseCallback)
        return;
    // The check is disarmed before the action runs. The exchange empties the member first, so the
    // action may call Show and store a new one.
    SetCheck(false);
    std::exchange(mCloseCallback, {})();
}

} // namespace Zelto::Card
