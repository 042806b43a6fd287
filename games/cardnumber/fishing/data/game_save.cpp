/*
 * Keeps the child's progress in both courses and a few first-time marks of the device. The factory
 * fits each record to the loaded levels, so NumberSave can look up an entry by type and level.
 * Progress is changed in the record itself, while the marks go to the preferences and are saved at
 * once.
 */
#include "games/cardnumber/fishing/data/game_save.h"

#include "engine/storage/preferences.h"

namespace Zelto::Card::Number {
namespace {

constexpr char kRightArrowKey[] = "ClickRightArrow", kPickUpFishKey[] = "FirstPickUpFish";

int LevelCount(int type)
{
    return int(GameDataManager::GetInstance().GetLevels(type).size());
}

/// The level file may have grown since the record was written.
void Complete(GameSave::GameType& course, int& unlockMax, int type)
{
    // A record without entries starts at level 1, whatever number it holds.
    if (course.levels.empty())
        unlockMax = 1;
    unlockMax = std::max(unlockMax, 1);
    // Grows but never shrinks: 10 entries become 12 for 12 levels, and stay 10 for 8, so no result
    // is lost.
    course.levels.resize(std::max<size_t>(course.levels.size(), LevelCount(type)));
}

void RememberOnDevice(std::string_view key)
{
    Preferences::SetInt(key, 1);
    Preferences::Save();
}

} // namespace

std::shared_ptr<ISaveable> GameSave::GameSaveFactory::Create(const std::string& file)
{
    const auto save = std::static_pointer_cast<GameSave>(FreshSaveableFactory::Create(file));
    Complete(save->plusGame, save->unlockMaxLevelPlus, GAME_TYPE_PLUS);
    Complete(save->multiplicationGame, save->unlockMaxLevelMuti, GAME_TYPE_MULTIPLICATION);
    return save;
}

std::vector<GameSave::Level>* GameSave::GetLevels(int gameType)
{
    switch (gameType) {
    case GAME_TYPE_PLUS: return &Read()->plusGame.levels;
    case GAME_TYPE_MULTIPLICATION: return &Read()->multiplicationGame.levels;
    default: return nullptr;
    }
}

GameSave::Level& NumberSave::Entry(int type, int level)
{
    std::vector<GameSave::Level>* levels = GameSave::GetLevels(type);
    if (!levels)
        Fail("There is no fishing progress of type {}", type);
    // Levels count from 1 and the entries from 0.
    return At(*levels, level - 1);
}

void NumberSave::Save(int type, int level, int stars, int score)
{
    GameSave::Level& entry = Entry(type, level);
    entry.maxScore = std::max(entry.maxScore, score);
    entry.starCount = std::max(entry.starCount, stars);
}

bool NumberSave::Unlock(int type, int level)
{
    if (!GameSave::GetLevels(type))
        return false;
    const std::shared_ptr<GameSave> save = GameSave::Read();
    int& unlockMax = type == GAME_TYPE_PLUS ? save->unlockMaxLevelPlus : save->unlockMaxLevelMuti;
    // Only a win at the frontier opens a level: with unlockMax at 3, winning level 2 changes
    // nothing and winning level 3 makes it 4. The last level has no successor to open.
    if (level >= LevelCount(type) || level < unlockMax)
        return false;
    ++unlockMax;
    return true;
}

bool NumberSave::IsFirstClickRightArrow()
{
    // The key's presence is the mark; its value is not read.
    return !Preferences::HasKey(kRightArrowKey);
}

void NumberSave::CompleteFirstClickRightArrow()
{
    RememberOnDevice(kRightArrowKey);
}

bool NumberSave::IsFirstPickUpFish()
{
    return !Preferences::HasKey(kPickUpFishKey);
}

void NumberSave::CompleteFirstPickUpFish()
{
    RememberOnDevice(kPickUpFishKey);
}

} // namespace Zelto::Card::Number
