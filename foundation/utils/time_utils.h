#pragma once

#include <cstdint>
#include <string>

namespace Varnoki::Utils {

/// A moment in the device's local time. Month and day count from 1.
struct DateTime
{
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, millisecond = 0;

    std::string ToString() const; ///< "2024-06-01 09:30:00"
};

namespace TimeUtils {

/// Now, since 1970-01-01 00:00 UTC.
std::int64_t TimeInMillseconds();
DateTime UtcToDateTime(std::int64_t milliseconds);

// The file system counts in ticks: see engine/storage/files.h.
std::int64_t TicksToMilliseconds(std::int64_t ticks);
std::int64_t MillisecondsToTicks(std::int64_t milliseconds);

std::string CurrentTimestamp();       ///< "2024-06-01 09:30:00"
std::string CurrentTimestampWithMs(); ///< "20240601093000123"

} // namespace TimeUtils
} // namespace Varnoki::Utils

namespace Zelto {
using Varnoki::Utils::DateTime;
namespace TimeUtils = Varnoki::Utils::TimeUtils;
} // namespace Zelto
