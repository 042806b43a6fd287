#pragma once

#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// Shows a food card and a number card moving together, with a blank one for whichever is not on the board yet.
class TwoCardPrompt final : public Component, private ZooWords
{
public:
    using Pair = std::pair<std::optional<int>, std::optional<int>>;

    /// Does nothing if that is being shown already.
    void ShowPlayTwoTips(std::optional<int> food, std::optional<int> number, bool speaks);
    void DisShowPlayTwoTips();

private:
    Routine Play(std::string voice);
    void Retract();
    void Halt();

    std::optional<Pair> mShown;
};

} // namespace AnimalMath
