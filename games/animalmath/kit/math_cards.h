#pragma once

#include <optional>

#include "games/animalmath/data/commons.h"
#include "games/animalmath/data/foods.h"
#include "games/kit/cards/card_memory.h"
#include "recognition/services/animal_math_service.h"

namespace AnimalMath {

using MathCard = AnimalMathService::MathCard;
using MathCards = std::vector<MathCard>;

/// The food id of a food card.
std::optional<int> FoodOn(MathCardType type);
/// 0 to 10, of a number card.
std::optional<int> NumberOn(MathCardType type);

/// As the memory keeps it.
Zelto::CardMemory::Card Remembered(const MathCard& card);
Zelto::CardMemory::Cards Remembered(const MathCards& cards);
/// With the food that lies under the number, or the other way round. They may have been put together that way.
MathCards WithPartnersBeneath(MathCards cards);
/// It lay there before the question.
bool IsOld(const MathCard& card);
MathCards WithoutOldCards(MathCards cards);

struct AnimalMathSDKUtils
{
    using Box = std::array<float, 4>;

    /// Whether the card's middle lies in the region, or on its border.
    static bool isPolynInRect(const Box& position, const Commons::Region& region);
    /// Whether more of the card than its edge lies in the region.
    static bool ReachesInto(const Box& position, const Commons::Region& region);
    /// Across or down, whichever is farther, between the middles and in cards.
    static float Distance(const Box& a, const Box& b);
    /// Whether two cards have been pushed together.
    static bool isConnect(const Box& a, const Box& b);
};

/// Now and then has the library keep a picture of the board: rarely of a right answer, and ever more likely of wrong
/// ones in a row, which may have been misread.
class PhotoSampler
{
public:
    void CollectPic(bool isRight);

private:
    int wrongCount = 0;
    std::int64_t lastCollectPicTime = 0;
};

enum class BoardTrouble
{
    None, ///< The failure is not about which board lies there.
    Missing,
    Wrong,
    Slipped ///< Only part of it can be seen.
};
/// Logs a failed reading in words, and tells what it says about the board.
BoardTrouble ReportFailure(ExceptionType type, ExceptionCode code, const std::string& message);

/// For the tear-down of a card reader.
void StopMathRecognition();

} // namespace AnimalMath
