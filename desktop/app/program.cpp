/*
 * Sets up what the app needs around it, drives its frames and takes it down again. The constructor
 * sets folders and hooks, opens the doors and then the window; StartApp runs the first frame.
 * After that either Step advances by a given time and fails when interrupted, or RunForPerson
 * follows the wall's clock and simply returns. Pictures of the screen go through GetPainter, which
 * uses the window's painter or makes one offscreen. The destructor relies on a fixed order, so
 * that the app ends before its doors close.
 */
#include "desktop/app/program.h"

#include <chrono>
#include <csignal>
#include <ranges>

#include "desktop/app/machine.h"
#include "desktop/host/desk_host.h"
#include "desktop/window/window.h"
#include "engine/assets/asset_source.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/gfx/gl_context.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/preferences.h"
#include "engine/time/clock.h"
#include "engine/ui/dissolve.h"
#include "foundation/app/app.h"
#include "foundation/host/message_schemas.h"
#include "foundation/threads/multi_thread_manager.h"
#include "shell/start/wiring.h"

namespace desk {

using namespace engine;

namespace {

/// After a hitch the app goes on where it was, instead of skipping what a child should have seen.
constexpr double kLongestFrameSeconds = 1.0 / 3;

// A signal handler may do little more than set a flag of this type; the frame loops look at it.
volatile std::sig_atomic_t sIsInterrupted = false;

} // namespace

Program::Program(const Options& options, const RunFolder& folder)
    : mDoorWork(Phase::Outside, [this] {
          for (const Door* door : mOpenDoors)
              if (door->steps.frame)
                  Guarded(door->steps.frame);
      })
{
    const Run run{folder.Path(), ProgramFolder(), options.IsStepped()};
    Varnoki::MultiThreadManager::GetInstance(); // the first use makes this the main thread
    SetLogHook(Zelto::App::RuntimeExceptionPrinter);
    SetFolders({run.folder / "app", run.folder / "cache", ContentFolder()});
    // Hidden texts are replaced in the order they were added, so a run folder inside the build
    // folder still shows as <run>.
    HideInTrace(run.folder, "<run>");
    HideInTrace(run.programFolder.parent_path(), "<build>");
    for (const int signal : {SIGINT, SIGTERM})
        std::signal(signal, [](int) { sIsInterrupted = true; });
    Device::PauseChanged().Add([](bool) { Preferences::Save(); }); // an app in the background may never come back
    if (!run.stepped)
        UseThisMachine();

    try {
        for (const Door* door : Door::All()) {
            if (door->steps.open)
                door->steps.open(run);
            // Added only once it has opened, so a door whose opening fails is not closed.
            mOpenDoors.push_back(door);
        }
        GetDeskHost().display.Hold(options.screen);
        if (options.debug)
            GetDeskHost().SetValue(Varnoki::Message(Zelto::MessageSchemas::UNITY_DEBUG));
        if (!options.headless)
            mWindow = std::make_unique<Window>();
    } catch (...) {
        // The destructor does not run for an object whose constructor throws, so the doors opened
        // so far are closed here.
        CloseDoors();
        throw;
    }
    sInstance = this;
}

Program::~Program()
{
    // The preferences are saved after the app has ended, to include what it sets while ending. The
    // instance is cleared last, so Get still works in the closing steps of the doors.
    Scene::Clear();
    if (mHasStarted)
        Zelto::EndApp();
    Preferences::Save();
    mWindow.reset();
    CloseDoors();
    sInstance = nullptr;
}

Program& Program::Get()
{
    if (!sInstance)
        Fail("The program is not running");
    return *sInstance;
}

void Program::CloseDoors()
{
    // The list is emptied before the first door closes, so a second call finds nothing to close.
    for (const Door* door : std::exchange(mOpenDoors, {}) | std::views::reverse)
        if (door->steps.close)
            Guarded(door->steps.close);
}

void Program::StartApp()
{
    // Set before the app starts, so that EndApp also follows a start that failed halfway.
    if (std::exchange(mHasStarted, true))
        return;
    Zelto::StartApp();
    RunFrame(0);
}

void Program::Step(double seconds)
{
    if (sIsInterrupted || (mWindow && !mWindow->TakeEvents()))
        Fail("Interrupted");
    if (Device::HasQuit())
        Fail("The app has quit");
    RunFrame(seconds);
    if (mWindow)
        mWindow->Show(seconds);
}

void Program::RunForPerson()
{
    using Wall = std::chrono::steady_clock;
    for (auto last = Wall::now(); !sIsInterrupted && !Device::HasQuit() && mWindow->TakeEvents();) {
        const auto now = Wall::now();
        // Measures from the start of one round to the next, including the wait in Show. It also
        // runs while paused, so the pause is not added to the first frame afterwards.
        const std::chrono::duration<double> passed = now - std::exchange(last, now);
        if (!Device::IsPaused() || Device::settings.runsInBackground)
            RunFrame(std::min(passed.count(), kLongestFrameSeconds));
        // A rate of 60 gives 1/60 s. Zero or a negative rate counts as 1, which avoids a division
        // by zero.
        mWindow->Show(1.0 / std::max(Device::settings.targetFrameRate, 1));
    }
}

Bitmap Program::PictureOfScreen(PixelSize size, Dissolve* dissolve)
{
    Painter& painter = GetPainter();
    Surface surface(size.width, size.height);
    painter.Begin(surface, Color{0, 0, 0});
    const Rect whole{{}, surface.AsTexture()->Size()};
    GetDeskHost().DrawScreen(painter, whole);
    if (dissolve)
        dissolve->DrawOver(whole);
    painter.End();
    return surface.Read();
}

void Program::Shoot(const std::filesystem::path& file)
{
    WriteFile(absolute(file), EncodePng(PictureOfScreen({Screen().width, Screen().height})));
}

Painter& Program::GetPainter()
{
    if (mWindow)
        return mWindow->GetPainter();
    // Only a run that is looked at pays for OpenGL.
    if (!mOffscreenPainter) {
        // The context comes first, as the painter needs a current one; both are kept for later
        // calls.
        mOffscreenContext = std::make_unique<GlContext>();
        mOffscreenPainter = std::make_unique<Painter>();
    }
    return *mOffscreenPainter;
}

} // namespace desk
