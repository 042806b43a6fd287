/*
 * Composes the camera's picture from layers, each a picture and its place as a fraction of the
 * view. LayersOf stacks them from the wood upwards, and Photograph shifts them for the mirror,
 * scales them to the photo and paints them in order, so that later ones cover earlier ones.
 */
#include "desktop/table/photograph.h"

#include "desktop/table/art.h"

namespace desk {
namespace {

constexpr Rect kWholeView{{0, 0}, {1, 1}};
constexpr float kWrongSeatShift = 0.22f;
// Measured from the fingertip, which therefore lies inside the hand's picture, 0.07 from its left
// edge and 0.026 from its top.
constexpr Rect kHandAroundFingertip{{-0.07f, -0.026f}, {0.168f, 0.205f}};

Rect Shifted(const Rect& place, Seat seat)
{
    const Vec2 by{seat == Seat::TooFarLeft ? -kWrongSeatShift : seat == Seat::TooFarRight ? kWrongSeatShift : 0, 0};
    return {place.min + by, place.max + by};
}

} // namespace

std::vector<Layer> LayersOf(const Layout& layout)
{
    std::vector<Layer> layers{{ArtOf("wood"), kWholeView}};
    if (layout.board)
        layers.push_back({ArtOf(*layout.board), Shifted(kWholeView, layout.boardSeat)});
    if (layout.page) {
        layers.push_back({ArtOf(layout.page->IsCover() ? "book-shut" : "book"), kWholeView});
        layers.push_back({ArtOf(layout.page), kPagePlace});
    }
    // The result of LinesOf goes above the ink, so that colour laid there does not cover it.
    if (layout.ink) {
        layers.push_back({layout.ink, kPagePlace});
        layers.push_back({LinesOf(layout.page), kPagePlace});
    }
    // Cards take the board's shift, so they keep their places on it.
    for (const Card& card : layout.cards)
        layers.push_back({ArtOf(card), Shifted(ArtPlaceOf(card), layout.boardSeat)});
    if (layout.finger)
        layers.push_back(
            {ArtOf("hand"), {*layout.finger + kHandAroundFingertip.min, *layout.finger + kHandAroundFingertip.max}});
    return layers;
}

Picture Photograph(const Layout& layout, int width, int height)
{
    std::vector<Layer> layers;
    // A shifted table needs the ceiling as well: it leaves a strip of 0.22 of the width bare,
    // about 158 of 720 pixels.
    if (layout.mirror != Seat::Right)
        layers.push_back({ArtOf("ceiling"), kWholeView});
    if (layout.mirror != Seat::Missing)
        for (const Layer& layer : LayersOf(layout))
            layers.push_back({layer.picture, Shifted(layer.place, layout.mirror)});

    Picture photo(width, height);
    Pen pen(photo);
    for (const auto& [picture, place] : layers)
        pen.Put(*picture, picture->Whole(), {place.min * photo.Size(), place.max * photo.Size()});
    return photo;
}

} // namespace desk
