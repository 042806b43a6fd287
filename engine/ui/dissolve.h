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
    bool IsMelting() const;

    Painter& mPainter;
    Color mBackground;
    Vec2 mPixels; ///< The screen's size where it was last drawn.
    /// Stays for the next cut when it has melted: without a graphics card, making one takes as long as a whole frame.
    std::unique_ptr<Surface> mPicture;
    float mAge = 0;
    const FrameWork mMelting{Phase::Draw, [this] { Melt(); }};
};

} // namespace engine
