#pragma once

#include <span>

#include "engine/gfx/painter.h"

namespace engine {

/// The widths of a picture's four edges.
struct Borders
{
    float left = 0, bottom = 0, right = 0, top = 0;
    FIELDS(left, bottom, right, top)

    bool operator==(const Borders&) const = default;
};

/// Stretches only the middle of a picture: the corners keep their size (`borders`, which are `uvBorders` of the
/// texture), and shrink together where the rectangle is too small for them.
void DrawSliced(Painter& painter, Texture* texture, const Affine& place, const Rect& rect, const Rect& uv,
                Borders borders, Borders uvBorders, Color color);

/// With smooth edges. A radius of half the size makes a disc or a pill.
void DrawRoundedRect(Painter& painter, const Affine& place, const Rect& rect, float radius, Color color);

/// Through the points, with smooth edges and round ends and joints.
void DrawLine(Painter& painter, const Affine& place, std::span<const Vec2> points, float width, Color color);

/// What shows where a picture is missing or broken: a chequer that nobody takes for art.
const Bitmap& StandInBitmap();

} // namespace engine
