/*
 * Adapts the shared pack download page by overriding where its books come from.
 */
#pragma once

#include "games/frame/packs/pack_download_page.h"

namespace Zelto::CardNumber {

class ResourceDownloadPage final : public PackDownloadPage
{
    BookDataManager& Books() const override;
};

} // namespace Zelto::CardNumber
