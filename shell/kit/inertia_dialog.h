#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Lets a pop-up panel come and go with an overshoot; meanwhile the screen takes no touch. An open panel follows the
/// tablet when it is turned. A page holds one for its panel, or derives from it.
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
    void OnFrame() override;

    bool mShowing = false, mDismissing = false;
    float mFullScale = 0; ///< On the screen as it was held last; 0 before the first Show.
};

} // namespace Zelto
