/*
 * Slides three panels over the screen and away again around a change of scene. The first instance
 * survives loads and is reached through the static calls, which activate it before they start a
 * slide. The state goes from Hide through SwitchingToShow to Show and back the same way; a closing
 * slide starts only from Hide, an opening one only from Show.
 */
#include "shell/loading/scene_transfer.h"

#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "foundation/audio/audio_manager.h"

namespace Zelto {
namespace {

constexpr float kSlideSeconds = 0.6f;
constexpr double kSecondPanelDelay = 0.16, kThirdPanelDelay = 0.04;
constexpr const char* kSlideSound = "Au#_HL_59_1";

} // namespace

COMPONENT(SceneTransfer);

void SceneTransfer::OnCreated()
{
    // A second copy neither replaces the first, nor is kept across loads, nor listens for failed
    // ones.
    if (instance)
        return;
    instance = this;
    Scene::KeepAcrossLoads(object());
    Scene::LoadFailed().Add({this, &SceneTransfer::OnLoadFailed});
}

/// The scene that would open the curtain does not come.
void SceneTransfer::OnLoadFailed()
{
    if (_state == TransferState::Show)
        Hide();
}

/// Hiding ends a running slide, but not its tweens, which would pull at the panels of the next one.
void SceneTransfer::OnHidden()
{
    _state = TransferState::Hide;
    for (const Ref<Object>& panel : {left1, left2, right})
        KillTweens(panel);
}

void SceneTransfer::Show(Action showCallback)
{
    Start(ShowPanels(std::move(showCallback)));
}

void SceneTransfer::Hide(Action hideCallback)
{
    Start(HidePanels(std::move(hideCallback)));
}

void SceneTransfer::OpenIfPresent(Action then)
{
    if (!instance)
        return then();
    instance->SetActive(true);
    instance->Hide(std::move(then));
}

void SceneTransfer::CloseIfPresent(Action then)
{
    if (!instance)
        return then();
    instance->SetActive(true);
    instance->Show(std::move(then));
}

Routine SceneTransfer::ShowPanels(Action showCallback)
{
    if (_state == TransferState::Hide) {
        _state = TransferState::SwitchingToShow;
        co_await Slide("Out", "In");
        _state = TransferState::Show;
    }
    showCallback();
}

Routine SceneTransfer::HidePanels(Action hideCallback)
{
    if (_state == TransferState::Show) {
        _state = TransferState::SwitchingToHide;
        co_await Slide("In", "Out");
    }
    // Set before the callback, which thus finds IsOpen true. Deactivating comes last, because
    // hiding ends the running routine.
    _state = TransferState::Hide;
    hideCallback();
    SetActive(false);
}

Routine SceneTransfer::Slide(std::string from, std::string to)
{
    // The markers are children named after panel and place: "Left1" and "Out" give "Left1Out".
    const auto marker = [&](const std::string& name) { return Get(name)->LocalPosition(); };

    AudioManager::GetInstance()->PlayMajorEffectAudio(kSlideSound);
    // Each panel is put on its starting marker first, wherever the last slide left it.
    left1->SetLocalPosition(marker("Left1" + from));
    left2->SetLocalPosition(marker("Left2" + from));
    right->SetLocalPosition(marker("Right" + from));

    TweenLocalX(left1, marker("Left1" + to).x, kSlideSeconds);
    co_await Seconds(kSecondPanelDelay);
    TweenLocalX(left2, marker("Left2" + to).x, kSlideSeconds);
    co_await Seconds(kThirdPanelDelay);
    TweenLocalX(right, marker("Right" + to).x, kSlideSeconds);
    // The last panel starts 0.2 s after the first and needs 0.6 s, so waiting for it covers the
    // others too: 0.8 s in all.
    co_await Seconds(kSlideSeconds);
}

} // namespace Zelto
