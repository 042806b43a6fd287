/*
 * Holds the time of the current frame, which only Advance moves on. Game time follows the time
 * scale and real time does not. The date is either counted from real time on the stepped clock or
 * read from the machine. The atomic values are those that UtcMilliseconds and LocalTime need on
 * other threads; the plain ones belong to the main thread.
 */
#include "engine/time/clock.h"

#include <algorithm>
#include <atomic>
#include <chrono>

namespace engine::Clock {
namespace {

constexpr std::int64_t kSteppedStart = 1'767'261'600'000; // 2026-01-01 10:00 UTC

double sGameTime = 0;
float sFrameTime = 0, sRealFrameTime = 0, sTimeScale = 1;
std::int64_t sFrameNumber = 0;

std::atomic<double> sRealTime = 0;
std::atomic<bool> sIsStepped = true;
std::atomic<std::int64_t> sUtcAtStart = kSteppedStart;
std::atomic<int> sUtcOffsetMinutes = 0;

std::int64_t MillisecondsSinceStart()
{
    // The slack comes before the cut to whole numbers, so a sum of 0.9999999 seconds gives 1000
    // and not 999.
    return std::int64_t((sRealTime + kSlack) * 1000);
}

} // namespace

float FrameTime()
{
    return sFrameTime;
}

double GameTime()
{
    return sGameTime;
}

float RealFrameTime()
{
    return sRealFrameTime;
}

double RealTime()
{
    return sRealTime;
}

std::int64_t FrameNumber()
{
    return sFrameNumber;
}

float TimeScale()
{
    return sTimeScale;
}

void SetTimeScale(float scale)
{
    sTimeScale = std::max(scale, 0.f);
}

std::int64_t UtcMilliseconds()
{
    using namespace std::chrono;
    if (sIsStepped)
        return sUtcAtStart + MillisecondsSinceStart();
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::tm LocalTime(std::int64_t utcMilliseconds)
{
    std::tm time{};
    std::time_t seconds = utcMilliseconds / 1000;
    if (sIsStepped) {
        // Shifting the time and then reading it as UTC keeps the machine's time zone out: with an
        // offset of 120 minutes, 10:00 UTC reads 12:00.
        seconds += sUtcOffsetMinutes * 60;
        gmtime_r(&seconds, &time);
        time.tm_gmtoff = sUtcOffsetMinutes * 60;
    } else {
        localtime_r(&seconds, &time);
    }
    return time;
}

Deadline::Deadline(double seconds) : mTime(sGameTime + seconds), mFrame(sFrameNumber) {}

bool Deadline::HasCome() const
{
    return sGameTime + kSlack >= mTime && sFrameNumber > mFrame && sFrameTime > 0;
}

bool IsStepped()
{
    return sIsStepped;
}

void FollowWall()
{
    sIsStepped = false;
}

void SetUtc(std::int64_t utcMilliseconds)
{
    // Takes off what has already passed: 5000 ms into the run, a date of 20000 is stored as 15000
    // and reads 20000 right now.
    sUtcAtStart = utcMilliseconds - MillisecondsSinceStart();
}

void SetUtcOffset(int minutes)
{
    sUtcOffsetMinutes = minutes;
}

void Advance(double seconds)
{
    ++sFrameNumber;
    sRealFrameTime = float(seconds);
    sRealTime = sRealTime + seconds;
    sFrameTime = float(seconds * sTimeScale);
    sGameTime += seconds * sTimeScale;
}

} // namespace engine::Clock
