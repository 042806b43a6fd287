/*
 * Points the shared download page at this pack's RENKDataManager, the same instance that the
 * pack's map and levels use.
 */
#include "games/drawrenk/data/resource_download_page.h"

#include "games/drawrenk/data/renk_data_manager.h"

namespace Zelto::DrawRENK {

COMPONENT(ResourceDownloadPage);

BookDataManager& ResourceDownloadPage::Books() const
{
    return RENKDataManager::GetInstance();
}

} // namespace Zelto::DrawRENK
