/*
 * Runs jobs one by one on its own thread. Work removes a job only after running it, so an empty
 * queue means that nothing waits or runs. Worker and waiters share one condition variable, hence
 * notify_all.
 */
#include "desktop/vision/lane.h"

namespace desk::vision {

Lane::Lane() : mThread(&Lane::Work, this) {}

Lane::~Lane()
{
    {
        const std::scoped_lock lock(mMutex);
        mEnding = true;
    }
    mChanged.notify_all();
    mThread.join();
}

void Lane::Post(std::function<void()> job)
{
    {
        const std::scoped_lock lock(mMutex);
        mJobs.push_back(std::move(job));
    }
    mChanged.notify_all();
}

bool Lane::IsIdle()
{
    const std::scoped_lock lock(mMutex);
    return mJobs.empty();
}

void Lane::WaitUntilIdle()
{
    std::unique_lock lock(mMutex);
    mChanged.wait(lock, [&] { return mJobs.empty(); });
}

void Lane::Work()
{
    std::unique_lock lock(mMutex);
    for (;;) {
        mChanged.wait(lock, [&] { return mEnding || !mJobs.empty(); });
        // Tested instead of mEnding, so that remaining jobs are still done.
        if (mJobs.empty())
            return;
        const std::function<void()> job = std::move(mJobs.front());
        // Lets a job, or others meanwhile, post without blocking.
        lock.unlock();
        job();
        lock.lock();
        mJobs.pop_front();
        mChanged.notify_all();
    }
}

} // namespace desk::vision
