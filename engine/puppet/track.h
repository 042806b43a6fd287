#pragma once

#include <deque>

#include "engine/animation/animation.h"
#include "engine/scene/routine.h"

namespace engine {

/// The handle of one playing of an animation, which runs whether or not anybody keeps it.
class TrackEntry
{
public:
    /// Comes at the end, and after every cycle of a looped entry; never once the entry is replaced or cleared.
    TrackEntry OnComplete(Action action) const;

    /// Waits for the first completion, or until the entry is replaced or cleared.
    Until operator co_await() const;

private:
    friend class Track;
    struct State;
    explicit TrackEntry(std::shared_ptr<State> state) : mState(std::move(state)) {}
    std::shared_ptr<State> mState;
};

/// Plays one animation after another. It only keeps their time; poses are worked out when somebody asks.
/// Limbs glide from one animation into the next. Whatever lies far from where it goes on was put there, and jumps.
class Track
{
public:
    /// Nobody has seen what it played until now: what comes in this frame begins as it is.
    void Cut();
    std::size_t parts = 0; ///< Of the figure that is played.

    /// `startSeconds` begins it part of the way in.
    TrackEntry Play(const Animation& animation, bool loop, float startSeconds = 0);
    /// Loops only these seconds of it.
    TrackEntry LoopStretch(const Animation& animation, float from, float to);
    /// Goes on with what the other plays now, without its handlers and its queue.
    void TakeOver(const Track& other);
    TrackEntry Queue(const Animation& animation, bool loop, float delay);
    /// An entry for an animation that isn't there. It completes in the next frame, so that nobody waits for ever.
    static TrackEntry Missing();

    /// Drops all entries. The pose goes back to the figure's own within that time, which may be 0 or infinite.
    void Clear(float fadeSeconds);

    /// Null on an empty track. An animation that has ended stays until something else comes.
    const Animation* Current() const;
    /// Since the current animation began.
    float Time() const;

    /// Runs the completions that fall due, for as long as `goesOn` holds.
    void Advance(double seconds, const std::function<bool()>& goesOn);
    void Overlay(std::span<PartPose> poses) const;

    ~Track() { Drop(); }

private:
    using Entry = std::shared_ptr<TrackEntry::State>;

    void Drop();
    /// To be called with what is seen now, just after `mCurrent` has taken its place.
    void GlideFrom(const std::vector<PartPose>& seen);
    std::vector<PartPose> Pose() const;
    float GlideLeft() const;

    Entry mCurrent;
    std::deque<Entry> mQueue;
    Entry mCleared; ///< Its last pose is fading.
    float mFadeSeconds = 0, mFaded = 0;
    std::vector<PartPose> mGlide; ///< How far each part still was from where the current animation began.
    double mGlideBegan = 0;
    std::int64_t mCutFrame = -1;
};

} // namespace engine
