#pragma once

#include "games/draw/traffic/bathroom_story.h"
#include "games/draw/traffic/bg_view.h"

namespace Zelto::Draw {

/// The bathroom told over the bus, for a scene whose "BG" has a BGView. No shipped scene has it.
class MvpView final : public BathroomStory
{
public:
    void ChangeSkin(const std::string& image, int) override;

private:
    void OnCreated() override;

    void MoveRoom() override { Send(CMD_BG_MOVE); }
    void PressButton() override { Send(CMD_BG_BTN_PRESS, gameQuestion.gameType); }
    void PressFourTimes() override { Send(CMD_BG_BTN_PRESS_FOUR_SHOT); }
    void ShowRealToilet() override { Send(CMD_BG_TOILET_SHOW, gameQuestion); }
    void ShowToilet() override { bgView->ShowToilet(); }
    void ToiletOnOffTwice() override { Send(CMD_BG_TOILET_ON_OFF_TWICE); }
    void ShowShower() override { bgView->ShowShower(); }
    void StartShower() override { Send(CMD_BG_SHOWER_SHOW); }
    void StopShower() override { Send(CMD_BG_SHOWER_STOP); }

    Ref<BGView> bgView;
};

} // namespace Zelto::Draw
