#pragma once

#include <memory>
#include <string>

#include "engine/gfx/bitmap.h"

namespace engine {

class Texture;
class GpuPicture;
using TexturePtr = std::shared_ptr<Texture>;

/// A block of a texture's pixels, from its lower left corner.
struct PixelRect
{
    int x = 0, y = 0, width = 0, height = 0;

    bool operator==(const PixelRect&) const = default;
};

/// One picture of a video: the planes Y, U and V, top row first, U and V of half the size (BT.601, video range).
struct YuvPlanes
{
    const std::uint8_t* data[3];
    int stride[3];
};

/// A picture to draw. Its first pixel lies at the BOTTOM left and its edges are clamped.
///
/// It is decoded only when its pixels are read or drawn, so a run that draws nothing pays for the size alone and never
/// opens OpenGL. Making one is safe on any thread; from then on it belongs to the main thread.
class Texture
{
public:
    explicit Texture(Bitmap bitmap);
    /// Transparent at first.
    Texture(int width, int height);
    /// From the bytes of a PNG or JPEG file; none when they hold no picture. The name is for log lines.
    static TexturePtr FromBytes(std::string bytes, std::string name = {});
    ~Texture();

    int Width() const { return mSize.width; }
    int Height() const { return mSize.height; }
    Vec2 Size() const { return {float(mSize.width), float(mSize.height)}; }
    const std::string& Name() const { return mName; }

    bool Holds(PixelRect block) const;
    /// Pixels and blocks outside the texture fail.
    Color GetPixel(int x, int y);
    void SetPixel(int x, int y, Color color);
    TexturePtr Copy(PixelRect block);

    /// All pixels at once. They stay in memory from the first call on.
    const Bitmap& Pixels();
    /// The same for writing: what is changed before the next drawing shows in it.
    Bitmap& EditPixels();
    /// Copies a small picture in, with its upper left corner at this column and row from the TOP. Only that part is
    /// uploaded again, so it may be missing where the texture is drawn smaller than a sixteenth.
    void Paste(const Bitmap& picture, int left, int top);
    /// Shows a picture of a video, of the texture's size. The planes are copied.
    void SetYuv(const YuvPlanes& planes);

    /// Lets go of the pixels although others still hold the texture: it draws nothing, and reading it fails.
    void Destroy();
    bool IsDestroyed() const { return !mGpu; }

    /// For the painter.
    GpuPicture* Gpu() const { return mGpu.get(); }

private:
    friend class Surface;

    Texture(PixelSize size, std::string name);

    PixelSize mSize;
    std::string mName;
    std::shared_ptr<const std::string> mEncoded;
    std::shared_ptr<Bitmap> mBitmap;
    std::unique_ptr<GpuPicture> mGpu;
};

/// Tells that frames are being drawn, at so many screen pixels a canvas unit. From then on a new texture is decoded on
/// a worker at once, ahead of its first frame, and no finer than that screen can show.
void PrepareTexturesFor(float pixelsPerUnit);

} // namespace engine
