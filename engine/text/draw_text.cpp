/*
 * Turns a finished layout into textured quads. For each line that can be seen it works out the
 * start of the baseline and a pixel size, and fetches the line's glyphs from the cache at that
 * size. The glyphs are gathered first and painted in a second pass, with lengths in ems scaled by
 * each glyph's own font size.
 */
#include "engine/text/draw_text.h"

#include <algorithm>

#include "engine/text/glyph_cache.h"

namespace engine {
namespace {

constexpr float kSmallestGlyphs = 6, kLargestGlyphs = 320; ///< In pixels an em.
constexpr float kExactUpTo = 32;                           ///< Larger glyphs come in a few sizes only.
constexpr float kSizesPerDoubling = 4;
constexpr float kUnseenEnlarging = 1.3f;

float ScaleOf(const Affine& transform)
{
    return std::max(Length(transform.right), Length(transform.up));
}

// The loop doubles the size while `place` still enlarges by more than 1.3: a scale of 3 goes 3,
// 1.5, 0.75 and gives four times the pixels. Above 32 the result is rounded up to a quarter power
// of two, so 40 becomes 2^5.5, about 45, and a changing size does not fill the cache with near
// duplicates.
int PixelsPerEm(float fontSize, const Affine& view, const Affine& place)
{
    float pixels = std::max(kSmallestGlyphs, fontSize * ScaleOf(view));
    for (float scale = ScaleOf(place); scale > kUnseenEnlarging && pixels < kLargestGlyphs; scale /= 2)
        pixels *= 2;
    if (pixels > kExactUpTo)
        pixels = std::exp2(std::ceil(std::log2(pixels) * kSizesPerDoubling) / kSizesPerDoubling);
    return int(std::lround(std::min(pixels, kLargestGlyphs)));
}

struct GlyphToDraw
{
    CachedGlyph glyph;
    Vec2 pen;
    float size;
    Color color;
};

} // namespace

void DrawText(Painter& painter, const TextLayout& layout, const Affine& place, const Rect& rect, Vec2 anchor,
              Color color)
{
    // The upper edge of the text: anchor 0 rests its bottom on the rectangle's, anchor 1 puts its
    // top at the rectangle's top.
    const float top = Lerp(rect.min.y + layout.size.y, rect.max.y, anchor.y);

    // All glyphs first: a page that got new ones is then uploaded once.
    std::vector<GlyphToDraw> glyphs;
    for (const TextLayout::Line& line : layout.lines) {
        const float size = line.fontSize;
        const int pixelsPerEm = PixelsPerEm(size, painter.View(), place);
        const Vec2 start{Lerp(rect.min.x, rect.max.x - line.width, anchor.x), top - line.baseline};
        // The box is widened by one font size around the baseline, since glyphs reach above, below
        // and beside it.
        if (!painter.CanShow(place, {start - Vec2{size, size}, start + Vec2{line.width + size, size}}))
            continue;
        for (const TextLayout::Glyph& glyph : line.glyphs)
            glyphs.push_back({FindGlyph(glyph.character, pixelsPerEm, glyph.bold), start + Vec2{glyph.x, 0},
                              glyph.size.value_or(layout.fontSize),
                              glyph.color ? ToColor(*glyph.color) * Color{}.WithAlpha(color.a) : color});
    }
    for (const auto& [glyph, pen, size, glyphColor] : glyphs)
        if (glyph.page)
            painter.Quad(glyph.page.get(), place, {pen + glyph.place.min * size, pen + glyph.place.max * size},
                         glyph.uv, glyphColor);
}

} // namespace engine
