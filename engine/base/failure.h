#pragma once

#include <exception>
#include <iterator>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include <fmt/core.h>

namespace engine {

/// An exception that knows where it was thrown.
class Failure : public std::runtime_error
{
public:
    explicit Failure(const std::string& message);

    /// One line a call, innermost first, without addresses or folders of the machine.
    std::string StackTrace() const;

private:
    std::vector<void*> mCalls;
};

template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> format, Args&&... args)
{
    throw Failure(fmt::format(format, std::forward<Args>(args)...));
}

/// Where an exception of any class was thrown; for a Failure, where it was made. Empty if it was never thrown.
std::string StackTraceOf(const std::exception& exception);

/// Hands the exception that is being handled to the log, as an entry of the level Exception.
void LogCurrentException();

/// Runs one callback so that its failure ends only itself. Returns whether it ran to its end.
template <class Step>
bool Guarded(Step&& step)
{
    try {
        step();
        return true;
    } catch (...) {
        LogCurrentException();
        return false;
    }
}

/// Checked access, for lists whose length comes from outside.
template <class List>
decltype(auto) At(List& list, long long index)
{
    if (index < 0 || index >= std::ssize(list))
        Fail("Place {} lies outside a list of {}", index, std::size(list));
    return list[index];
}

} // namespace engine
