#pragma once

#include "games/cardalphabet/runner/play/card_panel.h"
#include "games/cardalphabet/runner/play/countdown_clock.h"
#include "games/cardalphabet/runner/play/word_board.h"

namespace Zelto::CardAlphabet {

/// Owns the level and its words: sends for each road, asks the word when its monster has come, and replies to the cards
/// that are laid.
class AlphabetGameView final : public Component, private RunnerWords
{
public:
    /// The word may be laid.
    bool IsWordOpen() const { return mClock->IsRunning(); }
    /// An answer is being talked through.
    bool IsJudging() const { return mReply.IsRunning(); }
    bool IsAsking() const { return IsWordOpen() && !IsJudging(); }
    const std::string& WordName() const { return wordName; }

    /// Presents the word again, unless anything else is being said.
    void SoundBtnClick();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

    void RefreshQuestion(const EventArgument&);
    void OnGetQuestion(const EventArgument&);

    Routine AskWord();
    Routine HelpUntilTimeIsUp();
    void OnAnswer(const EventArgument&);
    Routine Reply(LaidWord laid);
    Routine Correct();
    void CloseWord();
    Routine Praise();
    Routine TellWord();
    Routine EndAnswer(bool isRight);

    Routine ShowGuide();
    Routine GiveHint();
    Routine SpellHint();
    Routine AskAgain();
    Routine TakeHelpAway();

    bool IsTalking() const { return mReply.IsRunning() || mHint.IsRunning() || mBoard->IsTalking(); }
    bool IsNothingLeft() const;
    void ShowWhatIsLeft();
    void Pause();
    char LevelLetter() const { return word.text[word.missingLetterIndex]; }

    CardPanel mCards;
    Ref<WordBoard> mBoard;
    Ref<CountdownClock> mClock;

    Word word;
    std::string wordName;      ///< In small letters.
    std::string lastAnswerStr; ///< The letter that was last named at each place.
    std::string mNamedLetter;  ///< The clip that last named a letter. A pause would repeat it.

    // They run beside AskWord, and end with it.
    TaskHandle mReply;      ///< To what was laid last.
    TaskHandle mCorrection; ///< Still awaits a resting hand.
    TaskHandle mGuide, mHint;
};

} // namespace Zelto::CardAlphabet
