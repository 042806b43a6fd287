#pragma once

#include "engine/particles/particles.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// The animal that is being fed, in its box: how it looks, grows, and dozes off when nothing happens.
class FeedingAnimal final : public Component, private ZooWords
{
public:
    Ref<Particles> growUpParticles;
    FIELDS(growUpParticles)

    /// The animal of the visit, as it is after so many meals.
    void Enter(int meals);
    /// Where food flies to, in the world.
    Vec3 Mouth() const { return mFigure->Get("TargetTrans")->WorldPosition(); }

    /// Plays it once, and idles after so many seconds.
    void SetAnimalAnimation(Name animation, float seconds);
    /// Its greeting, when a question is ready.
    void StartPlayAni();

    /// Shows what a right answer does.
    Routine Grow();
    bool HasJustGrownUp() const { return _growthCount == mGrowth.growth; }

    void StartCheckSleepState() { _sleepTimes = 0; }
    /// Wakes it.
    void EndCheckSleepState();
    /// For each frame in which it may fall asleep.
    void CheckIsSleepState();
    void ResumeSnoring() const;

private:
    Commons::AnimalBox Box(bool isChild) const;
    float CurrentScale() const;
    void ShowCurrentAnimal();
    Routine TurnAdult();

    Growth mGrowth;
    int _growthCount = 0, mGrowthCountAtEntry = 0;
    Ref<Puppet> mFigure;
    TaskHandle mReturnToIdle;
    std::optional<float> _sleepTimes; ///< None while the timer stands.
    bool mIsAsleep = false;

public:
    // Nothing calls what follows.
    /// The same after a while of idling, unless it sleeps.
    Routine StartLoopIdleAndPlayAni();
};

} // namespace AnimalMath
