#pragma once

#include <limits>
#include <string_view>
#include <vector>

#include "engine/text/rich_text.h"

namespace engine {

struct TextStyle
{
    float size = 56;       ///< The height of a Chinese character.
    float lineSpacing = 1; ///< Times the usual distance of lines.
    bool tags = true;      ///< Off for what a person typed.

    bool operator==(const TextStyle&) const = default;
};

/// A text broken into lines. The same on every screen, and made without drawing anything.
struct TextLayout
{
    struct Glyph : StyledCharacter
    {
        float x = 0; ///< From the start of its line.
    };
    struct Line
    {
        std::vector<Glyph> glyphs;
        float width = 0;    ///< Without blanks at its end.
        float baseline = 0; ///< Downwards from the top of the text.
        float fontSize = 0; ///< Of its largest glyph.
    };

    std::vector<Line> lines; ///< At least one.
    Vec2 size;
    float fontSize = 0;
};

constexpr float kNoWrapping = std::numeric_limits<float>::infinity();

/// Breaks at line feeds and, to stay within the width, after blanks and between Chinese characters, but never so
/// that a line begins with closing punctuation or ends with opening one. A word too long for any line is cut.
TextLayout LayOutText(std::string_view text, const TextStyle& style, float width = kNoWrapping);

} // namespace engine
