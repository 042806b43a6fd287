#pragma once

#include <array>

#include "engine/scene/template.h"
#include "games/animalmath/data/slots.h"

namespace AnimalMath {

/// How an addition is answered.
enum class PlusGameMode
{
    CountingCards, ///< Grassland: at the machine, one food card for each piece.
    NumberCards,   ///< Desert: at the machine, with number cards.
    FoodCards      ///< Rainforest: in the feeding scene.
};

/// What the scenes of the series hand each other. Never saved; each field keeps its value until it is written again.
struct GameDataManager
{
    static GameDataManager instance;
    static constexpr int CHILD_ANIMAL = 0, OLD_ANIMAL = 1;
    static constexpr int maxShowNumber = 10; ///< Pieces that fit on the plate.

    GameLevel curGameLevel = GameLevel::Feeding; ///< Follows the save; see AnimalSave.
    bool IsAddition() const { return curGameLevel == GameLevel::Addition; }

    // The area. In feeding, the rainforest takes food cards alone, the others a food card joined to a number card.
    Area curNumberGameMode = Area::Rainforest;
    PlusGameMode curPlusGameMode = PlusGameMode::CountingCards;
    /// Sets both card modes.
    void EnterArea(Area area);
    bool TakesCardPairs() const { return !IsAddition() && curNumberGameMode != Area::Rainforest; }
    /// Whether questions are answered in the scene "AnimalMathPlus".
    bool IsPadPhase() const { return IsAddition() && curPlusGameMode != PlusGameMode::FoodCards; }

    // The visit.
    int curLevel = 0; ///< The slot that is being fed.
    std::string curAnimalName;
    int curQuestionTimes = 0;
    /// Sets these three, and the slot's area as the scene before.
    void BeginVisit(int slot);
    /// From the area's bundles, which must stay loaded for the visit.
    Ref<Template> childAnimalObj, oldAnimalObj;
    bool isCardboardPlaceRight = false; ///< The board has been seen in this visit.
    bool isNeedPlayGuideEnd = false;    ///< The visit has completed a first-play guide.

    // The addition of the moment.
    std::array<int, 2> questionFoodIds{}, questionFoodCounts{};
    int curPlusQuestionNumber = 0; ///< Answered in this visit.
    Vec3 bigPlatePos;              ///< Where the machine's plate stood, in the world.
    void SetQuestionInfo(std::array<int, 2> ids, std::array<int, 2> counts);
    int QuestionSum() const { return questionFoodCounts[0] + questionFoodCounts[1]; }

    // The way back.
    std::string preSceneName;
    int preLevel = 0; ///< The slot that was tapped last.
    float rainforestLevelPosition = 0, grasslandLevelPosition = 0, desertLevelPosition = 0;
    bool isBack2Map = false; ///< The map is entered from an area.

    /// The key of the slot's species, such as "animal_tiger".
    static std::string GetAnimalName(int levelId);
};

inline GameDataManager GameDataManager::instance;

} // namespace AnimalMath
