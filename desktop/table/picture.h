#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

using cairo_t = struct _cairo;

namespace desk {

// Plain values only; the table shares no state with the engine. Here y runs downwards.
using engine::Rect;
using engine::Vec2;
using Polygon = std::vector<Vec2>;
using Rgb = uint32_t; ///< 0xRRGGBB

constexpr Rgb kCream = 0xFFF7E8, kInk = 0x33223F;

Rect BoundsOf(std::span<const Vec2> points);
bool Encloses(std::span<const Vec2> polygon, Vec2 point);
constexpr Rect Around(Vec2 centre, Vec2 size)
{
    return {centre - size / 2, centre + size / 2};
}
/// The largest rectangle of this shape inside `room`; `align` is 0 for its left or top edge, 1 for the other.
Rect Fitted(Vec2 shape, const Rect& room, Vec2 align = {0.5f, 0.5f});

/// Pixels 0xAARRGGBB, premultiplied, top row first. What is no picture, or absurdly large, throws.
struct Picture
{
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;

    Picture(int width, int height);
    /// Those of a PNG or JPEG file.
    static Picture FromBytes(std::string_view bytes);
    /// As large as fits into `room`.
    static Picture FromSvg(std::string_view text, Vec2 room);
    /// A PNG or JPEG, or an SVG if the name ends so.
    static Picture FromFile(const std::filesystem::path& file);

    uint32_t& operator()(int x, int y) { return pixels[size_t(y) * width + x]; }
    uint32_t operator()(int x, int y) const { return pixels[size_t(y) * width + x]; }
    Vec2 Size() const { return {float(width), float(height)}; }
    Rect Whole() const { return {{}, Size()}; }

    /// The smallest rectangle that holds all that shows inside `within`; of size 0 if nothing does.
    Rect InkBounds(const Rect& within) const;

    /// Each pixel is the mean of so many times so many; a rest at the right and lower edges is left out.
    Picture Shrunk(int times) const;

    /// Writes four bytes a pixel, not premultiplied.
    void CopyRgba(uint8_t* target) const;
    std::string Png() const;
};
using PicturePtr = std::shared_ptr<const Picture>;

/// A drawing put away. Most of a page is blank or of one colour, so runs of equal pixels take little of its room. One
/// that is full of noise, as a scan can be, is kept as it is.
class FoldedPicture
{
public:
    explicit FoldedPicture(PicturePtr picture);
    PicturePtr Unfolded() const;
    /// Never more than the picture itself takes.
    size_t Bytes() const;

private:
    struct Run
    {
        uint32_t pixel, length;
    };

    PicturePtr mNoisy;
    int mWidth = 0, mHeight = 0;
    std::vector<Run> mRuns; ///< Empty for none.
};

constexpr bool IsInked(uint32_t pixel)
{
    return pixel >> 24 >= 64;
}

/// Draws on a picture, in its pixels. For anything else it is a cairo context.
class Pen
{
public:
    explicit Pen(Picture& target);
    operator cairo_t*() const { return mContext.get(); }

    void SetColour(Rgb colour);
    /// Adds the points, each multiplied by `scale`, to the path.
    void Trace(std::span<const Vec2> points, Vec2 scale);
    /// Stretches the part `from` of the picture over `to`.
    void Put(const Picture& picture, const Rect& from, const Rect& to);

private:
    std::unique_ptr<cairo_t, void (*)(cairo_t*)> mContext;
};

} // namespace desk
