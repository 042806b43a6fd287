/*
 * Breaks styled characters into lines and gives each glyph its place. LayOutText splits the text
 * into paragraphs, FirstLineLength decides how much of one fits, and AddLine sets that part below
 * the lines so far. Both add up the same advances, and must keep doing so for the measured width
 * to match the breaks. The style's size must be above zero, as widths are divided by it.
 */
#include "engine/text/text_layout.h"

#include <algorithm>
#include <span>

#include "engine/text/font.h"

namespace engine {
namespace {

// In ems. The baseline puts a Chinese character into the middle of its line.
constexpr float kLineHeight = 1.25f;
// Makes 0.985 em from the top of a line, with 0.265 em left below.
constexpr float kBaseline = kLineHeight / 2 + 0.36f;
constexpr float kRoundingSlack = 0.01f; ///< A text fits a rectangle that was given its preferred width.

constexpr std::u32string_view kNeverFirst = U"，。、；：？！）］｝】》〉」』”’…—～·％℃,.;:?!)]}%";
constexpr std::u32string_view kNeverLast = U"（［｛【《〈「『“‘￥([{";
constexpr char32_t kFirstChinese = 0x2e80;

using Characters = std::span<const StyledCharacter>;

bool IsBlank(char32_t character)
{
    return character == U' ' || character == U'\u3000';
}

// No break comes before a blank, so blanks stay at the end of the line they follow.
bool MayBreakBetween(char32_t before, char32_t after)
{
    if (IsBlank(after) || kNeverFirst.find(after) != kNeverFirst.npos || kNeverLast.find(before) != kNeverLast.npos)
        return false;
    return IsBlank(before) || before == U'-' || before >= kFirstChinese || after >= kFirstChinese;
}

/// How many of a paragraph's characters go into its first line, of a width in ems of the font size.
size_t FirstLineLength(Characters paragraph, float width, float fontSize)
{
    size_t lastBreak = 0;
    float pen = 0;
    for (size_t at = 0; at < paragraph.size(); ++at) {
        const char32_t character = paragraph[at].character;
        if (at > 0 && MayBreakBetween(paragraph[at - 1].character, character))
            lastBreak = at;
        pen += AdvanceOf(character) * (paragraph[at].size.value_or(fontSize) / fontSize);
        // Blanks may reach beyond the width without causing a break.
        if (at > 0 && pen > width + kRoundingSlack && !IsBlank(character))
            return lastBreak > 0 ? lastBreak : at;
    }
    return paragraph.size();
}

void AddLine(TextLayout& layout, Characters characters, const TextStyle& style)
{
    float top = 0;
    // `layout.size.y` is still the bottom of the line above. At size 56 and a spacing of 1.5 the
    // gap is 56 · 1.25 · 0.5 = 35. It must be read before the new line is added, which becomes the
    // last.
    if (!layout.lines.empty())
        top = layout.size.y + layout.lines.back().fontSize * kLineHeight * (style.lineSpacing - 1);
    TextLayout::Line& line = layout.lines.emplace_back();
    // An empty line has no glyph to take its height from.
    line.fontSize = characters.empty() ? style.size : 0;

    float pen = 0;
    for (const StyledCharacter& styled : characters) {
        line.glyphs.push_back({styled, pen});
        const float size = styled.size.value_or(style.size);
        line.fontSize = std::max(line.fontSize, size);
        pen += AdvanceOf(styled.character) * size;
        if (!IsBlank(styled.character))
            line.width = pen;
    }
    line.baseline = top + kBaseline * line.fontSize;
    layout.size = {std::max(layout.size.x, line.width), top + kLineHeight * line.fontSize};
}

} // namespace

TextLayout LayOutText(std::string_view text, const TextStyle& style, float width)
{
    const std::vector<StyledCharacter> characters = ReadRichText(text, style.tags);
    TextLayout layout{.fontSize = style.size};
    // After each paragraph `rest` is empty or begins with its line feed, which the step skips. A
    // text that ends with a line feed therefore gets an empty last line.
    for (Characters rest = characters;; rest = rest.subspan(1)) {
        Characters paragraph(rest.begin(), std::ranges::find(rest, U'\n', &StyledCharacter::character));
        rest = rest.subspan(paragraph.size());
        do {
            const size_t length = FirstLineLength(paragraph, width / style.size, style.size);
            AddLine(layout, paragraph.first(length), style);
            paragraph = paragraph.subspan(length);
        } while (!paragraph.empty());
        if (rest.empty())
            return layout;
    }
}

} // namespace engine
