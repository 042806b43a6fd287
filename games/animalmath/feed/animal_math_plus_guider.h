#pragma once

#include "games/animalmath/feed/animal_math_plus_guide_no_cardboard.h"

namespace AnimalMath {

/// The first three steps of the addition machine's guide, in the feeding scene: it waits for the board, shows the
/// animal's recipe and leads to the machine, where MachineGuide goes on. It removes itself where no such guide is due.
class AnimalMathPlusGuider final : public Component, private ZooWords
{
public:
    static inline Ref<AnimalMathPlusGuider> instance;

    bool IsWaitingForBoard() const { return checkCardboard; }

private:
    void OnCreated() override;
    void Look();
    /// Ends once the board has been seen, or missed. A hand over the table delays that.
    Routine Answer();
    /// Whether the board has still not been seen.
    bool StopLooking();
    Routine FindBoard();
    Routine SetGuideFoodTips();

    Ref<AnimalMathPlusGuideNoCardboard> mRequest;
    bool checkCardboard = false, mHasMissedBoard = false;
};

} // namespace AnimalMath
