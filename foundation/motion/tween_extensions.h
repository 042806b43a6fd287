#pragma once

#include "engine/motion/tween.h"
#include "foundation/prelude.h"

namespace Zelto::BezierTweenExtension {

/// Samples the cubic curves through control points 0 to 3, 3 to 6 and so on, about fifty points in all.
std::vector<Vec3> BezierPath(const std::vector<Vec3>& controls);

/// Moves the local position along BezierPath(path).
Tween DOBezier(Ref<Object> object, const std::vector<Vec3>& path, float duration);

} // namespace Zelto::BezierTweenExtension

namespace Zelto::RectMoveTweenExtension {

inline constexpr auto& DORectMove = TweenAnchoredPosition;

} // namespace Zelto::RectMoveTweenExtension

namespace Zelto {

/// The point at t of the Bezier curve with these control points, however many they are.
Vec3 BezierPoint(std::vector<Vec3> controls, float t);

} // namespace Zelto
