/*
 * Runs the desktop window: the tablet's screen stands on the left, the table panel on the right,
 * and both are painted and fed with input here. `Arrange` works out the two places from the
 * window's size, and events and drawing both go by them. SDL's events are turned into pixels from
 * the lower left corner, then passed either to the app's `Input` or to the panel. `Show` paints a
 * frame and sleeps until its end, while `TakeEvents` empties the event queue and reports when the
 * window is to close.
 */
#include "desktop/window/window.h"

#include <thread>

#include <SDL.h>

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/doors/games/game.h"
#include "desktop/host/desk_host.h"
#include "desktop/host/thumb.h"
#include "desktop/table/art.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/gfx/rehearsal.h"
#include "engine/gfx/shapes.h"
#include "engine/input/input.h"
#include "shell/kit/game_navi_back_button.h"

namespace desk {

using namespace engine;

namespace {

constexpr char kTitle[] = "Zelto";
constexpr PixelSize kFirstSize{1440, 920}, kSmallestSize{480, 320};
constexpr float kMostOfDisplay = 0.9f;
constexpr int kBezelStepDegrees = 15;
constexpr std::chrono::milliseconds kBetweenLooksAtApp{200};

constexpr float kGap = 0.02f, kBezel = 0.018f;                       // of the window's height
constexpr float kWidestTablet = 0.56f, kWidestUprightTablet = 0.38f; // of its width

constexpr float kThumb = 0.06f; // of the tablet's height
constexpr Color kThumbColor = Color::Hex(0xE8B796, 0.75f);
constexpr Color kDeskColor = Color::Hex(TablePanel::kBehind), kBezelColor = Color::Hex(TablePanel::kTabletCase);

constexpr std::pair<SDL_Keycode, Key> kKeys[] = {
    {SDLK_ESCAPE, Key::Back}, {SDLK_AC_BACK, Key::Back}, {SDLK_a, Key::A},
    {SDLK_q, Key::Q},         {SDLK_w, Key::W},          {SDLK_z, Key::Z},
    {SDLK_F1, Key::F1},       {SDLK_MINUS, Key::Minus},  {SDLK_EQUALS, Key::Equals},
};

void SetIcon(SDL_Window* window, Picture icon)
{
    // The surface borrows the icon's pixels without copying them, so `icon` must live until it is
    // freed. SDL keeps a copy of its own for the window.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.width, icon.height, 32,
                                                              icon.width * 4, SDL_PIXELFORMAT_ARGB8888);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

SDL_Window* OpenWindow()
{
    // Without this, SDL turns an interrupt from the terminal into a quit event. The next hint lets
    // the click that brings the window to the front count as a press too.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // Left to itself, SDL falls back to a window that nobody can see.
    const bool hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    const std::string_view driver = hasVideo ? SDL_GetCurrentVideoDriver() : "";
    // The invisible drivers are accepted when the environment variable is set, as somebody then
    // chose the driver.
    if (!hasVideo || ((driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER")))
        Fail("There is no display for a window. --headless plays without one; see --help");

    // If the display's bounds cannot be read, these values remain, and 0.9 of twice the first size
    // still leaves the first size as the smaller. On a usable area of 1366 by 768 the window
    // becomes 1229 by 691.
    SDL_Rect room{0, 0, kFirstSize.width * 2, kFirstSize.height * 2};
    SDL_GetDisplayUsableBounds(0, &room);
    // SDL takes the GL attributes into account when it creates the window, so they must be
    // requested before that.
    GlContext::RequestAttributes();
    SDL_Window* window = SDL_CreateWindow(kTitle, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          std::min(kFirstSize.width, int(float(room.w) * kMostOfDisplay)),
                                          std::min(kFirstSize.height, int(float(room.h) * kMostOfDisplay)),
                                          SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window)
        Fail("The window cannot be opened: {}", SDL_GetError());
    SDL_SetWindowMinimumSize(window, kSmallestSize.width, kSmallestSize.height);
    SetIcon(window, *ArtOf("icon-crayon"));
    return window;
}

void CloseWindow(SDL_Window* window)
{
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void TakeKey(const SDL_KeyboardEvent& event)
{
    const SDL_Keycode code = event.keysym.sym;
    // These keys are taken before the check for repeats, so holding Backspace goes on erasing.
    // Typed characters arrive apart from this, as `SDL_TEXTINPUT`.
    if (code == SDLK_BACKSPACE)
        return Input::TypeText("\b");
    if (code == SDLK_RETURN || code == SDLK_KP_ENTER)
        return Input::TypeText("\n");
    if (code == SDLK_v && (event.keysym.mod & KMOD_CTRL) && Input::WantsText()) {
        // SDL hands over a copy of the clipboard's text, which must be given back with `SDL_free`.
        const std::unique_ptr<char, void (*)(void*)> copied(SDL_GetClipboardText(), SDL_free);
        return Input::TypeText(copied.get());
    }
    // What is typed into a field is no key for the game.
    if (event.repeat || (Input::WantsText() && code != SDLK_ESCAPE))
        return;
    if (code == SDLK_F2)
        GetDeskHost().display.Turn();
    // This needs the digits to follow one another in `Key` as they do in SDL: `SDLK_3` gives
    // `Digit0` + 3.
    if (code >= SDLK_0 && code <= SDLK_9)
        Input::PressKey(Key(int(Key::Digit0) + code - SDLK_0));
    for (const auto& [known, key] : kKeys)
        if (code == known)
            Input::PressKey(key);
}

void TakeWindowEvent(const SDL_WindowEvent& event)
{
    // Losing the focus does not pause the app, only minimizing does. Gaining focus also ends the
    // pause.
    if (event.event == SDL_WINDOWEVENT_MINIMIZED)
        Device::SetPaused(true);
    else if (event.event == SDL_WINDOWEVENT_RESTORED || event.event == SDL_WINDOWEVENT_MAXIMIZED ||
             event.event == SDL_WINDOWEVENT_FOCUS_GAINED)
        Device::SetPaused(false);
}

/// Keeps the machine's keyboard and screen saver as the app wants them.
void FollowDeviceSettings()
{
    // SDL is called only when its state differs from the wanted one, as this runs at each round of
    // events.
    if (Input::WantsText() != bool(SDL_IsTextInputActive()))
        Input::WantsText() ? SDL_StartTextInput() : SDL_StopTextInput();
    // The two flags mean opposite things, so being equal is the mismatch: if the app wants the
    // screen awake and the saver is enabled, the saver is switched off.
    if (Device::settings.keepsScreenAwake == bool(SDL_IsScreenSaverEnabled()))
        Device::settings.keepsScreenAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

/// A line round the screen, which also rounds its corners. A filled shape behind it would cost a layer of pixels.
void DrawBezel(Painter& painter, const Rect& screen, float width)
{
    // The corner arcs have their centres `width` inside the screen's corners and a radius of 1.5 *
    // `width` - 1. For a width of 18 that is 26, so a line centred on it runs from 17 to 35: it
    // covers one pixel of the screen's edge and reaches 17 beyond it, leaving no seam.
    const Vec2 reach = screen.Size() / 2 - Vec2{width, width};
    std::vector<Vec2> way;
    // The corners go counterclockwise from the upper right, in step with `quarter`, so that each
    // arc starts where the straight side from the last one ends. Seven points to a corner and the
    // closing one make 29.
    for (int quarter = 0; const Vec2 side : {Vec2{1, 1}, Vec2{-1, 1}, Vec2{-1, -1}, Vec2{1, -1}}) {
        for (int degrees = 0; degrees <= 90; degrees += kBezelStepDegrees) {
            const float angle = float(90 * quarter + degrees) * kRadiansPerDegree;
            way.push_back(screen.Center() + reach * side + Vec2{std::cos(angle), std::sin(angle)} * (1.5f * width - 1));
        }
        ++quarter;
    }
    way.push_back(way.front());
    DrawLine(painter, {}, way, width, kBezelColor);
}

} // namespace

// The panel's pictures are prepared on another thread while this one opens the window. `std::ref`
// is needed because `std::async` would otherwise copy its argument.
Window::Window()
    : mTableArt(std::async(std::launch::async, TablePanel::PrepareArt, std::ref(TheTable()))),
      mWindow(OpenWindow(), CloseWindow), mContext(mWindow.get()), mDissolve(mPainter, kBezelColor), mTable(TheTable())
{
    SDL_GL_SetSwapInterval(1);
    Scene::LoadFailed().Add({this, [this] { mTable.Complain("That scene cannot be shown. The terminal says why"); }});
    // The places must be known before the first event, since `OnTablet` divides by the height of
    // the tablet's place.
    Arrange();
}

bool Window::Arrange()
{
    // These are pixels, which on a dense display are more than the window units that SDL uses for
    // the mouse.
    SDL_GL_GetDrawableSize(mWindow.get(), &mSize.width, &mSize.height);
    const Vec2 size{float(mSize.width), float(mSize.height)}, screen{float(Screen().width), float(Screen().height)};
    const float gap = size.y * kGap, margin = gap + size.y * kBezel;

    // The tablet is as large as both height and width allow. With a window of 1440 by 920 and a
    // screen of 1280 by 800, the height would allow 1.06 but the width only 806.4 / 1280 = 0.63,
    // so it is shown at 806 by 504. The table gets the remaining 545.7 in width.
    const float widest = size.x * (screen.x < screen.y ? kWidestUprightTablet : kWidestTablet);
    const float scale = std::min((size.y - 2 * margin) / screen.y, widest / screen.x);
    // Size and corner are rounded so that the screen's edges fall on whole pixels.
    const Vec2 shown{std::round(screen.x * scale), std::round(screen.y * scale)};
    const Vec2 room{size.x - shown.x - 2 * margin - gap, size.y - 2 * gap};
    const Vec2 table = Fitted(TablePanel::kSize, {{}, room}).Size();
    // Width that the table cannot use is shared: half goes to the left of the tablet, the rest
    // ends up right of the table.
    const Vec2 corner{std::round(margin + (room.x - table.x) / 2), std::round((size.y - shown.y) / 2)};
    const Rect before = std::exchange(mScreenPlace, {corner, corner + shown});
    mTablePlace = Around({mScreenPlace.max.x + margin + table.x / 2, size.y / 2}, table);
    PrepareTexturesFor(shown.y / kCanvasHeight);
    return mScreenPlace.min != before.min || mScreenPlace.max != before.max;
}

Vec2 Window::PixelOf(int x, int y) const
{
    int width = 1, height = 1;
    SDL_GetWindowSize(mWindow.get(), &width, &height);
    // SDL counts from the top in window units; this gives the middle of that unit in pixels from
    // the bottom. With 2880 pixels on a width of 1440 and a height of 920, (100, 20) becomes
    // (100.5, 899.5) * 2 = (201, 1799).
    return Vec2{float(x) + 0.5f, float(height - y) - 0.5f} * (float(mSize.width) / float(width));
}

Vec2 Window::OnTablet(Vec2 pixel) const
{
    // The result is not clamped, so a finger dragged off the screen gives points outside it.
    return (pixel - mScreenPlace.min) * (float(Screen().height) / mScreenPlace.Size().y);
}

bool Window::TakeEvents()
{
    FollowDeviceSettings();
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
        case SDL_QUIT: return false;
        case SDL_WINDOWEVENT: TakeWindowEvent(event.window); break;
        case SDL_KEYDOWN: TakeKey(event.key); break;
        case SDL_TEXTINPUT: Input::TypeText(event.text.text); break;
        case SDL_DROPFILE: TakeDroppedFile(event.drop.file); break;
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: TakeMouse(event); break;
        }
    }
    return true;
}

void Window::TakeMouse(const SDL_Event& event)
{
    const bool moves = event.type == SDL_MOUSEMOTION;
    const Vec2 pixel = moves ? PixelOf(event.motion.x, event.motion.y) : PixelOf(event.button.x, event.button.y);
    const bool isLeft = !moves && event.button.button == SDL_BUTTON_LEFT;

    // The order of these cases matters. A touch that began on the tablet keeps the mouse until the
    // left button is released, wherever it goes, so the app always gets a release for its press.
    // Likewise a press that began on the table ends there, even if the button comes up over the
    // tablet.
    if (event.type == SDL_MOUSEBUTTONDOWN && isLeft && mScreenPlace.Contains(pixel)) {
        mIsTouching = true;
        Input::PressPointer(OnTablet(pixel));
    } else if (event.type == SDL_MOUSEBUTTONDOWN && mScreenPlace.Contains(pixel)) {
        // Any other button on the tablet lays the thumb there, or takes it away if it is already
        // lying somewhere.
        TheThumb().Pixel() ? TheThumb().TakeAway() : TheThumb().Lay(OnTablet(pixel));
    } else if (mIsTouching && moves) {
        Input::MovePointer(OnTablet(pixel));
    } else if (mIsTouching && isLeft) {
        mIsTouching = false;
        Input::ReleasePointer(OnTablet(pixel));
    } else if (moves) {
        mTable.Move(pixel);
    } else if (event.type == SDL_MOUSEBUTTONDOWN) {
        mTable.Press(pixel, !isLeft);
    } else if (isLeft) {
        mTable.Release(pixel);
    }
}

void Window::TakeDroppedFile(char* path)
{
    // SDL leaves the dropped path to the receiver, who must free it with `SDL_free`.
    const std::unique_ptr<char, void (*)(void*)> owned(path, SDL_free);
    // The window hears nothing of the mouse while a file is dragged.
    int x = 0, y = 0, left = 0, top = 0;
    SDL_GetGlobalMouseState(&x, &y);
    SDL_GetWindowPosition(mWindow.get(), &left, &top);
    mTable.DropFile(path, PixelOf(x - left, y - top));
}

void Window::TellTableOfApp()
{
    if (Wall::now() < mNextLookAtApp)
        return;
    mNextLookAtApp = Wall::now() + kBetweenLooksAtApp;
    const Wish wish = CurrentWish();
    // If the app names right answers, the first one decides: one that begins with "tap " is meant
    // for the tablet, any other for the table. Without answers, the scene's mark or the end of its
    // name decides.
    const bool usesTable = !wish.right.empty()
                               ? !wish.right.front().starts_with("tap ")
                               : Scene::HasMark(Scene::Name(), "level") || Scene::Name().ends_with("Test");
    const auto back = Scene::First<Zelto::GameNaviBackButton>();
    // The sentence about the mouse stands in only when the app says nothing and does not use the
    // table. If it does use the table, the sentence stays empty and the tray gives its own advice.
    mTable.FollowApp(wish.sentence.empty() && !usesTable ? "On the tablet the mouse is a finger" : wish.sentence,
                     usesTable, wish.page,
                     GetDeskHost().IsCameraAway() ? "The camera is away: the tablet sees nothing of this"
                     : (wish.isQuestion || wish.isMenu) && back && back->HasFaded()
                         ? "To leave, click the tablet: the arrow comes back"
                         : "");
}

void Window::Draw()
{
    const bool hasMoved = Arrange();
    Guarded([this] { TellTableOfApp(); });
    // This paints into the panel's own picture and needs a painter without a target, so it must
    // come before `BeginWindow`.
    std::optional<Rect> change = mTable.Refresh(mPainter, mTablePlace);
    // If `BeginWindow` returns false or the tablet's place has changed, the whole window is
    // painted and not just the table's changed part.
    if (!mPainter.BeginWindow(mSize) || hasMoved)
        change = {{}, {float(mSize.width), float(mSize.height)}};
    // On the first frame the test stops at `mHasShown`, so `mHasRehearsed` stays false and the
    // rehearsal happens on the second. After it the whole window is painted again.
    if (mHasShown && !std::exchange(mHasRehearsed, true)) { // Not before the first picture, which is waited for.
        Rehearse(mPainter);
        change = {{}, {float(mSize.width), float(mSize.height)}};
    }

    const auto draw = [this](const Rect& part, const Painter::Drawing& content) {
        mPainter.Clip({}, part, [&] {
            mPainter.Clear(kDeskColor);
            content();
        });
    };
    if (change)
        draw(*change, [this] { mTable.Draw(mPainter); });
    const float bezel = float(mSize.height) * kBezel;
    // The tablet is painted on each frame, unlike the table. The place grows by one bezel on every
    // side, which holds the line that `DrawBezel` puts round the screen.
    draw(Around(mScreenPlace.Center(), mScreenPlace.Size() + Vec2{2 * bezel, 2 * bezel}), [&] {
        Guarded([this] { GetDeskHost().DrawScreen(mPainter, mScreenPlace); });
        mDissolve.DrawOver(mScreenPlace);
        if (const std::optional<Vec2>& thumb = TheThumb().Pixel()) {
            // The thumb is kept in the tablet's units, so this undoes the scaling of `OnTablet`.
            // On a screen shown 504 pixels high it is 30 wide.
            const float scale = mScreenPlace.Size().y / float(Screen().height);
            const float width = mScreenPlace.Size().y * kThumb;
            DrawRoundedRect(mPainter, {}, Around(mScreenPlace.min + *thumb * scale, {width, width}), width / 2,
                            kThumbColor);
        }
        DrawBezel(mPainter, mScreenPlace, bezel);
    });
    mPainter.End();
    SDL_GL_SwapWindow(mWindow.get());
    if (!std::exchange(mHasShown, true))
        Trace("window", "shown");
}

void Window::Show(double seconds)
{
    mSound.SetSuspended(Device::IsPaused() && !Device::settings.runsInBackground);
    // A minimized window is not painted, but the wait below still keeps the loop from spinning.
    if (!(SDL_GetWindowFlags(mWindow.get()) & SDL_WINDOW_MINIMIZED))
        Draw();
    // A late frame is not made up for.
    const auto length = std::chrono::duration_cast<Wall::duration>(std::chrono::duration<double>(seconds));
    // If a frame should end at 116 ms but it is already 150, the end becomes 150 and the next is
    // counted from there, so no burst of short frames follows.
    mFrameEnd = std::max(mFrameEnd + length, Wall::now());
    std::this_thread::sleep_until(mFrameEnd);
}

} // namespace desk
