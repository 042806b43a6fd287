#pragma once

#include <cstdint>
#include <ctime>

/// The one clock. Times are seconds. It stands still within a frame, and is stepped unless told to follow the wall.
namespace engine::Clock {

/// Length of this frame and time since the start; both follow the time scale.
float FrameTime();
double GameTime();

/// The same, whatever the time scale.
float RealFrameTime();
double RealTime();

std::int64_t FrameNumber();

float TimeScale();
void SetTimeScale(float scale);

/// Since the Unix epoch. These two may be read on any thread.
std::int64_t UtcMilliseconds();
std::tm LocalTime(std::int64_t utcMilliseconds = UtcMilliseconds());

/// Sums of frame times are not exact. Everything that ends at a time allows this much, so equal lengths end together.
constexpr double kSlack = 1e-5;

/// A moment of game time that comes at the earliest in the next frame, and never while time stands still.
class Deadline
{
public:
    explicit Deadline(double seconds = 0);
    bool HasCome() const;

private:
    double mTime;
    std::int64_t mFrame;
};

// For the program around the app.

bool IsStepped();
/// Date and time of day come from the machine, and nobody waits for answers from outside.
void FollowWall();
/// Sets the date of the stepped clock, which goes on from there with the frames.
void SetUtc(std::int64_t utcMilliseconds);
void SetUtcOffset(int minutes);
/// RunFrame calls this.
void Advance(double seconds);

} // namespace engine::Clock
