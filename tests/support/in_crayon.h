#pragma once

#include <random>

#include <fmt/format.h>

#include "desktop/vision/paper.h"
#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// Shapes on a sheet of 400 × 400, cut out with a rim of paper. If nothing else is said, their outline is drawn.
inline Bitmap InCrayon(const std::string& shapes)
{
    const desk::Picture ink = desk::Picture::FromSvg(
        fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="512" height="512" viewBox="-10 -10 420 420"
fill="#FFF7E8" stroke="#33223F" stroke-width="11" stroke-linecap="round">{}</svg>)",
                    shapes),
        {512, 512});
    Bitmap drawing(ink.width, ink.height);
    ink.CopyRgba(&drawing.pixels.front().r);
    const std::vector<uint8_t> paper = desk::vision::Nearness(ink, 16, desk::IsInked);
    for (size_t i = 0; i < paper.size(); ++i)
        if (Pixel& pixel = drawing.pixels[i]; pixel.a < 128)
            pixel = {255, 247, 232, paper[i]};
    return drawing;
}

/// The same drawing by a kitchen's lamp, which is yellow and stands at the left, and with the camera's grain.
inline Bitmap InKitchen(Bitmap drawing)
{
    std::mt19937 random;
    for (int row = 0; row < drawing.height; ++row)
        for (int x = 0; x < drawing.width; ++x) {
            Pixel& pixel = drawing(x, row);
            const float light =
                (1 - 0.3f * float(x) / float(drawing.width)) * (0.8f + 0.2f * float(random() % 100) / 100);
            pixel = {uint8_t(float(pixel.r) * light), uint8_t(float(pixel.g) * light * 0.9f),
                     uint8_t(float(pixel.b) * light * 0.7f), pixel.a};
        }
    return drawing;
}

} // namespace Zelto::Draw
