#pragma once

#include "engine/widgets/button.h"
#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/cardalphabet/runner/play/word_text.h"
#include "games/kit/pause/patience.h"

namespace Zelto::CardAlphabet {

/// Owns the level and its words: sends for each road, asks the word when its monster has come, and judges the cards.
class AlphabetGameView final : public Component, private RunnerWords
{
public:
    /// The cards are being read.
    bool IsWordOpen() const { return mIsWordOpen; }
    /// An answer is being talked through.
    bool IsJudging() const { return mAnswer.IsRunning() || mDiffReplay.IsRunning(); }
    bool IsAsking() const { return IsWordOpen() && !IsJudging(); }
    const std::string& WordName() const { return wordName; }

    /// Presents the word, unless that is going on.
    void SoundBtnClick();

private:
    using Ink = WordText::Ink;

    // The level and the answer: alphabet_game_view.cpp.
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

    void FindParts();
    void RefreshQuestion(const EventArgument&);
    void LoadRoad(int roadId);
    void OnGetQuestion(const EventArgument&);
    Routine StartAnswer();
    void PlaceLetterPuppet();
    void OnAnswer(const EventArgument& argument);
    Routine ShowAnswer(std::string text);
    void PlaceInSlot(int slot, std::string_view letters);
    void CheckAnswer(const std::string& s);
    Routine PlayDiffList();
    bool HasGivenUp() const;
    void ForgetAnswer();
    void EndCheck();
    void Correct();
    void Pause();
    void CloseWord();
    void EndAnswer(bool isRight);
    Routine Praise();
    Routine AnswerOvertime();
    Routine SpellOvertime();
    Routine CloseQuestionPanel(bool isRight);

    // The word's presentation: alphabet_game_view_presentation.cpp.
    Routine Present();
    Seconds SayWord();
    void StartLetterPulse(int index, float secondsPerSwell, bool walksOn);
    void SetReplayable(bool isReplayable);
    void OpenAnswer();
    void PlaySpellWord();
    void PointOutWrongLetter();
    void PlayChar();

    /// The hint is speaking, or the laid letters are being said. Nothing else may break in on that.
    bool IsHelping() const { return curShowOvertime.IsRunning() || mAnswer.IsRunning() || mDiffReplay.IsRunning(); }

    // Countdown, guide and hint: alphabet_game_view_help.cpp.
    void ShowCountdownPanel();
    void HideCountdownPanel();
    Routine BringInClock();
    void UpdateCountdownData();
    void ShowCountdownWarnTips();
    Routine ShowTipsPanel();
    Routine HideTipsPanel();
    Routine ShowOvertimeUI();
    Routine SpellHint();
    void AskAgain();
    void ShowOvertimeData();
    Routine HideOvertimeUI(bool stopsVoice);
    void LoopCards(const std::vector<Ref<Image>>& hands, float pause);
    Ref<Object> HintItem(int index) const { return overtimeUITrans->Find(fmt::format("Item{}", index)); }

    void ShowLetter(const Ref<Image>& image, char letter) const;
    char LevelLetter() const { return word.text[word.missingLetterIndex]; }
    int Length() const { return int(wordName.size()); }

    Ref<Object> identifyPanel, identifyBgTrans, overtimeUITrans;
    std::vector<Ref<Object>> answerTrans;
    Ref<Object> checkPanel, sucessImg;
    WordText wordStr;
    Ref<Image> wordImg;
    Ref<Puppet> skeleFirstChar, skeleWord, skeleQz;
    Ref<Button> soundBtn, soundWordBtn;
    Ref<Object> countdownPanel, clockTrans;
    Ref<Text> countdownText;
    Ref<Object> tipsPanel, tipsUIRectTrans;
    SpriteSheet texSpell;

    Word word;
    std::string wordName; ///< In small letters.
    bool mIsWordOpen = false;

    std::string lastAnswerStr;
    std::string mNamedLetter;  ///< The clip that last named a letter. A pause would repeat it.
    std::vector<int> diffList; ///< The places that the last answer has changed.
    bool allRight = false;
    int firstWrongIndex = -1;
    bool mAreLettersNamed = false; ///< The correction may still wait for a moving hand.
    TaskHandle mAnswer, mDiffReplay, mOvertime, mLastLook;

    bool isSoundPlaying = false;
    bool startAnswerAni = false; ///< The word has been presented once.
    TaskHandle mPresentation;
    struct LetterPulse
    {
        int spellIndex = 0;
        float spellTime = 0;  ///< Of one swelling and shrinking.
        bool walksOn = false; ///< To the next letter after each.
    };
    std::optional<LetterPulse> mLetterPulse;
    bool mIsWrongLetterPulsing = false;
    float fontSize = WordText::kRestSize, off = 0; ///< Of both pulses; `off` is added in each frame.

    bool isStartCountdown = false, isShowWarnTips = false, isShowOvertimeUI = false;
    float tempCountdownNumber = 0;
    float overtimeNumber = 0; ///< Seconds since the last check.
    Patience mPatience;
    TaskHandle mClockComing, mGuide, curShowOvertime;
    Tween mClockShake;
    Tween sequence; ///< The cards that the guide or the hint lays again and again.
};

} // namespace Zelto::CardAlphabet
