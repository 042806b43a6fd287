#pragma once

#include <optional>

#include "engine/gfx/bitmap.h"

namespace desk {

/// Decides which way up the app's screen is, from how the tablet is held and what the app has asked for.
class Display
{
public:
    /// The tablet, as it is held now. The screen takes this shape whatever was asked before.
    void Hold(engine::PixelSize size);
    void SetDpi(float dpi);
    /// A quarter turn of the tablet, which the screen follows if it may.
    void Turn();

    /// From now on the screen follows the tablet, whatever the app allowed at its start.
    void Follow();
    /// The screen stays as it is.
    void Lock() { mRule = Rule::Locked; }
    /// 0 and 2 are upright, 1 and 3 lying; -1 follows the tablet. Anything else fails.
    void LockAt(double orientation);

    /// Once a frame. Without the app's wish the screen goes dark after a while.
    void FollowWishToStayAwake();

private:
    enum class Rule
    {
        AsAppAllows,
        Following,
        Locked
    };

    void Shape(bool upright) const;

    Rule mRule = Rule::AsAppAllows;
    bool mIsHeldUpright = true, mStaysAwake = false;
};

} // namespace desk
