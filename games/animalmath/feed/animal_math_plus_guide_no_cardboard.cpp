#include "games/animalmath/feed/animal_math_plus_guide_no_cardboard.h"

#include "games/animalmath/kit/speaker_button.h"

namespace AnimalMath {
namespace {

constexpr ZooWords::Slide kPlusBoardDialog{-2200, 400, 360};

} // namespace

COMPONENT(AnimalMathPlusGuideNoCardboard);

Routine AnimalMathPlusGuideNoCardboard::Come()
{
    SlideIn(object(), kPlusBoardDialog);
    co_await Seconds(1.1);
}

Routine AnimalMathPlusGuideNoCardboard::Ask()
{
    object().FindInTree<SpeakerButton>()->Begin();
    co_await Seconds(2.8);
}

void AnimalMathPlusGuideNoCardboard::Leave()
{
    SlideAway(object(), kPlusBoardDialog);
}

} // namespace AnimalMath
