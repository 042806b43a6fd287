#pragma once

#include "games/draw/view/two_page_view.h"

namespace Zelto::Draw {

/// "榨果汁": the child's two kinds of fruit take a spin in the juicer, and the bear gets its drink.
class FoodFruitView final : public TwoPageView
{
public:
    FoodFruitView();

    /// Every skin of both pages goes on the one puppet.
    void ChangeSkin(const std::string& image, int skin) override { Dress(ipSkeletonGraphic, image, skin); }

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;
    void OnFrame() override;
    void OnDestroyed() override;
    void KeepDrawnFace() override;

    Routine PlayStartPlot() override;
    Routine PlayStartPlot1();
    Routine PlayStartPlot2();
    Routine TakePhotoComplete() override;
    Routine FirstStory();
    Routine SecondStory();
    Routine TakePhotoComplete1();
    Routine NextPage();
    Routine ClosingSteps();

    Ref<Object> fruit_food_parent;
    Ref<Image> bgImg, bgImg0, basketImg; ///< The orchard, the stall, and what stands before it.
    Ref<Puppet> ipSkeletonGraphic;       ///< The juicer, the cup and all the fruit.
    bool isFruitCameraSwitch = false;
};

} // namespace Zelto::Draw
