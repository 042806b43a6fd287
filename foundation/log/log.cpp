/*
 * Hides the phone numbers in each line and passes it on to whichever host is set when the main
 * thread runs the call.
 */
#include "foundation/log/log.h"

#include "engine/base/failure.h"
#include "foundation/host/host.h"
#include "foundation/log/phone_numbers.h"
#include "foundation/threads/multi_thread_manager.h"

namespace Varnoki::Utils {
namespace {

constexpr std::string_view kLogTag = "Zelto";

} // namespace

void Log::Write(char level, std::string_view text)
{
    // The closure owns its text, since the caller's view may be gone by the time it runs.
    MultiThreadManager::RunOnMainThread(
        [level, text = HidePhoneNumbers(std::string(text))] { GetHost().OnLog(level, kLogTag, text); });
}

void Log::Write(char level, const std::exception& exception)
{
    Write(level, fmt::format("{}\n{}", exception.what(), StackTraceOf(exception)));
}

} // namespace Varnoki::Utils
