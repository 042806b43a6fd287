/*
 * Shows how dots are joined: a camera moves in on a sheet while a voice explains, then a hand
 * draws two lines again and again. Explain runs the lesson once and starts DrawLine beside itself,
 * which loops until the tasks are stopped. OnCreated records the resting camera and hand, and
 * Reset and RubOut return to those values. Camera and hand movements share mSequence, which works
 * because Focus is finished before DrawLine starts.
 */
#include "games/books/detective/drawing/game_line_tutorial_controller.h"

namespace Zelto::TOLV {
namespace {

constexpr Vec3 kCameraSlant{135, 0, 180}, kAboveSheet{0, 300, 0}, kAboveDots{0, 300, 16};
constexpr float kCloseFieldOfView = 5;
// The lines are as long as the hand's way: from -850 to -570 is 280 across, and from 1160 to 1370
// is 210 up.
constexpr float kFirstDotX = -850, kFirstLineLength = 280, kSecondLineLength = 210;
constexpr Vec2 kSecondDot{-570, 1160}, kThirdDot{-540, 1370};

} // namespace

COMPONENT(GameLineTutorialController);

void GameLineTutorialController::OnCreated()
{
    mRenderCamera = Get<Camera>("TeachPictureInWorld/TeachCamera");
    mShape = Get("CombinedShape");
    mLine1 = mShape->Get("Line1");
    mLine2 = mShape->Get("Line2");
    mHandPen = Get("HandImage");
    // Taken before anything moves; Reset depends on these being the resting values.
    mCameraPosition = mRenderCamera->object().LocalPosition();
    mFOV = mRenderCamera->fieldOfView;
    mHandPenPosition = mHandPen->AnchoredPosition();
}

void GameLineTutorialController::OnShown()
{
    if (_PlayOnAwake)
        Play();
}

void GameLineTutorialController::Play()
{
    // Ends a lesson that is still running, so that two drawing loops do not pull at one hand.
    Reset();
    Start(Explain());
}

void GameLineTutorialController::Reset()
{
    StopTasks();
    // Stopping the tasks ends the routines that wait for the sequence; the movement itself is
    // ended here, before positions are put back.
    mSequence.Kill();
    Hide(mShape);
    RubOut();
    mRenderCamera->object().SetLocalPosition(mCameraPosition);
    mRenderCamera->object().SetAngles(kCameraSlant);
    mRenderCamera->fieldOfView = mFOV;
}

// Silences the lesson without putting the picture back, which is left to Reset.
void GameLineTutorialController::Stop()
{
    StopTasks();
    StopVoice();
}

// clang-format off
Routine GameLineTutorialController::Explain()
{
    Voice("Au_Tutorial_Connect_1");  co_await Seconds(2.5);
                                     co_await Focus();
    // Started and not awaited, as DrawLine has no end; the voice goes on while the hand draws.
    Start(DrawLine());               co_await Voice("Au_Tutorial_Connect_2");
                                     co_await Voice("Au_Tutorial_Connect_3");
                                     co_await Seconds(3);
    mPlayEndCallback();
}
// clang-format on

Tween GameLineTutorialController::Focus()
{
    Object& camera = mRenderCamera->object();
    // Two steps: 2 seconds to above the sheet, turning from 135 to 180 degrees, then 1 second to
    // the dots while the view narrows. Stored so that Reset can end it halfway.
    return mSequence = Sequence()
                           .Append(TweenLocalPosition(camera, kAboveSheet, 2))
                           .Join(TweenTurnBy(camera, {45, 0, 0}, 2))
                           .Append(TweenLocalPosition(camera, kAboveDots, 1))
                           .Join(TweenFieldOfView(mRenderCamera, kCloseFieldOfView, 1));
}

Routine GameLineTutorialController::DrawLine()
{
    for (;;) {
        Show(mShape, mHandPen);
        // Joined steps run together, so the tip of a line and the hand arrive at the same moment.
        mSequence = Sequence()
                        .Append(TweenAnchoredX(mHandPen, kFirstDotX, 1))
                        .AppendPause(0.6f)
                        .Append(TweenRelativeSize(mLine1, {kFirstLineLength, mLine1->Size().y}, 2))
                        .Join(TweenAnchoredPosition(mHandPen, kSecondDot, 2))
                        .Append(TweenRelativeSize(mLine2, {kSecondLineLength, mLine2->Size().y}, 2))
                        .Join(TweenAnchoredPosition(mHandPen, kThirdDot, 2));
        co_await mSequence;
        co_await Seconds(1);
        RubOut();
        co_await Seconds(0.4);
    }
}

void GameLineTutorialController::RubOut() const
{
    for (const Ref<Object>& line : {mLine1, mLine2})
        line->SetSize({0, line->Size().y});
    mHandPen->SetAnchoredPosition(mHandPenPosition);
    Hide(mHandPen);
}

} // namespace Zelto::TOLV
