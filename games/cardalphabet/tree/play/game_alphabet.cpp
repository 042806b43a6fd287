/*
 * Plays a level as a circle of card readings, frame checks and routines. An empty table raises
 * bDeskCleaned in the view, OnFrame turns that into StartQuestion, and OnCard passes a laid card
 * through TakeCard to VerifyAnswer. That either opens recognition again for another try or goes
 * through EndQuestion to GoOn, which asks for an empty table for the next question.
 * mIsQuestionOpen tells whether the question still takes cards, and recognition is closed while a
 * verdict is being prepared. mOwesRequest remembers a request that was left unspoken because cards
 * were lying there.
 */
#include "games/cardalphabet/tree/play/game_alphabet.h"

#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/host_values.h"
#include "foundation/host/message_bridge.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/kit/cards/card_trouble.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Card::Alphabet {
namespace {

/// In an ordinary level the questions before it are letters to recognise.
constexpr int kFirstGuess = 4;
constexpr char kYourTurn[] = "Au_Card_IP2_18";

/// For testers they stand for the cards a to l.
constexpr Key kLetterKeys[] = {Key::Digit1, Key::Digit2, Key::Digit3, Key::Digit4, Key::Digit5, Key::Digit6,
                               Key::Digit7, Key::Digit8, Key::Digit9, Key::Digit0, Key::Minus,  Key::Equals};

} // namespace

COMPONENT(GameAlphabet);

void GameAlphabet::OnCreated()
{
    // Before the dialog does: of an empty table the controller must hear first, or the question would start twice.
    CardService::AddOnCardCallback({this, &GameAlphabet::OnCard});
    CardService::AddOnExceptionCallback({this, &GameAlphabet::OnException});
    // In this state OnCard only notes the cards and judges nothing, until Guide or
    // EndShowInitAnimation sets another one.
    Data().SetGameState(GameState::Initialize);
    CloseCardService();
    // The view must be found before Init, which writes the level, the place and the score into it.
    view = object().Child(0)->Get<GameAlphabetUIController>();

    if (Init())
        return GamePlayTimeManager::SetGameStarted();
    Log::E("There is no level {} to play", Data().GetCurLevel() + 1);
    // Both components are switched off so that neither goes on with an empty level while the map
    // loads. The flag set below makes GameLevels open at the map and not at its title page.
    view->SetEnabled(false);
    SetEnabled(false);
    Data().SetBackToLevel(true);
    GameSceneManager::LoadSceneAsync(GameDataManager::kMapScene);
}

bool GameAlphabet::Init()
{
    const std::optional<Level> level = Data().GetCurLevelData();
    if (!level)
        return false;
    dataLevel = *level;

    curQuestionId = Data().GetLevelQuestionId(Data().GetCurLevel());
    // A place past the last question, such as 10 in a level of 10, starts again at 0. A negative
    // place is kept for now, because ShowInitAnimation chooses its greeting by it.
    if (curQuestionId >= std::ssize(dataLevel.questions))
        curQuestionId = 0;
    // Points are carried over only into a level that is resumed past its first question; a place
    // of 0 or below starts from 0.
    curScore = curQuestionId > 0 ? Data().GetLevelLastScore(Data().GetCurLevel()) : 0;
    mRecordScore = Data().GetLevelRecordScore(Data().GetCurLevel());
    // The view hands this data on to the progress bar and the result page in its OnStarted, so it
    // has to be filled in by then.
    view->data = dataLevel;
    view->questionId = curQuestionId;
    view->scoreNum = curScore;
    Music("Au_Card_Tree_GameBgMusic");
    return true;
}

void GameAlphabet::OnShown()
{
    OpenCardService();
    if (HostValues::DEBUG)
        Varnoki::MessageBridge::SendMessage("unity/preview/show", "0,0.8,0.8,0");
}

void GameAlphabet::OnHidden()
{
    CloseCardService();
    Varnoki::MessageBridge::SendMessage("unity/preview/hide");
}

void GameAlphabet::OnStarted()
{
    BuriedPointEvent("tree_alphabet_enter_sucess");
    Start(InitAni());
}

void GameAlphabet::OnFrame()
{
    // The flag comes from SetDeskClean or from the dialog's callback. Taking it back with the
    // exchange lets one empty table start one question, however many frames follow.
    if (std::exchange(view->bDeskCleaned, false)) {
        view->tipsCleanDesk->SetCheck(false);
        Start(StartQuestion());
    }
    if (AiCore::IsCameraAway() && view->tipsCleanDesk->GetCheck()) // Something may lie there.
        view->ShowTipsCleanDesk();
    if (mPatience.IsOver(IsAsking()))
        Start(CardService::AfterLook({this, [this] {
                                          // Asked a second time because a card may have been
                                          // judged, or the question closed, before the look is
                                          // over.
                                          if (IsAsking()) // What lies under a hand that never rests may be right.
                                              Start(AskForCard());
                                      }}));
    TestInput();
}

void GameAlphabet::OpenCardService()
{
    CardService::SetCardType(CardService::CardType::CARD_EN52);
    Data().OpenRecognition();
}

bool GameAlphabet::IsAsking() const
{
    // Both are needed: after a wrong card the question stays open, but TakeCard has closed
    // recognition until the verdict has been shown.
    return mIsQuestionOpen && Data().GetSDKState();
}

bool GameAlphabet::IsAnswerLaid() const
{
    const CardMemory::Cards& lying = mTable.Lying();
    return lying.size() == 1 && mJudge.IsMissing(lying.front().text);
}

/// A card has been laid already, or the right one lies there, or too many do. That is spoken of as soon as the question
/// is open.
bool GameAlphabet::HasAnsweredEarly() const
{
    return mTable.Lying().size() > 1 || !mTable.New().empty() || IsAnswerLaid();
}

void GameAlphabet::OnCard(const std::vector<CardService::Card>& cards)
{
    // Noted before any return, because HasAnsweredEarly and the routines look at the table also
    // for cards that are not judged now.
    mTable.Notice(cards);
    if (!Data().GetSDKState() || Data().GetGameState() == GameState::Initialize ||
        CardService::sRecognitionMode != CardService::RECOGNITION_MODE_MOTION)
        return;
    // Armed means that an empty table is being waited for, so a card lying there now is in the way
    // and not an answer.
    const bool isArmed = view->tipsCleanDesk->GetCheck();
    const bool isIntroducing = view->tipsCleanDesk->GetIsAreaTips();

    if (cards.empty()) {
        if (isArmed && !isIntroducing && mTable.IsSure()) // Or a card that was only missed would be a new mistake.
            TakeCleanDesk();
        mTooMany.clear();
        view->HideTips();
        view->IpThinkAgain(false);
        // The exchange stands last in the condition, so the owed request is kept until the
        // question takes cards and the table is surely empty. It is then spoken once.
        if (IsAsking() && mTable.IsSure() && std::exchange(mOwesRequest, false))
            Start(AskForCard());
    } else if (isIntroducing || (!mTable.IsSure() && (isArmed || !IsAnswerLaid()))) {
        // While an empty table is awaited, an unsure reading is passed over. Otherwise it counts
        // only if it shows exactly the right card, so a card misread for a moment costs no points.
        return;
    } else if (isArmed) {
        view->ShowTipsCleanDesk();
    } else if (cards.size() > 1) {
        // The earlier reading goes into the comparison while the new one takes its place, so the
        // same cards left lying are spoken of once. An empty table or a single card clears
        // mTooMany.
        if (!CardService::IsCardsPositionUnchanged(std::exchange(mTooMany, cards), cards)) // Pushing is not enough.
            view->Start(view->ShowTips(ConfigTips::TIPS_TOO_MUCH));
    } else {
        mTooMany.clear();
        view->HideTips();
        // The right card counts even where TakeAnswer says no, as it may have been lying there
        // before the question opened.
        if (mTable.TakeAnswer() || IsAnswerLaid())
            TakeCard(cards.front().text);
    }
}

void GameAlphabet::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (TellOfCardTrouble(object(), type))
        BuriedPointEvent("tree_alphabet_net_error");
}

/// The keys stand for the table, so they count only where a reading would.
void GameAlphabet::TestInput()
{
    if (Input::WasKeyPressed(Key::Z) && view->tipsCleanDesk->IsArmed() && !view->tipsCleanDesk->GetIsAreaTips())
        TakeCleanDesk();
    for (size_t i = 0; i < std::size(kLetterKeys); ++i)
        if (Input::WasKeyPressed(kLetterKeys[i]) && IsAsking()) {
            view->HideTips();
            // The position in kLetterKeys gives the letter: Digit1 at 0 is "a", Digit0 at 9 is "j"
            // and Equals at 11 is "l". Reordering the table would change the cards.
            TakeCard({char('a' + i)});
        }
}

// Only raises the flag; OnFrame starts the question, by the same path as after the dialog's
// callback. The check is taken off here already, so that another empty reading before the next
// frame is not taken for a second clean table.
void GameAlphabet::TakeCleanDesk()
{
    view->SetDeskClean(true);
    view->tipsCleanDesk->SetCheck(false);
}

void GameAlphabet::TakeCard(std::string card)
{
    mOwesRequest = false; // The verdict says how to go on.
    CloseCardService();
    CardService::Watch(); // Who puts a wrong card right while it is being shown is not told of it.
    // VerifyAnswer opens recognition again while it is still speaking of a wrong card, so the next
    // card can arrive before the last routine has ended. Two of them must not go on side by side.
    mVerification.Stop();
    StopVoice(); // Who has answered is not asked any longer.
    view->TalkIpFamerEnd();
    mVerification = Start(VerifyAnswer(std::move(card)));
}

/// Each guide runs to its end once for the account, at a question of its kind.
bool GameAlphabet::Guide()
{
    const PlayType type = CurrentQuestion().playType;
    // Place, kind and saved flag must all fit. A level resumed at question 2 skips the first guide
    // but can still reach the second at question 4.
    if (curQuestionId == 0 && type == PlayType::RECONGNIZE && !Save().recognizeAlphabetPlayed)
        mGuide = GuideKind::Recognize;
    else if (curQuestionId == kFirstGuess && type == PlayType::GUESS && !Save().guessAlphabetPlayed)
        mGuide = GuideKind::Guess;
    else
        return false;
    // Leaves Initialize, so that cards are heeded, and keeps ShowTips from putting its panel over
    // the guide's.
    Data().SetGameState(GameState::Guide);
    view->tipsCleanDesk->SetCheck(true);
    return true;
}

/// 1 asks for the card, 2 answers a wrong one, 3 follows the right one.
std::string GameAlphabet::TutorialLine(int number) const
{
    return fmt::format("Au_Card_IP2_Tutorial_{}_{}", mGuide == GuideKind::Recognize ? "Recognize" : "Spell", number);
}

int GameAlphabet::CountAnswer(Judge::Verdict verdict)
{
    const Question& question = CurrentQuestion();
    // The points come when the whole question is answered; a right card that leaves it open adds
    // 0. A wrong one can only take away: a wrongScore of -1 gives -1, one of 2 gives 0.
    const int add = mJudge.IsRight()                   ? question.rightScore
                    : verdict == Judge::Verdict::Wrong ? std::min(question.wrongScore, 0)
                                                       : 0;
    // Added in 64 bits and then clamped, so that an extreme score stops at the limit of int and
    // does not overflow.
    curScore = int(std::clamp<std::int64_t>(std::int64_t(curScore) + add, INT_MIN, INT_MAX));
    const bool isLevelOver = !mIsQuestionOpen && curQuestionId + 1 >= std::ssize(dataLevel.questions);
    // The bool counts as 0 or 1. In a level of 10, a right answer to question 3 keeps place 4 and
    // a wrong one place 3, while the end of question 9, right or failed, keeps -1 for a finished
    // level.
    view->KeepPlace(curScore, isLevelOver ? -1 : curQuestionId + mJudge.IsRight());
    return add;
}

void GameAlphabet::BuriedPointEvent(std::string_view key, int level, int questionId, int isRight)
{
    if (key.empty())
        return;
    EventValues values;
    for (const auto& [name, value] : {std::pair{"level", level}, {"questionId", questionId}, {"isRight", isRight}})
        if (value >= 0)
            values.emplace_back(name, std::to_string(value));
    EventTracker::SendEvent(key, values);
}

Routine GameAlphabet::UpdateQuestion(int id)
{
    // The new judge must be in place before the question is told, since cards laid meanwhile are
    // already checked against it.
    mJudge = Judge(At(dataLevel.questions, id));
    co_await view->NextQuestion(id);
}

// clang-format off
Routine GameAlphabet::InitAni()
{
                                                                            co_await view->ShowInitAnimation(curQuestionId);
    // A -1 has served its purpose in ShowInitAnimation. From here on the number is an index into
    // the questions.
    curQuestionId = std::max(curQuestionId, 0);
    // Guide sets the state and waits for the empty table by itself; without one,
    // EndShowInitAnimation does both.
    if (!Guide()) {                                                         co_await view->EndShowInitAnimation(); }
}

Routine GameAlphabet::StartQuestion()
{
    CardService::Watch(); // Who answers while the question is being told needs no asking.
                                                                            co_await UpdateQuestion(curQuestionId);
                                                                            co_await CardService::LetHandRest(kBeforeRequest);
    if (CurrentQuestion().playType != PlayType::RECONGNIZE && !HasAnsweredEarly()) {
                                                                            co_await GiveTurn();
    }
    if (mGuide != GuideKind::None) {                                        co_await view->ShowGuide(true);
        if (!HasAnsweredEarly()) { Voice(TutorialLine(1));  view->TalkIpFamerStart(); }
    } else {
        if (!HasAnsweredEarly()) { view->Start(view->ShowTips(ConfigTips::TIPS_PUT_RIGHT)); }
        if (CurrentQuestion().playType == PlayType::GUESS && !mJudge.IsRight())
            view->IpThinkAni(mJudge.Missing().substr(0, 1));
    }
    // Cards lying there have kept the request from being spoken, so it is owed. OnCard speaks it
    // when they are gone, and TakeCard drops it when one is judged.
    mOwesRequest = HasAnsweredEarly();
    // The question is marked open before recognition is, so that the first reading already finds
    // IsAsking true.
    mIsQuestionOpen = true;  OpenCardService();                             co_await Seconds(8);
    view->TalkIpFamerEnd();
}

/// Who has laid the card meanwhile is not kept waiting.
Routine GameAlphabet::GiveTurn()
{
    const TaskHandle saying = view->Start(view->Say(kYourTurn, 3.6));
    // The line takes 3.6 seconds and the wait up to 5.6, which leaves 2 seconds of quiet for
    // laying a card. A card laid earlier ends both.
    const Clock::Deadline end(5.6);
                                                                            co_await Until([&] { return end.HasCome() || HasAnsweredEarly(); });
    saying.Stop();
    // Stopping the routine skips the end of Say, so the voice and the farmer's talking have to be
    // ended here.
    Retract(kYourTurn);  view->TalkIpFamerEnd();                            co_await CardService::LetHandRest(kBeforeRequest);
}

Routine GameAlphabet::AskForCard()
{
    // Of several cards none is judged, the right one neither.
    Voice(mTable.Lying().size() > 1 ? "Au_Card_IP2_10d"
          : mGuide == GuideKind::None     ? "Au_Card_IP2_10f"
                                          : TutorialLine(1));
    view->TalkIpFamerStart();                                               co_await Seconds(3);
    view->TalkIpFamerEnd();
}

Routine GameAlphabet::VerifyAnswer(std::string card)
{
    using enum Judge::Verdict;
    const Judge::Verdict verdict = mJudge.Take(card, mGuide != GuideKind::None);
    // Must be set before CountAnswer, which reads it to tell whether the level is over.
    mIsQuestionOpen = !mJudge.IsRight() && !mJudge.HasFailed();
    const int add = CountAnswer(verdict);
    if (verdict != Known)
        MinorEffect("Au#_card_16");
                                                                            co_await view->ShowAnswer(card, verdict);
    if (mIsQuestionOpen && verdict != Right)
        OpenCardService(); // Who puts it right at once need not hear the farmer out.
    if (add < 0)
        view->ProgressChange(curScore, add);
    if (!mJudge.IsRight()) {                                                co_await CardService::LetHandRest(kBeforeCorrection); }
    // The correction is spoken only if one card that is not the answer still lies there and no
    // hand moves. Otherwise it might speak of a card already being taken away.
    if (mTable.Lying().size() == 1 && !IsAnswerLaid() && !CardService::IsHandMoving()) {
        if (mJudge.WasWrong(card)) { /* Also when it is laid anew. */       co_await view->Say("Au_Card_IP2_10b", 5); }
        if (verdict == Ignored) {                                           co_await view->Say(TutorialLine(2), 5); }
    } else
        mOwesRequest = true; // Nothing was said of the card.
                                                                            co_await Seconds(0.5);
    // After a right card that leaves more to lay, this is where recognition opens again; after a
    // wrong one it has been open since the card was shown.
    if (mIsQuestionOpen)
        co_return OpenCardService();
                                                                            co_await EndQuestion();
                                                                            co_await Seconds(1.5);
                                                                            co_await GoOn();
}

Routine GameAlphabet::EndQuestion()
{
    if (mJudge.IsRight()) {                                                 co_await view->ShowAllRight(true);
        // CountAnswer has already put these points into curScore. VerifyAnswer shows only losses
        // on the bar, so the gain is shown here.
        view->ProgressChange(curScore, CurrentQuestion().rightScore);       co_await Seconds(0.5);
        if (mGuide == GuideKind::Recognize) {                               co_await view->Say(TutorialLine(3), 9.5); }
        if (mGuide == GuideKind::Guess) {                                   co_await view->Say(TutorialLine(3), 10.5); }
    } else {
        Voice("Au_Card_IP2_10c");  view->TalkIpFamerStart();                co_await view->ShowAllRight(false);
        view->TalkIpFamerEnd();
    }
    BuriedPointEvent("tree_alphabet_next_question", Data().GetCurLevel(), curQuestionId, mJudge.IsRight());
}

Routine GameAlphabet::GoOn()
{
    // Saved only after the question has ended, so a guide broken off by leaving the level runs
    // again. The |= keeps a flag that is already set.
    Save().recognizeAlphabetPlayed |= mGuide == GuideKind::Recognize;
    Save().guessAlphabetPlayed |= mGuide == GuideKind::Guess;
    // Nothing needs saving here, since CountAnswer has kept the finished level with its last
    // verdict.
    if (curQuestionId + 1 >= std::ssize(dataLevel.questions)) {
                                                                            co_await view->ShowResult(curScore, mRecordScore);
        curScore = 0;
        co_return BuriedPointEvent("tree_alphabet_guess_end", Data().GetCurLevel());
    }
    ++curQuestionId;  view->ResetGame();
    if (curQuestionId == kFirstGuess && dataLevel.mode == Level::kOrdinary) {
                                                                            co_await view->Say("Au_Card_IP2_14", 7);
                                                                            co_await view->Say("Au_Card_IP2_15", 6);
        BuriedPointEvent("tree_alphabet_recongnize_end", Data().GetCurLevel());
    }

    // mGuide is reset before Guide can set it for the next question; the old value is still needed
    // for the closing words.
    const GuideKind endedGuide = std::exchange(mGuide, GuideKind::None);
    if (endedGuide == GuideKind::Recognize) {                               co_await view->Say("Au_Card_IP2_12", 4.5); }
    if (endedGuide == GuideKind::Guess) {                                   co_await view->Say("Au_Card_IP2_16", 7.5); }
    // After a guide the state has to go back to Question, which EndShowInitAnimation does as it
    // arms the check for an empty table. Otherwise a new guide arms it, or the last line does.
    if (endedGuide != GuideKind::None) {                                    co_await view->EndShowInitAnimation(); }
    else if (!Guide())
        view->tipsCleanDesk->SetCheck(true);
}
// clang-format on

} // namespace Zelto::Card::Alphabet
