#include "engine/device/screen.h"
#include "engine/input/hit_test.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "foundation/prelude.h"

namespace Zelto {
namespace {

/// Longer than the gap of a double tap, and about what it takes to see what has come.
constexpr double kRestSeconds = 0.5;
/// What comes or goes later than this after a touch is no answer to it. A dialog takes 0.6 s to make room for the next.
constexpr double kAnswerSeconds = 1.5;

Ref<Object> WidgetAt(Vec2 pixel)
{
    return ReceiverOfTouchesOn(ObjectTouchedAt(ScreenToWorld(pixel)));
}

} // namespace

/// A second quick tap was meant for what lay there at the first. So whenever a touch has made a page, a dialog or a
/// curtain come or go, or anything else take the place of what was tapped, the screen takes no touch for a moment. This
/// stands on the app object and so sees to every page, also of the games.
class PageTurns final : public Component
{
    void OnFrame() override
    {
        const bool isNewScene = std::exchange(mScene, Scene::LoadCount()) != Scene::LoadCount();
        const Ref<Object> page = ObjectOverWholeScreen();
        const bool isNewPage = std::exchange(mPage, page) != page;
        if (Clock::RealTime() - mLastTouch < kAnswerSeconds && (isNewScene || isNewPage || HasTappedChanged()))
            Input::Rest(kRestSeconds);
        FollowFinger();
    }

    void FollowFinger()
    {
        if (!Input::IsTouched())
            return;
        const Touch& touch = Input::Touches().front();
        mLastTouch = Clock::RealTime();
        if (touch.phase == TouchPhase::Began) {
            mPlace = touch.position;
            mTapped = WidgetAt(mPlace);
            mIsTap = true;
        } else if (!touch.isTap) {
            mIsTap = false;
        }
    }

    bool HasTappedChanged()
    {
        if (!mIsTap || WidgetAt(mPlace) == mTapped)
            return false;
        mIsTap = false;
        return true;
    }

    Ref<Object> mPage, mTapped;
    Vec2 mPlace;
    bool mIsTap = false;
    int mScene = 0;
    double mLastTouch = -kAnswerSeconds;
};

COMPONENT(PageTurns);

} // namespace Zelto
