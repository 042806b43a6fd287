/*
 * Paints the picture of a storyboard for a given moment, layer over layer on a paper ground, with
 * a hand on top that follows the drawing. PaintLayer takes visibility from the draw, show and hide
 * cues, OffsetOf adds up the moves, and HandAt finds its path from the draws. The cues must be
 * sorted by their start. The storyboard is held by reference and has to outlive the film.
 */
#include "tools/content/video/film.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace content {

namespace {

constexpr double kPaper[] = {0xFF / 255., 0xF7 / 255., 0xE8 / 255.};
constexpr double kHandWaySeconds = 0.6; ///< To come into the picture, or to leave it.
constexpr double kHandWaitsAtMost = 2;  ///< In a longer pause it leaves, so that the child sees the drawing.

// Starts and ends slowly: a quarter of the time covers 0.0625 * 2.5, about 0.16 of the way.
double Eased(double share)
{
    share = std::clamp(share, 0., 1.);
    return share * share * (3 - 2 * share);
}

Point Between(Point from, Point to, double share)
{
    return {std::lerp(from.x, to.x, Eased(share)), std::lerp(from.y, to.y, Eased(share))};
}

pugi::xml_document ParseSvg(const std::string& text)
{
    pugi::xml_document document;
    document.load_string(text.c_str());
    return document;
}

} // namespace

Film::Film(const Storyboard& board) : mBoard(board), mFrame(Drawing(board.picture).Render())
{
    const pugi::xml_document picture = ParseSvg(board.picture);
    for (const pugi::xml_node& element : picture.child("svg").children())
        if (element.name() != std::string_view("defs"))
            mLayers.emplace_back(picture, element);

    if (!board.hand.empty()) {
        mHand = Drawing(board.hand).Render();
        std::istringstream viewBox(ParseSvg(board.hand).child("svg").attribute("viewBox").value());
        // The hand's pen tip lies at the origin of its drawing. With a viewBox from -10 that is
        // 100 wide, and a raster of 200 pixels, the tip is 10 * 200 / 100 = 20 pixels from the
        // left.
        if (double left, top, width; viewBox >> left >> top >> width)
            mHandTip = {-left * mHand->Width() / width, -top * mHand->Width() / width};
    }
}

const Raster& Film::FrameAt(double time)
{
    cairo_t* pen = mFrame.Pen();
    cairo_set_source_rgb(pen, kPaper[0], kPaper[1], kPaper[2]);
    cairo_paint(pen);
    for (Layer& layer : mLayers)
        PaintLayer(layer, time);
    if (mHand) {
        const Point tip = HandAt(time);
        cairo_set_source_surface(pen, mHand->Surface(), tip.x - mHandTip.x, tip.y - mHandTip.y);
        cairo_paint(pen);
    }
    return mFrame;
}

void Film::PaintLayer(Layer& layer, double time)
{
    // The cue that has started last decides; before the first, the layer is as that cue will find it.
    const Cue* deciding = nullptr;
    for (const Cue& cue : mBoard.cues)
        if (cue.layer == layer.Id() && cue.verb != Cue::Move && (!deciding || cue.start <= time))
            deciding = &cue;
    // A layer that no such cue names stays whole and opaque.
    double drawn = 1, alpha = 1;
    if (deciding && deciding->verb == Cue::Draw)
        drawn = deciding->ProgressAt(time);
    else if (deciding)
        alpha = deciding->verb == Cue::Show ? deciding->ProgressAt(time) : 1 - deciding->ProgressAt(time);
    if (drawn == 0 || alpha == 0)
        return;

    layer.SetOffset(OffsetOf(layer.Id(), time));
    cairo_set_source_surface(mFrame.Pen(), layer.PictureAt(drawn).Surface(), 0, 0);
    cairo_paint_with_alpha(mFrame.Pen(), alpha);
}

Point Film::OffsetOf(const std::string& layer, double time) const
{
    Point offset;
    // Moves add up: after one by 100, and halfway through another by 50, the layer is at 125.
    for (const Cue& cue : mBoard.cues)
        if (cue.layer == layer)
            offset = Between(offset, {offset.x + cue.by.x, offset.y + cue.by.y}, cue.ProgressAt(time));
    return offset;
}

Point Film::PenOf(const Cue& cue, double time)
{
    return std::ranges::find(mLayers, cue.layer, &Layer::Id)->PenAt(cue.ProgressAt(time));
}

Point Film::HandAt(double time)
{
    const Cue *last = nullptr, *next = nullptr;
    for (const Cue& cue : mBoard.cues) {
        if (cue.verb == Cue::Draw && cue.start <= time)
            last = &cue;
        else if (cue.verb == Cue::Draw && !next)
            next = &cue;
    }
    // With its tip here, the hand's raster begins at the lower right corner, just outside the
    // frame.
    const Point away{mFrame.Width() + mHandTip.x, mFrame.Height() + mHandTip.y};
    // The infinities stand for a missing draw: they make each test below fail that would lead to
    // its null pointer.
    const double lifted = last ? last->start + last->seconds : -INFINITY;
    const double lowered = next ? next->start : INFINITY;
    if (time <= lifted)
        return PenOf(*last, time);
    // If a draw ends at 4 s and the next starts at 5 s, the hand goes straight across. If that
    // starts at 7 s, the hand leaves until 4.6 s and returns from 6.4 s. kHandWaitsAtMost must
    // stay at least twice kHandWaySeconds, or leaving and returning would overlap.
    if (lowered - lifted <= kHandWaitsAtMost)
        return Between(PenOf(*last, time), PenOf(*next, time), (time - lifted) / (lowered - lifted));
    if (time - lifted < kHandWaySeconds)
        return Between(PenOf(*last, time), away, (time - lifted) / kHandWaySeconds);
    if (lowered - time < kHandWaySeconds)
        return Between(PenOf(*next, time), away, (lowered - time) / kHandWaySeconds);
    return away;
}

} // namespace content
