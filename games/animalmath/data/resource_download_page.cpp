#include "games/animalmath/data/resource_download_page.h"

#include "games/animalmath/data/game_resource_manager.h"

namespace AnimalMath {

COMPONENT(ResourceDownloadPage);

ResourceDownloadPage::ResourceDownloadPage()
    : PackDownloadPage({.backButton = "Back",
                        .reloadButton = "ResourceLoadFailed/Reload",
                        .installer = {.failureEvent = "animalmath_map_download_fail", .makesRoom = false}})
{
}

BookDataManager& ResourceDownloadPage::Books() const
{
    return GameResourceManager::GetInstance();
}

} // namespace AnimalMath
