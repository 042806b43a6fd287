#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "树上的玩具": the child's toy gets stuck in the tree, and the bear shakes down more than it lost.
class SportNearTreeView final : public StoryView
{
public:
    SportNearTreeView();

    void Init() override;

private:
    void OnCreated() override;
    void OnStarted() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;
    Routine ShowFinds();

    /// Moves the park and the bear to these heights.
    void Pan(float parkY, float bearY) const;
    void LookAtTheGround() const;

    Ref<Object> bgSkyTrans, endTargetPos;
    Ref<Puppet> drawGameObj, tree;
};

} // namespace Zelto::Draw
