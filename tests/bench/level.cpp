// The pancake level: what a frame of its story costs the main thread, and how fast all of it plays unseen.
// `./bench level slowest` also lists the dearest frames, from the level's start on.

#include <algorithm>

#include "engine/time/clock.h"
#include "tests/bench/bench.h"
#include "tests/bench/played_app.h"

namespace bench {
namespace {

void RunLevel(const Arguments& arguments)
{
    PlayedApp app;
    app.Play("../play/ways/pancake_door.piece");
    FrameMeter meter(app);

    std::vector<MeteredFrame> frames = meter.Play("level/photo.piece");
    const std::vector<MeteredFrame> story = meter.Play("level/story.piece");
    Report("level_ms", MeanMilliseconds(story), "ms");
    Report("level_slowest_ms", std::ranges::max(story, {}, &MeteredFrame::milliseconds).milliseconds, "ms");

    std::ranges::copy(story, std::back_inserter(frames));
    if (arguments == Arguments{"slowest"})
        ListSlowest(frames);
}

// By the wall, so that the waits for the vision library and the workers count too.
void RunLevelPlay(const Arguments&)
{
    PlayedApp app;
    app.Play("../play/ways/pancake_door.piece");

    const double wallBefore = WallSeconds(), playedBefore = engine::Clock::RealTime();
    app.Play("level/photo.piece");
    app.Play("level/story.piece");
    app.Play("level/result.piece");
    Report("levelplay_x", (engine::Clock::RealTime() - playedBefore) / (WallSeconds() - wallBefore), "x");
}

const Benchmark kLevel{"level", RunLevel};
const Benchmark kLevelPlay{"levelplay", RunLevelPlay};

} // namespace
} // namespace bench
