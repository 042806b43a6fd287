/*
 * Describes the grassland to ZooArea, which runs the area from this table; nothing is overridden
 * here.
 */
#include "games/animalmath/zoo/zoo_area.h"

namespace AnimalMath {

class AnimalMathGrassland final : public ZooArea
{
public:
    AnimalMathGrassland() : ZooArea(kFacts) {}

private:
    // Static, so it exists before the base constructor takes it. Unlike the desert's, this table
    // has unlockLines, and fields it leaves out keep the defaults of AreaFacts.
    static constexpr AreaFacts kFacts{
        .area = Area::Grassland,
        .bundles = &PagePayload::sceneGrassland,
        .landscape = "scene_grassland",
        .cardSprites = "bg_grassland_",
        .enteredEvent = "animalmath_map2_grassland",
        .badgeSlots = Commons::GrasslandScene,
        .position = &GameDataManager::grasslandLevelPosition,
        .guideTarget = 20,
        .opening = {.voice = "zuri_21", .seconds = 4, .nods = false},
        .arrival = {"zuri_22", 4.2f},
        .guideEnd = {"zuri_23", 5},
        .unlockLines = Commons::dialog3,
    };
};

COMPONENT(AnimalMathGrassland);

} // namespace AnimalMath
