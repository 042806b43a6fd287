#pragma once

#include "games/books/detective/data/game_data_manager.h"
#include "games/frame/level/open_book_dialog.h"

namespace Zelto::TOLV {

/// Asks for a book's cover in place of a page.
class ShowBookUIController final : public PictureBook::WithBooks<OpenBookDialog, GameDataManager>
{
public:
    /// `index` counts from 1. `backCallback` runs at the back button.
    void Show(const std::string& bookId, int index, Action doneCallback, Action backCallback);
    using OpenBookDialog::BookId;

private:
    void AskForPage() override;
    void OnLookFailed(ExceptionType type, ExceptionCode code, const std::string& message) override;
    void SendGameEvent(std::string_view what) const override;
    void OnMatched(Action done) override;
    void OnGivenUp() override { OnMatched(mBackCallback); }

    int mNumber = 0;
    Action mBackCallback;
    std::int64_t mStartTime = 0;
    bool mHasAsked = false;
};

} // namespace Zelto::TOLV
