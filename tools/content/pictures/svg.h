#pragma once

#include <memory>
#include <string>

#include <pugixml.hpp>

#include "tools/content/frame/job.h"
#include "tools/content/pictures/raster.h"

typedef struct _RsvgHandle RsvgHandle;

namespace content {

/// Reads an SVG and takes in every file that it refers to, so that it stands alone. Its own ids stay as they are.
pugi::xml_document ReadSvg(Job& job, const std::string& path);
/// Reads `text` as if it stood in that file.
pugi::xml_document ReadSvg(Job& job, const std::string& path, const std::string& text);

/// The text of a picture that is fitted into a rectangle of another. The prefix keeps their ids apart.
std::string Nested(pugi::xml_document picture, const std::string& prefix, double width, double height);

std::string TextOf(const pugi::xml_node& node);

/// An SVG that stands alone, ready to be drawn.
class Drawing
{
public:
    explicit Drawing(const std::string& text);

    double Width() const { return mWidth; }
    double Height() const { return mHeight; }

    /// Draws over 0,0 to Width(),Height() of the pen: everything, or only the element with this id, in its place.
    void Draw(cairo_t* pen, const std::string& id = "") const;
    Raster Render() const;

private:
    std::shared_ptr<RsvgHandle> mHandle;
    double mWidth = 0, mHeight = 0;
};

} // namespace content
