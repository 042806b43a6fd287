// What the maps of both drawing packs want.

#include "desktop/doors/games/game.h"
#include "games/frame/drawing/map/base_map_scene.h"

namespace desk {
namespace {

Wish WishOfDrawingMap(Zelto::Draw::BaseMapScene&)
{
    if (IsShown("Collect"))
        return Wish::Nothing(IsShown("Collect/back")
                                 ? "The album: the green arrows turn its pages, the violet book closes it"
                                 : "A click makes the picture small again");
    const std::string album = CanTap("CollectBtn") ? ". The green button opens the album" : "";
    if (CanTap("Content/Chapter*"))
        return Wish::Nothing("Click the large book to open it. Drag up or down to the others" + album);
    if (CanTap("Content/Level*"))
        return Wish::Nothing("Click the large picture to play it. Drag up or down to the others" + album);
    return Wish::Nothing();
}

const Game kDrawingMap{WishOfDrawingMap};

} // namespace
} // namespace desk
