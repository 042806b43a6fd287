#include "tests/bench/played_app.h"

#include <algorithm>
#include <ranges>

#include <GLES3/gl3.h>

#include "desktop/app/trace.h"
#include "desktop/host/desk_host.h"
#include "engine/device/screen.h"
#include "engine/gfx/rehearsal.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "tests/bench/bench.h"

namespace bench {
namespace {

using namespace engine;

constexpr int kSlowestListed = 10;

} // namespace

PlayedApp::PlayedApp()
{
    desk::OpenTrace(false);
    mProgram.emplace(desk::Options{.headless = true, .play = "stepped", .screen = kPlayedScreen}, mFolder);
    mPlayer.emplace(desk::Player::Rules());
}

void PlayedApp::Play(std::string_view piece)
{
    mPlayer->Play(desk::ReadScript(PiecesFolder() / piece), 0);
}

double MeanMilliseconds(const std::vector<MeteredFrame>& frames)
{
    double sum = 0;
    for (const MeteredFrame& frame : frames)
        sum += frame.milliseconds;
    return sum / double(frames.size());
}

void ListSlowest(std::vector<MeteredFrame> frames)
{
    std::ranges::sort(frames, std::greater(), &MeteredFrame::milliseconds);
    for (const MeteredFrame& frame : frames | std::views::take(kSlowestListed))
        fmt::print("{:6.1f} ms at {:.3f} s {} {}\n", frame.milliseconds, frame.time,
                   frame.changedScene ? "opening" : "in", frame.scene);
}

FrameMeter::FrameMeter(PlayedApp& app) : mApp(app)
{
    PrepareTexturesFor(float(kPlayedScreen.height) / kCanvasHeight);
    mPainter.Begin(mScreen, Color{0, 0, 0});
    Rehearse(mPainter);
    mPainter.End();
}

std::vector<MeteredFrame> FrameMeter::Play(std::string_view piece)
{
    mLastEnd = ThreadMilliseconds();
    mApp.Play(piece);
    return std::exchange(mFrames, {});
}

void FrameMeter::EndFrame()
{
    if (mFrames.size() % (100 / Amount(100)) == 0) { // Each, or one in a hundred.
        mPainter.Begin(mScreen, Color{0, 0, 0});
        desk::GetDeskHost().DrawScreen(mPainter, {{}, mScreen.AsTexture()->Size()});
        mDissolve.DrawOver({{}, mScreen.AsTexture()->Size()});
        mPainter.End();
    }
    glFinish();
    const double now = ThreadMilliseconds();
    mFrames.push_back({now - std::exchange(mLastEnd, now), Clock::RealTime(), Scene::Name(),
                       std::exchange(mLoadCount, Scene::LoadCount()) != Scene::LoadCount()});
}

} // namespace bench
