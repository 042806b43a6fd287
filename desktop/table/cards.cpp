/*
 * Knows the faces and sizes of the decks and decides where cards lie, with places and sizes given
 * as fractions of the view. ArrangeInRow and ArrangeInField lay out a whole set at once, while
 * AddWhereMeant finds a place for one more card among those present. Card::Index doubles as the
 * check that a face exists. A request that cannot be met throws std::runtime_error with a message
 * for the user.
 */
#include "desktop/table/cards.h"

#include <algorithm>
#include <iterator>
#include <sstream>
#include <stdexcept>

namespace desk {
namespace {

// By deck.
constexpr const char* kFaces[] = {
    "a b c d e f g h i j k l m n o p q r s t u v w x y z A B C D E F G H I J K L M N O P Q R S T U V W X Y Z",
    "b p m f d t n l g k h j q x zh ch sh r z c s y w a o e i u ü ai ei ui ao ou iu ie üe er an en in un ün ang eng "
    "ing ong ia zhi chi shi ri zi ci si yi wu yu ye yue yuan yin yun ying",
    "0 1 2 3 4 5 6 7 8 9 10 + - * / =",
    "beef carrot egg fish grass chicken locust banana peanut cauliflower leaf cherry 10 1 2 3 4 5 6 7 8 9 dot 0",
    "honey fish grass watermelon berry meat bamboo twigs nut",
    "cub1 cub2 cub3 cub4 bear1 bear2 bear3 bear4 calf1 calf2 calf3 calf4 elephant1 elephant2 elephant3 elephant4",
};
// In the order of the decks, like kFaces. A piece takes a quarter of the puzzle's frame.
constexpr Vec2 kCardSizes[] = {
    {0.12f, 0.12f}, {0.14f, 0.14f}, {0.17f, 0.17f}, {0.19f, 0.1425f}, {0.24f, 0.18f}, kPuzzleFrame.Size() / 2,
};
constexpr Vec2 kDotSize{0.1f, 0.075f}; // Twelve fit into a field of the plus board.

constexpr Rect kRowPlace{{0.02f, 0.42f}, {0.98f, 0.58f}};
constexpr float kGapInRow = 0.3f; ///< Of a card's width.
// FitRow refuses to make cards smaller than this.
constexpr float kSmallestScale = 0.55f;
constexpr float kRounding = 1e-4f;

bool IsMathDigit(const Card& card)
{
    // The cast matters because std::isdigit is undefined for negative values, which a plain char
    // can have.
    return card.deck == Deck::Math && std::isdigit((unsigned char)card.face[0]);
}

// Compares centres: two cards may lie as close as 95% of the distance at which they touch, so
// neighbours edge to edge pass despite rounding. Cards 0.12 wide need 0.114 between their centres.
bool CoversNone(const Card& card, std::span<const Card> others)
{
    return std::ranges::none_of(others, [&](const Card& other) {
        return Around(other.centre, (card.Outline().Size() + other.Outline().Size()) * 0.95f).Contains(card.centre);
    });
}

/// Of a row from left to right, with its gaps.
float WidthOf(std::span<const Card> row)
{
    // The row must be sorted from left to right and must not be empty.
    return row.back().Outline().max.x - row.front().Outline().min.x;
}

/// Shifts the row's middle to x, and makes all of it as much smaller as the view needs.
void FitRow(std::span<Card> row, float x)
{
    const float width = WidthOf(row), middle = row.front().Outline().min.x + width / 2;
    // Only ever shrinks. A row 1.2 wide gets 0.96 / 1.2 = 0.8, and a card 0.3 from the middle ends
    // up 0.24 from it. Scales multiply over repeated calls, so the limit below holds for the
    // total.
    const float factor = std::min(1.f, kRowPlace.Size().x / width);
    for (Card& card : row) {
        card.centre.x = x + (card.centre.x - middle) * factor;
        card.scale *= factor;
        if (card.scale < kSmallestScale)
            throw std::runtime_error("So many cards do not fit into a row");
    }
}

/// Into the first hole that a card has left, or else at the end.
void AddToRow(std::vector<Card>& cards, Card card, bool leavesGap)
{
    // Moves the cards that lie elsewhere to the front, so the row is the tail of the vector. The
    // insertion and the last(length) below rely on that.
    const auto row = std::ranges::stable_partition(cards, [](const Card& other) {
        return std::abs(other.centre.y - kRowPlace.Center().y) > other.Outline().Size().y;
    });
    std::ranges::sort(row, {}, [](const Card& other) { return other.centre.x; });
    card.scale = row.empty() ? 1 : row.back().scale;
    const float width = card.Outline().Size().x, gap = leavesGap ? kGapInRow * width : 0;

    card.centre = {kRowPlace.min.x + width / 2, kRowPlace.Center().y};
    // The left end counts as a hole only if the row begins about one card after it; a row that
    // starts further in keeps its start.
    const bool firstIsMissing = !row.empty() && row.front().centre.x < card.centre.x + 1.5f * width;
    auto next = row.begin();
    // A Numbers card without a gap joins the last card, so the gaps left earlier are not searched
    // for holes.
    if (card.deck == Deck::Numbers && !leavesGap && !row.empty())
        next = row.end() - 1;
    // Tries the place to the right of each card in turn. The step comes before the test, so next
    // already points past the left neighbour, where the insertion keeps the order. Without a hole,
    // the place after the last card remains. An empty row skips the loop and uses the left end.
    for (bool fits = firstIsMissing && next == row.begin() && CoversNone(card, cards); !fits && next != row.end();
         ++next) {
        card.centre = {next->Outline().max.x + gap + width / 2, next->centre.y};
        fits = CoversNone(card, cards);
    }

    // Taken before the insertion, which makes the iterators of the row invalid.
    const size_t length = row.size() + 1;
    cards.insert(next, card);
    const std::span<Card> longer = std::span(cards).last(length);
    if (longer.back().Outline().max.x > kRowPlace.max.x + kRounding)
        FitRow(longer, kRowPlace.Center().x);
}

/// Each field of the plus board takes one number. The addends may be counted out in dots instead.
Rect FieldFor(const Card& card, std::span<const Card> cards, Board board, bool otherwise)
{
    const std::vector<Rect> fields = FieldsOf(board);
    // Everything but a number on the plus board goes to the first field, or to the second one
    // there if otherwise is set.
    if (board != Board::Plus || !IsMathDigit(card))
        return fields[board == Board::Plus && otherwise];
    const bool countsDots = std::ranges::count(cards, "dot", &Card::face) > 0;
    // Once dots are on the table they stand for both addends, so a number can only go to the third
    // field, the sum.
    for (const Rect& field : std::span(fields).subspan(countsDots ? 2 : 0))
        if (std::ranges::none_of(cards, [&](const Card& other) { return field.Contains(other.centre); }))
            return field;
    throw std::runtime_error("There is no empty field for it. A right click takes a card off");
}

// Collects places in order of preference and returns the first that is free: beside a card of the
// other kind, number or thing, then the middle for a number, then the cells of a centred grid. The
// card is a copy, so its centre can be tried out.
Vec2 FreePlaceIn(const Rect& field, Card card, std::span<const Card> cards)
{
    const Vec2 size = card.Outline().Size();
    std::vector<Vec2> places;
    for (const Card& other : cards)
        if (field.Contains(other.centre) && IsMathDigit(card) != IsMathDigit(other)) // a number counts what it touches
            for (const Vec2 side : {Vec2{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
                places.push_back(other.centre + size * side);
    if (IsMathDigit(card))
        places.push_back(field.Center());
    // Whole cards only. The field of the number board, 0.5833 by 0.6072, gives 3 columns and 4
    // rows for cards of 0.19 by 0.1425.
    const int columns = int(field.Size().x / size.x), rows = int(field.Size().y / size.y);
    const Vec2 first = field.Center() - size * Vec2{float(columns - 1), float(rows - 1)} / 2;
    for (int i = 0; i < columns * rows; ++i)
        places.push_back(first + size * Vec2{float(i % columns), float(i / columns)});

    // The centre is set before the test because CoversNone reads it. A card may stand out of the
    // field by a twentieth of its size at each edge.
    for (const Vec2 place : places)
        if (card.centre = place;
            Around(field.Center(), field.Size() - size * 0.9f).Contains(place) && CoversNone(card, cards))
            return place;
    throw std::runtime_error("This field is full. A right click takes a card off");
}

} // namespace

const std::vector<std::string>& Faces(Deck deck)
{
    // Split at the spaces once, at the first call; the reference returned stays valid as long as
    // the program runs.
    static const auto decks = [] {
        std::vector<std::vector<std::string>> all;
        for (const char* faces : kFaces) {
            std::istringstream words(faces);
            all.emplace_back(std::istream_iterator<std::string>(words), std::istream_iterator<std::string>());
        }
        return all;
    }();
    return decks[size_t(deck)];
}

Rect Card::Outline() const
{
    return Around(centre, (face == "dot" ? kDotSize : kCardSizes[size_t(deck)]) * scale);
}

int Card::Index() const
{
    const auto& faces = Faces(deck);
    const auto found = std::ranges::find(faces, face);
    if (found == faces.end())
        throw std::runtime_error("This deck has no card \"" + face + "\", only: " + kFaces[size_t(deck)]);
    return int(found - faces.begin());
}

Vec2 Card::Home() const
{
    // The pieces of a puzzle follow one another in the list, left to right and top to bottom.
    // bear3 has index 6, so it is piece 2 and belongs at the lower left.
    const int piece = Index() % kPiecesPerPuzzle;
    return kPuzzleFrame.min + kPuzzleFrame.Size() * Vec2{piece % 2 ? 0.75f : 0.25f, piece / 2 ? 0.75f : 0.25f};
}

std::vector<Rect> FieldsOf(Board board)
{
    switch (board) {
    case Board::Number: return {{{0.2125f, 0.224f}, {0.7958f, 0.8312f}}};
    // The two addends and then the sum; FieldFor relies on this order.
    case Board::Plus:
        return {{{0.1195f, 0.2115f}, {0.4611f, 0.5854f}},
                {{0.5459f, 0.2115f}, {0.8958f, 0.5854f}},
                {{0.1487f, 0.7219f}, {0.85f, 0.9156f}}};
    case Board::Puzzle: return {kPuzzleFrame};
    case Board::Feeding: return {{{0.2f, 0.3f}, {0.8f, 0.75f}}};
    }
    return {};
}

std::vector<Card> ArrangeInRow(Deck deck, const std::vector<std::string>& faces, Vec2 middle)
{
    std::vector<Card> row;
    float x = 0;
    for (const std::string& face : faces) {
        Card card{deck, face};
        // A gap takes up 0.3 of a card and adds none. With cards 0.17 wide, 1, gap, 2 puts the
        // centres at 0.085 and 0.306, before FitRow moves them to the middle asked for.
        const float width = card.Outline().Size().x * (face == kGapFace ? kGapInRow : 1);
        card.centre = {x + width / 2, middle.y};
        x += width;
        // Index is called only for its check, which throws for an unknown face.
        if (face != kGapFace)
            row.emplace_back(card).Index();
    }
    if (row.empty())
        return row;
    FitRow(row, middle.x);
    // Tests the centres, so an outer card may reach past the edge by up to half its width.
    if (row.front().centre.x < 0 || row.back().centre.x > 1)
        throw std::runtime_error("There the row reaches beyond the camera's view");
    return row;
}

std::vector<Card> ArrangeInField(Deck deck, const std::vector<std::string>& faces, const Rect& field)
{
    std::vector<Card> cards;
    Vec2 cell;
    for (const std::string& face : faces) {
        const Card& card = cards.emplace_back(Card{deck, face});
        card.Index();
        // The largest width and height of all the cards, so that one grid suits mixed sizes, such
        // as dots among foods.
        cell = {std::max(cell.x, card.Outline().Size().x), std::max(cell.y, card.Outline().Size().y)};
    }
    if (cards.empty())
        return cards;

    // Never more columns than cards, so that a few cards are centred too. Five cards 0.19 wide in
    // a field 0.5833 wide get 3 columns and 2 rows.
    const int count = int(cards.size()), columns = std::clamp(int(field.Size().x / cell.x + kRounding), 1, count);
    const int rows = (count + columns - 1) / columns;
    if (float(rows) * cell.y > field.Size().y + kRounding)
        throw std::runtime_error("So many cards do not fit into this field");
    const Vec2 first = field.Center() - cell * Vec2{float(columns - 1), float(rows - 1)} / 2;
    for (int i = 0; i < count; ++i)
        cards[i].centre = first + cell * Vec2{float(i % columns), float(i / columns)};
    return cards;
}

// A piece goes to its own quarter even if something lies there. Cards from the Math deck on go
// into a field when there is a board, which relies on the order of the decks, and the rest join
// the row.
void AddWhereMeant(std::vector<Card>& cards, Card card, std::optional<Board> board, bool otherwise)
{
    if (card.deck == Deck::Pieces)
        card.centre = card.Home();
    else if (board && card.deck >= Deck::Math)
        card.centre = FreePlaceIn(FieldFor(card, cards, *board, otherwise), card, cards);
    else
        return AddToRow(cards, card, card.deck == Deck::Numbers && !otherwise);
    cards.push_back(card);
}

} // namespace desk
