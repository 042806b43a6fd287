/*
 * Animates a press by squashing the drawn picture. OnPressed starts the sinking, and OnFrame
 * carries it on through Move until the finger is off and the way down is complete; then the
 * picture rises and rests. Hiding it resets the drawing at once.
 */
#include "engine/widgets/pressable.h"

#include "engine/device/screen.h"
#include "engine/motion/ease.h"
#include "engine/time/clock.h"
#include "engine/ui/graphic.h"

namespace engine {
namespace {

constexpr float kSinkSeconds = 0.06f;
constexpr float kRiseSeconds = 0.15f;
constexpr float kBackdropHeight = kCanvasHeight * 0.7f;
constexpr float kPaleAlpha = 0.5f;

} // namespace

void Pressable::OnPressed(const Pointer&)
{
    mIsHeld = true;
    mMotion = Motion::Sinking;
    mMotionSeconds = 0;
}

void Pressable::OnFrame()
{
    if (mMotion != Motion::None)
        Move();

    // The two are equal just when the picture is out of date, so the alpha is set on a change and
    // not in each frame.
    if (pales && mIsPale == clickable) {
        mIsPale = !clickable;
        Get<Graphic>()->SetAlpha(mIsPale ? kPaleAlpha : 1);
    }
}

void Pressable::OnHidden()
{
    mMotion = Motion::None;
    Sink(0);
}

// On real time, because buttons also work in a paused game. The shortest tap still goes all the way down.
void Pressable::Move()
{
    mMotionSeconds += Clock::RealFrameTime();
    if (mMotion == Motion::Sinking) {
        Sink(Clamp01(mMotionSeconds / kSinkSeconds));
        if (!mIsHeld && mMotionSeconds >= kSinkSeconds) {
            mMotion = Motion::Rising;
            mMotionSeconds = 0;
        }
    } else if (mMotionSeconds < kRiseSeconds) {
        // OutBack runs past 1 before it settles, which takes the share briefly below 0.
        Sink(1 - Eased(Ease::OutBack, mMotionSeconds / kRiseSeconds));
    } else {
        mMotion = Motion::None;
        Sink(0);
    }
}

void Pressable::Sink(float share)
{
    Object& moved = face ? *face : object();
    const float height = moved.Size().y;
    // A height of 160 with a depth of 16 is squashed by 0.1 at most.
    moved.SetDrawnSquash(height > pressDepth && height < kBackdropHeight ? share * pressDepth / height : 0);
}

} // namespace engine
