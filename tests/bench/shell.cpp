// Plays the real app through its shell, draws every frame, and tells what the frames cost the main thread.
// `./bench shell slowest` also lists the dearest frames.

#include <algorithm>

#include "tests/bench/bench.h"
#include "tests/bench/played_app.h"

namespace bench {
namespace {

void RunShellTour(const Arguments& arguments)
{
    PlayedApp app;
    FrameMeter meter(app);

    std::vector<MeteredFrame> frames = meter.Play("shell/arrival.piece");
    // The window shows nothing before the consent scene. That first picture compiles the shaders, and is in start_s.
    const auto firstShown = std::ranges::find(frames, "01.Permission", &MeteredFrame::scene);
    Report("first_frame_ms", firstShown->milliseconds, "ms");
    frames.erase(frames.begin(), firstShown + 1);

    const std::vector<MeteredFrame> atHome = meter.Play("shell/planets.piece");
    frames.insert(frames.end(), atHome.begin(), atHome.end());
    std::ranges::copy(meter.Play("shell/pages.piece"), std::back_inserter(frames));

    std::ranges::sort(frames, std::greater(), &MeteredFrame::milliseconds);
    Report("home_ms", MeanMilliseconds(atHome), "ms");
    Report("scene_moving_ms", std::ranges::find(frames, false, &MeteredFrame::changedScene)->milliseconds, "ms");
    Report("scene_switch_ms", std::ranges::find(frames, true, &MeteredFrame::changedScene)->milliseconds, "ms");

    if (arguments == Arguments{"slowest"})
        ListSlowest(frames);
}

const Benchmark kShell{"shell", RunShellTour};

} // namespace
} // namespace bench
