#pragma once

#include <map>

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
};

} // namespace AnimalMath
