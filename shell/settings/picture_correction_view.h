#pragma once

#include "engine/ui/image.h"
#include "foundation/behaviour/behaviour.h"
#include "foundation/host/message_bridge.h"
#include "shell/settings/choice_row.h"
#include "shell/settings/stored_device_settings.h"

namespace Zelto {

/// Lets a parent try cameras, turns and mirrorings on the host until the picture is right, then keep or discard them.
class PictureCorrectionView final : public Behaviour, private MessageObserver
{
    void OnCreated() override;
    void OnShown() override;
    void OnDestroyed() override { MessageBridge::GetInstance().RemoveMessageObserver(this); }
    void OnMessage(const Message& message) override;

    void OnClickStartConfirm();
    void OnClickStartClose();
    void OnClickArray0Tog(int index);
    void OnClickArray1Tog(int index);
    void OnClickArray2Tog(int index);
    void OnclickTakePic();
    void OnClickPictureConfirm();
    void OnClickPictureReturn();
    void OnClickEndConfirm();
    void OnClickEndClose();

    void MarkChoices();
    void ShowPreview();
    void HidePreview();

    Ref<Object> mStartTips, mPanel, mEndTips;
    Ref<ChoiceRow> mCameraRow, mOrientationRow;
    Ref<Image> pictureImg;

    CameraCorrection mTried;
    /// What Return goes back to.
    CameraCorrection mOld;
    /// Whose orientation is being chosen.
    CameraCorrection::Mode cameraMode = CameraCorrection::Preview;
    bool isShowPreview = false;
};

} // namespace Zelto
