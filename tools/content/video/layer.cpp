/*
 * Cuts one top element out of a picture and renders it whole, or partly drawn, and tells where the
 * pen is. FindStrokes measures the strokes when they are first needed, by rendering tiny dashes,
 * and lines them up on one way together with the pen's jumps. PictureAt and PenAt both turn
 * progress into a place on that way with WayAt, so the ink ends where the pen is. A new offset
 * makes all of this stale, so SetOffset comes before them.
 */
#include "tools/content/video/layer.h"

#include <algorithm>
#include <cmath>

namespace content {

namespace {

constexpr double kLongestStroke = 16384;
constexpr double kWayPrecision = 1;
constexpr double kAirWayShare = 0.5; ///< A lifted pen is twice as fast.
constexpr const char* kHidden = "display:none";

/// Dashes start afresh at each "M" of a path, which would draw all its pieces at once.
void SplitAtMoves(pugi::xml_node path)
{
    // The search starts behind the "M" that opens the piece. Copies go in before the path, which
    // keeps the last piece, so the order of drawing stays.
    std::string data = path.attribute("d").value();
    for (size_t move; (move = data.find('M', data.find_first_not_of(' ') + 1)) != data.npos; data.erase(0, move))
        path.parent().insert_copy_before(path, path).attribute("d") = data.substr(0, move).c_str();
    path.attribute("d") = data.c_str();
}

// A fill is inherited, so the nearest ancestor that states one decides; without any, the shape
// counts as filled. Filled paths are not split, as their pieces could no longer cut holes into
// each other.
bool IsUnfilled(pugi::xml_node shape)
{
    while (shape && !shape.attribute("fill"))
        shape = shape.parent();
    return shape.attribute("fill").value() == std::string_view("none");
}

// The mean place of the pixels, weighted by alpha: 255 at x = 10 and 85 at x = 11 give 10.25. An
// empty raster gives nothing, by which FindStrokes knows that it is past a stroke's end.
std::optional<Point> MiddleOfInk(const Raster& raster)
{
    Point sum;
    double ink = 0;
    const uint32_t* pixel = raster.Pixels();
    for (int y = 0, width = raster.Width(), height = raster.Height(); y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (const uint32_t alpha = *pixel++ >> 24) {
                sum = {sum.x + x * alpha, sum.y + y * alpha};
                ink += alpha;
            }
        }
    }
    return ink > 0 ? std::optional(Point{sum.x / ink, sum.y / ink}) : std::nullopt;
}

} // namespace

Layer::Layer(const pugi::xml_document& picture, const pugi::xml_node& element) : mId(element.attribute("id").value())
{
    // The other layers may still be referred to, so they move into <defs>.
    pugi::xml_node root = mDocument.append_child("svg");
    for (const pugi::xml_attribute& attribute : picture.child("svg").attributes())
        root.append_copy(attribute);
    pugi::xml_node others = root.append_child("defs");
    for (const pugi::xml_node& other : picture.child("svg").children())
        if (other != element)
            others.append_copy(other);
    // The extra group takes the offset, so a transform of the element's own stays in force.
    mElement = root.append_child("g");
    mElement.append_copy(element);
}

void Layer::SetOffset(Point offset)
{
    if (offset == mOffset)
        return;
    mOffset = offset;
    mElement.remove_attribute("transform");
    mElement.append_attribute("transform") = fmt::format("translate({:f} {:f})", offset.x, offset.y).c_str();
    // No progress equals -1. The strokes hold points that have now moved, and FindStrokes appends
    // to both lists, so both must be emptied.
    mPictureProgress = -1;
    mStrokes.clear();
    mShapes.clear();
}

void Layer::FindStrokes()
{
    for (const pugi::xpath_node& path : mElement.select_nodes(".//path"))
        if (IsUnfilled(path.node()))
            SplitAtMoves(path.node());
    for (const pugi::xpath_node& shape :
         mElement.select_nodes(".//*[not(*) and not(ancestor::defs or ancestor::clipPath)]"))
        mShapes.push_back(shape.node());

    for (const pugi::xml_node& shape : mShapes) {
        const std::optional<Point> from = PointOn(shape, 0);
        if (!from)
            continue;
        Stroke stroke{shape, *from, *from};
        // Halved steps from 8192 down to 1 build up the length: 300.5 is found as 256 + 32 + 8 + 4
        // = 300. Each try renders the layer.
        for (double step = kLongestStroke / 2; step >= kWayPrecision; step /= 2) {
            if (const std::optional<Point> to = PointOn(shape, stroke.length + step)) {
                stroke.length += step;
                stroke.to = *to;
            }
        }
        // After a first stroke of 100 and a jump of 40, the next begins at 120.
        if (!mStrokes.empty()) {
            const Stroke& last = mStrokes.back();
            stroke.begins =
                last.begins + last.length + kAirWayShare * std::hypot(from->x - last.to.x, from->y - last.to.y);
        }
        mStrokes.push_back(stroke);
    }
    if (mStrokes.empty())
        throw std::runtime_error(
            fmt::format("the layer \"{}\" has no stroke to draw. Give it one, or use \"show\".", mId));
}

// The renderer tells no lengths or points of a shape, but it can show where a single tiny dash lands.
std::optional<Point> Layer::PointOn(const pugi::xml_node& shape, double way)
{
    // The dashes repeat after kLongestStroke + 0.5, so this offset makes one begin exactly at way.
    const std::string dot = fmt::format("fill:none;stroke-linecap:round;stroke-dasharray:0.5 {0};stroke-dashoffset:{1}",
                                        kLongestStroke, way > 0 ? kLongestStroke + 0.5 - way : 0);
    return MiddleOfInk(RenderWith([&](const pugi::xml_node& other) { return other == shape ? dot : kHidden; }));
}

Raster Layer::RenderWith(const std::function<std::string(const pugi::xml_node&)>& styleOf)
{
    std::vector<std::string> ownStyles;
    for (pugi::xml_node shape : mShapes) {
        pugi::xml_attribute style =
            shape.attribute("style") ? shape.attribute("style") : shape.append_attribute("style");
        ownStyles.push_back(style.value());
        // The later of two declarations in a style wins, so the addition overrules the shape's
        // own.
        style = (ownStyles.back() + ";" + styleOf(shape)).c_str();
    }
    const Drawing drawing(TextOf(mDocument));
    for (size_t i = 0; i < mShapes.size(); ++i)
        mShapes[i].attribute("style") = ownStyles[i].c_str();
    return drawing.Render();
}

double Layer::WayAt(double progress)
{
    if (mStrokes.empty())
        FindStrokes();
    return progress * (mStrokes.back().begins + mStrokes.back().length);
}

const Raster& Layer::PictureAt(double progress)
{
    if (progress == mPictureProgress)
        return *mPicture;
    mPictureProgress = progress;
    // This needs no strokes, so a layer of mere fills can be shown, though not drawn.
    if (progress >= 1)
        return mPicture.emplace(Drawing(TextOf(mDocument)).Render());

    // Shapes without a stroke appear when the pen has finished all that comes before them.
    const double way = WayAt(progress);
    // RenderWith asks for styles in the order of mShapes, which mStrokes shares, so one iterator
    // can follow. WayAt has to come first, as it may fill mStrokes.
    auto stroke = mStrokes.begin();
    bool reached = false;
    return mPicture.emplace(RenderWith([&](const pugi::xml_node& shape) -> std::string {
        if (reached)
            return kHidden;
        if (stroke == mStrokes.end() || stroke->shape != shape)
            return "";
        // At way 130, a stroke from 0 to 100 is whole, and a longer one from 120 gets a dash of
        // 10, without its fill until it is done.
        const double drawn = way - stroke->begins;
        reached = drawn < stroke++->length;
        return !reached     ? ""
               : drawn <= 0 ? kHidden
                            : fmt::format("fill:none;stroke-dasharray:{} {}", drawn, kLongestStroke);
    }));
}

Point Layer::PenAt(double progress)
{
    const double way = WayAt(progress);
    const auto stroke = std::ranges::find_if(mStrokes, [&](const Stroke& s) { return way <= s.begins + s.length; });
    // The first stroke begins at 0, so a way short of a stroke's beginning is in the air, with
    // another stroke before it. Between 100 and 120, way 110 is halfway.
    if (way >= stroke->begins)
        return PointOn(stroke->shape, way - stroke->begins).value_or(stroke->to);
    const Stroke& last = stroke[-1];
    const double share = (way - last.begins - last.length) / (stroke->begins - last.begins - last.length);
    return {std::lerp(last.to.x, stroke->from.x, share), std::lerp(last.to.y, stroke->from.y, share)};
}

} // namespace content
