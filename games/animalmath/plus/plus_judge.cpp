#include "games/animalmath/plus/plus_judge.h"

#include "engine/base/names.h"
#include "foundation/log/log.h"

namespace AnimalMath {

PlusReading ReadPlusBoard(const MathCards& cards, PlusGameMode mode)
{
    PlusReading reading;
    const std::array fields = {std::pair(&Commons::plusBoardRegionLeft, &reading.addends[0]),
                               std::pair(&Commons::plusBoardRegionRight, &reading.addends[1]),
                               std::pair(&Commons::plusBoardRegionBottom, &reading.sum)};
    for (const MathCard& card : cards) {
        const auto place = std::ranges::find_if(
            fields, [&](const auto& each) { return AnimalMathSDKUtils::isPolynInRect(card.position, *each.first); });
        Log::I(LowerCase(MarshalHelper::NameOf(card.type)));
        const auto valueIn = [&](const PlusReading::Field& field) {
            if (mode == PlusGameMode::CountingCards && &field != &reading.sum)
                return card.type == MathCardType::DOT ? std::optional(1) : std::nullopt;
            return NumberOn(card.type);
        };
        if (place == fields.end()) {
            Log::I("otherAreaCounts:不在区域");
            for (const auto& [region, reached] : fields)
                reached->isReached |= valueIn(*reached) && AnimalMathSDKUtils::ReachesInto(card.position, *region);
            continue;
        }

        PlusReading::Field* const field = place->second;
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
