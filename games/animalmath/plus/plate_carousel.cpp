#include "games/animalmath/plus/plate_carousel.h"

#include "engine/ui/image.h"

namespace AnimalMath {

COMPONENT(PlateCarousel);

void PlateCarousel::OnBuilt()
{
    for (const Ref<Object>& plate : object().Children())
        allSmallPlatePos.push_back(plate->LocalPosition());
}

void PlateCarousel::Clear()
{
    rotatePlateCounts = 0;
    for (const Ref<Object>& plate : object().Children()) {
        KillTweens(plate);
        plate->SetLocalPosition(allSmallPlatePos[plate->Place()]);
        Hide(plate);
    }
}

Routine PlateCarousel::Rebuild(int count)
{
    Clear();
    count = std::min(count, object().ChildCount());
    for (int number = 0; number < count; ++number) {
        Plate(number)->Get<Image>("")->sprite = LoadSprite("AnimalMath/Machine/small-plate");
        PopIn(Plate(number), 0.3f);
        Effect("effect_smallplateshow");
        co_await Seconds(0.2);
    }
    shownCount = count;
}

void PlateCarousel::RotatePlate()
{
    const int places = object().ChildCount();
    rotatePlateCounts = (rotatePlateCounts + 1) % places;
    for (int number = 0; number < places; ++number)
        TweenLocalPosition(Plate(number), allSmallPlatePos[(number - rotatePlateCounts + places) % places], 0.3f);
}

} // namespace AnimalMath
