#include "recognition/core/request_loop.h"

#include "foundation/app/host_values.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

void RequestLoop::Disable()
{
    mIsEnabled = false;
    CallOffWait();
}

void RequestLoop::RequestAfter(float seconds, void (*request)())
{
    const auto requestIfStillWanted = [this, request, number = ++mWaitNumber] {
        if (mIsEnabled && number == mWaitNumber)
            request();
    };
    BehaviourExtension::WaitMoment(HostValues::sApp, seconds, {this, requestIfStillWanted});
}

} // namespace Zelto
