/*
 * Turns marked-up text into a flat list of characters, each carrying the style in force at its
 * place. The tag readers cut a tag off the front of the view, or leave the view as it was if the
 * tag is not complete and valid. OpenTags remembers what is open between calls, and ReadRichText
 * tries it before taking each character.
 */
#include "engine/text/rich_text.h"

#include <charconv>

#include "engine/codec/utf8.h"

namespace engine {
namespace {

bool TakeTag(std::string_view& text, std::string_view tag)
{
    if (!text.starts_with(tag))
        return false;
    text.remove_prefix(tag.size());
    return true;
}

std::optional<Pixel> TakeColorTag(std::string_view& text)
{
    // Works on a copy and hands it back only on success, so a broken tag is still there to be read
    // as text.
    std::string_view rest = text;
    if (!TakeTag(rest, "<color=#"))
        return std::nullopt;

    unsigned rgba = 0;
    // The count of digits decides, so nine or more are refused even though the number overflows.
    // Six digits get full alpha: ff8800 becomes ff8800ff.
    const auto digits = std::from_chars(rest.data(), rest.data() + rest.size(), rgba, 16).ptr - rest.data();
    rest.remove_prefix(digits);
    if ((digits != 6 && digits != 8) || !TakeTag(rest, ">"))
        return std::nullopt;
    if (digits == 6)
        rgba = rgba << 8 | 0xff;
    text = rest;
    return Pixel{std::uint8_t(rgba >> 24), std::uint8_t(rgba >> 16), std::uint8_t(rgba >> 8), std::uint8_t(rgba)};
}

std::optional<float> TakeSizeTag(std::string_view& text)
{
    std::string_view rest = text;
    if (!TakeTag(rest, "<size="))
        return std::nullopt;

    int size = 0;
    // Without digits or on overflow `size` stays 0, and the tag is refused like one with a
    // negative size.
    rest.remove_prefix(std::from_chars(rest.data(), rest.data() + rest.size(), size).ptr - rest.data());
    if (size <= 0 || !TakeTag(rest, ">"))
        return std::nullopt;
    text = rest;
    return float(size);
}

template <class T>
std::optional<T> Innermost(const std::vector<T>& open)
{
    return open.empty() ? std::nullopt : std::optional(open.back());
}

// Each kind is tracked by itself, so tags of different kinds may overlap. A closing tag with
// nothing open of its kind is not taken and stays text.
struct OpenTags
{
    int bold = 0;
    std::vector<Pixel> colors;
    std::vector<float> sizes;

    /// Whether the text began with a tag.
    bool TakeFrom(std::string_view& text)
    {
        if (TakeTag(text, "<b>"))
            ++bold;
        else if (bold > 0 && TakeTag(text, "</b>"))
            --bold;
        else if (const auto color = TakeColorTag(text))
            colors.push_back(*color);
        else if (!colors.empty() && TakeTag(text, "</color>"))
            colors.pop_back();
        else if (const auto size = TakeSizeTag(text))
            sizes.push_back(*size);
        else if (!sizes.empty() && TakeTag(text, "</size>"))
            sizes.pop_back();
        else
            return false;
        return true;
    }
};

} // namespace

std::vector<StyledCharacter> ReadRichText(std::string_view text, bool tags)
{
    std::vector<StyledCharacter> characters;
    OpenTags open;
    while (!text.empty()) {
        if (tags && open.TakeFrom(text))
            continue;
        const char32_t character = TakeCodePoint(text);
        // Drops carriage returns as well, so a line end of two characters counts as one line feed.
        if (character < U' ' && character != U'\n' && character != U'\t')
            continue;
        characters.push_back(
            {character == U'\t' ? U' ' : character, open.bold > 0, Innermost(open.colors), Innermost(open.sizes)});
    }
    return characters;
}

} // namespace engine
