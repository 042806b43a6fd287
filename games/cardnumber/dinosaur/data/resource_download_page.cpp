/*
 * Hands the pack download page the game data manager's instance as its source of books.
 */
#include "games/cardnumber/dinosaur/data/resource_download_page.h"

#include "games/cardnumber/dinosaur/data/game_data_manager.h"

namespace Zelto::CardNumber {

COMPONENT(ResourceDownloadPage);

BookDataManager& ResourceDownloadPage::Books() const
{
    return GameDataManager::GetInstance();
}

} // namespace Zelto::CardNumber
