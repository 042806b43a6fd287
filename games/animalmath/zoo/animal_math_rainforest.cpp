/*
 * Describes the rainforest to ZooArea, which runs the area from this table; nothing is overridden
 * here. It is the first area and has the fullest table.
 */
#include "games/animalmath/zoo/zoo_area.h"

namespace AnimalMath {

class AnimalMathRainforest final : public ZooArea
{
public:
    AnimalMathRainforest() : ZooArea(kFacts) {}

private:
    // Beyond what the grassland gives, it sets an album event, logging and a pointer shift, and
    // its first two guide lines draw breath.
    static constexpr AreaFacts kFacts{
        .area = Area::Rainforest,
        .bundles = &PagePayload::sceneRainforest,
        .landscape = "scene_rainforest",
        .cardSprites = "bg_forest_",
        .enteredEvent = "animalmath_map2_forest",
        .albumEvent = "animalmath_click_collection_icon",
        .logs = true,
        .badgeSlots = Commons::RainforestScene,
        .position = &GameDataManager::rainforestLevelPosition,
        .guideTarget = 1,
        .pointerShift = -0.5f,
        .opening = {.voice = "zuri_17", .seconds = 4.8f, .drawsBreath = true},
        .arrival = {.voice = "zuri_18", .seconds = 3.5f, .drawsBreath = true},
        .guideEnd = {"zuri_20", 5},
        .unlockLines = Commons::dialog2,
    };
};

COMPONENT(AnimalMathRainforest);

} // namespace AnimalMath
