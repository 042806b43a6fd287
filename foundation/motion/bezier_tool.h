#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Walks an object along a curve in the world, point by point and round after round, its right side ahead.
/// No shipped scene has it.
class BezierTool final : public Component
{
public:
    std::vector<Ref<Object>> wayPoint; ///< The control points.
    int pointCount = 1000;
    float time = 0.01f; ///< At least this long from point to point.
    Ref<Object> player;
    Ref<Object> targetTransform; ///< What the player faces, if not its way.
    std::vector<Vec3> linePointList;
    bool isMove = false;
    int lineItem = 1;
    FIELDS(wayPoint, pointCount, time, player, targetTransform, linePointList, isMove, lineItem)

    /// Samples the curve into linePointList and sets off.
    void Init();

private:
    void OnFrame() override;

    float mTimer = 0;
};

} // namespace Zelto
