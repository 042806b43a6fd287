/*
 * Computes points on Bezier curves and moves objects along them. DOBezier samples its control
 * points through BezierPath, which calls BezierPoint for each sample.
 */
#include "foundation/motion/tween_extensions.h"

namespace Zelto {
namespace {

constexpr int kBezierSamples = 50;

} // namespace

Vec3 BezierPoint(std::vector<Vec3> controls, float t)
{
    // Each pass blends neighbours and drops the last, until one point is left: 0, 10, 30 at t =
    // 0.5 become 5, 20 and then 12.5.
    for (; controls.size() > 1; controls.pop_back())
        for (size_t i = 0; i + 1 < controls.size(); ++i)
            controls[i] = Lerp(controls[i], controls[i + 1], t);
    return At(controls, 0);
}

std::vector<Vec3> BezierTweenExtension::BezierPath(const std::vector<Vec3>& controls)
{
    const int count = int(controls.size()), segments = count / 3;
    std::vector<Vec3> pathPoints{At(controls, 0)};
    for (int first = 0; first < count - 3; first += 3) {
        const std::vector<Vec3> segment(controls.begin() + first, controls.begin() + first + 4);
        if (first == 0)
            pathPoints.push_back(segment.front());
        // Seven control points make two segments of 50 / 2 = 25 samples each.
        const int samples = kBezierSamples / segments;
        // Stops before t = 1, as that point is the next segment's first sample, or the end point
        // added after the loop.
        for (int sample = 0; sample < samples; ++sample)
            pathPoints.push_back(BezierPoint(segment, float(sample) / float(samples)));
    }
    pathPoints.push_back(controls.back());
    return pathPoints;
}

Tween BezierTweenExtension::DOBezier(Ref<Object> object, const std::vector<Vec3>& path, float duration)
{
    return TweenLocalPath(object, BezierPath(path), duration);
}

} // namespace Zelto
