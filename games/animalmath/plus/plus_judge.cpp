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
        const auto valueIn = [&](const PlusReading::Field& place) {
            if (mode == PlusGameMode::CountingCards && &place != &reading.sum)
                return card.type == MathCardType::DOT ? std::optional(1) : std::nullopt;
            return NumberOn(card.type);
        };
        if (!field) {
            Log::I("otherAreaCounts:不在区域");
            for (const auto& [region, reached] : {std::pair(&Commons::plusBoardRegionLeft, &reading.addends[0]),
                                                  {&Commons::plusBoardRegionRight, &reading.addends[1]},
                                                  {&Commons::plusBoardRegionBottom, &reading.sum}})
                reached->isReached |= valueIn(*reached) && AnimalMathSDKUtils::ReachesInto(card.position, *region);
            continue;
        }

        const std::optional<int> value = valueIn(*field);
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
