/*
 * Lets the finished drawing take on its colours in a frame and then settle into the page. Show
 * keeps the drawing's place and size and the callback, then starts Unveil, which opens recolouring
 * and ends in a close-up. A press of the button breaks that off and starts Merge, and after the
 * stars OfferFinish gives the same button its second meaning. A wish to recolour goes out through
 * mPaintUIController, which must be set by then, and the new picture comes back through
 * UpdateRecolor.
 */
#include "games/books/detective/paint/take_picture_result2_ui_controller.h"

#include "engine/base/random.h"
#include "shell/kit/click_action.h"
#include "shell/kit/fit/fits_screen.h"
#include "shell/kit/hints/finger_animation.h"

namespace Zelto::TOLV {
namespace {

using Words = StoryWords<PictureBook::kPanelSounds>;

constexpr float kOkButtonParked = 750, kOkButtonDrop = 1200, kFrameFlight = 2200;
constexpr float kFramedLying = 1.6f, kCloseUp = 1.5f, kCloseUpLying = 2;
constexpr float kDrawingInWindow = 0.9f, kNearestPage = 2.4f;
constexpr float kSheetHem = 44; // The dashes along the sheet's edges, on both sides.
constexpr int kRecolourVoices = 3;
constexpr float kHintSeconds = 20; // Later it would contradict the voice, which then names the other button.

} // namespace

COMPONENT(TakePictureResult2UIController);

void TakePictureResult2UIController::OnCreated()
{
    okButton = Get<Button>("Button_1");
    supportImage = Get<Image>("support");
    mFlyImage1 = Get<Image>("FlyImageParent/FlyImage1");
    mFlyImage2 = Get<Image>("FlyImageParent/FlyImage2");
    frame = Get("frame");
    recolorButtonRect = frame->Get("btnRecolor");
    mFingerHint = frame->Get("FingerAnimation");

    const Action recolour{this, [this] { mPaintUIController->OnRecolorClick(); }};
    recolorButtonRect->Get<Button>()->onClick.Add(recolour);
    mFlyImage2->Get<Button>()->onClick.Add(recolour);
    AllowRecolouring(false);

    // The button can be pressed while it still rises.
    const auto merge = [this] {
        // Unveil may still be waiting between two steps. Left running, it would go on scaling the
        // frame and showing the hint while Merge takes them away.
        StopTasks();
        KillTweens(okButton->object());
        Start(Merge());
    };
    ClickAction::Bind(okButton, {this, merge});
    // The home is noted before the button is parked below it, as Unveil raises it back to this
    // height.
    OKButtonStartPos = okButton->object().AnchoredPosition();
    okButton->object().SetAnchoredPosition(OKButtonStartPos - Vec2{0, kOkButtonParked});
}

void TakePictureResult2UIController::AllowRecolouring(bool allowed) const
{
    recolorButtonRect->Get<Button>()->clickable = mFlyImage2->Get<Button>()->clickable = allowed;
}

void TakePictureResult2UIController::Show(SpritePtr img1, SpritePtr img2, SpritePtr supportSprite, int newStar,
                                          Vec2 drawPos, Vec2 drawSizeDelta, Action doneCallback)
{
    newStars = newStar;
    mDoneCallback = std::move(doneCallback);
    mDrawPos = drawPos;
    mDrawSize = drawSizeDelta;
    SetActive(true);
    Get<Particles>("ItemSparkleYellow")->Stop();
    mFlyImage2->SetAlpha(0);
    mFlyImage1->SetLoaded(std::move(img1));
    mFlyImage2->SetLoaded(std::move(img2));
    supportImage->SetLoaded(std::move(supportSprite));
    Start(Unveil());
}

// clang-format off
Routine TakePictureResult2UIController::Unveil()
{
    const Ref<Object> drawing = mFlyImage2->object(), holder = drawing->Parent(), plain = mFlyImage1->object();
    const float size = IsLying() ? kFramedLying : 1, nearSize = IsLying() ? kCloseUpLying : kCloseUp;
    const float finalY = Get("frameFinalPos")->LocalPosition().y, rise = finalY - frame->LocalPosition().y;

    frame->SetScale(size);  holder->SetScale(size);
        // The picture has to rise in step with the frame, but its holder is scaled. A rise of 800
        // at a scale of 1.6 becomes 500 here, which the holder stretches to 800 again.
        plain->SetAnchoredPosition(drawing->AnchoredPosition() - Vec2{0, rise / size});
    TweenAnchoredY(plain, drawing->AnchoredPosition().y, 0.6f);
        TweenAnchoredY(frame, finalY, 0.6f);                                               co_await Seconds(2.6);
    Words::MinorEffect("Au#_HL_78");  TweenAlpha(mFlyImage1, 0, 2);  TweenAlpha(mFlyImage2, 1, 2);
                                                                                           co_await Seconds(2);
    Words::Show(recolorButtonRect);  AllowRecolouring(true);  Words::BounceIn(recolorButtonRect);
        TweenAnchoredY(okButton->object(), OKButtonStartPos.y, 2);                         co_await Seconds(2);
    TweenScale(frame, nearSize, 0.6f);  TweenScale(holder, nearSize, 0.6f);
        mPaintUIController->FadeIP(0, 0.6f);                                               co_await Seconds(0.6);
    if (!Books().Save().recolorButtonClicked) {
        Words::Voice("Au_IP1_52");  Words::Show(mFingerHint);
        mFingerHint->Get<FingerAnimation>()->SetAnimationActive(true);
        co_await Seconds(kHintSeconds);
        Words::Hide(mFingerHint);
    }
}

Routine TakePictureResult2UIController::Merge()
{
    const Ref<Object> drawing = mFlyImage2->object(), holder = drawing->Parent(), ok = okButton->object();

    // A second press would start Merge once more, so the button stays dead until OfferFinish.
    Words::Hide(mFingerHint);  AllowRecolouring(false);  okButton->clickable = false;
        TweenLocalY(ok, ok->LocalPosition().y - kOkButtonDrop, 0.5f);
        // The close-up may still be growing when the press comes, and would work against the way
        // back to 1.
        KillTweens(frame);  TweenScale(frame, 1, 0.4f);                                    co_await Seconds(0.8);
    TweenAngles(frame, {0, 0, -180}, 1);
        TweenAnchoredX(frame, frame->LocalPosition().x + std::max(kFrameFlight, object().Size().x), 1);
                                                                                           co_await Seconds(0.4);
    Words::Show(supportImage);  supportImage->object().SetScale(0);
        TweenScale(supportImage->object(), 1, 0.6f);  Words::MinorEffect("Au#_HL_28");     co_await Seconds(0.6);
    // The place and size from Show are in units of the page, so they fit once the holder is back
    // at a scale of 1.
    TweenScale(holder, 1, 0.6f);  TweenAnchoredPosition(drawing, mDrawPos, 0.6f);
        TweenRelativeSize(drawing, mDrawSize, 0.6f);                                       co_await Seconds(0.6);
    mPaintUIController->FadeIP(1, 0);  mPaintUIController->ShowIPAtEnd();  BringPageNearer();
                                                                                           co_await Seconds(1);
    ShowStars(newStars, {this, &TakePictureResult2UIController::OfferFinish});
}
// clang-format on

void TakePictureResult2UIController::BringPageNearer() const
{
    const Ref<Object> window = Get("Window");
    // Turns a place counted from the upper left, with y negative downwards, into one counted from
    // the middle. In a window of 1000 by 800, {500, -400} becomes {0, 0}.
    const Vec2 room = window->Size(), drawing = mDrawPos - room * Vec2{0.5f, -0.5f};
    const Rect2f sheet = mPaintUIController->SheetOnPage();
    const Vec2 sheetSize = room * Vec2{sheet.Width(), sheet.Height()} - Vec2{kSheetHem, kSheetHem};
    const Vec2 sheetMiddle = room * Vec2{sheet.CenterX() - 0.5f, 0.5f - sheet.CenterY()};

    // A drawing of 400 by 200 in that window could grow 2.5 times, so the scale is 2.25. The lower
    // bound of 1 keeps an empty size from dividing by zero.
    const float fitting = std::min(room.x / std::max(1.f, mDrawSize.x), room.y / std::max(1.f, mDrawSize.y));
    const float scale = std::min(fitting * kDrawingInWindow, kNearestPage);
    // `reach` is how far the enlarged sheet sticks out of the window on either side: a sheet 700
    // wide at 2.25 gives 287.5. Below zero it would leave a gap.
    const Vec2 reach = (sheetSize * scale - room) / 2, offset = sheetMiddle - drawing;
    const Vec2 free = (sheetSize - mDrawSize) / 2;
    if (reach.x < 0 || reach.y < 0 || std::abs(offset.x) > free.x || std::abs(offset.y) > free.y)
        return; // A drawing that is large, or crosses the sheet's edge, looks best on the whole page.
    // `offset * scale` would put the drawing in the very middle, and the clamp gives way where the
    // sheet's edge would come into the window. An offset of 150 asks for 337.5 and gets 287.5, so
    // the drawing ends 50 left of the middle.
    const Vec2 place{std::clamp(offset.x * scale, -reach.x, reach.x), std::clamp(offset.y * scale, -reach.y, reach.y)};
    Words::Show(Get("WindowRim"));
    // Page and drawing get the same scale and target, so the drawing keeps its place on the page.
    for (const Ref<Object>& part : {Ref<Object>(supportImage->object()), mFlyImage2->object().Parent()}) {
        part->SetParent(window);
        TweenScale(part, scale, 0.8f);
        TweenAnchoredPosition(part, place - sheetMiddle * scale, 0.8f);
    }
}

void TakePictureResult2UIController::OfferFinish()
{
    const Ref<Object> place = Get("CenterDownPos");
    const auto finish = [this] {
        // The callback runs while the dialog is still active, and the dialog hides afterwards.
        mDoneCallback();
        SetActive(false);
    };
    okButton->object().SetWorldPosition(place->WorldPosition() - Vec3{0, 2});
    TweenLocalPosition(okButton->object(), place->LocalPosition(), 0.5f);
    okButton->clickable = true;
    ClickAction::Bind(okButton, {this, finish});
}

void TakePictureResult2UIController::UpdateRecolor(SpritePtr img)
{
    Words::Hide(mFingerHint);
    if (!img)
        return;
    mFlyImage2->SetLoaded(std::move(img));
    PlayMinorEffectAudio("Au#_HL_79");
    // The upper bound is left out of the draw, so the voices are 1 to 3.
    PlayDubAudioFromResource(fmt::format("Au_IP1_50_{}", RandomInt(1, kRecolourVoices + 1)));
}

} // namespace Zelto::TOLV
