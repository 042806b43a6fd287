/*
 * Shows a picture of a wanted page and compares the camera service's reports with it until they
 * agree. Show stores the page and the callbacks before it activates the object, as OnShown runs
 * one of them. Reports reach OnBook, which keeps the latest in mSeen; CheckResult alone decides on
 * success. Spoken requests run as one task, mAsking, so that a new one replaces the old.
 */
#include "games/frame/level/open_book_dialog.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/analytics/event_tracker.h"
#include "games/frame/drawing/audio_path.h"
#include "games/kit/story/story_words.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr float kPageTimeoutSeconds = 60; // It is only reported: the dialog stays.
constexpr float kSecondsBetweenLooks = 0.7f;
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
    mExpected = {bookId, pageId};
    mDoneCallback = std::move(doneCallback);
    mOnEnableCallback = std::move(onEnableCallback);
    mOnDisableDoneCallback = std::move(onDisableCallback);
    // A page left from an earlier showing would otherwise count as open before the first look.
    mSeen.reset();
    SetActive(true);

    const auto showPage = [this](SpritePtr page) {
        Log::I("GetSupportImage complish:{}", page ? page->name : "");
        Get<Image>("Dialog/Image")->SetLoaded(page);
    };
    Books().GetSupportImage(pageId, Callback<SpritePtr>(this, showPage));
    Get<Text>("Dialog/Text")->text = pageId;
    StartToAsk(LookAndAsk());
}

void OpenBookDialog::OnShown()
{
    if (ReportsEnterAndExit())
        SendGameEvent("enter");
    BookService::AddOnBookCallback({this, &OpenBookDialog::OnBook});
    BookService::AddOnExceptionCallback({this, &OpenBookDialog::OnLookFailed});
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
    BookService::RemoveOnExceptionCallback({this, &OpenBookDialog::OnLookFailed});
    StopDubAudio();
    mOnDisableDoneCallback();
}

void OpenBookDialog::OnFrame()
{
    // The repeated request looks first as well, so a right page laid by now is not asked for.
    if (mPatience.IsOver(!mDialog->IsDismissing()))
        StartToAsk(LookAndAsk());
}

void OpenBookDialog::OnPoppedIn()
{
    // CheckResult turns away a match while the panel is still popping in, so it is judged again
    // here.
    CheckResult();
    if (mDialog->IsDismissing())
        return;
    ShowTrimmings(true);
    PlayMinorEffectAudio(kAppearedEffect);
}

/// The service by itself looks too rarely for a child who has just laid down what was asked for.
Routine OpenBookDialog::KeepLooking()
{
    for (;;) {
        co_await BookService::LookAgain();
        co_await Seconds(kSecondsBetweenLooks);
    }
}

void OpenBookDialog::StartToAsk(Routine asking)
{
    mAsking.Stop();
    mAsking = Start(std::move(asking));
}

/// A child may be leafing through the book: what has just been seen is gone by the next look.
Routine OpenBookDialog::LookAndAsk(bool isWrongPage)
{
    co_await BookService::LookAgain();
    if (!IsPageOpen())
        co_await Ask(isWrongPage);
}

Routine OpenBookDialog::Ask(bool isWrongPage)
{
    if (isWrongPage) {
        StageWords::VoiceFrom(Draw::_audioPath, "draw_wrongpage");
        co_await BookService::LookAgain(kWrongPageSeconds);
    }
    AskForPage();
}

void OpenBookDialog::OnBook(const BookService::Book& book)
{
    // Both are taken before the exchange below overwrites mSeen. A first look is not news, so a
    // page that lies there from the start can match at once.
    const bool wasOtherBook = IsOtherBook(), isFirstLook = !mSeen;
    const PageOfBook page{book.bookId, book.pageId};
    const bool isNews = std::exchange(mSeen, page) != page && !isFirstLook;
    // With page 3 wanted, going from 2 to 3 is news and only orders further looks; the next report
    // of 3 is no longer news and goes on to CheckResult.
    if (isNews && IsPageOpen()) // Two looks may err alike, and a whole story would follow.
        return BookService::LookTwice();
    CheckResult();
    // The wrong-page sentence fits leafing from page 2 to 5 of the wanted book, but not a change
    // from or to another book.
    if (isNews && !mDialog->IsDismissing())
        StartToAsk(LookAndAsk(!wasOtherBook && !IsOtherBook()));
}

void OpenBookDialog::OnLookFailed(ExceptionType, ExceptionCode code, const std::string&)
{
    // The empty pair differs from none: the next page then counts as news, not as a first look.
    // Other failures keep the last page.
    if (code == ExceptionCode::SERVICE_PIPELINE_NO_BOOK)
        mSeen = PageOfBook();
}

void OpenBookDialog::CheckResult()
{
    Log::I("CheckResult");
    // Only a panel at rest may match. Once Dismiss has been called below, another report of the
    // same page sends no second success.
    const bool isShown = !IsInactive() && mDialog->IsActive() && !mDialog->IsShowing() && !mDialog->IsDismissing();
    if (!isShown || !IsPageOpen())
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
    // KeepLooking is not stopped here, but CheckResult refuses a match while the panel leaves, so
    // giving up does not turn into success.
    mAsking.Stop();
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
                            {{"page", BookId() + " - " + PageId()}});
}

} // namespace Zelto
