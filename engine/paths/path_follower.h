#pragma once

#include "engine/paths/walk_grid.h"
#include "engine/time/clock.h"

namespace engine {

/// Drives its object to a target, over the nearest WalkGrid above it. SetEnabled(false) stops it where it stands.
class PathFollower final : public Component
{
public:
    /// With each way that it plans, in the world: when the target has moved and a few times a second, also after it has
    /// arrived.
    Event<const std::vector<Vec2>&> onWayFound;

    Ref<Object> target;
    float topSpeed = 1; ///< World units a second.
    FIELDS(target, topSpeed)

    /// At the target or, where that cannot be reached, as near as it gets.
    bool HasArrived() const;

private:
    void OnShown() override { mWay.clear(); }
    void OnFrame() override;
    Vec2 OnGrid(const Object& object) const
    {
        return mGrid->object().ToWorld().Inverse() * object.WorldPosition().xy();
    }
    bool HasWayToTarget() const;
    void Plan();
    void Drive();

    Ref<WalkGrid> mGrid;
    // In the grid's plane, which may be moved and scaled meanwhile.
    std::vector<Vec2> mWay; ///< The points that lie ahead; the last one stays.
    Vec2 mPlannedFor;
    Clock::Deadline mNextPlan;
};

} // namespace engine
