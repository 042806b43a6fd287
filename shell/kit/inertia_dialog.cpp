/*
 * Animates a panel's scale through an overshoot, on the way in and on the way out. Two flags mark
 * a running sequence, and OnFrame leaves the scale alone while either is set.
 */
#include "shell/kit/inertia_dialog.h"

#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "shell/kit/fit/fits_screen.h"

namespace Zelto {
namespace {

constexpr float kOvershootScale = 1.2f;
constexpr float kLongWaySeconds = 0.4f;  // Between nothing and the overshoot.
constexpr float kShortWaySeconds = 0.2f; // Between the overshoot and full size.

} // namespace

COMPONENT(InertiaDialog);

void InertiaDialog::Show(Action callback)
{
    mShowing = true;
    // Covers both steps of the sequence, 0.6 s in all.
    Input::Rest(kLongWaySeconds + kShortWaySeconds);
    SetActive(true);
    object().SetScale(0);
    mFullScale = ScaleOnScreen(lyingScale, shrinks);
    Sequence()
        .Append(TweenScale(object(), mFullScale * kOvershootScale, kLongWaySeconds))
        .Append(TweenScale(object(), mFullScale, kShortWaySeconds))
        .OnComplete({this, [this, callback] {
                         mShowing = false;
                         OnShow();
                         callback();
                     }});
}

void InertiaDialog::OnFrame()
{
    const float full = ScaleOnScreen(lyingScale, shrinks);
    // Zero means never shown, and would be a divisor here. The exchange yields the old full size
    // while storing the new one: from 1 to 0.8, the present scale is multiplied by 0.8.
    if (mFullScale != 0 && !mShowing && !mDismissing && full != mFullScale)
        object().SetScale(object().Scale() * (full / std::exchange(mFullScale, full)));
}

void InertiaDialog::Dismiss(Action callback)
{
    mDismissing = true;
    Input::Rest(kLongWaySeconds + kShortWaySeconds);
    Sequence()
        .Append(TweenScale(object(), ScaleOnScreen(lyingScale, shrinks) * kOvershootScale, kShortWaySeconds))
        .Append(TweenScale(object(), 0, kLongWaySeconds))
        .OnComplete({this, [this, callback] {
                         mDismissing = false;
                         // Hidden before the hook and the callback run, so that a Show called from
                         // either is not undone.
                         SetActive(false);
                         OnDismiss();
                         callback();
                     }});
}

} // namespace Zelto
