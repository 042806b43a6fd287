#pragma once

#include <any>
#include <map>
#include <typeindex>

#include "engine/base/callback.h"
#include "foundation/prelude.h"

namespace Zelto {

/// What travels with an event: a copy of any value, or nothing.
using EventArgument = std::any;
using EventHandler = Callback<const EventArgument&>;

template <class T>
T ArgumentAs(const EventArgument& argument)
{
    const T* value = std::any_cast<T>(&argument);
    if (!value)
        Fail("The event carries another argument than its handler expects");
    return *value;
}

/// A member of any enumeration. Equal numbers of two enumerations are two ids.
struct EventId
{
    template <class Enum>
    requires std::is_enum_v<Enum> EventId(Enum id) : type(typeid(Enum)), value(static_cast<int>(id)) {}
    auto operator<=>(const EventId&) const = default;

    std::type_index type;
    int value;
};

/// Ordered lists of handlers by id. A handler whose owner is being destroyed counts as removed.
class EventSender
{
public:
    void AddListener(EventId id, EventHandler handler);
    /// Removes every occurrence.
    void RemoveListener(EventId id, const EventHandler& handler);
    /// Calls the handlers that the id has now. A failure ends the send and goes on to the sender.
    void SendMessage(EventId id, const EventArgument& argument = {}) const;
    bool HasListener(EventId id) const;
    void Clear() { mHandlers.clear(); }

private:
    std::vector<EventHandler> HandlersOf(EventId id) const;

    std::map<EventId, std::vector<EventHandler>> mHandlers;
};

/// A static bus. A series gets its own by `struct EventManager : EventBus<EventManager> {};`.
template <class Owner>
class EventBus
{
public:
    static void AddListener(EventId id, EventHandler handler) { sender.AddListener(id, std::move(handler)); }
    static void RemoveListener(EventId id, const EventHandler& handler) { sender.RemoveListener(id, handler); }
    static void SendMessage(EventId id, const EventArgument& argument = {}) { sender.SendMessage(id, argument); }
    static bool HasListener(EventId id) { return sender.HasListener(id); }
    static void Clear() { sender.Clear(); }

private:
    static inline EventSender sender;
};

} // namespace Zelto
