#include "engine/input/hit_test.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "foundation/prelude.h"

namespace Zelto {
namespace {

/// Longer than the gap of a double tap, and about what it takes to see what has come.
constexpr double kRestSeconds = 0.5;

} // namespace

/// Whenever a page, a dialog or a curtain comes or goes, the screen takes no touch for a moment: a second quick tap
/// was meant for what lay there before. It stands on the app object and so sees to every page, also of the games.
class PageTurns final : public Component
{
    void OnFrame() override
    {
        const double now = Clock::RealTime();
        if (!Input::Touches().empty())
            mLastTouch = now;
        const bool isNewScene = std::exchange(mScene, Scene::LoadCount()) != Scene::LoadCount();
        const Ref<Object> page = ObjectOverWholeScreen();
        // A scene that nobody has just tapped for came behind a curtain, or was waited for.
        if (isNewScene ? now - mLastTouch < kRestSeconds : page != mPage)
            Input::Rest(kRestSeconds);
        mPage = page;
    }

    Ref<Object> mPage;
    int mScene = 0;
    double mLastTouch = -kRestSeconds;
};

COMPONENT(PageTurns);

} // namespace Zelto
