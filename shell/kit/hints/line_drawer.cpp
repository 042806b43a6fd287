/*
 * Redraws the line in every frame as the points already reached plus a moving tip. With fewer than
 * two points it ends at once, without a callback.
 */
#include "shell/kit/hints/line_drawer.h"

#include "engine/time/clock.h"
#include "engine/ui/mesh_graphic.h"

namespace Zelto {

COMPONENT(LineDrawer);

void LineDrawer::Clear()
{
    Get<PolyLine>()->points = {Vec2()};
}

Routine LineDrawer::Draw(std::vector<Vec2> points, float timePerLine, Callback<Vec2> callback)
{
    const Ref<PolyLine> line = Get<PolyLine>();
    for (size_t next = 1; next < points.size(); ++next) {
        for (float share = 0; share <= 1; share += Clock::FrameTime() / timePerLine) {
            const Vec2 tip = points[next - 1] + (points[next] - points[next - 1]) * share;
            // Passed corners are taken from the points themselves, so they are exact even where
            // the tip stopped short.
            line->points.assign(points.begin(), points.begin() + next);
            line->points.push_back(tip);
            callback(tip);
            co_await EndOfFrame();
        }
    }
}

} // namespace Zelto
