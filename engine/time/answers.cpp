/*
 * Brings results from other threads to the main thread at a settled point of the frame. Expect
 * puts an entry into the inbox, Give fills it from any thread, and HandleDueAnswers runs it in the
 * Answers phase. A few worker threads take jobs from a queue, and RunOnWorker joins the two: the
 * job runs there and its `done` comes back as an answer.
 */
#include "engine/time/answers.h"

#include "engine/time/clock.h"
#include "engine/time/frame.h"

#include <condition_variable>
#include <deque>
#include <list>
#include <map>
#include <mutex>
#include <thread>

namespace engine {
namespace {

constexpr int kWorkerCount = 3;

struct Expected
{
    double dueTime;
    std::int64_t askedInFrame;
    bool isGiven = false;
    std::function<void()> handle;
};

// `lock` guards only `isGiven` and `handle` of the entries. The list and the delays are used
// without it, so whatever calls Expect or SetAnswerDelay must stay on the main thread.
struct Inbox
{
    std::mutex lock;
    std::condition_variable given;
    std::list<std::shared_ptr<Expected>> expected;
    std::map<std::string, double, std::less<>> delays;
};

// Never destroyed: a thread may still answer while the program ends.
Inbox& TheInbox()
{
    static auto& inbox = *new Inbox;
    return inbox;
}

void HandleDueAnswers()
{
    Inbox& inbox = TheInbox();
    for (auto place = inbox.expected.begin(); place != inbox.expected.end();) {
        Expected& answer = **place;
        std::unique_lock lock(inbox.lock);
        const bool isDue =
            answer.askedInFrame < Clock::FrameNumber() && Clock::RealTime() + Clock::kSlack >= answer.dueTime;
        // Waiting gives up the lock, so Give can get in. An answer that everyone dropped ends the
        // wait too, through the destructor of Slot.
        if (isDue && Clock::IsStepped())
            inbox.given.wait(lock, [&] { return answer.isGiven; });
        if (!isDue || !answer.isGiven) {
            ++place;
            continue;
        }
        // Taken out, unlocked and erased before it runs, because the handler may itself expect or
        // give answers and the mutex cannot be locked twice. Entries it adds do not disturb the
        // walk through the list, and their frame number holds them back until the next frame.
        const auto handle = std::move(answer.handle);
        lock.unlock();
        place = inbox.expected.erase(place);
        if (handle)
            Guarded(handle);
    }
}

const FrameWork kAnswers{Phase::Answers, HandleDueAnswers};

class Workers
{
public:
    Workers()
    {
        for (int i = 0; i < kWorkerCount; ++i)
            mThreads.emplace_back([this](std::stop_token stop) { Serve(stop); });
    }

    void Add(std::function<void()> job)
    {
        const std::lock_guard lock(mLock);
        mJobs.push_back(std::move(job));
        mWake.notify_one();
    }

private:
    void Serve(std::stop_token stop)
    {
        for (;;) {
            std::unique_lock lock(mLock);
            mWake.wait(lock, stop, [&] { return !mJobs.empty(); });
            // Jobs still queued at the stop are dropped unrun; one that is running is finished
            // first.
            if (stop.stop_requested())
                return;
            const auto job = std::move(mJobs.front());
            mJobs.pop_front();
            lock.unlock();
            Guarded(job);
        }
    }

    std::mutex mLock;
    std::condition_variable_any mWake;
    std::deque<std::function<void()>> mJobs;
    // Declared last and so destroyed first: the threads are stopped and joined while the lock and
    // the queue still exist.
    std::vector<std::jthread> mThreads;
};

} // namespace

// Shared by the copies of an Answer. The inbox holds only the Expected, not the Slot; otherwise
// the last copy could go without the destructor calling the answer off.
struct Answer::Slot
{
    std::shared_ptr<Expected> expected;

    void Give(std::function<void()> handle) const
    {
        const std::lock_guard lock(TheInbox().lock);
        if (std::exchange(expected->isGiven, true))
            return;
        expected->handle = std::move(handle);
        TheInbox().given.notify_all();
    }

    ~Slot() { Give({}); }
};

Answer Answer::Expect(std::string_view source, double extraSeconds)
{
    Inbox& inbox = TheInbox();
    const auto delay = inbox.delays.find(source);
    const double dueTime = Clock::RealTime() + extraSeconds + (delay == inbox.delays.end() ? 0 : delay->second);

    Answer answer;
    answer.mSlot = std::make_shared<Slot>();
    answer.mSlot->expected = std::make_shared<Expected>(Expected{dueTime, Clock::FrameNumber()});
    inbox.expected.push_back(answer.mSlot->expected);
    return answer;
}

void Answer::Give(std::function<void()> handle) const
{
    if (mSlot)
        mSlot->Give(std::move(handle));
}

void SetAnswerDelay(std::string_view source, double seconds)
{
    TheInbox().delays[std::string(source)] = seconds;
}

void RunInBackground(std::function<void()> work)
{
    static Workers workers;
    workers.Add(std::move(work));
}

void RunOnWorker(std::function<void()> work, Action done, std::string_view source)
{
    // Expect runs here on the calling thread, not on the worker, so the order of answers is that
    // of the calls, whichever job ends first.
    RunInBackground([work = std::move(work), done = std::move(done), answer = Answer::Expect(source)]() mutable {
        std::exception_ptr failure;
        try {
            work();
        } catch (...) {
            failure = std::current_exception();
        }
        // Everything that was captured goes back, so that it is also freed on the main thread.
        answer.Give([work = std::exchange(work, {}), done = std::exchange(done, {}), failure = std::move(failure)] {
            if (failure)
                Guarded([&] { std::rethrow_exception(failure); });
            done();
        });
    });
}

void RunNextFrame(Action action)
{
    // Given at once, so even the stepped clock never waits for it.
    Answer::Expect("").Give(std::move(action));
}

} // namespace engine
