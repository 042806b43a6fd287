#pragma once

#include "engine/motion/tween.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto {

/// Asks whether the child is ready for the detective's books. Its one button comes when the question has been spoken.
class ConfirmBookPage final : public InertiaDialog
{
public:
    /// Shows the page, and runs the action when it has closed.
    void launch(Action action);

private:
    void OnCreated() override;
    void OnShow() override;
    void OnDismiss() override;
    void OnClickConfirm();

    Action mNextStep;
    Ref<Object> mConfirm;
    Tween mShipAnimSequence;
};

} // namespace Zelto
