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
    // The rest are played on boards.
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
    int id = 0;      ///< Given by the table.
    float scale = 1; ///< Below 1 in a row that would else be too long for the camera's view.
    float slip = 0;  ///< By so much of its height a hand has laid it lower than it is meant.

    Rect Outline() const;
    float HeightOfSlip() const { return slip * Outline().Size().y; }
    /// Its place in Faces(deck).
    int Index() const;
    /// Where a puzzle piece belongs.
    Vec2 Home() const;
};

const std::vector<std::string>& Faces(Deck deck);

/// Where cards go on a board; on the plus board the two addends, then the sum.
std::vector<Rect> FieldsOf(Board board);

/// Among the faces of a row: leaves room, so that 3 and 4 are not read as 34.
constexpr std::string_view kGapFace = "_";

// These throw for a face that the deck lacks, and where the cards do not fit.

/// Edge to edge in one row, because cards are read from left to right.
std::vector<Card> ArrangeInRow(Deck deck, const std::vector<std::string>& faces, Vec2 middle);
/// Edge to edge, in as many rows as the field needs.
std::vector<Card> ArrangeInField(Deck deck, const std::vector<std::string>& faces, const Rect& field);

/// Adds a card that was only chosen, where it is most likely meant; a row may close up for it. `otherwise` asks for the
/// second most likely place: a number joins the one before it, and a dot goes into the plus board's right field.
void AddWhereMeant(std::vector<Card>& cards, Card card, std::optional<Board> board, bool otherwise);

} // namespace desk
