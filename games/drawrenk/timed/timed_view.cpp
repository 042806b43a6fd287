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

Ref<Image> TimedView::Sheet(Prop parent, Name path)
{
    const Ref<Object> holder = Layer(parent, path);
    const Ref<Image> found = holder->Find<Image>();
    return found ? found : holder->Add<Image>();
}

void TimedView::Flash(const Ref<Image>& sheet, float alpha, float seconds)
{
    Show(sheet);
    TweenColor(sheet, {1, 1, 1, alpha}, seconds);
}

void TimedView::FlashOut(const Ref<Image>& sheet)
{
    Hide(sheet);
    sheet->color = {1, 1, 1, 0};
}

} // namespace Zelto::DrawRENK
