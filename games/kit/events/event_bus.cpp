/*
 * Keeps handlers by id in the order they were added, and sends to a copy of the list, so a handler
 * may add or remove others meanwhile; one added then waits for the next send.
 */
#include "games/kit/events/event_bus.h"

namespace Zelto {

void EventSender::AddListener(EventId id, EventHandler handler)
{
    // Handlers that would no longer run are cleared out here.
    std::erase_if(mHandlers[id], [](const EventHandler& old) { return !old.WouldRun(); });
    mHandlers[id].push_back(std::move(handler));
}

void EventSender::RemoveListener(EventId id, const EventHandler& handler)
{
    std::erase(mHandlers[id], handler);
}

void EventSender::SendMessage(EventId id, const EventArgument& argument) const
{
    for (const EventHandler& handler : HandlersOf(id))
        handler(argument);
}

bool EventSender::HasListener(EventId id) const
{
    return std::ranges::any_of(HandlersOf(id), &EventHandler::WouldRun);
}

std::vector<EventHandler> EventSender::HandlersOf(EventId id) const
{
    const auto found = mHandlers.find(id);
    return found == mHandlers.end() ? std::vector<EventHandler>() : found->second;
}

} // namespace Zelto
