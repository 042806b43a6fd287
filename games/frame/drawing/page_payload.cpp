/*
 * Pools the points of all polylines of all questions, so that BoundsOf gives one rectangle around
 * the whole page's lines.
 */
#include "games/frame/drawing/page_payload.h"

namespace Zelto::Draw {

Rect2f PaintQuestionPayload::GetRect() const
{
    Geometry points;
    for (const Question& question : questions)
        for (const Polyline& line : question.polylines)
            points.insert(points.end(), line.points.begin(), line.points.end());
    return BookPage::BoundsOf(points);
}

} // namespace Zelto::Draw
