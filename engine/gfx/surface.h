#pragma once

#include "engine/gfx/texture.h"

namespace engine {

/// A picture that a painter draws into. Needs a GlContext.
class Surface
{
public:
    Surface(int width, int height);
    Surface(const Surface&) = delete;
    ~Surface();

    int Width() const { return mTexture->Width(); }
    int Height() const { return mTexture->Height(); }

    /// For drawing it somewhere else.
    const TexturePtr& AsTexture() const { return mTexture; }
    /// What has been drawn, once the painter has ended. EncodePng makes a file of it.
    Bitmap Read() const;

private:
    friend class Painter;

    TexturePtr mTexture;
    unsigned mFramebuffer = 0;
};

} // namespace engine
