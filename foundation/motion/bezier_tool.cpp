/*
 * Moves the player over points sampled from a Bezier curve. Init takes the way points' positions
 * as they are at that moment and fills linePointList; OnFrame then goes at most one point further
 * per frame, however long the frame was.
 */
#include "foundation/motion/bezier_tool.h"

#include "engine/time/clock.h"
#include "foundation/motion/tween_extensions.h"

namespace Zelto {
namespace {

/// Points an object's x axis along the direction and keeps it upright: going left, it is mirrored.
Vec3 AnglesFacing(Vec3 direction)
{
    const float level = std::hypot(direction.x, direction.z);
    return Vec3{0, std::atan2(-direction.z, direction.x), std::atan2(direction.y, level)} * (1 / kRadiansPerDegree);
}

} // namespace

COMPONENT(BezierTool);

void BezierTool::Init()
{
    std::vector<Vec3> controls;
    for (const Ref<Object>& point : wayPoint)
        controls.push_back(point->WorldPosition());

    linePointList.clear();
    // t stops short of 1: with 1000 points the last is 0.999, so the final control point itself is
    // not in the list.
    for (int i = 0; i < pointCount; ++i)
        linePointList.push_back(BezierPoint(controls, float(i) / float(pointCount)));
    isMove = true;
}

void BezierTool::OnFrame()
{
    if (!isMove || (mTimer += Clock::FrameTime()) <= time)
        return;
    mTimer = 0;

    const Vec3 next = At(linePointList, lineItem);
    const Vec3 ahead = (targetTransform ? targetTransform->WorldPosition() : next) - player->WorldPosition();
    // With no distance to what it faces there is no direction, and the player keeps its angles.
    if (ahead != Vec3{})
        player->SetAngles(AnglesFacing(ahead));
    player->SetWorldPosition(next);
    // Each round begins again at place 1, so place 0 is not visited by default.
    if (++lineItem >= std::ssize(linePointList))
        lineItem = 1;
}

} // namespace Zelto
