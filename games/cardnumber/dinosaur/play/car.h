#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// The rescue car on top of the ice. It melts what was answered, and asks the next question when it is back.
class Car final : public Actor
{
public:
    static inline Ref<Car> Instance;

    // `atPeak` breaks the ice.
    /// Drives to the block at `x`, which has this scale.
    void EliminateOne(float x, float scale, Action atPeak) { Do(ShowEliminateOne(x, scale, std::move(atPeak))); }
    void EliminateSeveral(Action atPeak) { Do(ShowEliminateTwo(std::move(atPeak))); }
    void ResetCarPosition() { Do(ReturnAndAsk()); }

    /// Urges the child on.
    void ShowPlayAnimation();
    void Cheer();

private:
    void OnCreated() override;
    /// In place of what it was doing.
    void Do(Routine errand);
    Routine DriveTo(float x);
    Routine ReturnAndAsk();
    Routine ShowEliminateOne(float x, float scale, Action atPeak);
    Routine ShowEliminateTwo(Action atPeak);

    Ref<Puppet> skele, mLightCarSkele, mEliminateSkele;
    TaskHandle mErrand;
    bool mIsFirstPlayCarBreak = true;
};

} // namespace Zelto::CardNumber
