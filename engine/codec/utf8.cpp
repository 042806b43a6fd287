/*
 * Converts between UTF-8 and code points, with U+FFFD for whatever is not valid, in both
 * directions. The two whole-text functions loop over the single-character ones; each decoding step
 * takes at least one byte, so the loop ends.
 */
#include "engine/codec/utf8.h"

namespace engine {
namespace {

constexpr char32_t kReplacementCharacter = 0xFFFD;

bool IsCodePoint(char32_t character)
{
    // The range cut out is the surrogates, which only UTF-16 uses.
    return character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF);
}

/// How many bytes follow the first one.
size_t TailLength(char32_t character)
{
    return character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
}

} // namespace

char32_t TakeCodePoint(std::string_view& text)
{
    const unsigned char first = text.front();
    text.remove_prefix(1);
    if (first < 0x80)
        return first;

    const size_t tail = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // Only the first byte is gone at each early return, so decoding resumes at the next: E2 82 41
    // gives U+FFFD twice, then "A".
    if (first < 0xC0 || first > 0xF4 || text.size() < tail)
        return kReplacementCharacter;
    // Leaves 5, 4 or 3 bits of the first byte for a tail of 1, 2 or 3.
    char32_t character = first & (0x3F >> tail);
    for (const char byte : text.substr(0, tail)) {
        if ((byte & 0xC0) != 0x80)
            return kReplacementCharacter;
        character = character << 6 | (byte & 0x3F);
    }
    // Also refuses longer forms than needed: C0 80 decodes to 0, which has no tail.
    if (!IsCodePoint(character) || TailLength(character) != tail)
        return kReplacementCharacter;
    text.remove_prefix(tail);
    return character;
}

void AppendUtf8(std::string& text, char32_t character)
{
    if (!IsCodePoint(character))
        character = kReplacementCharacter;
    size_t tail = TailLength(character);
    // The shifted mask ends in C0, E0 or F0. U+20AC has a tail of 2, so E0 | 2 gives E2, and 82
    // and AC follow.
    text += char(tail == 0 ? character : 0xFF80 >> tail | character >> 6 * tail);
    while (tail-- > 0)
        text += char(0x80 | (character >> 6 * tail & 0x3F));
}

std::u32string DecodeUtf8(std::string_view text)
{
    std::u32string characters;
    while (!text.empty())
        characters += TakeCodePoint(text);
    return characters;
}

std::string EncodeUtf8(std::u32string_view characters)
{
    std::string text;
    for (const char32_t character : characters)
        AppendUtf8(text, character);
    return text;
}

} // namespace engine
