#include "engine/gfx/gpu_picture.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <limits>
#include <mutex>
#include <utility>

#include <GLES3/gl3.h>

#include "engine/base/log.h"
#include "engine/gfx/close_ups.h"
#include "engine/gfx/shapes.h"
#include "engine/time/answers.h"

namespace engine {
namespace {

constexpr float kUnseenStretch = 1.15f; ///< A coarse copy may be drawn so much larger than it is.
/// In a running picture it serves up to this: a finer copy costs a frame, and pop-ups and jumps overshoot by a third.
constexpr float kPassingStretch = 1.5f;
constexpr int kMostHalvings = 3;
/// Changes are uploaded in bands of rows, which the first few mipmaps halve without a rest.
constexpr int kPatchedLevels = 5, kPatchRows = 1 << (kPatchedLevels - 1);
constexpr float kAnySize = std::numeric_limits<float>::infinity();

/// 0 while only single frames are drawn.
std::atomic<float> sPixelsPerUnit = 0;
/// In this frame. Each upload takes milliseconds, so in a running picture the next one waits for its own frame.
bool sHasUploaded = false;

struct DroppedTextures
{
    std::mutex lock;
    std::vector<std::pair<int, GLuint>> contextsAndIds;
};

DroppedTextures& Dropped()
{
    static auto* dropped = new DroppedTextures; // static textures are dropped after all other statics have gone
    return *dropped;
}

/// Those that are decoded ahead of their first frame, oldest first. Any thread makes pictures.
struct PicturesAhead
{
    std::mutex lock;
    std::vector<GpuPicture*> pictures;
};

PicturesAhead& Ahead()
{
    static auto* ahead = new PicturesAhead;
    return *ahead;
}

bool IsReady(const std::future<Mipmaps>& decoding)
{
    return decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

int HalvingsForScale(float pixelsPerTexel)
{
    int halvings = 0;
    while (halvings < kMostHalvings && pixelsPerTexel * float(2 << halvings) <= kUnseenStretch)
        ++halvings;
    return halvings;
}

} // namespace

void PrepareTexturesFor(float pixelsPerUnit)
{
    sPixelsPerUnit = pixelsPerUnit;
}

void PrepareForCloseUps(const Texture& texture)
{
    if (GpuPicture* picture = texture.Gpu())
        picture->DecodeInFull();
}

void GlTexture::Make(int levels, unsigned format, PixelSize size)
{
    Drop();
    mContext = sContext;
    glGenTextures(1, &mId);
    glBindTexture(GL_TEXTURE_2D, mId);
    glTexStorage2D(GL_TEXTURE_2D, levels, format, size.width, size.height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void GlTexture::Drop()
{
    if (mId == 0)
        return;
    const std::lock_guard guard(Dropped().lock);
    Dropped().contextsAndIds.emplace_back(mContext, std::exchange(mId, 0));
}

void GlTexture::DeleteDropped()
{
    const std::lock_guard guard(Dropped().lock);
    for (const auto& [context, id] : Dropped().contextsAndIds)
        if (context == sContext)
            glDeleteTextures(1, &id);
    Dropped().contextsAndIds.clear();
}

void GlTexture::ForgetAll()
{
    ++sContext;
}

GpuPicture::~GpuPicture()
{
    const std::lock_guard guard(Ahead().lock);
    std::erase(Ahead().pictures, this);
}

void GpuPicture::SetSource(std::shared_ptr<const std::string> encoded)
{
    mEncoded = std::move(encoded);
    if (const float scale = sPixelsPerUnit; scale > 0)
        DecodeAhead(HalvingsForScale(scale));
}

void GpuPicture::SetSource(std::shared_ptr<const Bitmap> bitmap)
{
    kind = Kind::Rgba;
    mBitmap = std::move(bitmap);
    mEncoded = nullptr;
    mDecoding = {};
    mGoodUpTo = -1;
    mChangedRows.reset();
}

void GpuPicture::NoteChange(PixelRect block)
{
    const bool wasCurrent = std::exchange(mGoodUpTo, -1.f) == kAnySize;
    if (!(wasCurrent || mChangedRows) || mSize.height % kPatchRows != 0)
        return;
    const auto [first, end] = mChangedRows.value_or(std::pair(block.y, 0));
    mChangedRows = {std::min(first, block.y), std::max(end, block.y + block.height)};
}

void GpuPicture::SetSource(const YuvPlanes& yuv)
{
    kind = Kind::Yuv;
    mGoodUpTo = -1;
    for (int plane = 0; plane < 3; ++plane) {
        const auto [width, height] = PlaneSize(plane);
        mYuv[plane].resize(size_t(width) * height);
        for (int row = 0; row < height; ++row)
            std::memcpy(&mYuv[plane][size_t(height - 1 - row) * width],
                        yuv.data[plane] + ptrdiff_t(row) * yuv.stride[plane], width);
    }
}

void GpuPicture::DecodeInFull()
{
    const float scale = sPixelsPerUnit;
    if (mEncoded && mGoodUpTo != kAnySize && scale > 0 && HalvingsForScale(scale) > 0)
        DecodeAhead(0);
}

void GpuPicture::DecodeAhead(int halvings)
{
    StartDecoding(halvings);
    const std::lock_guard guard(Ahead().lock);
    if (std::ranges::find(Ahead().pictures, this) == Ahead().pictures.end())
        Ahead().pictures.push_back(this);
}

void GpuPicture::Prepare(float pixels)
{
    switch (kind) {
    case Kind::Rgba: return PrepareRgba(pixels);
    case Kind::Yuv: UploadYuv(); break;
    case Kind::Surface: break;
    }
    mGoodUpTo = kAnySize;
}

void GpuPicture::UploadOneAhead()
{
    const std::lock_guard guard(Ahead().lock);
    std::vector<GpuPicture*>& pictures = Ahead().pictures;
    std::erase_if(pictures, [](const GpuPicture* picture) { return !picture->mDecoding.valid(); });
    const auto next = std::ranges::find_if(pictures, [](const GpuPicture* it) { return IsReady(it->mDecoding); });
    sHasUploaded = next != pictures.end();
    if (!sHasUploaded)
        return;
    (*next)->planes[0].Drop(); // a coarser copy, which would lie beside the finer one for a frame
    GlTexture::DeleteDropped();
    (*next)->Upload((*next)->FinishDecoding());
}

void GpuPicture::PrepareRgba(float pixels)
{
    if (mChangedRows && planes[0].Id() != 0)
        return UploadChangedRows();
    mChangedRows.reset();
    if (mBitmap)
        return Upload(MakeMipmaps(*mBitmap, 0));

    // What grows from nothing would be decoded at every size on its way, so no copy is coarser than the screen's own.
    const float screenScale = sPixelsPerUnit;
    const float scale = std::sqrt(pixels / (float(mSize.width) * float(mSize.height)));
    if (!mDecoding.valid())
        StartDecoding(HalvingsForScale(std::max(scale, screenScale)));

    // In a running picture the coarse copy serves until the finer one is there.
    const bool canWait = screenScale > 0 && planes[0].Id() != 0;
    if (!canWait || (IsReady(mDecoding) && !std::exchange(sHasUploaded, true)))
        Upload(FinishDecoding());
}

void GpuPicture::StartDecoding(int halvings)
{
    // Nothing that the app can see depends on this work, so it stays outside the order of answers.
    auto task = std::make_shared<std::packaged_task<Mipmaps()>>([source = std::weak_ptr(mEncoded), halvings] {
        const auto encoded = source.lock();
        return encoded ? DecodeMipmaps(*encoded, halvings) : Mipmaps{};
    });
    mDecoding = task->get_future();
    RunInBackground([task] { (*task)(); });
}

Mipmaps GpuPicture::FinishDecoding()
{
    try {
        return mDecoding.get();
    } catch (const std::exception& failure) {
        LogError("The picture \"{}\" cannot be shown. {}", mName, failure.what());
        return MakeMipmaps(StandInBitmap(), 0);
    }
}

void GpuPicture::Upload(const Mipmaps& mipmaps)
{
    GLint longestSide = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &longestSide);
    std::span levels = mipmaps.levels;
    while (std::max(levels[0].width, levels[0].height) > longestSide)
        levels = levels.subspan(1);

    planes[0].Make(int(levels.size()), GL_RGBA8, {levels[0].width, levels[0].height});
    mTexels = float(levels[0].width) * float(levels[0].height);
    GLint number = 0;
    for (const Bitmap& level : levels)
        glTexSubImage2D(GL_TEXTURE_2D, number++, 0, 0, level.width, level.height, GL_RGBA, GL_UNSIGNED_BYTE,
                        level.pixels.data());

    const float scale = (sPixelsPerUnit > 0 ? kPassingStretch : kUnseenStretch) / float(1 << mipmaps.halvings);
    mGoodUpTo = mipmaps.halvings == 0 ? kAnySize : float(mSize.width) * float(mSize.height) * scale * scale;
}

void GpuPicture::UploadChangedRows()
{
    const auto [first, end] = *std::exchange(mChangedRows, {});
    const int bottom = first / kPatchRows * kPatchRows, top = (end + kPatchRows - 1) / kPatchRows * kPatchRows;
    Bitmap band(mSize.width, top - bottom);
    std::copy_n(&(*mBitmap)(0, mSize.height - top), band.pixels.size(), band.pixels.data());

    const Mipmaps mipmaps = MakeMipmaps(band, 0);
    glBindTexture(GL_TEXTURE_2D, planes[0].Id());
    for (int number = 0; number < kPatchedLevels; ++number) {
        const Bitmap& level = mipmaps.levels[number];
        glTexSubImage2D(GL_TEXTURE_2D, number, 0, bottom >> number, level.width, level.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, level.pixels.data());
    }
    mGoodUpTo = kAnySize;
}

void GpuPicture::UploadYuv()
{
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (int plane = 0; plane < 3; ++plane) {
        const PixelSize size = PlaneSize(plane);
        // Writing into the last picture would wait until the frame that shows it is finished.
        planes[plane].Make(1, GL_R8, size);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size.width, size.height, GL_RED, GL_UNSIGNED_BYTE, mYuv[plane].data());
    }
}

PixelSize GpuPicture::PlaneSize(int plane) const
{
    return plane == 0 ? mSize : PixelSize{(mSize.width + 1) / 2, (mSize.height + 1) / 2};
}

} // namespace engine
