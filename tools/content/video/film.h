#pragma once

#include <list>

#include "tools/content/video/layer.h"

namespace content {

/// The pictures of a storyboard.
class Film
{
public:
    explicit Film(const Storyboard& board);

    /// The result holds until the next call.
    const Raster& FrameAt(double time);

private:
    void PaintLayer(Layer& layer, double time);
    Point OffsetOf(const std::string& layer, double time) const;
    Point PenOf(const Cue& cue, double time);
    Point HandAt(double time);

    const Storyboard& mBoard;
    std::list<Layer> mLayers;
    Raster mFrame;
    std::optional<Raster> mHand;
    Point mHandTip;
};

} // namespace content
