#pragma once

#include "games/animalmath/kit/math_cards.h"

namespace AnimalMath {

/// All cards on a board, also those that a look doesn't find. Of one that lay there before, the first row that fits
/// tells what has become of it:
///
/// | the look                                        | the card it doesn't find   |
/// |-------------------------------------------------|----------------------------|
/// | finds what is right as it is                    | was taken away             |
/// | finds another card in its place                 | was exchanged              |
/// | finds one of its kind where no card lay         | was pushed there           |
/// | misses some, as every look has for 3.5 s        | was taken away             |
/// | comes while a hand is moving                    | lies there, under the hand |
/// | comes after a hand has moved                    | was taken away             |
/// | comes when nothing has moved                    | lies there, overlooked     |
class CardsOnBoard
{
public:
    /// In seconds. An arm hides nothing for longer.
    static constexpr double kLongestHidden = 3.5;

    /// Since the look before.
    enum class Hand
    {
        Still,
        Moving,
        HasMoved ///< It rests by now.
    };

    void Look(const MathCards& seen, Hand hand, bool isRight);
    void Clear() { *this = {}; }

    const MathCards& All() const { return mCards; }
    /// The last look hasn't found them all.
    bool AreSomeHidden() const { return mHiddenSince.has_value(); }

private:
    MathCards Missing(const MathCards& seen) const;

    MathCards mCards;
    std::optional<double> mHiddenSince;
};

} // namespace AnimalMath
