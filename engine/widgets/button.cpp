/*
 * Gives a button that names an operation a click handler sending it upwards.
 */
#include "engine/widgets/button.h"

namespace engine {

COMPONENT(Button);
COMPONENT(ClickHandler);

void Button::OnBuilt()
{
    if (!sends.empty())
        onClick.Add({this, [this] { object().SendUpwards(sends); }});
}

} // namespace engine
