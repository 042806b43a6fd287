#pragma once

#include "engine/text/text_layout.h"
#include "engine/ui/graphic.h"

namespace engine {

enum class Align
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight
};

/// A text in the object's rectangle. What does not fit reaches beyond it; a rectangle without width does not wrap.
class Text final : public Graphic
{
public:
    std::string text;
    float fontSize = TextStyle().size;
    Align align = Align::Center;
    float lineSpacing = 1;
    bool wraps = true;
    /// Reads <b>, <size=200> and <color=#RRGGBB>. Switch it off for what a person typed.
    bool readsTags = true;
    FIELDS_AFTER(Graphic, text, fontSize, align, lineSpacing, wraps, readsTags)

    // Both are right at once after any change, also on a hidden object.

    /// Of the longest line, when only line feeds break it.
    float PreferredWidth() const;
    /// At the rectangle's present width.
    float PreferredHeight() const;

    void Draw(Painter& painter, const Placed& placed) override;

private:
    /// The last layout, with what it was made from.
    struct KeptLayout
    {
        std::string text;
        TextStyle style;
        float width = -1;
        TextLayout layout;
    };

    const TextLayout& LayoutAt(float width, KeptLayout& kept) const;

    mutable KeptLayout mInRectangle, mUnwrapped;
};

} // namespace engine
