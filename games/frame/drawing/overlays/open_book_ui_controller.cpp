/*
 * Asks for the right page through the base dialog and, once AskForNewPhoto has set mWantsPhoto,
 * goes on to ask for another photo, in rounds. mHasAskedForPhoto keeps OnMatched from saying that
 * again. Opening resets both flags, so AskForNewPhoto has to come after it.
 */
#include "games/frame/drawing/overlays/open_book_ui_controller.h"

#include "games/frame/drawing/base_draw_game_ctrl.h"

namespace Zelto::Draw {
namespace {

constexpr char kPhotoVoice[] = "draw/os_page_then";
constexpr float kReminderSeconds = 10, kPromptSeconds = 3;

} // namespace

COMPONENT(OpenBookUIController);

BookDataManager& OpenBookUIController::Books() const
{
    return PackOfLevel(*this);
}

void OpenBookUIController::AskForPage()
{
    PlayDubAudioFromResource(PackOfLevel(*this).PagePrompt(PageId()));
}

void OpenBookUIController::AskForNewPhoto(bool showedOtherPage)
{
    mWantsPhoto = true;
    StartToAsk(Ask(showedOtherPage));
}

Routine OpenBookUIController::Ask(bool isWrongPage)
{
    co_await OpenBookDialog::Ask(isWrongPage);
    if (!mWantsPhoto)
        co_return;
    co_await BookService::LookAgain(kPromptSeconds);
    mHasAskedForPhoto = true;
    PlayDubAudioFromResource(kPhotoVoice);
    // Fills the round up to 10 seconds: 3 have passed, which leaves 7, less the time that the
    // wrong-page message took. The next round checks afresh whether another page is open.
    co_await BookService::LookAgain(kReminderSeconds - kPromptSeconds - (isWrongPage ? kWrongPageSeconds : 0));
    StartToAsk(Ask(IsOtherPageOpen()));
}

void OpenBookUIController::OnMatched(Action done)
{
    Log::I("mDialog.Dismiss complish");
    SetActive(false);
    // Without `done` the page was turned after the first check, and the paint service knows it already.
    if (done) {
        Get<BaseDrawGameCtrl>("..")->Init(ServiceBits::SERVICE_PAINT);
        done();
    } else {
        BaseDrawGameCtrl::WatchDrawing();
        if (mWantsPhoto && !mHasAskedForPhoto)
            Get<BaseDrawGameCtrl>("..")->PlayDubAudioFromResource(kPhotoVoice);
    }
}

void OpenBookUIController::OnGivenUp()
{
    PackOfLevel(*this).LeaveToLevels();
}

} // namespace Zelto::Draw
