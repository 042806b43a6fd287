/*
 * Looks up the box in which an animal is drawn, by slot for the area scenes and by key for
 * feeding, and adds the template's base size from which AnimalBox derives the scale.
 */
#include "engine/device/screen.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/commons.h"

namespace AnimalMath::Commons {
namespace {

constexpr Vec2 kFeedPosition{-622, 998};

} // namespace

AnimalBox GetSceneAnimalSizeDelta(bool isChild, int levelId)
{
    if (levelId < 0 || levelId >= kSlotCount)
        return {};
    const Species& species = kSpecies[SpeciesOf(levelId)];
    const Species::ZooPlace& place = species.places[levelId % kSlotsPerSpecies].Of(isChild);
    return {place.size, place.position, species.baseSize.Of(isChild)};
}

AnimalBox GetFeedAnimalSizeDelta(bool isChild, std::string_view animalName)
{
    AnimalBox box;
    if (const int index = AnimalDataManager::IndexOf(animalName); index >= 0) {
        const Species& species = kSpecies[index];
        box = {species.fedSize.Of(isChild), kFeedPosition, species.baseSize.Of(isChild)};
        // A width of zero means that the child has none of its own and keeps the base size.
        if (isChild && species.fedChildWidth)
            box.baseSize.x = species.fedChildWidth;
    }
    box.position.x += float(Screen().width / 2) - box.size.x / 2;
    return box;
}

} // namespace AnimalMath::Commons
