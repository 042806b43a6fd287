#include "tools/content/pages/answer_area.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <numeric>

#include "games/frame/packs/answer_swell.h"
#include "tools/content/pages/page_source.h"

namespace content {

namespace {

constexpr int kTipColumns = 2, kTipRows = 4; ///< Of the game's smallest pieces. The larger ones consist of them.
constexpr double kLeastLit = 0.5;            ///< Of what can be seen of the thing, by a tip.
constexpr double kRoom = 0.25;               ///< Around a thing's middle to each side, as a share of its rectangle.
constexpr int kSteps = 16;                   ///< From one side of the rectangle to the other.
constexpr int kLeastSteps = 8;               ///< From one side of the area to the other.

struct Box
{
    Point from, to;

    Point Middle() const { return {std::midpoint(from.x, to.x), std::midpoint(from.y, to.y)}; }
    bool Holds(Point point) const
    {
        return point.x >= from.x && point.y >= from.y && point.x <= to.x && point.y <= to.y;
    }
};

/// As BookPage::Answer::ApproximateContains has it.
bool IsTaken(const Box& area, Point finger)
{
    const double right = std::max({area.from.x - finger.x, 0., finger.x - area.to.x}) / kPageWidth;
    const double down = std::max({area.from.y - finger.y, 0., finger.y - area.to.y}) / kPageHeight;
    return std::hypot(right, down) <
           Zelto::AnswerSwell(finger.y / kPageHeight, area.from.y / kPageHeight, area.to.y / kPageHeight, right > 0);
}

/// The middle of a rectangle, and so many points to each side of it.
Outline Heart(const Outline& box, int points = 1)
{
    const Point size{box[2].x - box[0].x, box[2].y - box[0].y};
    const double step = kRoom / points;
    Outline heart;
    for (int across = -points; across <= points; ++across)
        for (int down = -points; down <= points; ++down)
            heart.push_back({box[0].x + (0.5 + across * step) * size.x, box[0].y + (0.5 + down * step) * size.y});
    return heart;
}

/// Which of the pieces that a tip may light show enough of the thing.
class TipPieces
{
public:
    explicit TipPieces(const Patch& seen)
    {
        for (int piece = 0; piece < kTipColumns * kTipRows; ++piece) {
            const Point from{piece % kTipColumns * kWidth, piece / kTipColumns * kHeight};
            mShowIt[piece] = seen.SizeWithin(from, {from.x + kWidth, from.y + kHeight}) > kLeastLit * seen.Size();
        }
    }

    bool ShowIt(Point lit) const { return mShowIt[int(lit.y / kHeight) * kTipColumns + int(lit.x / kWidth)]; }

private:
    static constexpr double kWidth = double(kPageWidth) / kTipColumns, kHeight = double(kPageHeight) / kTipRows;
    std::array<bool, kTipColumns * kTipRows> mShowIt;
};

/// For that many points of each other thing a finger is wrong.
Outline AreaBeside(const Patch& seen, const std::vector<Outline>& others, int points)
{
    const Outline whole = seen.Box(), own = Heart(whole);
    const Box heart{own.front(), own.back()};
    Outline foreign;
    for (const Outline& other : others)
        std::ranges::copy(Heart(other, points), std::back_inserter(foreign));

    const TipPieces tips(seen);
    std::vector<Box> areas;
    const Point step{(whole[2].x - whole[0].x) / kSteps, (whole[2].y - whole[0].y) / kSteps};
    for (int left = 0; left < kSteps; ++left)
        for (int right = left + kLeastSteps; right <= kSteps; ++right)
            for (int top = 0; top < kSteps; ++top)
                for (int bottom = top + kLeastSteps; bottom <= kSteps; ++bottom)
                    areas.push_back({{whole[0].x + left * step.x, whole[0].y + top * step.y},
                                     {whole[0].x + right * step.x, whole[0].y + bottom * step.y}});
    std::ranges::stable_sort(areas, std::greater(),
                             [](const Box& area) { return (area.to.x - area.from.x) * (area.to.y - area.from.y); });
    for (const Box& area : areas) {
        const auto isTaken = [&](Point finger) { return IsTaken(area, finger); };
        if (heart.Holds(area.Middle()) && tips.ShowIt(area.Middle()) && std::ranges::all_of(own, isTaken) &&
            std::ranges::none_of(foreign, isTaken))
            return Rectangle(area.from, area.to);
    }
    return {};
}

} // namespace

Outline AnswerArea(const Patch& seen, const std::vector<Outline>& others)
{
    const Outline area = AreaBeside(seen, others, 2);
    return area.empty() ? AreaBeside(seen, others, 1) : area;
}

} // namespace content
