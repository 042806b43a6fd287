#pragma once

#include "games/frame/level/open_book_dialog.h"

namespace Zelto::Draw {

/// The open-book dialog of a drawing level, a child of its controller. Its back button leads to the map.
class OpenBookUIController : public OpenBookDialog
{
private:
    BookDataManager& Books() const override;
    std::string EventPrefix(bool isSuccess) const override { return isSuccess ? "draw" : "detective"; }
    void AskForPage(const std::string& pageId) override;
    void OnMatched(Action done) override;
    void OnGivenUp() override;
};

} // namespace Zelto::Draw
