/*
 * Posts gather in one list under the lock; Update swaps it for an empty one and runs the actions
 * with the lock released.
 */
#include "foundation/threads/multi_thread_manager.h"

#include "engine/base/failure.h"

namespace Varnoki {

MultiThreadManager& MultiThreadManager::GetInstance()
{
    // Never destroyed: the vision library's threads may still post while the process ends.
    static auto& instance = *new MultiThreadManager;
    return instance;
}

void MultiThreadManager::RunOnMainThread(std::function<void()> action)
{
    if (isInMainThread())
        return action();
    MultiThreadManager& self = GetInstance();
    const std::lock_guard lock(self.mLock);
    self.mActions.push_back(std::move(action));
}

bool MultiThreadManager::isInMainThread()
{
    // The first call of GetInstance fixes the main thread, even when it comes from here, so the
    // main thread must call first.
    return std::this_thread::get_id() == GetInstance().mMainThreadId;
}

void MultiThreadManager::Update()
{
    {
        const std::lock_guard lock(mLock);
        // Actions may take long without blocking posters; what is posted meanwhile waits for the
        // next Update.
        mRunningActions.swap(mActions);
    }
    for (const auto& action : mRunningActions)
        Guarded(action);
    mRunningActions.clear();
}

} // namespace Varnoki
