/*
 * Collects the engine's log and trace through hooks while a test runs, and moves the stepped clock
 * frame by frame.
 */
#include "tests/support/engine_test.h"

#include "engine/motion/tween.h"

namespace engine {

EngineTest::EngineTest()
{
    SetLogHook([this](const LogEntry& entry) {
        if (entry.level != LogLevel::Warning)
            mErrors.push_back(entry.text);
    });
    SetTraceHook(
        [this](std::string_view kind, std::string_view text) { mTrace.push_back(fmt::format("{} {}", kind, text)); });
}

EngineTest::~EngineTest()
{
    // The scene goes while the hooks still listen, so errors during its teardown count as well.
    // The hooks hold this object and must be gone before it is.
    Scene::Clear();
    KillAllTweens();
    SetLogHook({});
    SetTraceHook({});
    EXPECT_THAT(mErrors, testing::IsEmpty());
}

void EngineTest::RunFrames(int count)
{
    while (count-- > 0)
        RunFrame();
}

void EngineTest::RunSeconds(double seconds)
{
    // Rounds up to whole frames; the slack keeps a tiny rounding error from adding one.
    RunFrames(int(std::ceil((seconds - Clock::kSlack) / kSteppedFrameSeconds)));
}

bool EngineTest::RunUntil(const std::function<bool()>& holds, double limitSeconds)
{
    const double end = Clock::RealTime() + limitSeconds;
    while (!holds()) {
        if (Clock::RealTime() > end)
            return false;
        RunFrame();
    }
    return true;
}

} // namespace engine
