/*
 * Shows the counting puppet when its event arrives, and only when the animation has completed
 * hides it and sends the event for the photo, so the two cannot overlap.
 */
#include "games/frame/drawing/overlays/countdown_view.h"

#include "engine/puppet/puppet.h"

namespace Zelto::Draw {

COMPONENT(CountdownView);

void CountdownView::OnStarted()
{
    EventManager::AddListener(InternalEvt::CMD_COUNTDOWN_SHOW, {this, &CountdownView::OnShow});
}

void CountdownView::OnShow(const EventArgument&)
{
    Get("Countdown")->SetActive(true);
    Get<Puppet>("Countdown/Skele")->Play("321").OnComplete({this, &CountdownView::OnCounted});
}

void CountdownView::OnCounted()
{
    Get("Countdown")->SetActive(false);
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_TAKE_PHOTO);
}

} // namespace Zelto::Draw
