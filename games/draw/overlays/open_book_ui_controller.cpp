#include "games/draw/overlays/open_book_ui_controller.h"

#include "games/draw/data/game_data_manager.h"
#include "games/draw/level/draw_game_ctrl.h"
#include "games/draw/level/leave_level.h"

namespace Zelto::Draw {
namespace {

constexpr float kPromptSeconds = 3;

} // namespace

COMPONENT(OpenBookUIController);

std::string PagePrompt(const std::string& pageId)
{
    return fmt::format("draw/os_page_{:0>2}", pageId);
}

BookDataManager& OpenBookUIController::Books() const
{
    return GameDataManager::GetInstance();
}

void OpenBookUIController::AskForPage(const std::string& pageId)
{
    PlayDubAudioFromResource(PagePrompt(pageId));
    WaitMoment(kPromptSeconds, [this] { CheckResult(); });
}

void OpenBookUIController::OnMatched(Action done)
{
    Log::I("mDialog.Dismiss complish");
    SetActive(false);
    // Without `done` a photo of the wrong page has brought the dialog up, and the paint service knows the page already.
    if (done) {
        Get<DrawGameCtrl>("..")->Init(ServiceBits::SERVICE_PAINT);
        done();
    }
}

void OpenBookUIController::OnGivenUp()
{
    LeaveLevel();
}

} // namespace Zelto::Draw
