#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Zelto {

/// Keys and values in the order they were added.
using EventValues = std::vector<std::pair<std::string, std::string>>;

/// Reports usage to the host, which records it. Main thread only.
struct EventTracker
{
    /// Adds the network, the system's version and the device's model after the caller's values.
    static void SendEvent(std::string_view name, EventValues values = {});
    static void SendEventWithMessage(std::string_view name, std::string_view message);
};

/// The payload of "app/event".
struct EventMessage
{
    std::string name;
    EventValues values;

    /// The Base64 of its JSON.
    std::string ToString() const;
};

namespace EventConstants {
inline constexpr char KEY_TIME[] = "time";
inline constexpr char KEY_NETWORK[] = "network";
inline constexpr char KEY_PLATFORM[] = "platform";
inline constexpr char KEY_PHONE[] = "phone";
inline constexpr char KEY_DEVICE_MODEL[] = "model";
inline constexpr char KEY_DEVICE_ID[] = "device_id";
inline constexpr char KEY_SYSTEM_VERSION[] = "system_version";
inline constexpr char KEY_URL[] = "url";
inline constexpr char KEY_TYPE[] = "type";
inline constexpr char KEY_MESSAGE[] = "message";
inline constexpr char KEY_COST[] = "cost";
inline constexpr char KEY_VALUE[] = "value";
inline constexpr char KEY_DURATION[] = "duration";
} // namespace EventConstants

} // namespace Zelto
