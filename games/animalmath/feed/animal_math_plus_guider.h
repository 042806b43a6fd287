#pragma once

#include "games/animalmath/feed/animal_math_plus_guide_no_cardboard.h"
#include "games/animalmath/kit/math_cards.h"

namespace AnimalMath {

/// The first three steps of the addition machine's guide, in the feeding scene: it waits for the board, shows the
/// animal's recipe and leads to the machine, where MachineGuide goes on. It removes itself where no such guide is due.
class AnimalMathPlusGuider final : public Component, private ZooWords
{
public:
    static inline Ref<AnimalMathPlusGuider> instance;

    /// Of a reading that has failed.
    void OnBoardTrouble(BoardTrouble trouble);

private:
    void OnCreated() override;
    Routine Look(float seconds);
    Routine FindBoard();
    Routine SetGuideFoodTips();

    Ref<AnimalMathPlusGuideNoCardboard> mRequest;
    bool checkCardboard = true; ///< It has not been seen.
    BoardTrouble mTrouble = BoardTrouble::None;
};

} // namespace AnimalMath
