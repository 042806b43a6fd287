/*
 * Keeps the runner's single shared data manager, reads its pages through one cache, and notes how
 * play ended before going back to the map.
 */
#include "games/cardalphabet/runner/data/game_data_manager.h"

#include "foundation/navigation/game_scene_manager.h"

namespace Zelto::CardAlphabet {

GameDataManager::GameDataManager() : BookDataManager(kBookId)
{
    // Runs once, on the first call of GetInstance.
    GameSave::Register();
}

GameDataManager& GameDataManager::GetInstance()
{
    static GameDataManager sInstance;
    return sInstance;
}

std::optional<BookPayload> GameDataManager::GetBookPayload(const std::string& bookId) const
{
    // The qualified name calls the base's version; without it this override would call itself.
    const std::optional<BookPayload> book = BookDataManager::GetBookPayload(bookId);
    if (book)
        Log::I("bookId:{}", bookId);
    return book;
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
    // Both are set before the transfer, so that the next scene can read them.
    isGameingReturn = true;
    gameReturnType = type;
    GameSceneManager::TransferTo(kMapScene, "LoadSceneNoLeave");
}

} // namespace Zelto::CardAlphabet
