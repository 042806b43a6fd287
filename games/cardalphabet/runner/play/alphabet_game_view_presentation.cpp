// How a word is said and spelled to the child, and the letters that swell meanwhile.

#include "engine/time/clock.h"
#include "games/cardalphabet/runner/play/alphabet_game_view.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kLetterNameSeconds = 0.836f, kLetterSoundSeconds = 2.116f;
constexpr float kLetterPuppetScale = 0.4f, kLetterPuppetSwollen = 0.48f;
constexpr float kWordSwollen = 1.2f;
constexpr float kWrongLetterSwellSeconds = 2.088f / 2;
constexpr float kGuideHeadStart = 5.5f;

/// "word_7" speaks of the first letter.
constexpr int kFirstPlaceVoice = 7;

/// What a letter grows by in this frame, if it is to swell and shrink again in that time.
float PulseStep(float seconds)
{
    return Clock::FrameTime() * 2 * (WordText::kSwollenSize - WordText::kRestSize) / seconds;
}

} // namespace

void AlphabetGameView::SoundBtnClick()
{
    if (mDiffReplay.IsRunning() && mAreLettersNamed) {
        mDiffReplay.Stop();
        EndCheck();
    }
    if (!IsHelping() && !mIsWrongLetterPulsing && !std::exchange(isSoundPlaying, true))
        mPresentation = Start(Present());
}

// clang-format off
Routine AlphabetGameView::Present()
{
    const char letter = LevelLetter();
    const int place = word.missingLetterIndex;
    const float secondsPerLetter = word.audioSpellTime / float(Length());
    const auto swellPuppet = [this](float seconds, int times) {
        Swell(skeleFirstChar, kLetterPuppetSwollen, kLetterPuppetScale, seconds, times);
    };

    if (Data().HasWordPuppets() && skeleWord->Has(wordName))
        Plays(skeleWord, wordName, Looping);
    StartLetterPulse(place, kLetterNameSeconds, true);  swellPuppet(kLetterNameSeconds, 1);
        Plays(skeleFirstChar, Speak(letter), Looping);  Voice(NameOf(letter));      co_await Seconds(kLetterNameSeconds);
    mLetterPulse.reset();                                                           co_await SayWord();
    StartLetterPulse(place, kLetterSoundSeconds / 2, false);
        swellPuppet(kLetterSoundSeconds, 2);                                        co_await Voice(SoundOf(letter));
    mLetterPulse.reset();                                                           co_await SayWord();
    StartLetterPulse(0, secondsPerLetter, true);  swellPuppet(secondsPerLetter, 1);
        Voice(word.audioSpellName);                                                 co_await Seconds(word.audioSpellTime);
    mLetterPulse.reset();  wordStr.Write(word.text);
        wordStr.Set(place, skeleFirstChar->IsActive() ? Ink::Unseen : Ink::Grey);   co_await SayWord();

    isSoundPlaying = false;
    if (Data().HasWordPuppets())
        Plays(skeleWord, wordName + "_idle", Looping);
    Plays(skeleFirstChar, Idle(letter), Looping);                                   co_await Voice("word_4");

    wordStr.Write(word.text);
    skeleFirstChar->Clear();
    Hide(skeleFirstChar);
    SetReplayable(true);
    if (!std::exchange(startAnswerAni, true))
        OpenAnswer();
}
// clang-format on

/// To be awaited.
Seconds AlphabetGameView::SayWord()
{
    Swell(wordStr.object(), kWordSwollen, 1, word.audioTime);
    Voice(word.audioName);
    return Seconds(word.audioTime);
}

void AlphabetGameView::SetReplayable(bool isReplayable)
{
    soundBtn->clickable = soundWordBtn->clickable = isReplayable;
}

void AlphabetGameView::OpenAnswer()
{
    mIsWordOpen = true;
    if (std::exchange(Save().isPlayGuideTips, true)) {
        Show(identifyPanel);
        Send(CMD_OPEN_CARD_SERVICE);
        ShowCountdownPanel();
    } else {
        mGuide = Start(ShowTipsPanel());
        Send(CMD_OPEN_CARD_SERVICE);
        mClockComing = After(kGuideHeadStart, {this, &AlphabetGameView::ShowCountdownPanel});
    }
}

void AlphabetGameView::StartLetterPulse(int index, float secondsPerSwell, bool walksOn)
{
    mLetterPulse = LetterPulse{index, secondsPerSwell, walksOn};
    fontSize = WordText::kRestSize;
    off = PulseStep(secondsPerSwell);
}

void AlphabetGameView::PlaySpellWord()
{
    if (!mLetterPulse || mLetterPulse->spellIndex >= Length())
        return;
    LetterPulse& pulse = *mLetterPulse;
    if (pulse.spellIndex != word.missingLetterIndex || !skeleFirstChar->IsActive())
        wordStr.Set(pulse.spellIndex, Ink::Grey, fontSize);

    if (fontSize < WordText::kRestSize) {
        off = PulseStep(pulse.spellTime);
        pulse.spellIndex += pulse.walksOn;
    } else if (fontSize > WordText::kSwollenSize) {
        off = -PulseStep(pulse.spellTime);
    }
    fontSize = std::clamp(fontSize, WordText::kRestSize, WordText::kSwollenSize) + off;
}

/// The letter swells while its place is named, and shrinks as it is said.
void AlphabetGameView::PointOutWrongLetter()
{
    mIsWrongLetterPulsing = true;
    fontSize = WordText::kRestSize;
    off = PulseStep(kWrongLetterSwellSeconds);
    const auto sayLetter = [this, letter = word.text[firstWrongIndex], step = off] {
        if (!mIsWrongLetterPulsing) // It was cut.
            return;
        Voice(mNamedLetter = NameOf(letter));
        off = -step;
    };
    Voice(fmt::format("word_{}", kFirstPlaceVoice + firstWrongIndex), {this, sayLetter});
}

void AlphabetGameView::PlayChar()
{
    if (!mIsWrongLetterPulsing)
        return;
    wordStr.Set(firstWrongIndex, Ink::Wrong, fontSize);
    if (fontSize < WordText::kRestSize) {
        mIsWrongLetterPulsing = false;
        firstWrongIndex = -1;
    }
    fontSize = std::clamp(fontSize, WordText::kRestSize, WordText::kSwollenSize) + off;
}

} // namespace Zelto::CardAlphabet
