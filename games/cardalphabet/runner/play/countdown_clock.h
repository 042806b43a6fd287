#pragma once

#include "engine/ui/text.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {

/// The time that a word has.
class CountdownClock final : public Component, private RunnerWords
{
public:
    void Begin(float comesAfter = 0);
    void PutAway();
    /// Also while it is still to come.
    bool IsRunning() const { return mRun.IsRunning(); }
    float SecondsLeft() const { return mSecondsLeft; }

private:
    void OnBuilt() override;
    Routine Run(float comesAfter);
    Routine CountDownTo(float seconds);

    Ref<Object> mFace;
    Ref<Text> mNumber;
    Tween mShake;
    float mSecondsLeft = 0;
    TaskHandle mRun;
};

} // namespace Zelto::CardAlphabet
