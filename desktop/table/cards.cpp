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
constexpr Vec2 kCardSizes[] = {
    {0.12f, 0.12f}, {0.14f, 0.14f}, {0.17f, 0.17f}, {0.19f, 0.1425f}, {0.24f, 0.18f}, kPuzzleFrame.Size() / 2,
};
constexpr Vec2 kDotSize{0.1f, 0.075f}; // Nine fit into a field of the plus board.

} // namespace

const std::vector<std::string>& Faces(Deck deck)
{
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
    return Around(centre, face == "dot" ? kDotSize : kCardSizes[size_t(deck)]);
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
    const int piece = Index() % kPiecesPerPuzzle;
    return kPuzzleFrame.min + kPuzzleFrame.Size() * Vec2{piece % 2 ? 0.75f : 0.25f, piece / 2 ? 0.75f : 0.25f};
}

std::vector<Rect> FieldsOf(Board board)
{
    switch (board) {
    case Board::Number: return {{{0.2125f, 0.224f}, {0.7958f, 0.8312f}}};
    case Board::Plus:
        return {{{0.1195f, 0.2115f}, {0.4611f, 0.5854f}},
                {{0.5459f, 0.2115f}, {0.8958f, 0.5854f}},
                {{0.1487f, 0.7219f}, {0.85f, 0.9156f}}};
    case Board::Puzzle: return {kPuzzleFrame};
    case Board::Feeding: return {{{0.2f, 0.3f}, {0.8f, 0.75f}}};
    }
    return {};
}

std::vector<Card> Arrange(Deck deck, const std::vector<std::string>& faces, const Rect& room)
{
    std::vector<Card> cards;
    Vec2 cell;
    for (const std::string& face : faces) {
        const Card& card = cards.emplace_back(Card{deck, face});
        card.Index();
        cell = {std::max(cell.x, card.Outline().Size().x), std::max(cell.y, card.Outline().Size().y)};
    }
    if (cards.empty())
        return cards;

    const int count = int(cards.size()), columns = std::clamp(int(room.Size().x / cell.x), 1, count);
    const int rows = (count + columns - 1) / columns;
    const Vec2 first = room.Center() - cell * Vec2{float(columns - 1), float(rows - 1)} / 2;
    for (int i = 0; i < count; ++i)
        cards[i].centre = first + cell * Vec2{float(i % columns), float(i / columns)};
    return cards;
}

} // namespace desk
