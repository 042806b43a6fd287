// For trying the feeding scene out without a board: each of these acts as if it had been read.

#include "foundation/log/log.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"

namespace AnimalMath {

bool AnimalMathFeedConroller::AcceptsTestButton(std::string_view label) const
{
    if (_curGameState != State::Playing)
        return false;
    Log::I(label);
    return true;
}

void AnimalMathFeedConroller::OnClick0()
{
    Start(ShowRandomFood());
}

void AnimalMathFeedConroller::OnClick1()
{
    if (AcceptsTestButton("有纸板"))
        dialogs->DestoryFeedTipDialog();
}

void AnimalMathFeedConroller::OnClick2()
{
    if (!AcceptsTestButton("无纸板"))
        return;
    HideFeedBtn();
    dialogs->PlayNoCardboard();
}

void AnimalMathFeedConroller::OnClick3()
{
    if (AcceptsTestButton("是喂食板"))
        dialogs->DestoryFeedTipDialog();
}

void AnimalMathFeedConroller::OnClick4()
{
    if (!AcceptsTestButton("不是喂食板"))
        return;
    HideFeedBtn();
    dialogs->PlayNoFeed();
}

void AnimalMathFeedConroller::OnClick5()
{
    Log::I("有食物");
    ShowFeedBtn();
    RefreshThingsPlate();
}

void AnimalMathFeedConroller::OnClick6()
{
    if (!AcceptsTestButton("没有食物"))
        return;
    HideFeedBtn();
    ShowNumberGuidePlate({});
    Reader().SetServiceState(AnimalMathFeedCardService::ServiceState::NoFood);
}

void AnimalMathFeedConroller::OnClick7()
{
    Log::I("可食用");
    _isCanEat = true;
}

void AnimalMathFeedConroller::OnClick8()
{
    if (AcceptsTestButton("不可食用"))
        _isCanEat = false;
}

void AnimalMathFeedConroller::OnClick9()
{
    Log::I("显示盘子");
    ShowThingsPlate();
}

} // namespace AnimalMath
