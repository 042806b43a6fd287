// What the maps of both drawing packs want.

#include "desktop/doors/games/game.h"
#include "games/frame/drawing/map/base_map_scene.h"
#include "games/frame/drawing/map/carousel.h"

namespace desk {
namespace {

// Gives only sentences and no moves, since the choice on the map is the player's.
Wish WishOfDrawingMap(Zelto::Draw::BaseMapScene& map)
{
    // The album is tested first because it lies over the map. Without its back button, a picture
    // is shown large.
    if (IsShown("Collect"))
        return Wish::Nothing(IsShown("Collect/back")
                                 ? "The album: the green arrows turn its pages, the violet book closes it"
                                 : "A click makes the picture small again");
    // Books go before levels; if neither can be tapped, the map is not ready.
    const bool isBook = CanTap("Content/Chapter*");
    if (!isBook && !CanTap("Content/Level*"))
        return Wish::Nothing();
    const auto cards = map.object().FindInTree<Zelto::Draw::Carousel>();
    // Dragging and the album are mentioned only while they are possible.
    return Wish::Nothing(fmt::format("Click the large {}{}{}", isBook ? "book to open it" : "picture to play it",
                                     cards && cards->CanBeDragged() ? ". Drag up or down to the others" : "",
                                     CanTap("CollectBtn") ? ". The green button opens the album" : ""));
}

const Game kDrawingMap{WishOfDrawingMap};

} // namespace
} // namespace desk
