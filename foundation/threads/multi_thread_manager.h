#pragma once

#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "foundation/prelude.h"

namespace Varnoki {

/// Carries work from any thread to the main thread, which is the one that uses it first.
class MultiThreadManager
{
public:
    static MultiThreadManager& GetInstance();

    /// On the main thread the action runs at once; from any other it runs in the next Update, in posting order.
    static void RunOnMainThread(std::function<void()> action);
    static bool isInMainThread();

    /// Runs what has been posted. An action that fails is logged, and the rest still run.
    void Update();

private:
    MultiThreadManager() = default;

    std::vector<std::function<void()>> mActions;
    std::vector<std::function<void()>> mRunningActions;
    std::mutex mLock;
    const std::thread::id mMainThreadId = std::this_thread::get_id();
};

} // namespace Varnoki

namespace Zelto {
using Varnoki::MultiThreadManager;
}
