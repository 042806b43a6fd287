/*
 * Waits until the card service reports neither a moving hand nor doubt, or until the deadline has
 * come.
 */
#include "games/kit/cards/hand_rest.h"

#include "engine/time/clock.h"
#include "recognition/services/card_service.h"

namespace Zelto {

engine::Routine LetHandRest(float longest)
{
    const engine::Clock::Deadline end(longest);
    co_await engine::Until([&] { return end.HasCome() || !(CardService::IsHandMoving() || CardService::IsInDoubt()); });
}

} // namespace Zelto
