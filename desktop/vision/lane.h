#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace desk::vision {

/// A thread that does jobs in the order given.
class Lane
{
public:
    Lane();
    /// Finishes the jobs that were posted.
    ~Lane();

    void Post(std::function<void()> job);
    bool IsIdle();
    void WaitUntilIdle();

private:
    void Work();

    std::mutex mMutex;
    std::condition_variable mChanged;
    std::deque<std::function<void()>> mJobs; ///< The first stays here while it runs.
    bool mEnding = false;
    std::thread mThread;
};

} // namespace desk::vision
