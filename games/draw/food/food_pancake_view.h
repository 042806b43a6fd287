#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "是煎还是飞": the child's pancake is fried and tossed, and does not come down again.
class FoodPancakeView final : public StoryView
{
public:
    FoodPancakeView();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;
    void OnFrame() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;

    Ref<Object> bgTrans, gameTrans, endTargetPos;
    Ref<Image> bgImg;        ///< The kitchen.
    Ref<Puppet> drawObject1; ///< The pancake.
    bool isCameraSwitch = false;
};

} // namespace Zelto::Draw
