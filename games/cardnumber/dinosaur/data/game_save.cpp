/*
 * Keeps the progress record usable and enters rescues in it. Complete runs in the constructor and
 * again on each record the factory creates, so other methods can index the lists by dinosaur and
 * mode without checking their length.
 */
#include "games/cardnumber/dinosaur/data/game_save.h"

#include <climits>

#include "engine/base/random.h"
#include "foundation/app/host_values.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"

namespace Zelto::CardNumber {
namespace {

/// Two tablets may rescue the same dinosaur, and their clocks may be equal.
std::string NameOfRescue()
{
    // The random bits also separate two rescues on one tablet within the same millisecond.
    return Md5::ComputeString(
               fmt::format("{} {} {}", HostValues::DEVICE_ID, TimeUtils::TimeInMillseconds(), RandomBits()))
        .substr(0, 12);
}

class GameSaveFactory final : public FreshSaveableFactory<GameSave>
{
    std::shared_ptr<ISaveable> Create(const std::string& file) override
    {
        const auto save = std::static_pointer_cast<GameSave>(FreshSaveableFactory::Create(file));
        // The constructor could complete only the defaults; values from the file may have replaced
        // them since.
        save->Complete();
        return save;
    }
};

} // namespace

void GameSave::Register()
{
    Saveable::Register<GameSaveFactory>();
}

void GameSave::Complete()
{
    // Lists grow but are never cut, so surplus records survive. The ids are then rewritten to
    // match their places.
    mapAnimals.resize(std::max<size_t>(mapAnimals.size(), kAnimalRecords));
    for (int id = 0; id < kAnimalRecords; ++id)
        mapAnimals[id].id = id;
    // {3, -1} becomes {3, 0, 0, 0}: a missing or negative entry begins at the first level.
    levelIndexList.resize(std::max<size_t>(levelIndexList.size(), kModeCount));
    for (int& index : levelIndexList)
        index = std::max(index, 0);
    playIndex = std::max(playIndex, 0);
}

GameMode GameSave::Mode() const
{
    // Complete leaves gameMode alone, so the range is checked at each reading: 7 is read as the
    // last mode but stays stored as 7.
    return gameMode >= 0 && gameMode < kModeCount ? GameMode(gameMode) : GAME_MODE_MULTI_MULTIDIGIT;
}

bool& GameSave::IsFirstPlay(GameMode mode)
{
    // In the order of GameMode. The reference lets the caller clear the flag in place.
    bool* flags[] = {&isFirstPlayADD_20, &isFirstPlayADD_SUB_100, &isFirstPlayMULTI_SINGLEDIGIT,
                     &isFirstPlayMULTI_MULTIDIGIT};
    return *flags[int(mode)];
}

void GameSave::AddRescue(int dragonId, GameMode mode, int levelIndex)
{
    At(mapAnimals, dragonId).isUnlocked = true;
    // Limited before adding, so that the largest int does not overflow. Finishing level index 4
    // stores 5.
    levelIndexList[int(mode)] = std::min(levelIndex, INT_MAX - 1) + 1;
    collectedAnimals.push_back({.name = NameOfRescue(), .id = dragonId});
}

} // namespace Zelto::CardNumber
