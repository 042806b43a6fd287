#include "games/frame/drawing/drawn_face.h"

#include <algorithm>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace Zelto::Draw {
namespace {

constexpr int kCells = 128; ///< The drawing is looked at through a grid of so many, a side.
constexpr int kDark = 400;  ///< Of 765: black, brown and red, with which one draws eyes.
constexpr int kLeastMark = 2;

bool IsDark(Pixel pixel)
{
    return pixel.a >= 128 && pixel.r + pixel.g + pixel.b < kDark;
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

std::vector<Mark> DarkMarksOf(const Bitmap& drawing)
{
    std::vector<char> isUnseen(kCells * kCells);
    for (int cell = 0; cell < std::ssize(isUnseen); ++cell)
        isUnseen[cell] = IsDark(drawing((2 * (cell % kCells) + 1) * drawing.width / (2 * kCells),
                                        (2 * (cell / kCells) + 1) * drawing.height / (2 * kCells)));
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

bool AreEyes(const Mark& a, const Mark& b)
{
    const Vec2 apart = b.Middle() - a.Middle();
    const float small = std::min(a.Span(), b.Span()), large = std::max(a.Span(), b.Span());
    return large <= 2 * small && large < 0.15f * kCells && apart.x > 1.3f * large && apart.x < 0.5f * kCells &&
           std::abs(apart.y) < 0.35f * apart.x;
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

} // namespace

bool HasFace(const Bitmap& drawing)
{
    const std::vector<Mark> marks = DarkMarksOf(drawing);
    for (const Mark& a : marks)
        for (const Mark& b : marks)
            if (AreEyes(a, b) && std::ranges::any_of(marks, [&](const Mark& mark) { return IsMouthOf(mark, a, b); }))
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
