/*
 * Shows how the mirror goes on, in one of three pictures: the full lesson when it is missing, a
 * repeated push to the left or right when it sits askew, and the celebration. The lesson and the
 * celebration use the step puppet alone and hide mCombine; the pushes move mCombine in an endless
 * tween sequence. Reset is the common ground for showing the page and for starting a push.
 */
#include "shell/guide/reflector_install_animator.h"

namespace Zelto {
namespace {

constexpr float kHoldUpMirrorSeconds = 5;
constexpr float kAskewOffset = 200;
constexpr float kPushSeconds = 1;
constexpr float kRestSeconds = 3;
constexpr float kReminderSeconds = 8;

} // namespace

COMPONENT(ReflectorInstallAnimator);

void ReflectorInstallAnimator::OnCreated()
{
    GuideAnimator::OnCreated();
    mCombine = Get("ReflectorCombine");
    mHand = mCombine->Get("Hand");
    mSparkle = mCombine->Get("SparkleAreaGreen");
    mWarning = Get("Warning1");
    // Taken once, before anything moves the mirror; later offsets and resets all start from this
    // place.
    mRestPosition = mCombine->LocalPosition();
}

/// Until the first report the picture is the goal, a mirror in its place, whatever the last visit ended with.
void ReflectorInstallAnimator::OnShown()
{
    GuideAnimator::OnShown();
    // Must come before the lines below, because Reset shows the hand and hides the sparkle, the
    // opposite of what the goal picture needs.
    Reset();
    mHand->SetActive(false);
    mSparkle->SetActive(true);
    mStepSkele->Restart();
    ShowTip("Text1");
}

void ReflectorInstallAnimator::Reset()
{
    mSparkle->SetActive(false);
    mHand->SetActive(true);
    mWarning->SetActive(false);
    // Killed before the position is restored, or the endless sequence would go on moving the
    // mirror.
    mMoveSequence.Kill();
    StopTasks();
    mCombine->SetLocalPosition(mRestPosition);
    mCombine->SetActive(true);
}

void ReflectorInstallAnimator::PlayInstallAction()
{
    mCombine->SetActive(false);
    ShowTip("Text1");
    mStepSkele->Play("step3");
    mWarning->SetActive(true);
    WaitMoment(kHoldUpMirrorSeconds, {this, &ReflectorInstallAnimator::PlayClipOn});
}

void ReflectorInstallAnimator::PlayClipOn()
{
    mWarning->SetActive(false);
    PlayDubAudioFromResource("Au_UniverseMaster_Guidance_2");
    ShowTip("Text2");
    mStepSkele->Play("step4");
}

void ReflectorInstallAnimator::PlayMoveLeftAction()
{
    PlayMove(kAskewOffset, "Au_UniverseMaster_Guidance_4a");
    ShowTip("TextLeft");
    mStepSkele->Loop("move_left");
}

void ReflectorInstallAnimator::PlayMoveRightAction()
{
    PlayMove(-kAskewOffset, "Au_UniverseMaster_Guidance_4b");
    ShowTip("TextRight");
    mStepSkele->Loop("move_right");
}

void ReflectorInstallAnimator::PlayMove(float fromOffset, const std::string& voice)
{
    StopDubAudio(); // Before the reset, which then also drops the reminder of a voice that is cut here.
    Reset();
    // The reminder is spoken once, 8 seconds after the voice has ended; the next Reset or
    // Celebrate drops it if it is still waiting.
    PlayDubAudioFromResource(voice, [this] {
        WaitMoment(kReminderSeconds, [this] { PlayDubAudioFromResource("Au_UniverseMaster_Guidance_13"); });
    });

    mHand->SetScale({fromOffset > 0 ? 1.f : -1.f, 1, 1}); // It pushes from the outside.
    const Vec3 askew = mRestPosition + Vec3{fromOffset, 0, 0};
    // One round takes 4 seconds. For an offset of 200 the mirror jumps to 200 right of its rest
    // position, slides left in 1 second, then stays for 3 seconds without the hand. Nothing here
    // gives mCombine another scale, so the tween to 1 merely fills that time.
    mMoveSequence = Sequence()
                        .AppendCall({this, [this, askew] { mCombine->SetLocalPosition(askew); }})
                        .Append(TweenLocalX(mCombine, mRestPosition.x, kPushSeconds))
                        .AppendCall({this, [this] { mHand->SetActive(false); }})
                        .Append(TweenScale(mCombine, 1, kRestSeconds))
                        .AppendCall({this, [this] { mHand->SetActive(true); }})
                        .SetLoops(kEndless);
}

void ReflectorInstallAnimator::PlayInstallSuccess()
{
    mCombine->SetActive(false);
    mWarning->SetActive(false);
    ShowTip("Text3");
    Celebrate("step5_1");
}

} // namespace Zelto
