#include "games/frame/level/open_book_dialog.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/analytics/event_tracker.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr float kPageTimeoutSeconds = 60; // It is only reported: the dialog stays.
constexpr float kSecondsBetweenLooks = 1;
constexpr float kSecondsToSecondLook = 0.35f; // Just before the page is asked for: it may only now have been opened.
constexpr char kAppearedEffect[] = "Au#_HL_56";
constexpr char kMatchedEffect[] = "Au#_HL_06";

} // namespace

void OpenBookDialog::OnCreated()
{
    mDialog = Get<InertiaDialog>("Dialog");
    mNaviBack = Get("NaviBack");
    mParticle = Get("Dialog/SparkleAreaGreen");
    ClickAction::Bind(mNaviBack->Get<Button>(), {this, &OpenBookDialog::OnBack});
    ShowTrimmings(false);
}

void OpenBookDialog::Show(const std::string& bookId, const std::string& pageId, Action doneCallback,
                          Action onEnableCallback, Action onDisableCallback)
{
    mBookId = bookId;
    mPageId = pageId;
    mDoneCallback = std::move(doneCallback);
    mOnEnableCallback = std::move(onEnableCallback);
    mOnDisableDoneCallback = std::move(onDisableCallback);
    mRecognizedBookId.clear();
    mRecognizedPageId.clear();
    mIsOtherBook = false;
    SetActive(true);

    const auto showPage = [this](SpritePtr page) {
        Log::I("GetSupportImage complish:{}", page ? page->name : "");
        Get<Image>("Dialog/Image")->SetLoaded(page);
    };
    Books().GetSupportImage(pageId, Callback<SpritePtr>(this, showPage));
    Get<Text>("Dialog/Text")->text = pageId;
    if (!mDoneCallback || !mDialog->IsShowing())
        AskForPage(pageId);
}

void OpenBookDialog::OnShown()
{
    if (ReportsEnterAndExit())
        SendGameEvent("enter");
    BookService::AddOnBookCallback({this, &OpenBookDialog::OnBook});
    BookService::AddOnExceptionCallback({this, &OpenBookDialog::OnNoBook});
    OnOpened();
    mOnEnableCallback();
    mDialog->Show({this, &OpenBookDialog::OnPoppedIn});
    WaitMoment(kPageTimeoutSeconds, [this] { SendGameEvent("timeout"); });
    Start(KeepLooking());
}

void OpenBookDialog::OnHidden()
{
    if (ReportsEnterAndExit())
        SendGameEvent("exit");
    BookService::RemoveOnBookCallback({this, &OpenBookDialog::OnBook});
    BookService::RemoveOnExceptionCallback({this, &OpenBookDialog::OnNoBook});
    StopDubAudio();
    mOnDisableDoneCallback();
}

void OpenBookDialog::OnFrame()
{
    if (mPatience.IsOver(!mDialog->IsDismissing()))
        AskAgain();
}

void OpenBookDialog::OnPoppedIn()
{
    CheckResult();
    if (mDialog->IsDismissing())
        return;
    ShowTrimmings(true);
    PlayMinorEffectAudio(kAppearedEffect);
    if (mDoneCallback)
        AskForPage(mPageId);
}

Routine OpenBookDialog::KeepLooking()
{
    for (float pause = kSecondsToSecondLook;; pause = kSecondsBetweenLooks) {
        co_await Seconds(pause);
        BookService::TriggerOnce();
    }
}

void OpenBookDialog::AskAgain()
{
    mAskingAgain.Stop(); // Patience may end just as another book is seen.
    mAskingAgain = Start(LookAndAsk());
}

Routine OpenBookDialog::LookAndAsk()
{
    co_await BookService::LookAgain();
    AskForPage(mPageId);
}

void OpenBookDialog::OnBook(const BookService::Book& book)
{
    const bool isOther = book.bookId != mBookId, isNews = std::exchange(mIsOtherBook, isOther) != isOther;
    mRecognizedBookId = book.bookId;
    mRecognizedPageId = book.pageId;
    CheckResult();
    if (isNews && !mDialog->IsShowing() && !mDialog->IsDismissing())
        OnOtherBook();
}

void OpenBookDialog::OnNoBook(ExceptionType, ExceptionCode code, const std::string&)
{
    if (code != ExceptionCode::SERVICE_PIPELINE_NO_BOOK)
        return;
    mRecognizedBookId.clear();
    mRecognizedPageId.clear();
}

void OpenBookDialog::CheckResult()
{
    Log::I("CheckResult");
    const bool isOpen = !IsInactive() && mDialog->IsActive() && !mDialog->IsShowing() && !mDialog->IsDismissing();
    if (!isOpen || mRecognizedBookId != mBookId || mRecognizedPageId != mPageId)
        return;

    StopTasks();
    StopDubAudio();
    PlayMajorEffectAudio(kMatchedEffect);
    ShowTrimmings(false);
    mDialog->Dismiss({this, [this] { OnMatched(mDoneCallback); }});
    SendGameEvent("success");
}

void OpenBookDialog::OnBack()
{
    mAskingAgain.Stop();
    mNaviBack->SetActive(false);
    mDialog->Dismiss({this, &OpenBookDialog::OnGivenUp});
}

void OpenBookDialog::ShowTrimmings(bool shown)
{
    mNaviBack->SetActive(shown);
    mParticle->SetActive(shown);
}

void OpenBookDialog::SendGameEvent(std::string_view what) const
{
    EventTracker::SendEvent(fmt::format("{}_{}_book_page_{}", EventPrefix(what == "success"), _GameType, what),
                            {{"page", mBookId + " - " + mPageId}});
}

} // namespace Zelto
