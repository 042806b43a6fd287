/*
 * Describes the desert to ZooArea, which does the work from the table of facts, and replaces only
 * the guide. Under addition the guide is the common one; under feeding it shrinks to a greeting.
 */
#include "games/animalmath/zoo/zoo_area.h"

namespace AnimalMath {

class AnimalMathDesert final : public ZooArea
{
public:
    AnimalMathDesert() : ZooArea(kFacts) {}

private:
    static constexpr AreaFacts kFacts{
        .area = Area::Desert,
        .bundles = &PagePayload::sceneDesert,
        .landscape = "scene_desert",
        .cardSprites = "bg_Desert_",
        .enteredEvent = "animalmath_map2_desert",
        .badgeSlots = Commons::DesertScene,
        .position = &GameDataManager::desertLevelPosition,
        .guideTarget = 40,
        .opening = {.voice = "zuri_24", .seconds = 4, .nods = false},
        .arrival = {"zuri_25", 3.9f},
        .guideEnd = {"zuri_26", 7},
    };

    /// In feeding the desert brings nothing new to learn, so its first visit is only a greeting.
    void PlayGuide() override
    {
        if (GameDataManager::instance.IsAddition())
            return ZooArea::PlayGuide();
        // Once the greeting has been given, the guide is only marked as done. Otherwise the
        // opening line zuri_24 plays as the guide's end, with that end's 7 seconds instead of its
        // own 4.
        if (GuideFlag(Area::Desert).IsSet())
            SetGuideData(true);
        else
            Start(PlayGuideEnd({kFacts.opening.voice, kFacts.guideEnd.seconds}));
        KeepKeeperBelow();
    }
};

COMPONENT(AnimalMathDesert);

} // namespace AnimalMath
