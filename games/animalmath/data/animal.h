#pragma once

#include <map>

#include "games/animalmath/data/commons.h"

namespace AnimalMath {

/// The badges that the animals of one area wear, by slot.
class Animal
{
public:
    enum class AnimalState
    {
        None,
        Hungry,
        Play,
        Sleep
    };

    /// Leaves a slot alone that has a state already.
    void AddAnimalState(int levelId, AnimalState state) { animalStateLists.emplace(levelId, state); }
    void SetAnimalState(int levelId, AnimalState state) { animalStateLists[levelId] = state; }
    AnimalState GetAnimalState(int levelId) const
    {
        return animalStateLists.contains(levelId) ? animalStateLists.at(levelId) : AnimalState::None;
    }

private:
    std::map<int, AnimalState> animalStateLists;

public:
    // Nothing calls what follows.
    static bool IsHungry(int levelId) { return Commons::isHungerState(levelId); }
};

} // namespace AnimalMath
