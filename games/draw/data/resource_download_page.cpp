#include "games/draw/data/resource_download_page.h"

#include "games/draw/data/game_data_manager.h"

namespace Zelto::Draw {

COMPONENT(ResourceDownloadPage);

BookDataManager& ResourceDownloadPage::Books() const
{
    return GameDataManager::GetInstance();
}

void ResourceDownloadPage::MakeRoomFor(const std::string& bookId)
{
    // A chapter is played together with the common book, so neither may push the other out.
    if (bookId != Common::kCommonBook)
        RemovePacksExcept({bookId, Common::kCommonBook});
}

} // namespace Zelto::Draw
