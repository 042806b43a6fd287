#include "games/frame/drawing/drawn_face.h"

#include <algorithm>
#include <array>
#include <limits>
#include <mutex>
#include <tuple>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace Zelto::Draw {
namespace {

constexpr int kCells = 128; ///< The drawing is looked at through a grid of so many, a side.
constexpr int kHalfSeen = 128;

constexpr int kNear = 8;      ///< From the crayon to the paper beside it, in cells.
constexpr float kInk = 0.85f; ///< Of that paper's light.

constexpr float kLeastRoom = 3;                  ///< In which a face fits, in cells.
constexpr float kSquat = 1.2f;                   ///< A face needs less room above and below than at its sides.
constexpr float kThinnest = 0.4f;                ///< Of the body's room: what has less is an ear or a tail.
constexpr float kBridge = 3.4f;                  ///< Of paper, between the drawing and a sun beside it.
constexpr float kNeck = 0.98f;                   ///< Of the head's room; on the way to the body a neck has less.
constexpr float kLow = 3;                        ///< How much a low place counts against a roomy one,
constexpr float kAside = 2;                      ///< and one beside the body. For a head there it counts in favour.
constexpr float kNarrowest = 16, kBroadest = 38; ///< From eye to eye, in cells; in between it is the head's radius.
constexpr float kEyesAbove = 0.15f;              ///< The middle of a face, in shares of its breadth.

constexpr int kLeastMark = 2;     ///< In cells.
constexpr float kLeastApart = 6;  ///< One eye from the other.
constexpr float kDarker = 0.945f; ///< Each time that the drawing is looked at,
constexpr int kLasting = 2;       ///< and what is seen so many times is no grain.

/// One for each cell, row by row from the top.
template <class Value>
using Grid = std::vector<Value>;

/// The light that comes from each cell, as `lightOf` measures a pixel's; 0 where the paper has been cut away.
template <class LightOf>
Grid<float> LightFrom(const Bitmap& drawing, LightOf lightOf)
{
    const auto stretch = [](int cell, int length) {
        const int from = cell * length / kCells;
        return std::pair{from, std::max(from + 1, (cell + 1) * length / kCells)};
    };
    Grid<float> light(kCells * kCells);
    for (int cell = 0; cell < std::ssize(light); ++cell) {
        const auto [left, right] = stretch(cell % kCells, drawing.width);
        const auto [top, bottom] = stretch(cell / kCells, drawing.height);
        int sum = 0, seen = 0;
        for (int row = top; row < bottom; ++row)
            for (int x = left; x < right; ++x)
                if (const Pixel pixel = drawing(x, row); pixel.a >= kHalfSeen)
                    sum += 1 + lightOf(pixel), ++seen;
        if (2 * seen >= (right - left) * (bottom - top))
            light[cell] = float(sum) / float(seen);
    }
    return light;
}

/// The lightest cell within `reach` of each, along rows and columns.
Grid<float> LightestNear(const Grid<float>& light, int reach)
{
    Grid<float> lightest = light;
    for (const int way : {1, kCells}) {
        const Grid<float> before = lightest;
        for (int cell = 0; cell < std::ssize(light); ++cell) {
            const int place = way == 1 ? cell % kCells : cell / kCells;
            for (int i = std::max(-reach, -place); i <= std::min(reach, kCells - 1 - place); ++i)
                lightest[cell] = std::max(lightest[cell], before[cell + i * way]);
        }
    }
    return lightest;
}

/// From each cell to the nearest one that is off, or to the picture's edge.
Grid<float> RoomIn(const Grid<char>& isOff)
{
    Grid<float> room(kCells * kCells);
    std::ranges::transform(isOff, room.begin(), [](char off) { return off ? 0 : kCells; });
    const float slanting = std::hypot(1.f, kSquat);
    const auto compare = [&](int cell, int way) {
        const int x = cell % kCells, y = cell / kCells;
        for (const auto& [dx, dy, length] :
             {std::tuple{-1, 0, 1.f}, {0, -1, kSquat}, {-1, -1, slanting}, {1, -1, slanting}}) {
            const int nextX = x + dx * way, nextY = y + dy * way;
            const bool isOutside = std::min(nextX, nextY) < 0 || std::max(nextX, nextY) >= kCells;
            room[cell] = std::min(room[cell], (isOutside ? 0 : room[nextY * kCells + nextX]) + length);
        }
    };
    for (int cell = 0; cell < std::ssize(room); ++cell)
        compare(cell, 1);
    for (int cell = int(std::ssize(room)) - 1; cell >= 0; --cell)
        compare(cell, -1);
    return room;
}

/// The room inside the drawing's outline, or on all of its paper if the outline is open.
Grid<float> RoomOn(const Bitmap& drawing)
{
    // Of red, green and blue, a crayon swallows at least one.
    const Grid<float> light = LightFrom(drawing, [](Pixel pixel) { return std::min({pixel.r, pixel.g, pixel.b}); });
    const Grid<float> paper = LightestNear(light, kNear);
    Grid<char> isOff(light.size());
    std::ranges::transform(light, isOff.begin(), [](float l) { return l == 0; });
    const Grid<float> onPaper = RoomIn(isOff);

    std::vector<int> open;
    for (int cell = 0; cell < std::ssize(isOff); ++cell)
        if (isOff[cell])
            open.push_back(cell);
    while (!open.empty()) {
        const int cell = open.back();
        open.pop_back();
        for (const int way : {1, -1, kCells, -kCells})
            if (const int next = cell + way; next >= 0 && next < std::ssize(isOff) &&
                                             light[next] >= kInk * paper[next] && !std::exchange(isOff[next], 1))
                open.push_back(next);
    }
    Grid<float> inside = RoomIn(isOff);
    std::ranges::transform(inside, onPaper, inside.begin(), [](float a, float b) { return std::max(a, b / 2); });
    return inside;
}

struct Head
{
    Vec2 middle;
    float radius = 0;
};

/// A roomy place, and rather high up, as a body is low. Beside the body it is none, unless a neck parts it from the
/// body and the other side has nothing like it: ears, arms and wings come in pairs.
std::optional<Head> HeadIn(const Grid<float>& room)
{
    const int body = int(std::ranges::max_element(room) - room.begin()), middle = body % kCells;
    if (room[body] < kLeastRoom)
        return {};
    // What fits through all the way from a column to the body.
    std::array<float, kCells> way{};
    for (int cell = 0; cell < std::ssize(room); ++cell)
        way[cell % kCells] = std::max(way[cell % kCells], room[cell]);
    for (int x = middle + 1; x < kCells; ++x)
        way[x] = std::min(way[x], way[x - 1]);
    for (int x = middle - 1; x >= 0; --x)
        way[x] = std::min(way[x], way[x + 1]);

    int head = body;
    float most = -std::numeric_limits<float>::infinity();
    for (int cell = 0; cell < std::ssize(room); ++cell) {
        if (room[cell] < kThinnest * room[body] || way[cell % kCells] < kBridge)
            continue;
        const int x = cell % kCells, opposite = 2 * middle - x;
        const bool isOnPaper = opposite >= 0 && opposite < kCells;
        const float twin = isOnPaper ? std::min(1.f, room[cell - x + opposite] / room[cell]) : 0;
        const float aside = float(std::abs(x - middle)) / kCells, down = float(cell / kCells) / kCells;
        const float worth = std::log(room[cell]) - kLow * down * down +
                            kAside * aside * (way[x] < kNeck * room[cell] ? 1 - 2 * twin : -1);
        if (worth > most)
            most = worth, head = cell;
    }
    return Head{{float(head % kCells) + 0.5f, float(head / kCells) + 0.5f}, room[head]};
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

/// Two of a kind, side by side.
bool AreEyes(const Mark& a, const Mark& b)
{
    const Vec2 apart = b.Middle() - a.Middle();
    const float small = std::min(a.Span(), b.Span()), large = std::max(a.Span(), b.Span());
    return large <= 2 * small && large < 0.15f * kCells && apart.x > std::max(kLeastApart, 1.3f * large) &&
           apart.x < 0.5f * kCells && std::abs(apart.y) < 0.35f * apart.x;
}

bool IsMouthOf(const Mark& mouth, const Mark& a, const Mark& b)
{
    const float apart = b.Middle().x - a.Middle().x;
    const Vec2 below = mouth.Middle() - (a.Middle() + b.Middle()) / 2;
    return float(mouth.top) > std::max(a.Middle().y, b.Middle().y) && below.y < 1.6f * apart &&
           std::abs(below.x) < 0.35f * apart && mouth.Width() > 0.45f * apart && mouth.Width() < 2.2f * apart &&
           mouth.Width() < 0.5f * kCells && mouth.Width() > std::max(a.Span(), b.Span()) &&
           mouth.Width() > 1.2f * mouth.Height();
}

FacePlace FaceAt(Vec2 middle, float breadth, bool isDrawn)
{
    return {{middle.x / kCells, 1 - middle.y / kCells}, breadth / kCells, isDrawn};
}

/// Two eyes and a mouth, or else two eyes in the middle of the head. However dim the light and whatever they are drawn
/// on, they are darker: so the drawing is looked at again and again, each time at its darker parts only.
std::optional<FacePlace> DrawnFaceIn(const Bitmap& drawing, const Grid<float>& room, const Head& head)
{
    const Grid<float> light = LightFrom(drawing, [](Pixel pixel) { return (pixel.r + 2 * pixel.g + pixel.b) / 4; });
    const auto isOnOutline = [&](const Mark& mark) {
        const Vec2 middle = mark.Middle();
        return room[int(middle.y) * kCells + int(middle.x)] < 0.5f * mark.Height() + 3;
    };
    std::optional<FacePlace> eyes;
    std::vector<std::vector<Mark>> looks(kLasting);
    const float lightest = std::ranges::max(light);
    for (float level = lightest; level > 0.1f * lightest; level *= kDarker) {
        Grid<char> isDark(light.size());
        std::ranges::transform(light, isDark.begin(), [=](float l) { return l > 0 && l < level; });
        std::vector<Mark> marks = MarksOf(std::move(isDark));
        std::erase_if(marks, isOnOutline);
        const auto isNoGrain = [&](const Mark& mark) {
            return std::ranges::any_of(looks.front(), [&](const Mark& before) {
                return Length(before.Middle() - mark.Middle()) <= 2 && before.Span() <= 1.3f * mark.Span() + 2;
            });
        };
        for (const Mark& a : marks)
            for (const Mark& b : marks)
                if (AreEyes(a, b) && isNoGrain(a) && isNoGrain(b)) {
                    const Vec2 middle = (a.Middle() + b.Middle()) / 2;
                    const float apart = b.Middle().x - a.Middle().x;
                    if (std::ranges::any_of(marks, [&](const Mark& mark) { return IsMouthOf(mark, a, b); }))
                        return FaceAt(middle, apart, true);
                    if (Length(middle - head.middle) < 0.5f * head.radius && apart > 0.3f * head.radius)
                        eyes = FaceAt(middle, apart, false);
                }
        looks.erase(looks.begin());
        looks.push_back(std::move(marks));
    }
    return eyes;
}

/// That part of a picture file.
std::optional<Bitmap> LoadPart(const std::string& path, const Rect& part)
{
    static std::mutex one; // The pictures are large.
    const std::lock_guard lock(one);
    try {
        const Bitmap picture = DecodePicture(ReadFile(path));
        const Vec2 size{float(picture.width), float(picture.height)};
        const Vec2 corner = Vec2{part.min.x, 1 - part.max.y} * size, room = part.Size() * size;
        Bitmap drawing(int(room.x), int(room.y));
        for (int row = 0; row < drawing.height; ++row)
            std::copy_n(&picture(int(corner.x), int(corner.y) + row), drawing.width, &drawing(0, row));
        return drawing;
    } catch (const Failure&) {
        return {};
    }
}

} // namespace

std::optional<FacePlace> PlaceForFace(const Bitmap& drawing)
{
    const Grid<float> room = RoomOn(drawing);
    const std::optional<Head> head = HeadIn(room);
    if (!head)
        return {};
    const float breadth = std::clamp(head->radius, kNarrowest, kBroadest);
    return DrawnFaceIn(drawing, room, *head)
        .value_or(FaceAt(head->middle - Vec2{0, kEyesAbove * breadth}, breadth, false));
}

std::optional<FacePlace> PlaceForFace(const std::string& path, const Rect& part)
{
    const std::optional<Bitmap> drawing = LoadPart(path, part);
    return drawing ? PlaceForFace(*drawing) : std::nullopt;
}

bool HasFace(const Bitmap& drawing)
{
    const std::optional<FacePlace> place = PlaceForFace(drawing);
    return place && place->isDrawn;
}

bool HasFace(const std::string& path, const Rect& part)
{
    const std::optional<Bitmap> drawing = LoadPart(path, part);
    return drawing && HasFace(*drawing);
}

} // namespace Zelto::Draw
