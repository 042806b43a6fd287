#pragma once

#include "foundation/behaviour/behaviour.h"
#include "shell/settings/choice_row.h"
#include "shell/settings/stored_device_settings.h"

namespace Zelto {

/// Locks the screen in one of four orientations, or lets it follow the device again. An orientation that was tried and
/// not kept holds until the home screen next starts.
class ScreenRotationView final : public Behaviour
{
    void OnCreated() override;
    void OnShown() override;

    void OnClickStartConfirm() { mPanel->SetActive(true); }
    void OnClickStartClose();
    void OnClickArray0Tog(int index);
    void OnClickScreenRotationReturn();
    void OnClickScreenRotationConfirm() { mEndTips->SetActive(true); }
    void OnClickScreenRotationReset();
    void OnClickEndConfirmBtn();
    void OnClickEndCloseBtn() { mEndTips->SetActive(false); }

    Ref<Object> mStartTips, mPanel, mEndTips;
    Ref<ChoiceRow> mRow;
    int screenRotate = ScreenRotation::kUnlocked;
};

} // namespace Zelto
