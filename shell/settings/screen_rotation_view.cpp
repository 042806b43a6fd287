/*
 * Leads from the start tips to a panel of orientations, and on to the end tips. A chosen
 * orientation is locked at once, so that it can be seen on the screen, but it reaches the storage
 * only through the end tips. Reset goes round them: it unlocks the screen and stores that straight
 * away. The stored orientation is marked and locked when the view is created, before it is first
 * shown.
 */
#include "shell/settings/screen_rotation_view.h"

#include "shell/kit/click_action.h"

namespace Zelto {

COMPONENT(ScreenRotationView);

void ScreenRotationView::OnCreated()
{
    using View = ScreenRotationView;
    mStartTips = Get("popupStartTips");
    mPanel = Get("screeRotationTrans");
    mEndTips = Get("popupEndTips");
    mRow = mPanel->Get<ChoiceRow>("Array0");

    mRow->onChosen.Add({this, &View::OnClickArray0Tog});
    ClickAction::Bind(mStartTips->Get<Button>("bg/confirmBtn"), {this, &View::OnClickStartConfirm});
    ClickAction::Bind(mStartTips->Get<Button>("bg/closeBtn"), {this, &View::OnClickStartClose});
    ClickAction::Bind(mPanel->Get<Button>("returnBtn"), {this, &View::OnClickScreenRotationReturn});
    ClickAction::Bind(mPanel->Get<Button>("confirmBtn"), {this, &View::OnClickScreenRotationConfirm});
    ClickAction::Bind(mPanel->Get<Button>("resetBtn"), {this, &View::OnClickScreenRotationReset});
    ClickAction::Bind(mEndTips->Get<Button>("bg/confirmBtn"), {this, &View::OnClickEndConfirmBtn});
    ClickAction::Bind(mEndTips->Get<Button>("bg/closeBtn"), {this, &View::OnClickEndCloseBtn});

    screenRotate = ScreenRotation::Stored();
    // kUnlocked and ChoiceRow::kNone are both -1, so with nothing stored the row has no toggle on.
    mRow->Mark(screenRotate);
    if (screenRotate >= 0)
        ScreenRotation::Lock(screenRotate);
}

void ScreenRotationView::OnShown()
{
    mStartTips->SetActive(true);
    mPanel->SetActive(false);
}

void ScreenRotationView::OnClickStartClose()
{
    StopDubAudio();
    mPanel->SetActive(false);
    SetActive(false);
}

void ScreenRotationView::OnClickArray0Tog(int index)
{
    // Kept only in memory here; OnClickEndConfirmBtn is what stores it.
    screenRotate = index;
    ScreenRotation::Lock(screenRotate);
}

void ScreenRotationView::OnClickScreenRotationReturn()
{
    mPanel->SetActive(false);
    SetActive(false);
}

void ScreenRotationView::OnClickScreenRotationReset()
{
    ScreenRotation::Unlock();
    // The choice goes too, or confirming would lock the screen again.
    screenRotate = ScreenRotation::kUnlocked;
    ScreenRotation::Store(screenRotate);
    // A toggle left on could not be chosen again, so the orientation that was just given up would
    // be out of reach.
    mRow->Mark(ChoiceRow::kNone);
}

void ScreenRotationView::OnClickEndConfirmBtn()
{
    ScreenRotation::Lock(screenRotate);
    ScreenRotation::Store(screenRotate);
    mEndTips->SetActive(false);
    SetActive(false);
}

} // namespace Zelto
