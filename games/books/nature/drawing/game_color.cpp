#include "games/books/nature/drawing/game_color.h"

namespace Zelto::Nature {

COMPONENT(GameColor);
COMPONENT(GameColorUIController);
COMPONENT(ColorTakePictureResultUIController);

void GameColor::ShowIpTaskGuide(Action done) const
{
    const std::vector<Chat> again{{"为带星星的区域上色，复原照片色彩！", "Au_2_k"}};
    const std::vector<Chat> first{{"怪盗又整出了没有色彩的失物照片！", "Au_2_j1"},
                                  {"你看这图中有星星的地方像不像...?", "Au_2_j2"},
                                  {"为带星星的区域涂色，看看是什么？", "Au_2_j3"}};
    ColorGame::ShowIpTaskGuide(IsGameTypePlayed() ? again : first, std::move(done));
}

Routine GameColorUIController::Present()
{
    co_await JumpIn(959, "idle");
    co_await Seconds(0.5 + 2); // The answer fades in, and stays.
    co_await HideAnswer();
    co_await Voice("Au_IP1_42c");
}

Routine ColorTakePictureResultUIController::Tell(BookPage::Answer answer, Ref<Text> text)
{
    text->text = answer.answerCNText;
    co_await Say(answer.answerDescAudio);
}

} // namespace Zelto::Nature
