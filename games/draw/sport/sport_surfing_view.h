#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "冲浪达人": on the child's board the bear rides a great wave to the beach, where a medal waits.
class SportSurfingView final : public StoryView
{
public:
    SportSurfingView();

    void Init() override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;
    void OnFrame() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;

    void TakeSurf(Ref<Puppet> surf);
    void ZoomOut() const;
    void RideIn();
    Routine FollowRide();
    /// From the back to the front.
    static void Stack(std::initializer_list<Prop> layers);

    Ref<Object> bg, img_cloud, img_cloud1; ///< The open sea.
    Ref<Image> bg_1;                       ///< The beach.
    Ref<Object> ipTrans, surfingTrans, endTargetPos;
    Ref<Puppet> drawGameObj;              ///< The mascot.
    Ref<Puppet> aniSurfingObj;            ///< The surf.
    std::vector<Ref<Puppet>> mSurfBeside; ///< Its copies, each the mirror image of its neighbour.
    Ref<Puppet> distantSurfer;            ///< The mascot once more, on its way to the beach.
    bool isCloudMove = false;
    float cloudMoveSpeed = 3;
};

} // namespace Zelto::Draw
