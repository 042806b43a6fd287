/*
 * Chooses the skin event by page, toilet or shower, and finds the BGView before the shared setup
 * runs.
 */
#include "games/draw/traffic/mvp_view.h"

namespace Zelto::Draw {

COMPONENT(MvpView);

void MvpView::OnCreated()
{
    bgView = Get<BGView>("BG");
    BathroomStory::OnCreated();
}

void MvpView::ChangeSkin(const std::string& image, int)
{
    Send(IsFirstPage() ? CMD_BG_TOILET_CHANGE : CMD_BG_SHOWER_CHANGE, image);
}

} // namespace Zelto::Draw
