/*
 * Holds the one instance through which map and play scene share their choices, the level and its
 * obstacles, and opens the series' pack. The map's mode and level must be stored before
 * InitLevelData, which reads both.
 */
#include "games/cardnumber/dinosaur/data/game_data_manager.h"

#include "foundation/catalogue/series_manager.h"

namespace Zelto::CardNumber {
namespace {

constexpr int kSeries = 3;
// The variable exists for its initialiser, which enters the series at program start. It passes the
// function, not an instance.
[[maybe_unused]] const bool kIsInCatalogue = SeriesManager::Register(kSeries, GameDataManager::GetInstance);

} // namespace

GameDataManager::GameDataManager() : BookDataManager(kBookId)
{
    GameSave::Register();
}

GameDataManager& GameDataManager::GetInstance()
{
    static GameDataManager sInstance;
    return sInstance;
}

void GameDataManager::InitLevelData()
{
    Log::I("**mCurGameMode:{}", NameOf(mCurrentGameMode));
    levelData = LevelData::Of(mCurrentGameMode, mCurrentLevelId);
}

void GameDataManager::ClearObstacles()
{
    // The three lists overlap, so they are emptied together; otherwise an obstacle would stay
    // listed in one of them.
    allObstacleList = visibleList = eliminateList = {};
}

std::shared_ptr<PagePayload> GameDataManager::OpenPack()
{
    mCurrentLevelId = 0;
    SetGameBook(kBookId);
    // An id that is still empty means that the book was not accepted, so no page is tried.
    if (GetGameBookId().empty())
        return nullptr;
    SetGamePage(kPageId);
    return GetGamePageId().empty() ? nullptr : GetPagePayload();
}

void GameDataManager::Reset()
{
    BookDataManager::Reset();
    mCurrentLevelId = 0;
}

void GameDataManager::CleanPayloadCache(const std::optional<std::string>& bookId)
{
    ForgetPages(mPagePayloadCaches, bookId);
}

} // namespace Zelto::CardNumber
