#pragma once

// From the ink on a page to the pictures that the games show.

#include "desktop/table/table.h"

namespace desk::vision {

/// The part `from` of the ink, stretched over `to` of an empty picture and cut out as with scissors: on one piece of
/// cream paper that reaches `rim` pixels beyond it and has no holes, even if an outline was left open a little.
Picture CutOut(const Picture& ink, const Rect& from, Vec2 size, const Rect& to, int rim);

/// The same in the middle of a square, which it fills.
Picture Sticker(const Picture& ink, const Rect& from);

/// The cut-out as a camera takes it in this light: a lamp shines from one side and a hand throws its shadow, paper
/// shows through the crayon, and all is a little blurred and noisy. The same each time.
Picture Developed(const Picture& cutOut, Light light);

/// Of a cut-out: its dark lines and the borders between its colours, on cream.
Picture WithoutColour(const Picture& cutOut);

/// A cut-out in other colours, different ones for each `round`. Lines stay; paper inside them is coloured in.
Picture Recoloured(const Picture& cutOut, int round);

struct SkinOrder
{
    Rect place;        ///< In the atlas's pixels.
    int degrees = 0;   ///< Clockwise.
    Vec2 align;        ///< As for Fitted.
    bool fills = true; ///< Else the drawing keeps its proportions.
    Rect torso;        ///< Where a figure's face and limbs will lie on the drawing; empty for a mere thing.
};

/// Replaces a place of the atlas by the sticker. With a texture only the sticker's shape and rim stay.
void PutSkin(Picture& atlas, Picture sticker, const Picture* texture, const SkinOrder& order);

/// The share of the way from a to b, both in pixels, that has ink close by. None if the ink covers all around it.
float InkAlong(const Picture& ink, Vec2 a, Vec2 b);

/// The share of the polygons, which are in the page's units, that is inked.
float InkWithin(const Picture& ink, const std::vector<Polygon>& polygons);

} // namespace desk::vision
