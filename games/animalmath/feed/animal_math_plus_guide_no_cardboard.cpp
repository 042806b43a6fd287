#include "games/animalmath/feed/animal_math_plus_guide_no_cardboard.h"

#include "games/animalmath/kit/speaker_button.h"

namespace AnimalMath {
namespace {

constexpr ZooWords::Slide kPlusBoardDialog{-2200, 400, 360};

} // namespace

COMPONENT(AnimalMathPlusGuideNoCardboard);

void AnimalMathPlusGuideNoCardboard::Come()
{
    SlideIn(object(), kPlusBoardDialog);
}

void AnimalMathPlusGuideNoCardboard::Ask()
{
    object().FindInTree<SpeakerButton>()->Begin();
}

void AnimalMathPlusGuideNoCardboard::Leave()
{
    SlideAway(object(), kPlusBoardDialog);
}

} // namespace AnimalMath
