#include "games/draw/view/two_page_view.h"

#include "foundation/log/log.h"
#include "games/draw/data/game_data_manager.h"
#include "games/draw/level/draw_game_ctrl.h"

namespace Zelto::Draw {

bool TwoPageView::TurnPage(Question question)
{
    GameDataManager& books = GameDataManager::GetInstance();
    books.SetGamePage(books.GetNextPageId());
    Log::I("do reset");
    if (!ctrl->Reset())
        return false;

    SetGameType(mSecondPage);
    changeSkinID = changeCollectSkinID = 0;
    // This play has been counted by now, so the new question is the one after the first page's.
    if (question == Question::AsThePageSays && mPayload->Teaching().random)
        ChooseQuestion();
    return true;
}

void TwoPageView::AskForPage()
{
    AskForPage({this, &TwoPageView::Init});
}

void TwoPageView::AskForPage(Action done)
{
    ctrl->ShowGamePageVerifyDialog(std::move(done));
}

} // namespace Zelto::Draw
