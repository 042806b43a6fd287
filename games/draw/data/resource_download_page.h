#pragma once

#include "games/frame/packs/pack_download_page.h"

namespace Zelto::Draw {

/// The map's download page: `use=Draw/Pages/ResourceDownloadPage`.
class ResourceDownloadPage final : public PackDownloadPage
{
private:
    BookDataManager& Books() const override;
};

} // namespace Zelto::Draw
