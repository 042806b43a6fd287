#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "飞向天空": the child's balloon carries the bear up through the snow, and sets it down on a mountain.
class TrafficFlySkyView final : public StoryView
{
public:
    TrafficFlySkyView();

    void Init() override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;
    void OnFrame() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;

    /// One frame of a sheet of falling snow.
    void UpdateTrans(Object& trans) const;
    /// The mascot and the aircraft, which fly alike.
    std::array<Prop, 2> Both() const { return {drawGameObj, aniAerocraftObject}; }
    void Climb() const;
    void Cross() const;
    void Land() const;
    void FrameSummit() const;

    Ref<Object> bg1, bg2, bg2Shadow; ///< The snowy sky, the mountains, and the balloon's shadow on the summit.
    Ref<Object> imgSnowflake1, imgSnowFlake2, aniAerocraftParent, endTargetPos;
    Ref<Puppet> drawGameObj; ///< The mascot with its basket.
    Ref<Puppet> aniAerocraftObject;
    bool isStartMoveSnowflake = false;
    float moveSpeed = 10; ///< World units a second.
};

} // namespace Zelto::Draw
