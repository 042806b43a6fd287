/*
 * Measures and draws text from two kept layouts, one unwrapped and one at the rectangle's width.
 */
#include "engine/ui/text.h"

#include "engine/text/draw_text.h"

namespace engine {

COMPONENT(Text);

float Text::PreferredWidth() const
{
    return LayoutAt(kNoWrapping, mUnwrapped).size.x;
}

float Text::PreferredHeight() const
{
    return LayoutAt(object().Size().x, mInRectangle).size.y;
}

void Text::Draw(Painter& painter, const Placed& placed)
{
    // Three columns by three rows: an align of 5 is column 2, row 1, so {1, 0.5}.
    const Vec2 anchor{float(int(align) % 3) / 2, 1 - float(int(align) / 3) / 2};
    DrawText(painter, LayoutAt(placed.rect.Size().x, mInRectangle), placed.toWorld, placed.rect, anchor, color);
}

const TextLayout& Text::LayoutAt(float width, KeptLayout& kept) const
{
    const TextStyle style{fontSize, lineSpacing, readsTags};
    if (!wraps || !(width > 0))
        width = kNoWrapping;
    // Anything that changes the layout must be compared here, or old text stays.
    if (kept.width != width || kept.style != style || kept.text != text)
        kept = {text, style, width, LayOutText(text, style, width)};
    return kept.layout;
}

} // namespace engine
