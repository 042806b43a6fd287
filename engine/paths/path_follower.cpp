/*
 * Plans a way over the grid and walks it a little each frame. A new way is sought when the target
 * has left the place that was planned for or the wait is over, and points are dropped from the
 * front as they are passed. The way and the planned place are held in the grid's plane, so they go
 * along when the grid moves.
 */
#include "engine/paths/path_follower.h"

namespace engine {
namespace {

constexpr double kSecondsBetweenPlans = 0.25;
constexpr float kSamePlace = 1; ///< Canvas units.

} // namespace

COMPONENT(PathFollower);

bool PathFollower::HasArrived() const
{
    return HasWayToTarget() && Length(OnGrid(object()) - mWay.back()) < kSamePlace;
}

bool PathFollower::HasWayToTarget() const
{
    return target && mGrid && !mWay.empty() && Length(OnGrid(*target) - mPlannedFor) < kSamePlace;
}

void PathFollower::OnFrame()
{
    if (!target || Clock::FrameTime() == 0)
        return;
    if (!HasWayToTarget() || mNextPlan.HasCome())
        Plan();
    if (IsEnabled() && IsActive() && HasWayToTarget()) // those who were told may have stopped it
        Drive();
}

void PathFollower::Plan()
{
    mGrid = object().FindInAncestors<WalkGrid>();
    if (!mGrid) {
        SetEnabled(false);
        Fail("There is no WalkGrid above the path follower {}", object().Path());
    }
    mPlannedFor = OnGrid(*target);
    mNextPlan = Clock::Deadline(kSecondsBetweenPlans);
    std::vector<Vec2> way = mGrid->FindWay(OnGrid(object()), mPlannedFor);
    // FindWay starts with where the object stands. Without that point at least one is left, which
    // front() and back() rely on.
    mWay.assign(way.begin() + 1, way.end());

    for (Vec2& point : way)
        point = mGrid->object().ToWorld() * point;
    onWayFound.SendGuarded(way);
}

void PathFollower::Drive()
{
    const Affine toWorld = mGrid->object().ToWorld();
    Vec3 position = object().WorldPosition();
    // With a reach of 30 and points 20 and then 50 further on, it covers the 20 and 10 of the 50.
    for (float reach = topSpeed * Clock::FrameTime(); reach > 0;) {
        const Vec2 ahead = toWorld * mWay.front() - position.xy();
        const float distance = Length(ahead);
        position += distance > reach ? ahead * (reach / distance) : ahead;
        if (distance > reach || mWay.size() == 1)
            break;
        reach -= distance;
        mWay.erase(mWay.begin());
    }
    object().SetWorldPosition(position);
}

} // namespace engine
