#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// The rescue car on top of the ice. It melts what was answered, and asks the next question when it is back.
class Car final : public Actor
{
public:
    static inline Ref<Car> Instance;

    enum class State
    {
        None,
        Enter, ///< Rolls in to the target.
        Idle,
        EliminateOne, ///< Drives to one block, and melts it with its beam.
        EliminateTwo, ///< Melts several from where it stands.
        EliminateThree
    };

    /// Of `targetPos` only x counts; `scale` is the block's. `action` runs at the effect's peak, and breaks the ice.
    void SetState(State state, Vec2 targetPos, float scale, Action action);
    void ResetCarPosition() { Do(ReturnAndAsk()); }

    /// Urges the child on.
    void ShowPlayAnimation();
    /// Cheers.
    void ShowPlay2Animation();

private:
    void OnCreated() override;
    /// In place of what it was doing.
    void Do(Routine errand);
    Routine DriveTo(float x);
    Routine ReturnAndAsk();
    Routine ShowEnter(float x, Action then);
    Routine ShowEliminateOne(float x, float scale, Action atPeak);
    Routine ShowEliminateTwo(Action atPeak);

    Ref<Puppet> skele, mLightCarSkele, mEliminateSkele;
    TaskHandle mErrand;
    bool mIsFirstPlayCarBreak = true;
};

} // namespace Zelto::CardNumber
