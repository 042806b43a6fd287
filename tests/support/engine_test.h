#pragma once

#include "engine/base/log.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"
#include "tests/support/temporary_folders.h"

#include <gmock/gmock.h>

namespace engine {

/// A test on the stepped clock, with empty data and cache folders. An error line of the engine that the test does not
/// take fails it.
class EngineTest : public testing::Test
{
protected:
    EngineTest();
    ~EngineTest() override;

    static void RunFrames(int count);
    static void RunSeconds(double seconds);
    /// Runs frames until the condition holds; false if it doesn't within that much stepped time.
    static bool RunUntil(const std::function<bool()>& holds, double limitSeconds = 60);

    /// The engine's error lines and failures since the last call.
    std::vector<std::string> TakeErrors() { return std::exchange(mErrors, {}); }
    /// The trace since the last call, as "kind text".
    std::vector<std::string> TakeTrace() { return std::exchange(mTrace, {}); }

private:
    TemporaryFolders mFolders;
    std::vector<std::string> mErrors, mTrace;
};

} // namespace engine
