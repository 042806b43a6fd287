/*
 * Turns a scroll view into a pager. OnStarted gives each page a normalised position; the end of a
 * drag picks the nearest, and OnFrame glides there and then scales the pages by where the view
 * stands.
 */
#include "shell/kit/scale_page_scroll_view.h"

#include "engine/base/log.h"
#include "engine/time/clock.h"

namespace Zelto {

COMPONENT(ScalePageScrollView);

void ScalePageScrollView::OnStarted()
{
    rect = Find<ScrollView>();
    if (!rect)
        return LogError("未查询到ScrollRect");
    mItem = Get("Viewport/Content")->Children();
    // A single page would make the divisor below zero. Returning here leaves `pages` empty, which
    // keeps OnFrame and OnEndDrag idle.
    if (PageCount() == 1)
        return LogError("只有一页不用滚动");

    // Five pages get 0, 0.25, 0.5, 0.75 and 1.
    for (int page = 0; page < PageCount(); ++page)
        pages.push_back(float(page) / float(PageCount() - 1));
    rect->onDragBegan.Add({this, &ScalePageScrollView::OnBeginDrag});
    rect->onDragEnded.Add({this, &ScalePageScrollView::OnEndDrag});
}

void ScalePageScrollView::OnEndDrag()
{
    if (!pages.empty())
        ScollToPage(CaculateMinDistancePage());
}

int ScalePageScrollView::CaculateMinDistancePage() const
{
    const auto distance = [position = Position()](float page) { return std::abs(page - position); };
    return int(std::ranges::min_element(pages, {}, distance) - pages.begin());
}

void ScalePageScrollView::ScollToPage(int page)
{
    isMove = true;
    currentPage = page;
    timer = 0;
    startMovePage = Position();
}

void ScalePageScrollView::OnFrame()
{
    if (pages.empty())
        return;
    if (isMove) {
        // The timer is a share of the glide, not seconds. Without a positive MOVETIME the view
        // jumps there in one frame.
        timer = MOVETIME > 0 ? timer + Clock::FrameTime() / MOVETIME : 1;
        isMove = timer < 1;
        rect->SetNormalisedX(Lerp(startMovePage, At(pages, currentPage), Clamp01(timer)));
    }
    ScalePages();
}

void ScalePageScrollView::ScalePages()
{
    // Beyond an end the two pages at that end count, so that a jump there scales them too.
    const float position = Position();
    // With five pages and a position of 0.3, next is 2, last is 1 and t is 0.2. At the default
    // scales page 1 gets 0.92, page 2 gets 0.68 and the others 0.6.
    const int firstAhead = int(std::ranges::upper_bound(pages, position) - pages.begin());
    const int next = std::clamp(firstAhead, 1, PageCount() - 1), last = next - 1;
    const float t = Clamp01((position - pages[last]) / (pages[next] - pages[last]));

    for (int page = 0; page < PageCount(); ++page)
        if (mItem[page])
            mItem[page]->SetScale(Lerp(CURRENTSCALE, OTHERSCALE, page == last ? t : page == next ? 1 - t : 1));
}

} // namespace Zelto
