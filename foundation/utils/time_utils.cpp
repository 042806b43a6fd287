/*
 * Converts between UTC milliseconds, file ticks and local date fields; both timestamps take the
 * current time through UtcToDateTime.
 */
#include "foundation/utils/time_utils.h"

#include <fmt/core.h>

#include "engine/storage/files.h"
#include "engine/time/clock.h"
#include "foundation/prelude.h"

namespace Varnoki::Utils {

std::string DateTime::ToString() const
{
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", year, month, day, hour, minute, second);
}

std::int64_t TimeUtils::TimeInMillseconds()
{
    return Clock::UtcMilliseconds();
}

DateTime TimeUtils::UtcToDateTime(std::int64_t milliseconds)
{
    // Before 1970 the remainder is negative: -1 gives -1, which the added 1000 turns into 999.
    const int fraction = int((milliseconds % 1000 + 1000) % 1000);
    const std::tm local = Clock::LocalTime(milliseconds);
    // std::tm counts years from 1900 and months from 0.
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec, fraction};
}

std::int64_t TimeUtils::TicksToMilliseconds(std::int64_t ticks)
{
    // The division drops what is less than a millisecond, so converting back may not give the same
    // ticks.
    return (ticks - kTicksAt1970) / kTicksPerMillisecond;
}

std::int64_t TimeUtils::MillisecondsToTicks(std::int64_t milliseconds)
{
    return kTicksAt1970 + milliseconds * kTicksPerMillisecond;
}

std::string TimeUtils::CurrentTimestamp()
{
    return UtcToDateTime(TimeInMillseconds()).ToString();
}

std::string TimeUtils::CurrentTimestampWithMs()
{
    const DateTime now = UtcToDateTime(TimeInMillseconds());
    // Fixed widths without separators make these texts sort by local time.
    return fmt::format("{:04}{:02}{:02}{:02}{:02}{:02}{:03}", now.year, now.month, now.day, now.hour, now.minute,
                       now.second, now.millisecond);
}

} // namespace Varnoki::Utils
