/*
 * Loads the levels of both courses from built-in JSON files and hands them out by game type.
 * InitPayload has to run before GetLevels, which fails on a type that was not loaded. A level can
 * also describe its own numbers as text.
 */
#include "games/cardnumber/fishing/data/game_data_manager.h"

#include <fmt/ranges.h>

#include "engine/assets/asset_source.h"
#include "foundation/utils/json_utils.h"
#include "games/cardnumber/fishing/data/game_save.h"

namespace Zelto::Card::Number {
namespace {

std::vector<Level> ReadLevelFile(const std::string& name)
{
    const std::string file = GameDataManager::GetPayloadAssetPath() + name + ".json";
    const std::optional<std::string> text = BuiltInAssets().Read(file);
    if (!text)
        Fail("{} is missing", file);
    const auto levels = ArrayFromJson<std::vector<Level>>(*text);
    // Min and Max take the extremes of the numbers, which is undefined for an empty list, so such
    // a file is refused here.
    if (levels.empty() || std::ranges::any_of(levels, [](const Level& level) { return level.numbers.empty(); }))
        Fail("{} needs levels, and each of them numbers", file);
    return levels;
}

} // namespace

int Level::Min() const
{
    return std::ranges::min(numbers);
}

int Level::Max() const
{
    return std::ranges::max(numbers);
}

std::string Level::ToString() const
{
    return fmt::format("{}", fmt::join(numbers, ","));
}

std::string Level::Range() const
{
    return fmt::format("{}-{}", Min(), Max());
}

GameDataManager GameDataManager::sInstance;

void GameDataManager::InitPayload()
{
    mLevelPayloads[GAME_TYPE_PLUS] = ReadLevelFile("plus_small");
    mLevelPayloads[GAME_TYPE_MULTIPLICATION] = ReadLevelFile("multiplication");
    // Comes last because creating a save asks GetLevels how many entries it needs.
    GameSave::Register();
}

const std::vector<Level>& GameDataManager::GetLevels(int type) const
{
    if (!mLevelPayloads.contains(type))
        Fail("There are no fishing levels of type {}", type);
    return mLevelPayloads.at(type);
}

} // namespace Zelto::Card::Number
