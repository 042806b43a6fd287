#include "games/cardnumber/dinosaur/data/game_save.h"

#include <climits>

namespace Zelto::CardNumber {
namespace {

class GameSaveFactory final : public FreshSaveableFactory<GameSave>
{
    std::shared_ptr<ISaveable> Create(const std::string& file) override
    {
        const auto save = std::static_pointer_cast<GameSave>(FreshSaveableFactory::Create(file));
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
    mapAnimals.resize(std::max<size_t>(mapAnimals.size(), kAnimalRecords));
    for (int id = 0; id < kAnimalRecords; ++id)
        mapAnimals[id].id = id;
    levelIndexList.resize(std::max<size_t>(levelIndexList.size(), kModeCount));
    for (int& index : levelIndexList)
        index = std::max(index, 0);
    playIndex = std::max(playIndex, 0);
    // Where two tablets have each rescued one, the joined list has room for only one of them.
    for (const Animal& animal : mapAnimals)
        if (animal.isUnlocked && std::ranges::count(collectedAnimals, animal.id, &Animal::id) == 0)
            collectedAnimals.push_back({.id = animal.id});
}

GameMode GameSave::Mode() const
{
    return gameMode >= 0 && gameMode < kModeCount ? GameMode(gameMode) : GAME_MODE_MULTI_MULTIDIGIT;
}

bool& GameSave::IsFirstPlay(GameMode mode)
{
    bool* flags[] = {&isFirstPlayADD_20, &isFirstPlayADD_SUB_100, &isFirstPlayMULTI_SINGLEDIGIT,
                     &isFirstPlayMULTI_MULTIDIGIT};
    return *flags[int(mode)];
}

void GameSave::AddRescue(int dragonId, GameMode mode, int levelIndex)
{
    At(mapAnimals, dragonId).isUnlocked = true;
    levelIndexList[int(mode)] = std::min(levelIndex, INT_MAX - 1) + 1;
    collectedAnimals.push_back({.id = dragonId});
}

} // namespace Zelto::CardNumber
