#include "games/books/nature/frame/scenes.h"

namespace Zelto::Nature {
namespace {

bool IsOnLastLevel()
{
    return GameDataManager::GetInstance().GetLevelIndex() + 1 == kLevelsInBook;
}

} // namespace

void CompleteLevel()
{
    const GameDataManager& books = GameDataManager::GetInstance();
    books.GetGameSaveBook().SetLevelComplished(books.GetLevelIndex());
    if (IsOnLastLevel())
        books.GetGameSaveBook().endPlotPlayed = false;
    books.LoadLevelScene();
}

void NoteWhetherBookIsFinished()
{
    const GameDataManager& books = GameDataManager::GetInstance();
    MemoryCache::RecentComplishedBookIndex = IsOnLastLevel() ? books.GetGameBookIndex() : 0;
    if (IsOnLastLevel()) {
        MemoryCache::ShouldPlayEndPlot = true;
        books.GetGameSaveBook().endPlotPlayed = false;
    }
}

std::string BackgroundOf(const std::string& pageType, const std::string& pageId)
{
    const bool hasOwn = !pageId.empty() && (pageType == "connectTheDots" || pageType == "colorTheShape");
    return pageType + (hasOwn ? "_" + pageId : "") + "_Nature";
}

} // namespace Zelto::Nature
