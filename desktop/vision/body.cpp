#include "desktop/vision/body.h"

#include <algorithm>

#include <cairo.h>

#include "desktop/table/ink.h"
#include "desktop/vision/paper.h"

namespace desk::vision {
namespace {

constexpr int kCellSide = 8; // Ink is sorted into marks on a grid of so many pixels.
/// A mark belongs to the drawing if it is no smaller than what a child draws small, or else lies within a reach that is
/// these shares of the drawing's longer side and of the page's width together.
constexpr int kSmallDrawing = 100; // In cells: two centimetres each way.
constexpr float kReachOfDrawing = 0.2f, kReachOfPage = 0.04f;
/// Of its convex hull; less than that is deeply cut into.
constexpr float kSolidShare = 0.8f;
// In pixels.
constexpr int kBayRadius = 40; ///< What is narrower than twice that is filled.
constexpr int kStripWidth = 50;
constexpr float kBodyShare = 0.85f; ///< Of the torso's oval.

struct Mark
{
    std::vector<uint8_t> cells; ///< 1 for those of the grid that it touches.
    Rect bounds;                ///< In pixels.
    int area = 0;               ///< In cells, with what it encloses.
};

/// The left and the right end of each row of a grid in which something is, from the top down.
template <class IsSet>
Polygon RowEnds(int width, int height, IsSet isSet)
{
    Polygon ends;
    for (int y = 0; y < height; ++y) {
        int left = 0, right = width;
        while (left < right && !isSet(left, y))
            ++left;
        while (left < right && !isSet(right - 1, y))
            --right;
        if (left < right)
            ends.insert(ends.end(), {Vec2{float(left), float(y) + 0.5f}, Vec2{float(right), float(y) + 0.5f}});
    }
    return ends;
}

int CellsFor(int pixels)
{
    return (pixels + kCellSide - 1) / kCellSide;
}

std::vector<Mark> MarksOf(const Picture& ink)
{
    const int columns = CellsFor(ink.width), rows = CellsFor(ink.height);
    std::vector<uint8_t> unsorted(size_t(columns) * rows);
    for (int y = 0; y < ink.height; ++y)
        for (int x = 0; x < ink.width; ++x)
            unsorted[y / kCellSide * columns + x / kCellSide] |= IsInked(ink(x, y));

    std::vector<Mark> marks;
    for (int cell = 0; cell < std::ssize(unsorted); ++cell) {
        if (!unsorted[cell])
            continue;
        Mark mark{Flood(columns, rows, cell % columns, cell / columns,
                        [&](int x, int y) { return unsorted[y * columns + x]; })};
        std::ranges::transform(unsorted, mark.cells, unsorted.begin(), std::minus());
        const Polygon ends = RowEnds(columns, rows, [&](int x, int y) { return mark.cells[y * columns + x]; });
        for (size_t i = 0; i < ends.size(); i += 2)
            mark.area += int(ends[i + 1].x - ends[i].x);
        mark.bounds = {BoundsOf(ends).min * kCellSide, BoundsOf(ends).max * kCellSide};
        marks.push_back(std::move(mark));
    }
    return marks;
}

float GapBetween(const Rect& a, const Rect& b)
{
    return Length(Vec2{std::max({0.f, a.min.x - b.max.x, b.min.x - a.max.x}),
                       std::max({0.f, a.min.y - b.max.y, b.min.y - a.max.y})});
}

/// Those of the marks that are no part of the drawing.
std::vector<Mark> SpecksAmong(std::vector<Mark> marks, float pageWidth)
{
    if (marks.empty())
        return {};
    Rect drawing = std::ranges::max_element(marks, {}, &Mark::area)->bounds;
    const auto belongs = [&](const Mark& mark) {
        const float reach = kReachOfDrawing * std::max(drawing.Size().x, drawing.Size().y) + kReachOfPage * pageWidth;
        return mark.area >= kSmallDrawing || GapBetween(mark.bounds, drawing) <= reach;
    };
    for (auto mark = marks.begin(); (mark = std::ranges::find_if(marks, belongs)) != marks.end(); marks.erase(mark))
        drawing = BoundsOf(Polygon{drawing.min, drawing.max, mark->bounds.min, mark->bounds.max});
    return marks;
}

float Turning(Vec2 a, Vec2 b, Vec2 c)
{
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

/// Of points that are sorted by y, then x: down one side and up the other.
Polygon ConvexHull(Polygon points)
{
    Polygon hull;
    for (int side = 0; side < 2; ++side) {
        const size_t first = hull.size();
        for (const Vec2 point : points) {
            while (hull.size() >= first + 2 && Turning(hull[hull.size() - 2], hull.back(), point) <= 0)
                hull.pop_back();
            hull.push_back(point);
        }
        std::ranges::reverse(points);
    }
    return hull;
}

float AreaOfConvex(const Polygon& polygon)
{
    float twice = 0;
    for (size_t i = 2; i < polygon.size(); ++i)
        twice += Turning(polygon[0], polygon[i - 1], polygon[i]);
    return std::abs(twice) / 2;
}

/// Lays strips of paper from piece to piece. False if it was one piece before.
bool JoinPieces(Picture& paper)
{
    constexpr int kStep = 8;
    for (bool isJoined = false;; isJoined = true) {
        const auto first = std::ranges::find_if(paper.pixels, IsInked) - paper.pixels.begin();
        const auto piece = Flood(paper.width, paper.height, int(first % paper.width), int(first / paper.width),
                                 [&](int x, int y) { return IsInked(paper(x, y)); });
        Polygon here, there;
        for (int y = 0; y < paper.height; y += kStep)
            for (int x = 0; x < paper.width; x += kStep)
                if (IsInked(paper(x, y)))
                    (piece[size_t(y) * paper.width + x] ? here : there).push_back({float(x), float(y)});
        if (here.empty() || there.empty())
            return isJoined;

        std::pair nearest{here[0], there[0]};
        for (const Vec2 a : here)
            for (const Vec2 b : there)
                if (Length(a - b) < Length(nearest.first - nearest.second))
                    nearest = {a, b};
        Pen pen(paper);
        cairo_set_operator(pen, CAIRO_OPERATOR_DEST_OVER);
        cairo_set_line_cap(pen, CAIRO_LINE_CAP_ROUND);
        cairo_set_line_width(pen, kStripWidth);
        cairo_move_to(pen, nearest.first.x, nearest.first.y);
        cairo_line_to(pen, nearest.second.x, nearest.second.y);
        pen.SetColour(kCream);
        cairo_stroke(pen);
    }
}

void LayBehind(Picture& picture, const Picture& paper)
{
    Pen pen(picture);
    cairo_set_operator(pen, CAIRO_OPERATOR_DEST_OVER);
    pen.Put(paper, paper.Whole(), picture.Whole());
}

/// Lays paper behind whatever a disc of this radius can't reach from outside: gaps, and the depth of bays.
void FillBays(Picture& paper, int radius)
{
    Picture sea(paper.width + 2 * radius, paper.height + 2 * radius);
    for (int y = 0; y < paper.height; ++y)
        std::copy_n(&paper(0, y), paper.width, &sea(radius, y + radius));
    const auto ashore = Nearness(sea, radius, IsInked);
    std::ranges::transform(ashore, sea.pixels.begin(), [](uint8_t near) { return near ? 0 : Cream(255); });
    const auto wet = Nearness(sea, radius, IsInked);

    Picture land(paper.width, paper.height);
    for (int y = 0; y < land.height; ++y)
        for (int x = 0; x < land.width; ++x)
            land(x, y) = Cream(255 - wet[size_t(y + radius) * sea.width + x + radius]);
    LayBehind(paper, land);
}

/// Paper that is one piece and covers this share of its convex hull keeps its own outline.
void FillOut(Picture& paper, float solidShare)
{
    const Polygon ends = RowEnds(paper.width, paper.height, [&](int x, int y) { return IsInked(paper(x, y)); });
    if (ends.empty())
        return;
    const auto area = float(std::ranges::count_if(paper.pixels, IsInked));
    if (JoinPieces(paper) || area < solidShare * AreaOfConvex(ConvexHull(ends)))
        FillBays(paper, kBayRadius);
}

} // namespace

Picture WithoutSpecks(const Picture& ink, const Rect& within)
{
    Picture drawing(ink.width, ink.height);
    const Rect part = ink.InkBounds(within);
    for (int y = int(part.min.y); y < part.max.y; ++y)
        for (int x = int(part.min.x); x < part.max.x; ++x)
            drawing(x, y) = ink(x, y);

    const int columns = CellsFor(ink.width);
    std::vector<uint8_t> dropped(size_t(columns) * CellsFor(ink.height));
    for (const Mark& speck : SpecksAmong(MarksOf(drawing), ink.Size().x))
        std::ranges::transform(dropped, speck.cells, dropped.begin(), std::plus());
    for (int y = 0; y < ink.height; ++y)
        for (int x = 0; x < ink.width; ++x)
            if (dropped[y / kCellSide * columns + x / kCellSide])
                drawing(x, y) = 0;
    return drawing;
}

void MakeOnePiece(Picture& paper)
{
    FillOut(paper, 0);
}

void MakeSolid(Picture& paper)
{
    FillOut(paper, kSolidShare);
}

bool HasBody(const Picture& figure, const Rect& torso)
{
    const Vec2 toOval{2 / torso.Size().x, 2 / torso.Size().y};
    int inside = 0, covered = 0;
    for (int y = std::max(0, int(torso.min.y)); y < std::min(torso.max.y, float(figure.height)); ++y)
        for (int x = std::max(0, int(torso.min.x)); x < std::min(torso.max.x, float(figure.width)); ++x)
            if (Length((Vec2{float(x), float(y)} - torso.Center()) * toOval) < 1)
                ++inside, covered += IsInked(figure(x, y));
    return float(covered) >= kBodyShare * float(inside);
}

void Widen(Picture& figure, int rim)
{
    Picture paper(figure.width, figure.height);
    std::ranges::transform(Nearness(figure, rim, IsInked), paper.pixels.begin(), Cream);
    LayBehind(figure, paper);
    FillBays(figure, kBayRadius);
}

} // namespace desk::vision
