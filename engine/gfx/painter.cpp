/*
 * Takes quads and triangle lists to the target's pixels on the processor, with the view and the
 * fading applied, and queues them in a Batch. What misses the scissor or has no alpha left is
 * dropped before that. Clips, masks, fades and layers run a callback while a guard object holds a
 * changed batch setting or painter member, so they nest and undo themselves in reverse order.
 * Begin or BeginWindow has to come before any drawing, and End flushes what is queued.
 */
#include "engine/gfx/painter.h"

#include <algorithm>
#include <limits>

#include "engine/base/failure.h"
#include "engine/gfx/batch.h"

namespace engine {
namespace {

// The corners run round the rectangle from its minimum, so the two triangles share the diagonal
// from 0 to 2.
constexpr int kQuadIndices[] = {0, 1, 2, 0, 2, 3};
constexpr Color kTransparent{0, 0, 0, 0};

/// Draws with another setting, and goes back to the former one even when the drawing fails.
class ChangedSetting
{
public:
    ChangedSetting(Batch& batch, const Batch::Setting& setting) : mBatch(batch), mBefore(batch.Current())
    {
        batch.Change(setting);
    }
    ~ChangedSetting() { mBatch.Change(mBefore); }

private:
    Batch& mBatch;
    Batch::Setting mBefore;
};

/// The same for a member of the painter.
template <class T>
class ChangedValue
{
public:
    // T is deduced from both arguments, which must therefore have the same type: hence 1.f and not
    // 1 for mAlpha.
    ChangedValue(T& place, T value) : mPlace(place), mBefore(std::exchange(place, value)) {}
    ~ChangedValue() { mPlace = mBefore; }

private:
    T& mPlace;
    T mBefore;
};

/// How many pixels a whole texture covers when a piece of it covers `area`.
float WholeArea(float area, float uvArea)
{
    // A piece of 200 pixels that shows a quarter of the texture gives 200 / 0.25 = 800. With no uv
    // area the division yields infinity or NaN, and the answer is 0.
    const float whole = std::abs(area / uvArea);
    return std::isfinite(whole) ? whole : 0;
}

Pixel Tinted(Pixel pixel, Pixel tint)
{
    // Divides by 255 with rounding, without a division: 255 * 255 gives 255, and 128 * 255 gives
    // 128.
    const auto product = [](unsigned a, unsigned b) { return std::uint8_t((a * b + 128) * 257 >> 16); };
    return {product(pixel.r, tint.r), product(pixel.g, tint.g), product(pixel.b, tint.b), product(pixel.a, tint.a)};
}

bool MissesScissor(Vec2 centre, Vec2 reach, PixelRect scissor)
{
    // Written as a negated overlap, so that a NaN position counts as a miss. A box that only
    // touches the scissor's edge misses it too.
    return !(centre.x + reach.x > scissor.x && centre.x - reach.x < scissor.x + scissor.width &&
             centre.y + reach.y > scissor.y && centre.y - reach.y < scissor.y + scissor.height);
}

/// Half the size of the upright box around a placed rectangle.
Vec2 Reach(const Affine& place, const Rect& rect)
{
    // These are the full edges after placing. A 2 by 2 square turned by 45 degrees has the edges
    // (1.41, 1.41) and (-1.41, 1.41), so it reaches 1.41 each way.
    const Vec2 across = place.right * rect.Size().x, along = place.up * rect.Size().y;
    return Vec2{std::abs(across.x) + std::abs(along.x), std::abs(across.y) + std::abs(along.y)} * 0.5f;
}

Rect BoundsOf(std::span<const Vertex> vertices)
{
    // Needs at least one vertex. Triangles has looked up its indices by then, which fails if there
    // is none.
    Rect bounds{vertices[0].position, vertices[0].position};
    for (const Vertex& vertex : vertices) {
        const auto [x, y] = vertex.position;
        bounds = {{std::min(bounds.min.x, x), std::min(bounds.min.y, y)},
                  {std::max(bounds.max.x, x), std::max(bounds.max.y, y)}};
    }
    return bounds;
}

} // namespace

Painter::Painter() : mBatch(std::make_unique<Batch>()) {}

// Defined here because the header only declares Batch, and unique_ptr needs the whole type to
// delete it.
Painter::~Painter() = default;

void Painter::Begin(Surface& target, std::optional<Color> clear)
{
    BeginTarget(target.mFramebuffer, {target.Width(), target.Height()}, clear);
}

// No driver promises to keep a window's buffer, and each makes a new one when the window changes its size.
bool Painter::BeginWindow(PixelSize size)
{
    BeginTarget(0, size, std::nullopt);
    // The exchange stands first so that the new size is stored whatever the other tests say. The
    // corner is read only when the size is the same and there is no graphics card.
    return std::exchange(mWindowSize, size) == size && !mBatch->HasGraphicsCard() &&
           mBatch->CornerPixel() == mWindowMark;
}

void Painter::BeginTarget(unsigned framebuffer, PixelSize size, std::optional<Color> clear)
{
    // The batch lets go of its picture before dropped textures are deleted and the upload ahead
    // binds others.
    mBatch->Use(nullptr, 0);
    mBatch->Change({framebuffer, size, {0, 0, size.width, size.height}});
    GlTexture::DeleteDropped();
    GpuPicture::UploadOneAhead();
    mTargetSize = size;
    mView = {};
    if (clear)
        mBatch->Clear(*clear);
}

void Painter::End()
{
    if (mBatch->Current().framebuffer == 0) {
        // Narrows the scissor to the corner pixel, so that Clear touches nothing else. It stays
        // that narrow until the next Begin.
        mBatch->Change({0, mTargetSize, {0, 0, 1, 1}});
        // Runs through 1 to 8, so a buffer that is up to seven frames older than the last one
        // carries another mark.
        mWindowMark.b = mWindowMark.b % 8 + 1; // too dark to be seen
        mBatch->Clear(ToColor(mWindowMark));
    }
    mBatch->Flush();
}

void Painter::Clear(Color color)
{
    mBatch->Clear(color);
}

void Painter::SetView(const Affine& view)
{
    mView = view;
}

void Painter::Quad(Texture* texture, const Affine& place, const Rect& rect, const Rect& uv, Color color)
{
    const Pixel pixel = ToPixel(color.WithAlpha(color.a * mAlpha));
    const Affine toPixels = mView * place;
    if (pixel.a == 0 || (texture && texture->IsDestroyed()) ||
        MissesScissor(toPixels * rect.Center(), Reach(toPixels, rect), mBatch->Current().scissor))
        return;

    // With a view that doubles lengths, a 50 by 50 rectangle covers 4 * 2500 = 10000 pixels. If
    // its uv spans half the texture each way, the whole would cover 40000.
    mBatch->Use(texture ? texture->Gpu() : nullptr,
                WholeArea(toPixels.Determinant() * rect.Size().x * rect.Size().y, uv.Size().x * uv.Size().y));
    Vertex* vertices = mBatch->Add(4, kQuadIndices);
    vertices[0] = {toPixels * rect.min, uv.min, pixel};
    vertices[1] = {toPixels * Vec2{rect.max.x, rect.min.y}, {uv.max.x, uv.min.y}, pixel};
    vertices[2] = {toPixels * rect.max, uv.max, pixel};
    vertices[3] = {toPixels * Vec2{rect.min.x, rect.max.y}, {uv.min.x, uv.max.y}, pixel};
}

void Painter::Triangles(Texture* texture, const Affine& place, std::span<const Vertex> vertices,
                        std::span<const int> indices, Color tint)
{
    const Pixel tintPixel = ToPixel(tint.WithAlpha(tint.a * mAlpha));
    if (indices.size() < 3 || tintPixel.a == 0 || (texture && texture->IsDestroyed()))
        return;
    // Leaves out an incomplete last triangle: of 7 indices, 6 are used.
    indices = indices.first(indices.size() / 3 * 3);

    float area = 0, uvArea = 0;
    for (size_t first = 0; first < indices.size(); first += 3) {
        const Vertex &a = At(vertices, indices[first]), &b = At(vertices, indices[first + 1]),
                     &c = At(vertices, indices[first + 2]);
        // Each determinant is twice a triangle's area, but the factor cancels out in WholeArea.
        // Taking absolute values one by one keeps triangles of opposite winding from cancelling
        // each other.
        area += std::abs(Affine{b.position - a.position, c.position - a.position}.Determinant());
        uvArea += std::abs(Affine{b.uv - a.uv, c.uv - a.uv}.Determinant());
    }

    const Affine toPixels = mView * place;
    const Rect bounds = BoundsOf(vertices);
    if (MissesScissor(toPixels * bounds.Center(), Reach(toPixels, bounds), mBatch->Current().scissor))
        return;

    mBatch->Use(texture ? texture->Gpu() : nullptr, WholeArea(area * toPixels.Determinant(), uvArea));
    Vertex* next = mBatch->Add(vertices.size(), indices);
    // Vertices that no index names are written too, since the indices count from the first one.
    for (const Vertex& vertex : vertices)
        *next++ = {toPixels * vertex.position, vertex.uv, Tinted(vertex.color, tintPixel)};
}

void Painter::Copy(const Surface& source, int left, int bottom)
{
    // The corner is in target pixels: neither the view nor the fading applies.
    mBatch->Copy(source.mFramebuffer, {left, bottom, source.Width(), source.Height()});
}

PixelRect Painter::ClippedBounds(const Affine& place, const Rect& rect) const
{
    const Affine toPixels = mView * place;
    const Vec2 centre = toPixels * rect.Center();
    const Vec2 reach = Reach(toPixels, rect);
    const PixelRect outer = mBatch->Current().scissor;
    if (MissesScissor(centre, reach, outer))
        return {};

    // Clamping comes before rounding, so a huge rectangle cannot overflow the int. From 10.4 to
    // 20.6 in a scissor that ends at 15 becomes 10 to 15, while 10.1 to 10.4 becomes empty.
    const auto edge = [](float at, int first, int length) {
        return int(std::lround(std::clamp<float>(at, first, first + length)));
    };
    const int left = edge(centre.x - reach.x, outer.x, outer.width);
    const int bottom = edge(centre.y - reach.y, outer.y, outer.height);
    return {left, bottom, edge(centre.x + reach.x, outer.x, outer.width) - left,
            edge(centre.y + reach.y, outer.y, outer.height) - bottom};
}

bool Painter::CanShow(const Affine& place, const Rect& rect) const
{
    const PixelRect bounds = ClippedBounds(place, rect);
    return bounds.width > 0 && bounds.height > 0;
}

Rect Painter::Seen(const Affine& place) const
{
    const auto [x, y, width, height] = mBatch->Current().scissor;
    const Rect shown{{float(x), float(y)}, {float(x + width), float(y + height)}};
    const Affine fromPixels = (mView * place).Inverse();
    // The box is upright in the plane, so under a rotation it holds more than is visible: at 45
    // degrees, a 100 by 100 scissor gives sides of 141.
    const Vec2 middle = fromPixels * shown.Center(), reach = Reach(fromPixels, shown);
    return {middle - reach, middle + reach};
}

void Painter::Clip(const Affine& place, const Rect& rect, const Drawing& content)
{
    const Affine toPixels = mView * place;
    // An axis is upright if either part is nearly 0, so quarter turns can still use the scissor.
    // Other angles need a layer.
    const auto isUpright = [](Vec2 axis) { return std::abs(axis.x * axis.y) < 1e-6f; };
    if (!isUpright(toPixels.right) || !isUpright(toPixels.up))
        return ClipToShape(
            place, rect, [&] { Quad(nullptr, place, rect); }, content);

    if (!CanShow(place, rect))
        return;
    Batch::Setting clipped = mBatch->Current();
    clipped.scissor = ClippedBounds(place, rect);
    // The rectangle cuts nothing off, so the setting can stay.
    if (clipped.scissor == mBatch->Current().scissor)
        return content();
    const ChangedSetting changed(*mBatch, clipped);
    content();
}

// The content goes into a layer of its own, and the shape is then drawn with the layer's colours. Unlike a stencil,
// that keeps the shape's soft edge.
void Painter::ClipToShape(const Affine& place, const Rect& rect, const Drawing& shape, const Drawing& content)
{
    if (!CanShow(place, rect))
        return;
    Batch::Setting setting = mBatch->Current();
    setting.scissor = ClippedBounds(place, rect);

    // Has to be fetched before the count goes up, which then keeps nested clips off this layer.
    // Growing mLayers moves only the pointers, so the reference stays valid.
    const Surface& layer = FreeLayer();
    const ChangedValue inUse(mLayersInUse, mLayersInUse + 1);
    {
        // Size and scissor are those of the target, so a pixel has the same place in both. The
        // clear covers just the scissor, and the shape reads nothing outside it.
        const ChangedSetting intoLayer(*mBatch, {layer.mFramebuffer, setting.size, setting.scissor});
        mBatch->Clear(kTransparent);
        content();
    }
    setting.layer = layer.AsTexture()->Gpu()->planes[0].Id();
    const ChangedSetting fromLayer(*mBatch, setting);
    const ChangedValue unfaded(mAlpha, 1.f); // the content has been faded already
    shape();
}

void Painter::Faded(float alpha, const Drawing& content)
{
    // Nested fades multiply: 0.5 inside 0.5 draws at 0.25.
    const ChangedValue faded(mAlpha, mAlpha * Clamp01(alpha));
    if (mAlpha > 0)
        content();
}

void Painter::ThroughPicture(Vec2 pixels, const Drawing& content,
                             const std::function<void(Texture*, const Rect& uv)>& show)
{
    const Vec2 size{std::clamp<float>(std::ceil(pixels.x), 1, mTargetSize.width),
                    std::clamp<float>(std::ceil(pixels.y), 1, mTargetSize.height)};
    const Surface& layer = FreeLayer();
    const ChangedValue inUse(mLayersInUse, mLayersInUse + 1);
    {
        // With a rim, since reading the picture's edge takes in the pixels beside it.
        Batch::Setting setting{layer.mFramebuffer, mTargetSize, {0, 0, int(size.x) + 1, int(size.y) + 1}};
        const ChangedSetting intoLayer(*mBatch, setting);
        mBatch->Clear(kTransparent);
        // Replaces the view instead of adding to it, so that 0,0 to 1,1 fills the picture wherever
        // the caller was drawing.
        const ChangedValue view(mView, Affine{{size.x, 0}, {0, size.y}});
        // The former alpha is back when `show` runs, so the fading is applied once, to the picture
        // as a whole.
        const ChangedValue unfaded(mAlpha, 1.f);
        content();
    }
    // The layer may be larger than the picture: 100 of 400 pixels end at uv 0.25. It remains in
    // use during `show`, but later drawing may overwrite it.
    show(layer.AsTexture().get(), {{}, {size.x / layer.Width(), size.y / layer.Height()}});
}

const Surface& Painter::FreeLayer()
{
    mLayers.resize(std::max(mLayers.size(), mLayersInUse + 1));
    std::unique_ptr<Surface>& slot = mLayers[mLayersInUse];
    // Grows to the larger of both in each direction, so that targets of 800 by 600 and 600 by 800
    // end up sharing one of 800 by 800.
    if (!slot || slot->Width() < mTargetSize.width || slot->Height() < mTargetSize.height)
        slot = std::make_unique<Surface>(std::max(mTargetSize.width, slot ? slot->Width() : 0),
                                         std::max(mTargetSize.height, slot ? slot->Height() : 0));
    return *slot;
}

void Painter::WithMask(const MaskTexture& mask, const Drawing& content)
{
    if (!mask.texture || mask.texture->IsDestroyed())
        return content();

    GpuPicture& picture = *mask.texture->Gpu();
    // Asks for the finest copy, and comes before the Id is read, which is 0 until the texture is
    // made.
    mBatch->Use(&picture, std::numeric_limits<float>::max());
    Batch::Setting masked = mBatch->Current();
    // Takes the place of an outer mask; the two are not combined.
    masked.mask = picture.planes[0].Id();
    masked.maskScale = mask.scale;
    masked.maskOffset = mask.offset;
    const ChangedSetting changed(*mBatch, masked);
    content();
}

} // namespace engine
