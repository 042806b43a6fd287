#pragma once

#include <functional>
#include <vector>

#include "tools/content/pictures/raster.h"
#include "tools/content/video/storyboard.h"

namespace content {

using Outline = std::vector<Point>;

/// A set of pixels: where a thing lies, or one colour of it.
class Patch
{
public:
    /// The pixels that are mostly opaque and, if asked, whose 0xRRGGBB is wanted.
    explicit Patch(const Raster& picture, const std::function<bool(uint32_t)>& isWanted = nullptr);

    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < mWidth && y < mHeight && mPixels[y * mWidth + x]; }
    int Size() const;
    int SizeWithin(Point from, Point to) const;
    int SharedWith(const Patch& other) const;
    void Add(const Patch& other);
    Patch Without(const Patch& other) const;

    /// Without gaps narrower than twice the first reach, and without spurs narrower than twice the second.
    Patch Tidied(int gapReach, int spurReach) const;
    /// Its connected pieces, the largest first.
    std::vector<Patch> Pieces(int smallest) const;

    /// The smooth outer edge of its topmost piece, clockwise. It strays from the pixels by about `tolerance`.
    Outline Edge(double tolerance) const;
    /// The corners of the upright rectangle around it, clockwise from the upper left.
    Outline Box() const;

private:
    /// Gives this value to every pixel that has one of it within reach.
    void Spread(bool value, int reach);

    int mWidth, mHeight;
    std::vector<uint8_t> mPixels;
};

double Distance(Point a, Point b);
/// Its corners, clockwise from the upper left.
Outline Rectangle(Point from, Point to);

/// At most so many corners of a closed outline, those that say most about its shape, no two neighbours nearer than
/// `apart`.
Outline Corners(Outline outline, size_t most, double apart);

} // namespace content
