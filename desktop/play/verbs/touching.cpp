// What a finger and the keys do.

#include "desktop/host/thumb.h"
#include "desktop/play/player.h"
#include "desktop/play/verb.h"
#include "desktop/play/verbs/object_path.h"
#include "engine/base/failure.h"
#include "engine/base/random.h"
#include "engine/device/screen.h"
#include "engine/input/finger.h"
#include "engine/input/input.h"
#include "engine/widgets/toggle.h"

namespace desk {
namespace {

using namespace engine;

// For drags and swipes that name no time with "in".
constexpr double kDragSeconds = 0.25;

constexpr float kShortestPress = 0.1f, kLongestPress = 0.6f;
constexpr float kFarthestRoll = 0.9f; // Of what is still a tap.

/// Draws how a small child taps; without it the taps are a mouse's.
std::optional<RandomStream> sSmallFingers;

// The length is scaled to the present frame rate: at half the usual rate a drawn 0.4 s is handed
// over as 0.2.
Finger::Press NextPress()
{
    if (!sSmallFingers)
        return {};
    // The finger counts frames of the usual length.
    const float seconds = sSmallFingers->Between(kShortestPress, kLongestPress) *
                          float(kSteppedFrameSeconds / Player::Get().frameSeconds);
    // Length, angle and distance are drawn in this order for each tap, so the same seed gives the
    // same taps. A draw added between them would change all that follow.
    const float angle = sSmallFingers->Between(0, 360) * kRadiansPerDegree;
    return {seconds,
            Vec2{std::cos(angle), std::sin(angle)} * sSmallFingers->Between(0, kFarthestRoll * Input::TapReach())};
}

/// Fails with the finger's refusal, or plays on until the app has taken what it did.
void CarryOut(const Finger::Refusal& refusal = {})
{
    if (refusal)
        throw Failure(*refusal);
    // Frames pass until the input is used up, so the next line of the playthrough finds the app
    // after the touch and not in the middle of it.
    while (!Input::IsDrained())
        PassFrames();
}

Vec2 TakePair(Words& words)
{
    // Braces fix the order of reading, X before Y; as arguments of an ordinary call the two might
    // be swapped.
    return {float(words.Number()), float(words.Number())};
}

Vec2 TakePixel(Words& words)
{
    // Turns shares of the screen into pixels: 0.5 of a width of 1280 is 640.
    return TakePair(words) * Vec2{float(Screen().width), float(Screen().height)};
}

void TapPlace(Words& words)
{
    Finger::TapAt(TakePixel(words), NextPress());
    CarryOut();
}

void RestThumb(Words& words)
{
    if (words.Take("away"))
        TheThumb().TakeAway();
    else
        TheThumb().Lay(TakePixel(words));
}

void SwipeScreen(Words& words)
{
    const Vec2 from = TakePixel(words);
    words.OneOf({"to"});
    const Vec2 to = TakePixel(words);
    // The last argument makes it a flick, which lifts while it still moves.
    Finger::Swipe(from, to, float(words.Take("in") ? words.Number() : kDragSeconds), true);
    CarryOut();
}

void DragObject(Words& words, bool flicks)
{
    const Ref<Object> object = TakeObject(words);
    words.OneOf({"by"});
    const Vec2 by = TakePair(words);
    // The reading of the time sits inside the call, which works because no other argument reads
    // words. A refusal goes on to CarryOut and fails there.
    CarryOut(Finger::Drag(object, by, float(words.Take("in") ? words.Number() : kDragSeconds), flicks));
}

void TypeInto(Words& words)
{
    // The tap has to be carried out first, since only after it can the app be asked whether it
    // wants text.
    CarryOut(Finger::Tap(TakeObject(words), NextPress()));
    if (!Input::WantsText())
        Fail("It takes no text");
    // Typed only once the field is known to take it; the frames after it let the app receive the
    // text before the next line.
    Input::TypeText(words.Text());
    CarryOut();
}

void SetWidget(Words& words)
{
    const Ref<Object> object = TakeObject(words);
    const std::string value = words.Text();
    const Ref<Toggle> toggle = object ? object->Find<Toggle>() : nullptr;
    // Only a toggle that stands the other way is tapped: one that is on, given "off". If it
    // already has the value, or the value is neither word, it goes to SetValue like any other
    // widget.
    if (toggle && value == (toggle->IsOn() ? "off" : "on"))
        CarryOut(Finger::Tap(object, NextPress()));
    else
        CarryOut(Finger::SetValue(object, value));
}

// Backspace, text and enter go in as typed characters, and the other names as keys. The position
// of a name in the list is turned into a Key, so a new key needs the same position in both.
void PressNamedKey(Words& words)
{
    if (words.Take("backspace"))
        Input::TypeText("\b");
    else if (words.Take("text"))
        Input::TypeText(words.Text());
    else if (words.Take("enter"))
        Input::TypeText("\n");
    else // in the order of Key
        Input::PressKey(Key(words.OneOf(
            {"back", "0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "A", "Q", "W", "Z", "F1", "-", "="})));
    CarryOut();
}

const Verb kTap{"tap", "OBJECT", "presses and lifts; fails where a finger could not", Verb::Move,
                [](Words& words) { CarryOut(Finger::Tap(TakeObject(words), NextPress())); }};

const Verb kTapAt{"tap at", "X Y",
                  "taps whatever lies there; 0 0 is the screen's lower left corner, 1 1 the upper right", Verb::Move,
                  TapPlace};

// The stream takes its start from the random bits of this moment, so a "seed" line has to come
// before it to matter. Saying it again starts a new stream.
const Verb kSmallFingers{"small fingers", "",
                         "from here on every tap presses for 0.1 to 0.6 s and rolls a little, by the seed",
                         Verb::Lasting, [](Words&) { sSmallFingers.emplace(RandomBits()); }};

const Verb kThumb{"thumb", "X Y | away",
                  "a hand that holds the tablet rests on its screen, or slides there; places as for \"tap at\"",
                  Verb::Lasting, RestThumb};

// Shares its function with "flick"; only the flag differs, and false lets the finger rest before
// it lifts.
const Verb kDrag{"drag", "OBJECT by X Y [in SECONDS]", "in canvas units, y upwards; rests before it lifts", Verb::Move,
                 [](Words& words) { DragObject(words, false); }};

const Verb kFlick{"flick", "OBJECT by X Y [in SECONDS]", "a drag that lifts while it moves", Verb::Move,
                  [](Words& words) { DragObject(words, true); }};

const Verb kSwipe{"swipe", "X Y to X Y [in SECONDS]", "a flick over whatever lies there; places as for \"tap at\"",
                  Verb::Move, SwipeScreen};

const Verb kType{"type", "OBJECT TEXT", "taps an input field and types, after what it holds", Verb::Move, TypeInto};

const Verb kSet{"set", "OBJECT VALUE", "toggle on|off, slider, input field, dropdown option, scroll position 0 to 1",
                Verb::Move, SetWidget};

const Verb kKey{"key", "back|backspace|enter|0..9|A|Q|W|Z|F1 | text TEXT",
                "presses a key, or types wherever the keyboard is", Verb::Move, PressNamedKey};

} // namespace
} // namespace desk
