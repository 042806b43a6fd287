#include "games/animalmath/plus/plus_judge.h"

namespace AnimalMath {

PlusReading ReadPlusBoard(const MathCards& cards, PlusGameMode mode)
{
    PlusReading reading;
    for (const MathCard& card : cards) {
        const auto liesIn = [&](const Commons::Region& region) {
            return AnimalMathSDKUtils::isPolynInRect(card.position, region);
        };
        PlusReading::Field* field = liesIn(Commons::plusBoardRegionLeft)     ? &reading.addends[0]
                                    : liesIn(Commons::plusBoardRegionRight)  ? &reading.addends[1]
                                    : liesIn(Commons::plusBoardRegionBottom) ? &reading.sum
                                                                             : nullptr;
        if (!field)
            continue;

        std::optional<int> value = NumberOn(card.type);
        if (mode == PlusGameMode::CountingCards && field != &reading.sum)
            value = card.type == MathCardType::DOT ? std::optional(1) : std::nullopt;
        reading.hasWrongKind |= !value;
        field->cards += 1;
        field->value += value.value_or(0);
    }
    return reading;
}

} // namespace AnimalMath
