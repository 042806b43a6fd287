#pragma once

#include "games/frame/packs/book_data_manager.h"
#include "games/kit/pause/patience.h"
#include "recognition/services/book_service.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto {

/// Shows a printed page with its number, and asks for it until the camera sees it. A page that lies there already is
/// not asked for, and each wrong one that is laid is answered at once. Its parts are "NaviBack" and "Dialog", with
/// "Image", "Text" and "SparkleAreaGreen".
class OpenBookDialog : public Behaviour
{
public:
    std::string _GameType; ///< The game's word in the dialog's analytics events.
    FIELDS(_GameType)

    /// `doneCallback` runs when the page has been seen, the other two when the dialog appears and disappears. Whatever
    /// the dialog hosts or says ends as the page is seen.
    void Show(const std::string& bookId, const std::string& pageId, Action doneCallback, Action onEnableCallback,
              Action onDisableCallback);

protected:
    using PageOfBook = std::pair<std::string, std::string>;

    virtual BookDataManager& Books() const = 0;
    virtual std::string EventPrefix(bool /*isSuccess*/) const { return "detective"; }
    virtual void SendGameEvent(std::string_view what) const;
    virtual bool ReportsEnterAndExit() const { return true; }
    /// It has appeared, and is about to run `onEnableCallback`.
    virtual void OnOpened() {}
    virtual void OnLookFailed(ExceptionType type, ExceptionCode code, const std::string& message);
    const std::string& BookId() const { return mExpected.first; }
    const std::string& PageId() const { return mExpected.second; }
    bool IsPageOpen() const { return mSeen == mExpected; }
    bool IsOtherPageOpen() const { return mSeen && *mSeen != PageOfBook() && !IsPageOpen(); }
    /// It is even one of another book.
    bool IsOtherBook() const { return IsOtherPageOpen() && mSeen->first != mExpected.first; }
    /// Speaks the request, in place of what is being said.
    virtual void AskForPage() = 0;
    /// The same for who has just laid a wrong page.
    virtual Routine Ask(bool isWrongPage);
    static constexpr float kWrongPageSeconds = 2.2f; ///< Between the two sentences.
    void StartToAsk(Routine asking);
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
    static Routine KeepLooking();
    Routine LookAndAsk(bool isWrongPage = false);
    void CheckResult();
    void OnBack();
    void ShowTrimmings(bool shown);

    PageOfBook mExpected;
    std::optional<PageOfBook> mSeen; ///< None before the first look, and empty without a book.
    Action mDoneCallback, mOnEnableCallback, mOnDisableDoneCallback;
    Ref<InertiaDialog> mDialog;
    Ref<Object> mNaviBack, mParticle;
    Patience mPatience{20};
    TaskHandle mAsking;
};

} // namespace Zelto
