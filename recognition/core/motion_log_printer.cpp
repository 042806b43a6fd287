#include "recognition/core/motion_log_printer.h"

#include <utility>

#include "foundation/app/host_values.h"
#include "foundation/log/log.h"
#include "recognition/core/marshal_helper.h"

namespace Zelto {

void MotionLogPrinter::Print(MotionState state, float fingerX, float fingerY)
{
    if (!HostValues::DEBUG && std::exchange(mLastState, state) == state)
        return;
    Log::I("motion: {} => ({}, {})", state == MotionState::NONE ? "NONE" : MarshalHelper::NameOf(state), fingerX,
           fingerY);
}

} // namespace Zelto
