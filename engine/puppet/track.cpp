/*
 * Plays one animation at a time on a track, with a queue behind it, and overlays its pose on those
 * of lower tracks. The track shares an entry's state with the TrackEntry that the caller holds, so
 * the caller still sees how it ended. Advance moves the time and works through completions and
 * changes in order, while Overlay only samples. At a change of animation the difference between
 * the poses is noted once and then fades away.
 */
#include "engine/puppet/track.h"

#include "engine/time/clock.h"

namespace engine {

// In seconds. Shorter stretches are not cut out, or one frame could pass a great many cycles.
constexpr float kShortestStretch = 0.01f;

constexpr float kGlideSeconds = 0.2f;
/// Canvas units, and the factor between two sizes.
constexpr float kFarthestGlide = 120, kLargestGlide = 2;

/// What has to be added to `to` for `from`, in the aspects that a limb can glide through.
static PartPose WayBetween(const PartPose& from, const PartPose& to)
{
    PartPose way;
    if (from.visibility != to.visibility || from.alpha <= 0)
        return way;
    const Vec2 move = from.move - to.move;
    if (Length(move) <= kFarthestGlide)
        way.move = move;
    // The short way round: from 350 to 10 degrees it is -20, not 340.
    way.turn = std::remainder(from.turn - to.turn, 360.f);
    const Vec2 scale{from.scale.x / to.scale.x, from.scale.y / to.scale.y};
    const auto isNear = [](float factor) { return factor >= 1 / kLargestGlide && factor <= kLargestGlide; };
    if (isNear(scale.x) && isNear(scale.y))
        way.scale = scale;
    // Includes what only the old pose touched, since Figure::Place ignores a transform without a
    // touched bit.
    way.touched = (from.touched | to.touched) & (PartPose::Move | PartPose::Turn | PartPose::Scale);
    return way;
}

static void AddWay(PartPose& pose, const PartPose& way, float weight)
{
    pose.move += way.move * weight;
    pose.turn += way.turn * weight;
    pose.scale = pose.scale * Lerp({1, 1}, way.scale, weight);
    pose.touched |= way.touched;
}

struct TrackEntry::State
{
    const Animation* animation = nullptr; ///< None in the wait before a delayed entry on an empty track.
    bool loop = false;
    double time = 0;
    double startsAt = 0;                       ///< Of a queued entry, in the time of the one before it.
    std::int64_t frame = Clock::FrameNumber(); ///< The time of this frame passed before the entry was made.
    int completions = 0;
    bool dropped = false;
    Event<> completed;
    float skipped = 0, cutOff = 0; ///< Seconds at the animation's two ends that are left out.

    float Length() const { return animation->length - skipped - cutOff; }

    double NextCompletion() const
    {
        // A loop of 2 seconds with one completion behind it completes next at 4. An entry that
        // plays once has no second completion.
        return animation && (loop || completions == 0) ? (completions + 1.0) * Length() : INFINITY;
    }

    void Complete()
    {
        ++completions;
        completed.SendGuarded();
    }
};

TrackEntry TrackEntry::OnComplete(Action action) const
{
    mState->completed.Add(std::move(action));
    return *this;
}

Until TrackEntry::operator co_await() const
{
    // Being dropped ends the wait as well, or a replaced entry could hold its waiter for ever.
    return Until(Until::Condition([state = mState] { return state->completions > 0 || state->dropped; }));
}

TrackEntry Track::Play(const Animation& animation, bool loop, float startSeconds)
{
    // Taken before Clear, which removes the old pose.
    const std::vector<PartPose> seen = Pose();
    Clear(0);
    mCurrent = std::make_shared<TrackEntry::State>(&animation, loop, startSeconds);
    GlideFrom(seen);
    return TrackEntry(mCurrent);
}

TrackEntry Track::LoopStretch(const Animation& animation, float from, float to)
{
    const TrackEntry entry = Play(animation, true);
    from = std::max(from, 0.f), to = std::min(to, animation.length);
    // In an animation of 3 seconds, from 1 to 2.5 skips 1 and cuts off 0.5, so a cycle lasts 1.5.
    if (to - from >= kShortestStretch)
        mCurrent->skipped = from, mCurrent->cutOff = animation.length - to;
    return entry;
}

void Track::TakeOver(const Track& other)
{
    Clear(0);
    if (!other.Current())
        return;
    // A state of its own, so that the two advance apart; the handlers stay with the original.
    mCurrent = std::make_shared<TrackEntry::State>(*other.mCurrent);
    mCurrent->completed.Clear();
    parts = other.parts;
}

TrackEntry Track::Queue(const Animation& animation, bool loop, float delay)
{
    if (!mCurrent && delay <= 0)
        return Play(animation, loop);
    // An entry without an animation serves as the clock for the delay.
    if (!mCurrent)
        mCurrent = std::make_shared<TrackEntry::State>();

    const TrackEntry::State& before = mQueue.empty() ? *mCurrent : *mQueue.back();
    const double planned = delay > 0 ? delay : before.loop ? before.NextCompletion() : before.animation->length;
    // An entry that ended at 1 and has stood until 5 hands over at 5, so the new one starts from
    // its beginning.
    mQueue.push_back(std::make_shared<TrackEntry::State>(&animation, loop, 0, std::max(planned, before.time)));
    return TrackEntry(mQueue.back());
}

TrackEntry Track::Missing()
{
    const auto state = std::make_shared<TrackEntry::State>();
    RunNextFrame(Unowned([state] { state->Complete(); }));
    return TrackEntry(state);
}

void Track::Clear(float fadeSeconds)
{
    // On an empty track a fade leaves mCleared as it is, so that a frozen pose can still fade out.
    if (Current() || fadeSeconds <= 0)
        mCleared = fadeSeconds > 0 ? mCurrent : nullptr, mFaded = 0;
    if (fadeSeconds <= 0)
        mGlide.clear();
    mFadeSeconds = fadeSeconds;
    Drop();
}

void Track::Drop()
{
    if (mCurrent)
        std::exchange(mCurrent, nullptr)->dropped = true;
    for (const Entry& entry : mQueue)
        entry->dropped = true;
    mQueue.clear();
}

const Animation* Track::Current() const
{
    return mCurrent ? mCurrent->animation : nullptr;
}

float Track::Time() const
{
    return Current() ? mCurrent->time : 0;
}

void Track::Advance(double seconds, const std::function<bool()>& goesOn)
{
    // Freeze fades over infinite time, so the sum stays at 0 and the pose remains.
    if (mCleared && (mFaded += seconds / mFadeSeconds) >= 1)
        mCleared = nullptr;
    if (!mCurrent || mCurrent->frame == Clock::FrameNumber())
        return;

    // The whole time is added first: if goesOn stops the loop, a later call catches up with the
    // rest.
    mCurrent->time += seconds;
    while (mCurrent) {
        const double completion = mCurrent->NextCompletion(),
                     change = mQueue.empty() ? INFINITY : mQueue.front()->startsAt;
        if (mCurrent->time + Clock::kSlack < std::min(completion, change) || !goesOn())
            return;
        // A tie goes to the completion: with a loop of 1 second and a change at 3, time 3.2 gives
        // three completions, then the next entry at 0.2.
        if (completion <= change + Clock::kSlack) {
            Entry(mCurrent)->Complete(); // a copy, since a handler may replace the entry
            continue;
        }
        const Entry next = mQueue.front();
        mQueue.pop_front();
        // An entry queued by a handler in this very frame starts at 0.
        if (next->frame != Clock::FrameNumber())
            next->time = std::max(0.0, mCurrent->time - change);
        const std::vector<PartPose> seen = Pose();
        std::exchange(mCurrent, next)->dropped = true;
        mCleared = nullptr;
        GlideFrom(seen);
    }
}

void Track::Cut()
{
    mGlide.clear();
    // Also keeps entries that are played later in this frame from gliding.
    mCutFrame = Clock::FrameNumber();
}

void Track::GlideFrom(const std::vector<PartPose>& seen)
{
    mGlide.clear();
    if (seen.empty() || mCutFrame == Clock::FrameNumber())
        return;
    const std::vector<PartPose> next = Pose();
    for (std::size_t part = 0; part < parts; ++part)
        mGlide.push_back(WayBetween(seen[part], next[part]));
    // Game time, so the puppet's time scale does not slow the glide.
    mGlideBegan = Clock::GameTime();
}

/// From 1 to 0, smoothly at both ends.
float Track::GlideLeft() const
{
    return 1 - Eased(Ease::InOutQuad, Clamp01((Clock::GameTime() - mGlideBegan) / kGlideSeconds));
}

/// The figure as this track alone shows it; nothing on an empty track.
std::vector<PartPose> Track::Pose() const
{
    std::vector<PartPose> poses(Current() || mCleared ? parts : 0);
    Overlay(poses);
    return poses;
}

void Track::Overlay(std::span<PartPose> poses) const
{
    const Entry& entry = Current() ? mCurrent : mCleared;
    if (!entry || poses.empty())
        return;
    std::vector<PartPose> own(poses.size());
    const double time = entry->loop ? std::fmod(entry->time, entry->Length()) : entry->time;
    entry->animation->Sample(entry->skipped + time, own);
    const float glideLeft = mGlide.empty() ? 0 : GlideLeft();
    for (std::size_t part = 0; part < poses.size(); ++part) {
        poses[part].Overlay(own[part], Current() ? 1 : 1 - mFaded);
        if (glideLeft > 0)
            AddWay(poses[part], mGlide[part], glideLeft);
    }
}

} // namespace engine
