#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// What both pages of the guide show: the moving picture, one tip below it, and the cat who speaks the lines.
class GuideAnimator : public Behaviour
{
protected:
    /// Shows this child of "Tip" and hides the others.
    void ShowTip(std::string_view name);
    /// Ends whatever was being explained, and loops this animation under a burst of stars.
    void Celebrate(std::string_view animation);

    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;

    Ref<Puppet> mStepSkele;

private:
    Ref<Puppet> mStarSkele, mCat;
};

} // namespace Zelto
