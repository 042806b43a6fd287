#pragma once

namespace Zelto {

/// Tells a game that its child has long heard nothing, and is to be told again what to do. Silence is measured once for
/// all of the app, so whoever asks first ends it for the others. What is always asked in the same words needs only a
/// Reminder in its scene.
class Patience
{
public:
    enum class Time
    {
        Game, ///< In a pause it is never over.
        Real
    };

    explicit Patience(float seconds = 30, Time time = Time::Game) : mSeconds(seconds), mTime(time) {}

    /// To be asked once a frame. It is never over before the game has waited for the child for some seconds.
    bool IsOver(bool isWaiting = true);
    /// The same for who may yet find nothing to say, and then will be told again some seconds later. Who speaks calls
    /// EndSilence.
    bool IsNearlyOver(bool isWaiting);
    static void EndSilence();

private:
    float mSeconds, mWaitedFor = 0;
    Time mTime;
};

} // namespace Zelto
