#pragma once

#include "games/animalmath/kit/zoo_words.h"
#include "games/kit/pause/patience.h"

namespace AnimalMath {

/// The loudspeaker on a guide's panel, which says the panel's sentence again when it is tapped, or after a long
/// silence.
class SpeakerButton final : public Component, private ZooWords
{
public:
    std::string voice;
    float seconds = 0; ///< For how long it moves.
    FIELDS(voice, seconds)

    /// Does nothing while any voice speaks.
    void Press();
    /// The same, unless the child has only just heard it.
    void Remind();
    /// Said in place of its own sentence for as long as the table calls for it; empty if it doesn't.
    std::string correction;
    /// Cuts the voice that is speaking.
    void Say();
    /// Only moves.
    void Talk();

private:
    void OnCreated() override;
    void OnFrame() override;

    const std::string& Sentence() const { return correction.empty() ? voice : correction; }

    std::string mSaid;
    double mSaidAt = 0;
    TaskHandle mRest;
    Patience mPatience;
};

} // namespace AnimalMath
