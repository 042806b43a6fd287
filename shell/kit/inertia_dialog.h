#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Lets a pop-up panel come and go with an overshoot; meanwhile the screen takes no touch. A page holds one for its
/// panel, or derives from it.
class InertiaDialog : public Behaviour
{
public:
    float lyingScale = 1; ///< Full size, as in FitsScreen.
    bool shrinks = false;
    FIELDS(lyingScale, shrinks)

    /// Activates the panel and grows it from nothing; then OnShow, then the callback.
    void Show(Action callback = {});
    /// Shrinks the panel from its present scale and deactivates it; then OnDismiss, then the callback.
    void Dismiss(Action callback = {});

    bool IsShowing() const { return mShowing; }
    bool IsDismissing() const { return mDismissing; }

protected:
    virtual void OnShow() {}
    virtual void OnDismiss() {}

private:
    bool mShowing = false, mDismissing = false;
};

} // namespace Zelto
