/*
 * Builds the states behind the tween functions, each knowing how to take its start value and what
 * to write at a share of the way. Properties that one read and one write can serve go through
 * TweenProperty; turns, jumps, paths, shakes and bare values have states of their own, made by
 * RunOn. Both ways end in TweenState::Run, which puts the state among the running tweens. Begin
 * has to come before the first Show, which starts from what Begin stored; only ValueTween gets its
 * start from the caller.
 */
#include "engine/motion/tween_state.h"

#include "engine/base/random.h"
#include "engine/base/rotation.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/widgets/scroll_view.h"

namespace engine {
namespace {

// Shakes draw from this only while they are constructed, so showing or repeating one takes no
// further numbers.
RandomStream sShakeNumbers;

/// From what `read` gives at its beginning to `to`.
template <class Target, class Value, class Read, class Write>
struct PropertyTween final : TweenState
{
    PropertyTween(Value to, Read read, Write write) : to(to), read(read), write(write) {}

    void Begin() override { from = read(static_cast<Target&>(*target)); }
    void Show(float share) override { write(static_cast<Target&>(*target), Lerp(from, to, share)); }

    Value from{}, to;
    [[no_unique_address]] Read read;
    [[no_unique_address]] Write write;
};

// Run wants the target, whose loss ends the tween, and also the object that Moves compares; for a
// component these two differ.
const Object* ObjectOf(const Object& object)
{
    return &object;
}

const Object* ObjectOf(const Component& component)
{
    return &component.object();
}

// The reference is dereferenced at once, so it has to point at something even if the tween is to
// be delayed.
template <class Target, class Value, class Read, class Write>
Tween TweenProperty(const Ref<Target>& target, Value to, float seconds, Read read, Write write)
{
    return TweenState::Run(std::make_shared<PropertyTween<Target, Value, Read, Write>>(to, read, write), seconds,
                           &*target, ObjectOf(*target));
}

template <class Target>
Tween TweenField(const Ref<Target>& target, float Target::*field, float to, float seconds)
{
    return TweenProperty(
        target, to, seconds, [field](Target& it) { return it.*field; },
        [field](Target& it, float value) { it.*field = value; });
}

template <auto get, class Value, void (Placement::*set)(Value)>
struct PlacementProperty
{
    static Tween Whole(const Ref<Object>& object, Value to, float seconds)
    {
        return TweenProperty(
            object, to, seconds, [](Object& it) { return (it.*get)(); },
            [](Object& it, Value value) { (it.*set)(value); });
    }

    /// Leaves the other axes to whoever else moves them.
    static Tween Axis(const Ref<Object>& object, float Value::*axis, float to, float seconds)
    {
        return TweenProperty(
            object, to, seconds, [axis](Object& it) { return (it.*get)().*axis; },
            [axis](Object& it, float value) {
                // The whole value is read anew at each step and one axis replaced. With a value
                // kept from the start, TweenLocalX and TweenLocalY running together would undo
                // each other's moves.
                Value whole = (it.*get)();
                whole.*axis = value;
                (it.*set)(whole);
            });
    }
};

using LocalPosition = PlacementProperty<&Placement::LocalPosition, Vec3, &Placement::SetLocalPosition>;
using AnchoredPosition = PlacementProperty<&Placement::AnchoredPosition, Vec2, &Placement::SetAnchoredPosition>;
using WorldPosition = PlacementProperty<&Placement::WorldPosition, Vec3, &Placement::SetWorldPosition>;
using Scale = PlacementProperty<&Placement::Scale, Vec3, &Placement::SetScale>;
using RelativeSize = PlacementProperty<&Placement::RelativeSize, Vec2, &Placement::SetRelativeSize>;

// For kinds that cannot do without an object, as Target does not check for null.
struct ObjectTween : TweenState
{
    Object& Target() const { return static_cast<Object&>(*target); }
};

struct AnglesTween final : ObjectTween
{
    AnglesTween(Vec3 to, Turn turn) : to(to), turn(turn) {}

    void Begin() override
    {
        from = Target().Angles();
        // Shifts the start and not the end by whole turns, each axis for itself, so that the tween
        // still finishes at `to`. From 350 to 10 the difference is -340, its remainder 20, and the
        // start becomes -10: 20 degrees forward instead of 340 back.
        if (turn == Turn::Shortest)
            for (int axis = 0; axis < 3; ++axis)
                from[axis] = to[axis] - std::remainder(to[axis] - from[axis], 360.f);
    }
    void Show(float share) override { Target().SetAngles(Lerp(from, to, share)); }

    Vec3 from, to;
    Turn turn;
};

struct TurnByTween final : ObjectTween
{
    explicit TurnByTween(Vec3 by) : by(by) {}

    void Begin() override { from = Rotation::OfAngles(Target().Angles()); }
    // The angles are scaled before they become a rotation, so turns beyond 180 degrees are made in
    // full: 720 at a share of 0.25 gives 180. Each step goes out from `from`, so rounding errors
    // do not add up.
    void Show(float share) override
    {
        Target().SetAngles((from * Rotation::OfAngles(by * share)).Angles(Target().Angles().y));
    }

    Rotation from;
    Vec3 by;
};

struct JumpTween final : ObjectTween
{
    // Fewer than one jump counts as one, since 0 would flatten the arc and a negative number would
    // turn it downwards.
    JumpTween(Vec3 to, float height, int jumps) : to(to), height(height), jumps(std::max(jumps, 1))
    {
        ease = Ease::Linear;
    }

    void Begin() override { from = Target().LocalPosition(); }
    void Show(float share) override
    {
        // The place within the present arc. With 2 jumps a share of 0.25 gives 0.5, where 4 * 0.5
        // * 0.5 is 1 and the full height is reached; at a share of 1 it is 0 again, so the last
        // jump lands on `to`. The clamp keeps an overshooting ease from starting another arc.
        const float ofArc = std::fmod(Clamp01(share) * float(jumps), 1.f);
        Target().SetLocalPosition(Lerp(from, to, share) + Vec3{0, 4 * height * ofArc * (1 - ofArc)});
    }

    Vec3 from, to;
    float height;
    int jumps;
};

struct PathTween final : ObjectTween
{
    // The point put in front is a slot for the start position, which is known only in Begin. With
    // no points given the path is this slot alone, and the object stays at its start.
    explicit PathTween(std::vector<Vec3> through) : points(std::move(through)) { points.emplace(points.begin()); }

    void Begin() override
    {
        points[0] = Target().LocalPosition();
        // Holds the length of the path up to each point, so it never falls from one entry to the
        // next, as the search in Show requires.
        distances = {0};
        for (size_t i = 1; i < points.size(); ++i)
            distances.push_back(distances.back() + Length(points[i] - points[i - 1]));
    }

    void Show(float share) override
    {
        const float distance = std::max(share, 0.f) * distances.back();
        // Finds the first point farther along than `distance`. As distances[0] is 0 this is at
        // least 1, and the piece before it is longer than 0, so doubled points cause no division
        // by zero. With distances 0, 3, 3, 4 and a share of 0.75, `next` is 3 and the last piece
        // begins. At the end or beyond it nothing is farther, and the last point is shown.
        const size_t next = std::ranges::upper_bound(distances, distance) - distances.begin();
        if (next == points.size())
            return Target().SetLocalPosition(points.back());
        const float piece = distances[next] - distances[next - 1];
        Target().SetLocalPosition(Lerp(points[next - 1], points[next], (distance - distances[next - 1]) / piece));
    }

    std::vector<Vec3> points;
    std::vector<float> distances;
};

struct ShakeTween final : ObjectTween
{
    ShakeTween(const Shake& shake, float seconds, bool turns) : wholeUnits(shake.wholeUnits), turns(turns)
    {
        ease = Ease::Linear;
        // The time is cut into this many equal pieces, at least 2 so that one swing fits between
        // the zeros at both ends. A vibrato of 10 over 0.5 seconds gives 5 pieces and 4 swings,
        // which fade by 1, 0.8, 0.6 and 0.4.
        const int count = std::max(2, int(float(shake.vibrato) * seconds));
        float direction = sShakeNumbers.Between(0, 360);
        swings.emplace_back();
        for (int i = 0; i < count - 1; ++i) {
            direction += 180 + sShakeNumbers.Between(-shake.randomness, shake.randomness);
            const Vec3 swing{shake.strength.x * std::cos(direction * kRadiansPerDegree),
                             shake.strength.y * std::sin(direction * kRadiansPerDegree),
                             i % 2 ? shake.strength.z : -shake.strength.z};
            swings.push_back(swing * (shake.fadesOut ? 1 - float(i) / float(count) : 1));
        }
        swings.emplace_back();
    }

    void Begin() override { rest = turns ? Target().Angles() : Target().LocalPosition(); }

    void Show(float share) override
    {
        const float place = Clamp01(share) * float(swings.size() - 1);
        // At a share of 1 `place` is the index of the last swing, which has no successor; the
        // limit makes it the end of the last piece.
        const size_t last = std::min(size_t(place), swings.size() - 2);
        Vec3 swing = Lerp(swings[last], swings[last + 1], place - float(last));
        // Rounds the swing and not the sum, so the object comes to rest where it stood, fraction
        // and all.
        if (wholeUnits)
            swing = {std::round(swing.x), std::round(swing.y), std::round(swing.z)};
        turns ? Target().SetAngles(rest + swing) : Target().SetLocalPosition(rest + swing);
    }

    std::vector<Vec3> swings;
    Vec3 rest;
    bool wholeUnits, turns;
};

template <class Value>
struct ValueTween final : TweenState
{
    ValueTween(Value from, Value to, Callback<Value> step) : from(from), to(to), step(std::move(step)) {}

    void Show(float share) override { step(Lerp(from, to, share)); }

    Value from, to;
    Callback<Value> step;
};

template <class State, class... Args>
Tween RunOn(Object* object, float seconds, Args&&... args)
{
    // Null may be passed here, as TweenValue and TweenColorValue do when no object is given.
    return TweenState::Run(std::make_shared<State>(std::forward<Args>(args)...), seconds, object, object);
}

} // namespace

Tween TweenLocalPosition(Ref<Object> object, Vec3 to, float seconds)
{
    return LocalPosition::Whole(object, to, seconds);
}

Tween TweenLocalX(Ref<Object> object, float to, float seconds)
{
    return LocalPosition::Axis(object, &Vec3::x, to, seconds);
}

Tween TweenLocalY(Ref<Object> object, float to, float seconds)
{
    return LocalPosition::Axis(object, &Vec3::y, to, seconds);
}

Tween TweenAnchoredPosition(Ref<Object> object, Vec2 to, float seconds)
{
    return AnchoredPosition::Whole(object, to, seconds);
}

Tween TweenAnchoredX(Ref<Object> object, float to, float seconds)
{
    return AnchoredPosition::Axis(object, &Vec2::x, to, seconds);
}

Tween TweenAnchoredY(Ref<Object> object, float to, float seconds)
{
    return AnchoredPosition::Axis(object, &Vec2::y, to, seconds);
}

Tween TweenWorldPosition(Ref<Object> object, Vec3 to, float seconds)
{
    return WorldPosition::Whole(object, to, seconds);
}

Tween TweenWorldX(Ref<Object> object, float to, float seconds)
{
    return WorldPosition::Axis(object, &Vec3::x, to, seconds);
}

Tween TweenLocalPath(Ref<Object> object, std::vector<Vec3> points, float seconds)
{
    return RunOn<PathTween>(&*object, seconds, std::move(points));
}

Tween TweenLocalJump(Ref<Object> object, Vec3 to, float height, int jumps, float seconds)
{
    return RunOn<JumpTween>(&*object, seconds, to, height, jumps);
}

Tween TweenScale(Ref<Object> object, Vec3 to, float seconds)
{
    return Scale::Whole(object, to, seconds);
}

Tween TweenScale(Ref<Object> object, float to, float seconds)
{
    return Scale::Whole(object, {to, to, to}, seconds);
}

Tween TweenScaleX(Ref<Object> object, float to, float seconds)
{
    return Scale::Axis(object, &Vec3::x, to, seconds);
}

Tween TweenScaleY(Ref<Object> object, float to, float seconds)
{
    return Scale::Axis(object, &Vec3::y, to, seconds);
}

Tween TweenRelativeSize(Ref<Object> object, Vec2 to, float seconds)
{
    return RelativeSize::Whole(object, to, seconds);
}

Tween TweenAngles(Ref<Object> object, Vec3 to, float seconds, Turn turn)
{
    return RunOn<AnglesTween>(&*object, seconds, to, turn);
}

Tween TweenTurnBy(Ref<Object> object, Vec3 degrees, float seconds)
{
    return RunOn<TurnByTween>(&*object, seconds, degrees);
}

Tween TweenColor(Ref<Graphic> graphic, Color to, float seconds)
{
    return TweenProperty(
        graphic, to, seconds, [](Graphic& it) { return it.color; }, [](Graphic& it, Color color) { it.color = color; });
}

// Writes alpha alone, whereas TweenColor sets the whole colour, alpha included.
Tween TweenAlpha(Ref<Graphic> graphic, float to, float seconds)
{
    return TweenProperty(
        graphic, to, seconds, [](Graphic& it) { return it.color.a; },
        [](Graphic& it, float alpha) { it.color.a = alpha; });
}

Tween TweenAlpha(Ref<CanvasGroup> group, float to, float seconds)
{
    return TweenField(group, &CanvasGroup::alpha, to, seconds);
}

Tween TweenFillAmount(Ref<Image> image, float to, float seconds)
{
    return TweenField(image, &Image::fillAmount, to, seconds);
}

Tween TweenScrollX(Ref<ScrollView> view, float to, float seconds)
{
    return TweenProperty(
        view, to, seconds, [](ScrollView& it) { return it.NormalisedPosition().x; },
        [](ScrollView& it, float x) { it.SetNormalisedX(x); });
}

Tween TweenScrollY(Ref<ScrollView> view, float to, float seconds)
{
    return TweenProperty(
        view, to, seconds, [](ScrollView& it) { return it.NormalisedPosition().y; },
        [](ScrollView& it, float y) { it.SetNormalisedY(y); });
}

Tween TweenFieldOfView(Ref<Camera> camera, float to, float seconds)
{
    return TweenField(camera, &Camera::fieldOfView, to, seconds);
}

Tween ShakePosition(Ref<Object> object, float seconds, const Shake& shake)
{
    // The seconds go in twice: to Run as the duration, and to the state for its number of swings.
    return RunOn<ShakeTween>(&*object, seconds, shake, seconds, false);
}

Tween ShakeAngles(Ref<Object> object, float seconds, const Shake& shake)
{
    return RunOn<ShakeTween>(&*object, seconds, shake, seconds, true);
}

Tween TweenValue(float from, float to, float seconds, Callback<float> step, Ref<Object> object)
{
    return RunOn<ValueTween<float>>(object.get(), seconds, from, to, std::move(step));
}

Tween TweenColorValue(Color from, Color to, float seconds, Callback<Color> step, Ref<Object> object)
{
    return RunOn<ValueTween<Color>>(object.get(), seconds, from, to, std::move(step));
}

Tween TweenWait(float seconds, Action then)
{
    // The values 0 and 1 have no meaning; what counts is the time between them and the completion.
    const Tween wait = TweenValue(0, 1, seconds, {});
    return then ? wait.OnComplete(std::move(then)) : wait;
}

} // namespace engine
