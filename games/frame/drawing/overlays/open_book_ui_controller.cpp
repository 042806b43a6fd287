#include "games/frame/drawing/overlays/open_book_ui_controller.h"

#include "games/frame/drawing/base_draw_game_ctrl.h"

namespace Zelto::Draw {

COMPONENT(OpenBookUIController);

BookDataManager& OpenBookUIController::Books() const
{
    return PackOfLevel(*this);
}

void OpenBookUIController::AskForPage(const std::string& pageId)
{
    PlayDubAudioFromResource(PackOfLevel(*this).PagePrompt(pageId));
}

void OpenBookUIController::OnMatched(Action done)
{
    Log::I("mDialog.Dismiss complish");
    SetActive(false);
    // Without `done` the page was turned after the first check, and the paint service knows it already.
    if (done) {
        Get<BaseDrawGameCtrl>("..")->Init(ServiceBits::SERVICE_PAINT);
        done();
    }
}

void OpenBookUIController::OnGivenUp()
{
    PackOfLevel(*this).LeaveToLevels();
}

} // namespace Zelto::Draw
