#pragma once

namespace Zelto {

/// Tells a game that its child has long heard nothing, and is to be told again what to do.
class Patience
{
public:
    explicit Patience(float seconds = 30) : mSeconds(seconds) {}

    /// To be asked once a frame. Only silence in which the game waits for the child counts.
    bool IsOver(bool isWaiting = true);

private:
    float mSeconds, mQuietFor = 0;
};

} // namespace Zelto
