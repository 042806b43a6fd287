#include "engine/animation/state_player.h"
#include "games/books/frame/find/find_screen.h"
#include "games/kit/effects/ping_pong_alpha.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kTipDarkness = 0.5f;
constexpr char kTipCalls[] = "IsRun";

} // namespace

void FindScreen::ResetTipButton() const
{
    mButton_16.object->Get<Button>()->clickable = false;
    mButton_16.object->Get<StatePlayer>()->SetFlag(kTipCalls, false);
    mTipsCD->fillAmount = 1;
}

void FindScreen::StartTipCoolDown()
{
    const auto ready = [this] {
        mButton_16.object->Get<Button>()->clickable = true;
        ShowTipGuide();
    };
    mTipCoolDown = TweenFillAmount(mTipsCD, 0, mTipRules.coolDownSeconds).OnComplete({this, ready});
}

void FindScreen::ShowTipGuide()
{
    // Until the tutorial is over, and beside the large card, the button is not on the screen.
    if (IsQuiet() && !IsBeingAnswered() && !AwaitsTutorial())
        Voice("Au_IP1_62");
    MinorEffect("Au#_HL_25_2");
    mButton_16.object->Get<StatePlayer>()->SetFlag(kTipCalls, true);
}

void FindScreen::OnTipsClick()
{
    if (!mCanAnswer) // The thing has just been found.
        return;
    mGameScene->SendFindEvent("click_answer_tip");
    if (guestureTutorialObj->IsActive()) // It would cover the tip. It goes first, as it silences the voice.
        HideGuestureTutorial();
    mStateController->gameState = State::ShowTip;
    ++tipClickCount;
    if (!std::exchange(mTiping, true))
        ShowTipWindow();
}

void FindScreen::ShowTipWindow()
{
    const Ref<Image> hole = mDark->Get<Image>("Hole");
    mDark->SetAlpha(0);
    hole->SetAlpha(0);
    hole->Get<PingPongAlpha>("boarder")->Pingpong(0, 1, 0.6f, 0.1f);
    Show(hole->Get("boarder"), mDark);
    Voice("Au_IP4_5");

    const Vec2 page = mDark->object().Size(), size{page.x / mTipRules.columns, page.y / mTipRules.rows};
    const TipRules::Cell cell = mTipRules.CellOf(CurrentAnswer().Center(true));
    hole->object().SetSize(size);
    hole->object().SetAnchoredPosition({cell.column * size.x, -cell.row * size.y});
    // The window is a second copy of the page, lying exactly over the first.
    hole->Get("Support")->SetWorldPosition(mBook->Get("BG/Support")->WorldPosition());

    const auto over = [this] {
        if (mTiping) // Another has begun.
            return;
        if (mStateController->gameState == State::ShowTip)
            mStateController->gameState = State::Answering;
    };
    Sequence()
        .Append(TweenAlpha(mDark, kTipDarkness, 2))
        .Join(TweenAlpha(hole, kTipDarkness, 2))
        .AppendPause(4)
        .Append(TweenAlpha(mDark, 0, 1))
        .Join(TweenAlpha(hole, 0, 0.2f))
        .AppendCall({this, &FindScreen::CloseTipWindow})
        .AppendPause(1)
        .OnComplete({this, over});
}

void FindScreen::CloseTipWindow()
{
    Hide(mDark);
    mTiping = false;
}

} // namespace Zelto::PictureBook
