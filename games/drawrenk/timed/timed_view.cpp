/*
 * Carries the steps that stories run by the clock share: page 0 plays its opening and later pages
 * go straight to the teaching, while a flag set by the story lets each frame ease the background
 * home.
 */
#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

void TimedView::OnPlayStartPlot()
{
    if (PageOfStory() == 0)
        Start(PlayStartPlot1());
    else
        RequestTeaching();
}

void TimedView::OnFrame()
{
    DrawGameView::OnFrame();
    if (isScreenChanged)
        EaseToward(bgTrans);
}

void TimedView::End(Vec3 resultPoint)
{
    ChooseQuestion();
    ShowResult(resultPoint);
}

// `effect` is taken by value because the coroutine goes on after the call has returned. `times`
// must not be negative, as the loop ends only at zero.
Routine TimedView::Repeat(std::string effect, int times, float gap)
{
    while (times--) {
        MinorEffect(effect);
        co_await Seconds(gap);
    }
}

void TimedView::Flash(const Ref<Image>& sheet, float alpha, float seconds)
{
    Show(sheet);
    TweenColor(sheet, {1, 1, 1, alpha}, seconds);
}

Routine TimedView::FlashIn(Ref<Image> sheet)
{
    MinorEffect("draw2_effect_awkward04");
    Flash(sheet, 0.5f, 0.2f);
    co_await Seconds(0.2);
    Flash(sheet, 1, 0.2f);
    co_await Seconds(0.2);
}

// Alpha goes back to 0 so that the next Flash fades up from clear.
void TimedView::FlashOut(const Ref<Image>& sheet)
{
    Hide(sheet);
    sheet->color = {1, 1, 1, 0};
}

} // namespace Zelto::DrawRENK
