#include "games/frame/drawing/drawn_face.h"

#include <algorithm>
#include <functional>
#include <mutex>
#include <tuple>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace Zelto::Draw {
namespace {

constexpr int kCells = 128; ///< The drawing is looked at through a grid of so many, a side.
constexpr int kDark = 400;  ///< Of 765: black, brown and red, with which one draws eyes.
constexpr int kLeastMark = 2;

constexpr int kHalfSeen = 128;
constexpr int kContrast = 90; ///< Of 765, between a line and what it is drawn on.

// In cells.
constexpr float kSmallMark = 30;                 ///< Eyes, buttons and whatever else is no larger divide no field.
constexpr float kGap = 3;                        ///< An outline may be open for twice that.
constexpr float kLeastField = 6;                 ///< The radius in which a face has room.
constexpr float kNarrowest = 16, kBroadest = 38; ///< From eye to eye.

constexpr float kScribbled = 0.25f;   ///< Of the whole drawing's radius. Lines that leave no larger field colour it in.
constexpr float kHeadShare = 0.4f;    ///< Of the largest field's radius. What is smaller is an ear, an aerial or a hat.
constexpr float kBodyDepth = 0.6f;    ///< Of the deepest place's.
constexpr float kHeadDepth = 0.5f;    ///< Of the body's.
constexpr float kClear = 1.15f;       ///< The same, from middle to middle.
constexpr float kFieldBreadth = 1.4f; ///< From eye to eye, in radii of the field.
constexpr float kEyesAbove = 0.15f;   ///< The middle of a face, in shares of that breadth.

/// One for each cell, row by row from the top.
template <class Value>
using Grid = std::vector<Value>;

Pixel PixelAt(const Bitmap& drawing, int x, int y)
{
    return drawing((2 * x + 1) * drawing.width / (2 * kCells), (2 * y + 1) * drawing.height / (2 * kCells));
}

bool IsDark(Pixel pixel)
{
    return pixel.a >= kHalfSeen && pixel.r + pixel.g + pixel.b < kDark;
}

/// The bounds of something dark, in cells.
struct Mark
{
    int left = kCells, top = kCells, right = 0, bottom = 0;
    float Width() const { return float(right - left); }
    float Height() const { return float(bottom - top); }
    float Span() const { return std::max(Width(), Height()); }
    Vec2 Middle() const { return {float(left + right) / 2, float(top + bottom) / 2}; }
};

/// What hangs together.
std::vector<Mark> MarksOf(Grid<char> isUnseen)
{
    std::vector<Mark> marks;
    std::vector<int> open;
    for (int first = 0; first < std::ssize(isUnseen); ++first) {
        Mark mark;
        const auto visit = [&](int x, int y) {
            if (x < 0 || y < 0 || x >= kCells || y >= kCells || !std::exchange(isUnseen[y * kCells + x], false))
                return;
            open.push_back(y * kCells + x);
            mark.left = std::min(mark.left, x), mark.right = std::max(mark.right, x + 1);
            mark.top = std::min(mark.top, y), mark.bottom = std::max(mark.bottom, y + 1);
        };
        visit(first % kCells, first / kCells);
        while (!open.empty()) {
            const int cell = open.back();
            open.pop_back();
            for (int dy = -1; dy <= 1; ++dy)
                for (int dx = -1; dx <= 1; ++dx)
                    visit(cell % kCells + dx, cell / kCells + dy);
        }
        if (std::min(mark.Width(), mark.Height()) >= kLeastMark)
            marks.push_back(mark);
    }
    return marks;
}

std::vector<Mark> DarkMarksOf(const Bitmap& drawing)
{
    Grid<char> isDark(kCells * kCells);
    for (int cell = 0; cell < std::ssize(isDark); ++cell)
        isDark[cell] = IsDark(PixelAt(drawing, cell % kCells, cell / kCells));
    return MarksOf(std::move(isDark));
}

/// Two of a kind, side by side.
bool ArePair(const Mark& a, const Mark& b)
{
    const Vec2 apart = b.Middle() - a.Middle();
    const float small = std::min(a.Span(), b.Span()), large = std::max(a.Span(), b.Span());
    return large <= 2 * small && apart.x > large && apart.x < 0.5f * kCells && std::abs(apart.y) < 0.35f * apart.x;
}

bool AreEyes(const Mark& a, const Mark& b)
{
    const float large = std::max(a.Span(), b.Span());
    return ArePair(a, b) && large < 0.15f * kCells && b.Middle().x - a.Middle().x > 1.3f * large;
}

bool IsMouthOf(const Mark& mouth, const Mark& a, const Mark& b)
{
    const float apart = b.Middle().x - a.Middle().x;
    const Vec2 below = mouth.Middle() - (a.Middle() + b.Middle()) / 2;
    return float(mouth.top) > std::max(a.Middle().y, b.Middle().y) && below.y < 1.6f * apart &&
           std::abs(below.x) < 0.35f * apart && mouth.Width() > 0.45f * apart && mouth.Width() < 2.2f * apart &&
           mouth.Width() < 0.5f * kCells && mouth.Width() > 1.5f * std::max(a.Span(), b.Span()) &&
           mouth.Width() > 1.2f * mouth.Height();
}

/// The paper's edge is none.
int Difference(Pixel a, Pixel b)
{
    if (a.a < kHalfSeen || b.a < kHalfSeen)
        return 0;
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
}

/// Where the drawing has lines, or two colours meet.
Grid<char> LinesOf(const Bitmap& drawing)
{
    Grid<char> isLine(kCells * kCells);
    for (int y = 1; y + 1 < kCells; ++y)
        for (int x = 1; x + 1 < kCells; ++x)
            isLine[y * kCells + x] = Difference(PixelAt(drawing, x - 1, y), PixelAt(drawing, x + 1, y)) > kContrast ||
                                     Difference(PixelAt(drawing, x, y - 1), PixelAt(drawing, x, y + 1)) > kContrast;
    return isLine;
}

/// From each cell to the nearest one that is taken, or to the picture's edge.
Grid<float> RoomIn(const Grid<char>& isTaken)
{
    Grid<float> room(kCells * kCells);
    std::ranges::transform(isTaken, room.begin(), [](char taken) { return taken ? 0 : kCells; });
    const auto compare = [&](int cell, int way) {
        const int x = cell % kCells, y = cell / kCells;
        for (const auto& [dx, dy, length] : {std::tuple{-1, 0, 1.f}, {0, -1, 1.f}, {-1, -1, 1.4f}, {1, -1, 1.4f}}) {
            const int nextX = x + dx * way, nextY = y + dy * way;
            const bool isOff = std::min(nextX, nextY) < 0 || std::max(nextX, nextY) >= kCells;
            room[cell] = std::min(room[cell], (isOff ? 0 : room[nextY * kCells + nextX]) + length);
        }
    };
    for (int cell = 0; cell < std::ssize(room); ++cell)
        compare(cell, 1);
    for (int cell = int(std::ssize(room)) - 1; cell >= 0; --cell)
        compare(cell, -1);
    return room;
}

/// What is off the paper, and what one reaches from there without coming close to a line.
Grid<char> Around(Grid<char> isOff, const Grid<char>& isLine)
{
    const Grid<float> room = RoomIn(isLine);
    std::vector<int> open;
    for (int cell = 0; cell < std::ssize(isOff); ++cell)
        if (isOff[cell])
            open.push_back(cell);
    while (!open.empty()) {
        const int cell = open.back();
        open.pop_back();
        for (const int way : {1, -1, kCells, -kCells})
            if (const int next = cell + way;
                next >= 0 && next < std::ssize(isOff) && room[next] > kGap && !std::exchange(isOff[next], 1))
                open.push_back(next);
    }
    return isOff;
}

struct Field
{
    Vec2 middle;
    float radius = 0;
};

/// The body is the field that is large and lies deep in the drawing. The head is the uppermost one that lies clear of
/// it, as no petal does, and isn't as close to the drawing's edge as an ear; or else the body. `inside` is the room in
/// all of the drawing.
Field HeadIn(const Grid<float>& room, const Grid<float>& inside)
{
    // The circle that fits around a field's middle holds no roomier place.
    const auto isMiddle = [&](int cell) {
        const int reach = int(room[cell]);
        for (int y = -reach; y <= reach; ++y)
            for (int x = -reach; x <= reach; ++x)
                if (x * x + y * y < reach * reach && room[cell + y * kCells + x] > room[cell])
                    return false;
        return true;
    };
    const float roomy = kHeadShare * std::ranges::max(room);
    std::vector<int> middles;
    for (int cell = 0; cell < std::ssize(room); ++cell)
        if (room[cell] >= roomy && isMiddle(cell))
            middles.push_back(cell);

    const int body = *std::ranges::max_element(middles, {}, [&](int cell) { return room[cell] * inside[cell]; });
    if (inside[body] < kBodyDepth * std::ranges::max(inside)) // Only corners were left when it was coloured in.
        return HeadIn(inside, inside);
    const auto isHead = [&](int cell) {
        const Vec2 apart{float(cell % kCells - body % kCells), float(cell / kCells - body / kCells)};
        return inside[cell] >= kHeadDepth * inside[body] && Length(apart) > kClear * inside[body];
    };
    int head = *std::ranges::find_if(middles, [&](int cell) { return cell == body || isHead(cell); });

    // A tall field has its face at the upper end, and a broad one in the middle.
    const float radius = room[head];
    while (room[head - kCells] >= 0.9f * radius)
        head -= kCells;
    int left = head, right = head;
    while (room[left - 1] >= radius / 2)
        --left;
    while (room[right + 1] >= radius / 2)
        ++right;
    return {{float(left % kCells + right % kCells + 1) / 2, float(head / kCells) + 0.5f}, radius};
}

/// All that is looked at of that part of a picture file.
std::optional<Bitmap> LoadPart(const std::string& path, const Rect& part)
{
    static std::mutex one; // The pictures are large.
    const std::lock_guard lock(one);
    try {
        const Bitmap picture = DecodePicture(ReadFile(path));
        const Vec2 size{float(picture.width), float(picture.height)};
        const Vec2 corner = Vec2{part.min.x, 1 - part.max.y} * size, room = part.Size() * size;
        Bitmap drawing(kCells, kCells);
        for (int row = 0; row < kCells; ++row)
            for (int x = 0; x < kCells; ++x)
                drawing(x, row) = picture(int(corner.x) + (2 * x + 1) * int(room.x) / (2 * kCells),
                                          int(corner.y) + (2 * row + 1) * int(room.y) / (2 * kCells));
        return drawing;
    } catch (const Failure&) {
        return {};
    }
}

} // namespace

std::optional<FacePlace> PlaceForFace(const Bitmap& drawing)
{
    Grid<char> isLine = LinesOf(drawing), isOff(kCells * kCells);
    for (int cell = 0; cell < std::ssize(isOff); ++cell)
        isOff[cell] = PixelAt(drawing, cell % kCells, cell / kCells).a < kHalfSeen;
    Grid<char> isTaken = Around(isOff, isLine);
    Grid<float> inside = RoomIn(isTaken);

    std::vector<Mark> marks = MarksOf(isLine);
    std::erase_if(marks, [&](const Mark& mark) {
        const Vec2 middle = mark.Middle();
        return mark.Span() > kSmallMark || inside[int(middle.y) * kCells + int(middle.x)] < mark.Span() / 2 + kGap + 1;
    });
    for (const Mark& mark : marks)
        for (int y = mark.top; y < mark.bottom; ++y)
            std::fill_n(&isLine[y * kCells + mark.left], mark.right - mark.left, 0);

    // Between the lines, else inside of them all, else anywhere on the paper.
    std::ranges::transform(isTaken, isLine, isTaken.begin(), std::bit_or());
    Grid<float> room = RoomIn(isTaken);
    if (std::ranges::max(room) < kScribbled * std::ranges::max(inside))
        room = inside;
    if (std::ranges::max(room) < kLeastField)
        room = inside = RoomIn(isOff);
    if (std::ranges::max(room) < kLeastField)
        return {};

    const Field head = HeadIn(room, inside);
    const float breadth = std::clamp(kFieldBreadth * head.radius, kNarrowest, kBroadest);
    const auto faceAt = [](Vec2 middle, float apart, bool isWhole) {
        return FacePlace{{middle.x / kCells, 1 - middle.y / kCells}, apart / kCells, isWhole};
    };
    const auto isOnHead = [&](const Mark& mark) {
        const Vec2 away = mark.Middle() - head.middle;
        return std::abs(away.x) < 1.2f * head.radius && std::abs(away.y) < 0.7f * head.radius;
    };
    for (const Mark& a : marks)
        for (const Mark& b : marks)
            if (ArePair(a, b) && isOnHead(a) && isOnHead(b))
                return faceAt((a.Middle() + b.Middle()) / 2, b.Middle().x - a.Middle().x,
                              std::ranges::any_of(marks, [&](const Mark& mark) { return IsMouthOf(mark, a, b); }));
    return faceAt(head.middle - Vec2{0, kEyesAbove * breadth}, breadth, false);
}

std::optional<FacePlace> PlaceForFace(const std::string& path, const Rect& part)
{
    const std::optional<Bitmap> drawing = LoadPart(path, part);
    std::optional<FacePlace> place = drawing ? PlaceForFace(*drawing) : std::nullopt;
    if (place)
        place->isDrawn |= HasFace(*drawing); // Whatever the story has taken for a face.
    return place;
}

bool HasFace(const Bitmap& drawing)
{
    const std::vector<Mark> marks = DarkMarksOf(drawing);
    for (const Mark& a : marks)
        for (const Mark& b : marks)
            if (AreEyes(a, b) && std::ranges::any_of(marks, [&](const Mark& mark) { return IsMouthOf(mark, a, b); }))
                return true;
    return false;
}

bool HasFace(const std::string& path, const Rect& part)
{
    const std::optional<Bitmap> drawing = LoadPart(path, part);
    return drawing && HasFace(*drawing);
}

} // namespace Zelto::Draw
