#pragma once

#include <concepts>
#include <memory>
#include <typeinfo>

namespace engine {

/// Something that can be destroyed while others still point at it. Always owned by a shared_ptr: its memory outlasts
/// its life for as long as its own code may still be running.
class Tracked : public std::enable_shared_from_this<Tracked>
{
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() = default;

    /// Its tear-down has begun, or is over. Callbacks that it owns no longer run.
    bool IsLeaving() const { return mLife != Life::Alive; }
    /// Its tear-down is over. References to it read as none.
    bool IsGone() const { return mLife == Life::Gone; }

protected:
    void MarkLeaving() { mLife = Life::Leaving; }
    void MarkGone() { mLife = Life::Gone; }

private:
    enum class Life : char
    {
        Alive,
        Leaving,
        Gone
    };
    Life mLife = Life::Alive;
};

[[noreturn]] void FailOnNone(const std::type_info& type);

/// A reference that reads as none once its target is destroyed. Following none is a Failure, never a crash.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <std::derived_from<T> U>
    Ref(U* target) : mTarget(target)
    {
        if (mTarget)
            mMemory = mTarget->weak_from_this();
    }
    template <std::derived_from<T> U>
    Ref(U& target) : Ref(&target)
    {
    }
    template <class U>
    requires(!std::same_as<U, T> && std::derived_from<U, T>) Ref(const Ref<U>& other) : Ref(other.get()) {}

    explicit operator bool() const { return !mMemory.expired() && !mTarget->IsGone(); }
    /// Null for none. Not to be kept beyond the running step.
    T* get() const { return *this ? static_cast<T*>(mTarget) : nullptr; }
    T& operator*() const { return *operator->(); }
    T* operator->() const
    {
        if (!*this)
            FailOnNone(typeid(T));
        return static_cast<T*>(mTarget);
    }

    friend bool operator==(const Ref& a, const Ref& b)
    {
        return (a ? a.mTarget : nullptr) == (b ? b.mTarget : nullptr);
    }

private:
    Tracked* mTarget = nullptr;
    std::weak_ptr<Tracked> mMemory;
};

} // namespace engine
