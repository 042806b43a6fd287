#include "engine/gfx/rehearsal.h"

#include <GLES3/gl3.h>

#include "engine/gfx/texture.h"

namespace engine {
namespace {

constexpr int kSide = 4;
constexpr Rect kDot{{0, 0}, {1, 1}}, kWholePicture{{0, 0}, {kSide, kSide}};

} // namespace

void Rehearse(Painter& painter)
{
    const std::uint8_t plane[kSide * kSide] = {};
    Texture video(kSide, kSide);
    video.SetYuv({{plane, plane, plane}, {kSide, kSide, kSide}});
    painter.Quad(&video, {}, kDot);

    const auto picture = std::make_shared<Texture>(Bitmap(kSide, kSide, {255, 255, 255, 255}));
    const auto drawAll = [&] {
        painter.Quad(nullptr, {}, kDot);
        for (const Rect& rect : {kDot, kWholePicture}) // A picture drawn small is read in another way.
            painter.Quad(picture.get(), {}, rect);
    };
    drawAll();
    painter.WithMask({picture}, drawAll);
    painter.ClipToShape({}, kWholePicture, drawAll, drawAll);
    painter.ThroughPicture({kSide, kSide}, drawAll,
                           [&](Texture* layer, const Rect& uv) { painter.Quad(layer, {}, kDot, uv); });
    glReleaseShaderCompiler(); // Nothing else is compiled, and in Mesa it holds 7 MB.
}

} // namespace engine
