#pragma once

#include "engine/base/callback.h"
#include "engine/time/answers.h"

#include <coroutine>
#include <optional>

namespace engine {

struct Task;

/// A timed task or a started routine. Awaiting it waits for its end; after a stop that end never comes.
class TaskHandle
{
public:
    TaskHandle() = default;
    explicit TaskHandle(std::shared_ptr<Task> task) : mTask(std::move(task)) {}

    /// A routine that stops itself still runs on to its next wait.
    void Stop() const;
    bool IsRunning() const;
    bool HasFinished() const;

private:
    std::shared_ptr<Task> mTask;
};

/// A sequence of steps with waits between them. Write it as a member function that takes its arguments by value (a
/// capturing lambda would dangle), and hand it to Component::Start, or await it inside another routine:
///
///     Routine Door::Knock(int times) { while (times--) { Sound(); co_await Seconds(0.4); } }
class [[nodiscard]] Routine
{
public:
    struct promise_type
    {
        promise_type() = default;

        /// A routine may be hosted by another component than its author, whose memory it then keeps in being.
        /// For `*this` g++ 12 deduces a reference to a reference, so two must come off.
        template <class Author, class... Args, class Plain = std::remove_cvref_t<std::remove_cvref_t<Author>>>
        requires std::is_convertible_v<Plain*, const Tracked*> promise_type(Author&& author, Args&&...)
            : author(author.weak_from_this().lock())
        {
        }

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }

        std::shared_ptr<const Tracked> author;
        std::exception_ptr failure;
        Task* task = nullptr;
    };
    using Frame = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : mFrame(std::exchange(other.mFrame, {})) {}
    ~Routine();

    bool await_ready() const { return false; }
    void await_suspend(Frame caller) const;
    void await_resume() const;

private:
    friend struct Task;
    explicit Routine(Frame frame) : mFrame(frame) {}
    Frame mFrame;
};

/// Game time. 0 or less means the next frame in which time moves.
struct Seconds : std::suspend_always
{
    explicit Seconds(double seconds) : seconds(seconds) {}
    void await_suspend(Routine::Frame routine) const;
    double seconds;
};

/// Also at time scale 0.
struct NextFrame : std::suspend_always
{
    void await_suspend(Routine::Frame routine) const;
};

/// After layout and drawing.
struct EndOfFrame : std::suspend_always
{
    void await_suspend(Routine::Frame routine) const;
};

/// Asks once a frame, and does not wait at all when the condition holds already.
struct Until : std::suspend_always
{
    using Condition = std::function<bool()>;

    template <std::predicate Question>
    explicit Until(Question question) : holds(std::move(question))
    {
        static_assert(std::is_same_v<Question, Condition> || std::is_trivially_destructible_v<Question>,
                      "Capture by reference: g++ 12 destroys a routine's temporary twice if it lies in a lambda.");
    }
    bool await_ready() const { return holds(); }
    void await_suspend(Routine::Frame routine) const;
    Condition holds;
};

inline Until operator co_await(TaskHandle task)
{
    return Until(Until::Condition([task] { return task.HasFinished(); }));
}

/// Turns a callback into a wait:
///
///     Pending<Sprite> picture;
///     Load(path, picture.Setter());
///     Show(co_await picture);
template <class T>
class Pending
{
public:
    void Set(T value) const { *mValue = std::move(value); }
    auto Setter() const
    {
        return Unowned([value = mValue](T arrived) { *value = std::move(arrived); });
    }

    struct Wait : Until
    {
        explicit Wait(std::shared_ptr<std::optional<T>> value)
            : Until(Condition([value] { return value->has_value(); })), value(value)
        {
        }
        T await_resume() const { return **value; }
        std::shared_ptr<std::optional<T>> value;
    };
    Wait operator co_await() const { return Wait(mValue); }

private:
    std::shared_ptr<std::optional<T>> mValue = std::make_shared<std::optional<T>>();
};

/// The result of `work`, run on a worker thread; a default value if it fails.
template <class Work, class Result = std::invoke_result_t<Work>>
Pending<Result> OnWorker(Work work)
{
    const Pending<Result> pending;
    const auto result = std::make_shared<Result>();
    RunOnWorker([result, work = std::move(work)]() mutable { *result = work(); },
                Unowned([pending, result] { pending.Set(std::move(*result)); }));
    return pending;
}

} // namespace engine
