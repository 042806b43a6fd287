/*
 * Runs coroutines and delayed actions for components, each as a Task in one shared list. Starting
 * a routine runs it at once up to its first wait; after that, passes in two phases of the frame
 * resume the tasks that are due. An awaited routine is pushed onto its task's calls, and the
 * innermost one is resumed until it ends. Stopping only marks a task, and World::SweepTasks later
 * removes ended tasks and releases what they hold.
 */
#include "engine/scene/routine.h"

#include "engine/scene/world.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

namespace engine {

/// A timed task, or a routine with the routines that it is awaiting.
struct Task
{
    enum class Waits
    {
        ForNothing,
        ForTime,
        ForFrame,
        ForEndOfFrame,
        ForCondition
    };
    enum class State
    {
        Running,
        Finished,
        Stopped
    };

    static std::vector<std::shared_ptr<Task>>& All()
    {
        // Never destroyed, so the list can still be used while other statics are torn down at
        // exit.
        static auto& all = *new std::vector<std::shared_ptr<Task>>;
        return all;
    }

    static std::shared_ptr<Task> Add(Component& host)
    {
        // Callers wrap the null in a handle that is neither running nor finished.
        if (!host.IsActive() || host.IsLeaving())
            return nullptr;
        const auto& task = All().emplace_back(std::make_shared<Task>());
        task->host = std::static_pointer_cast<Component>(host.shared_from_this());
        task->epoch = host.mTaskEpoch;
        return task;
    }

    // A task also ends when its host's mTaskEpoch moves on, without being touched itself. The
    // state is tested first because LetGo clears host.
    bool IsRunning() const { return state == State::Running && epoch == host->mTaskEpoch; }

    void Wait(Waits what, double seconds = 0)
    {
        waits = what;
        deadline = Clock::Deadline(seconds);
        // A wait for the next frame that begins in frame 7 is due from frame 8, even if a pass in
        // frame 7 still meets it.
        waitsSinceFrame = Clock::FrameNumber();
    }

    bool IsDue() const
    {
        switch (waits) {
        case Waits::ForTime: return deadline.HasCome();
        case Waits::ForFrame: return Clock::FrameNumber() > waitsSinceFrame;
        case Waits::ForCondition: return (*condition)();
        // Waits for the end of the frame are not due here; kEndOfFrameTasks looks for them itself.
        default: return false;
        }
    }

    void Call(Routine::Frame frame)
    {
        // This is how an awaited object finds the task it has to put on hold.
        frame.promise().task = this;
        calls.push_back(frame);
    }

    void Begin(Routine started)
    {
        // The routine is moved into the task first, so that the task owns the frame it resumes.
        Call(routine.emplace(std::move(started)).mFrame);
        Proceed();
    }

    /// Runs up to the next wait. Entering and leaving an awaited routine is no wait.
    void Proceed()
    {
        waits = Waits::ForNothing;
        // Awaiting another routine adds to calls but leaves waits at ForNothing, so the loop goes
        // straight on with the inner one, and with its caller once it is done.
        while (waits == Waits::ForNothing && !calls.empty()) {
            // A copy, since resuming may push onto calls and move its elements.
            const Routine::Frame innermost = calls.back();
            innermost.resume();
            if (innermost.done())
                calls.pop_back();
        }
        if (!calls.empty())
            return;
        // Set beforehand, so a task whose routine or action throws stays Stopped and never counts
        // as finished. A delayed action has no calls and gets here directly.
        state = State::Stopped;
        if (Guarded([&] { routine ? routine->await_resume() : action(); }))
            state = State::Finished;
    }

    /// Handles may outlive the task; what it holds must not.
    void LetGo()
    {
        // Must come before host is cleared: a task ended by its epoch is still marked Running, and
        // IsRunning would then read through a null host.
        if (state == State::Running)
            state = State::Stopped;
        routine.reset();
        action = {};
        host.reset();
    }

    std::shared_ptr<Component> host;
    unsigned epoch = 0;
    State state = State::Running;

    Action action;
    std::optional<Routine> routine;
    std::vector<Routine::Frame> calls;

    Waits waits = Waits::ForNothing;
    Clock::Deadline deadline;
    std::int64_t waitsSinceFrame = 0;
    const std::function<bool()>* condition = nullptr; ///< Lies in the waiting routine's frame.
};

namespace {

/// Tasks that are started meanwhile have their turn in the next frame.
void ProceedWith(bool (*isDue)(const Task&))
{
    // Goes by index because starting a task may reallocate the list; the reference below stays
    // good, as each Task lies on the heap.
    for (size_t i = 0, count = Task::All().size(); i < count; ++i) {
        Task& task = *Task::All()[i];
        bool due = false;
        // A condition that throws ends its task, and due stays false.
        if (task.IsRunning() && !Guarded([&] { due = isDue(task); }))
            task.state = Task::State::Stopped;
        if (due)
            task.Proceed();
    }
}

const FrameWork kTasks{Phase::Tasks, [] { ProceedWith([](const Task& task) { return task.IsDue(); }); }};
const FrameWork kEndOfFrameTasks{
    Phase::EndOfFrame, [] { ProceedWith([](const Task& task) { return task.waits == Task::Waits::ForEndOfFrame; }); }};

} // namespace

void World::SweepTasks()
{
    // Letting go runs the destructors of a routine's locals, which may start further tasks.
    std::vector<std::shared_ptr<Task>> ended;
    // The ended tasks are held in a second list and released only after the erasing, so tasks
    // started by their destructors do not change the list in the middle of it.
    std::erase_if(Task::All(), [&](const auto& task) {
        if (!task->IsRunning())
            ended.push_back(task);
        return !task->IsRunning();
    });
    for (const auto& task : ended)
        task->LetGo();
}

TaskHandle Component::Start(Routine routine)
{
    const auto task = Task::Add(*this);
    // On an inactive or leaving host the routine is dropped without having run.
    if (task)
        task->Begin(std::move(routine));
    return TaskHandle(task);
}

TaskHandle Component::After(double seconds, Action action)
{
    const auto task = Task::Add(*this);
    if (task) {
        task->action = std::move(action);
        // Even with 0 seconds the action waits for a pass over the tasks and does not run inside
        // this call.
        task->Wait(Task::Waits::ForTime, seconds);
    }
    return TaskHandle(task);
}

void Component::CancelCalls(const Action& action)
{
    for (const auto& task : Task::All())
        if (task->host.get() == this && task->action && task->action == action)
            TaskHandle(task).Stop();
}

void TaskHandle::Stop() const
{
    // Only marks the task, since a routine may stop itself and its frame must not be destroyed
    // while it is running.
    if (IsRunning())
        mTask->state = Task::State::Stopped;
}

bool TaskHandle::IsRunning() const
{
    return mTask && mTask->IsRunning();
}

bool TaskHandle::HasFinished() const
{
    return mTask && mTask->state == Task::State::Finished;
}

Routine::~Routine()
{
    if (!mFrame)
        return;
    // destroy() also ends the promise with its own author, so a copy is held until after it.
    const auto author = mFrame.promise().author; // outlives the routine's arguments
    mFrame.destroy();
}

void Routine::await_suspend(Frame caller) const
{
    // Puts the awaited frame on top of the caller's task, where Proceed resumes it next.
    caller.promise().task->Call(mFrame);
}

void Routine::await_resume() const
{
    // Hands a failure to the awaiting routine at its co_await; for the outermost routine Proceed
    // makes this call under Guarded.
    if (mFrame.promise().failure)
        std::rethrow_exception(mFrame.promise().failure);
}

void Seconds::await_suspend(Routine::Frame routine) const
{
    routine.promise().task->Wait(Task::Waits::ForTime, seconds);
}

void NextFrame::await_suspend(Routine::Frame routine) const
{
    routine.promise().task->Wait(Task::Waits::ForFrame);
}

void EndOfFrame::await_suspend(Routine::Frame routine) const
{
    routine.promise().task->Wait(Task::Waits::ForEndOfFrame);
}

void Until::await_suspend(Routine::Frame routine) const
{
    routine.promise().task->Wait(Task::Waits::ForCondition);
    // IsDue reads the pointer only while the task waits for a condition, so one left from an
    // earlier wait is not followed.
    routine.promise().task->condition = &holds;
}

} // namespace engine
