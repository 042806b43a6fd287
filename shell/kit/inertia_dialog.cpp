#include "shell/kit/inertia_dialog.h"

#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"

namespace Zelto {
namespace {

constexpr float kOvershootScale = 1.2f;
constexpr float kLongWaySeconds = 0.4f;  // Between nothing and the overshoot.
constexpr float kShortWaySeconds = 0.2f; // Between the overshoot and full size.

} // namespace

COMPONENT(InertiaDialog);

float InertiaDialog::FullScale() const
{
    return CanvasSize().x > CanvasSize().y ? lyingScale : 1;
}

void InertiaDialog::Show(Action callback)
{
    mShowing = true;
    Input::Rest(kLongWaySeconds + kShortWaySeconds);
    SetActive(true);
    object().SetScale(0);
    Sequence()
        .Append(TweenScale(object(), FullScale() * kOvershootScale, kLongWaySeconds))
        .Append(TweenScale(object(), FullScale(), kShortWaySeconds))
        .OnComplete({this, [this, callback] {
                         mShowing = false;
                         OnShow();
                         callback();
                     }});
}

void InertiaDialog::Dismiss(Action callback)
{
    mDismissing = true;
    Input::Rest(kLongWaySeconds + kShortWaySeconds);
    Sequence()
        .Append(TweenScale(object(), FullScale() * kOvershootScale, kShortWaySeconds))
        .Append(TweenScale(object(), 0, kLongWaySeconds))
        .OnComplete({this, [this, callback] {
                         mDismissing = false;
                         SetActive(false);
                         OnDismiss();
                         callback();
                     }});
}

} // namespace Zelto
