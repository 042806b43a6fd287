#include "engine/base/failure.h"

#include "engine/base/log.h"

#include <dlfcn.h>
#include <execinfo.h>

#include <array>
#include <mutex>
#include <span>

#define BACKWARD_HAS_DW 1
#include <backward.hpp>

namespace engine {
namespace {

constexpr int kDeepestCall = 24;
constexpr size_t kThrowsRemembered = 64;

/// Where the latest exceptions of all threads were thrown. It never allocates, since a lack of memory is thrown too.
class RecentThrows
{
public:
    void Note(const void* exception)
    {
        Throw latest{exception};
        latest.depth = backtrace(latest.calls.data(), kDeepestCall);
        const std::lock_guard guard(mLock);
        mThrows[mCount++ % kThrowsRemembered] = latest;
    }

    /// Exceptions take over the addresses of those that have ended, so the newest counts.
    std::vector<void*> CallsOf(const void* exception)
    {
        const std::lock_guard guard(mLock);
        for (size_t age = 1; age <= std::min(mCount, kThrowsRemembered); ++age)
            if (const Throw& known = mThrows[(mCount - age) % kThrowsRemembered]; known.exception == exception)
                return {known.calls.begin(), known.calls.begin() + known.depth};
        return {};
    }

private:
    struct Throw
    {
        const void* exception = nullptr;
        std::array<void*, kDeepestCall> calls{};
        int depth = 0;
    };

    std::mutex mLock;
    std::array<Throw, kThrowsRemembered> mThrows{};
    size_t mCount = 0;
};

constinit RecentThrows sRecentThrows;

std::string DescribeCalls(std::span<void* const> returnAddresses)
{
    // Reading the debug information is slow, so one resolver serves the whole run.
    static std::mutex lock;
    static auto& resolver = *new backward::TraceResolver;
    const std::lock_guard guard(lock);

    std::string text;
    for (void* returnAddress : returnAddresses) {
        const auto call = resolver.resolve(backward::Trace(static_cast<char*>(returnAddress) - 1, 0));
        const std::string& name = call.object_function;
        const std::string& file = call.source.filename;
        if (file.empty() || file.ends_with("engine/base/failure.cpp") || name.starts_with("__"))
            continue;
        text += fmt::format("{}  at {} ({}:{})", text.empty() ? "" : "\n", name.substr(0, name.find('(', 1)),
                            file.substr(file.rfind('/') + 1), call.source.line);
    }
    return text;
}

} // namespace

Failure::Failure(const std::string& message) : std::runtime_error(message), mCalls(kDeepestCall)
{
    mCalls.resize(backtrace(mCalls.data(), kDeepestCall));
}

std::string Failure::StackTrace() const
{
    return DescribeCalls(mCalls);
}

std::string StackTraceOf(const std::exception& exception)
{
    if (const auto* failure = dynamic_cast<const Failure*>(&exception))
        return failure->StackTrace();
    return DescribeCalls(sRecentThrows.CallsOf(dynamic_cast<const void*>(&exception)));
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

// Every `throw`, also those inside the standard library, calls this function of the runtime. Ours comes first in the
// search order and passes on to the next, which is the address sanitizer's where that runs.
extern "C" [[noreturn]] void NoteAndThrow(void* exception, std::type_info* type,
                                          void (*destroy)(void*)) asm("__cxa_throw");

void NoteAndThrow(void* exception, std::type_info* type, void (*destroy)(void*))
{
    static const auto next = reinterpret_cast<decltype(&NoteAndThrow)>(dlsym(RTLD_NEXT, "__cxa_throw"));
    engine::sRecentThrows.Note(exception);
    next(exception, type, destroy);
    std::abort();
}
