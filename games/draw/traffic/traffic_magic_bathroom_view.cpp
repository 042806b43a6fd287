/*
 * Dresses the child's drawing onto the toilet on the first page and onto the shower on the second,
 * both taken from the fittings found under BG.
 */
#include "games/draw/traffic/traffic_magic_bathroom_view.h"

#include "foundation/log/log.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Draw {

COMPONENT(TrafficMagicBathroomView);

void TrafficMagicBathroomView::OnCreated()
{
    fittings = BathroomFittings(*Get("BG"));
    BathroomStory::OnCreated();
}

void TrafficMagicBathroomView::Init()
{
    // Reads fittings, so OnCreated must have filled it before.
    skele = {fittings.toilet};
    skele2 = {fittings.shower};
    BathroomStory::Init();
}

void TrafficMagicBathroomView::ChangeSkin(const std::string& image, int skin)
{
    Log::I("base.changeSkinID: {}", skin);
    Log::I("img:{}", image);
    Dress(EntryOrEmpty(IsFirstPage() ? skele : skele2, skin), image, skin);
}

void TrafficMagicBathroomView::OnToiletShow(const EventArgument& question)
{
    fittings.ShowRealToilet(*this, ArgumentAs<GameQuestion>(question));
}

} // namespace Zelto::Draw
