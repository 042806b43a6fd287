#pragma once

#include "games/frame/packs/pack_download_page.h"

namespace Zelto::Card::Alphabet {

/// The map's "Loading": a line of text, and after a failure the button "Reload".
class ResourceDownloadPage final : public PackDownloadPage
{
public:
    ResourceDownloadPage();

    /// What runs when the pack is in.
    void SetCompleteCallback(Action callback) { mCompleteCallback = std::move(callback); }
    void Open();

private:
    BookDataManager& Books() const override;
    void ShowTrouble(Trouble trouble) override;

    Action mCompleteCallback;
};

} // namespace Zelto::Card::Alphabet
