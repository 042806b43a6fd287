#pragma once

#include "games/cardalphabet/runner/data/game_data_manager.h"
#include "games/frame/packs/pack_download_page.h"

namespace Zelto::CardAlphabet {

class ResourceDownloadPage final : public PackDownloadPage
{
    BookDataManager& Books() const override { return GameDataManager::GetInstance(); }
};

} // namespace Zelto::CardAlphabet
