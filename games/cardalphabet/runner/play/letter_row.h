#pragma once

#include "games/kit/cards/judged_cards.h"

/// Rows of letter cards, as a child lays them: crooked, climbing, and going on below. All lengths are in cards, from
/// middle to middle.
namespace Zelto::CardAlphabet {

using Card = JudgedCards::Card;
using Cards = JudgedCards::Cards;

inline constexpr float kHalfCard = 0.5f, kMostOutOfLine = 0.85f;
inline constexpr float kMostOfOthersOutOfLine = 0.7f; ///< Of letters that nobody has laid to the row.
inline constexpr float kNextPlace = 1.7f;             ///< Nobody leaves out more between two letters who means one row.
inline constexpr float kFarthest = 2.5f;              ///< With room for the letter that is missing.

/// To the right, and down.
float Widths(const Card& card, const Card& other);
float Heights(const Card& card, const Card& other);
inline constexpr auto Distance = JudgedCards::DistanceOf;

bool LieLevel(const Card& card, const Card& other);
bool LieInLine(const Card& card, const Card& other);
bool LieNear(const Card& card, const Card& other); ///< In line, and one may be missing between them.
bool LieSideBySide(const Card& card, const Card& other);
bool LieInOneRow(const Card& card, const Card& other);
bool LieOverEachOther(const Card& card, const Card& other); ///< Only one of them can belong to a row.
bool StandsBetween(const Card& card, const Card& before, const Card& after);
bool LiesBelow(const Cards& row, const Card& card);

bool IsIn(const Cards& row, const Card& card);
size_t PlaceIn(const Cards& row, const Card& card);
Cards Among(Cards cards, const Cards& others);
/// Beside the nearest in its line, if there is room. What lies in no line goes on below.
void Insert(Cards& row, const Card& card);
/// The row with all letters of the word, in the word's order.
Cards Merged(Cards word, const Cards& row);

bool IsWhole(const Cards& row);
bool IsTooLong(const Cards& row);
/// As far as it begins the word that is asked for.
Cards RightOf(Cards row);
/// Whatever stands between or beside its letters.
bool HasWhole(const Cards& row);
/// All of them, if they are the word's letters and can be read so, however crooked the rows are and whatever gaps are
/// left.
Cards ReadAsWord(const Cards& cards);
/// All letters of the word, in another order.
bool HasExchanged(const Cards& row);
/// Each letter is where it belongs, with a hole for each that is missing before the last.
bool HasRoomForMissing(const Cards& row);
bool IsInItsPlace(const Cards& row, const Card& card);

} // namespace Zelto::CardAlphabet
