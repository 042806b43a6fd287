/*
 * Turns requests about objects into pointer input. AimAt() looks for a pixel where the hit test
 * gives the touch to the wanted object, or finds the reason why there is none; Tap() and Drag()
 * then feed the input from that pixel through Swipe(). SetValue() makes the same check but hands
 * the value straight to the widget. A refused request feeds no input.
 */
#include "engine/input/finger.h"

#include "engine/device/screen.h"
#include "engine/input/hit_test.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/time/frame.h"
#include "engine/ui/graphic.h"

namespace engine::Finger {
namespace {

/// Where a rectangle is tried, as fractions of its width and of its height: from the middle outwards.
constexpr float kTrials[] = {.5f, .35f, .65f, .2f, .8f, .1f, .9f, .02f, .98f};
constexpr int kFramesOfRest = 6;

/// Where to touch, or why there is no such place.
struct Aim
{
    Vec2 pixel;
    // Empty when the pixel can be used; otherwise the pixel means nothing.
    Refusal refusal;
};

Aim Refuse(const Object& object, std::string_view reason)
{
    return {{}, fmt::format("{} {}", object.Path(), reason)};
}

bool LiesIn(Ref<Object> object, const Ref<Object>& tree)
{
    // The tree's own root counts as inside, and a null object lies in no tree.
    while (object && object != tree)
        object = object->Parent();
    return bool(object);
}

/// The part of the screen, in pixels, that the object's touch rectangle reaches into.
std::optional<Rect> BoxOnScreen(const Object& object)
{
    const Rect rect = TouchRect(object);
    const Vec2 screen{float(Screen().width), float(Screen().height)};
    // Starts inside out, so that the first corner sets both ends.
    Rect box{screen, {}};
    for (const Vec2 corner : {rect.min, rect.max, Vec2{rect.min.x, rect.max.y}, Vec2{rect.max.x, rect.min.y}}) {
        const Vec2 pixel = WorldToScreen(object.ToWorld() * corner);
        // Corners are clamped one by one: on a screen 800 wide, 700 to 900 becomes 700 to 800,
        // while 900 to 1000 collapses to 800 to 800 and counts as off the screen. For a turned
        // object the box also encloses points outside it, which is why AimAt() tests each point
        // that it tries.
        const Vec2 inside{std::clamp(pixel.x, 0.f, screen.x), std::clamp(pixel.y, 0.f, screen.y)};
        box = {{std::min(box.min.x, inside.x), std::min(box.min.y, inside.y)},
               {std::max(box.max.x, inside.x), std::max(box.max.y, inside.y)}};
    }
    return box.min.x < box.max.x && box.min.y < box.max.y ? std::optional(box) : std::nullopt;
}

/// An object may be a bare holder whose pictures lie anywhere around it.
std::vector<Rect> BoxesToTry(Object& object)
{
    std::vector<Rect> boxes;
    if (const auto own = BoxOnScreen(object))
        boxes.push_back(*own);
    // The object's own box comes first, because AimAt() tries the boxes in order and explains a
    // miss by the first one.
    for (const Ref<Graphic>& graphic : object.AllInTree<Graphic>())
        if (graphic->takesTouches && &graphic->object() != &object)
            if (const auto box = BoxOnScreen(graphic->object()))
                boxes.push_back(*box);
    return boxes;
}

Vec2 InPixels(Vec2 canvasUnits)
{
    // The height sets the scale for both axes: with 1080 pixels for 720 canvas units, 10 units are
    // 15 pixels.
    return canvasUnits * (float(Screen().height) / CanvasSize().y);
}

Aim ExplainMiss(Object& object, Vec2 pixel)
{
    const Vec2 point = ScreenToWorld(pixel);
    // Masks are asked before covering objects, since a point that is cut off would otherwise be
    // blamed on whatever else lies there. Each mask judges the point in its own coordinates.
    for (const Ref<Clip>& clip : object.AllInAncestors<Clip>())
        if (clip->IsEnabled() && !clip->Lets(clip->object().ToWorld().Inverse() * point))
            return Refuse(object, "is cut off by the mask of " + clip->object().Path());

    const Ref<Object> touched = ObjectTouchedAt(point);
    // An object without a picture that takes touches could not be hit even if nothing lay over it,
    // so it is not called covered.
    const bool takesTouches = std::ranges::any_of(object.AllInTree<Graphic>(),
                                                  [](const Ref<Graphic>& graphic) { return graphic->takesTouches; });
    return Refuse(object, touched && takesTouches ? "is covered by " + touched->Path() : "takes no touches");
}

Aim AimAt(const Ref<Object>& object, Wish wish)
{
    if (!object)
        return {{}, "There is no such object"};
    if (!object->IsActive()) {
        Ref<Object> hidden = object;
        // Climbs to the nearest object that is itself switched off, so that the reason names the
        // cause and not just the object that vanished with it.
        while (hidden->OwnActiveFlag() && hidden->Parent())
            hidden = hidden->Parent();
        return Refuse(*object, hidden == object ? "is hidden" : "is hidden with " + hidden->Path());
    }

    // A widget has to get the touch itself. For any other object it is enough that the touch ends in its tree.
    const std::vector<Ref<TouchHandler>> own = HandlersFor(object, wish);
    const bool isWidget = !own.empty() && &own.front()->object() == object.get();
    const auto mine = object->Find<TouchHandler>();
    // Only a disabled handler is refused here. An enabled one that does not answer this wish
    // leaves the object to be treated as a plain one.
    if (mine && !isWidget && !mine->IsEnabled())
        return Refuse(*object, "is switched off");

    const std::vector<Rect> boxes = BoxesToTry(*object);
    if (boxes.empty())
        return Refuse(*object, "has no area on the screen");

    for (const Rect& box : boxes)
        for (const float y : kTrials)
            for (const float x : kTrials) {
                // The first trial is the exact middle, then x moves before y does: in a box of 200
                // x 100 at 100, 50 the points begin with 200, 100 and 170, 100.
                const Vec2 pixel = box.min + box.Size() * Vec2{x, y};
                const Ref<Object> touched = ObjectTouchedAt(ScreenToWorld(pixel));
                const std::vector<Ref<TouchHandler>> handlers = HandlersFor(touched, wish);
                // For a widget the handlers must be the very same list, so a point where a nested
                // widget takes the touch is passed over.
                if (!LiesIn(touched, object) || (isWidget && handlers != own))
                    continue;
                // The first point that reaches the object decides: if none of its handlers is
                // clickable, the search ends. No handlers at all is fine for a plain object, which
                // only needs to be touched.
                if (!handlers.empty() && std::ranges::none_of(handlers, [](const auto& one) { return one->clickable; }))
                    return Refuse(handlers.front()->object(), "is not clickable");
                return {pixel};
            }
    return ExplainMiss(*object, boxes.front().Center());
}

} // namespace

Refusal Tap(Ref<Object> object, const Press& press)
{
    const Aim aim = AimAt(object, Wish::Presses);
    if (!aim.refusal) {
        // Comes after the aim, so that a refused tap does not end the rest.
        Input::EndRest();
        TapAt(aim.pixel, press);
    }
    return aim.refusal;
}

void TapAt(Vec2 pixel, const Press& press)
{
    // Passing true for flicks leaves out the frames of rest, so a tap lifts without waiting.
    Swipe(pixel, pixel + InPixels(press.roll), press.seconds, true);
}

Refusal Drag(Ref<Object> object, Vec2 by, float seconds, bool flicks)
{
    const Aim aim = AimAt(object, Wish::Drags);
    if (!aim.refusal) {
        Input::EndRest();
        Swipe(aim.pixel, aim.pixel + InPixels(by), seconds, flicks);
    }
    return aim.refusal;
}

void Swipe(Vec2 from, Vec2 to, float seconds, bool flicks)
{
    // If a stepped frame lasted 0.02 s, a swipe of 0.1 s would have 5 moves: four at fifths of the
    // way, each closed by a frame break, and the last exactly at the end. Zero seconds still make
    // one move.
    const int moves = std::max(1, int(std::lround(seconds / kSteppedFrameSeconds)));
    Input::PressPointer(from);
    for (int move = 1; move < moves; ++move) {
        Input::MovePointer(Lerp(from, to, float(move) / float(moves)));
        Input::FeedFrameBreak();
    }
    Input::MovePointer(to);
    // The still frames separate the last move from the lift; a flick lifts with no break between
    // them.
    for (int rest = 0; !flicks && rest < kFramesOfRest; ++rest)
        Input::FeedFrameBreak();
    Input::ReleasePointer(to);
}

Refusal SetValue(Ref<Object> object, std::string_view value)
{
    const Ref<TouchHandler> widget = object ? object->Find<TouchHandler>() : nullptr;
    // This also refuses a null object, which the lines below rely on when they use it.
    if (const Aim aim = AimAt(object, widget && widget->WantsDrags() ? Wish::Drags : Wish::Presses); aim.refusal)
        return aim.refusal;
    if (!widget)
        return object->Path() + " is no widget";
    try {
        // Works at once, without feeding a touch. A Failure, such as one about a value that the
        // widget rejects, becomes the refusal; other exceptions pass through.
        widget->Enter(value);
    } catch (const Failure& failure) {
        return failure.what();
    }
    return {};
}

Refusal WhyNotTappable(Ref<Object> object)
{
    return AimAt(object, Wish::Presses).refusal;
}

std::vector<Ref<Object>> Tappables()
{
    std::vector<Ref<Object>> tappables;
    for (const Ref<Object>& top : Scene::TopLevelObjects())
        for (const Ref<TouchHandler>& handler : top->AllInTree<TouchHandler>()) {
            const Ref<Object> object = handler->object();
            // An object with several handlers is listed once. The aim comes last because it may
            // run 81 hit tests for each box.
            if (handler->WantsPresses() && !std::ranges::count(tappables, object) && !WhyNotTappable(object))
                tappables.push_back(object);
        }
    return tappables;
}

} // namespace engine::Finger
