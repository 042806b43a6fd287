#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "无敌回旋镖": the child's boomerang takes the bear for a flight, and comes back through the owl's window.
class SportBoomerangView final : public StoryView
{
public:
    SportBoomerangView();

    void Init() override;
    void ChangeSkin(const std::string& image, int skin) override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void SeatOwl() const;
    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;

    Ref<Object> bgTrans, endTargetPos;
    Ref<Object> bg1Trans, bgCloudTrans; ///< The sky of the flight.
    Ref<Puppet> drawGameObj;            ///< The mascot.
    bool isShowBg1 = false;
    float moveSpeed = 10; ///< Of the clouds.
    float mSeat = 1;      ///< How high the drawing is in its middle, as a share of its picture.
};

} // namespace Zelto::Draw
