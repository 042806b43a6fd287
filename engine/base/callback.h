#pragma once

#include "engine/base/failure.h"
#include "engine/base/ref.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <vector>

namespace engine {

/// Marks a capturing lambda that may run whatever has been destroyed meanwhile: it holds only values and Refs.
template <class Function>
struct Unowned
{
    explicit Unowned(Function function) : function(std::move(function)) {}
    Function function;
};

/// Whose a callback is, and what makes two of them equal.
class CallbackIdentity
{
public:
    bool operator==(const CallbackIdentity& other) const
    {
        return mOwner == other.mOwner && mOperation == other.mOperation && !mLife.owner_before(other.mLife) &&
               !other.mLife.owner_before(mLife);
    }

protected:
    template <class Owner>
    void SetOwner(Owner* owner)
    {
        mOwner = owner;
        if constexpr (std::is_base_of_v<Tracked, Owner>) {
            mOwner = static_cast<const Tracked*>(owner);
            mLife = owner->weak_from_this();
            mIsTracked = true;
        }
    }

    template <class Pointer>
    void SetOperation(Pointer pointer)
    {
        static_assert(sizeof pointer <= sizeof mOperation);
        std::memcpy(mOperation.data(), &pointer, sizeof pointer);
    }

    const void* mOwner = nullptr;
    std::array<char, 16> mOperation{};
    std::weak_ptr<const Tracked> mLife;
    bool mIsTracked = false;
};

/// Something to call later. It is made from
///
///     {this, &Page::OnClick}      an object and one of its operations; two such pairs are equal
///     {this, [this, n] { … }}     a lambda and its owner; equal only to its own copies
///     Function, [] { … }          something that captures nothing
///     Unowned([ref] { … })
///
/// A capturing lambda on its own does not compile, because that is how `this` comes to dangle. Calling does nothing
/// when the callback is empty, or when its owner is Tracked and the owner's tear-down has begun.
template <class... Args>
class Callback : public CallbackIdentity
{
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <std::invocable<Args...> Function>
    requires std::is_pointer_v<Function> || std::is_empty_v<Function> Callback(Function function) { Hold(function); }

    template <std::invocable<Args...> Function>
    Callback(Unowned<Function> unowned)
    {
        Hold(std::move(unowned.function));
    }

    template <class Owner, class Function>
    requires std::invocable<Function&, Args...> || std::invocable<Function&, Owner*, Args...> Callback(
        Owner* owner, Function function)
    {
        SetOwner(owner);
        if constexpr (std::is_member_function_pointer_v<Function>) {
            Hold([owner, function](Args... args) { (owner->*function)(std::forward<Args>(args)...); });
            SetOperation(function);
        } else {
            Hold(std::move(function));
        }
    }

    explicit operator bool() const { return mFunction != nullptr; }

    /// False when calling would do nothing.
    bool WouldRun() const
    {
        const auto owner = mLife.lock();
        return mFunction && (!mIsTracked || (owner && !owner->IsLeaving()));
    }

    void operator()(Args... args) const
    {
        if (!WouldRun())
            return;
        // The call may replace this very callback, or destroy its owner.
        const auto owner = mLife.lock();
        const auto function = mFunction;
        (*function)(std::forward<Args>(args)...);
    }

private:
    template <class Function>
    void Hold(Function function)
    {
        if constexpr (std::is_pointer_v<Function>)
            SetOperation(function);
        mFunction = std::make_shared<std::function<void(Args...)>>(std::move(function));
        if constexpr (!std::is_pointer_v<Function>)
            SetOperation(mFunction.get());
    }

    std::shared_ptr<std::function<void(Args...)>> mFunction;
};

using Action = Callback<>;

/// A list of handlers, called in the order they were added. A running send keeps the list it began with.
template <class... Args>
class Event
{
public:
    using Handler = Callback<Args...>;

    /// The same handler may be added twice, and then runs twice.
    void Add(Handler handler)
    {
        std::erase_if(mHandlers, [](const Handler& old) { return !old.WouldRun(); });
        mHandlers.push_back(std::move(handler));
    }

    /// Takes out the last handler equal to this one, if there is any.
    void Remove(const Handler& handler)
    {
        if (const auto last = std::find(mHandlers.rbegin(), mHandlers.rend(), handler); last != mHandlers.rend())
            mHandlers.erase(std::next(last).base());
    }

    void Clear() { mHandlers.clear(); }
    bool IsEmpty() const { return std::none_of(mHandlers.begin(), mHandlers.end(), std::mem_fn(&Handler::WouldRun)); }

    /// Stops at a failing handler and passes the failure on.
    void Send(Args... args) const
    {
        for (const Handler& handler : std::vector(mHandlers))
            handler(args...);
    }

    /// A failing handler is logged, and the next one still runs.
    void SendGuarded(Args... args) const
    {
        for (const Handler& handler : std::vector(mHandlers))
            Guarded([&] { handler(args...); });
    }

private:
    std::vector<Handler> mHandlers;
};

} // namespace engine
