#include "games/frame/drawing/drawn_shape.h"

#include <algorithm>
#include <climits>
#include <numeric>
#include <span>

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "foundation/log/log.h"

namespace Zelto::Draw {
namespace {

/// Masts, flags, sails and funnels are less broad than this share of what carries them.
constexpr float kBroadShare = 0.85f;

std::optional<Bitmap> Load(const std::string& path)
{
    try {
        return DecodePicture(ReadFile(path));
    } catch (const Failure& failure) {
        Log::W("Nobody can tell the shape of \"{}\": {}", path, failure.what());
        return {};
    }
}

} // namespace

bool IsDrawn(const Bitmap& drawing, int x, int row)
{
    constexpr int kHalfSeen = 128;
    return drawing(x, row).a >= kHalfSeen;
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

Vec2 SeatOn(const std::string& path, float breadth)
{
    const std::optional<Bitmap> drawing = Load(path);
    return drawing ? SeatOn(*drawing, breadth) : Vec2{0.5f, 1};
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

float HeightInMiddle(const std::string& path)
{
    const std::optional<Bitmap> drawing = Load(path);
    return drawing ? HeightInMiddle(*drawing) : 1;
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

Vec2 BodyOf(const std::string& path)
{
    const std::optional<Bitmap> drawing = Load(path);
    return drawing ? BodyOf(*drawing) : Vec2{0.5f, 0.5f};
}

} // namespace Zelto::Draw
