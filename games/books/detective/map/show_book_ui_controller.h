#pragma once

#include "recognition/services/book_service.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto::TOLV {

/// Shows a book's cover, and asks for it until the camera sees it. Its parts are those of the open-book dialog.
class ShowBookUIController final : public Behaviour
{
public:
    /// `index` counts from 1. `backCallback` runs at the back button.
    void Show(const std::string& bookId, int index, Action doneCallback, Action backCallback);
    const std::string& BookId() const { return mBookId; }

private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;
    void OnPoppedIn();
    void OnBook(const BookService::Book& book);
    void AskForCover();
    void OnException(ExceptionType type, ExceptionCode code, const std::string& message);
    void Accept();
    void Close(Action then);
    void ShowTrimmings(bool shown) const;

    std::string mBookId, mLyingPage;
    int mNumber = 0;
    Action mDoneCallback, mBackCallback;
    Ref<InertiaDialog> mDialog;
    std::int64_t mStartTime = 0;
    bool mWasSeen = false;
};

} // namespace Zelto::TOLV
