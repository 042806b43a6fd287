#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// One page of the set-up guide, with its buttons "BackHomeButton" and "SkipBtn". It is hidden except while it runs.
class GuidePage : public Behaviour
{
public:
    /// Shows the page, and runs `action` when the step is done or skipped; never after the way back.
    /// When the guide isn't wanted, `action` runs inside the call.
    void Launch(Action action);

protected:
    /// The page has just been shown by Launch.
    virtual void Begin() = 0;
    virtual void Close() { SetActive(false); }
    /// Leaves time for the picture of success, then goes on.
    void HandOnAfterSuccess();

    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;

    Action mNextStep;
    Ref<Object> mSkipButton;

private:
    void OnClickSkip();
    void HandOn();
};

} // namespace Zelto
