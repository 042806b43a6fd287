#pragma once

#include "engine/scene/component.h"
#include "games/animalmath/data/game_save.h"

namespace AnimalMath {

/// The way to the current player's record. Changes reach the file with the store's next flush, which every scene load
/// brings. Each scene of the series carries one, ahead of its other components: that completes a new record and puts
/// the saved difficulty in force.
class AnimalSave final : public Component
{
public:
    static void Load();

    static GameLevel GetGameLevel() { return GameSave::Read()->AnimalGameLevel; }
    /// Also puts it in force.
    static void SetGameLevel(GameLevel hard);

    // The blocks of the record itself, to be changed in place. Don't keep them: a login brings another record.
    static SaveLevelData& GetAnimalFeedSaveData();
    static SaveLevelData& GetAnimalPlusSaveData();
    /// That of the difficulty in force.
    static SaveLevelData& Progress();

    // The map's first way into the rainforest, in each difficulty.
    static bool GetSkipPlusFirstGuide() { return GameSave::Read()->SkipPlusFirstGuide == 1; }
    static void FinishPlusFirstGuide() { GameSave::Read()->SkipPlusFirstGuide = 1; }
    static bool GetSkipFeedFirstGuide() { return GameSave::Read()->SkipFeedFirstGuide == 1; }
    static void FinishFeedFirstGuide() { GameSave::Read()->SkipFeedFirstGuide = 1; }

    // The first-play guides of addition.
    static bool GetSkipRainforestGuide() { return GameSave::Read()->SkipRainforestGuide == 1; }
    static void FinishRainforestGuide() { GameSave::Read()->SkipRainforestGuide = 1; }
    static bool GetSkipGrasslandGuide() { return GameSave::Read()->SkipGrasslandGuide == 1; }
    static void FinishGrasslandGuide() { GameSave::Read()->SkipGrasslandGuide = 1; }
    static bool GetSkipDesertGuide() { return GameSave::Read()->SkipDesertGuide == 1; }
    static void FinishDesertGuide() { GameSave::Read()->SkipDesertGuide = 1; }
    static bool GetSkipFeedTips() { return GameSave::Read()->SkipAnimalPlusFeedTips == 1; }
    static void FinishAnimalFeedTips() { GameSave::Read()->SkipAnimalPlusFeedTips = 1; }

    // Those of feeding.
    static bool GetSkipRainforestFeedGuide() { return GameSave::Read()->SkipRainforestFeedGuide == 1; }
    static void FinishRainforestFeedGuide() { GameSave::Read()->SkipRainforestFeedGuide = 1; }
    static bool GetSkipGrasslandFeedGuide() { return GameSave::Read()->SkipGrasslandFeedGuide == 1; }
    static void FinishGrasslandFeedGuide() { GameSave::Read()->SkipGrasslandFeedGuide = 1; }
    static bool GetSkipDesertFeedGuide() { return GameSave::Read()->SkipDesertFeedGuide == 1; }
    static void FinishDesertFeedGuide() { GameSave::Read()->SkipDesertFeedGuide = 1; }

    // Open areas, and whether the map has shown them opening: in feeding.
    static bool GetUnlockGrassland() { return GameSave::Read()->UnlockGrassland == 1; }
    static void UnlockGrassland() { GameSave::Read()->UnlockGrassland = 1; }
    static bool GetUnlockDesert() { return GameSave::Read()->UnlockDesert == 1; }
    static void UnlockDesert() { GameSave::Read()->UnlockDesert = 1; }
    static bool GetPlayGrasslandUnlock() { return GameSave::Read()->PlayGrasslandAni == 1; }
    static void PlayedGrasslandUnlock() { GameSave::Read()->PlayGrasslandAni = 1; }
    static bool GetPlayDesertUnlock() { return GameSave::Read()->PlayDesertAni == 1; }
    static void PlayedDesertUnlock() { GameSave::Read()->PlayDesertAni = 1; }

    // The same in addition.
    static bool GetPlusUnlockGrassland() { return GameSave::Read()->PlusUnlockGrassland == 1; }
    static void PlusUnlockGrassland() { GameSave::Read()->PlusUnlockGrassland = 1; }
    static bool GetPlusUnlockDesert() { return GameSave::Read()->PlusUnlockDesert == 1; }
    static void PlusUnlockDesert() { GameSave::Read()->PlusUnlockDesert = 1; }
    static bool GetPlusPlayGrasslandUnlock() { return GameSave::Read()->PlusPlayGrasslandAni == 1; }
    static void PlusPlayedGrasslandUnlock() { GameSave::Read()->PlusPlayGrasslandAni = 1; }
    static bool GetPlusPlayDesertUnlock() { return GameSave::Read()->PlusPlayDesertAni == 1; }
    static void PlusPlayedDesertUnlock() { GameSave::Read()->PlusPlayDesertAni = 1; }

    // The hint that points at the album after the very first card.
    static bool IsFristCollect() { return GameSave::Read()->isFristCollect == 0; }
    static void SetFristCollected() { GameSave::Read()->isFristCollect = 1; }

    // Nothing calls what follows.
    // One slot of the feeding block.
    static void SaveAnimalFeedData(int levelId, int count);
    static void SaveAnimalNumberFeedTimes(int levelId, int count);
    static void SaveFullFeedCountData(int levelId, int count);
    static void SaveFullFeedTimeStampData(int levelId, std::int64_t timeStamp);
    // The same of the addition block.
    static void SaveAnimalPlusData(int levelId, int count);
    static void SaveAnimalPlusFeedTimes(int levelId, int count);
    static void SavePlusFullFeedCountData(int levelId, int count);
    static void SavePlusFullFeedTimeStampData(int levelId, std::int64_t timeStamp);

private:
    void OnCreated() override { Load(); }
};

} // namespace AnimalMath
