#pragma once

#include <optional>

#include "engine/time/clock.h"
#include "recognition/services/animal_math_service.h"

namespace AnimalMath {

/// Tells when a child who does nothing is to be reminded: each time a little later, and five times at most.
struct ReminderClock
{
    static constexpr int kMostReminders = 5, kSecondsMoreEachTime = 5;
    static constexpr float kSecondsToRead = 1, kLongestWaitForHand = 2;
    /// Longer than the silence between any two reminders.
    static constexpr float kLongestSilence = 38;

    float seconds = 0;
    int targetTime = 0, times = 0;
    std::optional<float> waitedForHand = {}; ///< Only counted once the reminder is overdue.

    /// Something has changed.
    void Restart(int firstAfter) { *this = {0, firstAfter}; }
    /// The next one is due now, however often the child has been reminded.
    void Hurry() { seconds = float(targetTime), times = 0, waitedForHand = waitedForHand.value_or(0); }

    /// To be asked in each frame in which the child is waited for. What a moving hand lays is read first, but a child
    /// whose hands never rest isn't left in silence.
    bool IsDue()
    {
        if (Zelto::AnimalMathService::IsHandMoving()) {
            if (waitedForHand)
                *waitedForHand += engine::Clock::FrameTime();
            if (waitedForHand.value_or(0) < kLongestWaitForHand)
                seconds = std::min(seconds, float(targetTime) - kSecondsToRead);
        }
        if (times >= kMostReminders || (seconds += engine::Clock::FrameTime()) < float(targetTime))
            return false;
        *this = {0, targetTime + kSecondsMoreEachTime, times + 1};
        return true;
    }
};

} // namespace AnimalMath
