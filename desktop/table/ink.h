#pragma once

// What a child can do to a page. Its marks lie on a transparent layer over the print; places are the page's.

#include "desktop/table/shelf.h"

namespace desk {

struct Crayon
{
    Rgb colour = kInk;
    float width = 0.018f; ///< Of the page's width.
};

struct NamedColour
{
    std::string_view name;
    Rgb colour;
};
constexpr NamedColour kCrayonBox[] = {
    {"black", kInk},     {"red", 0xDB5547},  {"pink", 0xFFA98F}, {"orange", 0xF09A23}, {"yellow", 0xFFC23D},
    {"green", 0x7CCB5E}, {"teal", 0x2FB6AC}, {"blue", 0x82C5E8}, {"violet", 0x8F82D8}, {"brown", 0x87543F},
};

Picture BlankInk();

void DrawStroke(Picture& ink, std::span<const Vec2> points, Crayon crayon);

/// Well inside the field itself: not in a bay of it, nor in a smaller field inside it.
Vec2 PlaceInField(const Page& page, const Polygon& field);
/// Colours outwards from `start`, up to the lines around it and the edge of the field or drawing area it lies in.
void FillFrom(Picture& ink, const Page& page, Vec2 start, Rgb colour);

/// Replaces what is drawn in the area by the picture, well inside its edges. The white paper of a scan is left out.
void CopyInto(Picture& ink, const Polygon& area, Picture picture);

/// Marks, as 1, the pixels that can be reached from (x, y) through pixels for which `passable(x, y)` holds.
template <class Passable>
std::vector<uint8_t> Flood(int width, int height, int x, int y, Passable passable)
{
    std::vector<uint8_t> reached(size_t(width) * height);
    std::vector<std::pair<int, int>> open;
    const auto visit = [&](int px, int py) {
        if (px >= 0 && py >= 0 && px < width && py < height && !reached[size_t(py) * width + px] && passable(px, py)) {
            reached[size_t(py) * width + px] = 1;
            open.emplace_back(px, py);
        }
    };
    visit(x, y);
    while (!open.empty()) {
        const auto [px, py] = open.back();
        open.pop_back();
        visit(px, py - 1);
        visit(px, py + 1);
        visit(px - 1, py);
        visit(px + 1, py);
    }
    return reached;
}

} // namespace desk
