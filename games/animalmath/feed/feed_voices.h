#pragma once

#include "games/animalmath/feed/feed_judge.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// Puts the keeper's sentences together from single words.
struct FeedVoices : ZooWords
{
    /// "The bear is hungry and would like three bananas."
    static Routine PlayRequest(std::string animalName, Order order, bool withCounts = true);
    /// "One peanut and two cherries."
    static Routine PlayFoodVoice(Order order, bool withCounts = true);
    static Name VoiceOf(ErrorReason reason);
};

} // namespace AnimalMath
