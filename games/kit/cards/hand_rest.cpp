#include "games/kit/cards/hand_rest.h"

#include "engine/time/clock.h"
#include "recognition/services/card_service.h"

namespace Zelto {
namespace {

constexpr float kLongestWait = 5;

} // namespace

engine::Routine LetHandRest()
{
    const engine::Clock::Deadline longest(kLongestWait);
    co_await engine::Until([&] { return longest.HasCome() || !CardService::IsHandMoving(); });
}

} // namespace Zelto
