#include "games/animalmath/puzzle/board_controller.h"

#include "engine/motion/tween.h"
#include "engine/time/clock.h"
#include "foundation/motion/image_effects.h"
#include "recognition/services/animal_service.h"

namespace Zelto::AnimalPuzzle {

void BoardController::OpenDialog(const Ref<Template>& dialog, std::string voice)
{
    HideButton();
    CloseDialog();
    mDialog = dialog->Copy(object());
    const Action ask{this, [=] { Voice(voice); }};
    BounceIn(mDialog->Get("Bg")).AppendCall({this, [=, this] { mAsking = Start(AnimalService::AfterLook(ask)); }});
}

void BoardController::CloseDialog()
{
    mAsking.Stop();
    if (mDialog)
        mDialog->Destroy();
}

Routine BoardController::Explain(std::string voice, float seconds)
{
    if (isBoardLaid)
        co_return;
    OpenDialog(operateTipsDialogObj, voice);
    const Clock::Deadline end(seconds);
    co_await Until([this, end] { return isBoardLaid || end.HasCome(); });
    if (!isBoardLaid)
        co_await TweenScale(mDialog->Get("Bg"), 0, 0.4f);
    CloseDialog();
    StopVoice();
}

void BoardController::OfferButton()
{
    if (answerBtn->IsActive())
        return;
    answerBtn->Get<Image>()->SetAlpha(0);
    Show(answerBtn);
    answerBtn->Get<ImageAlpha>()->Play(0, 1, 0.4f);
    if (!mButtonVoice.empty())
        Voice(std::exchange(mButtonVoice, {}));
}

} // namespace Zelto::AnimalPuzzle
