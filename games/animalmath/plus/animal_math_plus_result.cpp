#include "games/animalmath/plus/animal_math_plus_result.h"

#include "engine/scene/scene.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/kit/visit.h"
#include "games/animalmath/plus/animal_math_entity_plus_controller.h"
#include "games/animalmath/plus/animal_math_entity_plus_manager.h"
#include "games/animalmath/plus/animal_math_entity_plus_service.h"
#include "games/animalmath/plus/machine_guide.h"
#include "games/kit/pause/game_pause.h"
#include "shell/kit/click_action.h"

namespace AnimalMath {

COMPONENT(AnimalMathPlusResult);

void AnimalMathPlusResult::OnStarted()
{
    Effect("effcet_window");
    ClickAction::Bind(returnBtn, {this, &AnimalMathPlusResult::ShowCloseDialog});
    pauseDialog->Get<Button>("Bg/YesBtn")->onClick.Add({this, &AnimalMathPlusResult::OnClickYesBtn});
    ClickAction::Bind(pauseDialog->Get<Button>("Bg/ContinueBtn"), {this, &AnimalMathPlusResult::OnClickContinueBtn});
}

void AnimalMathPlusResult::ShowCloseDialog()
{
    Show(pauseDialog);
    Start(AskWhetherToLeave());
    PopIn(pauseDialog->Get("Bg"), 0.3f).InRealTime();
}

void AnimalMathPlusResult::OnClickContinueBtn()
{
    const bool isSpeaking = pauseDialog->Get<GamePause>()->GoOn();
    Hide(pauseDialog);
    if (!isSpeaking && !AnimalMathEntityPlusController::instance->isRunGuide)
        AnimalMathEntityPlusService::instance->AskAgainAfterLook();
}

void AnimalMathPlusResult::OnClickYesBtn()
{
    pauseDialog->Get<GamePause>()->Leave();
    // Whoever would go on talking.
    Hide(pauseDialog, AnimalMathEntityPlusService::instance);
    if (MachineGuide::instance)
        MachineGuide::instance->BackDestroyGuide();

    const int hearts = GameDataManager::instance.curPlusQuestionNumber;
    if (hearts > 0 && !AnimalMathEntityPlusController::instance->isRunGuide)
        Visit::FeedFullRecord();
    resultDialog->onDone = [] {
        GameDataManager::instance.preSceneName = Scene::Name();
        GameSceneManager::TransferTo("AnimalMathMap", "LoadSceneNoLeave");
    };
    resultDialog->Open(hearts);
}

} // namespace AnimalMath
