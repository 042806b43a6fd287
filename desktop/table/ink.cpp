/*
 * Draws, fills and pastes on a transparent layer over a page. Places arrive as fractions of the
 * page and are multiplied by the layer's size only when a path or a pixel is needed. Choosing a
 * place in a field and filling from a place both ask BorderAround for the innermost polygon there,
 * so a place chosen for a field also fills that field. All changes go straight into the caller's
 * picture.
 */
#include "desktop/table/ink.h"

#include <algorithm>

#include <cairo.h>

namespace desk {
namespace {

constexpr float kInkPixelsPerUnit = 1.5f;
constexpr float kShareOfArea = 0.78f; // The games photograph only the inner four fifths of a drawing area.
constexpr int kDarkestPaper = 150, kGrainOfPaper = 35;
constexpr int kSameColour = 40; // The most by which a channel may differ.

// Alpha counts as a channel too: blank ink, 0, and opaque black, 0xFF000000, differ by 255 there
// and so do not match, though their colours are equal.
bool LooksAlike(uint32_t a, uint32_t b)
{
    return std::ranges::all_of(std::array{0, 8, 16, 24}, [&](int shift) {
        return std::abs(int(a >> shift & 255) - int(b >> shift & 255)) <= kSameColour;
    });
}

/// Of a field that lies in another, the inner one.
const Polygon& BorderAround(const Page& page, Vec2 point)
{
    // The result is a reference, so this one has to outlive the call; the others live in the page,
    // which the caller must keep.
    static const Polygon kWholePage{{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    // The diagonal of the bounding box stands for the size. Of two equally large polygons the
    // first one found stays, and fields are searched before drawing areas.
    const auto extent = [](const Polygon& polygon) { return engine::Length(BoundsOf(polygon).Size()); };
    const Polygon* border = &kWholePage;
    for (const auto* polygons : {&page.fields, &page.drawingAreas})
        for (const Polygon& polygon : *polygons)
            if (Encloses(polygon, point) && extent(polygon) < extent(*border))
                border = &polygon;
    return *border;
}

void RemovePaper(Picture& scan)
{
    // A picture with even one pixel that is not opaque brings its own transparency and is left as
    // it is.
    if (std::ranges::any_of(scan.pixels, [](uint32_t pixel) { return pixel >> 24 != 255; }))
        return;
    // Paper is grey in a photo, so its brightness is taken from the corners.
    const auto brightness = [](uint32_t pixel) {
        // The weakest channel counts, so a strong colour is dark: the crayon yellow 0xFFC23D has a
        // brightness of only 0x3D, or 61, and stays.
        return int(std::min({pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255}));
    };
    const int right = scan.width - 1, bottom = scan.height - 1;
    // The darkest corner decides. With corners of 200, 210, 190 and 205 the paper is 190, and all
    // from 155 up becomes transparent; if one corner is below 150, nothing is removed.
    const int paper = std::min({brightness(scan(0, 0)), brightness(scan(right, 0)), brightness(scan(0, bottom)),
                                brightness(scan(right, bottom))});
    for (uint32_t& pixel : scan.pixels)
        if (paper >= kDarkestPaper && brightness(pixel) >= paper - kGrainOfPaper)
            pixel = 0;
}

} // namespace

Picture BlankInk()
{
    // 904.5 by 1174.5 is cut to 904 by 1174 pixels, all 0 and so transparent.
    return {int(kPageSize.x * kInkPixelsPerUnit), int(kPageSize.y * kInkPixelsPerUnit)};
}

void DrawStroke(Picture& ink, std::span<const Vec2> points, Crayon crayon)
{
    Pen pen(ink);
    pen.SetColour(crayon.colour);
    // A crayon of 0.018 on a layer 904 pixels wide draws a line of about 16 pixels.
    cairo_set_line_width(pen, crayon.width * ink.Size().x);
    pen.Trace(points, ink.Size());
    cairo_stroke(pen);
}

// Tries a grid of 23 by 23 places inside the field's bounding box and keeps those whose innermost
// polygon is this field. Of these it takes the one farthest from the nearest corner of any field.
// If a field is too thin for the grid, the middle of its box has to do.
Vec2 PlaceInField(const Page& page, const Polygon& field)
{
    constexpr int kSteps = 24;
    const Rect bounds = BoundsOf(field);
    std::vector<Vec2> inside;
    for (int row = 1; row < kSteps; ++row)
        for (int column = 1; column < kSteps; ++column)
            if (const Vec2 place = bounds.min + bounds.Size() * Vec2{float(column), float(row)} / kSteps;
                BorderAround(page, place) == field)
                inside.push_back(place);
    const auto room = [&](Vec2 place) {
        float nearest = 1;
        for (const Polygon& any : page.fields)
            for (const Vec2 corner : any)
                nearest = std::min(nearest, engine::Length(place - corner));
        return nearest;
    };
    return inside.empty() ? bounds.Center() : std::ranges::max(inside, {}, room);
}

void FillFrom(Picture& ink, const Page& page, Vec2 start, Rgb colour)
{
    // Put as a negation so that NaN is refused too. A place of exactly 1 would lie one pixel past
    // the edge.
    if (!(start.x >= 0 && start.x < 1 && start.y >= 0 && start.y < 1))
        return;
    // A mask of the polygon around the start. It stops the flood at the border even where no line
    // is drawn in the ink.
    Picture allowed(ink.width, ink.height);
    {
        Pen pen(allowed);
        pen.Trace(BorderAround(page, start), ink.Size());
        cairo_fill(pen);
    }
    const int startX = int(start.x * ink.Size().x), startY = int(start.y * ink.Size().y);
    // Pixels are compared with the start and not with their neighbours, so a gradual shade can't
    // carry the flood on in small steps.
    const uint32_t old = ink(startX, startY);
    const auto reached = Flood(ink.width, ink.height, startX, startY,
                               [&](int x, int y) { return IsInked(allowed(x, y)) && LooksAlike(ink(x, y), old); });

    // The colour also runs a pixel under the soft edges of the lines, or a pale seam would stay.
    Picture paint(ink.width, ink.height);
    // The outermost rim is left out, because each reached pixel paints a block of three by three
    // around itself.
    for (int y = 1; y + 1 < ink.height; ++y)
        for (int x = 1; x + 1 < ink.width; ++x)
            if (reached[size_t(y) * ink.width + x]) {
                // The old colour has to go, since the paint is laid beneath the ink and would be
                // hidden by it.
                ink(x, y) = 0;
                for (int row = y - 1; row <= y + 1; ++row)
                    std::fill_n(&paint(x - 1, row), 3, 0xFF000000 | colour);
            }
    Pen pen(ink);
    cairo_set_operator(pen, CAIRO_OPERATOR_DEST_OVER);
    pen.Put(paint, paint.Whole(), ink.Whole());
}

void CopyInto(Picture& ink, const Polygon& area, Picture picture)
{
    Pen pen(ink);
    // Only what lies inside the polygon is wiped; the operator must be set back before the picture
    // is put there.
    cairo_set_operator(pen, CAIRO_OPERATOR_CLEAR);
    pen.Trace(area, ink.Size());
    cairo_fill(pen);
    cairo_set_operator(pen, CAIRO_OPERATOR_OVER);

    RemovePaper(picture);
    const Rect drawn = picture.InkBounds(picture.Whole()), bounds = BoundsOf(area);
    const Rect room = Around(bounds.Center() * ink.Size(), bounds.Size() * ink.Size() * kShareOfArea);
    // A blank picture has bounds of size 0, by which Fitted would divide. The area then just stays
    // empty.
    if (drawn.Size().x > 0)
        pen.Put(picture, drawn, Fitted(drawn.Size(), room));
}

} // namespace desk
