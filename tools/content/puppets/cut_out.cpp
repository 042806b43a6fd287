/*
 * Takes an SVG apart into parts, which are drawn elements with an id, and shapes, which are the
 * elements that get drawn whole, and then measures or draws any choice of shapes. The constructor
 * settles the transform into the figure's space before it walks the tree, as each joint is
 * computed with it. Shapes point into the stored document, so Draw can build a new SVG around the
 * chosen ones each time. Measuring is done by drawing too: Bounds looks for pixels that aren't
 * empty.
 */
#include "tools/content/puppets/cut_out.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "tools/content/pictures/svg.h"

namespace content {

using engine::Affine;
using engine::Rect;
using engine::Vec2;

namespace {

// Anything else, such as defs or a gradient, becomes neither part nor shape, and ids inside it
// don't count.
constexpr std::string_view kDrawnElements[] = {"g",    "svg",  "use",      "image",   "path",   "rect",
                                               "line", "text", "polyline", "polygon", "circle", "ellipse"};
/// Shapes are first looked for in a picture this much smaller.
constexpr float kCoarseUnits = 8;

bool IsDrawn(const pugi::xml_node& node)
{
    return std::ranges::count(kDrawnElements, node.name()) > 0;
}

// Looks at any depth below the element but not at its own id: a group with an id and only plain
// paths inside holds no parts, and so is a single shape.
bool HoldsParts(const pugi::xml_node& element)
{
    return std::ranges::any_of(element, [](const pugi::xml_node& child) {
        return IsDrawn(child) && (child.attribute("id") || HoldsParts(child));
    });
}

// Commas count as spaces. Reading ends at the first thing that is no number, so callers must check
// or fill up the count.
std::vector<float> NumbersIn(std::string text)
{
    std::ranges::replace(text, ',', ' ');
    std::istringstream stream(text);
    return {std::istream_iterator<float>(stream), {}};
}

// Steps are multiplied from left to right, so the last one in the text acts on a point first:
// "translate(10,0) scale(2)" takes 1,0 to 12,0.
Affine SvgTransform(const std::string& text)
{
    Affine whole;
    std::istringstream stream(text);
    for (std::string name, arguments; getline(stream, name, '(') && getline(stream, arguments, ')');) {
        std::vector<float> n = NumbersIn(arguments);
        // Must be noted before the resize, which fills missing arguments with 0: "scale(2)" means
        // both axes, while "translate(5)" does mean a y of 0.
        const bool single = n.size() == 1;
        n.resize(6);
        const float radians = n[0] * engine::kRadiansPerDegree;
        Affine step;
        // Compared by the ending, since the space or comma after the previous step is still in
        // front of the name.
        if (name.ends_with("translate")) {
            step.origin = {n[0], n[1]};
        } else if (name.ends_with("scale")) {
            step = {{n[0], 0}, {0, single ? n[0] : n[1]}};
        } else if (name.ends_with("rotate")) {
            step = {{std::cos(radians), std::sin(radians)}, {-std::sin(radians), std::cos(radians)}};
            // Keeps the centre where it is. For "rotate(90 10 0)" the turn takes 10,0 to 0,10, and
            // the origin 10,-10 brings it back.
            step.origin = Vec2{n[1], n[2]} - step.Direction({n[1], n[2]});
        } else if (name.ends_with("skewX")) {
            step.up.x = std::tan(radians);
        } else if (name.ends_with("skewY")) {
            step.right.y = std::tan(radians);
        } else {
            step = {{n[0], n[1]}, {n[2], n[3]}, {n[4], n[5]}};
        }
        whole = whole * step;
    }
    return whole;
}

/// How an <svg> fits its view box into its place.
Affine ViewportTransform(const pugi::xml_node& svg)
{
    const Rect box = CutOut::ViewBoxOf(svg);
    const Vec2 size{svg.attribute("width").as_float(), svg.attribute("height").as_float()};
    // Anything but "none" scales evenly and centres the box. A box of 50 by 20 in a place of 100
    // by 100 is scaled by 2 and fills y from 30 to 70.
    Vec2 scale{size.x / box.Size().x, size.y / box.Size().y};
    if (std::string_view(svg.attribute("preserveAspectRatio").value()) != "none")
        scale.x = scale.y = std::min(scale.x, scale.y);
    const Vec2 corner{svg.attribute("x").as_float(), svg.attribute("y").as_float()};
    return {{scale.x, 0}, {0, scale.y}, corner + size / 2 - box.Center() * scale};
}

/// The id as its own file has it.
std::string OwnId(const pugi::xml_node& element)
{
    std::string id = element.attribute("id").value();
    // Figures can be included in one another, so several prefixes may have to go:
    // "included1-included2-arm" becomes "arm".
    while (id.starts_with("included") && id.find('-') != id.npos)
        id.erase(0, id.find('-') + 1);
    return id;
}

void CopyWanted(const pugi::xml_node& from, pugi::xml_node to, const std::set<pugi::xml_node>& wanted)
{
    for (const pugi::xml_node& child : from) {
        if (!wanted.contains(child))
            continue;
        // An element with parts inside is copied without its children, which are then chosen one
        // by one. Any other is a shape and is copied whole.
        pugi::xml_node copy = HoldsParts(child) ? to.append_child(child.name()) : to.append_copy(child);
        if (HoldsParts(child)) {
            for (const pugi::xml_attribute& attribute : child.attributes())
                copy.append_copy(attribute);
            CopyWanted(child, copy, wanted);
        }
        // The same ids exist in the full copy under defs, which is what references should find. A
        // part that starts hidden must still be drawn for its piece, so its "display" goes as
        // well.
        if (copy.remove_attribute("id"))
            copy.remove_attribute("display");
    }
}

// Accepts opposite corners in any order, since the way between SVG and figure turns y over.
Rect Corners(Vec2 a, Vec2 b)
{
    return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}};
}

} // namespace

// Part 0 is the figure as a whole; it holds what lies in no element with an id.
CutOut::CutOut(pugi::xml_document svg, Vec2 origin, float scale) : mSvg(std::move(svg)), mParts(1)
{
    const pugi::xml_node root = mSvg.child("svg");
    mFromSvg = Affine{{scale, 0}, {0, -scale}} * ViewportTransform(root);
    // Replaces the offset from the viewport, so that `origin`, given in view box units, lands
    // exactly on 0,0.
    mFromSvg.origin = -mFromSvg.Direction(origin);
    Collect(root, mFromSvg, 0, "");
}

Rect CutOut::ViewBoxOf(const pugi::xml_node& svg)
{
    const std::vector<float> n = NumbersIn(svg.attribute("viewBox").value());
    // Without a usable view box the stated size serves, from 0,0. Otherwise "10 20 30 40" means
    // 10,20 to 40,60.
    if (n.size() != 4)
        return {{}, {svg.attribute("width").as_float(), svg.attribute("height").as_float()}};
    return {{n[0], n[1]}, {n[0] + n[2], n[1] + n[3]}};
}

// Goes depth first in document order. This puts each parent before its children in mParts, which
// ShapesInside relies on, and keeps the shapes in drawing order.
void CutOut::Collect(const pugi::xml_node& parent, const Affine& transform, int parentPart, const std::string& prefix)
{
    for (const pugi::xml_node& element : parent) {
        if (!IsDrawn(element))
            continue;
        Affine own = transform * SvgTransform(element.attribute("transform").value());
        if (element.name() == std::string_view("svg"))
            own = own * ViewportTransform(element);

        int part = parentPart;
        std::string innerPrefix = prefix;
        if (element.attribute("id")) {
            // An included figure turns about its own 0,0 and lends its name to its parts.
            const pugi::xml_node included =
                element.first_child() == element.last_child() ? element.child("svg") : pugi::xml_node();
            // Used for the joint and angle only. `own` stays without the included viewport,
            // because the inner call adds it on reaching the <svg>; otherwise it would count
            // twice.
            const Affine axes = included ? own * ViewportTransform(included) : own;
            const Vec2 shift = element.name() == std::string_view("use")
                                   ? Vec2{element.attribute("x").as_float(), element.attribute("y").as_float()}
                                   : Vec2{};
            part = mParts.size();
            // The angle is 0 for an upright element and 90 for one with "rotate(90)". The minus
            // signs undo the turned y axis.
            mParts.push_back({prefix + OwnId(element), parentPart, axes * shift,
                              std::atan2(-axes.up.x, -axes.up.y) / engine::kRadiansPerDegree,
                              element.attribute("display").value() != std::string_view("none")});
            if (included)
                innerPrefix = mParts.back().name + "-";
        }
        if (HoldsParts(element))
            Collect(element, own, part, innerPrefix);
        else
            mShapes.push_back({element, part});
    }
}

std::vector<CutOut::Shape> CutOut::ShapesInside(int part) const
{
    std::vector<Shape> inside;
    for (const Shape& shape : mShapes) {
        // A parent's number is lower than its child's, so climbing can stop as soon as the number
        // is no longer above `part`.
        int ancestor = shape.part;
        while (ancestor > part)
            ancestor = mParts[ancestor].parent;
        if (ancestor == part)
            inside.push_back(shape);
    }
    return inside;
}

Rect CutOut::Frame() const
{
    const Rect box = ViewBoxOf(mSvg.child("svg"));
    return Corners(mFromSvg * box.min, mFromSvg * box.max);
}

Rect CutOut::Bounds(std::span<const Shape> shapes, const Rect& within) const
{
    const Rect coarse = Inked(shapes, within, kCoarseUnits);
    if (coarse.Size().x == 0)
        return {};
    // The second, exact drawing covers only what the coarse one found, widened by one coarse pixel
    // on each side but never beyond `within`.
    return Inked(
        shapes,
        {{std::max(coarse.min.x - kCoarseUnits, within.min.x), std::max(coarse.min.y - kCoarseUnits, within.min.y)},
         {std::min(coarse.max.x + kCoarseUnits, within.max.x), std::min(coarse.max.y + kCoarseUnits, within.max.y)}},
        1);
}

Rect CutOut::Inked(std::span<const Shape> shapes, const Rect& area, float unitsPerPixel) const
{
    const Vec2 corner{std::floor(area.min.x), std::floor(area.min.y)};
    const int width = std::ceil((area.max.x - corner.x) / unitsPerPixel);
    const int height = std::ceil((area.max.y - corner.y) / unitsPerPixel);
    // Turns a pixel corner into a place in the figure. Rows count from the top: with a height of
    // 10 and one unit per pixel, row 2 is 8 above the corner.
    const auto place = [&](int x, int y) { return corner + Vec2{float(x), float(height - y)} * unitsPerPixel; };

    const Raster raster = Draw(shapes, {corner, place(width, 0)}, width, height);
    const uint32_t* pixel = raster.Pixels();
    // Starts inside out, so the first pixel with any ink sets all four edges. The right and bottom
    // edges lie just past the last such pixel, and a right edge of 0 means that none was found.
    int left = width, top = height, right = 0, bottom = 0;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (*pixel++) {
                left = std::min(left, x);
                top = std::min(top, y);
                right = std::max(right, x + 1);
                bottom = y + 1;
            }
        }
    }
    return right == 0 ? Rect{} : Rect{place(left, bottom), place(right, top)};
}

Raster CutOut::Draw(std::span<const Shape> shapes, const Rect& area, int width, int height) const
{
    const pugi::xml_node original = mSvg.child("svg");
    const Rect box = Corners(mFromSvg.Inverse() * area.min, mFromSvg.Inverse() * area.max);

    pugi::xml_document document;
    pugi::xml_node root = document.append_child("svg");
    root.append_attribute("width") = width;
    root.append_attribute("height") = height;
    // The area must fill the picture exactly, even if its proportions differ a little from width
    // to height.
    root.append_attribute("preserveAspectRatio") = "none";
    root.append_attribute("viewBox") =
        fmt::format("{} {} {} {}", box.min.x, box.min.y, box.Size().x, box.Size().y).c_str();
    // Namespaces and styles of the original root must carry over, but not the size and view box
    // that were set above.
    for (const pugi::xml_attribute& attribute : original.attributes())
        if (!root.attribute(attribute.name()))
            root.append_copy(attribute);

    // The whole drawing stays at hand, since any shape may use any other.
    root.append_child("defs").append_copy(original);
    // The ancestors are needed as well: CopyWanted only goes down through wanted elements, and
    // their transforms and styles act on the shape.
    std::set<pugi::xml_node> wanted;
    for (const Shape& shape : shapes)
        for (pugi::xml_node node = shape.element; node; node = node.parent())
            wanted.insert(node);
    CopyWanted(original, root, wanted);
    return Drawing(TextOf(document)).Render();
}

} // namespace content
