#pragma once

#include "desktop/vision/eyesight.h"
#include "desktop/vision/lane.h"
#include "desktop/vision/recognisers.h"

namespace desk::vision {

/// The library's state and timetable. Only Step starts anything, so what happens when depends on the steps alone.
/// One thread watches for motion, another recognises; no lock is held while either calls the app.
class Eyes
{
public:
    static Eyes& Get();

    void SetTable(Table* table);
    void Feed(int64_t mask, bool oneShot);
    void SetPaused(bool paused);
    void Step(double seconds, bool wait);
    void FailNext(int64_t mask, Refusal refusal);
    void SetOnline(bool online);
    void SetSlowness(double times);
    void SetEyesight(Eyesight eyesight);

    void Configure(const std::function<void(Settings&)>& change);
    void Expect(ExpectedPage page, int64_t mask);
    void ResetMotion();
    void ResetRegion();
    /// Ignores a frame that isn't being reported at this moment.
    void Recognise(const void* frame, int64_t mask);
    void Recolour();
    void MakeAtlas(AtlasRequest request);
    void KeepSample();

private:
    // These expect the lock to be held.
    void TakeFrame();
    MotionState JudgeMotion(const Layout& frame);
    void Enqueue(const Layout& frame, int64_t mask);
    void AdvanceWork();
    void TellTableWhatIsWanted();
    bool IsDue(double time) const;

    std::mutex mMutex;
    Table* mTable = nullptr;
    Eyesight mEyesight;
    Settings mSettings;
    Wanted::Kit mKit = Wanted::Kit::Nothing;
    bool mKitIsForMath = false;
    std::vector<std::pair<int64_t, Refusal>> mForcedFailures;
    bool mIsOnline = true;

    double mNow = 0, mNextFrame = 0;
    int64_t mFed = 0, mFrames = 0;
    bool mOneShot = false, mPaused = false;

    uint64_t mMovesSeen = 0;
    int mStillFrames = 0;
    bool mHasNews = false, mMotionStarts = true, mRegionIsKnown = false;
    const Layout* mReportedFrame = nullptr;

    std::deque<Work> mWaiting;
    std::optional<Work> mRunning;
    double mRunningEnds = 0, mSlowness = 1;

    Recognisers mRecognisers;
    Lane mWatcher, mReader;
};

} // namespace desk::vision
