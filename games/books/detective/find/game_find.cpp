/*
 * Translates the moods of the find game into animations of the companion. Most moods loop a single
 * animation, while Good is handed to the UI controller, which picks one at random.
 */
#include "games/books/detective/find/game_find.h"

#include "games/books/detective/find/game_find_ui_controller.h"
#include "games/kit/plots/plot_animation_controller.h"

namespace Zelto::TOLV {

COMPONENT(GameFind);
COMPONENT(GameFindStateController);

void GameFindStateController::ShowMood(FindIPState mood)
{
    using enum TOLV::FindIPState;
    const auto loop = [this](std::string_view animation) {
        PlotAnimationController::ChangeAnimationState(targetSkeleton, animation, true);
    };
    switch (mood) {
    case Pending: return;
    case WaitStart: return loop("daiji");
    // The three idle steps look alike; they differ in rank, which the UI controller uses to count
    // towards sleep.
    case Daiji1:
    case Daiji2:
    case Daiji3: return loop("yihuo");
    case Sleep: return loop("shuijiao");
    case Guancha: return loop("guancha");
    case Tanqi:
        // The last two values play tanqi1 once for 1.233 seconds, after which tanqi2 loops.
        return PlotAnimationController::instance->ChangeAnimationState(targetSkeleton, "tanqi2", true, "tanqi1",
                                                                       1.233f);
    case Good: return GameFindUIController::instance->PlayIPGoodAnimation();
    }
}

} // namespace Zelto::TOLV
