#pragma once

#include "foundation/saves/saveable.h"
#include "games/cardnumber/fishing/data/game_data_manager.h"

namespace Zelto::Card::Number {

struct GameSave : Saveable<GameSave>
{
    static constexpr char NAME[] = "card-number.save";

    struct Level
    {
        bool unlockAnimationPlayed = false;
        int maxScore = 0, starCount = 0;
        FIELDS(unlockAnimationPlayed, maxScore, starCount)
    };
    struct GameType
    {
        std::vector<Level> levels;
        FIELDS(levels)
    };

    bool startPlotPlayed = false;
    bool plusGamePlayed = false, multiplicationGamePlayed = false; ///< These tutorials have been finished.
    int unlockMaxLevelPlus = 1, unlockMaxLevelMuti = 1;            ///< The highest open levels, from 1.
    GameType plusGame, multiplicationGame;
    FIELDS(startPlotPlayed, plusGamePlayed, multiplicationGamePlayed, unlockMaxLevelPlus, unlockMaxLevelMuti, plusGame,
           multiplicationGame)

    /// The record's own entries; none for an unknown type.
    static std::vector<Level>* GetLevels(int gameType);

    /// Gives the record an entry for each level of the files, which must have been loaded.
    struct GameSaveFactory : FreshSaveableFactory<GameSave>
    {
        std::shared_ptr<ISaveable> Create(const std::string& file) override;
    };
    static void Register() { Saveable::Register<GameSaveFactory>(); }
};

/// How the scene reads and changes the child's progress. Levels count from 1 here.
struct NumberSave
{
    /// Reads nothing: it has all changed records written now.
    static void Read() { PlayerSaveDataManager::GetInstance().Flush(true); }

    static bool IsFirstEnter() { return !GameSave::Read()->startPlotPlayed; }
    static void CompleteFirstEnter() { GameSave::Read()->startPlotPlayed = true; }
    static bool IsNeedAddTutorial() { return !GameSave::Read()->plusGamePlayed; }
    static bool IsNeedMulTutorial() { return !GameSave::Read()->multiplicationGamePlayed; }
    static void CompleteAddTutorial() { GameSave::Read()->plusGamePlayed = true; }
    static void CompleteMulTutorial() { GameSave::Read()->multiplicationGamePlayed = true; }

    static int GetPlusMaxLevel() { return GameSave::Read()->unlockMaxLevelPlus; }
    static int GetMultiplicationMaxLevel() { return GameSave::Read()->unlockMaxLevelMuti; }

    static GameSave::Level& Entry(int type, int level);
    static int GetBestScore(int type, int level) { return Entry(type, level).maxScore; }
    /// Keeps the best stars and the best score, each by itself.
    static void Save(int type, int level, int stars, int score);
    /// After this level was won. Returns whether that has opened the next one.
    static bool Unlock(int type, int level);

    // These two are the device's, not the child's.
    static bool IsFirstClickRightArrow();
    static void CompleteFirstClickRightArrow();

    // Nothing calls what follows.
    static int GetStars(int type, int level) { return Entry(type, level).starCount; }
    // The device's as well.
    static bool IsFirstPickUpFish();
    static void CompleteFirstPickUpFish();
};

} // namespace Zelto::Card::Number
