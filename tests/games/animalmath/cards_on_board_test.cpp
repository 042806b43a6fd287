/*
 * Checks when the board goes on believing in a card it no longer sees. Each case shows it bananas
 * at places 0 and 1 and a fish at 2, then a second view with a state of the hand, and compares the
 * row it remembers. In these cases a missing card is kept unless the hand has moved or the answer
 * is right.
 */
#include "games/animalmath/kit/cards_on_board.h"

#include <gmock/gmock.h>

namespace AnimalMath {
namespace {

using enum MathCardType;
using enum CardsOnBoard::Hand;

/// Places count from left to right, and do not touch.
MathCard CardAt(int place, MathCardType type)
{
    // Steps of 0.2 with cards 0.15 wide leave gaps of 0.05; RowOf divides by the same step.
    const float left = 0.2f * float(place);
    return {type, {left, 0.4f, left + 0.15f, 0.5f}};
}

std::string RowOf(const MathCards& cards)
{
    std::string text(5, '.');
    for (const MathCard& card : cards)
        text[size_t(std::lround(card.position[0] / 0.2f))] = Remembered(card).text[0];
    return text;
}

TEST(CardsOnBoard, AnArmHidesCardsButWhoTakesThemAwayTakesThemAway)
{
    const MathCards known{CardAt(0, BANANA), CardAt(1, BANANA), CardAt(2, FISH)},
        bananas{CardAt(0, BANANA), CardAt(1, BANANA)};
    // A fish seen elsewhere was pushed, and a cherry in its place replaced it; a cherry at place 3
    // explains nothing, so the fish at 2 is still believed in.
    const struct
    {
        const char* what;
        MathCards seen;
        CardsOnBoard::Hand hand;
        bool isRight;
        const char* lie;
    } cases[] = {
        {"hidden", bananas, Moving, false, "BBF.."},
        {"all hidden", {}, Moving, false, "BBF.."},
        {"overlooked", bananas, Still, false, "BBF.."},
        {"taken", bananas, HasMoved, false, "BB..."},
        {"taken, so that the answer is right", bananas, Moving, true, "BB..."},
        {"exchanged", {CardAt(0, BANANA), CardAt(1, BANANA), CardAt(2, CHERRY)}, Moving, false, "BBC.."},
        {"pushed", {CardAt(0, BANANA), CardAt(1, BANANA), CardAt(4, FISH)}, Moving, false, "BB..F"},
        {"one hidden, another laid", {CardAt(0, BANANA), CardAt(1, BANANA), CardAt(3, CHERRY)}, Moving, false, "BBFC."},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(it.what);
        CardsOnBoard board;
        board.Look(known, HasMoved, false);
        board.Look(it.seen, it.hand, it.isRight);
        EXPECT_EQ(RowOf(board.All()), it.lie);
        EXPECT_EQ(board.AreSomeHidden(), board.All().size() > it.seen.size());
        // Past the limit, the same view must be taken as it is.
        Clock::Advance(CardsOnBoard::kLongestHidden + 0.1);
        board.Look(it.seen, it.hand, it.isRight);
        EXPECT_EQ(RowOf(board.All()), RowOf(it.seen)) << "after a while";
    }
}

} // namespace
} // namespace AnimalMath
