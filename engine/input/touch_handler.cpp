/*
 * Holds the default Enter, which refuses every value, and the number check that overrides can
 * share.
 */
#include "engine/input/touch_handler.h"

#include "engine/base/parse_number.h"

namespace engine {

void TouchHandler::Enter(std::string_view)
{
    Fail("{} holds no value", object().Path());
}

float TouchHandler::EnteredNumber(std::string_view value, float least, float most) const
{
    const auto number = ParseNumber<float>(value);
    // Both bounds are allowed, and text that is no number fails with the same words.
    if (!number || *number < least || *number > most)
        Fail("{} takes a number from {} to {}, not \"{}\"", object().Path(), least, most, value);
    return *number;
}

} // namespace engine
