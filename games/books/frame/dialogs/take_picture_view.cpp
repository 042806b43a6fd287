/*
 * Shows a puppet posing in a loop for kPoseSeconds and then a flash made by a mask. ShowLoading
 * starts it all and activates the object first.
 */
#include "games/books/frame/dialogs/take_picture_view.h"

#include "engine/motion/tween.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kPoseFrom = 2.5f, kPoseTo = 4.3f; // The stretch of the animation that repeats.
constexpr float kFlashScreens = 3, kFlashWaySeconds = 0.08f;

} // namespace

void TakePictureView::ShowLoading()
{
    SetActive(true);
    SetIPAnimation();
    WaitMoment(kPoseSeconds, [this] { ShowTakePhotoAnimation(); });
}

void TakePictureView::SetIPAnimation()
{
    ani->LoopStretch(mPose, kPoseFrom, kPoseTo);
    PlayDubAudioFromResource("Au_IP1_55");
}

void TakePictureView::ShowTakePhotoAnimation()
{
    // The mask is square and measured by the height: at 1000 the value is 3000.
    const float side = kFlashScreens * object().Size().y;
    takePicMask->SetRelativeSize({side, side});
    takePicMask->SetActive(true);
    PlayMinorEffectAudio("Au#_HL_81");
    // It shrinks to nothing and grows back within 0.16 seconds, and is hidden only then.
    Sequence()
        .Append(TweenRelativeSize(takePicMask, {}, kFlashWaySeconds))
        .Append(TweenRelativeSize(takePicMask, {side, side}, kFlashWaySeconds))
        .OnComplete({this, [this] { takePicMask->SetActive(false); }});
}

} // namespace Zelto::PictureBook
