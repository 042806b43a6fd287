#pragma once

#include "engine/base/math.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class TouchPhase
{
    Began,
    Moved,
    Resting,
    Ended,
    Cancelled
};

struct Touch
{
    int id = 0;
    Vec2 position; ///< Pixels from the lower left corner of the screen.
    TouchPhase phase = TouchPhase::Began;
    Vec2 pressedAt = position;
    /// It has never left the place where it came down, however long it lasts.
    bool isTap = true;
    /// Where it lies still, but for a tremble, and since when.
    Vec2 restsAt = position;
    double restsSince = 0;
};

enum class Key
{
    Back,
    Digit0,
    Digit1,
    Digit2,
    Digit3,
    Digit4,
    Digit5,
    Digit6,
    Digit7,
    Digit8,
    Digit9,
    A,
    Q,
    W,
    Z,
    F1,
    Minus,
    Equals
};

} // namespace engine

/// Taken once a frame, so every step of a frame reads the same. The mouse is a finger, and a finger is the mouse.
namespace engine::Input {

/// None or one: of a whole hand only the finger that is meant. It is listed as Began in one frame and as Ended or
/// Cancelled in a later one, however short it is. A palm that was there first makes room for it, as if it had been
/// taken away, and so does any hand that has lain still for half a second.
const std::vector<Touch>& Touches();

/// A small child's finger rolls while it presses. Up to this many canvas units from where it came down, that is a tap:
/// the same length on the glass whether the tablet stands or lies.
float TapReach();

/// Whether a finger is on the screen. A hand that only rests there does not count.
bool IsTouched();
/// Whether a finger has come down in this frame.
bool HasTouchBegun();

bool WasMouseReleased();
bool WasKeyPressed(Key key);

/// What was typed for this frame, with '\b' for the backspace key and '\n' for the enter key.
const std::string& TypedText();

/// True while a widget waits for text: the window then brings up the keyboard.
bool WantsText();
void SetWantsText(bool wants);

/// For so many seconds a finger that comes down is not noticed. One that is down already goes on.
void Rest(double seconds);
void EndRest();

// For the window and for scripts. What they feed is taken in this order, from the next input phase on.

void PressPointer(Vec2 pixel, int id = 0);
/// Does nothing for a pointer that is not pressed.
void MovePointer(Vec2 pixel, int id = 0);
void ReleasePointer(Vec2 pixel, int id = 0);
/// Ends a touch without a click, as when the window loses it.
void CancelPointer(int id = 0);
void PressKey(Key key);
void TypeText(std::string_view text);
/// What is fed after this is taken a frame later than what was fed before.
void FeedFrameBreak();

/// Whether everything that was fed has been taken.
bool IsDrained();

} // namespace engine::Input
