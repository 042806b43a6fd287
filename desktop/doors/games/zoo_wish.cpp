// What the line under the table says on the zoo's map and in its areas, where nothing is laid.

#include "desktop/doors/games/game.h"
#include "games/animalmath/zoo/animal_math_map.h"
#include "games/animalmath/zoo/zoo_area.h"

namespace desk {
namespace {

Wish WishOfZooMap(AnimalMath::AnimalMathMap&)
{
    if (IsShown("ResourceDownload") || IsShown("Canvas/title"))
        return Wish();
    if (IsShown("Map_0"))
        return Wish::Nothing("For parents: choose counting or addition, and go on with the yellow button");
    return CanTap("RainforestBtn") ? Wish::Nothing("Click an area that has no lock") : Wish::Nothing();
}

Wish WishOfZooArea(AnimalMath::ZooArea& area)
{
    if (IsShown("Canvas/Collect"))
        return Wish::Nothing("The album: the arrows turn its pages. A click brings the back button back");
    if (!CanTap("CollectBtn"))
        return Wish::Nothing();
    if (area.IsWaitingForSwipe())
        return Wish::Nothing("Drag the zoo to the left");
    return Wish::Nothing(area.Get<engine::ScrollView>("Bg/Scroll View")->horizontal
                             ? "Drag the zoo sideways, and click an animal to feed it"
                             : "Click an animal to feed it");
}

const Game kZooMap{WishOfZooMap}, kZooArea{WishOfZooArea};

} // namespace
} // namespace desk
