#pragma once

#include "games/books/detective/paint/game_paint_ui_controller.h"
#include "games/books/frame/dialogs/result_dialog.h"

namespace Zelto::TOLV {

/// The child's drawing gets its colours in a frame, where it can be recoloured. The first press of the button lets it
/// settle into the page, and the second ends the game (TOLV/Drawing/PaintResult).
class TakePictureResult2UIController final : public WithBooks<PictureBook::ResultDialog>
{
public:
    Ref<GamePaintUIController> mPaintUIController;
    FIELDS(mPaintUIController)

    /// `img1` is the drawing without colour. Its middle and size are in the units of "support", from its upper left.
    void Show(SpritePtr img1, SpritePtr img2, SpritePtr supportSprite, int newStar, Vec2 drawPos, Vec2 drawSizeDelta,
              Action doneCallback);
    /// None keeps the colours that it has.
    void UpdateRecolor(SpritePtr img);

private:
    void OnCreated() override;
    Routine Unveil();
    Routine Merge();
    void BringPageNearer() const;
    void OfferFinish();
    void AllowRecolouring(bool allowed) const;

    Ref<Button> okButton;
    Ref<Image> supportImage, mFlyImage1, mFlyImage2;
    Ref<Object> frame, recolorButtonRect, mFingerHint;
    Vec2 OKButtonStartPos, mDrawPos, mDrawSize;
    int newStars = 0;
    Action mDoneCallback;
};

} // namespace Zelto::TOLV
