/*
 * Words the find game's task, with one line or three depending on whether its type was played
 * before, and switches the companion between talking and idling.
 */
#include "games/books/nature/find/game_find.h"

#include "games/kit/plots/plot_animation_controller.h"

namespace Zelto::Nature {

COMPONENT(GameFind);
COMPONENT(GameFindStateController);

void GameFind::ShowIpTaskGuide(Action doneCallback) const
{
    // The calls with lines go to the base's overloads, which the using-declaration in the class
    // keeps visible.
    if (IsGameTypePlayed())
        return ShowIpTaskGuide(Chat{"帮助小镇居民在图中指出8件失物！", "Au_2_c"}, doneCallback);
    ShowIpTaskGuide({{"接到报案，被盗的物品就藏在这附近！", "Au_2_b1"},
                     {"可恶的怪盗！这些东西可真难发现啊...", "Au_2_b2"},
                     {"你有什么好法子找到这8件失物吗？", "Au_2_b3"}},
                    doneCallback);
}

void GameFindStateController::ShowMood(FindIPState mood)
{
    PlotAnimationController::ChangeAnimationState(targetSkeleton, mood == FindIPState::Speak ? "speak2_2" : "idle",
                                                  true);
}

} // namespace Zelto::Nature
