#pragma once

#include "games/animalmath/data/prelude.h"

namespace AnimalMath {

/// A slot is one place where an animal can stand, and the index of its progress. Each species has four in a row, and
/// each area five species.
constexpr int kSlotsPerSpecies = 4, kSpeciesPerArea = 5, kAreaCount = 3;
constexpr int kSlotsPerArea = kSlotsPerSpecies * kSpeciesPerArea;
constexpr int kSpeciesCount = kSpeciesPerArea * kAreaCount, kSlotCount = kSlotsPerArea * kAreaCount;

enum class Area
{
    Rainforest,
    Grassland,
    Desert
};

/// The difficulty that is chosen on the map. Each has its own progress.
enum class GameLevel
{
    Unchosen,
    Feeding,
    Addition
};

constexpr int SpeciesOf(int slot)
{
    return slot / kSlotsPerSpecies;
}

constexpr Area AreaOf(int slot)
{
    return slot < kSlotsPerArea ? Area::Rainforest : slot < 2 * kSlotsPerArea ? Area::Grassland : Area::Desert;
}

constexpr const char* SceneOf(Area area)
{
    constexpr const char* scenes[] = {"AnimalMathRainforest", "AnimalMathGrassland", "AnimalMathDesert"};
    return scenes[int(area)];
}

constexpr const char* MusicOf(Area area)
{
    constexpr const char* pieces[] = {"BGM_scene2_rainforest", "BGM_scene2_grassland", "BGM_scene2_desert"};
    return pieces[int(area)];
}

} // namespace AnimalMath
