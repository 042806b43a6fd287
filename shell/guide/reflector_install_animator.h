#pragma once

#include "engine/motion/tween.h"
#include "shell/guide/guide_animator.h"

namespace Zelto {

/// The puppet shows how the mirror is clipped on. While the mirror only sits askew, the puppet is the bare tablet, and
/// the mirror is "ReflectorCombine", which slides in front of it.
class ReflectorInstallAnimator final : public GuideAnimator
{
public:
    /// The mirror is missing: first it is held up, then clipped over the camera.
    void PlayInstallAction();
    void PlayMoveLeftAction();
    void PlayMoveRightAction();
    void PlayInstallSuccess();

private:
    void OnCreated() override;
    void OnShown() override;

    void Reset();
    void PlayClipOn();
    void PlayMove(float fromOffset, const std::string& voice);

    Ref<Object> mCombine, mHand, mSparkle, mWarning;
    Vec3 mRestPosition;
    Tween mMoveSequence;
};

} // namespace Zelto
