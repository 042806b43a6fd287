/*
 * Measures and renders single characters of the typeface. Advances are taken once at a large size
 * and kept as shares of an em, so a layout does not depend on the pixels it is drawn with.
 * Pictures are rendered at the wanted size, copied out of the library's surface and then thickened
 * in small rounds. Both ways get their font from FontOfSize.
 */
#include "engine/text/font.h"

#include <algorithm>
#include <map>
#include <memory>
#include <unordered_map>

#include <SDL_ttf.h>

#include "engine/assets/asset_source.h"
#include "engine/base/log.h"

namespace engine {
namespace {

constexpr const char* kFontFile = "Fonts/main.ttf";
// Advances come in whole pixels, so this size measures them to a thousandth of an em.
constexpr int kMeasuringSize = 1000;

// Strokes are widened by so many ems: the typeface alone is too thin beside the pictures.
constexpr float kThickening = 0.03f;
constexpr float kBoldThickening = 0.05f;

/// One font for each size, since changing a font's size costs milliseconds. They stay open for the run.
TTF_Font* FontOfSize(int pixelsPerEm)
{
    static auto& fonts = *new std::map<int, TTF_Font*>;
    static bool usable = TTF_Init() == 0;
    // A new entry starts as null. Once an opening has failed, `usable` keeps later calls from
    // trying and logging again, while sizes opened earlier still work.
    TTF_Font*& font = fonts[pixelsPerEm];
    if (font || !usable)
        return font;

    font = TTF_OpenFont(BuiltInAssets().DiskPath(kFontFile).value_or("").c_str(), pixelsPerEm);
    usable = font != nullptr;
    if (font)
        TTF_SetFontHinting(font, TTF_HINTING_NONE);
    else
        LogError("The font \"{}\" cannot be opened; texts stay blank.", kFontFile);
    return font;
}

/// Moves every edge outwards by at most one pixel, along one axis.
void Spread(Bitmap& bitmap, size_t step, float pixels)
{
    const std::vector<Pixel> before = bitmap.pixels;
    const int share = int(pixels * 255);
    for (size_t at = step; at + step < before.size(); ++at) {
        const int own = before[at].a, most = std::max({before[at - step].a, before[at].a, before[at + step].a});
        bitmap.pixels[at].a = std::uint8_t(std::clamp(own + most + share - 255, own, 255));
    }
}

} // namespace

float AdvanceOf(char32_t character)
{
    static std::unordered_map<char32_t, float> known;
    if (const auto found = known.find(character); found != known.end())
        return found->second;

    // Without a font every character advances by 1000 / 1000, one em. One that the font lacks
    // advances by 0.
    int advance = kMeasuringSize;
    if (TTF_Font* font = FontOfSize(kMeasuringSize)) {
        advance = 0;
        if (TTF_GlyphIsProvided32(font, character))
            TTF_GlyphMetrics32(font, character, nullptr, nullptr, nullptr, nullptr, &advance);
    }
    return known[character] = float(advance) / kMeasuringSize;
}

GlyphPicture RenderGlyph(char32_t character, int pixelsPerEm, bool bold)
{
    TTF_Font* font = FontOfSize(pixelsPerEm);
    int left = 0, right = 0, bottom = 0, top = 0;
    if (!font || !TTF_GlyphIsProvided32(font, character) ||
        TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, nullptr) != 0 || right <= left ||
        top <= bottom)
        return {};
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> line(
        TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!line)
        return {};

    // The library draws a whole line, and moves the pen where the glyph would reach out of it.
    const int firstColumn = std::max(0, left), firstRow = std::max(0, TTF_FontAscent(font) - top);
    // Half the thickening goes to each side. Bold at 100 pixels grows by 2.5, in three rounds of
    // 0.83 each, as Spread manages at most one pixel. The rim is one pixel wider than the rounds,
    // so its outermost pixels stay empty.
    const float growth = pixelsPerEm * (bold ? kBoldThickening : kThickening) / 2;
    const int rounds = int(std::ceil(growth)), rim = rounds + 1;
    Bitmap bitmap(right - left + 2 * rim, top - bottom + 2 * rim, {255, 255, 255, 0});
    for (int row = 0; row < std::min(top - bottom, line->h - firstRow); ++row) {
        const auto* argb = static_cast<const Uint32*>(line->pixels) + (firstRow + row) * line->pitch / 4 + firstColumn;
        for (int x = 0; x < std::min(right - left, line->w - firstColumn); ++x)
            bitmap(rim + x, rim + row).a = std::uint8_t(argb[x] >> 24);
    }
    for (int round = 0; round < rounds; ++round) {
        Spread(bitmap, 1, growth / rounds);
        Spread(bitmap, bitmap.width, growth / rounds);
    }

    const auto inEms = [&](int x, int y) { return Vec2{float(x), float(y)} / float(pixelsPerEm); };
    // The rim is counted in, so that the place matches the whole bitmap and the thickened glyph
    // keeps its position on the baseline.
    return {std::move(bitmap), {inEms(left - rim, bottom - rim), inEms(right + rim, top + rim)}};
}

} // namespace engine
