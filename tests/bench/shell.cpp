// Plays the real app through its shell, draws every frame, and tells what the frames cost the main thread.
// `./bench shell slowest` also lists the dearest frames.

#include <algorithm>
#include <span>

#include <GLES3/gl3.h>

#include "desktop/app/program.h"
#include "desktop/app/trace.h"
#include "desktop/host/desk_host.h"
#include "desktop/play/player.h"
#include "engine/device/screen.h"
#include "engine/gfx/gl_context.h"
#include "engine/gfx/painter.h"
#include "engine/gfx/surface.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "tests/bench/bench.h"

namespace bench {
namespace {

using namespace engine;

constexpr PixelSize kShellScreen{750, 1334};
constexpr size_t kSlowestListed = 10;

struct ShellFrame
{
    double milliseconds, time;
    std::string scene;
    bool changedScene;
};

/// Draws each frame as the window does. A frame's cost runs from the end of the one before it, so it includes the
/// playthrough's own work, and whole web exchanges, which only the stepped clock does on the main thread.
class FrameMeter
{
public:
    FrameMeter() { PrepareTexturesFor(float(kShellScreen.height) / kCanvasHeight); }

    std::vector<ShellFrame> Play(desk::Player& player, std::string_view piece)
    {
        const auto steps = desk::ReadScript(desk::ProgramFolder() / "../../tests/bench/shell" / piece);
        mLastEnd = ThreadMilliseconds();
        player.Play(steps, 0);
        return std::exchange(mFrames, {});
    }

private:
    void EndFrame()
    {
        mPainter.Begin(mScreen, Color{0, 0, 0});
        desk::GetDeskHost().DrawScreen(mPainter, {{}, mScreen.AsTexture()->Size()});
        mPainter.End();
        glFinish();
        const double now = ThreadMilliseconds();
        mFrames.push_back({now - std::exchange(mLastEnd, now), Clock::RealTime(), Scene::Name(),
                           std::exchange(mLoadCount, Scene::LoadCount()) != Scene::LoadCount()});
    }

    const GlContext mContext;
    Painter mPainter;
    Surface mScreen{kShellScreen.width, kShellScreen.height};
    std::vector<ShellFrame> mFrames;
    double mLastEnd = 0;
    int mLoadCount = 0;
    const FrameWork mWork{Phase::Sweep, [this] { EndFrame(); }};
};

void RunShell(const Arguments& arguments)
{
    desk::OpenTrace(false);
    const desk::RunFolder folder;
    desk::Program program({.headless = true, .play = "stepped", .screen = kShellScreen}, folder);
    desk::Player player({});
    FrameMeter meter;

    std::vector<ShellFrame> frames = meter.Play(player, "arrival.piece");
    const std::vector<ShellFrame> atHome = meter.Play(player, "planets.piece");
    frames.insert(frames.end(), atHome.begin(), atHome.end());
    std::ranges::copy(meter.Play(player, "pages.piece"), std::back_inserter(frames));

    double homeSum = 0;
    for (const ShellFrame& frame : atHome)
        homeSum += frame.milliseconds;
    std::ranges::sort(frames, std::greater(), &ShellFrame::milliseconds);
    Report("home_ms", homeSum / double(atHome.size()), "ms");
    Report("scene_moving_ms", std::ranges::find(frames, false, &ShellFrame::changedScene)->milliseconds, "ms");
    Report("scene_switch_ms", std::ranges::find(frames, true, &ShellFrame::changedScene)->milliseconds, "ms");

    if (arguments == Arguments{"slowest"})
        for (const ShellFrame& frame : std::span(frames).first(kSlowestListed))
            fmt::print("{:6.1f} ms at {:.3f} s {} {}\n", frame.milliseconds, frame.time,
                       frame.changedScene ? "opening" : "in", frame.scene);
}

const Benchmark kShell{"shell", RunShell};

} // namespace
} // namespace bench
