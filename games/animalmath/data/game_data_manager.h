#pragma once

#include <array>
#include <span>

#include "engine/base/failure.h"
#include "engine/scene/template.h"
#include "games/animalmath/data/slots.h"

namespace AnimalMath {

/// How an addition is answered.
enum class PlusGameMode
{
    CountingCards, ///< Grassland: at the machine, one counting card for each piece.
    NumberCards,   ///< Desert: at the machine, with number cards.
    FoodCards      ///< Rainforest: in the feeding scene.
};

struct Level;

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
    bool hasToldNews = false; ///< That the next area is open, since the child came from the map.
    /// From the map. Sets these three.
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
    int curPlusQuestionNumber = 0;      ///< Hearts earned in this visit, be it with additions or not.
    bool isCardboardPlaceRight = false; ///< The board has been seen in this visit.
    bool isNeedPlayGuideEnd = false;    ///< The visit has completed a first-play guide.

    // The addition of the moment.
    std::array<int, 2> questionFoodIds{}, questionFoodCounts{};
    Vec3 bigPlatePos; ///< Where the machine's plate stood, in the world.
    void SetQuestionInfo(std::array<int, 2> ids, std::array<int, 2> counts);

    // The way back.
    std::string preSceneName;
    int preLevel = 0; ///< The slot that was tapped last.
    float rainforestLevelPosition = 0, grasslandLevelPosition = 0, desertLevelPosition = 0;
    bool isBack2Map = false; ///< The map is entered from an area.

    /// The key of each slot's species, such as "animal_tiger".
    static const std::array<std::string, kSlotCount> levelAnimalNams;
    static const std::string& GetAnimalName(int levelId) { return At(levelAnimalNams, levelId); }

    /// Every animal gets the same number.
    void SetCurQuestionTimes(std::string_view animalName);
    void AddCurPlusQuestionNumber() { ++curPlusQuestionNumber; }
    void ResetCurPlusQuestionNumber() { curPlusQuestionNumber = 0; }

    // Nothing calls what follows. Most of it only touches a field.
    void UpdateCurQuestionTimes(int number) { curQuestionTimes = number; }
    void SetGuideQuestionTimes(int times) { curQuestionTimes = times; }
    void SetCurLevelId(int id) { curLevel = id; }
    int GetCurLevelId() const { return curLevel; }
    void SetPreLevelId(int id) { preLevel = id; }
    int GetPreLevelId() const { return preLevel; }
    void SetPreSceneName(const std::string& name) { preSceneName = name; }
    const std::string& GetPreSceneName() const { return preSceneName; }
    void SetNumberGameMode(Area mode) { curNumberGameMode = mode; }
    Area GetNumberGameMode() const { return curNumberGameMode; }
    void SetPlusGameMode(PlusGameMode mode) { curPlusGameMode = mode; }
    PlusGameMode GetPlusGameMode() const { return curPlusGameMode; }
    void SetGameLevel(GameLevel level) { curGameLevel = level; }
    GameLevel GetGameLevel() const { return curGameLevel; }
    void SetAnimalName(const std::string& name) { curAnimalName = name; }
    const std::string& GetAnimalName() const { return curAnimalName; }
    void SetChildAnimalObj(Ref<Template> figure) { childAnimalObj = figure; }
    Ref<Template> GetChildAnimalObj() const { return childAnimalObj; }
    void SetOldAnimalObj(Ref<Template> figure) { oldAnimalObj = figure; }
    Ref<Template> GetOldAnimalObj() const { return oldAnimalObj; }
    void SetPlaceCardboardIsRight(bool isRight) { isCardboardPlaceRight = isRight; }
    bool GetPlaceCardboardIsRight() const { return isCardboardPlaceRight; }
    void SetRainforestLevelPosition(float x) { rainforestLevelPosition = x; }
    float GetRainforestLevelPosition() const { return rainforestLevelPosition; }
    void SetGrasslandLevelPosition(float x) { grasslandLevelPosition = x; }
    float GetGrasslandLevelPosition() const { return grasslandLevelPosition; }
    void SetDesertLevelPosition(float x) { desertLevelPosition = x; }
    float GetDesertLevelPosition() const { return desertLevelPosition; }
    static int GetMaxShowNumber() { return maxShowNumber; }
    int GetCurQuestionTimes() const { return curQuestionTimes; }
    int GetCurPlusQuestionNumber() const { return curPlusQuestionNumber; }
    std::array<int, 2> GetQuestionInfoIds() const { return questionFoodIds; }
    std::array<int, 2> GetQuestionInfoCounts() const { return questionFoodCounts; }
    // The puzzle's bear and elephant, with additions for trying them out: level_payloads.h.
    static std::span<Level> GetLevels();
    static std::string GetPayloadAssetPath() { return "AnimalPuzzle/Data/"; }
    /// Of the level `curLevel`.
    int GetLevelAllQuestionCounts() const;
    /// Gives each level two questions, both this one.
    static void TestSetPlusQuestion(int foodAId, int foodBId, int foodACounts, int foodBCounts);
};

inline GameDataManager GameDataManager::instance;

} // namespace AnimalMath
