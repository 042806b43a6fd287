#include "games/cardalphabet/runner/data/game_data_manager.h"

#include "foundation/catalogue/series_manager.h"
#include "foundation/navigation/game_scene_manager.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr int kSeries = 8;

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

std::shared_ptr<PagePayload> GameDataManager::GetPagePayload(const std::string& pageId)
{
    return ReadPage(mPagePayloadCaches, pageId);
}

void GameDataManager::CleanPayloadCache(const std::optional<std::string>& bookId)
{
    ForgetPages(mPagePayloadCaches, bookId);
}

void GameDataManager::ReturnToMap(ReturnType type)
{
    isGameingReturn = true;
    gameReturnType = type;
    GameSceneManager::TransferTo(kMapScene, "LoadSceneNoLeave");
}

} // namespace Zelto::CardAlphabet
