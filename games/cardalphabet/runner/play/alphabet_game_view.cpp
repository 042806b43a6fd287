#include "games/cardalphabet/runner/play/alphabet_game_view.h"

#include "engine/base/names.h"
#include "games/kit/pause/patience.h"
#include "shell/kit/click_action.h"

namespace Zelto::CardAlphabet {
namespace {

// From the monster's arrival to the question. The level's first monster introduces itself meanwhile.
constexpr float kBeforeFirstWord = 9.352f, kBeforeLaterWords = 0.5f;
constexpr float kPanelSeconds = 0.5f;
constexpr float kSecondsPerNewLetter = 1;

constexpr float kClockComesAfterGuide = 5.5f;
constexpr char kGuideVoice[] = "word_5";
constexpr float kHintAfter = 15, kHintOpeningSeconds = 4.68f;
constexpr float kLeastForHint = 10; ///< Until its hands have laid the first cards.

} // namespace

COMPONENT(AlphabetGameView);

void AlphabetGameView::OnCreated()
{
    Music("word_bgm01");
    mCards = CardPanel(*Get("Game"));
    mBoard = Get<WordBoard>("Game/CheckPanel");
    mClock = Get<CountdownClock>("Game/CountdownPanel");
    mBoard->OnReplay({this, &AlphabetGameView::SoundBtnClick});
    ClickAction::Bind(Get<Button>("Menu/NaviBack"), {this, &AlphabetGameView::Pause});

    Log::I("widthIdentifyPanel:{}", Get("Game/IdentifyPanel/bg")->Size().x);
    Data().gameState = GAME_INIT;
    Data().curLevel = Common::GetData(Data().mCurrentLevelId, *Data().GetPagePayload()).value();
    Data().questionNum = 0;
}

void AlphabetGameView::OnStarted()
{
    Listen(CMD_START_QUESTION, {this, &AlphabetGameView::RefreshQuestion});
    Listen(CMD_GET_QUESTION, {this, &AlphabetGameView::OnGetQuestion});
    Listen(CMD_ONCARD, {this, &AlphabetGameView::OnAnswer});
    Listen(CMD_END_ANSWER, {this, [this](const EventArgument& right) { Start(EndAnswer(ArgumentAs<bool>(right))); }});
    Listen(CMD_COUNDDOWN_START, {this, [this](const EventArgument&) { mClock->Begin(); }});
    Listen(CMD_COUNTDOWN_END, {this, [this](const EventArgument&) { mClock->PutAway(); }});
}

void AlphabetGameView::OnDestroyed()
{
    KillAllTweens();
    StopSounds();
}

void AlphabetGameView::RefreshQuestion(const EventArgument&)
{
    if (Data().questionNum == std::ssize(Data().curLevel.questions)) {
        Data().gameState = GAME_OVER;
        return Send(CMD_END_OPEN_BOX);
    }
    const int roadId = Data().CurrentQuestion().roadId;
    Log::I("roadId:{}", roadId);
    Data().gameState = GAME_QUESTION;
    Send(CMD_REFRESH_ROAD, At(Data().roadMonster, roadId - 1));
}

void AlphabetGameView::OnGetQuestion(const EventArgument&)
{
    Log::I("OnGetQuestion");
    word = Data().CurrentQuestion().word;
    wordName = LowerCase(word.text);
    Data().cardNumLimit = int(word.text.size());
    Start(AskWord());
}

/// A word's turn: it is presented, and can then be laid until its time is up. Meanwhile Reply answers whatever is laid,
/// and what is left after cards were taken away, unless that is wrong. The right word ends this at once.
Routine AlphabetGameView::AskWord()
{
    co_await Seconds(Data().questionNum == 0 ? kBeforeFirstWord : kBeforeLaterWords);
    Log::I("StartAnswer");
    Send(CND_CLEAR_CARDPRE); // Cards that lie there already may help this word, but are never wrong.
    lastAnswerStr.clear();
    const bool needsGuide = !Save().isPlayGuideTips;
    if (!needsGuide)
        mCards.ShowEmpty();
    Log::I("firstCharStr:{}", LevelLetter());
    mBoard->Write(word);
    co_await TweenScale(mBoard->object(), 1, kPanelSeconds);
    co_await mBoard->Present();

    Send(CMD_OPEN_CARD_SERVICE); // What has been laid meanwhile is answered now.
    Save().isPlayGuideTips = true;
    if (needsGuide)
        mGuide = Start(ShowGuide());
    mClock->Begin(needsGuide ? kClockComesAfterGuide : 0);
    co_await HelpUntilTimeIsUp();

    CloseWord();
    Start(CardService::AfterLook([] { Send(CMD_CLOSE_CARD_SERVICE); })); // What was laid in time may still be right.
    Start(TellWord());
}

/// Who lays nothing new for a while gets a hint, and is then told again and again what to do.
Routine AlphabetGameView::HelpUntilTimeIsUp()
{
    float hintAt = mClock->SecondsLeft() - kHintAfter; // It counts down.
    for (Patience patience; mClock->IsRunning(); co_await Seconds(0)) {
        ShowWhatIsLeft();
        const float now = mClock->SecondsLeft();
        if (IsJudging() || Data().HasTooManyLetters())
            hintAt = now - kHintAfter;
        const bool canHelp = !IsTalking() && now > kLeastForHint;
        if (canHelp && now <= hintAt && !mCards.HasHands())
            mHint = Start(GiveHint());
        else if (patience.IsOver(canHelp))
            mHint = Start(AskAgain());
    }
}

void AlphabetGameView::OnAnswer(const EventArgument&)
{
    const LaidWord& laid = Data().laid;
    if (laid.verdict == LaidWord::Verdict::Right) { // It counts whatever becomes of its cards, or of the time.
        CloseWord();
        Send(CMD_CLOSE_CARD_SERVICE);
    } else if (!IsWordOpen()) {
        return;
    }
    mReply.Stop();
    mCorrection.Stop();
    mReply = Start(Reply(laid));
}

/// Shows what has been laid, and names the letters that are new. Then it is praised or corrected. The next answer ends
/// this, but waits for a letter that is being said.
Routine AlphabetGameView::Reply(LaidWord laid)
{
    using enum LaidWord::Verdict;
    co_await TakeHelpAway();
    mCards.Lay(laid.text);
    while (mBoard->IsTalking() || IsSaying(mNamedLetter))
        co_await Seconds(0);

    Data().gameState = GAME_CHECK_ANSWER;
    if (laid.verdict == TooMany) {
        co_await Until([] { return !SharedWords::IsSaying(kTooMany); });
        if (Data().HasTooManyLetters()) // None has been taken away meanwhile.
            co_await SharedWords::Voice(kTooMany);
        co_return;
    }

    mBoard->Mark(laid);
    StopVoice();
    StopMinorEffect();
    lastAnswerStr.resize(laid.text.size());
    for (size_t place = 0; place < laid.text.size() && !IsNothingLeft(); ++place) {
        if (std::exchange(lastAnswerStr[place], laid.text[place]) == laid.text[place])
            continue;
        Voice(mNamedLetter = NameOf(laid.text[place]));
        mCards.SwellLetter(int(place));
        co_await Seconds(kSecondsPerNewLetter);
    }

    if (laid.verdict == Right) {
        Start(EndAnswer(true));
        co_return;
    }
    ++Data().wrongNum; // An unfinished word counts as well.
    if (laid.verdict != Begun)
        mCorrection = Start(Correct());
}

/// As soon as the hand rests, and only if it hasn't mended what is wrong.
Routine AlphabetGameView::Correct()
{
    co_await CardService::LetHandRest(kBeforeCorrection);
    while (mBoard->IsTalking())
        co_await Seconds(0); // The child has asked for the word again.
    const LaidWord& laid = Data().laid;
    if (laid.text != lastAnswerStr || CardService::IsHandMoving() || IsNothingLeft())
        co_return;
    if (laid.verdict == LaidWord::Verdict::Unclear) { // Nobody can say which letter is wrong.
        mHint = Start(SpellHint());
        co_return;
    }
    const auto place = std::ranges::mismatch(laid.text, wordName).in2 - wordName.begin();
    mNamedLetter = NameOf(wordName[size_t(place)]);
    mBoard->PointOut(int(place));
}

/// The word has been laid, or its time is up. All that was still to come for it ends, also AskWord at its next wait.
void AlphabetGameView::CloseWord()
{
    StopTasks();
    mClock->PutAway();
    mBoard->StopTalking();
    mBoard->SetReplayable(false);
    if (!IsSaying(mNamedLetter))
        StopVoice(); // After a pause it would be said again.
}

// clang-format off
Routine AlphabetGameView::TellWord()
{
                                                            co_await TakeHelpAway();
    mCards.ShowEmpty();                                     co_await Voice("word_28");
                                                            co_await mBoard->SayWord();
    Start(mCards.LayWord(word));
        Voice(word.audioSpellName);                         co_await Seconds(word.audioSpellTime);
                                                            co_await mBoard->SayWord();
                                                            co_await EndAnswer(false);
}

Routine AlphabetGameView::EndAnswer(bool isRight)
{
    if (isRight) {                                          co_await Praise(); }
                                                            co_await TweenScale(mBoard->object(), 0, kPanelSeconds);
    Hide(mBoard);  mCards.PutAway();
    Send(CMD_CLOSE_CARD_SERVICE); // If the last look still goes on, it comes too late.
    Send(CND_CLEAR_CARDPRE);
    Send(CMD_END_ANSWER_SHOW, isRight);
}

Routine AlphabetGameView::Praise()
{
    ++Save().rightNum;
    Effect("word_success");  Voice("word_17");              co_await mBoard->Celebrate();
    Voice(NameOf(LevelLetter()));                           co_await Seconds(0.836);
                                                            co_await Voice(word.audioName);
                                                            co_await Voice(SoundOf(LevelLetter()));
                                                            co_await Voice(word.audioName);
}

/// The guide of the very first word.
Routine AlphabetGameView::ShowGuide()
{
                                                            co_await mCards.BringGuide(word.Cards());
    while (mBoard->IsTalking())                             co_await Seconds(0); // The child has asked for the word again.
    mCards.MoveHands();  mHint = Start(AskAgain());
}

/// While its cards rise, a look makes sure that nothing has just been laid.
Routine AlphabetGameView::GiveHint()
{
    mCards.BringHint(word.Cards());                         co_await CardService::LookAgain(1);
    Voice("word_6");                                        co_await Seconds(kHintOpeningSeconds);
                                                            co_await Voice(word.audioName);
    mCards.MoveHands();                                     co_await SpellHint();
}

Routine AlphabetGameView::SpellHint()
{
    for (const char letter : wordName)                      co_await Voice(NameOf(letter));
    Voice(word.audioName);
}
// clang-format on

/// In the words of whichever help is on the screen.
Routine AlphabetGameView::AskAgain()
{
    if (Data().HasTooManyLetters())
        co_await SharedWords::Voice(kTooMany);
    else if (mCards.IsGuiding())
        co_await Voice(kGuideVoice);
    else
        co_await SpellHint();
}

Routine AlphabetGameView::TakeHelpAway()
{
    mGuide.Stop();
    mHint.Stop();
    co_await mCards.TakeHandsAway();
}

/// All cards that were laid for the word have been taken away before it was right. Then none is named any more, nor
/// is a correction begun.
bool AlphabetGameView::IsNothingLeft() const
{
    const CardMemory& table = CardMemory::Letters;
    return IsWordOpen() && std::ranges::all_of(table.Lying(), std::bind_front(&CardMemory::IsOld, &table));
}

/// Cards that are taken away disappear from the screen also where no Reply comes.
void AlphabetGameView::ShowWhatIsLeft()
{
    const LaidWord& laid = Data().laid;
    if (IsTalking() || mCards.Letters() == laid.text)
        return;
    mCards.Lay(laid.text);
    if (IsNothingLeft()) { // What is laid again is named again, and what has gone is not repeated after a pause.
        mBoard->Mark(laid);
        lastAnswerStr.clear();
        Retract(mNamedLetter);
    }
}

void AlphabetGameView::SoundBtnClick()
{
    if (!IsTalking() || IsSaying(WordBoard::kYourTurn))
        mBoard->Present();
}

/// What it cuts is said again afterwards, a correction only if it still holds.
void AlphabetGameView::Pause()
{
    if (mBoard->IsPointingOut()) {
        mBoard->StopTalking();
        StopVoice();
        mCorrection = Start(CardService::AfterLook({this, [this] { mCorrection = Start(Correct()); }}));
    }
    Send(CMD_SHOW_PAUSE);
}

} // namespace Zelto::CardAlphabet
