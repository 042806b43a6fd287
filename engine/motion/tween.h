#pragma once

#include "engine/motion/ease.h"
#include "engine/ui/graphic.h"

namespace engine {

class Camera;
class Image;
class ScrollView;
struct TweenState;

enum class Loop
{
    Restart,
    BackAndForth
};
constexpr int kEndless = -1;

/// The handle of a tween, which runs whether or not anybody keeps it. A tween takes its start value when it begins to
/// move, goes on while its object is hidden, and ends silently with it. Of two on one property the later writes last.
class Tween
{
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<TweenState> state) : mState(std::move(state)) {}

    Tween SetEase(Ease ease) const;
    Tween SetDelay(float seconds) const;
    /// Each way of BackAndForth counts as one loop.
    Tween SetLoops(int count, Loop loop = Loop::Restart) const;
    /// Lets it ignore the time scale. Inside a sequence the sequence's time counts.
    Tween InRealTime() const;

    Tween OnStart(Action action) const;
    Tween OnComplete(Action action) const;

    Tween Pause() const;
    Tween Resume() const;
    /// Ends it where it stands, without its completion.
    void Kill() const;
    /// The same at its end value; an endless one takes that of its first loop. A sequence makes its calls on the way.
    void KillAtEnd() const;
    bool IsAlive() const;

    /// Waits until it has completed or was killed.
    Until operator co_await() const;

protected:
    friend class Sequence;
    std::shared_ptr<TweenState> mState;
};

/// Tweens, pauses and calls in a row. Build it in the step that makes it. It ends with any object that it moves.
class Sequence : public Tween
{
public:
    Sequence();

    Sequence Append(const Tween& tween) const;
    /// Starts together with what was appended last.
    Sequence Join(const Tween& tween) const;
    Sequence AppendPause(float seconds) const;
    Sequence AppendCall(Action action) const;
};

/// None of these runs a completion.
void KillTweens(const Ref<Object>& object);
void KillAllTweens();

// With 0 seconds the value is set inside the call, and the completion comes with the next tweens.

Tween TweenLocalPosition(Ref<Object> object, Vec3 to, float seconds);
Tween TweenLocalX(Ref<Object> object, float to, float seconds);
Tween TweenLocalY(Ref<Object> object, float to, float seconds);
Tween TweenAnchoredPosition(Ref<Object> object, Vec2 to, float seconds);
Tween TweenAnchoredX(Ref<Object> object, float to, float seconds);
Tween TweenAnchoredY(Ref<Object> object, float to, float seconds);
Tween TweenWorldPosition(Ref<Object> object, Vec3 to, float seconds);
Tween TweenWorldX(Ref<Object> object, float to, float seconds);
/// From where it stands through the points in straight pieces, at one speed.
Tween TweenLocalPath(Ref<Object> object, std::vector<Vec3> points, float seconds);
/// In arcs of that height above the straight way, which may have no length. Linear unless told otherwise.
Tween TweenLocalJump(Ref<Object> object, Vec3 to, float height, int jumps, float seconds);

Tween TweenScale(Ref<Object> object, Vec3 to, float seconds);
Tween TweenScale(Ref<Object> object, float to, float seconds);
Tween TweenScaleX(Ref<Object> object, float to, float seconds);
Tween TweenScaleY(Ref<Object> object, float to, float seconds);
Tween TweenRelativeSize(Ref<Object> object, Vec2 to, float seconds);

enum class Turn
{
    Shortest,
    AsGiven
};
Tween TweenAngles(Ref<Object> object, Vec3 to, float seconds, Turn turn = Turn::Shortest);
/// Turns on from where it stands, about its own axes.
Tween TweenTurnBy(Ref<Object> object, Vec3 degrees, float seconds);

Tween TweenColor(Ref<Graphic> graphic, Color to, float seconds);
Tween TweenAlpha(Ref<Graphic> graphic, float to, float seconds);
Tween TweenAlpha(Ref<CanvasGroup> group, float to, float seconds);
Tween TweenFillAmount(Ref<Image> image, float to, float seconds);
/// To a normalised position.
Tween TweenScrollX(Ref<ScrollView> view, float to, float seconds);
Tween TweenScrollY(Ref<ScrollView> view, float to, float seconds);
Tween TweenFieldOfView(Ref<Camera> camera, float to, float seconds);

struct Shake
{
    Vec3 strength{1, 1, 1};  ///< Canvas units or degrees, for each axis.
    int vibrato = 10;        ///< Swings a second.
    float randomness = 90;   ///< Degrees by which a swing may miss the opposite direction.
    bool wholeUnits = false; ///< Rounds positions.
    bool fadesOut = true;
};
Tween ShakePosition(Ref<Object> object, float seconds, const Shake& shake);
Tween ShakeAngles(Ref<Object> object, float seconds, const Shake& shake);

// These have no object unless one is given: they end only by their end or a kill.

Tween TweenValue(float from, float to, float seconds, Callback<float> step, Ref<Object> object = {});
Tween TweenColorValue(Color from, Color to, float seconds, Callback<Color> step, Ref<Object> object = {});
/// The wait that KillAllTweens cancels and hiding does not.
Tween TweenWait(float seconds, Action then = {});

} // namespace engine
