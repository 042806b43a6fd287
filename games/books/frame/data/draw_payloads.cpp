/*
 * Turns the page's questions into outlines that the games can draw, and measures them. The Of
 * functions look up each question's area ids and copy the converted outlines, so that a later
 * change such as Swell leaves the page untouched. Counts and rectangles are worked out by first
 * joining the outlines into one list of points.
 */
#include "games/books/frame/data/draw_payloads.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kSwell = 0.003f;

Geometry PointsOf(const auto& outlines)
{
    Geometry all;
    for (const auto& outline : outlines)
        all.insert(all.end(), outline.points.begin(), outline.points.end());
    return all;
}

// The middle of the bounding box, not the centre of mass. For an L shape it can lie outside the
// outline.
Point2f MiddleOf(const Geometry& points)
{
    const Rect2f bounds = BookPage::BoundsOf(points);
    return {bounds.CenterX(), bounds.CenterY()};
}

template <class Outline>
std::vector<Outline> OutlinesOf(const BookPage::Question& question, BookPage& page)
{
    std::vector<Outline> outlines;
    for (const int id : question.validAreaIDList) {
        const BookPage::Area* area = page.FindValidArea(id);
        if (!area)
            Log::E("Failed to find valid rect id: {}", id);
        // An unknown id still takes a place, which keeps the outlines in step with the question's
        // id list.
        outlines.push_back({area ? area->convertedGeometry : Geometry()});
    }
    return outlines;
}

} // namespace

int LineQuestionPayload::GetAllLineCount() const
{
    // A question of n dots has n - 1 stretches: 5 and 3 dots give 8 - 2 = 6. This needs at least
    // one dot in each question.
    return std::ssize(PointsOf(questions)) - std::ssize(questions);
}

Rect2f LineQuestionPayload::GetRect() const
{
    return BookPage::BoundsOf(PointsOf(questions));
}

Point2f ColorQuestionPayload::Polygon::Center() const
{
    return MiddleOf(points);
}

void ColorQuestionPayload::Polygon::Swell()
{
    const Point2f centre = Center();
    for (Point2f& point : points) {
        // Moves by a fixed step away from the middle, whatever the field's size: around (0.5,
        // 0.5), the point (0.2, 0.9) becomes (0.197, 0.903). A point level with the middle goes to
        // the greater side.
        point.x += point.x < centre.x ? -kSwell : kSwell;
        point.y += point.y < centre.y ? -kSwell : kSwell;
    }
}

Point2f ColorQuestionPayload::Question::Center() const
{
    return MiddleOf(PointsOf(polygons));
}

ColorQuestionPayload ColorQuestionPayload::Of(const std::vector<BookPage::Question>& questions, BookPage& page)
{
    ColorQuestionPayload payload;
    for (const BookPage::Question& question : questions)
        payload.questions.push_back({OutlinesOf<Polygon>(question, page)});
    return payload;
}

int ColorQuestionPayload::GetAllPolygonCount() const
{
    int count = 0;
    for (const Question& question : questions)
        count += std::ssize(question.polygons);
    return count;
}

PaintQuestionPayload PaintQuestionPayload::Of(const std::vector<BookPage::Question>& questions, BookPage& page)
{
    PaintQuestionPayload payload;
    for (const BookPage::Question& question : questions)
        payload.questions.push_back({OutlinesOf<Polyline>(question, page)});
    return payload;
}

Rect2f PaintQuestionPayload::GetRect() const
{
    std::vector<Polyline> all;
    for (const Question& question : questions)
        all.insert(all.end(), question.polylines.begin(), question.polylines.end());
    return BookPage::BoundsOf(PointsOf(all));
}

} // namespace Zelto::PictureBook
