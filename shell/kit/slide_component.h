#pragma once

#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Slides its object between where it was laid out and a place beyond the screen's edge. It never shows or hides it.
class SlideComponent : public Behaviour
{
public:
    static constexpr float SLIDE_DISTANCE = 800;
    static constexpr float ANIMATION_DURATION = 2;

    // The way it moves when it is shown. From the top it comes to rest below the display's notch.
    static constexpr int DIRECTION_BOTTOM_TO_TOP = 0;
    static constexpr int DIRECTION_TOP_TO_BOTTOM = 1;
    static constexpr int DIRECTION_LEFT_TO_RIGHT = 2;
    static constexpr int DIRECTION_RIGHT_TO_LEFT = 3;

    int _Direction = DIRECTION_BOTTOM_TO_TOP;
    bool _PlayOnCreate = false;
    FIELDS(_Direction, _PlayOnCreate)

    /// Both jump to their start first, and neither stops a slide that is running.
    virtual void Show(Action callback = {});
    virtual void Dismiss(Action callback = {});

    void ShowImmediately() { object().SetAnchoredPosition(mInsidePosition); }
    void DismissImmediately() { object().SetAnchoredPosition(mOutsidePosition); }

protected:
    void OnCreated() override;

private:
    Vec2 mInsidePosition, mOutsidePosition;

public:
    // Nothing calls what follows.
    float GetAnimationDuration() const { return ANIMATION_DURATION; }
};

/// Its button cannot be clicked while it slides. On a hidden one Show and Dismiss do nothing, and never call back.
class SlideButton : public SlideComponent
{
public:
    void Show(Action callback = {}) override;
    void Dismiss(Action callback = {}) override;

protected:
    void OnCreated() override;

    Ref<Button> mButton;

private:
    Action LockUntil(Action callback);
};

} // namespace Zelto
