#include "games/frame/drawing/drawn_face.h"

#include <algorithm>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace Zelto::Draw {
namespace {

constexpr int kCells = 128; ///< The drawing is looked at through a grid of so many, a side.
constexpr int kPaper = 0, kLeastMark = 2, kBeside = 2;

/// The paper, or one of the crayons: near colours fall together.
int ColourOf(Pixel pixel)
{
    const bool isPaper = pixel.a < 128 || std::min({pixel.r, pixel.g, pixel.b}) > 200;
    return isPaper ? kPaper : 1 + (pixel.r >> 6 << 4 | pixel.g >> 6 << 2 | pixel.b >> 6);
}

int LightOf(Pixel pixel)
{
    return pixel.a < 128 ? 3 * 255 : pixel.r + pixel.g + pixel.b;
}

/// A patch of one colour. Its bounds are in cells.
struct Mark
{
    int left = kCells, top = kCells, right = 0, bottom = 0;
    bool isDark = false; ///< Than what lies beside it.
    float Width() const { return float(right - left); }
    float Height() const { return float(bottom - top); }
    float Span() const { return std::max(Width(), Height()); }
    Vec2 Middle() const { return {float(left + right) / 2, float(top + bottom) / 2}; }
};

std::vector<Mark> MarksOf(const Bitmap& drawing)
{
    const auto pixelAt = [&](int x, int y) {
        return drawing((2 * x + 1) * drawing.width / (2 * kCells), (2 * y + 1) * drawing.height / (2 * kCells));
    };
    std::vector<int> colours(kCells * kCells);
    for (int cell = 0; cell < std::ssize(colours); ++cell)
        colours[cell] = ColourOf(pixelAt(cell % kCells, cell / kCells));

    std::vector<Mark> marks;
    std::vector<int> open;
    for (int first = 0; first < std::ssize(colours); ++first) {
        const int colour = colours[first];
        if (colour == kPaper)
            continue;
        Mark mark;
        const auto visit = [&](int x, int y) {
            if (x < 0 || y < 0 || x >= kCells || y >= kCells || colours[y * kCells + x] != colour)
                return;
            colours[y * kCells + x] = kPaper;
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
        if (mark.Span() < kLeastMark)
            continue;
        const int above = std::max(0, mark.top - kBeside);
        mark.isDark = LightOf(pixelAt(first % kCells, first / kCells)) < LightOf(pixelAt(int(mark.Middle().x), above));
        marks.push_back(mark);
    }
    return marks;
}

bool AreEyes(const Mark& a, const Mark& b, float breadth)
{
    const Vec2 apart = b.Middle() - a.Middle();
    const float small = std::min(a.Span(), b.Span()), large = std::max(a.Span(), b.Span());
    return a.isDark && b.isDark && large <= 2 * small && large < 0.18f * breadth && apart.x > 1.3f * large &&
           apart.x < 0.55f * breadth && std::abs(apart.y) < 0.35f * apart.x;
}

bool IsMouthOf(const Mark& mouth, const Mark& a, const Mark& b, float breadth)
{
    const float apart = b.Middle().x - a.Middle().x;
    const Vec2 below = mouth.Middle() - (a.Middle() + b.Middle()) / 2;
    return float(mouth.top) > std::max(a.Middle().y, b.Middle().y) && below.y < 1.6f * apart &&
           std::abs(below.x) < 0.35f * apart && mouth.Width() > 0.45f * apart && mouth.Width() < 2.2f * apart &&
           mouth.Width() < 0.6f * breadth && mouth.Width() > 1.5f * std::max(a.Span(), b.Span()) &&
           mouth.Width() > 1.2f * mouth.Height();
}

} // namespace

bool HasFace(const Bitmap& drawing)
{
    const std::vector<Mark> marks = MarksOf(drawing);
    Mark all;
    for (const Mark& mark : marks)
        all.left = std::min(all.left, mark.left), all.right = std::max(all.right, mark.right);
    for (const Mark& a : marks)
        for (const Mark& b : marks)
            if (AreEyes(a, b, all.Width()) &&
                std::ranges::any_of(marks, [&](const Mark& mark) { return IsMouthOf(mark, a, b, all.Width()); }))
                return true;
    return false;
}

bool HasFace(const std::string& path)
{
    try {
        return HasFace(DecodePicture(ReadFile(path)));
    } catch (const Failure&) {
        return false;
    }
}

} // namespace Zelto::Draw
