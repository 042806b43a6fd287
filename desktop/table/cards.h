#pragma once

#include <optional>

#include "desktop/table/picture.h"

namespace desk {

/// The shape of what the camera sees. Places on the table run from 0 to 1 from its far left corner.
constexpr Vec2 kViewSize{720, 960};

enum class Deck
{
    Letters,
    Pinyin,
    Numbers,
    Math,   ///< Foods, digits and dots for the number and plus boards, in the order of MathCardType.
    Food,   ///< For the feeding board.
    Pieces, ///< Of the puzzles, in the order of the animals' ids.
};
enum class Board
{
    Number,
    Plus,
    Puzzle,
    Feeding
};

constexpr int kPiecesPerPuzzle = 4;
constexpr Rect kPuzzleFrame{{0.2f, 0.2f}, {0.8f, 0.65f}};

struct Card
{
    Deck deck;
    std::string face;
    Vec2 centre;
    int id = 0; ///< Given by the table.

    Rect Outline() const;
    /// Its place in Faces(deck).
    int Index() const;
    /// Where a puzzle piece belongs.
    Vec2 Home() const;
};

const std::vector<std::string>& Faces(Deck deck);

/// Where cards go on a board; on the plus board the two addends, then the sum.
std::vector<Rect> FieldsOf(Board board);

/// The cards side by side, edge to edge, in as many rows as `room` needs. Throws for a face that the deck lacks.
std::vector<Card> Arrange(Deck deck, const std::vector<std::string>& faces, const Rect& room);

} // namespace desk
