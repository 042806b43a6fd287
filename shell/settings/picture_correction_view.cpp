/*
 * Leads a parent from the start tips through a panel of choices to the end tips. Choosing a camera
 * or an orientation changes mTried and sends it to the host as a trial, while the third row only
 * switches the mode whose orientation is edited. Confirming in the end tips stores mTried and
 * makes it the new mOld; Return stores and sends mOld instead. The live preview and the test
 * picture take turns on the panel, and isShowPreview tells which of them may be seen.
 */
#include "shell/settings/picture_correction_view.h"

#include "foundation/audio/audio_manager.h"
#include "foundation/resources/resource_manager.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr const char* kCorrectionPreviewPlace = "0.10,0.60,0.0,0.0";
constexpr int kFrontCamera = 1, kBackCamera = 0;

// The orientation row holds the four quarter turns, then the same four mirrored.
constexpr int kQuarterTurn = 90, kTurns = 4;

CameraCorrection::Orientation OrientationAt(int index)
{
    if (index < 0 || index >= 2 * kTurns)
        return {};
    // The remainder gives the turn and the quotient the mirroring: index 6 becomes rotate 180 and
    // flip 1.
    return {.rotate = index % kTurns * kQuarterTurn, .flip = index / kTurns};
}

int IndexOfOrientation(CameraCorrection::Orientation orientation)
{
    // The inverse of OrientationAt: flip 1 and rotate 270 give 4 + 3 = 7.
    return orientation.flip * kTurns + orientation.rotate / kQuarterTurn;
}

int IndexOfCamera(int cameraId)
{
    // Before a camera has been chosen the whole row stays off, so either one can still be chosen.
    if (cameraId == CameraCorrection::kNoCamera)
        return ChoiceRow::kNone;
    return cameraId == kFrontCamera ? 0 : 1;
}

} // namespace

COMPONENT(PictureCorrectionView);

void PictureCorrectionView::OnCreated()
{
    using View = PictureCorrectionView;
    mStartTips = Get("popupStartTips");
    mPanel = Get("pictureCorrectionTrans");
    mEndTips = Get("popupEndTips");
    mCameraRow = mPanel->Get<ChoiceRow>("Array0");
    mOrientationRow = mPanel->Get<ChoiceRow>("Array1");
    pictureImg = mPanel->Get<Image>("pictureImg");
    mOld = mTried = CameraCorrection::Stored();

    mCameraRow->onChosen.Add({this, &View::OnClickArray0Tog});
    mOrientationRow->onChosen.Add({this, &View::OnClickArray1Tog});
    mPanel->Get<ChoiceRow>("Array2")->onChosen.Add({this, &View::OnClickArray2Tog});

    ClickAction::Bind(mStartTips->Get<Button>("bg/confirmBtn"), {this, &View::OnClickStartConfirm});
    ClickAction::Bind(mStartTips->Get<Button>("bg/closeBtn"), {this, &View::OnClickStartClose});
    ClickAction::Bind(mPanel->Get<Button>("ReturnBtn"), {this, &View::OnClickPictureReturn});
    ClickAction::Bind(mPanel->Get<Button>("ConfirmBtn"), {this, &View::OnClickPictureConfirm});
    ClickAction::Bind(mPanel->Get<Button>("TakePicBtn"), {this, &View::OnclickTakePic});
    ClickAction::Bind(mEndTips->Get<Button>("bg/confirmBtn"), {this, &View::OnClickEndConfirm});
    ClickAction::Bind(mEndTips->Get<Button>("bg/closeBtn"), {this, &View::OnClickEndClose});

    MessageBridge::GetInstance().AddMessageObserver(this);
}

void PictureCorrectionView::OnShown()
{
    mStartTips->SetActive(true);
    PlayDubAudioFromResource("pictureCorrection_1");
    for (const Ref<Object>& part : {Get("InstallBracketPage"), Get("InstallReflectorPage"), mPanel, mEndTips})
        part->SetActive(false);
    // Return puts mTried back without touching the rows, so they would otherwise still show the
    // discarded trial at the next opening.
    MarkChoices();
}

void PictureCorrectionView::OnMessage(const Message& message)
{
    if (message.schema != MessageSchemas::SYSTEM_CAMERA_DATA_PATH)
        return;
    // The flag is read when the picture arrives, not when it was asked for, so a picture that
    // comes while the preview is on is kept but stays hidden. A null picture hides the image as
    // well.
    const auto show = [this](SpritePtr picture) {
        pictureImg->SetActive(picture != nullptr && !isShowPreview);
        pictureImg->sprite = std::move(picture);
    };
    // The host writes every picture to the same file.
    ResourceManager::Load(message.GetMessage(), Callback<SpritePtr>(this, show), /*disableCache=*/true);
}

void PictureCorrectionView::OnClickStartConfirm()
{
    PlayDubAudioFromResource("pictureCorrection_2");
    mPanel->SetActive(true);
    ShowPreview();
}

void PictureCorrectionView::OnClickStartClose()
{
    StopDubAudio();
    mStartTips->SetActive(false);
    SetActive(false);
}

void PictureCorrectionView::OnClickArray0Tog(int index)
{
    mTried.cameraId = index == 0 ? kFrontCamera : kBackCamera;
    mTried.SendToTry(cameraMode);
    // A test picture has switched the preview off; choosing a camera brings it back.
    if (!isShowPreview)
        ShowPreview();
}

void PictureCorrectionView::OnClickArray1Tog(int index)
{
    // Of returns a reference into mTried, so only the orientation of the current mode changes and
    // the other mode keeps its own.
    mTried.Of(cameraMode) = OrientationAt(index);
    mTried.SendToTry(cameraMode);
}

void PictureCorrectionView::OnClickArray2Tog(int index)
{
    cameraMode = index == 0 ? CameraCorrection::Preview : CameraCorrection::TakePic;
    // Both modes share one orientation row, so it has to be marked again for the mode that is now
    // edited.
    MarkChoices();
}

void PictureCorrectionView::OnclickTakePic()
{
    mTried.SendToTry(cameraMode);
    // This clears isShowPreview, without which OnMessage would keep the picture hidden when it
    // arrives.
    if (isShowPreview)
        HidePreview();
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_CAMERA_TAKE_PICTURE, std::to_string(cameraMode));
}

void PictureCorrectionView::OnClickPictureConfirm()
{
    mEndTips->SetActive(true);
    PlayDubAudioFromResource("pictureCorrection_3");
}

void PictureCorrectionView::OnClickPictureReturn()
{
    mPanel->SetActive(false);
    SetActive(false);
    mOld.Store();
    mTried = mOld;
    // The trials have already changed the host, so the old values must be sent again. If no camera
    // was ever kept there is nothing to go back to, and the host is reset instead.
    if (mOld.cameraId == CameraCorrection::kNoCamera)
        MessageBridge::SendMessage(MessageSchemas::SYSTEM_CAMERA_RESET);
    else
        mOld.SendToKeep();
    HidePreview();
}

void PictureCorrectionView::OnClickEndConfirm()
{
    mTried.SendToKeep();
    mEndTips->SetActive(false);
    SetActive(false);
    mTried.Store();
    // The view may be opened again without being created again, so a later Return has to lead back
    // to what was just kept.
    mOld = mTried;
    HidePreview();
}

void PictureCorrectionView::OnClickEndClose()
{
    StopDubAudio();
    mEndTips->SetActive(false);
    mPanel->SetActive(true);
}

/// A toggle that is on cannot be chosen again, so none may stay on for a value that no longer holds.
void PictureCorrectionView::MarkChoices()
{
    mCameraRow->Mark(IndexOfCamera(mTried.cameraId));
    mOrientationRow->Mark(IndexOfOrientation(mTried.Of(cameraMode)));
}

void PictureCorrectionView::ShowPreview()
{
    // The preview lies on the test picture's place, and may be the narrower of the two.
    pictureImg->SetActive(false);
    MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, kCorrectionPreviewPlace);
    isShowPreview = true;
}

void PictureCorrectionView::HidePreview()
{
    MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
    isShowPreview = false;
}

} // namespace Zelto
