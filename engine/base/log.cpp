#include "engine/base/log.h"

namespace engine {
namespace {

// Never destroyed, so that a line written during exit still has somewhere to go.
auto& LogHook()
{
    static auto& hook = *new std::function<void(const LogEntry&)>;
    return hook;
}

auto& TraceHook()
{
    static auto& hook = *new std::function<void(std::string_view, std::string_view)>;
    return hook;
}

} // namespace

void SetLogHook(std::function<void(const LogEntry&)> hook)
{
    LogHook() = std::move(hook);
}

void WriteLog(const LogEntry& entry)
{
    if (LogHook())
        LogHook()(entry);
    else
        fmt::print(stderr, "{}{}{}\n", entry.text, entry.stackTrace.empty() ? "" : "\n", entry.stackTrace);
}

void SetTraceHook(std::function<void(std::string_view, std::string_view)> hook)
{
    TraceHook() = std::move(hook);
}

void Trace(std::string_view kind, std::string_view text)
{
    if (TraceHook())
        TraceHook()(kind, text);
}

} // namespace engine
