/*
 * Connects events to the bathroom's fittings: handlers that ignore their payload forward in one
 * line here, while those that unpack one are defined in the source file. ShowToilet and ShowShower
 * are public because they are called directly instead of by event.
 */
#pragma once

#include "games/draw/traffic/bathroom_fittings.h"

namespace Zelto::Draw {

/// Works the bathroom's fittings on the events of an MvpView. It stands on that view's child "BG".
class BGView final : public Component
{
public:
    void ShowToilet() const { fittings.ShowToilet(); }
    void ShowShower() const { fittings.ShowShower(); }

private:
    void OnCreated() override;
    void OnStarted() override;
    void Init() const { fittings.Rest(); }

    void OnBGMove(const EventArgument&) { fittings.Scroll(); }
    void OnPressBtn(const EventArgument& page);
    void OnToiletShow(const EventArgument& question);
    void OnChangeToiletAni(const EventArgument& image);
    void OnShowerShow(const EventArgument&) { fittings.StartShower(); }
    void OnShowerStop(const EventArgument&) { fittings.StopShower(); }
    void OnPressBtnFourShot(const EventArgument&) { fittings.PressFourTimes(); }
    // The routine works on the fittings member, so this component has to outlive it.
    void OnToiletOnOffTwice(const EventArgument&) { Start(fittings.ToiletOnOffTwice()); }
    void OnShowerChangeAni(const EventArgument& image);

    BathroomFittings fittings;
    Ref<LevelView> drawView;
};

} // namespace Zelto::Draw
