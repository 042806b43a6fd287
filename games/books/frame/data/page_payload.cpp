/*
 * Answers two kinds of question about a page: which of its questions a pointing means, and whether
 * its data suffice for its type of game. FindMatchedQuestion prefers a question that contains the
 * point and otherwise takes the nearest by CalculateDistance, where -1 stands for a question
 * without a usable rectangle. IsPlayable checks the lists that the page type depends on.
 */
#include "games/books/frame/data/page_payload.h"

#include <algorithm>
#include <cmath>

namespace Zelto::PictureBook {
namespace {

constexpr size_t kRectangleCorners = 4;
constexpr size_t kPairItems = 4, kFewestDots = 2;

} // namespace

const BookPage::Question* PagePayload::FindMatchedQuestion(float x, float y) const
{
    if (x <= 0 || y <= 0 || question.empty())
        return nullptr;
    // Where questions overlap, the first in the list wins.
    if (const auto holder = std::ranges::find_if(question, [=](const Question& one) { return one.Contains(x, y); });
        holder != question.end())
        return &*holder;

    const Question* nearest = &question.front();
    float best = CalculateDistance(*nearest, x, y);
    for (const Question& other : question) {
        // A negative best means that the first question has no usable rectangle, so the next
        // usable one replaces it at whatever distance. If none is usable, the first question is
        // returned all the same.
        if (const float distance = CalculateDistance(other, x, y); distance >= 0 && (distance < best || best < 0)) {
            nearest = &other;
            best = distance;
        }
    }
    return nearest;
}

float PagePayload::CalculateDistance(const Question& question, float x, float y)
{
    const Geometry& corners = question.geometry;
    if (corners.size() < kRectangleCorners || corners[0].x >= corners[2].x || corners[0].y >= corners[2].y)
        return -1;
    const Point2f from = corners[0], to = corners[2];
    float distance = INFINITY;
    for (size_t i = 0; i < kRectangleCorners; ++i)
        distance = std::min(distance, Maths::Distance({x, y}, corners[i]));
    // An edge counts only when the point lies level with it; otherwise a corner is nearest. From
    // (0.7, 0.3) to the rectangle (0.2, 0.2) to (0.6, 0.4), the corners give 0.14 and the right
    // edge 0.1.
    if (from.x < x && x < to.x)
        distance = std::min({distance, std::abs(y - from.y), std::abs(y - to.y)});
    if (from.y < y && y < to.y)
        distance = std::min({distance, std::abs(x - from.x), std::abs(x - to.x)});
    return distance;
}

Rect2f PagePayload::GetValidateRect() const
{
    Geometry all;
    for (const Area& area : validArea)
        all.insert(all.end(), area.convertedGeometry.begin(), area.convertedGeometry.end());
    return BoundsOf(all);
}

bool PagePayload::IsPlayable() const
{
    // Also true for a page without areas, which is why the cases below check the number of areas
    // too.
    const bool areasHavePoints = std::ranges::none_of(validArea, &Geometry::empty, &Area::geometry);
    if (pageType.starts_with("findSystem"))
        return !question.empty() && std::ranges::all_of(question, [this](const Question& one) {
            // Only the first answer id counts, and it must lead to an answer with four corners.
            return !one.answersID.empty() && std::ranges::any_of(answer, [&](const Answer& candidate) {
                return candidate.id == one.answersID[0] && candidate.geometry.size() >= kRectangleCorners;
            });
        });
    if (pageType == "findPair")
        return validArea.size() >= kPairItems && areasHavePoints && !answer.empty();
    if (pageType == "connectTheDots")
        return validArea.size() >= kFewestDots && areasHavePoints;
    if (pageType == "colorTheShape")
        return !validArea.empty() && areasHavePoints;
    if (pageType == "drawAndPaint")
        return !realArea.empty();
    // Page types not named above pass unchecked.
    return true;
}

} // namespace Zelto::PictureBook
