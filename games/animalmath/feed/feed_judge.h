#pragma once

#include "games/animalmath/kit/math_cards.h"
#include "games/animalmath/kit/order.h"

namespace AnimalMath {

/// What is wrong with an answer. The keeper names the first that holds.
struct ErrorReason
{
    bool oldCards = false;    ///< Of the last meal, beside this one's.
    bool wrongCard = false;   ///< Of a kind that doesn't belong here, or of another food beside what is asked for.
    bool besideField = false; ///< One that is missing lies where none counts.
    bool wrongFood = false, tooFew = false, tooMany = false, wrongNumber = false;

    bool operator==(const ErrorReason&) const = default;
};

/// What the cards on the number board say.
struct FeedReading
{
    bool hasUnusableCards = false; ///< Then nothing else was read but why.
    std::vector<int> plate;        ///< A food id for each piece. An answer can be fed unless this is empty.
    bool isRight = false;
    ErrorReason errorReason;

    // Of a pair.
    std::optional<int> food, number;
    bool isJoined = false;
};

struct FilteredCards
{
    void Add(const MathCard& card) { (FoodOn(card.type) ? foods : invalidCardList).push_back(card); }

    MathCards foods;           ///< On the board, in the order of the list.
    MathCards invalidCardList; ///< A counting card belongs to the other board: it is here wherever it lies.
};
FilteredCards FilterCard(const MathCards& cards);
/// The same where pairs are asked for: what reaches into the field counts too, and of what lies outside the card that
/// touches one in it.
FilteredCards FilterPairCards(const MathCards& cards);

/// The food ids of the food cards on the board, in the order of the list.
std::vector<int> FoodsOnBoard(const MathCards& cards);

/// The board counts only what has its middle in the light field.
bool LiesBesideField(const MathCards& cards, int food);

/// Whether the card can be part of a right answer.
bool IsAskedFor(const MathCard& card, const Order& order, bool takesPairs);

/// One card for each piece. An addition may have other foods beside those that it asks for.
FeedReading ReadFoodCards(const MathCards& cards, const Order& order);
/// One food card, joined to one number card.
FeedReading ReadCardPair(const MathCards& cards, Portion portion);

/// For each piece of a wrong answer, whether it is pointed out: the wrong foods, or else those that are too many.
std::vector<bool> GetShowHighFood(const std::vector<int>& plate, const Order& order, ErrorReason reason);

} // namespace AnimalMath
