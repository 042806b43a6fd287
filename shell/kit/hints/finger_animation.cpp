/*
 * Loops a tapping finger: the ripple starts, the finger rises and sinks back, and the round begins
 * again. OnBuilt finds the two parts that the other methods work on.
 */
#include "shell/kit/hints/finger_animation.h"

#include "engine/motion/tween.h"
#include "shell/kit/hints/ui_depth.h"

namespace Zelto {
namespace {

constexpr float kLiftHeight = 150;
constexpr float kLiftSeconds = 1;

} // namespace

COMPONENT(FingerAnimation);

void FingerAnimation::OnBuilt()
{
    mFinger = Get("ani1");
    mRipple = Get<Particles>("Ani_2");
}

void FingerAnimation::OnCreated()
{
    if (changeDepth) {
        const Ref<UIDepth> own = Find<UIDepth>();
        // With an own order of 4 the finger gets 5; without a UIDepth it gets 1.
        mFinger->Add<UIDepth>()->order = (own ? own->order : 0) + 1;
    }
    mRipple->SetActive(_WaveEnabled);
}

void FingerAnimation::OnStarted()
{
    // Read once, so that every round ends at the same height.
    const float restY = mFinger->LocalPosition().y;
    Sequence()
        .AppendCall({this, &FingerAnimation::RestartRipple})
        .Append(TweenLocalY(mFinger, restY + kLiftHeight, kLiftSeconds))
        .Append(TweenLocalY(mFinger, restY, kLiftSeconds))
        .SetLoops(kEndless);
}

void FingerAnimation::RestartRipple()
{
    // Stopped first, so that a ripple still running begins anew.
    mRipple->Stop();
    mRipple->Play();
}

void FingerAnimation::SetPosition(Ref<Object> target)
{
    object().SetParent(target, Keep::Local);
    object().SetLocalPosition({});
    object().SetScale(1);
}

void FingerAnimation::SetAnimationActive(bool active)
{
    mFinger->SetActive(active);
    mRipple->SetActive(active && _WaveEnabled);
}

} // namespace Zelto
