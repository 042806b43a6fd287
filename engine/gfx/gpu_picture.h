#pragma once

#include <future>
#include <memory>
#include <optional>
#include <string>

#include "engine/gfx/mipmaps.h"
#include "engine/gfx/texture.h"

namespace engine {

/// The name of an OpenGL texture. It can be dropped on any thread and after its context has gone.
class GlTexture
{
public:
    GlTexture() = default;
    GlTexture(const GlTexture&) = delete;
    ~GlTexture() { Drop(); }

    /// 0 until it is made, and in a later context.
    unsigned Id() const { return mContext == sContext ? mId : 0; }
    /// Replaces it by a new one with clamped edges, and leaves that bound.
    void Make(int levels, unsigned format, PixelSize size);
    void Drop();

    /// On the main thread, while nothing waits to be drawn.
    static void DeleteDropped();
    static void ForgetAll();

private:
    static inline int sContext = 0;
    unsigned mId = 0;
    int mContext = 0;
};

/// What the graphics card holds of a texture: as coarse a copy as its largest appearance so far allows.
class GpuPicture
{
public:
    enum class Kind
    {
        Rgba,
        Yuv,
        Surface
    };

    Kind kind = Kind::Rgba;
    GlTexture planes[3]; ///< Only video has more than the first.

    explicit GpuPicture(PixelSize size, std::string name) : mSize(size), mName(std::move(name)) {}
    ~GpuPicture();

    void SetSource(std::shared_ptr<const std::string> encoded);
    /// Also says that its pixels have changed.
    void SetSource(std::shared_ptr<const Bitmap> bitmap);
    void SetSource(const YuvPlanes& yuv);
    /// Says that only this block of the bitmap has changed.
    void NoteChange(PixelRect block);
    /// See PrepareForCloseUps.
    void DecodeInFull();

    /// Whether it can be drawn as it is, so large that the whole picture would cover this many pixels.
    bool IsGoodFor(float pixels) const { return pixels <= mGoodUpTo && planes[0].Id() != 0; }
    /// Of the copy that the card holds.
    float Texels() const { return mTexels; }
    /// Uploads what is needed for that. Binds textures as it pleases.
    void Prepare(float pixels);
    /// Uploads one picture that is decoded but has not been drawn yet, so that this is paid soon after its loading and
    /// not in the middle of a story, together with others. Binds textures as it pleases.
    static void UploadOneAhead();

private:
    void PrepareRgba(float pixels);
    void DecodeAhead(int halvings);
    void StartDecoding(int halvings);
    Mipmaps FinishDecoding();
    void Upload(const Mipmaps& mipmaps);
    void UploadChangedRows();
    void UploadYuv();
    PixelSize PlaneSize(int plane) const;

    PixelSize mSize;
    std::string mName;
    std::shared_ptr<const std::string> mEncoded;
    std::shared_ptr<const Bitmap> mBitmap;
    std::vector<std::uint8_t> mYuv[3];
    std::future<Mipmaps> mDecoding;
    float mGoodUpTo = -1, mTexels = 0;
    /// Of the bitmap, from the bottom: the rows that the card lacks, if it has all others.
    std::optional<std::pair<int, int>> mChangedRows;
};

} // namespace engine
