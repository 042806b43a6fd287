// The drawing levels: what the frames of their stories cost the main thread, and how fast the pancake level plays
// unseen. The way to them is drawn too, so that they meet the shaders and glyphs that a child's run has by then.
// `./bench level slowest` also lists the dearest frames, of the story and then of the rest.

#include <algorithm>

#include <fmt/core.h>

#include "engine/time/clock.h"
#include "tests/bench/bench.h"
#include "tests/bench/played_app.h"

namespace bench {
namespace {

class MeteredLevel
{
public:
    explicit MeteredLevel(std::string_view wayThere) { mMeter.Play(wayThere); }

    void PlayStory(std::string_view piece) { std::ranges::copy(mMeter.Play(piece), std::back_inserter(mStory)); }
    /// The level's other frames: its opening behind the curtain, the teaching video, the photo.
    void PlayAround(std::string_view piece) { std::ranges::copy(mMeter.Play(piece), std::back_inserter(mAround)); }

    void DrawAndTakePhoto()
    {
        mApp.Play("level/drawing.piece"); // the child's work, between two frames
        PlayAround("level/shot.piece");
    }

    void Tell(const std::string& name, const Arguments& arguments) const
    {
        const auto worst = [](const std::vector<MeteredFrame>& frames) {
            return std::ranges::max(frames, {}, &MeteredFrame::milliseconds).milliseconds;
        };
        Report(name + "_ms", MeanMilliseconds(mStory), "ms");
        Report(name + "_worst_ms", worst(mStory), "ms");
        Report(name + "_worst_around_ms", worst(mAround), "ms");
        if (arguments == Arguments{"slowest"}) {
            ListSlowest(mStory);
            ListSlowest(mAround);
        }
    }

private:
    PlayedApp mApp;
    FrameMeter mMeter{mApp};
    std::vector<MeteredFrame> mStory, mAround;
};

void RunLevel(const Arguments& arguments)
{
    MeteredLevel level("../play/ways/pancake_door.piece");
    level.PlayAround("level/pancake_lesson.piece");
    level.DrawAndTakePhoto();
    level.PlayStory("level/story.piece");
    level.Tell("level", arguments);
}

void RunFruitLevel(const Arguments& arguments)
{
    MeteredLevel level("../play/ways/draw_map.piece");
    level.PlayAround("level/fruit_door.piece");
    for (const char* story : {"level/fruit_turn.piece", "level/story.piece"}) {
        level.PlayAround("level/fruit_lesson.piece");
        level.DrawAndTakePhoto();
        level.PlayStory(story);
    }
    level.Tell("fruit", arguments);
}

// By the wall, so that the waits for the vision library and the workers count too.
void RunLevelPlay(const Arguments&)
{
    PlayedApp app;
    app.Play("../play/ways/pancake_door.piece");

    const double wallBefore = WallSeconds(), playedBefore = engine::Clock::RealTime();
    for (const char* piece : {"pancake_lesson", "drawing", "shot", "story", "result"})
        app.Play(fmt::format("level/{}.piece", piece));
    Report("levelplay_x", (engine::Clock::RealTime() - playedBefore) / (WallSeconds() - wallBefore), "x");
}

const Benchmark kLevel{"level", RunLevel};
const Benchmark kFruitLevel{"fruit", RunFruitLevel};
const Benchmark kLevelPlay{"levelplay", RunLevelPlay};

} // namespace
} // namespace bench
