#pragma once

#include <chrono>
#include <future>
#include <memory>

#include "desktop/window/table_panel.h"
#include "engine/audio/playback.h"
#include "engine/gfx/gl_context.h"
#include "engine/gfx/painter.h"
#include "engine/ui/dissolve.h"

union SDL_Event;

namespace desk {

/// Shows the tablet and beside it the table, lets the app be heard, and makes a finger of the mouse.
class Window
{
public:
    /// Fails in plain words where there is no display.
    Window();

    /// Feeds what the person did to the app and the table. False once the window has been closed.
    bool TakeEvents();
    /// Draws, and returns when this frame has lasted so long.
    void Show(double seconds);

    engine::Painter& GetPainter() { return mPainter; }

private:
    using Wall = std::chrono::steady_clock;

    /// True if the tablet now lies elsewhere.
    bool Arrange();
    void Draw();
    void TellTableOfApp();
    void TakeMouse(const SDL_Event& event);
    void TakeDroppedFile(char* path);
    /// From the window's own points, which count from its upper left corner.
    engine::Vec2 PixelOf(int x, int y) const;
    engine::Vec2 OnTablet(engine::Vec2 pixel) const;

    std::future<void> mTableArt; ///< Is made while this thread loads the graphics driver.
    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> mWindow;
    engine::GlContext mContext;
    engine::Painter mPainter;
    engine::Dissolve mDissolve;
    engine::SoundDevice mSound;
    TablePanel mTable;

    // In pixels from the lower left corner.
    engine::PixelSize mSize;
    engine::Rect mScreenPlace, mTablePlace;

    bool mIsTouching = false;
    bool mHasShown = false, mHasRehearsed = false;
    Wall::time_point mFrameEnd, mNextLookAtApp;
};

} // namespace desk
