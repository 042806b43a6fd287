#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Divides its object's rectangle into square cells, over which ways are found. All points lie in its own plane.
class WalkGrid final : public Component
{
public:
    float cellSize = 80;
    /// The shown colliders below it whose objects have this tag close the cells whose middles they cover.
    std::string closedTag = "closed";
    FIELDS(cellSize, closedTag)

    /// The corners of a short way: at least two points, of which the first is `from`. Where `to` cannot be reached, it
    /// ends as near as it can.
    std::vector<Vec2> FindWay(Vec2 from, Vec2 to);

private:
    /// Once, for the first way: what is closed stays so.
    void Scan();
    int CellAt(Vec2 point) const;
    Vec2 MiddleOf(int cell) const;
    int NearestOpenCell(Vec2 point) const;
    bool IsClear(Vec2 from, Vec2 to) const;
    /// Backwards, from the cell nearest to the goal.
    std::vector<int> Search(int start, int goal) const;

    Rect mArea;
    int mColumns = 0, mRows = 0;
    std::vector<bool> mIsClosed;
};

} // namespace engine
