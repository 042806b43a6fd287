/*
 * Forwards the steps of BathroomStory to a BathroomFittings object, which OnCreated builds from
 * the scene. The steps and Init therefore need OnCreated to have run first.
 */
#pragma once

#include "games/draw/traffic/bathroom_fittings.h"
#include "games/draw/traffic/bathroom_story.h"

namespace Zelto::Draw {

/// The bathroom as the app plays it: the view works the fittings itself.
class TrafficMagicBathroomView final : public BathroomStory
{
public:
    void Init() override;
    void ChangeSkin(const std::string& image, int skin) override;

private:
    void OnCreated() override;
    void OnToiletShow(const EventArgument& question);

    void RestRoom() override { fittings.Rest(); }
    void MoveRoom() override { fittings.Scroll(); }
    void PressButton() override { fittings.Press(gameQuestion.gameType); }
    void PressFourTimes() override { fittings.PressFourTimes(); }
    void ShowRealToilet() override { OnToiletShow(gameQuestion); }
    void ShowToilet() override { fittings.ShowToilet(); }
    // Runs as a routine of its own: this override returns nothing to await, so its caller goes on
    // at once.
    void ToiletOnOffTwice() override { Start(fittings.ToiletOnOffTwice()); }
    void ShowShower() override { fittings.ShowShower(); }
    void StartShower() override { fittings.StartShower(); }
    void StopShower() override { fittings.StopShower(); }

    BathroomFittings fittings;
    std::vector<Ref<Puppet>> skele2; ///< Who wears the second page's drawing.
};

} // namespace Zelto::Draw
