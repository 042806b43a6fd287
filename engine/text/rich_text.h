#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/gfx/bitmap.h"

namespace engine {

struct StyledCharacter
{
    char32_t character = 0;
    bool bold = false;
    std::optional<Pixel> color; ///< In place of the text's own.
    std::optional<float> size;  ///< Likewise.
};

/// Reads UTF-8 and, with `tags`, <b>…</b>, <size=200>…</size> and <color=#RRGGBB>…</color> (or #RRGGBBAA), which nest.
/// Whatever else looks like a tag stays text.
std::vector<StyledCharacter> ReadRichText(std::string_view text, bool tags);

} // namespace engine
