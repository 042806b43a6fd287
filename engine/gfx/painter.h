#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/fields.h"
#include "engine/gfx/surface.h"

namespace engine {

class Batch;

constexpr Rect kWholeTexture{{0, 0}, {1, 1}};

struct Vertex
{
    Vec2 position;
    Vec2 uv; ///< 0,0 is the texture's lower left corner.
    Pixel color{255, 255, 255, 255};
};

/// A second texture whose alpha thins out what is drawn. It is read at uv * scale + offset.
struct MaskTexture
{
    TexturePtr texture;
    Vec2 scale{1, 1}, offset;
    FIELDS(texture, scale, offset)
};

/// Draws textured triangles in the order given, in as few OpenGL calls as that order allows. Needs a GlContext.
///
///     painter.Begin(surface, sky);
///     painter.Quad(texture.get(), place, {{-50, -50}, {50, 50}});
///     painter.End();
///
/// A null texture draws the plain colour. shapes.h has rounded rectangles and lines.
class Painter
{
public:
    Painter();
    ~Painter();

    /// Without a colour, what the target held stays.
    void Begin(Surface& target, std::optional<Color> clear);
    /// True if the window still holds the last frame: then only what has changed needs to be drawn. With a graphics
    /// card, which draws all of it at no cost, always false.
    bool BeginWindow(PixelSize size);
    void End();

    /// Fills the target, or what a clip leaves of it.
    void Clear(Color color);

    /// Takes positions to the target's pixels, which count from its lower left corner. Begin resets it.
    void SetView(const Affine& view);
    const Affine& View() const { return mView; }

    /// The rectangle is given in the plane that `place` takes into the view.
    void Quad(Texture* texture, const Affine& place, const Rect& rect, const Rect& uv = kWholeTexture,
              Color color = {});
    /// Three indices a triangle, wound either way. An index beyond the vertices fails.
    void Triangles(Texture* texture, const Affine& place, std::span<const Vertex> vertices,
                   std::span<const int> indices, Color tint = {});

    /// Replaces the target's pixels from this corner on. Without a graphics card that costs a fraction of a Quad.
    void Copy(const Surface& source, int left, int bottom);

    /// False where all of the rectangle is clipped or off the target.
    bool CanShow(const Affine& place, const Rect& rect) const;
    /// All that the target, or a clip, shows of the plane that `place` takes into the view.
    Rect Seen(const Affine& place) const;

    using Drawing = std::function<void()>;

    /// Shows what `content` draws only inside the rectangle. Clips nest.
    void Clip(const Affine& place, const Rect& rect, const Drawing& content);
    /// Shows what `content` draws only as far as `shape`, which lies within the rectangle, is opaque.
    void ClipToShape(const Affine& place, const Rect& rect, const Drawing& shape, const Drawing& content);
    /// Applies the mask to what `content` draws.
    void WithMask(const MaskTexture& mask, const Drawing& content);
    /// Multiplies the alpha of all that `content` draws, piece by piece.
    void Faded(float alpha, const Drawing& content);
    /// Lets `content` draw into a transparent picture, of which it sees 0,0 to 1,1, and then hands that picture to
    /// `show`, with the place where it lies in the texture. It gets no more pixels than the target has.
    void ThroughPicture(Vec2 pixels, const Drawing& content, const std::function<void(Texture*, const Rect& uv)>& show);

private:
    const Surface& FreeLayer();
    void BeginTarget(unsigned framebuffer, PixelSize size, std::optional<Color> clear);
    PixelRect ClippedBounds(const Affine& place, const Rect& rect) const;

    std::unique_ptr<Batch> mBatch;
    std::vector<std::unique_ptr<Surface>> mLayers; ///< For clips to shapes and pictures, one for each depth of nesting.
    size_t mLayersInUse = 0;
    PixelSize mTargetSize, mWindowSize;
    Pixel mWindowMark{1, 1, 1, 255}; ///< Lies in the last frame's corner. A new buffer is black.
    Affine mView;
    float mAlpha = 1;
};

} // namespace engine
