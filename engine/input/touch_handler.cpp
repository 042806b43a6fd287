#include "engine/input/touch_handler.h"

#include <charconv>

namespace engine {

void TouchHandler::Enter(std::string_view)
{
    Fail("{} holds no value", object().Path());
}

float TouchHandler::EnteredNumber(std::string_view value, float least, float most) const
{
    float number = 0;
    const auto [end, error] = std::from_chars(value.begin(), value.end(), number);
    if (error != std::errc() || end != value.end() || !(number >= least && number <= most))
        Fail("{} takes a number from {} to {}, not \"{}\"", object().Path(), least, most, value);
    return number;
}

} // namespace engine
