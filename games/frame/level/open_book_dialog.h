#pragma once

#include "games/frame/packs/book_data_manager.h"
#include "games/kit/pause/patience.h"
#include "recognition/services/book_service.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto {

/// Shows a printed page with its number, and asks for it until the camera sees it. A page that lies there already is
/// not asked for. Its parts are "NaviBack" and "Dialog", with "Image", "Text" and "SparkleAreaGreen".
class OpenBookDialog : public Behaviour
{
public:
    std::string _GameType; ///< The game's word in the dialog's analytics events.
    FIELDS(_GameType)

    /// `doneCallback` runs when the page has been seen, the other two when the dialog appears and disappears. It is
    /// empty if the camera has just seen another page. Whatever the dialog hosts or says ends as the page is seen.
    void Show(const std::string& bookId, const std::string& pageId, Action doneCallback, Action onEnableCallback,
              Action onDisableCallback);
    /// While the dialog is open: some page lies there, and it is not the right one.
    bool SeesOtherPage() const { return !mRecognizedPageId.empty(); }
    /// The book service looks too rarely for a child who has just laid down what was asked for.
    static Routine KeepLooking();

protected:
    virtual BookDataManager& Books() const = 0;
    virtual std::string EventPrefix(bool isSuccess) const = 0;
    virtual bool ReportsEnterAndExit() const { return true; }
    /// It has appeared, and is about to run `onEnableCallback`.
    virtual void OnOpened() {}
    /// The last page that was seen is one of another book.
    bool IsOtherBook() const { return mIsOtherBook; }
    /// That has changed since the request was spoken.
    virtual void OnOtherBook() {}
    /// Looks before it speaks.
    void AskAgain();
    /// Speaks the request.
    virtual void AskForPage(const std::string& pageId) = 0;
    /// The panel has gone. Hides the object and runs `done`, which may be empty.
    virtual void OnMatched(Action done) = 0;
    /// The panel has gone after the back button.
    virtual void OnGivenUp() = 0;

private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnPoppedIn();
    void OnBook(const BookService::Book& book);
    void OnNoBook(ExceptionType, ExceptionCode code, const std::string&);
    Routine LookAndAsk();
    void CheckResult();
    void OnBack();
    void ShowTrimmings(bool shown);
    void SendGameEvent(std::string_view what) const;

    std::string mBookId, mPageId, mRecognizedBookId, mRecognizedPageId;
    bool mIsOtherBook = false;
    Action mDoneCallback, mOnEnableCallback, mOnDisableDoneCallback;
    Ref<InertiaDialog> mDialog;
    Ref<Object> mNaviBack, mParticle;
    Patience mPatience{20};
    TaskHandle mAskingAgain;
};

} // namespace Zelto
