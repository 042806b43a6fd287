/*
 * Answers questions about an animal by searching kSpecies for its key; the other lookups go
 * through IndexOf and turn its -1 into an empty result.
 */
#include "games/animalmath/data/animal_data_manager.h"

#include <algorithm>

#include "engine/base/random.h"

namespace AnimalMath {

float Growth::ScaleAt(int feedCount) const
{
    // Growth compounds: with a coefficient of 0.1, two answers give 1.1 * 1.1 = 1.21. An adult
    // returns to 1, as its form has its own base scale.
    return IsChild(feedCount) ? std::pow(1 + bodyScaleCoe, float(std::max(feedCount, 0))) : 1;
}

int AnimalDataManager::IndexOf(std::string_view animalName)
{
    const auto species = std::ranges::find_if(kSpecies, [&](const Species& it) { return it.key == animalName; });
    return species == kSpecies.end() ? -1 : int(species - kSpecies.begin());
}

std::string AnimalDataManager::GetAnimalVoice(std::string_view animalName)
{
    const int index = IndexOf(animalName);
    return index < 0 ? "" : kSpecies[index].voice;
}

std::string AnimalDataManager::GetAnimalName(std::string_view animalName)
{
    const int index = IndexOf(animalName);
    return index < 0 ? "" : kSpecies[index].name;
}

Growth AnimalDataManager::GetAnimalGrowthValue(std::string_view animalName)
{
    const int index = IndexOf(animalName);
    if (index < 0)
        return {};
    const Species::Growing& growth = kSpecies[index].growth;
    // The upper bound of RandomInt is exclusive, so the 1 lets the highest count be drawn too.
    return {.selectTimes = RandomInt(growth.fewestSelectTimes, growth.mostSelectTimes + 1),
            .bodyScaleCoe = float(growth.bodyScalePercent) / 100,
            .adjustRange = float(growth.adjustPercent) / 100};
}

} // namespace AnimalMath
