#pragma once

#include "foundation/analytics/event_tracker.h"

namespace Zelto::Draw::Common {

inline void SendGameEvent(std::string_view eventId)
{
    EventTracker::SendEvent(eventId);
}

inline void SendGameEvent(std::string_view eventId, int gameId)
{
    EventTracker::SendEvent(eventId, {{"game_id", std::to_string(gameId)}});
}

} // namespace Zelto::Draw::Common
