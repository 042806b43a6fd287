#pragma once

#include "engine/input/touch_handler.h"

namespace engine {

/// The topmost object that takes a touch at this point of the world, or none.
Ref<Object> ObjectTouchedAt(Vec2 point);
/// The same with all that it covers there, topmost first.
std::vector<Ref<Object>> AllObjectsAt(Vec2 point);

/// The topmost object that takes touches all over the screen, or none. Looked for only when something has been shown,
/// hidden or destroyed, so that every frame may ask.
Ref<Object> ObjectOverWholeScreen();

/// The object's rectangle, grown to the tap areas of its handlers.
Rect TouchRect(const Object& object);

enum class Wish
{
    Presses,
    Drags
};

/// The handlers that get the presses, or the drags, of a touch on this object. They all sit on one object.
std::vector<Ref<TouchHandler>> HandlersFor(Ref<Object> touched, Wish wish);
/// The nearest object from this one upwards that has an enabled handler of any kind; without one, itself.
Ref<Object> ReceiverOfTouchesOn(Ref<Object> touched);

} // namespace engine
