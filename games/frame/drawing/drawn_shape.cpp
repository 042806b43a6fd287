#include "games/frame/drawing/drawn_shape.h"

#include <algorithm>
#include <climits>
#include <mutex>
#include <numeric>
#include <span>

#include "engine/storage/files.h"

namespace Zelto::Draw {
namespace {

/// Masts, flags, sails and funnels are less broad than this share of what carries them.
constexpr float kBroadShare = 0.85f;

} // namespace

Bitmap LoadPart(const std::string& path, const Rect& part)
{
    static std::mutex one; // The pictures are large.
    const std::lock_guard lock(one);
    const Bitmap picture = DecodePicture(ReadFile(path));
    const Vec2 size{float(picture.width), float(picture.height)};
    const Vec2 corner = Vec2{part.min.x, 1 - part.max.y} * size, room = part.Size() * size;
    Bitmap drawing(int(room.x), int(room.y));
    for (int row = 0; row < drawing.height; ++row)
        std::copy_n(&picture(int(corner.x), int(corner.y) + row), drawing.width, &drawing(0, row));
    return drawing;
}

bool IsDrawn(const Bitmap& drawing, int x, int row)
{
    constexpr int kHalfSeen = 128;
    return drawing(x, row).a >= kHalfSeen;
}

Extent ExtentOf(const Bitmap& picture, int fromRow, int toRow)
{
    Extent extent{picture.width, picture.height, 0, 0};
    for (int row = fromRow; row < toRow; ++row)
        for (int x = 0; x < picture.width; ++x)
            if (IsDrawn(picture, x, row))
                extent = {std::min(extent.left, x), std::min(extent.top, row), std::max(extent.right, x + 1), row + 1};
    return extent.right ? extent : Extent{};
}

Vec2 SeatOn(const Bitmap& drawing, float breadth)
{
    const int width = drawing.width, height = drawing.height;
    /// The longest stretch of a row that is drawn: where it begins, and where it has ended.
    struct Stretch
    {
        int left = 0, right = 0;
        int Length() const { return right - left; }
    };
    std::vector<Stretch> stretches(height);
    for (int row = 0; row < height; ++row)
        for (int x = 0, left = 0; x < width; ++x)
            if (!IsDrawn(drawing, x, row))
                left = x + 1;
            else if (x + 1 - left > stretches[row].Length())
                stretches[row] = {left, x + 1};

    const float broad = float(std::ranges::max(stretches, {}, &Stretch::Length).Length()) * kBroadShare;
    const auto carries = [broad](const Stretch& stretch) { return float(stretch.Length()) >= broad; };
    const auto found = std::ranges::find_if(stretches, carries);
    const int seat = int(found - stretches.begin());
    const auto [left, right] = *found;

    // What rises above the seat, column by column.
    std::vector<int> inTheWay(width);
    for (int x = left; x < right; ++x)
        for (int row = 0; row < seat; ++row)
            inTheWay[x] += IsDrawn(drawing, x, row);

    const int span = std::max(1, int(breadth * float(width)));
    const int middle = (left + right) / 2;
    std::pair best{INT_MAX, 0};
    int place = middle, raised = 0;
    for (int from = left; from + span <= right; ++from) {
        const std::span window(&inTheWay[from], size_t(span));
        const int level = std::ranges::min(window);
        // Half as bad if one can sit on top of it, as on a ball.
        const int hidden = std::accumulate(window.begin(), window.end(), 0) - span * level / 2;
        const int centre = from + span / 2;
        const std::pair cost{hidden, std::abs(centre - middle)};
        if (cost < best)
            best = cost, place = centre, raised = level;
    }
    return {float(place) / float(width), 1 - float(seat - raised) / float(height)};
}

float HeightInMiddle(const Bitmap& drawing)
{
    std::vector<int> rows;
    for (int x = drawing.width * 2 / 5; x <= drawing.width * 3 / 5; ++x) {
        int row = 0;
        while (row < drawing.height && !IsDrawn(drawing, x, row))
            ++row;
        rows.push_back(row);
    }
    const auto half = rows.begin() + std::ssize(rows) / 2;
    std::ranges::nth_element(rows, half);
    return 1 - float(*half) / float(drawing.height);
}

Bitmap ThickPartOf(const Bitmap& drawing)
{
    // A place is as thick as the shorter of the stretches that it lies in, along its row and along its column.
    const int width = drawing.width, height = drawing.height;
    std::vector<int> thickness(width * height, INT_MAX);
    const auto measure = [&](int lines, int length, int fromLineToLine, int step) {
        for (int line = 0; line < lines; ++line)
            for (int from = 0, to = 0; from < length; from = ++to) {
                const auto placeAt = [&](int i) { return line * fromLineToLine + i * step; };
                while (to < length && IsDrawn(drawing, placeAt(to) % width, placeAt(to) / width))
                    ++to;
                for (int i = from; i < to; ++i)
                    thickness[placeAt(i)] = std::min(thickness[placeAt(i)], to - from);
                if (to < length)
                    thickness[placeAt(to)] = 0;
            }
    };
    measure(height, width, width, 1);
    measure(width, height, 1, width);

    const int thick = std::max(1, std::ranges::max(thickness) / 2);
    Bitmap part = drawing;
    for (int place = 0; place < std::ssize(thickness); ++place)
        if (thickness[place] < thick)
            part.pixels[place] = {};
    return part;
}

Vec2 BodyOf(const Bitmap& drawing)
{
    const Bitmap body = ThickPartOf(drawing);
    const int width = body.width, height = body.height;
    Vec2 sum;
    float count = 0;
    for (int row = 0; row < height; ++row)
        for (int x = 0; x < width; ++x)
            if (IsDrawn(body, x, row))
                sum += {(float(x) + 0.5f) / float(width), 1 - (float(row) + 0.5f) / float(height)}, ++count;
    return count > 0 ? sum / count : Vec2{0.5f, 0.5f};
}

} // namespace Zelto::Draw
