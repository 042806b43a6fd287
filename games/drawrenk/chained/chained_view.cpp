/*
 * Picks the next part of the story by the page whose photo is done, and lets 1.5 seconds pass
 * before it requests the teaching.
 */
#include "games/drawrenk/chained/chained_view.h"

namespace Zelto::DrawRENK {
namespace {

constexpr float kBeforeTeaching = 1.5f;

} // namespace

void ChainedView::OnCreated()
{
    skele_parent = Get("BG/Skele");
    DrawGameView::OnCreated();
}

void ChainedView::OnTakePhotoComplete(const EventArgument&)
{
    Start(PageOfStory() == 0 ? PlayStartPlot2() : PageOfStory() == 1 ? PlayStartPlot3() : PlayStartPlot4());
}

void ChainedView::PlayTipsVedio()
{
    WaitMoment(kBeforeTeaching, [this] { RequestTeaching(); });
}

} // namespace Zelto::DrawRENK
