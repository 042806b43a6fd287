#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include <fmt/core.h>

namespace engine {

enum class LogLevel
{
    Warning,
    Error,
    Exception
};

struct LogEntry
{
    LogLevel level;
    std::string text;
    std::string stackTrace; ///< Only exceptions have one.
};

/// Where the engine's own log lines go; standard error until a hook is set. Set it before threads start.
void SetLogHook(std::function<void(const LogEntry&)> hook);
void WriteLog(const LogEntry& entry);

template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args)
{
    WriteLog({LogLevel::Error, fmt::format(format, std::forward<Args>(args)...)});
}

template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args)
{
    WriteLog({LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...)});
}

/// The trace tells what the program does to the outside, one line an event: ("scene", "Home"), ("sound", …).
/// Main thread only, and never with a port, an address or a folder of the machine: equal runs give equal traces.
void Trace(std::string_view kind, std::string_view text);
void SetTraceHook(std::function<void(std::string_view kind, std::string_view text)> hook);

} // namespace engine
