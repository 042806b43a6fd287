/*
 * Turns the object's rectangle into a table of open and closed cells and finds ways through it.
 * The first request fills the table; after that, a way is searched from cell to cell, turned
 * round, and relieved of the points that a straight walk can skip. Cells are numbered row by row,
 * and that number ties the table, the costs and the steps back together. A start or goal in a
 * closed cell still gives a way, from the nearest open cell or to the nearest one reached.
 */
#include "engine/paths/walk_grid.h"

#include "engine/physics/collider.h"

#include <queue>

namespace engine {
namespace {

constexpr float kMostCellsEachWay = 400;
constexpr float kLooksInCell = 4; ///< Along a straight piece that is tried.

} // namespace

COMPONENT(WalkGrid);

void WalkGrid::Scan()
{
    mArea = object().LocalRect();
    if (!(cellSize > 0 && mArea.Size().x > 0 && mArea.Size().y > 0))
        Fail("The walk grid {} needs a size, and so do its cells", object().Path());
    // 1000 units in cells of 80 give 13 columns, each a little narrower than 80. Past the limit
    // the cells grow wider instead.
    mColumns = int(std::min(std::ceil(mArea.Size().x / cellSize), kMostCellsEachWay));
    mRows = int(std::min(std::ceil(mArea.Size().y / cellSize), kMostCellsEachWay));
    mIsClosed.assign(mColumns * mRows, false);

    for (const Ref<Collider>& collider : object().AllInTree<Collider>()) {
        if (!collider->IsEnabled() || collider->object().tag != closedTag)
            continue;
        // Brought into the grid's plane once, so that the middles of the cells can be compared
        // with it as they are.
        const Outline outline = collider->OutlineIn(object().ToWorld().Inverse() * collider->object().ToWorld());
        for (int cell = 0; cell < std::ssize(mIsClosed); ++cell)
            if (outline.Contains(MiddleOf(cell)))
                mIsClosed[cell] = true;
    }
}

std::vector<Vec2> WalkGrid::FindWay(Vec2 from, Vec2 to)
{
    // An empty table means that no scan has succeeded yet, for a scan leaves at least one cell.
    if (mIsClosed.empty())
        Scan();
    const int goal = CellAt(to);
    const std::vector<int> cells = Search(NearestOpenCell(from), goal);
    // Only then may the way end in the exact point; otherwise it ends in the middle of the last
    // cell.
    const bool isReached = cells.front() == goal && !mIsClosed[goal] && mArea.Contains(to);

    std::vector<Vec2> points;
    for (auto cell = cells.rbegin(); cell != cells.rend(); ++cell)
        points.push_back(MiddleOf(*cell));
    if (isReached)
        points.push_back(to);

    // Pulled tight, like a string: a point is needed only where the one after it is out of sight.
    std::vector<Vec2> way{from};
    for (size_t i = 0; i < points.size(); ++i)
        if (i + 1 == points.size() || !IsClear(way.back(), points[i + 1]))
            way.push_back(points[i]);
    return way;
}

int WalkGrid::CellAt(Vec2 point) const
{
    const auto along = [&](int axis, int count) {
        // With 10 columns a share of 0.25 falls in column 2. A share of 1 would give 10, so it is
        // held at 9, and points outside count for the cell at the edge.
        const float share = (point[axis] - mArea.min[axis]) / mArea.Size()[axis];
        return std::min(int(Clamp01(share) * float(count)), count - 1);
    };
    return along(1, mRows) * mColumns + along(0, mColumns);
}

Vec2 WalkGrid::MiddleOf(int cell) const
{
    return mArea.min + mArea.Size() * Vec2{(float(cell % mColumns) + 0.5f) / float(mColumns),
                                           (float(cell / mColumns) + 0.5f) / float(mRows)};
}

int WalkGrid::NearestOpenCell(Vec2 point) const
{
    int nearest = CellAt(point);
    if (!mIsClosed[nearest])
        return nearest;
    // By straight distance, whatever lies between. If no cell is open, the closed one is returned
    // and the search goes nowhere from it.
    float least = INFINITY;
    for (int cell = 0; cell < std::ssize(mIsClosed); ++cell)
        if (const float distance = Length(MiddleOf(cell) - point); !mIsClosed[cell] && distance < least)
            nearest = cell, least = distance;
    return nearest;
}

bool WalkGrid::IsClear(Vec2 from, Vec2 to) const
{
    // 200 units over cells of 80 are 2.5 cells, which makes 11 looks. The last one falls on the
    // end; the start itself is not looked at.
    const int looks = int(std::min(Length(to - from) / cellSize, 2 * kMostCellsEachWay) * kLooksInCell) + 1;
    for (int look = 1; look <= looks; ++look)
        if (mIsClosed[CellAt(Lerp(from, to, float(look) / float(looks)))])
            return false;
    return true;
}

// A*, over the eight neighbours. No step cuts the corner of a closed cell.
std::vector<int> WalkGrid::Search(int start, int goal) const
{
    const auto distanceLeft = [&](int cell) {
        return Length(Vec2{float(cell % mColumns - goal % mColumns), float(cell / mColumns - goal / mColumns)});
    };
    const auto isOpen = [&](int column, int row) {
        return column >= 0 && column < mColumns && row >= 0 && row < mRows && !mIsClosed[row * mColumns + column];
    };
    std::vector<float> costs(mIsClosed.size(), INFINITY);
    // The start keeps its -1, which ends the walk back below.
    std::vector<int> cameFrom(mIsClosed.size(), -1);
    std::priority_queue<std::pair<float, int>, std::vector<std::pair<float, int>>, std::greater<>> open;
    costs[start] = 0;
    open.emplace(0, start);

    int nearest = start;
    // An unreachable goal empties the queue, and the reached cell with the least straight distance
    // to it stands in.
    while (!open.empty() && nearest != goal) {
        const int cell = open.top().second, column = cell % mColumns, row = cell / mColumns;
        open.pop();
        if (distanceLeft(cell) < distanceLeft(nearest))
            nearest = cell;
        for (const int up : {-1, 0, 1}) {
            for (const int right : {-1, 0, 1}) {
                // A step up and to the right needs the cell above and the cell to the right open
                // too.
                if (!isOpen(column + right, row + up) || !isOpen(column + right, row) || !isOpen(column, row + up))
                    continue;
                const int next = cell + up * mColumns + right;
                // Costs count in cells, 1 straight and about 1.41 across. A cell may be queued
                // again at a lower cost; its older entry then finds nothing to improve.
                if (const float cost = costs[cell] + Length(Vec2{float(right), float(up)}); cost < costs[next]) {
                    costs[next] = cost, cameFrom[next] = cell;
                    open.emplace(cost + distanceLeft(next), next);
                }
            }
        }
    }

    std::vector<int> cells;
    for (int cell = nearest; cell >= 0; cell = cameFrom[cell])
        cells.push_back(cell);
    return cells;
}

} // namespace engine
