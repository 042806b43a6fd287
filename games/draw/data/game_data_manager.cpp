#include "games/draw/data/game_data_manager.h"

#include "foundation/catalogue/series_manager.h"

namespace Zelto::Draw {
namespace {

constexpr int kSeries = 7;
constexpr char kPackFolder[] = "draw";

[[maybe_unused]] const bool kIsInCatalogue = SeriesManager::Register(kSeries, GameDataManager::GetInstance);

} // namespace

GameDataManager::GameDataManager() : BookDataManager(kPackFolder)
{
    GameSave::Register();
}

GameDataManager& GameDataManager::GetInstance()
{
    static GameDataManager instance;
    return instance;
}

void GameDataManager::SetLevelId(int chapter, int level)
{
    mCurrentChapterId = chapter;
    mCurrentLevelId = level;
    Log::I("SetLevelId:{}, {}", chapter, level);
}

void GameDataManager::SetFirstPage(const std::string& pageId)
{
    mFirstPage = pageId;
    Log::I("SetFirstPage:{}", pageId);
}

void GameDataManager::Reset()
{
    BookDataManager::Reset();
    mCurrentLevelId = 0;
}

std::shared_ptr<PagePayload> GameDataManager::GetPagePayload(const std::string& pageId)
{
    return ReadPage(mPagePayloadCaches, pageId);
}

std::shared_ptr<PagePayloadCommon> GameDataManager::GetPagePayloadCommon(const std::string& pageId)
{
    return ReadPage(mPagePayloadCommonCaches, pageId);
}

void GameDataManager::CleanPayloadCache(const std::optional<std::string>& bookId)
{
    ForgetPages(mPagePayloadCaches, bookId);
    ForgetPages(mPagePayloadCommonCaches, bookId);
}

GameSave::Book& GameDataManager::GetGameSaveBook(const std::string& bookId)
{
    return GameSave::Read()->BookAt(GetBookIndex(bookId) - 1);
}

GameSave::Book::Level& GameDataManager::GetGameSaveLevel() const
{
    Log::I("mCurrentLevelId{}", mCurrentLevelId);
    return GetGameSaveBook().LevelAt(mCurrentLevelId);
}

} // namespace Zelto::Draw
