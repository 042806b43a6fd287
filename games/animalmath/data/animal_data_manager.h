#pragma once

#include "games/animalmath/data/species.h"

namespace AnimalMath {

/// How an animal grows with the right answers that it is fed.
struct Growth
{
    int growth = 3; ///< From this many on it is an adult.
    int selectTimes = 0;
    float bodyScaleCoe = 0; ///< By this share a child grows with each.
    float adjustRange = 0;  ///< How far its scale swings as it does.

    bool IsChild(int feedCount) const { return feedCount < growth; }
    /// The factor on the base scale of its form.
    float ScaleAt(int feedCount) const;
};

/// Answers by an animal's key; for an unknown one with empty texts and no growth.
struct AnimalDataManager
{
    /// The place in kSpecies, or -1.
    static int IndexOf(std::string_view animalName);
    static std::string GetAnimalVoice(std::string_view animalName);
    static std::string GetAnimalName(std::string_view animalName);
    /// Draws `selectTimes` anew.
    static Growth GetAnimalGrowthValue(std::string_view animalName);
};

} // namespace AnimalMath
