#pragma once

#include "desktop/app/program.h"
#include "desktop/play/player.h"
#include "engine/gfx/gl_context.h"
#include "engine/gfx/painter.h"
#include "engine/gfx/surface.h"
#include "engine/ui/dissolve.h"

namespace bench {

inline constexpr engine::PixelSize kPlayedScreen{750, 1334};

inline std::filesystem::path PiecesFolder()
{
    return desk::ProgramFolder() / "../../tests/bench";
}

/// The real app on the stepped clock, played by pieces that lie in that folder.
class PlayedApp
{
public:
    PlayedApp();
    void Play(std::string_view piece);

private:
    const desk::RunFolder mFolder;
    std::optional<desk::Program> mProgram;
    std::optional<desk::Player> mPlayer;
};

struct MeteredFrame
{
    double milliseconds, time;
    std::string scene;
    bool changedScene;
};

double MeanMilliseconds(const std::vector<MeteredFrame>& frames);
void ListSlowest(std::vector<MeteredFrame> frames);

/// Draws each frame as the window does. A frame's cost runs from the end of the one before it, so it includes the
/// playthrough's own work, and whole web exchanges, which only the stepped clock does on the main thread.
class FrameMeter
{
public:
    explicit FrameMeter(PlayedApp& app);
    std::vector<MeteredFrame> Play(std::string_view piece);

private:
    void EndFrame();

    PlayedApp& mApp;
    const engine::GlContext mContext;
    engine::Painter mPainter;
    engine::Dissolve mDissolve{mPainter, {0, 0, 0}};
    engine::Surface mScreen{kPlayedScreen.width, kPlayedScreen.height};
    std::vector<MeteredFrame> mFrames;
    double mLastEnd = 0;
    int mLoadCount = 0;
    const engine::FrameWork mWork{engine::Phase::Sweep, [this] { EndFrame(); }};
};

} // namespace bench
