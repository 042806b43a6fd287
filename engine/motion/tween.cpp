/*
 * Runs tweens from a shared list: Run adds a state, and once a frame AdvanceTweens passes each
 * running one its elapsed seconds. Seek turns these into a loop number and a share of that loop,
 * which ShowLoop puts on the target. A sequence is a tween state too; it takes its members off the
 * list and seeks them itself. The Tween handles only edit a shared state. Killing merely marks it
 * dead, so callbacks may do it while the list is being walked.
 */
#include "engine/motion/tween_state.h"

#include "engine/base/prefetch.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

namespace engine {
namespace {

constexpr size_t kTweensAhead = 16;

std::vector<std::shared_ptr<TweenState>>& RunningTweens()
{
    // Never destroyed, so the list outlives any static object that still uses it at exit.
    static auto& running = *new std::vector<std::shared_ptr<TweenState>>;
    return running;
}

void AdvanceTweens()
{
    auto& running = RunningTweens();
    const double gameTime = Clock::GameTime(), realTime = Clock::RealTime();
    const bool timeMoves = Clock::FrameTime() > 0;
    bool anyHasLeft = false;

    // Tweens that callbacks start meanwhile have their first step in the next frame.
    for (size_t i = 0, count = running.size(); i < count; ++i) {
        // A target can only be fetched once its state has been read, so states are fetched twice
        // as far ahead as targets.
        if (i + 2 * kTweensAhead < count) {
            Prefetch<sizeof(TweenState) + 2 * sizeof(Vec3)>(running[i + 2 * kTweensAhead].get());
            Prefetch<sizeof(Tracked) + sizeof(Placement)>(running[i + kTweensAhead]->target.get());
        }
        // This refers to the state and not to its place in the list, because a callback that
        // starts a tween may move the list's storage.
        TweenState& tween = *running[i];
        if (tween.isAlive && !tween.isInSequence && !tween.isPaused && (timeMoves || tween.isInRealTime))
            if (!Guarded([&] { tween.Seek((tween.isInRealTime ? realTime : gameTime) - tween.startTime); }))
                tween.isAlive = false;
        // A paused tween is not sought, so the loss of its target has to be noticed here.
        if (tween.isPaused && tween.HasLostTarget())
            tween.isAlive = false;
        anyHasLeft |= !tween.isAlive || tween.isInSequence;
    }

    if (anyHasLeft)
        std::erase_if(running, [](const auto& tween) {
            // Dropping the callbacks frees what they hold, even if handles to the tween remain.
            // Members of a sequence keep theirs, as they may run again in its next loop.
            if (!tween->isAlive && !tween->isInSequence)
                tween->LetGo();
            return !tween->isAlive || tween->isInSequence;
        });
}

const FrameWork kTweens{Phase::Tweens, AdvanceTweens};

struct SequenceState final : TweenState
{
    struct Member
    {
        double offset;
        std::shared_ptr<TweenState> tween;
    };

    void Show(float share) override
    {
        // Size and isAlive are read anew each time, since a member's callback may add to the
        // sequence or kill it.
        for (size_t i = 0; i < members.size() && isAlive; ++i) {
            TweenState& member = *members[i].tween;
            // In a sequence of 3 seconds, a share of 0.5 puts a member with offset 1 at 0.5
            // seconds, and one with offset 2 at -0.5, which Seek ignores. At share 1 each member
            // gets its full time, so that rounding leaves none unfinished.
            if (member.HasLostTarget())
                isAlive = false;
            else if (member.isAlive)
                member.Seek(share == 1 ? member.TotalSeconds() : double(share) * duration - members[i].offset);
        }
    }

    void ShowLoop(int number, float share) override
    {
        // Loops that a long frame has jumped over are still played to their end one by one, so the
        // callbacks of their members run.
        for (; shownLoop < number && isAlive; ++shownLoop) {
            Show(1);
            if (isAlive)
                RewindMembers();
        }
        Show(share);
    }

    void Rewind() override
    {
        TweenState::Rewind();
        shownLoop = 0;
        RewindMembers();
    }

    void RewindMembers() const
    {
        // Backwards, because two members may move the same thing. If one goes from 0 to 5 and the
        // next from 5 to 9, the 0 must be written last.
        for (auto member = members.rbegin(); member != members.rend(); ++member)
            member->tween->Rewind();
    }

    bool HasLostTarget() const override
    {
        return std::ranges::any_of(members, [](const Member& member) { return member.tween->HasLostTarget(); });
    }

    void LetGo() override
    {
        TweenState::LetGo();
        for (const Member& member : members)
            member.tween->LetGo();
    }

    bool Moves(const Object* wanted) const override
    {
        return std::ranges::any_of(members, [&](const Member& member) { return member.tween->Moves(wanted); });
    }

    bool MovesKept() const override
    {
        return std::ranges::any_of(members, [](const Member& member) { return member.tween->MovesKept(); });
    }

    void Insert(double offset, const std::shared_ptr<TweenState>& tween)
    {
        // The member gives up a start value taken too early and reads it when its turn comes.
        tween->Postpone();
        tween->isInSequence = true;
        members.push_back({offset, tween});
        length = std::max(length, offset + tween->TotalSeconds());
        duration = float(length);
    }

    std::vector<Member> members;
    double length = 0, lastAppendedAt = 0;
    int shownLoop = 0;
};

SequenceState& AsSequence(const std::shared_ptr<TweenState>& state)
{
    return static_cast<SequenceState&>(*state);
}

} // namespace

Tween TweenState::Run(std::shared_ptr<TweenState> state, float seconds, Tracked* target, const Object* object)
{
    // A tween without length shows its end at once, but its callbacks wait for AdvanceTweens.
    state->startTime = Clock::GameTime();
    state->duration = std::max(seconds, 0.f);
    state->target = target ? target->shared_from_this() : nullptr;
    state->object = object;
    RunningTweens().push_back(state);
    if (seconds <= 0) {
        state->Begin();
        state->hasStartValue = true;
        state->Show(1);
    }
    return Tween(std::move(state));
}

void TweenState::Seek(double seconds)
{
    if (target && target->IsGone()) {
        isAlive = false;
        return;
    }
    // The slack lets a frame that misses a moment by rounding alone count as having reached it. It
    // is taken off again before the share is worked out.
    seconds += Clock::kSlack - delay;
    if (seconds < 0)
        return;

    if (!hasStarted) {
        // The start callback comes before Begin, so it can still change where the tween starts
        // from, or kill it. After a rewind the start value is kept and Begin is not called again.
        hasStarted = true;
        if (callbacks)
            callbacks->start();
        if (!isAlive)
            return;
        if (!std::exchange(hasStartValue, true))
            Begin();
    }

    // With a duration of 2 and 3 loops, 3.5 seconds make 1.75 rounds: loop 1 at share 0.75, which
    // BackAndForth shows as 0.25. From 6 seconds on it is over and stays at the end of loop 2.
    const bool isOver = loops != kEndless && seconds >= double(duration) * loops;
    const double rounds = duration > 0 ? std::max(seconds - Clock::kSlack, 0.0) / duration : 0;
    const int number = isOver ? loops - 1 : int(rounds);
    const float share = isOver || duration == 0 ? 1 : float(rounds - number);
    ShowLoop(number, loop == Loop::BackAndForth && number % 2 ? 1 - share : share);

    // A tween killed by a callback while it was shown does not complete.
    if (isOver && std::exchange(isAlive, false) && callbacks)
        callbacks->complete();
}

double TweenState::Now() const
{
    return isInRealTime ? Clock::RealTime() : Clock::GameTime();
}

bool TweenState::MovesKept() const
{
    // The object is a plain pointer, so it is read only after the target is known to be there.
    return object && !HasLostTarget() && Scene::IsKept(*object);
}

void TweenState::Rewind()
{
    isAlive = true;
    hasStarted = false;
    if (target)
        Show(0);
}

void TweenState::LetGo()
{
    isAlive = false;
    callbacks.reset();
}

// Undoes an early showing. A tween of no length that is appended after a pause has already shown
// its end in Run; here it goes back to its start, and forgets that value so that Begin reads it
// later.
void TweenState::Postpone()
{
    if (hasStartValue && !hasStarted && target)
        Show(0);
    if (!hasStarted)
        hasStartValue = false;
}

Tween Tween::SetEase(Ease ease) const
{
    if (mState)
        mState->ease = ease;
    return *this;
}

Tween Tween::SetDelay(float seconds) const
{
    if (mState && seconds > 0) {
        mState->delay = seconds;
        mState->Postpone();
    }
    return *this;
}

Tween Tween::SetLoops(int count, Loop loop) const
{
    // Show passes over members that have finished, so a falling share could not take them back.
    if (loop == Loop::BackAndForth && dynamic_cast<SequenceState*>(mState.get()))
        Fail("A sequence only loops from its start; append its way back");
    if (mState) {
        // Any negative count means endless, and 0 counts as 1.
        mState->loops = count < 0 ? kEndless : std::max(count, 1);
        mState->loop = loop;
    }
    return *this;
}

Tween Tween::InRealTime() const
{
    // Moves the start by the gap between the clocks, so the time already run stays the same. A
    // paused tween needs no shift, as its start time belongs to neither clock.
    if (mState && !std::exchange(mState->isInRealTime, true) && !mState->isPaused)
        mState->startTime += Clock::RealTime() - Clock::GameTime();
    return *this;
}

Tween Tween::OnStart(Action action) const
{
    if (mState)
        mState->EditCallbacks().start = std::move(action);
    return *this;
}

Tween Tween::OnComplete(Action action) const
{
    if (mState)
        mState->EditCallbacks().complete = std::move(action);
    return *this;
}

// While a tween is paused, its start time counts from the moment of the pause.
Tween Tween::Pause() const
{
    if (mState && !std::exchange(mState->isPaused, true))
        mState->startTime -= mState->Now();
    return *this;
}

Tween Tween::Resume() const
{
    // Started at 8 and paused at 10, the start time is -2. Resumed at 15 it becomes 13, and still
    // 2 seconds have run.
    if (mState && std::exchange(mState->isPaused, false))
        mState->startTime += mState->Now();
    return *this;
}

void Tween::Kill() const
{
    if (mState)
        mState->isAlive = false;
}

void Tween::KillAtEnd() const
{
    if (!IsAlive())
        return;
    // A tween that never started has to read its start value before its end can be shown. Its own
    // callbacks are not called.
    if (!std::exchange(mState->hasStartValue, true))
        mState->Begin();
    const int last = std::max(mState->loops, 1) - 1;
    // After an even number of loops back and forth the end is the start, so the share is 0.
    mState->ShowLoop(last, mState->loop == Loop::BackAndForth && last % 2 ? 0 : 1);
    Kill();
}

bool Tween::IsAlive() const
{
    return mState && mState->isAlive && !mState->HasLostTarget();
}

Until Tween::operator co_await() const
{
    // The condition holds its own handle. The wait also ends when the tween is killed or loses its
    // target.
    return Until(Until::Condition([tween = *this] { return !tween.IsAlive(); }));
}

Sequence::Sequence() : Tween(TweenState::Run(std::make_shared<SequenceState>(), 0)) {}

Sequence Sequence::Append(const Tween& tween) const
{
    // Join uses this same offset. After appending 2 seconds and joining 3, both start at 0, and
    // the next one appended starts at 3.
    AsSequence(mState).lastAppendedAt = AsSequence(mState).length;
    return Join(tween);
}

Sequence Sequence::Join(const Tween& tween) const
{
    if (tween.mState)
        AsSequence(mState).Insert(AsSequence(mState).lastAppendedAt, tween.mState);
    return *this;
}

Sequence Sequence::AppendPause(float seconds) const
{
    return Append(TweenWait(seconds));
}

Sequence Sequence::AppendCall(Action action) const
{
    return Append(TweenWait(0, std::move(action)));
}

void KillTweens(const Ref<Object>& object)
{
    // One member that moves the object is enough to end its whole sequence.
    if (const Object* wanted = object.get())
        for (const auto& tween : RunningTweens())
            if (tween->Moves(wanted))
                tween->isAlive = false;
}

void KillAllTweens()
{
    for (const auto& tween : RunningTweens())
        if (!tween->isInSequence && !tween->MovesKept()) // a sequence answers for its members
            tween->isAlive = false;
}

} // namespace engine
