// What the line under the table says on the zoo's map and in its areas, where nothing is laid.

#include "desktop/doors/games/game.h"
#include "games/animalmath/data/species.h"
#include "games/animalmath/zoo/animal_math_map.h"
#include "games/animalmath/zoo/zoo_area.h"

namespace desk {
namespace {

/// The keeper is speaking, or something else is going on that can only be watched.
Wish WatchZoo()
{
    return Wish::Nothing(CanTap("NextBtn") ? "Watch and listen, or go on with the arrow" : "Watch and listen");
}

// Each dialog is known by its own button, and the first that can be tapped decides. The areas come
// last, after all dialogs have been ruled out.
Wish WishOfZooMap(AnimalMath::AnimalMathMap&)
{
    if (IsShown("Canvas/title"))
        return Wish::Nothing();
    if (CanTap("Map_0/ConfirmBtn"))
        return Wish::Nothing("Choose counting (above) or addition (below), and take it with the VIOLET button");
    if (CanTap("Tip1ConfirmBtn"))
        return Wish::Nothing("For parents: what is needed for this game. Go on with the yellow button");
    if (CanTap("Tip2Confirm1Btn"))
        return Wish::Nothing("Yellow chooses this: counting to 10. The arrow shows the other choice, addition");
    if (CanTap("Tip2Confirm2Btn"))
        return Wish::Nothing("Yellow chooses this: addition. The arrow shows the other choice, counting");
    if (CanTap("Tip3ConfirmBtn"))
        return Wish::Nothing("The round button on the map changes this later. Start with the yellow button");
    // The hint about areas needs Map_0 out of the way and the rainforest's button tappable; in any
    // other state the player is asked to watch.
    return !IsShown("Map_0") && CanTap("RainforestBtn") ? Wish::Nothing("Click an area that has no lock") : WatchZoo();
}

Wish WishOfZooArea(AnimalMath::ZooArea& area)
{
    // The album is asked for before the area's own buttons, so its sentence holds whatever can be
    // tapped behind it.
    if (IsShown("Canvas/Collect"))
        return Wish::Nothing(CanTap("Collect/back")
                                 ? "The album: the arrows turn its pages. The violet button leaves it"
                                 : "The album: the arrows turn its pages. A click brings the back button back");
    // A tappable album button serves as the sign that the area takes clicks; without it there is
    // nothing to do but watch.
    if (!CanTap("CollectBtn"))
        return WatchZoo();
    const std::string species = AnimalMath::kSpecies[AnimalMath::SpeciesOf(area.GuideTarget())].key;
    // Cuts off all up to the first underscore: a key "x_lion" would give "lion". Without an
    // underscore, npos plus one wraps round to 0, and the whole key stays.
    const std::string guided = species.substr(species.find('_') + 1);
    if (area.IsWaitingForSwipe())
        return Wish::Nothing(fmt::format("Drag the zoo to the left, until the {} has come well into view", guided));
    if (IsShown("CollectBtn/ClickAnimation"))
        return Wish::Nothing("Look at the new picture in the album (top right), or click an animal to feed it");
    // Whether the view scrolls sideways decides the rest: if it does, other animals may be found
    // by dragging; if not, the guided animal is named.
    const bool canScroll = area.Get<engine::ScrollView>("Bg/Scroll View")->horizontal;
    if (!CanTap("AnimalsTrans/Animal*"))
        return canScroll ? Wish::Nothing("Drag the zoo sideways to find the animals") : WatchZoo();
    return Wish::Nothing(canScroll ? "Click an animal to feed it, or drag the zoo sideways to find others"
                                   : fmt::format("Click the {} to feed it", guided));
}

// As with the other scenes, constructing these objects is all that is done with the two functions
// here.
const Game kZooMap{WishOfZooMap}, kZooArea{WishOfZooArea};

} // namespace
} // namespace desk
