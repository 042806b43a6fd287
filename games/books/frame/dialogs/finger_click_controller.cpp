/*
 * Loops a tapping hand with a wave of particles until it is switched off. The hand's resting place
 * is taken once, when the object is built, and every switch starts from there.
 */
#include "games/books/frame/dialogs/finger_click_controller.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kHandLift = 110, kHandWaySeconds = 1;

} // namespace

COMPONENT(FingerClickController);

void FingerClickController::OnBuilt()
{
    mHand = Get("Ani_1");
    mWave = Get<Particles>("Ani_2");
    mHandAtRest = mHand->LocalPosition();
}

void FingerClickController::OnStarted()
{
    if (!isUp)
        object().SetAngles({0, 0, 180});
    // A game may show the button and its hint in one go, before this step.
    if (!mWasSet)
        SetFingerActive(isAutoStart);
}

void FingerClickController::SetFingerActive(bool isActive)
{
    mWasSet = true;
    // The endless loop must end before the hand is put back, or it would go on moving it.
    mTapping.Kill();
    mHand->SetLocalPosition(mHandAtRest);
    mHand->SetActive(isActive);
    mWave->SetActive(isActive);
    if (!isActive)
        return;
    mWave->Play();
    mTapping = Sequence()
                   .Append(TweenLocalY(mHand, mHandAtRest.y + kHandLift, kHandWaySeconds))
                   .Append(TweenLocalY(mHand, mHandAtRest.y, kHandWaySeconds))
                   .SetLoops(kEndless);
}

} // namespace Zelto::PictureBook
