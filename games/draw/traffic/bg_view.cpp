/*
 * Receives the bathroom events from the bus and turns them into calls on a BathroomFittings built
 * on its own object. OnCreated has to run first, as it fills fittings and drawView, which the
 * handlers registered in OnStarted use. Payload types must match what the sender packs: a GameType
 * for a press, a GameQuestion for the real toilet, a std::string for a skin.
 */
#include "games/draw/traffic/bg_view.h"

#include "games/kit/skeletons/change_skin_util.h"

namespace Zelto::Draw {

COMPONENT(BGView);

void BGView::OnCreated()
{
    fittings = BathroomFittings(object());
    drawView = Get<LevelView>("..");
}

void BGView::OnStarted()
{
    using enum InternalEvt;
    // The bus drops these when the room is destroyed.
    EventManager::AddListener(CMD_BG_MOVE, {this, &BGView::OnBGMove});
    EventManager::AddListener(CMD_BG_BTN_PRESS, {this, &BGView::OnPressBtn});
    EventManager::AddListener(CMD_BG_TOILET_SHOW, {this, &BGView::OnToiletShow});
    EventManager::AddListener(CMD_BG_TOILET_CHANGE, {this, &BGView::OnChangeToiletAni});
    EventManager::AddListener(CMD_BG_SHOWER_SHOW, {this, &BGView::OnShowerShow});
    EventManager::AddListener(CMD_BG_SHOWER_STOP, {this, &BGView::OnShowerStop});
    EventManager::AddListener(CMD_BG_BTN_PRESS_FOUR_SHOT, {this, &BGView::OnPressBtnFourShot});
    EventManager::AddListener(CMD_BG_TOILET_ON_OFF_TWICE, {this, &BGView::OnToiletOnOffTwice});
    EventManager::AddListener(CMD_BG_SHOWER_CHANGE, {this, &BGView::OnShowerChangeAni});
    Init();
}

void BGView::OnPressBtn(const EventArgument& page)
{
    fittings.Press(ArgumentAs<GameType>(page));
}

void BGView::OnToiletShow(const EventArgument& question)
{
    fittings.ShowRealToilet(*drawView, ArgumentAs<GameQuestion>(question));
}

void BGView::OnChangeToiletAni(const EventArgument& image)
{
    // The child's drawing goes on toilet; toilet1 gets its picture through ShowRealToilet.
    ChangeSkinUtil::ChangeSkeletonSkin(fittings.toilet, ArgumentAs<std::string>(image));
}

void BGView::OnShowerChangeAni(const EventArgument& image)
{
    ChangeSkinUtil::ChangeSkeletonSkin(fittings.shower, ArgumentAs<std::string>(image));
}

} // namespace Zelto::Draw
