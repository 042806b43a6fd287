#include "games/animalmath/plus/plus_judge.h"

#include "engine/base/names.h"
#include "foundation/log/log.h"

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
        Log::I(LowerCase(MarshalHelper::NameOf(card.type)));
        if (!field) {
            Log::I("otherAreaCounts:不在区域");
            for (const auto& [region, reached] : {std::pair(&Commons::plusBoardRegionLeft, &reading.addends[0]),
                                                  {&Commons::plusBoardRegionRight, &reading.addends[1]},
                                                  {&Commons::plusBoardRegionBottom, &reading.sum}})
                reached->isReached |= AnimalMathSDKUtils::ReachesInto(card.position, *region);
            continue;
        }

        std::optional<int> value = NumberOn(card.type);
        if (mode == PlusGameMode::CountingCards && field != &reading.sum)
            value = card.type == MathCardType::DOT ? std::optional(1) : std::nullopt;
        if (!value) {
            reading.hasWrongKind = true;
            continue;
        }
        field->cards += 1;
        field->value += *value;
        field->numbers.push_back(*value);
        const char* area = field == &reading.sum ? "bottom" : field == &reading.addends[0] ? "left" : "right";
        Log::I("{}AreaCounts:{}", area, field->cards);
    }
    return reading;
}

} // namespace AnimalMath
