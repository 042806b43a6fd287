/*
 * Asks for a book's cover with the shared page dialog, by passing it the cover's page id and its
 * own way of starting the book service. Show resets the start time and the spoken request, and the
 * overrides below choose the voice, report trouble and end the dialog.
 */
#include "games/books/detective/map/show_book_ui_controller.h"

#include "engine/ui/text.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/utils/time_utils.h"
#include "games/books/frame/dialogs/network_toast.h"

namespace Zelto::TOLV {

COMPONENT(ShowBookUIController);

void ShowBookUIController::Show(const std::string& bookId, int index, Action doneCallback, Action backCallback)
{
    mNumber = index;
    mBackCallback = std::move(backCallback);
    mStartTime = TimeUtils::TimeInMillseconds();
    mHasAsked = false;
    const auto look = [] {
        BookService::SetBookType(BookDetectionType::ORDINARY_BOOK);
        BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_LOOP);
        BookService::Enable();
    };
    OpenBookDialog::Show(bookId, GameDataManager::BOOK_COVER_PAGE_ID, std::move(doneCallback), look,
                         BookService::Disable);
    Get<Text>("Dialog/Text")->text = std::to_string(index);
}

/// Later it is also said what to do without the book.
void ShowBookUIController::AskForPage()
{
    // For book 2 the first request is Au_IP4_9_2, and later ones are show_cover until Show resets
    // the flag.
    PlayDubAudioFromResource(std::exchange(mHasAsked, true) ? "show_cover" : fmt::format("Au_IP4_9_{}", mNumber));
}

void ShowBookUIController::OnLookFailed(ExceptionType type, ExceptionCode code, const std::string& message)
{
    OpenBookDialog::OnLookFailed(type, code, message);
    if (type != ExceptionType::TYPE_SERVICE_PIPELINE)
        Toast::Show(object(), PictureBook::kNetworkTrouble);
}

void ShowBookUIController::SendGameEvent(std::string_view what) const
{
    // Whole seconds, rounded down: 2900 ms gives 2. Only a success carries them.
    const std::int64_t seconds = (TimeUtils::TimeInMillseconds() - mStartTime) / 1000;
    const EventValues values{{"duration", std::to_string(seconds)}};
    EventTracker::SendEvent(fmt::format("detective_map_book_cover_{}", what),
                            what == "success" ? values : EventValues());
}

void ShowBookUIController::OnMatched(Action done)
{
    // Giving up comes here too, with mBackCallback. The callback runs while the page is still
    // active.
    done();
    SetActive(false);
}

} // namespace Zelto::TOLV
