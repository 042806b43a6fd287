#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Lets its object float up and down around the place where it stands in its first frame.
class FloatingAnimation final : public Component
{
public:
    /// Radians a frame, so the pace follows the frame rate.
    static constexpr float INCREASE = 0.03f;

private:
    void OnStarted() override;
    void OnFrame() override;

    Vec3 mRestPosition;
    double mPhase = 0;
};

} // namespace Zelto
