#pragma once

namespace Zelto {

/// Asks for the next frame a while after a detection, if its service is still enabled then. Only the newest wait
/// counts, so that there is never more than one chain of requests. Main thread only; lives as long as the app.
class RequestLoop
{
public:
    bool IsEnabled() const { return mIsEnabled; }
    void Enable() { mIsEnabled = true; }
    void Disable();

    void RequestAfter(float seconds, void (*request)());
    void CallOffWait() { ++mWaitNumber; }

private:
    bool mIsEnabled = false;
    unsigned mWaitNumber = 0;
};

} // namespace Zelto
