#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

namespace Zelto::AnimalPuzzle {

constexpr int kLevels = 2; ///< The bear and the elephant.

/// What an animal asks for, could eat and refuses: as a child, and grown.
struct Level
{
    using Foods = std::vector<std::string>;

    int animalId;
    Foods childRightFood, childNeutralFood, childErrorFood;
    Foods oldRightFood, oldNeutralFood, oldErrorFood;
};

/// What the three scenes hand each other. Never saved.
struct GameDataManager
{
    static constexpr int CHILD_ANIMAL = 0, OLD_ANIMAL = 1;
    static GameDataManager instance;

    static const std::array<Level, kLevels>& GetLevels();

    int curLevel = 0;
    std::string preSceneName; ///< The scene that led to the map.

    // Nothing calls what follows.
    int GetCurLevelId() const { return curLevel; }
    void SetCurLevelId(int id) { curLevel = id; }
    const std::string& GetPreSceneName() const { return preSceneName; }
    void SetPreSceneName(std::string name) { preSceneName = std::move(name); }
};

inline GameDataManager GameDataManager::instance;

struct AnimalSaveLevelData
{
    std::array<int, kLevels> animalStateArray{};
    FIELDS(animalStateArray)
};

/// Which animals have grown, and which explanations were seen; kept in the preferences. Each of the three scenes
/// carries one, ahead of its other components.
class AnimalSave final : public Component
{
public:
    static inline Ref<AnimalSave> instance;

    bool IsAdult(int levelId) const;
    void SaveAnimalState(int levelId, int state);
    /// Leaves the record in memory as it is.
    static void DeleteAll();

    static bool GetSkipPuzzleTips();
    static void FinishAnimalPuzzleTips();
    static bool GetSkipFeedTips();
    static void FinishAnimalFeedTips();

private:
    void OnCreated() override;
    void LoadSave();
    void Write() const;

    AnimalSaveLevelData animalSaveLevelData;

public:
    // Nothing calls what follows.
    const AnimalSaveLevelData& GetAnimalSaveLevelsData() const { return animalSaveLevelData; }
};

/// How the recogniser and the pictures count: cub, bear, calf, elephant.
int AnimalIdOf(int levelId);
/// The level's animal, at its saved age.
Ref<Puppet> CreateAnimal(int levelId, const Ref<Object>& parent);

} // namespace Zelto::AnimalPuzzle
