#pragma once

#include "engine/base/callback.h"

#include <string_view>

namespace engine {

/// An answer that the main thread expects from outside. On the wall's clock it is handled in the frame after it has
/// been given. On the stepped clock it is due in a fixed frame, which waits for it; answers due together are handled
/// in the order they were asked for. Copies stand for the same answer; when all are dropped it counts as empty.
class Answer
{
public:
    /// Main thread. Due in the next frame, or after the source's delay plus `extraSeconds`.
    static Answer Expect(std::string_view source, double extraSeconds = 0);

    /// Any thread. `handle` runs on the main thread. Only the first call counts; an empty one calls the answer off.
    void Give(std::function<void()> handle) const;

    struct Slot;

private:
    std::shared_ptr<Slot> mSlot;
};

/// Makes the answers of one source ("worker", "backend" …) fall due later.
void SetAnswerDelay(std::string_view source, double seconds);

/// Runs `work` on a worker thread and then `done` as an answer of `source`. A failure of `work` is logged, and `done`
/// still runs.
void RunOnWorker(std::function<void()> work, Action done, std::string_view source = "worker");

/// Runs `work` on a worker thread, for nobody to wait for.
void RunInBackground(std::function<void()> work);

/// Runs among the answers of the next frame, whatever the time scale.
void RunNextFrame(Action action);

} // namespace engine
