#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "tools/content/pictures/svg.h"
#include "tools/content/video/storyboard.h"

namespace content {

/// One element at the top of a picture, which can be shown whole or as far as a pen has come along its strokes.
class Layer
{
public:
    Layer(const pugi::xml_document& picture, const pugi::xml_node& element);

    const std::string& Id() const { return mId; }

    /// From where the picture has it, which may be outside the frame.
    void SetOffset(Point offset);

    /// Progress runs from 0 to 1. The result holds until the next call.
    const Raster& PictureAt(double progress);
    Point PenAt(double progress);

private:
    struct Stroke
    {
        pugi::xml_node shape;
        Point from, to;
        double begins = 0; ///< Along the pen's whole way, which includes its ways through the air.
        double length = 0;
    };

    void FindStrokes();
    double WayAt(double progress);
    std::optional<Point> PointOn(const pugi::xml_node& shape, double way);
    /// Renders the layer with a style added to each shape.
    Raster RenderWith(const std::function<std::string(const pugi::xml_node&)>& styleOf);

    std::string mId;
    pugi::xml_document mDocument;
    pugi::xml_node mElement;
    std::vector<pugi::xml_node> mShapes;
    std::vector<Stroke> mStrokes;
    std::optional<Raster> mPicture;
    double mPictureProgress = -1;
    Point mOffset;
};

} // namespace content
