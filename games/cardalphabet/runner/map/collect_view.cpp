#include "games/cardalphabet/runner/map/collect_view.h"

#include "engine/input/input.h"
#include "games/frame/packs/list_entry.h"
#include "shell/kit/click_action.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr std::array<std::string_view, 2> titleArray = {"默认装扮", "执法者装扮"};
constexpr float kPageSpacing = 2048;
constexpr float kSwipeShare = 0.3f; // of a page, to get to the next
constexpr float kStageLeftAt = 10;

} // namespace

COMPONENT(CollectView);

void CollectView::OnCreated()
{
    mLeftBtn = Get<Button>("leftBtn");
    mRightBtn = Get<Button>("rightBtn");
    mTitleText = Get<Text>("titleImg/Text");
    mWuTaiSkele = Get<Puppet>("wutaiSkele");
    Hide(mWuTaiSkele);
    mIpContent = Get("Scroll View/Viewport/Content");
    mLastIpScorllRectX = mIpContent->AnchoredPosition().x;
}

void CollectView::OnStarted()
{
    ClickAction::Bind(Get<Button>("returnBtn"), {});
    ClickAction::Bind(Get<Button>("confirmBtn"), {});
    ClickAction::Bind(mLeftBtn, {this, [this] { Step(1); }});
    ClickAction::Bind(mRightBtn, {this, [this] { Step(-1); }});
}

void CollectView::OnFrame()
{
    if (mMove.IsRunning())
        return;
    const float x = mIpContent->AnchoredPosition().x;
    if (std::abs(x - mLastIpScorllRectX) >= kStageLeftAt)
        Hide(mWuTaiSkele);

    const float position = -x / kPageSpacing;
    const int page = int(position);
    if (!Input::WasMouseReleased() || page < 0)
        return;
    const float threshold = std::abs(mLastIpScorllRectX) > std::abs(x) ? 1 - kSwipeShare : kSwipeShare;
    mMove = Start(MoveToIpIndex(std::min(page + (position - float(page) >= threshold), LastPage())));
}

void CollectView::Step(int pages)
{
    centerIpIndex = std::clamp(centerIpIndex + pages, 0, LastPage());
    mMove.Stop();
    mMove = Start(MoveToIpIndex(centerIpIndex));
}

Routine CollectView::MoveToIpIndex(int index)
{
    Hide(mWuTaiSkele);
    mLeftBtn->SetActive(index < LastPage());
    mRightBtn->SetActive(index > 0);
    co_await TweenAnchoredX(mIpContent, -kPageSpacing * float(index), 0.5f);
    centerIpIndex = index;
    mLastIpScorllRectX = mIpContent->AnchoredPosition().x;
    Log::I("----cneterIpIndex:{0}", index);
    ShowCorrectProgress(index);
}

void CollectView::ShowCorrectProgress(int index)
{
    mTitleText->text = EntryOrEmpty(titleArray, index);
    Show(mWuTaiSkele);
    mWuTaiSkele->Restart();
    Plays(mWuTaiSkele, "in").Then("guang");
}

} // namespace Zelto::CardAlphabet
