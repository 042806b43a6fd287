#pragma once

#include "games/frame/packs/pack_download_page.h"

namespace Zelto::DrawRENK {

/// The map's download page: `use=DrawRENK/Map/ResourceDownloadPage`.
class ResourceDownloadPage final : public PackDownloadPage
{
private:
    BookDataManager& Books() const override;
};

} // namespace Zelto::DrawRENK
