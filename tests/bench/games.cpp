// Every playthrough tests/bench/games/NAME.piece is a benchmark. It gives what the frames between its lines
// `measure start` and `measure stop` cost the main thread. `./bench NAME slowest` also lists the dearest of them.

#include <algorithm>

#include "engine/base/failure.h"
#include "engine/time/clock.h"
#include "tests/bench/bench.h"
#include "tests/bench/played_app.h"

namespace bench {
namespace {

/// When measuring started, stopped, started again, and so on.
std::vector<double> sMeasureSwitches;

const desk::Verb kMeasure{"measure", "start|stop", "the frames in between count", desk::Verb::Look,
                          [](desk::Words& words) {
                              if (size_t(words.OneOf({"start", "stop"})) != sMeasureSwitches.size() % 2)
                                  engine::Fail("Start and stop take turns");
                              sMeasureSwitches.push_back(engine::Clock::RealTime());
                          }};

void RunGame(const std::string& name, const Arguments& arguments)
{
    PlayedApp app;
    std::vector<MeteredFrame> frames = FrameMeter(app).Play("games/" + name + ".piece");
    std::erase_if(frames, [](const MeteredFrame& frame) {
        return (std::ranges::lower_bound(sMeasureSwitches, frame.time) - sMeasureSwitches.begin()) % 2 == 0;
    });
    if (frames.empty())
        engine::Fail("{}.piece measures no frame", name);

    Report(name + "_ms", MeanMilliseconds(frames), "ms");
    Report(name + "_worst_ms", std::ranges::max(frames, {}, &MeteredFrame::milliseconds).milliseconds, "ms");
    if (arguments == Arguments{"slowest"})
        ListSlowest(frames);
}

const std::vector<Benchmark> kGames = [] {
    std::vector<Benchmark> games;
    for (const auto& file : std::filesystem::directory_iterator(PiecesFolder() / "games"))
        if (const std::string name = file.path().stem(); file.path().extension() == ".piece")
            games.emplace_back(name, std::bind_front(RunGame, name));
    return games;
}();

} // namespace
} // namespace bench
