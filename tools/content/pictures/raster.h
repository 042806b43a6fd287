#pragma once

#include <memory>
#include <string>

#include <cairo.h>

namespace content {

/// Pixels to draw on, transparent at first.
class Raster
{
public:
    static constexpr int kLargestSide = 8192;

    Raster(int width, int height);

    int Width() const;
    int Height() const;
    cairo_t* Pen() const { return mPen.get(); }
    cairo_surface_t* Surface() const { return cairo_get_target(Pen()); }
    /// 0xAARRGGBB, premultiplied, row after row from the top.
    const uint32_t* Pixels() const;

    std::string Png() const;
    /// What is transparent becomes white, like paper.
    std::string Jpeg() const;

private:
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> mPen;
};

} // namespace content
