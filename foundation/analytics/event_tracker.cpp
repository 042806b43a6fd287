/*
 * Packs usage events as Base64 of JSON and sends them to the host over the message bridge.
 * SendEvent adds what is known of the device at that moment, trims the name and leaves the
 * encoding to EventMessage. Phone numbers are hidden in the finished text, so names and values are
 * both covered before it is logged or sent.
 */
#include "foundation/analytics/event_tracker.h"

#include "foundation/app/host_values.h"
#include "foundation/host/message_bridge.h"
#include "foundation/log/log.h"
#include "foundation/log/phone_numbers.h"

namespace Zelto {
namespace {

constexpr std::string_view kWhiteSpace = " \t\n\v\f\r";

std::string TrimmedEventName(std::string_view name)
{
    // For a name of white space alone, find_last_not_of gives npos, and npos + 1 wraps to 0: the
    // name becomes empty, and the next line must not search it for a start.
    name = name.substr(0, name.find_last_not_of(kWhiteSpace) + 1);
    return std::string(name.empty() ? name : name.substr(name.find_first_not_of(kWhiteSpace)));
}

} // namespace

void EventTracker::SendEvent(std::string_view name, EventValues values)
{
    if (name.empty())
        return Log::E("Event name is null or empty!");
    values.emplace_back(EventConstants::KEY_NETWORK, HostValues::SYSTEM_NETWORK);
    values.emplace_back(EventConstants::KEY_SYSTEM_VERSION, HostValues::SYSTEM_VERSION);
    values.emplace_back(EventConstants::KEY_DEVICE_MODEL, HostValues::DEVICE_MODEL);
    const EventMessage event{TrimmedEventName(name), std::move(values)};
    MessageBridge::SendMessage(MessageSchemas::APP_EVENT, event.ToString());
}

void EventTracker::SendEventWithMessage(std::string_view name, std::string_view message)
{
    SendEvent(name, {{EventConstants::KEY_MESSAGE, std::string(message.empty() ? "Message is missing!" : message)}});
}

std::string EventMessage::ToString() const
{
    Json json = Json::Object({{"name", name}});
    if (values.empty())
        return Base64::Encode(json.Dump());

    Json& entries = json.Add("values", Json::Object());
    for (const auto& [key, value] : values)
        entries.Set(key, value);
    const std::string text = Varnoki::Utils::HidePhoneNumbers(json.Dump()); // the log shows it encoded, too
    Log::I("Event message: {}", text);
    return Base64::Encode(text);
}

} // namespace Zelto
