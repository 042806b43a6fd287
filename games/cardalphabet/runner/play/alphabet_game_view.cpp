#include "games/cardalphabet/runner/play/alphabet_game_view.h"

#include "engine/assets/pictures.h"
#include "engine/base/names.h"
#include "engine/time/clock.h"
#include "foundation/graphics/texture_utils.h"
#include "games/kit/cards/card_memory.h"
#include "shell/kit/click_action.h"

namespace Zelto::CardAlphabet {
namespace {

// From the monster's arrival to the question. The level's first monster introduces itself meanwhile.
constexpr float kBeforeFirstWord = 9.352f, kBeforeLaterWords = 0.5f;
constexpr float kPanelSeconds = 0.5f;

constexpr float kSlotSpacing = 170, kSlotY = 60, kSlotScale = 0.8f;
constexpr float kSecondsPerChangedLetter = 1;

} // namespace

COMPONENT(AlphabetGameView);

void AlphabetGameView::OnCreated()
{
    Music("word_bgm01");
    FindParts();
    Log::I("widthIdentifyPanel:{}", identifyPanel->Child(0)->Size().x);
    Data().gameState = GAME_INIT;
    Data().curLevel = Common::GetData(Data().mCurrentLevelId, *Data().GetPagePayload()).value();
    Data().questionNum = 0;
}

void AlphabetGameView::FindParts()
{
    texSpell = LoadSheet("CardAlphabet/Sprites/Image_Alp_Alp_A_Z_a_z");

    identifyPanel = Get("Game/IdentifyPanel");
    identifyBgTrans = identifyPanel->Get("bg");
    overtimeUITrans = identifyPanel->Get("OverTimeUI");
    for (int slot = 0; slot < identifyPanel->Child(0)->ChildCount(); ++slot)
        answerTrans.push_back(identifyPanel->Get(fmt::format("bg/Answer{}", slot)));

    checkPanel = Get("Game/CheckPanel");
    const Ref<Object> board = checkPanel->Get("bord/bg");
    wordStr = WordText(board->Get<Text>("word"));
    skeleFirstChar = board->Get<Puppet>("word/skele");
    wordImg = board->Get<Image>("wordImg");
    skeleWord = Make(Data().wordAni, board, "skeleWord")->Get<Puppet>();
    skeleWord->object().SetPlace(1);
    sucessImg = board->Get("sucess");
    skeleQz = checkPanel->Get<Puppet>("skeleQz");
    soundBtn = board->Get<Button>("soundBtn");
    soundWordBtn = board->Get<Button>("soundWordBtn");
    for (const Ref<Button>& button : {soundBtn, soundWordBtn})
        button->onClick.Add({this, &AlphabetGameView::SoundBtnClick});
    SetReplayable(false);

    countdownPanel = Get("Game/CountdownPanel");
    clockTrans = countdownPanel->Get("ClockImg");
    countdownText = clockTrans->Get<Text>("Text");
    tipsPanel = Get("Game/TipsPanel");
    tipsUIRectTrans = tipsPanel->Get("TipsUI");
    Hide(identifyPanel, overtimeUITrans, checkPanel, skeleFirstChar, sucessImg, skeleQz, countdownPanel, tipsPanel,
         tipsUIRectTrans);

    ClickAction::Bind(Get<Button>("Menu/NaviBack"), {this, &AlphabetGameView::Pause});
}

void AlphabetGameView::OnStarted()
{
    Listen(CMD_GET_QUESTION, {this, &AlphabetGameView::OnGetQuestion});
    Listen(CMD_ONCARD, {this, &AlphabetGameView::OnAnswer});
    Listen(CMD_END_ANSWER, {this, [this](const EventArgument& isRight) { EndAnswer(ArgumentAs<bool>(isRight)); }});
    Listen(CMD_START_QUESTION, {this, &AlphabetGameView::RefreshQuestion});
    Listen(CMD_COUNDDOWN_START, {this, [this](const EventArgument&) { ShowCountdownPanel(); }});
    Listen(CMD_COUNTDOWN_END, {this, [this](const EventArgument&) { HideCountdownPanel(); }});
}

void AlphabetGameView::OnFrame()
{
    if (Clock::TimeScale() == 0)
        return;
    PlaySpellWord();
    PlayChar();
    ForgetAnswer();
    UpdateCountdownData();
}

void AlphabetGameView::OnDestroyed()
{
    KillAllTweens();
    StopSounds();
}

void AlphabetGameView::RefreshQuestion(const EventArgument&)
{
    if (Data().questionNum < std::ssize(Data().curLevel.questions))
        return LoadRoad(Data().CurrentQuestion().roadId);
    Data().gameState = GAME_OVER;
    Send(CMD_END_OPEN_BOX);
}

void AlphabetGameView::LoadRoad(int roadId)
{
    Log::I("roadId:{}", roadId);
    Data().gameState = GAME_QUESTION;
    Send(CMD_REFRESH_ROAD, At(Data().roadMonster, roadId - 1));
}

void AlphabetGameView::OnGetQuestion(const EventArgument&)
{
    Log::I("OnGetQuestion");
    word = Data().CurrentQuestion().word;
    Data().cardNumLimit = int(word.text.size());
    After(Data().questionNum == 0 ? kBeforeFirstWord : kBeforeLaterWords, [this] { Start(StartAnswer()); });
}

Routine AlphabetGameView::StartAnswer()
{
    Log::I("StartAnswer");
    Send(CND_CLEAR_CARDPRE); // Whoever has played with the letters since the last word has not answered.
    startAnswerAni = false;
    identifyPanel->SetActive(Save().isPlayGuideTips);
    lastAnswerStr.clear();
    for (const Ref<Object>& slot : answerTrans)
        slot->SetScale(0);
    checkPanel->SetScale(0);
    Hide(sucessImg);

    wordName = LowerCase(word.text);
    Log::I("firstCharStr:{}", LevelLetter());
    wordStr.Write(word.text);
    wordStr.Set(word.missingLetterIndex, Ink::Unseen);
    PlaceLetterPuppet();
    Show(skeleFirstChar, checkPanel);
    Plays(skeleFirstChar, Idle(LevelLetter()), Looping);
    Depict(word, skeleWord, wordImg);

    co_await TweenScale(checkPanel, 1, kPanelSeconds);
    SoundBtnClick();
}

void AlphabetGameView::PlaceLetterPuppet()
{
    const bool isInside = Data().mCurrentLevelId == Common::kLevelOfX;
    const Vec2 anchor{isInside ? 1.f : 0.f, 0.5f};
    const Vec2 place = isInside ? Vec2{Data().questionNum == Common::kWordsInLevel - 1 ? -111.f : -66.f, -162}
                                : Vec2{38, MathUtils::HasDropChar(word.text) ? -114.f : -148.f};
    skeleFirstChar->object().SetAnchors(anchor, anchor);
    skeleFirstChar->object().SetAnchoredPosition(place);
    wordStr.FitAround(word.missingLetterIndex, place);
}

/// An answer that still waits for the guide or the hint to go is outdated by the next. The right one is the last: it
/// counts though the cards are taken away, or the time runs out, before it is judged.
void AlphabetGameView::OnAnswer(const EventArgument& argument)
{
    const auto text = ArgumentAs<std::string>(argument);
    const bool isRight = word.IsSpelledBy(text);
    if (!mIsWordOpen && !(isRight && mLastLook.IsRunning()))
        return;
    mOvertime.Stop();
    mAnswer.Stop();
    if (isRight) {
        CloseWord();
        mLastLook.Stop();
        Send(CMD_CLOSE_CARD_SERVICE);
    }
    mAnswer = Start(ShowAnswer(text));
}

Routine AlphabetGameView::ShowAnswer(std::string text)
{
    const bool hasTooMany = std::ssize(text) > Data().cardNumLimit;
    while (mIsWrongLetterPulsing && !word.IsSpelledBy(text)) // Another letter would be taken for the right one.
        co_await NextFrame();
    if (hasTooMany && !Data().HasTooManyLetters()) // Some have been taken away meanwhile.
        co_return;
    const bool speaksLater = mPresentation.IsRunning() || SharedWords::IsSaying(kTooMany);
    if (hasTooMany) {
        mDiffReplay.Stop(); // No letter talks into that.
        if (!speaksLater)
            SharedWords::Voice(kTooMany);
    }
    co_await HideTipsPanel();
    // That there are too many is being said just now, or the word, which the child has asked to hear.
    co_await HideOvertimeUI(!hasTooMany && !mPresentation.IsRunning());

    Show(identifyPanel);
    for (int slot = 0; slot < std::ssize(answerTrans); ++slot) {
        const bool isFilled = slot < std::ssize(text);
        if (isFilled)
            PlaceInSlot(slot, std::string_view(text).substr(0, answerTrans.size()));
        else
            KillTweens(answerTrans[slot]);
        answerTrans[slot]->SetScale(isFilled ? kSlotScale : 0);
    }
    while (mPresentation.IsRunning())
        co_await NextFrame();

    diffList.clear();
    for (size_t i = 0; i < text.size(); ++i)
        if (i >= lastAnswerStr.size() || text[i] != lastAnswerStr[i])
            diffList.push_back(int(i));
    lastAnswerStr = text;
    Data().gameState = GAME_CHECK_ANSWER;
    firstWrongIndex = -1;
    mIsWrongLetterPulsing = false;
    CheckAnswer(text);
    if (hasTooMany && speaksLater) {
        co_await Until([] { return !SharedWords::IsSaying(kTooMany); });
        if (Data().HasTooManyLetters())
            SharedWords::Voice(kTooMany);
    }
}

void AlphabetGameView::PlaceInSlot(int slot, std::string_view letters)
{
    ShowLetter(answerTrans[slot]->Get<Image>("Image"), letters[slot]);
    answerTrans[slot]->SetAnchoredPosition({(float(slot) - float(letters.size() - 1) / 2) * kSlotSpacing, kSlotY});
}

void AlphabetGameView::ShowLetter(const Ref<Image>& image, char letter) const
{
    image->sprite = TextureUtils::SelectSprite(texSpell, std::string(1, letter));
    image->SetEnabled(image->sprite != nullptr);
}

void AlphabetGameView::CheckAnswer(const std::string& s)
{
    allRight = true;
    if (std::ssize(s) > Data().cardNumLimit)
        return;

    const std::vector<bool> matches = word.MatchAnswer(s);
    for (int i = 0; i < Length(); ++i) {
        const bool isLaid = i < std::ssize(s);
        const Ink mistake = Data().laid.verdict == LaidWord::Verdict::Unclear ? Ink::Grey : Ink::Wrong;
        wordStr.Set(i, !isLaid ? Ink::Grey : matches[i] ? Ink::Right : mistake);
        if (isLaid && !matches[i] && std::exchange(allRight, false))
            firstWrongIndex = i;
    }
    StopVoice();
    StopMinorEffect();
    mDiffReplay.Stop();
    mDiffReplay = Start(PlayDiffList());
}

Routine AlphabetGameView::PlayDiffList()
{
    mAreLettersNamed = false;
    for (const int place : diffList) {
        if (HasGivenUp())
            break;
        Voice(mNamedLetter = NameOf(lastAnswerStr[place]));
        if (place < std::ssize(answerTrans)) {
            answerTrans[place]->SetScale(kSlotScale);
            Swell(answerTrans[place], 1, kSlotScale, 0.6f);
        }
        co_await Seconds(kSecondsPerChangedLetter);
    }
    mAreLettersNamed = true;
    if (firstWrongIndex != -1)
        co_await CardService::LetHandRest(kBeforeCorrection);
    EndCheck();
}

/// All cards that were laid for the word have been taken away before it was right. What is gone is neither named nor
/// corrected.
bool AlphabetGameView::HasGivenUp() const
{
    const CardMemory& table = CardMemory::Letters;
    return mIsWordOpen && std::ranges::all_of(table.Lying(), std::bind_front(&CardMemory::IsOld, &table));
}

/// What is laid again is named again, and what has gone is not repeated after a pause.
void AlphabetGameView::ForgetAnswer()
{
    if (!HasGivenUp() || IsJudging())
        return;
    lastAnswerStr.clear();
    if (!mNamedLetter.empty() && !IsSaying(mNamedLetter))
        Retract(std::exchange(mNamedLetter, {}));
}

void AlphabetGameView::EndCheck()
{
    Correct();
    if (allRight && std::ssize(lastAnswerStr) == Length())
        EndAnswer(true);
    else
        ++Data().wrongNum;
    isShowOvertimeUI = false;
    overtimeNumber = 0;
}

void AlphabetGameView::Correct()
{
    // A push may have mended it.
    const bool isOutdated = Data().laid.text != lastAnswerStr || CardService::IsHandMoving();
    if (firstWrongIndex == -1 || isOutdated || HasGivenUp())
        return;
    if (Data().laid.verdict == LaidWord::Verdict::Unclear)
        curShowOvertime = Start(SpellHint());
    else
        PointOutWrongLetter();
}

/// A correction that it cuts is said again only if it still holds afterwards.
void AlphabetGameView::Pause()
{
    if (std::exchange(mIsWrongLetterPulsing, false)) {
        StopVoice();
        wordStr.Set(firstWrongIndex, Ink::Wrong); // At rest.
        mAreLettersNamed = false;
        mDiffReplay = Start(CardService::AfterLook({this, &AlphabetGameView::Correct}));
    }
    Send(CMD_SHOW_PAUSE);
}

/// The word has been laid, or its time is up: nothing that was still to come for it comes.
void AlphabetGameView::CloseWord()
{
    mIsWordOpen = false;
    HideCountdownPanel();
    SetReplayable(false);
    mPresentation.Stop();
    mLetterPulse.reset();
    mIsWrongLetterPulsing = false;
}

void AlphabetGameView::EndAnswer(bool isRight)
{
    Start(isRight ? Praise() : CloseQuestionPanel(false));
}

// clang-format off
Routine AlphabetGameView::Praise()
{
    ++Save().rightNum;
    Show(skeleQz, sucessImg);
    if (Data().HasWordPuppets() && skeleWord->Has(wordName + "_happy"))
        Plays(skeleWord, wordName + "_happy");
    Effect("word_success");
    Plays(skeleQz, "animation");
    After(skeleQz->Length("animation"), [this] { Hide(skeleQz); });

    Voice("word_17");  sucessImg->SetScale(0);               co_await TweenScale(sucessImg, 1, 0.3f);
                                                             co_await TweenScale(sucessImg, 0.9f, 1.1f);
    Voice(NameOf(LevelLetter()));                            co_await Seconds(0.836);
                                                             co_await Voice(word.audioName);
                                                             co_await Voice(SoundOf(LevelLetter()));
                                                             co_await Voice(word.audioName);
                                                             co_await CloseQuestionPanel(true);
}

Routine AlphabetGameView::AnswerOvertime()
{
    CloseWord();
    mLastLook = Start(CardService::AfterLook([] { Send(CMD_CLOSE_CARD_SERVICE); })); // For what was laid in time.
    mAnswer.Stop();
    mDiffReplay.Stop();
    Start(HideTipsPanel());                                  co_await HideOvertimeUI(true);

    isSoundPlaying = true;
    for (const Ref<Object>& slot : answerTrans) {
        KillTweens(slot);
        slot->SetScale(0);
    }
    Show(identifyPanel);                                     co_await Voice("word_28");
                                                             co_await SayWord();
    Start(SpellOvertime());  Voice(word.audioSpellName);     co_await Seconds(word.audioSpellTime);
                                                             co_await SayWord();
    EndAnswer(false);
}
// clang-format on

/// Lays the word for the child. The first letter comes at the pace of the word, the others at that of its spelling.
Routine AlphabetGameView::SpellOvertime()
{
    for (int slot = 0; slot < std::min(Length(), int(answerTrans.size())); ++slot) {
        const float seconds = (slot == 0 ? word.audioTime : word.audioSpellTime) / float(Length());
        PlaceInSlot(slot, word.Cards());
        TweenScale(answerTrans[slot], kSlotScale, seconds);
        co_await Seconds(seconds);
    }
}

Routine AlphabetGameView::CloseQuestionPanel(bool isRight)
{
    co_await TweenScale(checkPanel, 0, kPanelSeconds);
    Hide(checkPanel, identifyPanel);
    isSoundPlaying = false;
    Send(CND_CLEAR_CARDPRE);
    Send(CMD_END_ANSWER_SHOW, isRight);
}

} // namespace Zelto::CardAlphabet
