#pragma once

#include "games/animalmath/data/prelude.h"
#include "games/frame/packs/pack_download_page.h"

namespace AnimalMath {

/// The map's download page: `use=AnimalMath/Prefabs/UI/ResourceDownload`.
class ResourceDownloadPage final : public PackDownloadPage
{
public:
    ResourceDownloadPage();

private:
    BookDataManager& Books() const override;
};

} // namespace AnimalMath
