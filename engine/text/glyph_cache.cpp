/*
 * Keeps rendered glyphs in shared texture pages, so that each is rendered once for a character,
 * size and weight until the cache is emptied. A miss goes from Find through Add, which pastes the
 * picture where MakeRoom has found space. There is no lock, so calls must not overlap between
 * threads.
 */
#include "engine/text/glyph_cache.h"

#include <algorithm>
#include <unordered_map>

#include "engine/text/font.h"

namespace engine {
namespace {

constexpr int kPageSize = 512;
constexpr int kMostPages = 16; ///< Then the cache starts afresh.
constexpr int kGlyphGap = 2;   ///< Keeps neighbours apart in the smaller mipmaps.

/// Fills one page after the other, row by row.
class GlyphPages
{
public:
    CachedGlyph Find(char32_t character, int pixelsPerEm, bool bold)
    {
        // The size must not be negative, or its sign bits would overwrite the character. Size 45
        // in bold gives a lower half of 45 · 2 + 1 = 91.
        const std::uint64_t key = std::uint64_t(character) << 32 | pixelsPerEm << 1 | bold;
        if (const auto found = mGlyphs.find(key); found != mGlyphs.end())
            return found->second;
        // Stored only after Add, which may empty the map. Blanks are stored too and not rendered
        // again.
        const CachedGlyph glyph = Add(RenderGlyph(character, pixelsPerEm, bold));
        return mGlyphs[key] = glyph;
    }

private:
    CachedGlyph Add(const GlyphPicture& picture)
    {
        const Bitmap& glyph = picture.bitmap;
        if (glyph.pixels.empty() || std::max(glyph.width, glyph.height) > kPageSize)
            return {};
        MakeRoom(glyph.width, glyph.height);

        mPage->Paste(glyph, mLeft, mTop);
        // Rows count downwards but v upwards: row 128 of 512 lies at v = 0.75.
        const auto uvAt = [](int x, int row) { return Vec2{float(x), float(kPageSize - row)} / kPageSize; };
        const Rect uv{uvAt(mLeft, mTop + glyph.height), uvAt(mLeft + glyph.width, mTop)};

        mLeft += glyph.width + kGlyphGap;
        mNextTop = std::max(mNextTop, mTop + glyph.height + kGlyphGap);
        return {mPage, uv, picture.place};
    }

    void MakeRoom(int width, int height)
    {
        if (mLeft + width > kPageSize) {
            mLeft = 0;
            mTop = mNextTop;
        }
        if (mPage && mTop + height <= kPageSize)
            return;
        // Pages live on while a CachedGlyph still holds them, so glyphs already handed out stay
        // drawable after the clearing.
        if (++mPageCount % kMostPages == 0)
            mGlyphs.clear();
        mPage = std::make_shared<Texture>(kPageSize, kPageSize);
        mLeft = mTop = mNextTop = 0;
    }

    std::unordered_map<std::uint64_t, CachedGlyph> mGlyphs;
    TexturePtr mPage;
    int mPageCount = 0;
    int mLeft = 0, mTop = 0, mNextTop = 0;
};

} // namespace

CachedGlyph FindGlyph(char32_t character, int pixelsPerEm, bool bold)
{
    static GlyphPages pages;
    return pages.Find(character, pixelsPerEm, bold);
}

} // namespace engine
