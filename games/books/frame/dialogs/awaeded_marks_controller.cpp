/*
 * Keeps a running total and counts the shown number up to it while the particles play, which stay
 * paused until the first Show.
 */
#include "games/books/frame/dialogs/awaeded_marks_controller.h"

#include "engine/motion/tween.h"
#include "engine/particles/particles.h"
#include "engine/ui/text.h"

namespace Zelto::PictureBook {

COMPONENT(AwaededMarksController);

void AwaededMarksController::OnStarted()
{
    Get<Particles>("Ani_22")->Pause();
    Get<Text>("Score")->text = "0";
}

void AwaededMarksController::Show(int score)
{
    Get<Particles>("Ani_22")->Play();
    // With a total of 3, Show(2) counts from 3 to 5.
    const int before = std::exchange(mScore, mScore + score);
    const auto write = [this](float value) { Get<Text>("Score")->text = std::to_string(int(value)); };
    TweenValue(before, mScore, 1.5f, {this, write});
}

} // namespace Zelto::PictureBook
