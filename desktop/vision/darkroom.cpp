/*
 * Makes paper figures out of drawn ink and measures where ink lies. CutOut backs a drawing with
 * paper, and Sticker does so at a fixed size; such a cut-out can be given to Developed,
 * WithoutColour or Recoloured, which return a new picture, or to PutSkin, which fits it into its
 * place in an atlas. InkAlong and InkWithin return shares from 0 to 1. Masks come from Nearness
 * and Flood, and cairo lays the layers over each other, so their order and the operator set on the
 * pen matter.
 */
#include "desktop/vision/darkroom.h"

#include <algorithm>
#include <array>
#include <random>

#include <cairo.h>

#include "desktop/table/ink.h"
#include "desktop/vision/body.h"
#include "desktop/vision/paper.h"

namespace desk::vision {
namespace {

constexpr int kStickerSide = 640, kStickerRim = 20; // A rim of 16 on a skin of 512.
constexpr int kRimStep = 12, kBroadestRim = 72;     // More, for a figure that is too thin for a face.
constexpr int kApart = 8; ///< To a place's edge, or a figure that is drawn small shows a speck of the one beside it.
constexpr int kGapShare = 12; ///< Of the picture: half the widest gap in an outline that counts as closed.
constexpr uint32_t kOpaque = 0xFF000000;
constexpr int kDarkestColour = 90; // Of the strongest channel; anything darker is a line.
constexpr int kBorderContrast = 90, kBorderReach = 2;
constexpr Rgb kNewColours[] = {0xFF7D62, 0x2FB6AC, 0xFFC23D, 0x8F82D8, 0x7CCB5E, 0xFFA98F, 0x82C5E8};
constexpr int kStepsAlongLine = 40;
constexpr float kLineLeeway = 0.03f; // Of the page's width.
constexpr float kAside = 0.07f;      // The same.
constexpr float kCovered = 0.9f;

struct Exposure
{
    Rgb atLamp, farFromLamp, inShadow;
    int paperShowing; ///< Through the crayon, at most; of 255.
    int blur;         ///< In pixels.
    float noise;      ///< Of 255.
};
// The rows follow the order of Light, so a new light needs its row at the same position. The first
// is for Clean and is never read, as Developed returns before that.
constexpr Exposure kExposures[] = {
    {},
    {0xFFF2DB, 0xD9CEBA, 0xFFFFFF, 60, 2, 2},
    {0xEBD2A8, 0xA49375, 0xBFBFBF, 90, 3, 5},
    {0xD9B882, 0x6C5C41, 0x8C8C8C, 130, 5, 9},
}; ///< By Light.

// Leaves out the top byte, so an opaque pixel can be compared with a plain Rgb. The sum runs from
// 0 to 765: 0xFF102030 against 0x112233 gives 1 + 2 + 3 = 6.
int Difference(uint32_t a, uint32_t b)
{
    int sum = 0;
    for (const int shift : {0, 8, 16})
        sum += std::abs(int(a >> shift & 255) - int(b >> shift & 255));
    return sum;
}

bool IsLine(uint32_t pixel)
{
    return pixel >= kOpaque && std::max({pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255}) < kDarkestColour;
}

/// What lies around the drawing, as 1. `barrier` is 255 where nothing gets through.
std::vector<uint8_t> Outside(const Picture& drawing, const std::vector<uint8_t>& barrier)
{
    const int width = drawing.width, height = drawing.height;
    return Flood(width, height, 0, 0, [&](int x, int y) {
        // The edge is always open, so the flood can start in the corner and get around a drawing
        // that touches the edge.
        const bool onEdge = x == 0 || y == 0 || x == width - 1 || y == height - 1;
        return onEdge || barrier[size_t(y) * width + x] < 255;
    });
}

/// The room inside an outline whose ends don't quite meet, 255 where it is.
std::vector<uint8_t> RoomInside(const Picture& drawing)
{
    // On a picture 640 wide this is 53, so ends up to about 106 pixels apart still count as
    // joined.
    const int gap = drawing.width / kGapShare;
    const auto nearInk = Nearness(drawing, gap, IsInked);
    const auto outside = Outside(drawing, nearInk);
    Picture middle(drawing.width, drawing.height);
    // Only the core of the room is left here, as the thickened ink has eaten into it from all
    // sides. Growing the core by the same gap gives that back; a room too narrow to have a core
    // yields nothing.
    for (size_t i = 0; i < nearInk.size(); ++i)
        middle.pixels[i] = nearInk[i] < 255 && !outside[i] ? kOpaque : 0;
    return Nearness(middle, gap, IsInked);
}

Picture Turned(const Picture& picture, int degrees)
{
    // The diagonal, rounded up to an even number, has room for the picture at any angle and a
    // whole pixel for its centre: 640 by 640 gives 906.
    const int side = int(std::ceil(Length(picture.Size()) / 2)) * 2;
    Picture turned(side, side);
    Pen pen(turned);
    cairo_translate(pen, side / 2, side / 2);
    cairo_rotate(pen, degrees * double(engine::kRadiansPerDegree));
    pen.Put(picture, picture.Whole(), Around({}, picture.Size()));
    return turned;
}

void Upholster(Picture& sticker, const Picture& texture)
{
    Picture cloth(sticker.width, sticker.height);
    Pen(cloth).Put(texture, texture.Whole(), sticker.InkBounds(sticker.Whole()));

    // Nearness to what is not inked gives a band along the inner side of the edge, so the rim
    // doesn't make the sticker larger.
    const auto onRim = Nearness(sticker, kStickerRim, [](uint32_t pixel) { return !IsInked(pixel); });
    Picture rim(sticker.width, sticker.height);
    std::ranges::transform(onRim, rim.pixels.begin(), Cream);
    for (uint32_t& pixel : sticker.pixels)
        pixel = Cream(pixel >> 24);

    Pen pen(sticker);
    // ATOP paints only where the sticker already is and keeps its soft edge. The rim comes last,
    // or the cloth would cover it.
    cairo_set_operator(pen, CAIRO_OPERATOR_ATOP);
    pen.Put(cloth, cloth.Whole(), sticker.Whole());
    pen.Put(rim, rim.Whole(), sticker.Whole());
}

/// The share of the way that has some.
float InkCloseTo(const Picture& ink, Vec2 a, Vec2 b)
{
    const Vec2 window = Vec2{2, 2} * kLineLeeway * ink.Size().x;
    int inked = 0;
    // Both ends count, which makes 41 samples. More than kCovered of them means at least 37, as 37
    // / 41 is 0.902.
    for (int step = 0; step <= kStepsAlongLine; ++step)
        inked += ink.InkBounds(Around(Lerp(a, b, float(step) / kStepsAlongLine), window)).Size().x > 0;
    return float(inked) / (kStepsAlongLine + 1);
}

} // namespace

Picture CutOut(const Picture& ink, const Rect& from, Vec2 size, const Rect& to, int rim)
{
    Picture drawing(int(size.x), int(size.y));
    Pen(drawing).Put(ink, from, to);

    auto paper = Nearness(drawing, rim, IsInked);
    // Paper reaches as far as the rim around the ink, or fills the room inside an outline that is
    // nearly closed.
    std::ranges::transform(paper, RoomInside(drawing), paper.begin(), [](auto a, auto b) { return std::max(a, b); });
    const auto outside = Outside(drawing, paper);
    Picture cutOut(drawing.width, drawing.height);
    // Outside, the mask's soft edge is kept; whatever the flood couldn't reach becomes full paper,
    // even where no ink is near.
    for (size_t i = 0; i < paper.size(); ++i)
        cutOut.pixels[i] = Cream(outside[i] ? paper[i] : 255);
    MakeOnePiece(cutOut);
    // The drawing goes on last, so that the paper added to join its pieces lies behind it.
    Pen(cutOut).Put(drawing, drawing.Whole(), cutOut.Whole());
    return cutOut;
}

Picture Sticker(const Picture& ink, const Rect& from)
{
    constexpr Vec2 kSize{kStickerSide, kStickerSide};
    // Leaves 23 pixels on each side, three more than the rim needs, so the drawing is fitted into
    // 594 by 594.
    constexpr float kMargin = 2 * (kStickerRim + 3);
    return CutOut(ink, from, kSize, Fitted(from.Size(), Around(kSize / 2, kSize - Vec2{kMargin, kMargin})),
                  kStickerRim);
}

Picture Developed(const Picture& cutOut, Light light)
{
    // Also keeps the row of zeros away from the remainder by paperShowing and from the grain,
    // which needs a spread above zero.
    if (light == Light::Clean)
        return cutOut;
    const auto& [atLamp, farFromLamp, inShadow, paperShowing, blur, noise] = kExposures[size_t(light)];
    // Starts from the same default seed each time, so the same cut-out in the same light gives the
    // same photo.
    std::mt19937 random;
    std::normal_distribution<float> grain(0, noise);

    Picture photo(cutOut.width, cutOut.height), specks(cutOut.width / 2, cutOut.height / 2);
    std::ranges::fill(photo.pixels, Cream(255));
    for (uint32_t& speck : specks.pixels)
        speck = Cream(random() % uint32_t(paperShowing));
    Pen pen(photo);
    pen.Put(cutOut, cutOut.Whole(), photo.Whole());
    pen.Put(specks, specks.Whole(), photo.Whole());

    // Takes over the gradient and destroys it. The comparison with `to` serves as the stop's
    // position: 0 for the first colour, 1 for the second.
    const auto shine = [&](cairo_pattern_t* gradient, Rgb from, Rgb to) {
        for (const Rgb colour : {from, to}) {
            const auto [r, g, b, a] = engine::Color::Hex(colour);
            cairo_pattern_add_color_stop_rgb(gradient, colour == to, r, g, b);
        }
        cairo_set_source(pen, gradient);
        cairo_paint(pen);
        cairo_pattern_destroy(gradient);
    };
    const double width = photo.width, height = photo.height;
    cairo_set_operator(pen, CAIRO_OPERATOR_MULTIPLY);
    shine(cairo_pattern_create_linear(0, 0, width, height), atLamp, farFromLamp);
    // The shadow sits in the lower right corner. At a height of 640 it is full up to 320 pixels
    // away and gone at 384. White leaves colours as they are when multiplied, so Good has no
    // shadow.
    shine(cairo_pattern_create_radial(width, height, height / 2, width, height, height * 0.6), inShadow, 0xFFFFFF);

    cairo_set_operator(pen, CAIRO_OPERATOR_OVER);
    // Shrinking and stretching back blurs. The grain is added after that, or it would be smoothed
    // away.
    const Picture small = photo.Shrunk(blur);
    pen.Put(small, small.Whole(), photo.Whole());
    for (uint32_t& pixel : photo.pixels)
        for (const int shift : {0, 8, 16}) {
            const float channel = float(pixel >> shift & 255) + grain(random);
            // Without the clamp, a channel above 255 would spill into its neighbour.
            pixel = (pixel & ~(255u << shift)) | uint32_t(std::clamp(channel, 0.f, 255.f)) << shift;
        }
    // Only the photo is cut out.
    cairo_set_operator(pen, CAIRO_OPERATOR_DEST_IN);
    pen.Put(cutOut, cutOut.Whole(), photo.Whole());
    return photo;
}

Picture WithoutColour(const Picture& cutOut)
{
    Picture lines = cutOut;
    for (int y = kBorderReach; y + kBorderReach < cutOut.height; ++y)
        for (int x = kBorderReach; x + kBorderReach < cutOut.width; ++x) {
            // Paper's cut edge is no border between colours, so both pixels must be opaque.
            // Between colours that meet at x = 9 and 10, the pixels 8 to 11 become a line. Reading
            // from cutOut and not from lines keeps pixels already changed out of the comparison.
            const auto differ = [](uint32_t a, uint32_t b) {
                return a >= kOpaque && b >= kOpaque && Difference(a, b) > kBorderContrast;
            };
            if (cutOut(x, y) >= kOpaque) {
                const bool isLine = IsLine(cutOut(x, y)) ||
                                    differ(cutOut(x - kBorderReach, y), cutOut(x + kBorderReach, y)) ||
                                    differ(cutOut(x, y - kBorderReach), cutOut(x, y + kBorderReach));
                lines(x, y) = kOpaque | (isLine ? kInk : kCream);
            }
        }
    return lines;
}

Picture Recoloured(const Picture& cutOut, int round)
{
    const auto isPaper = [](uint32_t pixel) {
        return pixel < kOpaque || Difference(pixel, kCream) < kBorderContrast / 2;
    };
    // Paper that can be reached from the corner is the rim and stays as it is. Blank paper shut in
    // by the drawing isn't reached, so it gets a colour below.
    const auto rim = Flood(cutOut.width, cutOut.height, 0, 0, [&](int x, int y) { return isPaper(cutOut(x, y)); });

    Picture result = cutOut;
    for (size_t i = 0; i < rim.size(); ++i) {
        uint32_t& pixel = result.pixels[i];
        if (rim[i] || pixel < kOpaque || IsLine(pixel))
            continue;
        // What was drawn with one crayon gets one new colour.
        const auto* crayon =
            std::ranges::min_element(kCrayonBox, {}, [&](const NamedColour& c) { return Difference(pixel, c.colour); });
        if (crayon->colour != kInk || isPaper(pixel)) {
            const size_t kind = isPaper(pixel) ? 0 : size_t(crayon - kCrayonBox);
            // Crayon 5 in round 4 gives 9 % 7 = 2, the third colour. Shut-in paper counts as
            // crayon 0. The round is made unsigned so that a negative one can't give a negative
            // index.
            pixel = kOpaque | kNewColours[(kind + unsigned(round)) % std::size(kNewColours)];
        }
    }
    return result;
}

void PutSkin(Picture& atlas, Picture sticker, const Picture* texture, const SkinOrder& order)
{
    if (texture)
        MakeSolid(sticker);
    if (texture && sticker.InkBounds(sticker.Whole()).Size().x > 0)
        Upholster(sticker, *texture);
    // Turned only after upholstering, so that the cloth turns with the figure.
    if (order.degrees % 360 != 0)
        sticker = Turned(sticker, order.degrees);

    Pen pen(atlas);
    // The clip holds for whatever this pen does below, so clearing and drawing leave the
    // neighbours in the atlas alone. A sticker without ink leaves its place cleared.
    cairo_rectangle(pen, order.place.min.x, order.place.min.y, order.place.Size().x, order.place.Size().y);
    cairo_clip(pen);
    cairo_set_operator(pen, CAIRO_OPERATOR_CLEAR);
    cairo_paint(pen);
    cairo_set_operator(pen, CAIRO_OPERATOR_OVER);

    const Rect shape = sticker.InkBounds(sticker.Whole());
    if (shape.Size().x == 0)
        return;
    const auto figureWithRim = [&](int rim) {
        // As large as the atlas, so that place and torso can be used on it unchanged.
        Picture figure(atlas.width, atlas.height);
        // The figure shrinks by what the rim will add: with a rim of 24 it keeps 32 pixels from
        // each edge, and 8 once widened.
        const Rect room = Around(order.place.Center(), order.place.Size() - Vec2{2, 2} * float(rim + kApart));
        Pen(figure).Put(sticker, shape, order.fills ? room : Fitted(shape.Size(), room, order.align));
        if (rim > 0)
            Widen(figure, rim);
        return figure;
    };
    Picture figure = figureWithRim(0);
    if (order.torso.Size().x > 0)
        for (int rim = kRimStep; rim <= kBroadestRim && !HasBody(figure, order.torso); rim += kRimStep)
            figure = figureWithRim(rim);
    pen.Put(figure, order.place, order.place);
}

float InkAlong(const Picture& ink, Vec2 a, Vec2 b)
{
    // At right angles to the way and 0.07 of the width long. The lower limit of 1 avoids a
    // division by zero when both ends coincide.
    const Vec2 way = b - a, aside = Vec2{-way.y, way.x} * (kAside * ink.Size().x / std::max(1.f, Length(way)));
    // At a figure's edge, one of them may lie outside the scribble.
    const auto covered = std::ranges::count_if(std::array{-2, -1, 1, 2}, [&](int side) {
        return InkCloseTo(ink, a + aside * float(side), b + aside * float(side)) > kCovered;
    });
    // Ink on three of the four parallels means that the area is scribbled over, so it doesn't
    // count as a line. A thin upright or level line doesn't trip this: the nearest parallel looks
    // only from 0.04 to 0.1 of the width away.
    return covered >= 3 ? 0 : InkCloseTo(ink, a, b);
}

float InkWithin(const Picture& ink, const std::vector<Polygon>& polygons)
{
    // All polygons are filled into one picture, so where they overlap a pixel counts once.
    Picture shapes(ink.width, ink.height);
    {
        Pen pen(shapes);
        for (const Polygon& polygon : polygons) {
            pen.Trace(polygon, ink.Size());
            cairo_fill(pen);
        }
    }
    int inside = 0, inked = 0;
    for (size_t i = 0; i < shapes.pixels.size(); ++i)
        if (IsInked(shapes.pixels[i])) {
            ++inside;
            inked += IsInked(ink.pixels[i]);
        }
    // With 300 of 400 pixels inked this is 0.75; polygons that cover no pixel give 0.
    return inside ? float(inked) / float(inside) : 0;
}

} // namespace desk::vision
