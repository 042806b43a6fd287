#pragma once

#include "shell/guide/guide_page.h"

namespace Zelto {

class ReflectorInstallAnimator;

/// The second page of the set-up guide: clip the mirror over the camera. It shows what to correct, and goes on by
/// itself once the mirror sits right.
class AdjustReflectorPage final : public GuidePage
{
private:
    static constexpr int kNoState = -1;

    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;

    void Begin() override;
    void PlayAnimation(int state);
    Routine OfferSkip();

    Ref<ReflectorInstallAnimator> mAnimator;
    int mCurrentState = kNoState;
};

} // namespace Zelto
