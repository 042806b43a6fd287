/*
 * Measures how long nothing has happened, by real time, so that a slowed game clock doesn't
 * matter. Watch adds each frame's time, while a touch or a noted change starts the count again.
 */
#include "foundation/app/presence.h"

#include <map>

#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "foundation/motion/engine.h"

namespace Zelto {
namespace {

constexpr float kLongestStillness = 10 * 60;

float sStillFor = 0;

} // namespace

bool Presence::IsSomebodyThere()
{
    return sStillFor < kLongestStillness;
}

void Presence::NoteChange()
{
    sStillFor = 0;
}

void Presence::NoteSeen(const std::string& what)
{
    static std::map<std::string, double> times;
    const auto [time, isNew] = times.try_emplace(what);
    if (isNew || Clock::RealTime() - time->second > kLongestStillness)
        NoteChange();
    // Every sight renews the time: seen at minutes 0, 9 and 18, a thing counts as a change only at
    // 0.
    time->second = Clock::RealTime();
}

void Presence::Watch()
{
    sStillFor = Input::IsTouched() ? 0 : sStillFor + Clock::RealFrameTime();
    Device::settings.keepsScreenAwake = Engine::Instance || IsSomebodyThere();
}

} // namespace Zelto
