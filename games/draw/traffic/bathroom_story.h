#pragma once

#include "games/draw/view/two_page_view.h"

namespace Zelto::Draw {

/// "神奇卫生间": the muddy bear presses two buttons, and gets the child's toilet and the child's shower.
/// Its two views tell these same rows, and differ in how their word reaches the BathroomFittings.
class BathroomStory : public TwoPageView
{
protected:
    BathroomStory();

    void OnCreated() override;
    /// All of the start waits for the room's picture.
    void OnStarted() override;

    virtual void RestRoom() {}
    virtual void MoveRoom() = 0;
    /// The button of the current page.
    virtual void PressButton() = 0;
    virtual void PressFourTimes() = 0;
    virtual void ShowRealToilet() = 0;
    virtual void ShowToilet() = 0;
    virtual void ToiletOnOffTwice() = 0;
    virtual void ShowShower() = 0;
    virtual void StartShower() = 0;
    virtual void StopShower() = 0;

private:
    void OnRoomPicture(SpritePtr picture);
    void InitStandPos();
    void OnPlayWalkPlot();
    void WalkTo(Vec3 place) const;
    void FrameGrotto(Vec2 place, float most, Over time) const;
    void PutStandsBack() const;

    Routine PlayStartPlot() override;
    Routine PlayWalkPlot() { return IsFirstPage() ? WalkToToilet() : WalkToShower(); }
    Routine WalkToToilet();
    Routine WalkToShower();
    Routine TakePhotoComplete() override { return IsFirstPage() ? ToiletStory() : ShowerStory(); }
    Routine ToiletStory();
    Routine ShowerStory();

    Ref<Object> room, ip;
    Ref<Object> closestoolStand, showerStand, centerStand; ///< At the two buttons, and under the shower.
    Vec3 closestoolStandPos;                               ///< As the mascot's parent sees it.
};

} // namespace Zelto::Draw
