#include "games/animalmath/feed/feed_judge.h"

namespace AnimalMath {
namespace {

/// From a card in the field to one outside that makes a pair with it. Spare cards lie around the field.
constexpr float kFarthestPartner = 1.2f;

bool IsOnNumberBoard(const MathCard& card)
{
    return AnimalMathSDKUtils::isPolynInRect(card.position, Commons::numberBoardRegion);
}

int CountAskedFor(const Order& order, int food)
{
    const auto portion = std::ranges::find(order, food, &Portion::food);
    return portion == order.end() ? 0 : portion->count;
}

} // namespace

FilteredCards FilterCard(const MathCards& cards)
{
    FilteredCards filtered;
    for (const MathCard& card : cards) {
        if (IsOnNumberBoard(card))
            filtered.Add(card);
        if (card.type == MathCardType::DOT) // On the board twice, so that it never passes for a pair's number.
            filtered.invalidCardList.push_back(card);
    }
    return filtered;
}

FilteredCards FilterPairCards(const MathCards& cards)
{
    FilteredCards filtered = FilterCard(cards);
    const FilteredCards inField = filtered;
    if (inField.foods.size() == 1 && inField.invalidCardList.size() == 1 &&
        AnimalMathSDKUtils::isConnect(inField.foods.front().position, inField.invalidCardList.front().position))
        return filtered; // A pair that is joined there is the answer, whatever lies beside it.
    const MathCard* nearest = nullptr;
    float least = kFarthestPartner;
    for (const MathCard& card : cards) {
        if (IsOnNumberBoard(card) || card.type == MathCardType::DOT)
            continue;
        if (AnimalMathSDKUtils::ReachesInto(card.position, Commons::numberBoardRegion)) {
            filtered.Add(card);
            continue;
        }
        const bool isFood = FoodOn(card.type).has_value();
        if (!(isFood ? inField.foods : inField.invalidCardList).empty())
            continue;
        for (const MathCard& partner : isFood ? inField.invalidCardList : inField.foods) {
            const float distance = AnimalMathSDKUtils::Distance(card.position, partner.position);
            if (distance < least) {
                nearest = &card;
                least = distance;
            }
        }
    }
    if (nearest)
        filtered.Add(*nearest);
    return filtered;
}

std::vector<int> FoodsOnBoard(const MathCards& cards)
{
    std::vector<int> foods;
    for (const MathCard& card : FilterCard(cards).foods)
        foods.push_back(*FoodOn(card.type));
    return foods;
}

bool LiesBesideField(const MathCards& cards, int food)
{
    return std::ranges::any_of(
        cards, [&](const MathCard& card) { return FoodOn(card.type) == food && !IsOnNumberBoard(card); });
}

bool IsAskedFor(const MathCard& card, const Order& order, bool takesPairs)
{
    if (const std::optional<int> food = FoodOn(card.type))
        return CountAskedFor(order, *food) > 0;
    return takesPairs && !order.empty() && NumberOn(card.type) == order.front().count;
}

FeedReading ReadFoodCards(const MathCards& cards, const Order& order)
{
    if (!FilterCard(cards).invalidCardList.empty())
        return {.hasUnusableCards = true, .errorReason = {.wrongCard = true}};

    FeedReading reading{.plate = FoodsOnBoard(cards)};
    std::ranges::sort(reading.plate);
    const auto surplus = [&](Portion portion) {
        return std::ranges::count(reading.plate, portion.food) - portion.count;
    };
    const auto others = std::ranges::count_if(reading.plate, [&](int food) { return !CountAskedFor(order, food); });

    reading.errorReason = {.wrongCard = others > 0 && others<std::ssize(reading.plate), .wrongFood = others> 0};
    if (order.size() == 1) {
        reading.errorReason.tooFew = surplus(order[0]) < 0;
        reading.errorReason.tooMany = surplus(order[0]) > 0;
    } else if (std::ranges::any_of(order, surplus)) {
        reading.errorReason.wrongNumber = true;
    } else {
        reading.errorReason = {}; // What the animal wants is counted rightly, whatever lies beside it.
    }
    reading.isRight = reading.errorReason == ErrorReason();
    reading.errorReason.besideField = std::ranges::any_of(
        order, [&](const Portion& portion) { return surplus(portion) < 0 && LiesBesideField(cards, portion.food); });
    return reading;
}

FeedReading ReadCardPair(const MathCards& cards, Portion portion)
{
    const FilteredCards filtered = FilterPairCards(cards);
    const bool hasWrongCard = std::ranges::any_of(filtered.invalidCardList, [](const MathCard& card) {
        return card.type == MathCardType::DOT || card.type == MathCardType::ZERO; // No animal wants nothing.
    });
    if (hasWrongCard || filtered.foods.size() > 1 || filtered.invalidCardList.size() > 1)
        return {.hasUnusableCards = true, .errorReason = {.wrongCard = hasWrongCard, .tooMany = !hasWrongCard}};

    FeedReading reading;
    if (!filtered.foods.empty())
        reading.food = FoodOn(filtered.foods.front().type);
    if (!filtered.invalidCardList.empty())
        reading.number = NumberOn(filtered.invalidCardList.front().type);
    reading.isJoined =
        reading.food && reading.number &&
        AnimalMathSDKUtils::isConnect(filtered.foods.front().position, filtered.invalidCardList.front().position);
    if (!reading.isJoined)
        return reading;

    reading.plate.assign(*reading.number, *reading.food);
    reading.errorReason.wrongNumber = reading.number != portion.count;
    reading.errorReason.wrongFood = reading.number == portion.count && reading.food != portion.food;
    reading.isRight = reading.errorReason == ErrorReason();
    return reading;
}

std::vector<bool> GetShowHighFood(const std::vector<int>& plate, const Order& order, ErrorReason reason)
{
    std::vector<bool> marks;
    for (auto piece = plate.begin(); piece != plate.end(); ++piece) {
        const int asked = CountAskedFor(order, *piece);
        const bool isSurplus = std::count(plate.begin(), piece, *piece) >= asked;
        marks.push_back(reason.wrongFood ? asked == 0 : reason.tooMany && isSurplus);
    }
    return marks;
}

} // namespace AnimalMath
