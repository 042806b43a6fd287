#pragma once

#include "engine/device/screen.h"
#include "engine/gfx/gl_context.h"
#include "engine/ui/draw_scene.h"
#include "tests/support/engine_test.h"

namespace engine {

inline void PrintTo(Pixel pixel, std::ostream* out)
{
    *out << fmt::format("#{:02X}{:02X}{:02X}{:02X}", pixel.r, pixel.g, pixel.b, pixel.a);
}

MATCHER_P(LooksLike, rgb, fmt::format("is near #{:06X}", rgb))
{
    const Pixel wanted = ToPixel(Color::Hex(rgb));
    return std::abs(arg.r - wanted.r) + std::abs(arg.g - wanted.g) + std::abs(arg.b - wanted.b) <= 12;
}

/// A test that looks at the screen, whose background is black.
class DrawingTest : public EngineTest
{
protected:
    /// Draws the scene, for ColorAt.
    const Bitmap& Look() { return mPicture = PictureOfScene(painter); }

    /// In canvas units from the middle of the screen.
    Pixel ColorAt(Vec2 point) const
    {
        const Vec2 pixel = WorldToScreen(point / kCanvasUnitsPerWorldUnit);
        return At(mPicture.pixels, (mPicture.height - 1 - int(pixel.y)) * mPicture.width + int(pixel.x));
    }

    GlContext context;
    Painter painter;

private:
    Bitmap mPicture;
};

} // namespace engine
