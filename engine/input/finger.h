#pragma once

#include "engine/scene/object.h"

#include <optional>

/// Works the screen by object, for scripts and tests, under a finger's own rules, except that no rest of the input
/// stops it: it knows what it means. Taps and drags are fed to the input as real touches: run frames until
/// Input::IsDrained().
namespace engine::Finger {

/// None when it was done; else the reason, such as "Canvas/Start is covered by Canvas/Dialog".
using Refusal = std::optional<std::string>;

/// How a finger taps. By default it presses in one frame, lifts in the next, and lies still.
struct Press
{
    float seconds = 0;
    Vec2 roll; ///< In canvas units.
};

/// Where the object can be reached nearest to its middle.
[[nodiscard]] Refusal Tap(Ref<Object> object, const Press& press = {});
/// Whatever lies there.
void TapAt(Vec2 pixel, const Press& press = {});

/// Drags by canvas units. The finger comes to rest before it lifts, unless it flicks.
[[nodiscard]] Refusal Drag(Ref<Object> object, Vec2 by, float seconds = 0.25f, bool flicks = false);

/// The same from pixel to pixel, whatever lies there.
void Swipe(Vec2 from, Vec2 to, float seconds, bool flicks);

/// Changes a widget inside the call. A toggle takes "on" or "off", a slider a number, an input field a text, a dropdown
/// an option's text, and a scroll view a position from 0 to 1 along its direction.
[[nodiscard]] Refusal SetValue(Ref<Object> object, std::string_view value);

/// Why Tap would refuse.
Refusal WhyNotTappable(Ref<Object> object);

/// Every widget that a tap would work now, in tree order.
std::vector<Ref<Object>> Tappables();

} // namespace engine::Finger
