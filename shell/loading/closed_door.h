#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// The scene that opens in place of one that isn't built, or is broken. It leads back to where the child came from.
class ClosedDoor final : public Behaviour
{
public:
    /// Called once at start-up, so that the door knows the way back.
    static void FollowLandmarks();

private:
    void OnStarted() override;
    void OnClickBack();
};

} // namespace Zelto
