/*
 * Plays a camera and its recognisers by looking at the table, on a clock that only Step moves.
 * Step takes a frame, lets the watcher thread report region, finger and motion, and then lets the
 * reader thread begin or end one piece of queued work. The app's calls change settings and the
 * queue under one mutex, which the watcher's jobs release before they call the app, so that a
 * callback may call back in. While a motion report runs, its frame is lent out through
 * mReportedFrame, and Recognise accepts no other.
 */
#include "desktop/vision/eyes.h"

#include <algorithm>
#include <utility>

namespace desk::vision {
namespace {

constexpr double kSecondsPerFrame = 0.1;
constexpr int kFramesToSettle = 3;
// Sums of steps fall a little short: ten times 0.1 adds up to slightly less than 1 and must still
// count as 1.
constexpr double kRoundingOfSteps = 1e-4;
constexpr int64_t kFeedNothing = -1;
constexpr int64_t kDrawingServices = Service::SERVICE_PAINT | Service::SERVICE_LINE | Service::SERVICE_COLOR;

// The bits in ascending order, which is also the order in which Enqueue queues their work. Bits
// outside the range of services are ignored.
std::vector<int64_t> BitsOf(int64_t mask)
{
    std::vector<int64_t> bits;
    for (int64_t bit = Service::SERVICE_MOTION; bit <= Service::SERVICE_ANIMAL_MATH; bit *= 2)
        if (mask & bit)
            bits.push_back(bit);
    return bits;
}

Wanted::Kit KitForDrawing(int64_t services)
{
    return services & Service::SERVICE_COLOR ? Wanted::Kit::Colouring : Wanted::Kit::Drawing;
}

/// The recogniser to which the app will hand the frames of the motion detector.
int64_t ServiceBehind(MotionDetectionType type)
{
    return type == MotionDetectionType::HOMOGRAPHY   ? Service::SERVICE_ANIMAL_MATH
           : type == MotionDetectionType::GAME_RANGE ? Service::SERVICE_CARD
                                                     : Service::SERVICE_BOOK;
}

/// -1, -1 where none is seen.
Vec2 FingerIn(const Layout& seen, bool onPage)
{
    // On the page a finger counts only if a page lies there and the finger is within its place.
    // Callers test x for being negative.
    if (!seen.finger || (onPage && !(seen.page && kPagePlace.Contains(*seen.finger))))
        return {-1, -1};
    return onPage ? TableToPage(*seen.finger) : *seen.finger;
}

} // namespace

Eyes& Eyes::Get()
{
    // Created on first use. At exit the two lanes, declared last, are destroyed first, so the jobs
    // they finish still find the mutex and the other members.
    static Eyes eyes;
    return eyes;
}

void Eyes::SetTable(Table* table)
{
    {
        const std::scoped_lock lock(mMutex);
        mTable = table;
        mMovesSeen = 0;
        TellTableWhatIsWanted();
    }
    // Outside the lock, because the jobs waited for take it themselves.
    mWatcher.WaitUntilIdle();
    mReader.WaitUntilIdle();
}

void Eyes::Feed(int64_t mask, bool oneShot)
{
    using enum Wanted::Kit;
    const std::scoped_lock lock(mMutex);
    mFed = mask == kFeedNothing ? 0 : mask;
    mOneShot = oneShot;

    // The things stay at hand when the feed ends: a child draws while nobody is looking.
    const int64_t used = mFed | (mFed & Service::SERVICE_MOTION ? ServiceBehind(mSettings.motionType) : 0);
    // The first match wins. Motion counts as the recogniser behind it: with HOMOGRAPHY the board
    // for maths is laid out before the app asks for any maths. A book leaves a drawing or
    // colouring kit in place, since those are used on pages too.
    if (used & (Service::SERVICE_ANIMAL | Service::SERVICE_ANIMAL_MATH)) {
        mKit = Board;
        mKitIsForMath = used & Service::SERVICE_ANIMAL_MATH;
    } else if (used & Service::SERVICE_CARD)
        mKit = Cards;
    else if (used & kDrawingServices)
        mKit = KitForDrawing(used);
    else if (used & Service::SERVICE_FINGER || (used & Service::SERVICE_BOOK && mKit != Drawing && mKit != Colouring))
        mKit = Pointing;
    else if (used & Service::SERVICE_REFLECTOR)
        mKit = Mirror;
    TellTableWhatIsWanted();
}

void Eyes::SetPaused(bool paused)
{
    const std::scoped_lock lock(mMutex);
    // Holds back new frames only. The clock, and work that is queued or running, go on with each
    // Step.
    mPaused = paused;
}

void Eyes::FailNext(int64_t mask, Refusal refusal)
{
    const std::scoped_lock lock(mMutex);
    // Each entry fails one piece of work, for whichever service of the mask asks first; the oldest
    // matching entry is used up first.
    mForcedFailures.emplace_back(mask, std::move(refusal));
}

void Eyes::SetOnline(bool online)
{
    const std::scoped_lock lock(mMutex);
    mIsOnline = online;
}

void Eyes::SetSlowness(double times)
{
    const std::scoped_lock lock(mMutex);
    // Applies to work that begins from now on; what is running keeps its end.
    mSlowness = times;
}

void Eyes::SetEyesight(Eyesight eyesight)
{
    const std::scoped_lock lock(mMutex);
    mEyesight = std::move(eyesight);
}

void Eyes::Step(double seconds, bool wait)
{
    {
        const std::scoped_lock lock(mMutex);
        mNow += seconds;
        // Leaves the whole function: without a table the clock moves, but no work begins or ends.
        if (!mTable)
            return;
        // Like a camera, it drops frames rather than run ahead of whoever watches them.
        if (mFed && !mPaused && (mOneShot || IsDue(mNextFrame)) && mWatcher.IsIdle())
            TakeFrame();
    }
    // The motion callback may call Recognise. Waiting here gets that work into the queue before
    // AdvanceWork looks, so it can begin in this same Step.
    if (wait)
        mWatcher.WaitUntilIdle();
    {
        const std::scoped_lock lock(mMutex);
        // Skipped while the reader is busy, so the clock can't end a piece of work whose beginning
        // is still being carried out.
        if (mReader.IsIdle())
            AdvanceWork();
    }
    if (wait)
        mReader.WaitUntilIdle();
}

bool Eyes::IsDue(double time) const
{
    return mNow + kRoundingOfSteps >= time;
}

void Eyes::TakeFrame()
{
    // A one-shot feed is used up by its first frame, which doesn't wait for the next frame to be
    // due.
    const int64_t fed = mOneShot ? std::exchange(mFed, 0) : mFed;
    const Layout frame = mTable->Look();
    mNextFrame = mNow + kSecondsPerFrame;
    Enqueue(frame, fed);

    // Each See draws from the same random numbers, here and in Enqueue, so the order of these
    // calls is part of what a seed repeats.
    const Vec2 finger = FingerIn(mEyesight.See(frame), mSettings.followsFingerOnPage);
    // The exchange comes last, so the region counts as known only once it is really reported.
    // After that it is silent until ResetRegion.
    if (fed & Service::SERVICE_REGION && mSettings.region && !std::exchange(mRegionIsKnown, true))
        mWatcher.Post([table = mSettings.region] {
            const Region wholeView{0, 0, 1, 1};
            table->onRegion(&wholeView);
        });
    // Counts only frames in which a finger is seen: with an interval of 3 the third, sixth and
    // ninth sighting are reported.
    if (fed & Service::SERVICE_FINGER && mSettings.finger && finger.x >= 0 && ++mFrames % mSettings.fingerInterval == 0)
        mWatcher.Post([table = mSettings.finger, finger] { table->onFinger(&finger); });
    // The state is judged now, under the lock and in the order of frames. The job owns its copy of
    // the frame, whose address the app gets.
    if (fed & Service::SERVICE_MOTION && mSettings.motion)
        mWatcher.Post([this, table = mSettings.motion, state = JudgeMotion(frame), finger, frame = frame]() mutable {
            const auto report = [this](const Layout* reported) {
                const std::scoped_lock lock(mMutex);
                mReportedFrame = reported;
            };
            const MotionResult result{state, finger.x, finger.y, &frame};
            report(&frame);
            table->onMotion(&result);
            report(nullptr);
        });
}

/// Every change is reported as movement first, and once as worth reading when all has been still for a moment.
MotionState Eyes::JudgeMotion(const Layout& frame)
{
    // Used up by this frame whatever is returned, so a movement right after a reset swallows
    // START.
    const bool starts = std::exchange(mMotionStarts, false);
    // The exchange stands first, so the count is brought up to date even while the hand is busy.
    if (std::exchange(mMovesSeen, frame.moves) != frame.moves || frame.handIsBusy) {
        mStillFrames = 0;
        mHasNews = true;
        return MotionState::MOVING;
    }
    // After a change in frame 10, frames 11 and 12 are STATIC, 13 is POINT and 14 is STATIC again.
    if (mHasNews && ++mStillFrames >= kFramesToSettle) {
        mHasNews = false;
        // For FINGER the news is spent even if no finger or mirror is there; only another change
        // brings a new chance.
        if (mSettings.motionType != MotionDetectionType::FINGER || (frame.finger && frame.mirror != Seat::Missing))
            return MotionState::POINT;
    }
    return starts ? MotionState::START : MotionState::STATIC;
}

void Eyes::Enqueue(const Layout& frame, int64_t mask)
{
    for (const int64_t service : BitsOf(mask)) {
        // Takes the mutex that Enqueue's caller holds, so it may run only later, with the work.
        // Network and forced failures are thus judged at that time, and being offline uses up no
        // forced failure.
        const auto forced = [this, service, asksServer = AsksServer(service, mSettings)]() -> std::optional<Refusal> {
            const std::scoped_lock lock(mMutex);
            if (asksServer && !mIsOnline)
                return Refusal{ExceptionType::TYPE_NETWORK_ERROR, ExceptionCode::SERVICE_PIPELINE_NO_RESULT,
                               "There is no network"};
            const auto next = std::ranges::find_if(mForcedFailures, [&](const auto& f) { return f.first & service; });
            if (next == mForcedFailures.end())
                return {};
            // A copy, since erasing the entry would leave a reference dangling.
            const Refusal refusal = next->second;
            mForcedFailures.erase(next);
            return refusal;
        };
        if (auto work = mRecognisers.Detect(service, mSettings, frame, mEyesight.See(frame), forced)) {
            // A frame that is still waiting gives way to the newer one, so that no backlog grows.
            std::erase_if(mWaiting, [&](const Work& older) { return older.service == service; });
            mWaiting.push_back(std::move(*work));
        }
    }
}

void Eyes::AdvanceWork()
{
    // Checked before new work begins, so even work of no duration ends in a later Step than it
    // began.
    if (mRunning && IsDue(mRunningEnds)) {
        mReader.Post(std::move(mRunning->end));
        mRunning.reset();
        // The app must have taken a result over before the motion report that releases it.
        mNextFrame = mNow + kSecondsPerFrame;
    }
    if (!mRunning && !mWaiting.empty()) {
        mRunning = std::move(mWaiting.front());
        mWaiting.pop_front();
        // Work of 2 seconds at a slowness of 0.5 ends 1 second from now.
        mRunningEnds = mNow + mRunning->seconds * mSlowness;
        if (mRunning->begin)
            mReader.Post(std::move(mRunning->begin));
    }
}

void Eyes::Configure(const std::function<void(Settings&)>& change)
{
    // The change runs with the lock held, so it must not call the Eyes itself.
    const std::scoped_lock lock(mMutex);
    change(mSettings);
    TellTableWhatIsWanted();
}

void Eyes::Expect(ExpectedPage page, int64_t mask)
{
    Configure([&](Settings& settings) {
        for (const int64_t service : BitsOf(mask))
            settings.expected[service] = page;
        // Leaves only the lambda. The expectation is stored, but the table keeps the page that was
        // named last.
        if (!(mask & (Service::SERVICE_BOOK | kDrawingServices)) || page.bookId.empty())
            return;
        settings.lastNamed = page;
        if (mask & kDrawingServices)
            mKit = KitForDrawing(mask);
    });
}

void Eyes::TellTableWhatIsWanted()
{
    if (mTable)
        mTable->SetWanted({mKit, mSettings.lastNamed.bookId, mSettings.lastNamed.pageId, DeckOf(mSettings.cardType),
                           mKitIsForMath ? MathBoardOf(mSettings) : AnimalBoardOf(mSettings), mSettings.animalId});
}

void Eyes::ResetMotion()
{
    const std::scoped_lock lock(mMutex);
    mMotionStarts = true;
}

void Eyes::ResetRegion()
{
    const std::scoped_lock lock(mMutex);
    mRegionIsKnown = false;
}

void Eyes::Recognise(const void* frame, int64_t mask)
{
    const std::scoped_lock lock(mMutex);
    // Outside a report the pointer is null and nothing matches. The lock also keeps the report
    // from ending, and the frame from vanishing, until Enqueue is done.
    if (frame && frame == mReportedFrame)
        Enqueue(*mReportedFrame, mask);
}

void Eyes::Recolour()
{
    const std::scoped_lock lock(mMutex);
    if (mSettings.paint)
        mWaiting.push_back(mRecognisers.Recolour(mSettings));
}

void Eyes::MakeAtlas(AtlasRequest request)
{
    const std::scoped_lock lock(mMutex);
    if (mSettings.paint)
        mWaiting.push_back(Recognisers::MakeAtlas(mSettings, std::move(request)));
}

void Eyes::KeepSample()
{
    const std::scoped_lock lock(mMutex);
    // Looks at the table now, not when the work's turn comes.
    if (mTable)
        mWaiting.push_back(Recognisers::KeepSample(mSettings, mTable->Look()));
}

} // namespace desk::vision
