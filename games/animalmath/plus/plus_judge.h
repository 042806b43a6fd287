#pragma once

#include "games/animalmath/data/game_data_manager.h"
#include "games/animalmath/kit/math_cards.h"

namespace AnimalMath {

/// What the cards on the addition board say. Those that lie in none of its fields say
/// at most that they reach into one.
struct PlusReading
{
    struct Field
    {
        int cards = 0, value = 0;
        std::vector<int> numbers; ///< On its cards.
        bool isReached = false;   ///< A card lies only partly in it, and doesn't count.
    };
    /// Left, right, sum.
    Field& operator[](int field) { return field == 2 ? sum : addends[field]; }
    const Field& operator[](int field) const { return field == 2 ? sum : addends[field]; }

    std::array<Field, 2> addends;
    Field sum;
    bool hasWrongKind = false; ///< A card lies in a field that takes none of its kind.
};

PlusReading ReadPlusBoard(const MathCards& cards, PlusGameMode mode);

} // namespace AnimalMath
