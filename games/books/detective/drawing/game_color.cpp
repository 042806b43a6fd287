/*
 * Stages the colouring game: the companion's entrance and idling, and the spoken result. Present
 * plays the opening as a fixed chain of states, each awaited before the next, and SetIPState
 * supplies the companion's part in it.
 */
#include "games/books/detective/drawing/game_color.h"

namespace Zelto::TOLV {

COMPONENT(GameColor);
COMPONENT(GameColorUIController);
COMPONENT(ColorTakePictureResultUIController);

Routine GameColorUIController::SetIPState(IPState state)
{
    // States other than these two change nothing and finish at once.
    if (state == IPState::LeftToRight) {
        mCompanion->Loop("Ani_IP_Idle");
        mIP->SetLocalPosition({250, -440.5f});
    } else if (state == IPState::ShowSupport) {
        co_await JumpIn(1000, "guancha");
        co_await Voice("Au_IP1_42a");
    }
}

Routine GameColorUIController::Present()
{
    co_await SetIPState(IPState::LeftToRight);
    co_await TweenAlpha(mImage_52, 0, 0.5f);
    co_await SetIPState(IPState::ShowSupport);
    co_await SetBookState(BookState::ShowAnswer);
    co_await SetBookState(BookState::RightToLeft);
}

Routine GameColorUIController::ShowQuestion()
{
    mCompanion->Loop("daiji");
    return ColorPanel::ShowQuestion();
}

// clang-format off
Routine ColorTakePictureResultUIController::Tell(BookPage::Answer answer, Ref<Text> text)
{
    // The two words run on beats of two seconds without being awaited; only the sentence is heard
    // to its end. The written word changes as the Chinese one is spoken.
    Say(answer.answerENAudio);                                     co_await Seconds(2);
    Say(answer.answerCNAudio);  text->text = answer.answerCNText;  co_await Seconds(2);
                                                                   co_await Say(answer.answerDescAudio);
}
// clang-format on

} // namespace Zelto::TOLV
