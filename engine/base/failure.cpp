#include "engine/base/failure.h"

#include "engine/base/log.h"

#include <execinfo.h>

#include <mutex>

#define BACKWARD_HAS_DW 1
#include <backward.hpp>

namespace engine {
namespace {

constexpr int kDeepestCall = 24;

} // namespace

Failure::Failure(const std::string& message) : std::runtime_error(message), mCalls(kDeepestCall)
{
    mCalls.resize(backtrace(mCalls.data(), kDeepestCall));
}

std::string Failure::StackTrace() const
{
    // Reading the debug information is slow, so one resolver serves the whole run.
    static std::mutex lock;
    static auto& resolver = *new backward::TraceResolver;
    const std::lock_guard guard(lock);

    std::string text;
    for (void* returnAddress : mCalls) {
        const auto call = resolver.resolve(backward::Trace(static_cast<char*>(returnAddress) - 1, 0));
        const std::string& name = call.object_function;
        const std::string& file = call.source.filename;
        if (file.empty() || name.starts_with("engine::Failure::") || name.starts_with("__"))
            continue;
        text += fmt::format("{}  at {} ({}:{})", text.empty() ? "" : "\n", name.substr(0, name.find('(', 1)),
                            file.substr(file.rfind('/') + 1), call.source.line);
    }
    return text;
}

std::string StackTraceOf(const std::exception& exception)
{
    const auto* failure = dynamic_cast<const Failure*>(&exception);
    return failure ? failure->StackTrace() : "";
}

void LogCurrentException()
{
    try {
        throw;
    } catch (const std::exception& exception) {
        WriteLog({LogLevel::Exception, exception.what(), StackTraceOf(exception)});
    } catch (...) {
        WriteLog({LogLevel::Exception, "An exception of unknown type"});
    }
}

} // namespace engine
