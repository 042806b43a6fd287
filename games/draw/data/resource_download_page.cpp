/*
 * Points the shared download page at the first drawing pack for its books.
 */
#include "games/draw/data/resource_download_page.h"

#include "games/draw/data/game_data_manager.h"

namespace Zelto::Draw {

COMPONENT(ResourceDownloadPage);

BookDataManager& ResourceDownloadPage::Books() const
{
    return GameDataManager::GetInstance();
}

} // namespace Zelto::Draw
