#include "games/animalmath/data/game_resource_manager.h"

#include "foundation/catalogue/series_manager.h"
#include "games/animalmath/data/game_save.h"

namespace AnimalMath {
namespace {

constexpr int kSeries = 5;

[[maybe_unused]] const bool kIsInCatalogue = SeriesManager::Register(kSeries, GameResourceManager::GetInstance);

} // namespace

GameResourceManager::GameResourceManager() : BookDataManager(kBookId)
{
    GameSave::Register();
}

GameResourceManager& GameResourceManager::GetInstance()
{
    static GameResourceManager sInstance;
    return sInstance;
}

std::shared_ptr<PagePayload> GameResourceManager::OpenPack()
{
    SetGameBook(kBookId);
    if (GetGameBookId().empty())
        return nullptr;
    SetGamePage(kPageId);
    return GetGamePageId().empty() ? nullptr : GetPagePayload();
}

std::shared_ptr<PagePayload> GameResourceManager::GetPagePayload(const std::string& pageId)
{
    return ReadPage(mPagePayloadCaches, pageId);
}

void GameResourceManager::CleanPayloadCache(const std::optional<std::string>& bookId)
{
    ForgetPages(mPagePayloadCaches, bookId);
}

} // namespace AnimalMath
