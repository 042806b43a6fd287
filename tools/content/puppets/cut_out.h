#pragma once

#include <span>
#include <vector>

#include <pugixml.hpp>

#include "engine/puppet/figure.h"
#include "tools/content/pictures/raster.h"

namespace content {

/// An SVG in parts, ready to be cut. Rectangles are in the figure's space: canvas units, y upwards.
class CutOut
{
public:
    /// An element that has no parts inside.
    struct Shape
    {
        pugi::xml_node element;
        int part;
    };

    /// `origin` is the place in the SVG that becomes 0,0; `scale` multiplies the size that the SVG states.
    CutOut(pugi::xml_document svg, engine::Vec2 origin, float scale);

    static engine::Rect ViewBoxOf(const pugi::xml_node& svg);

    const std::vector<engine::Figure::Part>& Parts() const { return mParts; }
    /// In drawing order.
    const std::vector<Shape>& Shapes() const { return mShapes; }
    std::vector<Shape> ShapesInside(int part) const;
    engine::Rect Frame() const;
    engine::Vec2 FromSvg(engine::Vec2 place) const { return mFromSvg * place; }

    /// What the shapes cover of `within`, in whole units; without a size if they draw nothing there.
    engine::Rect Bounds(std::span<const Shape> shapes, const engine::Rect& within) const;
    Raster Draw(std::span<const Shape> shapes, const engine::Rect& area, int width, int height) const;

private:
    void Collect(const pugi::xml_node& parent, const engine::Affine& transform, int part, const std::string& prefix);
    engine::Rect Inked(std::span<const Shape> shapes, const engine::Rect& area, float unitsPerPixel) const;

    pugi::xml_document mSvg;
    engine::Affine mFromSvg;
    std::vector<engine::Figure::Part> mParts;
    std::vector<Shape> mShapes;
};

} // namespace content
