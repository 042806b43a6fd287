#pragma once

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/gfx/gpu_picture.h"
#include "engine/gfx/painter.h"
#include "engine/gfx/shaders.h"

namespace engine {

/// The painter's lower half: gathers triangles, in pixels, for as long as one OpenGL call can draw them.
class Batch
{
public:
    /// All that a call depends on beside its picture.
    struct Setting
    {
        unsigned framebuffer = 0;
        PixelSize size;
        PixelRect scissor;
        unsigned mask = 0;
        Vec2 maskScale, maskOffset;
        unsigned layer = 0;
    };

    Batch();
    Batch(const Batch&) = delete;
    ~Batch();

    const Setting& Current() const { return mSetting; }
    void Change(const Setting& setting);
    /// Fills the scissor's rectangle.
    void Clear(Color color);
    /// Takes as much of the framebuffer as fills the rectangle.
    void Copy(unsigned framebuffer, PixelRect to);
    Pixel CornerPixel() const;
    bool HasGraphicsCard() const { return mHasGraphicsCard; }

    /// The picture for what is added next, none for plain colour, and how many pixels all of it would cover.
    void Use(GpuPicture* picture, float pixels)
    {
        if (picture ? !picture->IsGoodFor(pixels) || picture->planes[0].Id() != mPlanes[0] : mPlanes[0] != 0)
            Switch(picture, pixels);
        mFewestPixels = std::min(mFewestPixels, pixels);
    }

    /// Makes room for vertices that the caller fills in. The indices count from the first of them.
    Vertex* Add(size_t vertices, std::span<const int> indices)
    {
        if (mVertexCount + vertices > mVertices.size() || mIndexCount + indices.size() > mIndices.size())
            Grow(vertices, indices.size());
        unsigned* next = mIndices.data() + mIndexCount;
        for (const int index : indices)
            *next++ = unsigned(mVertexCount + index);
        mIndexCount += indices.size();
        mVertexCount += vertices;
        return mVertices.data() + mVertexCount - vertices;
    }

    void Flush();

private:
    static constexpr float kAnyPixelCount = std::numeric_limits<float>::infinity();

    void Switch(GpuPicture* picture, float pixels);
    void Grow(size_t vertices, size_t indices);

    bool mHasGraphicsCard;
    Shaders mShaders;
    unsigned mVertexArray = 0, mBuffers[2] = {}, mPlainSampler = 0;
    Setting mSetting;
    Shading mShading = Shading::Plain;
    unsigned mPlanes[3] = {};
    float mTexels = 0;                    ///< Of the picture.
    float mFewestPixels = kAnyPixelCount; ///< That the whole picture would cover in any of its places.
    std::vector<Vertex> mVertices;
    std::vector<unsigned> mIndices;
    size_t mVertexCount = 0, mIndexCount = 0;
};

} // namespace engine
