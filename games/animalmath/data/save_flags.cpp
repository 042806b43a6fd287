#include "games/animalmath/data/save_flags.h"

#include "foundation/saves/player_save_data_manager.h"

namespace AnimalMath {
namespace {

using Save = AnimalSave;

constexpr std::array<SaveFlag, kAreaCount> kGuideFlags = {{
    {Save::GetSkipRainforestFeedGuide, Save::FinishRainforestFeedGuide, Save::GetSkipRainforestGuide,
     Save::FinishRainforestGuide},
    {Save::GetSkipGrasslandFeedGuide, Save::FinishGrasslandFeedGuide, Save::GetSkipGrasslandGuide,
     Save::FinishGrasslandGuide},
    {Save::GetSkipDesertFeedGuide, Save::FinishDesertFeedGuide, Save::GetSkipDesertGuide, Save::FinishDesertGuide},
}};
// From the grassland on.
constexpr std::array<SaveFlag, 2> kUnlockFlags = {{
    {Save::GetUnlockGrassland, Save::UnlockGrassland, Save::GetPlusUnlockGrassland, Save::PlusUnlockGrassland},
    {Save::GetUnlockDesert, Save::UnlockDesert, Save::GetPlusUnlockDesert, Save::PlusUnlockDesert},
}};
constexpr std::array<SaveFlag, 2> kUnlockShownFlags = {{
    {Save::GetPlayGrasslandUnlock, Save::PlayedGrasslandUnlock, Save::GetPlusPlayGrasslandUnlock,
     Save::PlusPlayedGrasslandUnlock},
    {Save::GetPlayDesertUnlock, Save::PlayedDesertUnlock, Save::GetPlusPlayDesertUnlock, Save::PlusPlayedDesertUnlock},
}};

} // namespace

void SaveFlag::Store() const
{
    Set();
    PlayerSaveDataManager::GetInstance().Flush(true);
}

const SaveFlag& GuideFlag(Area area)
{
    return At(kGuideFlags, int(area));
}

const SaveFlag& UnlockFlag(Area area)
{
    return At(kUnlockFlags, int(area) - 1);
}

const SaveFlag& UnlockShownFlag(Area area)
{
    return At(kUnlockShownFlags, int(area) - 1);
}

} // namespace AnimalMath
