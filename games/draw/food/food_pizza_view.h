#pragma once

#include "games/draw/view/two_page_view.h"

namespace Zelto::Draw {

/// "有趣的披萨": the child's two toppings become the pizza's eyes and its mouth, and it sings.
class FoodPizzaView final : public TwoPageView
{
public:
    FoodPizzaView();

    void ChangeSkin(const std::string& image, int skin) override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;
    void OnFrame() override;
    void OnDestroyed() override;

    Routine PlayStartPlot() override;
    Routine PlayStartPlot1();
    Routine PlayStartPlot2();
    Routine TakePhotoComplete() override;
    Routine TakePhotoComplete1();
    Routine NextPage();
    Routine ClosingSteps();

    void ShowCloseUp(bool shown);

    Ref<Object> pizza_food_parent;
    Ref<Image> bgImg, bgCloseupImg; ///< The pizzeria, and the tablecloth from close by.
    Ref<Puppet> obj0;               ///< The pizza on its table.
    bool isCameraSwitch = false, isEndCameraSwitch = false;
};

} // namespace Zelto::Draw
