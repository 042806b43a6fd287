#pragma once

#include "engine/motion/tween.h"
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
    void Pause() const;
    void Resume() const;
    float SecondsLeft() const;
    int GetStarCount() const { return mStarCount; }

private:
    int mStarCount = 3;
    float mSeconds = 0; ///< In all.
    Tween mFill, mJourney;
};

} // namespace Zelto::TOLV
