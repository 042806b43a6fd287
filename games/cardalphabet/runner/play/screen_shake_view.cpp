#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/kit/effects/screen_shake.h"

namespace Zelto::CardAlphabet {

/// Shakes the screen as the scene begins, or when it is told to. The runner's own scene asks for neither.
class ScreenShakeView final : public ScreenShake
{
public:
    bool isshakeCamera = false;
    FIELDS_AFTER(ScreenShake, isshakeCamera)

    void ShakeScreen(const EventArgument&) { Shake(); }

private:
    void OnStarted() override
    {
        if (isshakeCamera)
            Shake();
    }
};

COMPONENT(ScreenShakeView);

} // namespace Zelto::CardAlphabet
