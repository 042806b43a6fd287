#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "放风筝啦": the child's kite lies in the grass, until the wind comes and the bear runs.
class SportFlyKiteView final : public StoryView
{
public:
    SportFlyKiteView();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;
    void ChangeSkin(const std::string& image, int skin) override;
    void OnFrame() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;

    Ref<Object> bg_move, bg_move1; ///< The wayside, in two stretches that take turns.
    Ref<Object> kiteParent, endTargetPos;
    Ref<Puppet> kiteObj;
    bool isBgLoopMove = false;
    float moveSpeed = 3;
};

} // namespace Zelto::Draw
