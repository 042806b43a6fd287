#pragma once

#include <optional>

#include "engine/gfx/texture.h"

namespace engine {

/// Keeps the picture that one framebuffer holds as windows lie in memory: upper row first, blue before red. A driver
/// without a graphics card moves that into the window as it is, and would have to draw it from any other order.
class WindowCopy
{
public:
    WindowCopy() = default;
    WindowCopy(const WindowCopy&) = delete;
    ~WindowCopy();

    /// Says that this part of a framebuffer has been drawn into.
    void NoteChange(unsigned framebuffer, const PixelRect& part);
    /// Brings over what has changed in the source since the last time, and shows all of it. Leaves the target bound.
    void Show(unsigned source, unsigned target, const PixelRect& to);

private:
    void Make(PixelSize size);

    unsigned mSource = 0, mTexture = 0, mFramebuffer = 0;
    PixelSize mSize;
    std::optional<PixelRect> mChanged;
};

} // namespace engine
