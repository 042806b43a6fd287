#pragma once

#include "games/animalmath/kit/zoo_words.h"
#include "games/kit/pause/patience.h"

namespace AnimalMath {

/// The loudspeaker on a guide's panel, which says the panel's sentence again when it is tapped, or after a long
/// silence. What it says is chosen as it is about to be said, and cut if the table turns out to have been different.
class SpeakerButton final : public Component, private ZooWords
{
public:
    std::string voice;
    float seconds = 0; ///< For how long it moves.
    FIELDS(voice, seconds)

    /// For a panel that asks for cards: what to say of those that lie there, be it `voice`, or nothing.
    std::function<std::string()> sentenceForTable;

    /// For a panel that has come: says what there is to say, unless an answer was quicker with the same words.
    void Begin();
    /// For a child who has laid something else: speaks of the table as soon as nobody else speaks, but says nothing
    /// that the child has only just heard.
    void Answer() { mIsAnswerDue = bool(sentenceForTable); }
    /// Only moves.
    void Talk();
    /// `voice` has been said to its end since the panel came, or since it was last due again.
    bool HasAsked() const { return mHasAsked; }

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnHidden() override;

    /// Cuts the voice that is speaking, unless there is nothing to say.
    void Say();
    /// From the start, so with `voice` if the table allows that.
    void Repeat();
    bool IsAnswerDue() const;
    std::string Sentence() const { return sentenceForTable ? sentenceForTable() : voice; }

    std::string mSaid;
    double mSaidAt = 0;
    bool mHasAsked = false;
    bool mIsAnswerDue = false;
    TaskHandle mFirstLook; ///< At the table of which it speaks.
    TaskHandle mRepeat, mRest;
    Patience mPatience;
};

} // namespace AnimalMath
