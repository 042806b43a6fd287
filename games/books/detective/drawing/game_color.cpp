#include "games/books/detective/drawing/game_color.h"

namespace Zelto::TOLV {

COMPONENT(GameColor);
COMPONENT(GameColorUIController);
COMPONENT(ColorTakePictureResultUIController);

// clang-format off
Routine GameColorUIController::Present()
{
    mIP->SetLocalPosition({250, -440.5f});  co_await JumpIn(1000, "guancha");
                                            co_await Voice("Au_IP1_42a");
                                            co_await ScrollTo(0, 1.5f).SetEase(Ease::Linear);
                                            co_await ScrollTo(1, 1.5f).SetEase(Ease::Linear);
                                            co_await HideAnswer();
                                            co_await Voice("Au_IP1_42c");
}

Routine GameColorUIController::ShowQuestion()
{
    Plays(Cat(), "daiji", Looping);         co_await ColorPanel::ShowQuestion();
}

Routine ColorTakePictureResultUIController::Tell(BookPage::Answer answer, Ref<Text> text)
{
    Say(answer.answerENAudio);                                     co_await Seconds(2);
    Say(answer.answerCNAudio);  text->text = answer.answerCNText;  co_await Seconds(2);
                                                                   co_await Say(answer.answerDescAudio);
}
// clang-format on

} // namespace Zelto::TOLV
