#include "shell/kit/game_navi_back_button.h"

namespace Zelto {
namespace {

constexpr float kBackButtonStaySeconds = 5;
constexpr float kBackButtonFadeSeconds = 0.4f;

} // namespace

COMPONENT(GameNaviBackButton);

void GameNaviBackButton::OnCreated()
{
    SlideButton::OnCreated();
    mImage = mButton->Get<Image>();
    DismissImmediately();
}

void GameNaviBackButton::Show(Action callback)
{
    CancelDisappearTask();
    SlideButton::Show({this, [this, callback = std::move(callback)] {
                           StartDisappearTask();
                           callback();
                       }});
}

void GameNaviBackButton::Appear()
{
    SetActive(true);
    if (!mImage) // Under a hidden parent it has never been created.
        return;
    CancelDisappearTask();
    mFade.Kill(); // Or a touch during the fade would leave the button clickable but unseen.
    mImage->SetAlpha(1);
    mImage->takesTouches = true;
    mButton->clickable = true;
    StartDisappearTask();
}

void GameNaviBackButton::Disappear()
{
    mButton->clickable = false;
    mImage->takesTouches = false; // A tap where it was reaches the screen below, and so brings it back.
    mFade.Kill();
    mFade = TweenAlpha(mImage, 0, kBackButtonFadeSeconds);
}

void GameNaviBackButton::StartDisappearTask()
{
    After(kBackButtonStaySeconds, {this, &GameNaviBackButton::Disappear});
}

} // namespace Zelto
