#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto::TOLV {

/// A countdown: a head travels along a bar and puts out the three stars that it passes.
class StarProgressBar final : public Component
{
public:
    /// The shares of the time at which a star is lost.
    static constexpr float PERCENT1 = 0.3f, PERCENT2 = 0.6f, PERCENT3 = 0.8f;

    void StartProgress(float countdownSeconds, Action done);
    int GetStarCount() const { return mStarCount; }

private:
    int mStarCount = 3;
};

} // namespace Zelto::TOLV
