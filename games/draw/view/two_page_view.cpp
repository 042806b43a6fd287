/*
 * Puts up the page check for either part; the two forms differ in what follows it.
 */
#include "games/draw/view/two_page_view.h"

#include "games/draw/level/draw_game_ctrl.h"

namespace Zelto::Draw {

void TwoPageView::AskForPage()
{
    AskForPage({this, &TwoPageView::Init});
}

void TwoPageView::AskForPage(Action done)
{
    ctrl->ShowGamePageVerifyDialog(std::move(done));
}

} // namespace Zelto::Draw
