#pragma once

#include <filesystem>
#include <functional>
#include <memory>

#include "desktop/app/door.h"
#include "desktop/app/options.h"
#include "desktop/app/run_folder.h"
#include "engine/time/frame.h"

namespace engine {
class Dissolve;
class GlContext;
class Painter;
} // namespace engine

namespace desk {

class Window;

/// The app with all that surrounds it at a desk: its folders, its doors and, unless headless, the window.
/// There is one in a process, because the app cannot start twice.
class Program
{
public:
    /// Opens the doors; the app has not started yet.
    Program(const Options& options, const RunFolder& folder);
    ~Program();
    static Program& Get();

    /// Runs the first frame, in which the boot scene comes up. Does nothing the second time.
    void StartApp();
    bool HasStarted() const { return mHasStarted; }

    /// One frame of the stepped clock. A window shows it, at the pace of the wall.
    void Step(double seconds);
    /// Runs on the wall's clock until the window is closed or the app quits.
    void RunForPerson();

    engine::Painter& GetPainter();
    /// What the screen shows, drawn at this size; with a dissolve for who looks at every frame.
    engine::Bitmap PictureOfScreen(engine::PixelSize size, engine::Dissolve* dissolve = nullptr);
    /// Saves what the screen shows as a PNG.
    void Shoot(const std::filesystem::path& file);

private:
    void CloseDoors();

    static inline Program* sInstance = nullptr;
    std::vector<const Door*> mOpenDoors;
    engine::FrameWork mDoorWork;
    std::unique_ptr<Window> mWindow;
    std::unique_ptr<engine::GlContext> mOffscreenContext;
    std::unique_ptr<engine::Painter> mOffscreenPainter;
    bool mHasStarted = false;
};

} // namespace desk
