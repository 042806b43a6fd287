#pragma once

#include "recognition/native/zelto.h"

namespace Zelto {

/// Logs the motion detector's reports: each change of state, and in debug mode every report.
class MotionLogPrinter
{
public:
    void Print(MotionState state, float fingerX = -1, float fingerY = -1);
    void Reset() { mLastState = MotionState::NONE; }

private:
    MotionState mLastState = MotionState::NONE;
};

} // namespace Zelto
