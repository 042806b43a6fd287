#include "games/kit/plots/plot_heart_controller.h"

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto {
namespace {

constexpr float kHeartFadeSeconds = 0.4f;

} // namespace

COMPONENT(PlotHeartController);

void PlotHeartController::OnCreated()
{
    if (!instance)
        instance = this;
}

void PlotHeartController::CoverSceneChange()
{
    if (!SceneTransfer::instance)
        return;
    // An open curtain's object is hidden, and would hide the heart with it.
    SceneTransfer::instance->SetActive(true);
    object().SetParent(SceneTransfer::instance->object());
    object().SetLocalPosition({});
}

void PlotHeartController::HideSelf()
{
    const auto vanish = [this] {
        object().Destroy();
        SceneTransfer::OpenIfPresent(); // While its object is shown it swallows every touch.
    };
    TweenAlpha(Get<Image>(), 0, kHeartFadeSeconds).OnComplete({this, vanish});
}

void PlotHeartController::Uncover(Action then)
{
    if (!instance)
        return SceneTransfer::OpenIfPresent(std::move(then));
    instance->HideSelf();
    then();
}

} // namespace Zelto
