#include "games/books/detective/map/show_book_ui_controller.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/utils/time_utils.h"
#include "games/books/detective/data/game_data_manager.h"
#include "games/books/frame/dialogs/network_toast.h"
#include "games/frame/level/open_book_dialog.h"
#include "shell/kit/click_action.h"

namespace Zelto::TOLV {
namespace {

constexpr float kCoverTimeoutSeconds = 60; // It is only reported: the dialog stays.

} // namespace

COMPONENT(ShowBookUIController);

void ShowBookUIController::OnCreated()
{
    mDialog = Get<InertiaDialog>("Dialog");
    ClickAction::Bind(Get<Button>("NaviBack"), {this, [this] { Close(mBackCallback); }});
    ShowTrimmings(false);
}

void ShowBookUIController::Show(const std::string& bookId, int index, Action doneCallback, Action backCallback)
{
    mBookId = bookId;
    mNumber = index;
    mDoneCallback = std::move(doneCallback);
    mBackCallback = std::move(backCallback);
    SetActive(true);
    const auto showCover = [this](SpritePtr cover) { Get<Image>("Dialog/Image")->SetLoaded(cover); };
    GameDataManager::GetInstance().GetSupportImage(GameDataManager::BOOK_COVER_PAGE_ID,
                                                   Callback<SpritePtr>(this, showCover));
    Get<Text>("Dialog/Text")->text = std::to_string(index);
}

void ShowBookUIController::OnShown()
{
    EventTracker::SendEvent("detective_map_book_cover_enter");
    mStartTime = TimeUtils::TimeInMillseconds();
    mWasSeen = false;
    BookService::AddOnBookCallback({this, &ShowBookUIController::OnBook});
    BookService::AddOnExceptionCallback({this, &ShowBookUIController::OnException});
    BookService::SetBookType(BookDetectionType::ORDINARY_BOOK);
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_LOOP);
    BookService::Enable();
    mDialog->Show({this, &ShowBookUIController::OnPoppedIn});
    Start(OpenBookDialog::KeepLooking());
    WaitMoment(kCoverTimeoutSeconds, [] { EventTracker::SendEvent("detective_map_book_cover_timeout"); });
}

void ShowBookUIController::OnHidden()
{
    EventTracker::SendEvent("detective_map_book_cover_exit");
    BookService::RemoveOnBookCallback({this, &ShowBookUIController::OnBook});
    BookService::RemoveOnExceptionCallback({this, &ShowBookUIController::OnException});
    BookService::Disable();
    StopDubAudio();
}

void ShowBookUIController::OnPoppedIn()
{
    if (mWasSeen)
        return Accept();
    ShowTrimmings(true);
    PlayMinorEffectAudio("Au#_HL_56");
    AskForCover();
}

void ShowBookUIController::AskForCover()
{
    PlayDubAudioFromResource(fmt::format("Au_IP4_9_{}", mNumber));
}

/// A cover that lies there already is seen while the dialog still pops in, and is accepted when that is over.
void ShowBookUIController::OnBook(const BookService::Book& book)
{
    const std::string page = book.bookId + " " + book.pageId;
    const bool isNews = std::exchange(mLyingPage, page) != page && !mDialog->IsShowing();
    if (mDialog->IsDismissing())
        return;
    if (book.bookId != mBookId || !GameDataManager::IsBookCover(book.pageId)) {
        if (isNews)
            AskForCover();
        return;
    }
    mWasSeen = true;
    if (!mDialog->IsShowing())
        Accept();
}

void ShowBookUIController::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (type != ExceptionType::TYPE_SERVICE_PIPELINE)
        Toast::Show(object(), PictureBook::kNetworkTrouble);
}

void ShowBookUIController::Accept()
{
    const std::int64_t seconds = (TimeUtils::TimeInMillseconds() - mStartTime) / 1000;
    EventTracker::SendEvent("detective_map_book_cover_success", {{"duration", std::to_string(seconds)}});
    PlayMajorEffectAudio("Au#_HL_06");
    Close(mDoneCallback);
}

void ShowBookUIController::Close(Action then)
{
    ShowTrimmings(false);
    mDialog->Dismiss({this, [this, then] {
                          then();
                          SetActive(false);
                      }});
}

void ShowBookUIController::ShowTrimmings(bool shown) const
{
    Get("NaviBack")->SetActive(shown);
    Get("Dialog/SparkleAreaGreen")->SetActive(shown);
}

} // namespace Zelto::TOLV
