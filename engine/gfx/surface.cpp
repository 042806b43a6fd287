/*
 * Makes a texture that OpenGL can draw into, by attaching its first plane to a framebuffer, and
 * reads the result back as a bitmap. Creation and reading both bind that framebuffer through a
 * scope guard, which puts the earlier binding back on every way out.
 */
#include "engine/gfx/surface.h"

#include <algorithm>

#include <GLES3/gl3.h>

#include "engine/base/failure.h"
#include "engine/gfx/gpu_picture.h"

namespace engine {
namespace {

/// Surfaces are made and read also while a painter draws into another one.
class BoundFramebuffer
{
public:
    explicit BoundFramebuffer(GLuint framebuffer)
    {
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &mBefore);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    }
    ~BoundFramebuffer() { glBindFramebuffer(GL_FRAMEBUFFER, mBefore); }

private:
    GLint mBefore = 0;
};

} // namespace

// The texture gets neither encoded bytes nor a bitmap, so Texture::Pixels() fails on it and Read()
// is the way to its pixels.
Surface::Surface(int width, int height) : mTexture(new Texture({width, height}, "surface"))
{
    GpuPicture& gpu = *mTexture->Gpu();
    gpu.kind = GpuPicture::Kind::Surface;
    gpu.planes[0].Make(1, GL_RGBA8, {width, height});

    glGenFramebuffers(1, &mFramebuffer);
    const BoundFramebuffer bound(mFramebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, gpu.planes[0].Id(), 0);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
        // The destructor does not run for an object whose constructor fails, so the framebuffer
        // has to go here.
        glDeleteFramebuffers(1, &mFramebuffer);
        Fail("OpenGL cannot draw into a picture of {} x {}", width, height);
    }
}

Surface::~Surface()
{
    glDeleteFramebuffers(1, &mFramebuffer);
}

Bitmap Surface::Read() const
{
    Bitmap picture(Width(), Height());
    const BoundFramebuffer bound(mFramebuffer);
    glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());

    // OpenGL delivers the bottom row first, while a Bitmap starts at the top.
    picture.FlipRows();
    for (Pixel& pixel : picture.pixels) {
        if (pixel.a == 0 || pixel.a == 255)
            continue;
        // Drawn colours are multiplied by their alpha, and this divides it out again: 64 at alpha
        // 128 becomes 127. The limit catches a channel larger than its alpha, which would not fit
        // into a byte.
        const auto straight = [&](int value) { return std::uint8_t(std::min(255, value * 255 / pixel.a)); };
        pixel = {straight(pixel.r), straight(pixel.g), straight(pixel.b), pixel.a};
    }
    return picture;
}

} // namespace engine
