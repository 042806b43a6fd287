#include "engine/input/hit_test.h"
#include "engine/input/input.h"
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
        const Ref<Object> page = ObjectOverWholeScreen();
        if (page != mPage)
            Input::Rest(kRestSeconds);
        mPage = page;
    }

    Ref<Object> mPage;
};

COMPONENT(PageTurns);

} // namespace Zelto
