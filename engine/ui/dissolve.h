#pragma once

#include "engine/gfx/painter.h"
#include "engine/time/frame.h"

namespace engine {

/// Softens the cuts between scenes, for whoever draws every frame: while one of these lives, the last picture before a
/// cut melts away over what follows. It is only a picture. The new scene runs and takes touches from its first frame.
class Dissolve
{
public:
    /// The background is what lies behind the scene.
    Dissolve(Painter& painter, Color background);
    ~Dissolve();

    /// In every frame, after the scene has been drawn into this rectangle.
    void DrawOver(const Rect& screen);

private:
    void KeepPicture();
    void Melt();

    Painter& mPainter;
    Color mBackground;
    Vec2 mPixels; ///< The screen's size where it was last drawn.
    std::unique_ptr<Surface> mPicture;
    float mAge = 0;
    const FrameWork mMelting{Phase::Draw, [this] { Melt(); }};
};

} // namespace engine
