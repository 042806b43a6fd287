#include "games/animalmath/kit/cards_on_board.h"

namespace AnimalMath {
namespace {

auto LiesInPlaceOf(const MathCard& card)
{
    return [place = Remembered(card)](const MathCard& other) {
        return Zelto::CardRows::Overlap(place, Remembered(other));
    };
}

} // namespace

void CardsOnBoard::Look(const MathCards& seen, Hand hand, bool isRight)
{
    const double now = Clock::GameTime(), since = mHiddenSince.value_or(now);
    const bool mayHide = !isRight && hand != Hand::HasMoved && now <= since + kLongestHidden;
    const MathCards hidden = mayHide ? Missing(seen) : MathCards();
    mHiddenSince = hidden.empty() ? std::nullopt : std::optional(since);
    mCards = seen;
    mCards.insert(mCards.end(), hidden.begin(), hidden.end());
}

/// Neither exchanged nor pushed.
MathCards CardsOnBoard::Missing(const MathCards& seen) const
{
    MathCards come = seen, missing;
    std::erase_if(come, [&](const MathCard& card) { return std::ranges::any_of(mCards, LiesInPlaceOf(card)); });
    for (const MathCard& card : mCards) {
        if (std::ranges::any_of(seen, LiesInPlaceOf(card)))
            continue;
        const auto pushed = std::ranges::find(come, card.type, &MathCard::type);
        if (pushed == come.end())
            missing.push_back(card);
        else
            come.erase(pushed);
    }
    return missing;
}

} // namespace AnimalMath
