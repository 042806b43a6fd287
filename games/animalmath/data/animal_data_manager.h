#pragma once

#include <array>
#include <string>

#include "engine/base/math.h"
#include "games/animalmath/data/slots.h"

namespace AnimalMath {

struct Species
{
    const char* key;
    const char* name;
    const char* voice; ///< Says the name.
    int fewestSelectTimes, mostSelectTimes;
    int bodyScalePercent, adjustPercent;

    /// "Child_tiger" or "Old_tiger": the name of a bundle, and of the figure's template in it.
    std::string FigureName(bool isChild) const;
};

/// In the order of the slots, and of the pack's lists.
inline constexpr std::array<Species, kSpeciesCount> kSpecies = {{
    {"animal_squirrel", "松鼠", "zuri_32", 3, 5, 9, 9},
    {"animal_monkey", "猴子", "zuri_33", 3, 5, 14, 14},
    {"animal_bear", "熊", "zuri_34", 4, 7, 12, 12},
    {"animal_goshawk", "老鹰", "zuri_35", 3, 5, 9, 9},
    {"animal_tiger", "老虎", "zuri_36", 4, 7, 12, 12},
    {"animal_alpaca", "羊驼", "zuri_37", 3, 5, 5, 6},
    {"animal_zebra", "斑马", "zuri_38", 4, 7, 12, 12},
    {"animal_giraffe", "长颈鹿", "zuri_39", 3, 5, 5, 6},
    {"animal_hippo", "河马", "zuri_40", 4, 6, 17, 17},
    {"animal_elephant", "大象", "zuri_41", 4, 7, 12, 12},
    {"animal_meerkat", "狐獴", "zuri_42", 3, 5, 9, 9},
    {"animal_lizard", "蜥蜴", "zuri_43", 3, 5, 14, 14},
    {"animal_auricle_fox", "耳廓狐", "zuri_44", 3, 5, 14, 14},
    {"animal_ostrich", "鸵鸟", "zuri_45", 3, 5, 6, 8},
    {"animal_camel", "骆驼", "zuri_46", 3, 5, 14, 14},
}};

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
