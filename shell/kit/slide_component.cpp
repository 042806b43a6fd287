/*
 * Works out two resting places when created, one inside and one outside the screen, and slides the
 * object between them. SlideButton wraps the callback of each slide so that its button is locked
 * until the slide is over.
 */
#include "shell/kit/slide_component.h"

#include "engine/motion/tween.h"
#include "foundation/app/app.h"
#include "shell/kit/fit/notch_compat.h"

namespace Zelto {

COMPONENT(SlideComponent);
COMPONENT(SlideButton);

void SlideComponent::OnCreated()
{
    // The layout must have the object at its inside place by now, since the outside place is
    // derived from it.
    mInsidePosition = object().AnchoredPosition();
    if (_Direction == DIRECTION_TOP_TO_BOTTOM || Find<NotchCompat>())
        mInsidePosition.y -= App::GetNotchHeight();
    switch (_Direction) {
    // Inside at (0, 100) gives outside at (0, -700).
    case DIRECTION_BOTTOM_TO_TOP: mOutsidePosition = mInsidePosition - Vec2{0, SLIDE_DISTANCE}; break;
    case DIRECTION_LEFT_TO_RIGHT: mOutsidePosition = mInsidePosition - Vec2{SLIDE_DISTANCE, 0}; break;
    case DIRECTION_RIGHT_TO_LEFT: mOutsidePosition = mInsidePosition + Vec2{SLIDE_DISTANCE, 0}; break;
    case DIRECTION_TOP_TO_BOTTOM: mOutsidePosition = mInsidePosition + Vec2{0, SLIDE_DISTANCE}; break;
    }
    // The notch may have moved the inside place, so the object is put there.
    if (Find<NotchCompat>())
        ShowImmediately();
    // Named by class to pass by an override: SlideButton finds its button only after this method,
    // and its Show would need it already.
    if (_PlayOnCreate)
        SlideComponent::Show();
}

void SlideComponent::Show(Action callback)
{
    DismissImmediately();
    TweenAnchoredPosition(object(), mInsidePosition, ANIMATION_DURATION).OnComplete(std::move(callback));
}

void SlideComponent::Dismiss(Action callback)
{
    ShowImmediately();
    TweenAnchoredPosition(object(), mOutsidePosition, ANIMATION_DURATION).OnComplete(std::move(callback));
}

void SlideButton::OnCreated()
{
    SlideComponent::OnCreated();
    mButton = object().FindInTree<Button>(Hidden::Include);
}

void SlideButton::Show(Action callback)
{
    if (IsActive())
        SlideComponent::Show(LockUntil(std::move(callback)));
}

void SlideButton::Dismiss(Action callback)
{
    if (IsActive())
        SlideComponent::Dismiss(LockUntil(std::move(callback)));
}

/// Makes the button unclickable, and gives the action that frees it again and then calls back.
Action SlideButton::LockUntil(Action callback)
{
    mButton->clickable = false;
    return {this, [this, callback = std::move(callback)] {
                // Freed before the callback, so that the callback has the last word on whether the
                // button is clickable.
                mButton->clickable = true;
                callback();
            }};
}

} // namespace Zelto
