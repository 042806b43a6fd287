#pragma once

#include "engine/widgets/button.h"
#include "games/cardalphabet/runner/play/word_text.h"

namespace Zelto::CardAlphabet {

/// The board with the word and its picture. Says the word to the child, and shows which of the laid letters are right.
class WordBoard final : public Component, private RunnerWords
{
public:
    /// What a presentation ends with.
    static constexpr char kYourTurn[] = "word_4";

    /// Shows the board without a size, for it to grow.
    void Write(const Word& word);
    void OnReplay(const Action& replay);

    /// Says the word and its letter, and spells it. Then its buttons offer to say it again.
    TaskHandle Present();
    /// To be awaited.
    Seconds SayWord();

    /// Colours the letters.
    void Mark(const LaidWord& laid);
    /// Says which letter should stand at this place.
    void PointOut(int place);
    bool IsPointingOut() const { return mPointing.IsRunning(); }
    Tween Celebrate();

    /// The word is being presented, or a letter pointed out.
    bool IsTalking() const { return mPresentation.IsRunning() || mPointing.IsRunning(); }
    void StopTalking();
    void SetReplayable(bool isReplayable);

private:
    using Ink = WordText::Ink;

    void OnBuilt() override;
    void OnCreated() override;
    void PlaceLetterPuppet();
    Routine SayAll();
    Routine SayLetterAt(int place);
    void SwellLetters(int first, int count, float secondsEach, int times = 1);
    Tween ResizeLetter(int place, float from, float to, float seconds);
    void StopSwelling();
    char Letter() const { return mWord.text[mWord.missingLetterIndex]; }

    Word mWord;
    WordText mText;
    Ref<Image> mPicture;
    Ref<Puppet> mWordPuppet, mLetterPuppet, mBurst;
    Ref<Object> mBadge;
    std::array<Ref<Button>, 2> mSoundButtons;
    Tween mSwelling;
    TaskHandle mPresentation, mPointing;
};

} // namespace Zelto::CardAlphabet
