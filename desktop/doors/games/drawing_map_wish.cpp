// What the maps of both drawing packs want.

#include "desktop/doors/games/game.h"
#include "games/frame/drawing/map/base_map_scene.h"

namespace desk {
namespace {

Wish WishOfDrawingMap(Zelto::Draw::BaseMapScene&)
{
    if (IsShown("Collect"))
        return Wish::Nothing(IsShown("Collect/back")
                                 ? "The album: the arrows turn its pages, and a click makes a picture large"
                                 : "A click makes the picture small again");
    if (CanTap("Content/Chapter*"))
        return Wish::Nothing("Click the large book to open it. Drag up or down to the other books");
    if (CanTap("Content/Level*"))
        return Wish::Nothing("Click the large picture to play its story. Drag up or down to the others");
    return Wish::Nothing();
}

const Game kDrawingMap{WishOfDrawingMap};

} // namespace
} // namespace desk
