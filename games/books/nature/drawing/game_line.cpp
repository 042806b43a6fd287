#include "games/books/nature/drawing/game_line.h"

namespace Zelto::Nature {

COMPONENT(GameLine);
COMPONENT(GameLineUIController);

void GameLine::ShowIpTaskGuide(Action done) const
{
    const std::vector<Chat> again{{"将图中的点按顺序连起来，复原证据照片！", "Au_2_g"}};
    const std::vector<Chat> first{{"我找到了怪盗为了炫耀而拍的照片！", "Au_2_f1"},
                                  {"但是......好像有些重要痕迹消失了？！", "Au_2_f2"},
                                  {"连接图中数字可以复原照片，交给你了！", "Au_2_f3"}};
    LineGame::ShowIpTaskGuide(IsGameTypePlayed() ? again : first, std::move(done));
}

GameLineUIController::GameLineUIController()
    : WithStory(Manner{
          .walk = "idle", .stand = "idle", .puzzled = "speak2_2", .afterPuzzled = "idle", .taskVoice = "Au_IP1_18a_1"})
{
}

// clang-format off
Routine GameLineUIController::Celebrate()
{
    Show(mMainContent->Get("Joy"));  co_await Seconds(2);
    AwardStars();                    co_await Seconds(1);
    CatPlays("idle");                co_await Seconds(1.5);
    Voice("Au_IP1_64");              co_await Seconds(3);
}
// clang-format on

} // namespace Zelto::Nature
