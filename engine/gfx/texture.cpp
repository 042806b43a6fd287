/*
 * Keeps a picture as encoded bytes, as a decoded bitmap, or both, next to the GpuPicture that
 * draws it. Reading decodes the bytes at first need and keeps them; writing drops them, because
 * the bitmap then holds the only true pixels. Most callers count rows from the bottom while
 * bitmaps start at the top, so the methods here convert between the two.
 */
#include "engine/gfx/texture.h"

#include <algorithm>

#include "engine/base/failure.h"
#include "engine/gfx/gpu_picture.h"

namespace engine {
namespace {

void CheckInside(const Texture& texture, PixelRect block)
{
    if (!texture.Holds(block))
        Fail("The block of {} x {} at {}, {} does not lie inside a texture of {} x {}", block.width, block.height,
             block.x, block.y, texture.Width(), texture.Height());
}

} // namespace

// The GpuPicture reads mName, not the emptied parameter, so mName has to stay declared before
// mGpu.
Texture::Texture(PixelSize size, std::string name)
    : mSize(size), mName(std::move(name)), mGpu(std::make_unique<GpuPicture>(size, mName))
{
}

Texture::Texture(Bitmap bitmap) : Texture({bitmap.width, bitmap.height}, "")
{
    if (bitmap.pixels.empty())
        Fail("A texture needs at least one pixel");
    mBitmap = std::make_shared<Bitmap>(std::move(bitmap));
    mGpu->SetSource(mBitmap);
}

Texture::Texture(int width, int height) : Texture(Bitmap(width, height)) {}

TexturePtr Texture::FromBytes(std::string bytes, std::string name)
{
    const auto size = MeasurePicture(bytes);
    if (!size)
        return nullptr;
    TexturePtr texture(new Texture(*size, std::move(name)));
    texture->mEncoded = std::make_shared<const std::string>(std::move(bytes));
    texture->mGpu->SetSource(texture->mEncoded);
    return texture;
}

// Defined here because the header only declares GpuPicture, and a unique_ptr needs the whole type
// to delete it.
Texture::~Texture() = default;

bool Texture::Holds(PixelRect block) const
{
    // Subtracting from the size, after the sign checks, avoids the overflow that x + width could
    // run into. Empty blocks are not held either.
    return block.x >= 0 && block.y >= 0 && block.width > 0 && block.height > 0 && block.width <= Width() - block.x &&
           block.height <= Height() - block.y;
}

Color Texture::GetPixel(int x, int y)
{
    CheckInside(*this, {x, y, 1, 1});
    return ToColor(Pixels()(x, Height() - 1 - y));
}

void Texture::SetPixel(int x, int y, Color color)
{
    CheckInside(*this, {x, y, 1, 1});
    EditPixels()(x, Height() - 1 - y) = ToPixel(color);
}

TexturePtr Texture::Copy(PixelRect block)
{
    CheckInside(*this, block);
    const Bitmap& source = Pixels();
    Bitmap copy(block.width, block.height);
    // In a texture 10 high, a block at y = 2 with height 3 starts at bitmap row 5.
    const int topRow = Height() - block.y - block.height;
    for (int row = 0; row < block.height; ++row)
        std::copy_n(&source(block.x, topRow + row), block.width, &copy(0, row));
    return std::make_shared<Texture>(std::move(copy));
}

const Bitmap& Texture::Pixels()
{
    if (!mBitmap && !mEncoded)
        Fail("The texture \"{}\" has no pixels to read: it was destroyed, or shows a surface", mName);
    if (!mBitmap)
        mBitmap = std::make_shared<Bitmap>(DecodePicture(*mEncoded));
    return *mBitmap;
}

Bitmap& Texture::EditPixels()
{
    // Has to come before the bytes are dropped, since they may be the only form of the picture so
    // far.
    Pixels();
    mEncoded = nullptr;
    mGpu->SetSource(mBitmap);
    return *mBitmap;
}

void Texture::Paste(const Bitmap& picture, int left, int top)
{
    const PixelRect block{left, Height() - top - picture.height, picture.width, picture.height};
    CheckInside(*this, block);
    // A bitmap without encoded bytes is already the source of the GpuPicture. Going through
    // EditPixels() again would set the whole source anew, where noting the block is enough.
    Bitmap& whole = mBitmap && !mEncoded ? *mBitmap : EditPixels();
    for (int row = 0; row < picture.height; ++row)
        std::copy_n(&picture(0, row), picture.width, &whole(left, top + row));
    mGpu->NoteChange(block);
}

void Texture::SetYuv(const YuvPlanes& planes)
{
    if (mGpu)
        mGpu->SetSource(planes);
}

void Texture::Destroy()
{
    // The size and the name outlive this, so Width() still answers and a failed read can name the
    // texture.
    mEncoded = nullptr;
    mBitmap = nullptr;
    mGpu = nullptr;
}

} // namespace engine
