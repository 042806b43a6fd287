#pragma once

#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// The big plate, which shows the foods that the cards on the board stand for.
class ThingsPlate final : public Component, private ZooWords
{
public:
    void ClearThingsPlate();
    /// One after the other, onto an empty plate.
    Routine Lay(std::vector<int> foods);
    /// In one row, in place of what lies there.
    void LayAtOnce(const std::vector<int>& foods);

    const std::vector<int>& Foods() const { return mFoods; }
    const std::vector<Ref<Object>>& Pieces() const { return plateAllFoods; }
    /// Plays the animation whose name is the prefix and its food's key, on each piece that is marked.
    void Animate(const std::vector<bool>& marks, Name prefix) const;

private:
    void AddPiece(int food, Prop row);

    std::vector<int> mFoods;
    std::vector<Ref<Object>> plateAllFoods;
};

} // namespace AnimalMath
