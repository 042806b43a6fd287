#pragma once

#include "shell/guide/guide_animator.h"

namespace Zelto {

class BracketInstallAnimator final : public GuideAnimator
{
public:
    /// First the bracket is put on the table, then the tablet into the bracket.
    void PlayInstallAction();
    void PlayInstallSuccess() { Celebrate("step2_1"); }

private:
    void PlaySecondStage();
};

} // namespace Zelto
