#pragma once

#include "engine/scene/component.h"
#include "engine/time/clock.h"
#include "recognition/services/animal_math_service.h"

namespace AnimalMath {

/// Tells when a child who does nothing is to be reminded: each time a little later, and five times at most.
struct ReminderClock
{
    static constexpr int kMostReminders = 5, kSecondsMoreEachTime = 5;
    /// Longer than the silence between any two reminders.
    static constexpr float kLongestSilence = 38;

    float seconds = 0;
    int targetTime = 0, times = 0;
    std::optional<Zelto::TaskHandle> look = {};

    /// To be asked in each frame in which the child is waited for. What it is just laying is read first.
    bool IsDue(Zelto::Component& host)
    {
        if (times >= kMostReminders || (seconds += engine::Clock::FrameTime()) < float(targetTime))
            return false;
        if (!look)
            look = host.Start(AnimalMathService::LookAfterRest());
        if (!look->HasFinished())
            return false;
        *this = {0, targetTime + kSecondsMoreEachTime, times + 1};
        return true;
    }
};

} // namespace AnimalMath
