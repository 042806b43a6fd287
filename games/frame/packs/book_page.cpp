/*
 * Looks up the records of one printed page and tests whether a point hits an outline. Regions
 * carry two outlines, and their hit tests read the converted one, so ConvertGeometry has to have
 * filled it first; a region whose converted outline is empty contains nothing. Outlines are taken
 * as four corners in order around the shape. The static helpers do the arithmetic for questions,
 * regions and the background area alike.
 */
#include "games/frame/packs/book_page.h"

#include <algorithm>

#include "engine/base/failure.h"
#include "foundation/log/log.h"
#include "games/frame/packs/answer_swell.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto {
namespace {

constexpr size_t kCorners = 4;

// The pointer leads into the vector itself, so it goes stale when the vector grows or is replaced.
// Among duplicate ids the first wins.
template <class Region>
Region* RegionWithId(std::vector<Region>& regions, int id)
{
    const auto found = std::ranges::find(regions, id, &Region::id);
    return found == regions.end() ? nullptr : &*found;
}

} // namespace

void BookPage::Region::ConvertGeometry(const BookPage& page)
{
    // A later change to `geometry` or to the page has no effect once this outline is filled.
    if (convertedGeometry.empty())
        convertedGeometry = BookDataManager::CovertCoordinates(page, geometry);
}

Point2f BookPage::Area::Center() const
{
    const Rect2f bounds = BoundsOf(convertedGeometry);
    return {bounds.CenterX(), bounds.CenterY()};
}

Point2f BookPage::Answer::Center(bool converted) const
{
    const Geometry& corners = converted ? convertedGeometry : geometry;
    // Corners 0 and 2 are opposite, as are 1 and 3. For (0,0), (4,0), (4,2), (0,2) the diagonals
    // cross at (2,1).
    return Maths::CrossPoint(At(corners, 0), At(corners, 2), At(corners, 1), At(corners, 3));
}

bool BookPage::Answer::ApproximateContains(float x, float y) const
{
    if (x < 0 || x > 1 || y < 0 || y > 1) {
        Log::W("Position out of range: ({}, {})", x, y);
        return false;
    }
    if (convertedGeometry.size() < kCorners)
        return false;
    if (Contains(x, y))
        return true;

    float distance = INFINITY;
    // The remainder closes the outline: the last edge runs from corner 3 back to corner 0.
    for (size_t i = 0; i < kCorners; ++i)
        distance =
            std::min(distance, Maths::Distance({x, y}, convertedGeometry[i], convertedGeometry[(i + 1) % kCorners]));

    const Rect2f bounds = BoundsOf(convertedGeometry);
    // The allowance takes in how high the point is against the outline and whether it is off to
    // the left or right.
    const float swell = AnswerSwell(y, bounds.top, bounds.bottom, x < bounds.left || x > bounds.right);
    Log::I("Answer region distance: {}", distance);
    Log::I("Answer region swell: {}", swell);
    return distance < swell;
}

BookPage::Answer* BookPage::FindAnswer(int id)
{
    return RegionWithId(answer, id);
}

BookPage::Area* BookPage::FindValidArea(int id)
{
    return RegionWithId(validArea, id);
}

const std::vector<BookPage::Question>* BookPage::GetQuestions(Difficulty difficulty) const
{
    switch (difficulty) {
    case Difficulty::Simple: return &questionLevel1;
    case Difficulty::Medium: return &questionLevel2;
    case Difficulty::Difficult: return &questionLevel3;
    }
    // Reached by a value outside the enum, such as one cast from 0.
    return nullptr;
}

std::vector<double> BookPage::FlatBackgroundArea() const
{
    if (backgroundArea.empty() || backgroundArea.front().geometry.size() != kCorners)
        return {};
    return FlatGeometry(backgroundArea.front().geometry);
}

std::vector<double> BookPage::FlatGeometry(const Geometry& geometry)
{
    std::vector<double> numbers;
    for (const Point2f& point : geometry)
        numbers.insert(numbers.end(), {point.x, point.y});
    return numbers;
}

bool BookPage::Contains(const Geometry& geometry, float x, float y)
{
    if (geometry.size() < kCorners)
        return false;
    size_t onOneSide = 0, onTheOther = 0;
    for (size_t i = 0; i < kCorners; ++i) {
        const Point2f from = geometry[i], to = geometry[(i + 1) % kCorners];
        // The sign tells on which side of the edge the point lies. In the unit square, (0.5, 0.5)
        // gives 0.5 for each edge and is inside, while (0.5, 0) gives 0 for the top edge and is
        // not. Counting both signs makes either direction of the corners work.
        const float cross = (to.x - from.x) * (y - from.y) - (x - from.x) * (to.y - from.y);
        onOneSide += cross > 0;
        onTheOther += cross < 0;
    }
    return onOneSide == kCorners || onTheOther == kCorners;
}

Rect2f BookPage::BoundsOf(const Geometry& geometry)
{
    // Taking the minimum and maximum of an empty range is undefined.
    if (geometry.empty())
        Fail("An outline without points has no bounds");
    const auto [left, right] = std::ranges::minmax(geometry, {}, &Point2f::x);
    const auto [top, bottom] = std::ranges::minmax(geometry, {}, &Point2f::y);
    return {left.x, top.y, right.x, bottom.y};
}

} // namespace Zelto
