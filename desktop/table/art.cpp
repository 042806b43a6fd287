/*
 * Builds pictures by putting SVG text together: small helpers return shapes as strings, the card,
 * piece and board functions join them from back to front, and Rendered turns the result into
 * pixels. Kept holds these pictures by key for as long as the program runs, while page prints have
 * a short list of their own and LinesOf remembers one page. Locks are taken in one order, LinesOf,
 * then the prints, then Kept, and new code must not reverse it.
 */
#include "desktop/table/art.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <stdexcept>

#include <cairo.h>
#include <fmt/core.h>

namespace desk {
namespace {

constexpr float kPixelsPerUnit = 1.5f; // A unit is one of kViewSize.
// In view units on each side. A piece needs more because its knob reaches 37.5 units out, three
// quarters of the curve's 50, and the shadow lies 6 lower still.
constexpr float kCardMargin = 10, kPieceMargin = 48;
constexpr size_t kPrintsKept = 6;
constexpr int kDarkestLine = 106,
              kPalestLine = 136; ///< The brightness up to which print covers paint, and from which it doesn't.

// The base fills a surface, the light tone its fields or highlights, and the shade whatever should
// look lower or further back.
struct Family
{
    Rgb light, base, shade;
};
constexpr Family kCoral{0xFFA98F, 0xFF7D62, 0xDB5547}, kTeal{0x7FE0D0, 0x2FB6AC, 0x1B8089},
    kViolet{0xD9D2F7, 0x8F82D8, 0x6A5BBB}, kLeaf{0xB9E58A, 0x7CCB5E, 0x46A05A}, kIce{0xF0FBFF, 0xBDE9F7, 0x82C5E8},
    kHoney{0xFFE08A, 0xFFC23D, 0xF09A23};

const std::map<std::string_view, std::string_view> kArtFiles = {
#include "table_art_files.inc"
};

// Foods that borrow the picture of another: the face meat is drawn from food-beef.
const std::map<std::string_view, std::string_view> kSameFood = {{"meat", "beef"}, {"nut", "peanut"}};
// Strokes in the frame of the letters, with the baseline at 0 and y growing downwards, so most
// signs are centred on -50. A stroke of no length, such as M0 -84 V-84, shows as a dot because of
// the round caps.
const std::map<char, std::string_view> kSigns = {
    {'+', "M-32 -50 H32 M0 -82 V-18"},
    {'-', "M-32 -50 H32"},
    {'*', "M-26 -76 L26 -24 M26 -76 L-26 -24"},
    {'/', "M-32 -50 H32 M0 -84 V-84 M0 -16 V-16"},
    {'_', "M-28 4 H28"},
    {'=', "M-32 -68 H32 M-32 -32 H32"},
};

// Makes the picture at the first call for a key and shares it afterwards. The maker runs under the
// lock, so it must not call Kept itself. If it throws, the entry stays null and the next call
// tries again. Nothing is dropped, so a key must name everything that changes the look.
PicturePtr Kept(const std::string& key, const std::function<Picture()>& make)
{
    static std::mutex mutex;
    static std::map<std::string, PicturePtr> kept;
    const std::scoped_lock lock(mutex);
    PicturePtr& picture = kept[key];
    if (!picture)
        picture = std::make_shared<const Picture>(make());
    return picture;
}

// The box is in the units of the shapes and may start below zero; anything outside it is cut off.
// A box of 44 by 100 becomes 66 by 150 pixels at the usual 1.5.
Picture Rendered(const Rect& box, std::string_view shapes, float pixelsPerUnit = kPixelsPerUnit)
{
    return Picture::FromSvg(
        fmt::format(
            R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="{0} {1} {2} {3}" width="{2}" height="{3}">{4}</svg>)",
            box.min.x, box.min.y, box.Size().x, box.Size().y, shapes),
        box.Size() * pixelsPerUnit);
}

// SVG limits the radius to half of each side, so callers may pass a larger one to get a circle or
// an oval.
std::string Pebble(const Rect& rect, float radius, Rgb colour, float opacity = 1)
{
    return fmt::format(R"(<rect x="{}" y="{}" width="{}" height="{}" rx="{}" fill="#{:06X}" fill-opacity="{}"/>)",
                       rect.min.x, rect.min.y, rect.Size().x, rect.Size().y, radius, colour, opacity);
}

/// An art file, squeezed from its own square of `side` units into `room`.
std::string Inset(std::string_view name, float side, const Rect& room)
{
    const Rect place = Fitted({side, side}, room);
    // One scale serves both axes, so the drawing is not distorted.
    return fmt::format(R"svg(<g transform="translate({} {}) scale({})">{}</g>)svg", place.min.x, place.min.y,
                       place.Size().x / side, kArtFiles.at(name));
}

/// Text on a baseline at 0, capitals 100 high, centred on x = 0.
struct Lettering
{
    std::string paths;
    float width = 0;

    // Sets the letters side by side, each drawn around its own middle. For "hi", h takes 88 and
    // stands at 44, i takes 58 and stands at 88 + 29 = 117, and the width becomes 146.
    explicit Lettering(std::string_view text)
    {
        for (size_t i = 0; i < text.size(); ++i) {
            // In UTF-8 this letter has two bytes. The second is skipped, and the letter is drawn
            // as a u with two dots above it.
            const bool umlaut = text.substr(i).starts_with("ü");
            const char letter = umlaut ? (++i, 'u') : text[i];
            const float advance = std::string_view("iIlj1").find(letter) != std::string_view::npos  ? 58
                                  : std::string_view("mwMW").find(letter) != std::string_view::npos ? 120
                                                                                                    : 88;
            paths += fmt::format(R"svg(<path transform="translate({})" d="{}{}"/>)svg", width + advance / 2,
                                 PathOf(letter), umlaut ? " M-20 -96 V-96 M20 -96 V-96" : "");
            width += advance;
        }
    }

    // The paths begin at 0, so half the scaled width is taken off to centre them. The stroke is
    // set inside the scaled group and grows with the letters.
    std::string At(Vec2 baseline, float scale, Rgb colour) const
    {
        return fmt::format(
            R"svg(<g transform="translate({} {}) scale({})" fill="none" stroke="#{:06X}" stroke-width="21" )svg"
            R"(stroke-linecap="round" stroke-linejoin="round">{}</g>)",
            baseline.x - width * scale / 2, baseline.y, scale, colour, paths);
    }

    // Returns a view into the table of signs or the letter sheet, without copying. A letter that
    // the sheet lacks gets an empty path but still takes up its width.
    static std::string_view PathOf(char letter)
    {
        if (kSigns.contains(letter))
            return kSigns.at(letter);
        const std::string_view sheet = kArtFiles.at("letters");
        const size_t glyph =
            sheet.find(fmt::format(R"(id="{}{}")", letter >= '0' && letter <= '9' ? "digit-" : "", letter));
        if (glyph == std::string_view::npos)
            return {};
        // The space before d keeps the search from stopping at the end of an id attribute; the 4
        // steps over the space, d, equals sign and quote. The id must come before the path data in
        // the sheet.
        const size_t start = sheet.find(R"( d=")", glyph) + 4;
        return sheet.substr(start, sheet.find('"', start) - start);
    }
};

// Draws the text twice, first in the shade a little lower and then in cream, so that it looks
// raised. The text must not be empty.
std::string Written(std::string_view text, const Rect& room, Family family)
{
    const Lettering lettering(text);
    const bool hasTails = text.front() >= 'a';
    // The tighter of width and height decides. For "1+2" in 300 by 120, the width of 234 would
    // allow 1.10 but the height only 0.75, which puts the baseline 36 units below the middle.
    // Small letters get more height and a higher baseline, for their tails.
    const float scale = std::min(room.Size().x * 0.86f / lettering.width, room.Size().y / (hasTails ? 185 : 160));
    const Vec2 baseline = room.Center() + Vec2{0, (hasTails ? 33 : 48) * scale};
    return lettering.At(baseline + Vec2{0, 6 * scale}, scale, family.shade) + lettering.At(baseline, scale, kCream);
}

// Lays up to ten dots in rows of five, each row centred by itself. Seven gives five above and two
// below, the two standing half a step left and right of the middle.
std::string CountingDots(int count, const Rect& room)
{
    std::string dots;
    const float step = room.Size().x / 5;
    for (int i = 0; i < count; ++i) {
        const int inRow = i < 5 ? std::min(count, 5) : count - 5;
        const Vec2 offset{float(i % 5) - float(inRow - 1) / 2, count > 5 ? float(i / 5) - 0.5f : 0};
        dots += Pebble(Around(room.Center() + offset * step, Vec2{step, step} * 0.8f), step, kHoney.shade);
    }
    return dots;
}

std::string CardShapes(const Card& card, Vec2 size)
{
    const float radius = card.face == "dot" ? size.x / 2 : size.x * 0.16f, rim = size.x * 0.07f;
    const auto face = [&](float lower) { return Around({0, lower}, size - Vec2{2, 6}); };
    // Shadow, edge and face are one shape at three heights. The shadow ends 4 units below the
    // card's outline, which kCardMargin must leave room for.
    std::string shapes =
        Pebble(face(7), radius, 0x231C4B, 0.3f) + Pebble(face(3), radius, 0xF3DFC1) + Pebble(face(-2), radius, kCream);
    Rect panel = Around({0, -2}, size - Vec2{2 + 2 * rim, 6 + 2 * rim});

    if (card.face == "dot")
        return shapes + Pebble(panel, radius, kHoney.base) + Pebble(Around({-10, -12}, {14, 12}), 7, kHoney.light);
    // A face with a food picture ends here, so only letters, numbers and signs go on to be
    // written.
    const std::string food =
        fmt::format("food-{}", kSameFood.contains(card.face) ? kSameFood.at(card.face) : card.face);
    if (kArtFiles.contains(food))
        return shapes + Pebble(panel, radius - rim, kIce.base) +
               Inset(food, 240, Around(panel.Center(), panel.Size() * 0.88f));

    // The Numbers deck lists 0 to 10 first and in order, so there the index is also the number of
    // dots; the signs come after them.
    const bool counts = card.deck == Deck::Numbers && card.Index() <= 10;
    const bool vowel = std::string_view("aeiouAEIOU").find(card.face[0]) != std::string_view::npos;
    // No game reads the numbers of both decks, so they look different.
    const Family family = card.deck == Deck::Pinyin       ? kLeaf
                          : card.deck == Deck::Math       ? kViolet
                          : card.deck == Deck::Letters    ? (vowel ? kCoral : kViolet)
                          : kSigns.contains(card.face[0]) ? kCoral
                                                          : kTeal;
    if (counts) {
        // The lowest part of the panel is kept for the dots. The panel is then shortened, so the
        // number is centred in what remains.
        const float split = panel.max.y - size.y * 0.24f;
        shapes += CountingDots(card.Index(), {{panel.min.x + 4, split + 4}, panel.max - Vec2{4, 0}});
        panel.max.y = split;
    }
    return shapes + Pebble(panel, radius - rim, family.base) + Written(card.face, panel, family);
}

/// A quarter of the animal's picture. Each inner edge has a knob, which points clockwise round the middle.
std::string PieceShapes(const Card& card, Vec2 size)
{
    const int piece = card.Index() % kPiecesPerPuzzle;
    // The middle of the whole puzzle, seen from the centre of this piece. For piece 0, at the top
    // left, it lies half a piece to the right and below.
    const Vec2 middle = size * Vec2{piece % 2 ? -0.5f : 0.5f, piece / 2 ? -0.5f : 0.5f};
    // Drawn for the top left piece and turned about the middle for the others, so each knob meets
    // the matching dent of its neighbour. It uses the width for both sides and therefore needs a
    // square piece. The tag is left open, so that each of its three uses can add its own ending.
    const std::string outline =
        fmt::format(R"svg(<path transform="translate({0} {1}) rotate({2})" d="M0 0 H-{3} C-{3} -50 -{4} -50 -{4} 0 )svg"
                    R"(H-{5} V-{5} H0 V-{4} C50 -{4} 50 -{3} 0 -{3} Z")",
                    middle.x, middle.y, std::array{0, 90, 270, 180}[piece], size.x / 2 - 26, size.x / 2 + 26, size.x);
    // The last character is the number of the piece: cub3 is cut from puzzle-cub.
    const std::string animal = "puzzle-" + card.face.substr(0, card.face.size() - 1);
    return fmt::format(R"svg(<clipPath id="piece">{0}/></clipPath><g transform="translate(0 6)">{0} fill="#231C4B" )svg"
                       R"svg(fill-opacity=".3"/></g><g clip-path="url(#piece)">{1}</g>)svg"
                       R"({0} fill="none" stroke="#FFF7E8" stroke-width="5" stroke-linejoin="round"/>)",
                       outline, Inset(animal, 400, Around(middle, size * 2)));
}

std::string BoardShapes(Board board)
{
    // The families stand in the order of the Board values, which index them.
    const Family family = std::array{kLeaf, kTeal, kViolet, kCoral}[size_t(board)];
    const Rect whole = Around(kViewSize / 2, kViewSize - Vec2{36, 44});
    const auto lowered = [](Rect rect, float by) { return Rect{rect.min + Vec2{0, by}, rect.max + Vec2{0, by}}; };
    std::string shapes = Pebble(lowered(whole, 14), 48, 0x231C4B, 0.25f) + Pebble(lowered(whole, 7), 48, family.shade) +
                         Pebble(whole, 48, family.base);
    for (const Rect& field : FieldsOf(board)) {
        // Fields are fractions of the view and become units here. Each is drawn 8 units larger on
        // every side than the area in which cards are placed.
        const Rect place = Around(field.Center() * kViewSize, field.Size() * kViewSize + Vec2{16, 16});
        const float radius = board == Board::Feeding ? place.Size().x / 2 : board == Board::Puzzle ? 12 : 36;
        // The shade lies above the field instead of below it, which makes the field look sunk into
        // the board.
        shapes += Pebble(lowered(place, -7), radius, family.shade) + Pebble(place, radius, family.light);
    }

    const auto header = [&](std::initializer_list<std::string_view> foods) {
        // Centres the row at 130 units a step: three foods stand at -130, 0 and 130 from the
        // middle.
        float x = kViewSize.x / 2 - 65 * float(foods.size() - 1);
        for (const std::string_view food : foods) // Nothing lies round them, or cards would be laid there.
            shapes += Inset(food, 240, Around({x, 108}, {84, 84})), x += 130;
    };
    switch (board) {
    case Board::Number: header({"food-carrot", "food-banana", "food-cherry"}); break;
    case Board::Feeding: header({"food-honey", "food-watermelon", "food-fish"}); break;
    case Board::Puzzle: shapes += Inset("icon-puzzle", 120, Around({360, 102}, {110, 110})); break;
    // The signs stand in the gaps between the fields that FieldsOf gives, so both must be changed
    // together.
    case Board::Plus:
        shapes += Written("1+2", Around({360, 108}, {300, 120}), family) +
                  Written("+", Around({362, 382}, {54, 90}), family) +
                  Written("=", Around({360, 624}, {110, 130}), family);
    }
    return shapes;
}

// The margin of both sides together, in view units. ArtOf(card) and ArtPlaceOf must both use it,
// or the picture would not lie over its card.
float MarginOf(const Card& card)
{
    return 2 * (card.deck == Deck::Pieces ? kPieceMargin : kCardMargin);
}

} // namespace

// The bare name is the key, while the other callers put a word and a space in front of theirs,
// which keeps the kinds apart. A name that is not in the table throws std::out_of_range.
PicturePtr ArtOf(std::string_view name)
{
    return Kept(std::string(name), [&] {
        const std::string_view svg = kArtFiles.at(name);
        const bool small = name.starts_with("icon-") || name.starts_with("food-");
        return Picture::FromSvg(svg, small            ? Vec2{96, 96}
                                     : name == "hand" ? Vec2{360, 360}
                                     : name == "wood" ? kViewSize / 2 // without details
                                                      : kViewSize);
    });
}

Rect ArtPlaceOf(const Card& card)
{
    return Around(card.centre,
                  card.Outline().Size() + Vec2{MarginOf(card) / kViewSize.x, MarginOf(card) / kViewSize.y});
}

PicturePtr ArtOf(const Card& card)
{
    // The deck belongs to the key because a face such as 1 occurs in two decks. The size comes
    // from a fresh card, so the scale of the one that happens to ask first does not matter.
    return Kept(fmt::format("card {} {}", int(card.deck), card.face), [&] {
        const Vec2 size = Card{card.deck, card.face}.Outline().Size() * kViewSize;
        return Rendered(Around({}, size + Vec2{MarginOf(card), MarginOf(card)}),
                        card.deck == Deck::Pieces ? PieceShapes(card, size) : CardShapes(card, size));
    });
}

PicturePtr ArtOf(Board board)
{
    return Kept(fmt::format("board {}", int(board)), [&] { return Rendered({{}, kViewSize}, BoardShapes(board), 1); });
}

// Looks for the same page at the same shrinking before decoding the print. A hit does not change
// the order, so the print that was made first is the first to go.
PicturePtr ArtOf(const PagePtr& page, int shrunk)
{
    static std::mutex mutex;
    static std::deque<std::pair<std::pair<PagePtr, int>, PicturePtr>> recent;
    const std::scoped_lock lock(mutex);
    for (const auto& [known, print] : recent)
        if (known == std::pair(page, shrunk))
            return print;

    PicturePtr print;
    try {
        Picture whole = Picture::FromBytes(page->print);
        print = std::make_shared<const Picture>(shrunk > 1 ? whole.Shrunk(shrunk) : std::move(whole));
    } catch (const std::runtime_error&) {
        // One small blank picture serves all damaged pages. It also enters the list, so the bytes
        // are not decoded again while the entry lasts.
        print = Kept("blank page", [] { return Rendered({{}, kPageSize}, Pebble({{}, kPageSize}, 0, kCream), 0.1f); });
    }
    // Making room first keeps the list at no more than kPrintsKept entries.
    if (recent.size() == kPrintsKept)
        recent.pop_front();
    return recent.emplace_back(std::pair(page, shrunk), print).second;
}

PicturePtr LinesOf(const PagePtr& page)
{
    static std::mutex mutex;
    static std::pair<PagePtr, PicturePtr> last;
    const std::scoped_lock lock(mutex);
    if (last.first == page)
        return last.second;
    // A copy, because the print itself is shared and must stay as it is.
    auto lines = std::make_shared<Picture>(*ArtOf(page));
    for (uint32_t& pixel : lines->pixels) {
        const auto channel = [&](int shift) { return int(pixel >> shift & 255); };
        // The colours are already multiplied by alpha, as cairo keeps them, so adding the missing
        // alpha gives the brightness over white paper. A fully transparent pixel comes to 255 and
        // counts as paper.
        const int seenThrough = 255 - channel(24);
        const int brightness = (3 * channel(16) + 6 * channel(8) + channel(0)) / 10 + seenThrough;
        // Fades between the two limits: brightness 106 gives 255, 121 gives 127, and 136 or more
        // gives 0.
        const int cover = std::clamp((kPalestLine - brightness) * 255 / (kPalestLine - kDarkestLine), 0, 255);
        // The colours shrink with the cover, which keeps them multiplied by the new alpha and
        // never above it.
        const auto part = [&](int shift) { return uint32_t(channel(shift) * cover / 255) << shift; };
        pixel = uint32_t(cover) << 24 | part(16) | part(8) | part(0);
    }
    last = {page, lines};
    return lines;
}

PicturePtr CrayonOf(Rgb colour)
{
    return Kept(fmt::format("crayon {}", colour), [&] {
        const std::string tip = fmt::format(R"(<path d="M-9 -22 L0 -42 L9 -22 Z" fill="#{0:06X}" stroke="#{0:06X}" )"
                                            R"(stroke-width="9" stroke-linejoin="round"/>)",
                                            colour);
        // Painted from back to front: the tip, the body over its foot, the paper band, and an oval
        // of the crayon's colour on the band.
        return Rendered(Around({}, {44, 100}), tip + Pebble({{-18, -22}, {18, 48}}, 8, colour) +
                                                   Pebble({{-18, -6}, {18, 32}}, 0, 0xF3DFC1) +
                                                   Pebble(Around({0, 13}, {18, 24}), 9, colour));
    });
}

PicturePtr LetteringOf(std::string_view text, Rgb colour)
{
    return Kept(fmt::format("text {} {}", colour, text), [&] {
        const Lettering lettering(text);
        // Capitals reach from -100 to 0, so a box of 200 around -50 leaves 50 units above for dots
        // and 50 below for tails. The 12 at each side hold half the stroke, 10.5.
        return Rendered(Around({0, -50}, {lettering.width + 24, 200}), lettering.At({}, 1, colour), 0.5f);
    });
}

} // namespace desk
