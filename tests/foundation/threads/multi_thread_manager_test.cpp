/*
 * Checks the queue that brings work and log lines from other threads to the main thread: Update
 * runs what was posted before it, in order, and a failing task does not stop the rest.
 */
#include <atomic>

#include <gmock/gmock.h>

#include "engine/base/log.h"
#include "foundation/log/log.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using testing::ElementsAre;

TEST(DispatcherThreads, WhatOtherThreadsPostRunsInTheNextBatchDespiteAFailure)
{
    RecordingHost host;
    SetLogHook([](const LogEntry& entry) { Log::E(entry.text); });
    // The temporary thread joins at the end of its statement, so everything is queued before the
    // next line.
    std::jthread([] {
        Log::I("one {}", 1);
        MultiThreadManager::RunOnMainThread([] { Fail("two"); });
        MultiThreadManager::RunOnMainThread([] {
            std::jthread([] { Log::W("next frame"); });
            Log::D("three {}");
        });
    });
    Log::V("at once");
    EXPECT_THAT(std::exchange(host.log, {}), ElementsAre("v at once"));
    MultiThreadManager::GetInstance().Update();
    EXPECT_THAT(std::exchange(host.log, {}), ElementsAre("i one 1", "e two", "d three {}"));
    MultiThreadManager::GetInstance().Update();
    EXPECT_THAT(host.log, ElementsAre("w next frame"));
}

TEST(DispatcherThreads, NothingIsLostOrReorderedAtFullSpeed)
{
    constexpr int kEach = 5000;
    auto& dispatcher = MultiThreadManager::GetInstance();
    std::array<int, 4> next{};
    std::atomic<int> posting = int(next.size());
    std::vector<std::jthread> threads;
    for (int& expected : next)
        threads.emplace_back([&] {
            // Task i counts only when it is next in line, so one lost or swapped task stops the
            // counter short of 5000.
            for (int i = 0; i < kEach; ++i)
                MultiThreadManager::RunOnMainThread([&expected, i] { expected += expected == i; });
            --posting;
        });
    while (posting > 0)
        dispatcher.Update();
    // A thread lowers posting after its last post, so this call finds whatever the loop was too
    // early for.
    dispatcher.Update();
    EXPECT_THAT(next, testing::Each(kEach));
}

} // namespace
} // namespace Zelto
