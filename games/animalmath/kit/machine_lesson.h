#pragma once

#include "games/animalmath/kit/order.h"
#include "games/animalmath/kit/speaker_button.h"

namespace AnimalMath {

/// What differs between the two guides of the addition machine: the grassland's with counting cards, and the desert's
/// with number cards.
struct MachineLesson
{
    struct Line
    {
        const char* text; ///< With "{}" for the animal's name. The voice says "it".
        const char* voice;
        float seconds;

        /// Gives a tip its text and its voice, and returns its speaker.
        Ref<SpeakerButton> WriteOn(Ref<Object> tip) const;
    };

    Order order;
    bool hasNumberCards;
    Line recipe, silhouettes, left, right, feed;

    static const MachineLesson& OfVisit();
};

} // namespace AnimalMath
