#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "电动玩具": the bear has a remote control and nothing to steer, until the child's car loops the loop.
class GameElectricToyView final : public StoryView
{
public:
    GameElectricToyView();

    void Init() override;
    void ChangeSkin(const std::string& image, int skin) override;

private:
    void OnCreated() override;
    void OnStarted() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;
    void PlantAerial() const;
    /// By how much the toy's roof is lower than that of the lesson's, as a share of the picture.
    float RoofIsLower() const;
    Routine SitOnToy();

    Ref<Image> bgImg;
    Ref<Puppet> carEffectSkele;
    float mRoof = 1; ///< How high the toy is in its middle, as a share of its picture.
};

} // namespace Zelto::Draw
