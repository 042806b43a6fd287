/*
 * Collects triangles in memory and draws those that share a picture and a setting with one OpenGL
 * call. Use() and Add() fill the arrays, and Flush() draws and empties them. Whatever changes the
 * state that waiting triangles depend on flushes first, which also keeps the drawing in order. The
 * last triangles stay undrawn until Flush() is called.
 */
#include "engine/gfx/batch.h"

#include <algorithm>
#include <cstddef>
#include <string_view>
#include <utility>

#include <GLES3/gl3.h>

namespace engine {

/// Of a picture's texels. One drawn at half its size or more needs none of its mipmaps, and choosing between them takes
/// a fifth of the drawing without a graphics card.
constexpr float kLeastShareWithoutMipmaps = 0.24f;

Batch::Batch()
{
    const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    mHasGraphicsCard = !renderer.starts_with("llvmpipe");
    // A sampler bound to a unit overrides the filter of the texture there, so Flush() can skip the
    // mipmaps without touching the texture.
    glGenSamplers(1, &mPlainSampler);
    glSamplerParameteri(mPlainSampler, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glSamplerParameteri(mPlainSampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glSamplerParameteri(mPlainSampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenVertexArrays(1, &mVertexArray);
    glGenBuffers(2, mBuffers);
    glBindVertexArray(mVertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, mBuffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mBuffers[1]);
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          reinterpret_cast<void*>(offsetof(Vertex, color)));
    glEnable(GL_BLEND);
    // The source factor of one expects colours already multiplied by their alpha, which is why
    // Clear() multiplies its own.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    glDisable(GL_DITHER);
}

Batch::~Batch()
{
    glDeleteSamplers(1, &mPlainSampler);
    glDeleteBuffers(2, mBuffers);
    glDeleteVertexArrays(1, &mVertexArray);
}

void Batch::Change(const Setting& setting)
{
    Flush();
    mSetting = setting;
    glBindFramebuffer(GL_FRAMEBUFFER, setting.framebuffer);
    glViewport(0, 0, setting.size.width, setting.size.height);
    glScissor(setting.scissor.x, setting.scissor.y, setting.scissor.width, setting.scissor.height);
}

void Batch::Clear(Color color)
{
    Flush();
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Batch::Copy(unsigned framebuffer, PixelRect to)
{
    // The blit draws into the current setting's framebuffer, so what waits for it has to be drawn
    // before.
    Flush();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBlitFramebuffer(0, 0, to.width, to.height, to.x, to.y, to.x + to.width, to.y + to.height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    // Change() binds both targets to one framebuffer, and CornerPixel() reads from the read
    // target, so it is put back.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, mSetting.framebuffer);
}

Pixel Batch::CornerPixel() const
{
    // Triangles that still wait are not in the result; call Flush() first to include them.
    Pixel pixel;
    glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    return pixel;
}

void Batch::Switch(GpuPicture* picture, float pixels)
{
    // This comes before Prepare(), which may replace the very texture that the waiting triangles
    // use.
    Flush();
    if (picture && !picture->IsGoodFor(pixels))
        picture->Prepare(pixels);
    mShading = !picture ? Shading::Plain : picture->kind == GpuPicture::Kind::Yuv ? Shading::Yuv : Shading::Rgba;
    for (int plane = 0; plane < 3; ++plane)
        mPlanes[plane] = picture ? picture->planes[plane].Id() : 0;
    // Read after Prepare(), since an upload may change the number of texels.
    mTexels = picture ? picture->Texels() : 0;
}

void Batch::Grow(size_t vertices, size_t indices)
{
    // Doubling makes growth rare: with 100 vertices in use and 4 more wanted, there is room for
    // 208. Resizing moves the vertices, so a pointer from Add() holds only until the next Add().
    mVertices.resize(std::max(mVertices.size(), 2 * (mVertexCount + vertices)));
    mIndices.resize(std::max(mIndices.size(), 2 * (mIndexCount + indices)));
}

void Batch::Flush()
{
    // The counters are reset even when nothing is drawn, so the next picture does not inherit the
    // fewest pixels of the last one.
    const size_t vertexCount = std::exchange(mVertexCount, 0), indexCount = std::exchange(mIndexCount, 0);
    const float fewestPixels = std::exchange(mFewestPixels, kAnyPixelCount);
    if (indexCount == 0)
        return;

    const Program& program = mShaders.For(mShading, mSetting.mask != 0, mSetting.layer != 0);
    glUseProgram(program.id);
    // Clip space is 2 wide and 2 high, so this is the size of one pixel in it.
    glUniform2f(program.pixelSize, 2.f / mSetting.size.width, 2.f / mSetting.size.height);
    if (mSetting.mask != 0)
        glUniform4f(program.maskPlacement, mSetting.maskScale.x, mSetting.maskScale.y, mSetting.maskOffset.x,
                    mSetting.maskOffset.y);

    const GLuint textures[kUnitCount] = {mPlanes[0], mPlanes[1], mPlanes[2], mSetting.mask, mSetting.layer};
    // Counting down leaves unit 0 active whenever there is a picture. Textures are bound anew each
    // time, because uploads bind others in between.
    for (int unit = kUnitCount - 1; unit >= 0; --unit) {
        if (textures[unit] == 0)
            continue;
        glActiveTexture(GL_TEXTURE0 + unit);
        glBindTexture(GL_TEXTURE_2D, textures[unit]);
    }

    // The smallest place decides for the whole call. A picture of 512 x 512 has 262144 texels and
    // a limit of about 62915 pixels: at 256 x 256 it covers 65536 and goes without mipmaps, at 128
    // x 128 it uses the texture's own filter.
    glBindSampler(0, fewestPixels >= mTexels * kLeastShareWithoutMipmaps ? mPlainSampler : 0);

    // This brings back the index buffer as well, which belongs to the vertex array; the vertex
    // buffer does not and is bound separately.
    glBindVertexArray(mVertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, mBuffers[0]);
    glBufferData(GL_ARRAY_BUFFER, vertexCount * sizeof(Vertex), mVertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indexCount * sizeof(unsigned), mIndices.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, GLsizei(indexCount), GL_UNSIGNED_INT, nullptr);
}

} // namespace engine
