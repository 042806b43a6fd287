/*
 * Sorts colours into crayon families and repaints SVG text by them. Swapped and Bleached each hand
 * a rule from old colour to new to Recoloured, which walks the text and writes the changes;
 * Bleached gets its rule from FamilyOf. Colours are bare 0xRRGGBB values without alpha.
 */
#include "tools/content/pages/palette.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>

#include <fmt/core.h>

namespace content {

namespace {

constexpr uint32_t kInk = 0x33223F, kNight = 0x3D2F78, kPaperColour = 0xFFF7E8, kFaintest = 0xD9D2F7;
constexpr int kShifts[] = {16, 8, 0};

int Channel(uint32_t colour, int shift)
{
    return colour >> shift & 255;
}

int Difference(uint32_t a, uint32_t b)
{
    int sum = 0;
    for (const int shift : kShifts)
        sum += std::abs(Channel(a, shift) - Channel(b, shift));
    return sum;
}

// Finds only double-quoted colours of six hex digits, such as "#FFC23D"; single-quoted ones and
// colour names stay as they are. Old and new are equally long, so `at` stays valid after a
// replacement.
std::string Recoloured(std::string shapes, const std::function<uint32_t(uint32_t)>& change)
{
    constexpr size_t kDigits = 6;
    for (size_t at = 0; (at = shapes.find("\"#", at)) != shapes.npos && (at += 2) + kDigits < shapes.size();) {
        uint32_t colour = 0;
        const char* end = std::from_chars(&shapes[at], &shapes[at + kDigits], colour, 16).ptr;
        if (end == &shapes[at + kDigits] && *end == '"' && change(colour) != colour)
            shapes.replace(at, kDigits, fmt::format("{:06X}", change(colour)));
    }
    return shapes;
}

} // namespace

const Family& FamilyOf(uint32_t colour)
{
    // The night's blue is nearest to ink, but a child would take the violet crayon for it.
    if (colour == kNight)
        return FamilyOf(kFaintest);
    // On a tie the family listed first wins.
    return *std::ranges::min_element(kFamilies, {}, [colour](const Family& family) {
        return std::min(
            {Difference(colour, family.light), Difference(colour, family.base), Difference(colour, family.shade)});
    });
}

std::string Swapped(std::string shapes, const Family& from, const Family& to)
{
    return Recoloured(std::move(shapes), [&](uint32_t colour) {
        return colour == from.light   ? to.light
               : colour == from.base  ? to.base
               : colour == from.shade ? to.shade
                                      : colour;
    });
}

std::string Bleached(std::string shapes)
{
    return Recoloured(std::move(shapes), [](uint32_t colour) {
        // What was as white as the paper, such as spots and stripes, would else be lost in it.
        const Family& family = FamilyOf(colour);
        // Leaf's 46A05A becomes D9D2F7, and its 7CCB5E becomes FFF7E8. Ink must be tested on its
        // own below, for as cocoa's shade it would turn faint.
        const bool isTinted = family.name == "cream" ? colour == kPaperColour : colour == family.shade;
        return colour == kInk ? kInk : isTinted ? kFaintest : kPaperColour;
    });
}

} // namespace content
