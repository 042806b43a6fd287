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

Routine TimedView::Repeat(std::string effect, int times, float gap)
{
    while (times--) {
        MinorEffect(effect);
        co_await Seconds(gap);
    }
}

} // namespace Zelto::DrawRENK
