/*
 * Turns rendered pictures into sets of pixels, and those sets into outlines with few corners. A
 * Patch is made from a raster, can be combined with others, tidied and split into connected
 * pieces; Edge then walks round a piece, and Corners thins such an outline further. Pixels are
 * kept as 0 or 1, row by row, and the set operations rely on both. Patches that are combined must
 * come from pictures of the same size, since pixels are matched by index.
 */
#include "tools/content/pages/patch.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <ranges>
#include <utility>

namespace content {

namespace {

constexpr int kSmoothingReach = 3;

/// Of the triangle that a corner forms with its neighbours: how much the shape loses without it.
double WeightOf(const Outline& outline, size_t i)
{
    const Point a = outline[(i + outline.size() - 1) % outline.size()], b = outline[i];
    const Point c = outline[(i + 1) % outline.size()];
    return std::abs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)) / 2;
}

size_t Least(const Outline& outline, const std::function<double(size_t)>& measure)
{
    return std::ranges::min(std::views::iota(size_t(0), outline.size()), {}, measure);
}

// One corner goes at a time, because each loss changes the weight of both its neighbours. With
// INFINITY as the limit, only `fewest` ends it.
void DropLightCorners(Outline& outline, size_t fewest, double lighterThan)
{
    while (outline.size() > fewest) {
        const size_t lightest = Least(outline, [&](size_t i) { return WeightOf(outline, i); });
        if (WeightOf(outline, lightest) >= lighterThan)
            return;
        outline.erase(outline.begin() + lightest);
    }
}

// Each point becomes the mean of seven, itself and three to either side, wrapping round the closed
// outline. Adding `count` keeps the index from going negative, which takes at least three points.
Outline Smoothed(const Outline& outline)
{
    const int count = outline.size(), window = 2 * kSmoothingReach + 1;
    Outline smooth(count);
    for (int i = 0; i < count; ++i) {
        for (int step = -kSmoothingReach; step <= kSmoothingReach; ++step) {
            const Point near = outline[(i + step + count) % count];
            smooth[i] = {smooth[i].x + near.x / window, smooth[i].y + near.y / window};
        }
    }
    return smooth;
}

} // namespace

Patch::Patch(const Raster& picture, const std::function<bool(uint32_t)>& isWanted)
    : mWidth(picture.Width()), mHeight(picture.Height()), mPixels(mWidth * mHeight)
{
    // A pixel is 0xAARRGGBB. When colours are asked for, only fully opaque pixels count, since the
    // colour of a half-covered rim is a blend.
    std::transform(picture.Pixels(), picture.Pixels() + mPixels.size(), mPixels.begin(), [&](uint32_t pixel) {
        return isWanted ? pixel >> 24 == 255 && isWanted(pixel & 0xFFFFFF) : pixel >> 24 > 127;
    });
}

int Patch::Size() const
{
    return std::ranges::count(mPixels, 1);
}

// The upper bounds are exclusive, and what lies outside the picture counts as empty.
int Patch::SizeWithin(Point from, Point to) const
{
    int size = 0;
    for (int y = from.y; y < to.y; ++y)
        for (int x = from.x; x < to.x; ++x)
            size += Has(x, y);
    return size;
}

int Patch::SharedWith(const Patch& other) const
{
    return std::inner_product(mPixels.begin(), mPixels.end(), other.mPixels.begin(), 0);
}

void Patch::Add(const Patch& other)
{
    std::ranges::transform(mPixels, other.mPixels, mPixels.begin(), std::bit_or());
}

Patch Patch::Without(const Patch& other) const
{
    // With 0 and 1, "greater" holds only for a pixel that is here and not in the other.
    Patch rest = *this;
    std::ranges::transform(mPixels, other.mPixels, rest.mPixels.begin(), std::greater());
    return rest;
}

void Patch::Spread(bool value, int reach)
{
    // Steps across and steps along a diagonal in turn make an octagon, which is round enough.
    for (int step = 0; step < reach; ++step) {
        // Reading from a copy keeps each step to one pixel; otherwise a value set in this pass
        // would run on across the row. Has is false outside the picture, so spreading false also
        // eats in from its edges.
        const Patch before = *this;
        const int slant = step % 3 == 1;
        for (int y = 0; y < mHeight; ++y)
            for (int x = 0; x < mWidth; ++x)
                if (before.Has(x - 1, y - slant) == value || before.Has(x + 1, y + slant) == value ||
                    before.Has(x + slant, y - 1) == value || before.Has(x - slant, y + 1) == value)
                    mPixels[y * mWidth + x] = value;
    }
}

Patch Patch::Tidied(int gapReach, int spurReach) const
{
    // The middle step undoes the first growth and goes on to shrink by the second reach.
    // Tidied(14, 3) grows by 14, shrinks by 17 and grows by 3, so a large shape keeps about its
    // size.
    Patch tidy = *this;
    tidy.Spread(true, gapReach);
    tidy.Spread(false, gapReach + spurReach);
    tidy.Spread(true, spurReach);
    return tidy;
}

std::vector<Patch> Patch::Pieces(int smallest) const
{
    std::vector<Patch> pieces;
    Patch left = *this;
    for (int start = 0; start < std::ssize(mPixels); ++start) {
        if (!std::exchange(left.mPixels[start], 0))
            continue;
        std::vector<int> reached{start};
        // `reached` is both the queue and the result. A pixel is cleared from `left` as it is
        // queued, so none is queued twice. Diagonal neighbours do not connect.
        for (size_t i = 0; i < reached.size(); ++i) {
            const int x = reached[i] % mWidth, y = reached[i] / mWidth;
            for (const auto& [nextX, nextY] : {std::pair(x - 1, y), {x + 1, y}, {x, y - 1}, {x, y + 1}})
                if (left.Has(nextX, nextY))
                    left.mPixels[reached.emplace_back(nextY * mWidth + nextX)] = 0;
        }
        if (std::ssize(reached) < smallest)
            continue;
        Patch& piece = pieces.emplace_back(*this);
        std::ranges::fill(piece.mPixels, 0);
        for (const int pixel : reached)
            piece.mPixels[pixel] = 1;
    }
    std::ranges::stable_sort(pieces, std::greater(), &Patch::Size);
    return pieces;
}

Outline Patch::Edge(double tolerance) const
{
    // The first pixel in row order has nothing above it or to its left, so the walk passes its
    // upper left corner just once and can end there.
    const int first = std::ranges::find(mPixels, 1) - mPixels.begin();
    const int startX = first % mWidth, startY = first / mWidth;

    // A walk between the pixels that keeps the patch at its right hand.
    Outline edge;
    int x = startX, y = startY, dx = 1, dy = 0;
    do {
        edge.push_back({double(x), double(y)});
        x += dx, y += dy;
        // Turns right where the patch ends, left where it also fills the pixel on the left, else
        // goes straight on. A single pixel at 0 0 gives the corners 0 0, 1 0, 1 1 and 0 1.
        const bool hasRightAhead = Has(x + (dx - dy - 1) / 2, y + (dx + dy - 1) / 2);
        const bool hasLeftAhead = Has(x + (dx + dy - 1) / 2, y + (dy - dx - 1) / 2);
        if (!hasRightAhead)
            std::tie(dx, dy) = std::pair(-dy, dx);
        else if (hasLeftAhead)
            std::tie(dx, dy) = std::pair(dy, -dx);
    } while (x != startX || y != startY);

    edge = Smoothed(Smoothed(edge));
    // Smoothing has taken out the pixels' stairs. A tolerance of 1 drops corners that weigh less
    // than 8 square pixels, one of 0.2 those below about 0.7.
    DropLightCorners(edge, 3, 8 * tolerance * std::sqrt(tolerance));
    return edge;
}

Outline Patch::Box() const
{
    // Starts inside out, so that any pixel narrows it; an empty patch stays that way. The 1 added
    // below takes in the far side of the last pixel.
    Point from{double(mWidth), double(mHeight)}, to;
    for (int y = 0; y < mHeight; ++y) {
        for (int x = 0; x < mWidth; ++x) {
            if (mPixels[y * mWidth + x]) {
                from = {std::min<double>(from.x, x), std::min<double>(from.y, y)};
                to = {std::max(to.x, x + 1.), y + 1.};
            }
        }
    }
    return Rectangle(from, to);
}

Outline Rectangle(Point from, Point to)
{
    return {from, {to.x, from.y}, to, {from.x, to.y}};
}

double Distance(Point a, Point b)
{
    return std::hypot(a.x - b.x, a.y - b.y);
}

Outline Corners(Outline outline, size_t most, double apart)
{
    // A first thinning by weight alone leaves twice the wanted number, so that the spacing below
    // still has corners to choose from.
    DropLightCorners(outline, 2 * most, INFINITY);
    const auto next = [&](size_t i) { return (i + 1) % outline.size(); };
    const auto sideAfter = [&](size_t i) { return Distance(outline[i], outline[next(i)]); };
    while (outline.size() > 3) {
        // Of the two ends of a side that is too short, the lighter goes. Only when all sides are
        // long enough is the count cut, by one corner, and the sides are measured again. At three
        // corners it stops, even if they are nearer than `apart`.
        const size_t i = Least(outline, sideAfter);
        if (sideAfter(i) < apart)
            outline.erase(outline.begin() + (WeightOf(outline, i) < WeightOf(outline, next(i)) ? i : next(i)));
        else if (outline.size() > most)
            DropLightCorners(outline, outline.size() - 1, INFINITY);
        else
            break;
    }
    return outline;
}

} // namespace content
