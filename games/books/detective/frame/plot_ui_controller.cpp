/*
 * Plays one of two animations with a spoken line, and brings in the button only when that line has
 * ended. The chosen type is kept in mCurrentAnim, because the button has to clear the same flag
 * that Show set.
 */
#include "games/books/detective/frame/plot_ui_controller.h"

#include "engine/animation/state_player.h"
#include "engine/motion/tween.h"
#include "shell/kit/click_action.h"

namespace Zelto::TOLV {
namespace {

constexpr char kNextButton[] = "Button_21";
constexpr float kNextButtonY = -1150;

} // namespace

COMPONENT(PlotUIController);

void PlotUIController::OnCreated()
{
    const auto goOn = [this] {
        SetPlaying(false);
        Get(kNextButton)->SetActive(false);
        // Comes last: the callback may call Show again, which would change mCurrentAnim before the
        // old flag was cleared.
        mNextButClickCallback();
    };
    ClickAction::Bind(Get<Button>(kNextButton), {this, goOn});
}

void PlotUIController::Show(AnimType type, Action doneCallback)
{
    SetActive(true);
    mNextButClickCallback = std::move(doneCallback);
    mCurrentAnim = type;
    PlayDubAudioFromResource(type == AnimType::Runaway ? "Au_2_s" : "Au_2_r", [this] {
        TweenLocalY(Get(kNextButton), kNextButtonY, 1);
        Get(kNextButton)->SetActive(true);
    });
    Get("Anim")->SetActive(true);
    SetPlaying(true);
}

void PlotUIController::SetPlaying(bool isPlaying) const
{
    Get<StatePlayer>("Anim")->SetFlag(mCurrentAnim == AnimType::Runaway ? "Runaway" : "Imprison", isPlaying);
}

} // namespace Zelto::TOLV
