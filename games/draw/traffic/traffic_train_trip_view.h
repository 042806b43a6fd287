#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "火车旅行": the child's engine fetches the bear's carriage, and takes its friends along from the next station.
class TrafficTrainTripView final : public StoryView
{
public:
    TrafficTrainTripView();

    void ChangeSkin(const std::string& image, int skin) override;

    void Init() override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;

    Routine PlayStartPlot() override;
    Routine PlayStartPlot1();
    Routine TakePhotoComplete() override;
    /// For the pony, which was forgotten.
    Routine ComeBack();
    /// Onto the engine at this place of its track.
    void SeatPony(const Ref<Puppet>& pony, float engineX) const;

    // The engine and the carriage, alike.
    void Roll(float by, float seconds) const;
    void RollAway() const;
    void SetBack(float by) const;
    void FrameTrain(float scale) const;
    /// As close as the screen is wide enough for engine and carriage.
    void FitTrain() const;

    Vec2 mSeat{0.5f, 1};            ///< On the engine's drawing.
    Ref<Object> bg1, bg2, bg3, bg4; ///< The garden, the bear's halt, the engine shed, and the friends' station.
    Ref<Object> gameTrans;          ///< The land along the line, which slides past.
    Ref<Object> aniTrainParent, aniDoorObject, endTargetPos;
    Ref<Puppet> drawGameObj;    ///< The mascot with its carriage.
    Ref<Puppet> aniTrainObject; ///< The engine.
};

} // namespace Zelto::Draw
