#pragma once

#include "games/draw/view/two_page_view.h"

namespace Zelto::Draw {

/// "新年快乐": the bear steps out in the child's new clothes, and hangs the child's lanterns by its door.
class GameSpringFestivalView final : public TwoPageView
{
public:
    GameSpringFestivalView();

    void Init() override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;
    void OnFrame() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override { return IsFirstPage() ? FirstStory() : SecondStory(); }
    Routine FirstStory();
    Routine SecondStory();

    void RunOff() const;
    void OnDoorOpen();
    void PutBeforeHouse(Vec3 place) const;
    void LookAt(Vec2 place, float scale, float seconds) const;
    void Firework() const;

    Ref<Image> bg, bg_3; ///< The room, and the village.
    Ref<Object> door, fireworks, endTargetPos;
    Ref<Puppet> drawObject1; ///< The mascot.
    Ref<Puppet> aniDoorObject, aniFireworksObject;
    bool isStep1CameraSwitch = false;
};

} // namespace Zelto::Draw
