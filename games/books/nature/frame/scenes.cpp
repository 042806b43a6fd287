/*
 * Records a finished level in the nature book's save and names the background of a page.
 */
#include "games/books/nature/frame/scenes.h"

namespace Zelto::Nature {

void CompleteLevel()
{
    const GameDataManager& books = GameDataManager::GetInstance();
    books.GetGameSaveBook().SetLevelComplished(books.GetLevelIndex());
    // Finishing the last level again makes the closing picture due again on the level map.
    if (books.IsOnLastLevel())
        books.GetGameSaveBook().endPlotPlayed = false;
}

std::string BackgroundOf(const std::string& pageType, const std::string& pageId)
{
    // "colorTheShape" with page "3" gives "colorTheShape_3_Nature"; other types ignore the id.
    const bool hasOwn = !pageId.empty() && (pageType == "connectTheDots" || pageType == "colorTheShape");
    return pageType + (hasOwn ? "_" + pageId : "") + "_Nature";
}

} // namespace Zelto::Nature
