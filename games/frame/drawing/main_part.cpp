#include "games/frame/drawing/main_part.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {
namespace {

constexpr int kCells = 128; ///< Along the drawing's longer side. Small enough for a line to fill some.
// In cells.
constexpr int kRim = 4;      ///< The paper around a line.
constexpr int kOpening = 11; ///< Half the widest gap in an outline that still has paper inside.
constexpr int kGap = 5;      ///< The widest between a drawing and its own handle or smoke.
constexpr int kMargin = kOpening + 1;
constexpr float kInLine = 0.57f; ///< Of the way from a drawing's middle to its edge.
constexpr float kPaper = 0.85f;  ///< Of its brightness; what is darker in red, green or blue is drawn.

/// Yes or no for each cell of a picture and a margin around it.
struct Cells
{
    int width, height;
    std::vector<char> values = std::vector<char>(size_t(width * height));

    char& operator()(int x, int y) { return values[size_t(y * width + x)]; }
    char operator()(int x, int y) const { return values[size_t(y * width + x)]; }
};

/// What lies within this reach of them.
Cells Around(const Cells& cells, int reach)
{
    Cells near{cells.width, cells.height};
    for (int y = 0; y < cells.height; ++y)
        for (int x = 0; x < cells.width; ++x) {
            if (!cells(x, y))
                continue;
            for (int dy = -std::min(reach, y); dy <= std::min(reach, cells.height - 1 - y); ++dy) {
                const int dx = int(std::sqrt(float(reach * reach - dy * dy)));
                const auto row = near.values.begin() + (y + dy) * near.width;
                std::fill(row + std::max(0, x - dx), row + std::min(cells.width, x + dx + 1), 1);
            }
        }
    return near;
}

/// Those that are reached from this one without leaving them.
Cells Flooded(const Cells& cells, int from)
{
    Cells reached{cells.width, cells.height};
    std::vector open{from};
    while (!open.empty()) {
        const int cell = open.back();
        open.pop_back();
        if (cell < 0 || cell >= std::ssize(cells.values) || !cells.values[cell] || reached.values[cell])
            continue;
        reached.values[cell] = 1;
        open.insert(open.end(), {cell - 1, cell + 1, cell - cells.width, cell + cells.width});
    }
    return reached;
}

Cells Not(Cells cells)
{
    std::ranges::transform(cells.values, cells.values.begin(), std::logical_not());
    return cells;
}

Cells Both(Cells a, const Cells& b)
{
    std::ranges::transform(a.values, b.values, a.values.begin(), std::bit_and());
    return a;
}

/// Where the child has drawn. The light may be dim and uneven, so each cell is compared with the nearest bit of the
/// paper's edge, which is always bare.
Cells LinesOf(const Bitmap& drawing, int side)
{
    const int columns = (drawing.width + side - 1) / side, rows = (drawing.height + side - 1) / side;
    Cells lines{columns + 2 * kMargin, rows + 2 * kMargin}, unknown = lines;
    using Colour = std::array<float, 3>;
    std::vector<Colour> colours(lines.values.size()), papers = colours;
    std::vector<int> known; ///< Cells whose paper's colour is known, from the edge inwards.
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) {
            const int cell = (y + kMargin) * lines.width + x + kMargin;
            Colour& colour = colours[cell];
            int count = 0;
            for (int row = y * side; row < std::min(drawing.height, (y + 1) * side); ++row)
                for (int column = x * side; column < std::min(drawing.width, (x + 1) * side); ++column)
                    if (IsDrawn(drawing, column, row)) {
                        const Pixel pixel = drawing(column, row);
                        colour[0] += pixel.r, colour[1] += pixel.g, colour[2] += pixel.b, ++count;
                    }
            for (float& channel : colour)
                channel /= float(std::max(1, count));
            unknown.values[cell] = count == side * side;
            if (count > 0 && count < side * side)
                papers[cell] = colour, known.push_back(cell);
        }
    for (size_t i = 0; i < known.size(); ++i) {
        const int cell = known[i];
        for (const int next : {cell - 1, cell + 1, cell - lines.width, cell + lines.width})
            if (std::exchange(unknown.values[next], 0))
                papers[next] = papers[cell], known.push_back(next);
        for (size_t channel = 0; channel < papers[cell].size(); ++channel)
            lines.values[cell] |= colours[cell][channel] < kPaper * papers[cell][channel];
    }
    return lines;
}

struct Thing
{
    Cells cells;
    int left, top, right, bottom;

    explicit Thing(Cells all) : cells(std::move(all)), left(cells.width), top(cells.height), right(0), bottom(0)
    {
        for (int y = 0; y < cells.height; ++y)
            for (int x = 0; x < cells.width; ++x)
                if (cells(x, y))
                    left = std::min(left, x), top = std::min(top, y), right = std::max(right, x + 1), bottom = y + 1;
    }

    int Room() const { return (right - left) * (bottom - top); }

    /// It lies straight above, below or beside the other, and their paper meets.
    bool Continues(const Thing& other) const
    {
        const auto isInLine = [](int from, int to, int otherFrom, int otherTo) {
            return float(std::abs(from + to - otherFrom - otherTo)) < kInLine * float(otherTo - otherFrom);
        };
        return (isInLine(left, right, other.left, other.right) || isInLine(top, bottom, other.top, other.bottom)) &&
               std::ranges::count(Both(cells, Around(other.cells, kGap)).values, 1) > 0;
    }
};

/// The lines of the largest thing, and of a handle or a wagon that doesn't quite touch it.
Cells MainAmong(Cells lines)
{
    std::vector<Thing> things;
    Cells left = Around(lines, 1);
    for (int cell = 0; cell < std::ssize(left.values); ++cell)
        if (left.values[cell]) {
            things.emplace_back(Flooded(left, cell));
            left = Both(left, Not(things.back().cells));
        }
    const auto largest = std::ranges::max_element(things, {}, &Thing::Room);
    Cells main = lines;
    int roomBeside = 0;
    for (const Thing& thing : things)
        if (&thing != &*largest && !thing.Continues(*largest)) {
            main = Both(main, Not(thing.cells));
            roomBeside += thing.Room();
        }
    // Of many balls or dashes none is the main one.
    return things.empty() || roomBeside < largest->Room() ? main : lines;
}

} // namespace

Bitmap MainPartOf(const Bitmap& drawing)
{
    const Extent extent = ExtentOf(drawing);
    const int side = 1 + (std::max(extent.Width(), extent.Height()) - 1) / kCells;
    const Cells all = LinesOf(drawing, side), lines = MainAmong(all);
    // As scissors would have cut it out alone: with a rim, without holes, and with the room inside an open outline.
    const Cells far = Not(Around(lines, kOpening)), rooms = Both(far, Not(Flooded(far, 0)));
    const Cells around = Both(Not(Around(lines, kRim)), Not(Around(rooms, kOpening))), beside = Flooded(around, 0);
    if (std::ranges::count(Both(all, beside).values, 1) == 0)
        return drawing;
    Bitmap part = drawing;
    for (int row = 0; row < part.height; ++row)
        for (int x = 0; x < part.width; ++x)
            if (beside(x / side + kMargin, row / side + kMargin))
                part(x, row) = {};
    return part;
}

} // namespace Zelto::Draw
