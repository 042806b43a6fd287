#pragma once

#include "engine/motion/tween.h"

namespace engine {

/// One tween on the clock. A kind of tween says only how it begins and what it shows.
struct TweenState
{
    /// Puts the tween among the running ones. `target` is the object or graphic that it ends with, if there is one.
    static Tween Run(std::shared_ptr<TweenState> state, float seconds, Tracked* target = nullptr,
                     const Object* object = nullptr);

    virtual ~TweenState() = default;

    /// Takes the start value.
    virtual void Begin() {}
    /// Writes the value at this share of the way, which an ease can take beyond 0 and 1.
    virtual void Show(float share) = 0;
    /// Shows a moment of the given loop; `share` has not been eased.
    virtual void ShowLoop(int /*number*/, float share) { Show(ease == Ease::Linear ? share : Eased(ease, share)); }
    virtual bool Moves(const Object* wanted) const { return object == wanted; }
    /// Whether it moves what outlives the scene.
    virtual bool MovesKept() const;
    virtual bool HasLostTarget() const { return target && target->IsGone(); }
    /// Goes back to before its start, for the next round of the sequence that holds it.
    virtual void Rewind();
    /// When it has ended. Its callbacks may hold its own handle.
    virtual void LetGo();

    /// Goes to this many seconds after its start, with all callbacks on the way.
    void Seek(double seconds);
    /// Takes back the value that a tween of 0 seconds has set at once, when it turns out to be meant for later.
    void Postpone();
    /// On the clock that it follows.
    double Now() const;
    double TotalSeconds() const { return delay + double(duration) * std::max(loops, 1); }

    struct Callbacks
    {
        Action start, complete;
    };
    Callbacks& EditCallbacks() { return callbacks ? *callbacks : *(callbacks = std::make_unique<Callbacks>()); }

    double startTime = 0;
    std::shared_ptr<Tracked> target;
    std::unique_ptr<Callbacks> callbacks;
    float duration = 0, delay = 0;
    int loops = 1;
    Ease ease = kDefaultEase;
    Loop loop = Loop::Restart;
    bool isAlive = true, isPaused = false, isInSequence = false, hasStartValue = false, hasStarted = false;
    bool isInRealTime = false;
    const Object* object = nullptr;
};

} // namespace engine
