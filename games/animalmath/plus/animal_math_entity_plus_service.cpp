#include "games/animalmath/plus/animal_math_entity_plus_service.h"

#include "foundation/log/log.h"
#include "games/animalmath/plus/animal_math_entity_plus_controller.h"
#include "games/animalmath/plus/animal_math_entity_plus_manager.h"
#include "games/animalmath/plus/machine_guide.h"

namespace AnimalMath {
namespace {

constexpr int kFirstMissingCardReminder = 15, kFirstCountHint = 10;
constexpr float kSecondsToLook = 1;
constexpr char kOldCardsReminder[] = "OldCardsDialog";
constexpr const char* kCountingCardVoices[] = {"zuri_106", "zuri_107"};
constexpr char kIntoField[] = "into_field";

using Machine = AnimalMathEntityPlusController;

/// By field.
constexpr const char* kCountingCardReminders[] = {"NoEntityAddLeftDialog", "NoEntityAddRightDialog", "NoSumDialog"};
constexpr const char* kNumberCardReminders[] = {"NoMathAddLeftDialog", "NoMathAddRightDialog", "NoSumDialog"};

/// By BoardTrouble.
using State = AnimalMathEntityPlusService::State;
constexpr std::array kBoardStates = {State::None, State::NoCardboard, State::ErrorBoard, State::BoardSlipped};
constexpr std::array kBoardDialogs = {"", "NoCardboardDialog", "ErrorBoardDialog", "SlippedBoardDialog"};

bool TakesCountingCards()
{
    return GameDataManager::instance.curPlusGameMode == PlusGameMode::CountingCards;
}

} // namespace

COMPONENT(AnimalMathEntityPlusService);

void AnimalMathEntityPlusService::OnCreated()
{
    instance = this;
    AnimalMathService::AddOnMathCallback({this, &AnimalMathEntityPlusService::OnMath});
    AnimalMathService::AddOnExceptionCallback({this, &AnimalMathEntityPlusService::OnException});
    AnimalMathService::SetBackboard(AnimalMathService::MathBackboard::PLUS);
    ResetTimesData(kFirstMissingCardReminder);
}

void AnimalMathEntityPlusService::EnableSDK()
{
    enableSDK = true;
    ContinueRecognition(0.1f);
}

bool AnimalMathEntityPlusService::IsQuestionOpen() const
{
    return enableSDK &&
           AnimalMathEntityPlusManager::instance->GetGameState() == AnimalMathEntityPlusManager::State::Playing;
}

bool AnimalMathEntityPlusService::AcceptReading()
{
    mHasMissedReading = !IsQuestionOpen() || Machine::instance->IsBusy();
    return !mHasMissedReading;
}

void AnimalMathEntityPlusService::OnFrame()
{
    if (!IsQuestionOpen())
        return;
    if (!Machine::instance->IsBusy()) {
        // A child goes on laying cards while the tanks fill, and then keeps still.
        if (std::exchange(mHasMissedReading, false)) {
            couldShowBtn = mHasRead = false;
            AnimalMathService::SetMotionOneshot();
        }
        if (couldShowBtn)
            Machine::instance->ShowCheckBtn();
    }
    // After a missed reading the board may look different.
    if (Machine::instance->isRunGuide || mHasMissedReading)
        return;
    if (mPatience.IsNearlyOver(true))
        AskAgain();
    RemindOfMissingCard();
    if (!gamePlayDialog)
        HintAtWrongCount();
}

void AnimalMathEntityPlusService::AskAgain()
{
    const Ref<KeeperDialog> dialog = gamePlayDialog ? Ref<KeeperDialog>(gamePlayDialog) : mDialog;
    if (dialog && !dialog->IsClosing()) {
        if (!dialog->IsAboutToSpeak()) // That will be said from the start.
            dialog->Speak();
    } else if (couldShowBtn) {
        ZooWords::Voice(IsLaid(Machine::Sum) ? "zuri_134" : "zuri_80");
    } else {
        mTimesReminded = {};
        mTimesHinted = {};
        mReminderClock.Hurry();
    }
}

Routine AnimalMathEntityPlusService::LookAgain()
{
    mHasRead = false;
    return ZooWords::LookAgain([this] { return mHasRead && !Machine::instance->IsBusy(); });
}

Routine AnimalMathEntityPlusService::PointOutButton()
{
    co_await LookAgain();
    if (IsQuestionOpen() && couldShowBtn && IsLaid(Machine::Sum))
        ZooWords::Voice("zuri_134");
}

void AnimalMathEntityPlusService::OnPauseEnded()
{
    const Action ask{this, [this] {
                         if (IsQuestionOpen())
                             AskAgain();
                     }};
    const auto isShowing = [this] { return Machine::instance->IsBusy() || mHasMissedReading || !mHasRead; };
    Start(ZooWords::AskAfterLook(isShowing, ask));
}

void AnimalMathEntityPlusService::OnMath(const MathCards& cards)
{
    mHasRead = true;
    const PlusGameMode mode = GameDataManager::instance.curPlusGameMode;
    const PlusReading whole = ReadPlusBoard(cards, mode);
    mSumLying = whole.sum.value;
    if (enableSDK && !Machine::instance->IsRebuilding()) {
        Log::I("===========================>>>>");
        if (!IsQuestionOpen())
            Log::I("no playing state!!");
    }
    if (!AcceptReading())
        return mJudged.Notice(Remembered(cards));
    Log::D("===========================>>>>{}", cards.size());
    if (cards.empty())
        Log::I("do ---> 未发现食物卡片！");
    const bool isNew = mJudged.IsAnswer(Remembered(cards), false);
    const PlusReading laid = ReadPlusBoard(WithoutOldCards(cards), mode);
    // A guide takes its cards whatever else lies there.
    if (laid.hasWrongKind && !Machine::instance->isRunGuide) {
        SetState(State::GamePlayTypeError);
        return ShowGamePlayTipDialog(whole);
    }
    if (gamePlayDialog)
        gamePlayDialog->Dismiss();

    TakeReading(whole, laid);
    ShowLaidFields();
    if (Machine::instance->isRunGuide)
        return HelpGuided(isNew);
    JudgeFields();
    if (!cards.empty())
        mSampler.CollectPic(couldShowBtn);
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_MOTION);
    AnimalMathService::Enable();
}

/// What lay in a field before the question counts only if it helps. Then the child goes on from there.
void AnimalMathEntityPlusService::TakeReading(const PlusReading& whole, const PlusReading& laid)
{
    mIsBoardGone = false;
    // The guide names what is missing in words that are true of a card of the wrong kind, however long that lies there.
    mReading.hasWrongKind = whole.hasWrongKind;
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum}) {
        mHasOldCards[field] = whole[field].cards != laid[field].cards;
        const int asked = Machine::instance->Asked(field);
        const bool isLaidAnew = laid[field].cards > 0 && laid[field].value == asked;
        mCountsOldCards[field] |= whole[field].value == asked;
        mReading[field] = mCountsOldCards[field] && !isLaidAnew ? whole[field] : laid[field];
    }
}

void AnimalMathEntityPlusService::ShowLaidFields()
{
    for (const Machine::Field side : {Machine::Left, Machine::Right}) {
        if (mReading.addends[side].cards == 0)
            continue;
        const CheckState mistake = MistakeOn(side);
        if (std::exchange(checkState, mistake) != mistake && mistake != CheckState::None)
            ResetTimesData(kFirstCountHint);
        Machine::instance->ShowLaid(side, mReading.addends[side].value);
    }
    if (IsFilled(Machine::Sum))
        Machine::instance->SetBottomCheckArea(mReading.sum.value);
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum})
        if (!IsFilled(field))
            Machine::instance->ShowNothing(field);
}

/// The sum is one card.
bool AnimalMathEntityPlusService::IsFilled(int field) const
{
    return field == Machine::Sum ? mReading.sum.cards == 1 : mReading[field].cards > 0;
}

bool AnimalMathEntityPlusService::IsLaid(int field) const
{
    return IsFilled(field) && mReading[field].value == Machine::instance->Asked(Machine::Field(field));
}

void AnimalMathEntityPlusService::HelpGuided(bool isNew)
{
    const bool hadTrouble = std::exchange(serviceState, State::None) != State::None;
    if (hadTrouble) {
        StageWords::StopVoice();
        ReplaceDialog({});
        MachineGuide::instance->SetActive(true);
    }
    if (isNew || hadTrouble)
        MachineGuide::instance->RepeatStep();
}

std::string AnimalMathEntityPlusService::SentenceForTable(int field, const std::string& request, bool hasAsked) const
{
    if (mIsBoardGone || IsLaid(field))
        return "";
    const auto& [cards, value, numbers, isReached] = mReading[field];
    const int asked = Machine::instance->Asked(Machine::Field(field));
    const bool takesCounting = TakesCountingCards() && field != Machine::Sum;
    if (isReached && hasAsked && value < asked)
        return kIntoField;
    if (cards == 0)
        return takesCounting && mReading.hasWrongKind ? kCountingCardVoices[field] : request;
    if (!takesCounting && cards == 1)
        return request;
    const bool liesAmongOthers = !takesCounting && std::ranges::count(numbers, asked) > 0;
    if (!hasAsked && !liesAmongOthers) // Or nobody would know which cards are too many, or too few.
        return request;
    return !takesCounting || value > asked ? "zuri_79" : "zuri_78";
}

void AnimalMathEntityPlusService::AskGuidedForBoard(BoardTrouble trouble)
{
    if (trouble == BoardTrouble::None)
        return;
    mIsBoardGone = true;
    mReading = {}; // Or the guide would take cards that have gone with the board for early ones.
    const State state = At(kBoardStates, int(trouble));
    if (!MachineGuide::instance->AskedField() || std::exchange(serviceState, state) == state)
        return;
    StageWords::StopVoice();
    MachineGuide::instance->SetActive(false);
    ReplaceDialog(At(kBoardDialogs, int(trouble)));
}

void AnimalMathEntityPlusService::JudgeFields()
{
    mWasStateReadTwice = true;
    SetState(!IsFilled(Machine::Left)    ? State::NoPlusLeftCard
             : !IsFilled(Machine::Right) ? State::NoPlusRightCard
             : !IsFilled(Machine::Sum)   ? State::NoSumCard
                                         : State::AllRight);
    couldShowBtn = IsFilled(Machine::Sum) && IsLaid(Machine::Left) && IsLaid(Machine::Right);
    if (!couldShowBtn)
        Machine::instance->HideCheckBtn();
}

AnimalMathEntityPlusService::CheckState AnimalMathEntityPlusService::MistakeOn(int side) const
{
    using enum CheckState;
    if (!IsFilled(side) || IsLaid(side))
        return None;
    const bool isMore = mReading.addends[side].value > Machine::instance->Addend(side).Asked();
    return side == Machine::Left ? (isMore ? LeftMore : LeftLess) : (isMore ? RightMore : RightLess);
}

void AnimalMathEntityPlusService::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    const BoardTrouble trouble = ReportFailure(type, code, message);
    mHasRead = true;
    mSumLying = 0;
    if (!AcceptReading())
        return;
    if (Machine::instance->isRunGuide)
        return AskGuidedForBoard(trouble);
    if (trouble != BoardTrouble::None)
        SetState(At(kBoardStates, int(trouble)));
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
}

void AnimalMathEntityPlusService::SetState(State state)
{
    if (std::exchange(serviceState, state) == state)
        return;
    checkState = CheckState::None;
    mWasStateReadTwice = false;
    ResetTimesData(kFirstMissingCardReminder);

    if (state == State::NoSumCard) // Its reminder comes only after a second look.
        ContinueRecognition(kSecondsToLook);
    const auto trouble = std::ranges::find(kBoardStates, state);
    if (trouble == kBoardStates.end())
        return ReplaceDialog({});

    if (gamePlayDialog) // Or it would go on asking for cards on a board that isn't there.
        gamePlayDialog->Dismiss();
    mReading = {};
    couldShowBtn = false;
    Machine::instance->NoCheck();
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum})
        Machine::instance->ShowNothing(field);
    ReplaceDialog(kBoardDialogs[trouble - kBoardStates.begin()]);
}

void AnimalMathEntityPlusService::ResetTimesData(int duration)
{
    mReminderClock.Restart(duration);
    mTimesHinted = {};
}

void AnimalMathEntityPlusService::RemindOfMissingCard()
{
    std::optional<Machine::Field> missing;
    if (serviceState == State::NoPlusLeftCard)
        missing = Machine::Left;
    else if (serviceState == State::NoPlusRightCard && IsLaid(Machine::Left))
        missing = Machine::Right;
    else if (serviceState == State::NoSumCard && mWasStateReadTwice && IsLaid(Machine::Left) && IsLaid(Machine::Right))
        missing = Machine::Sum;

    if (!missing || !mReminderClock.IsDue(mTimesReminded[*missing]))
        return;
    if (mHasOldCards[*missing])
        ReplaceDialog(kOldCardsReminder);
    else if (mReading[*missing].cards > 0) // The sum is one card.
        ZooWords::Voice("zuri_79");
    else if (mReading[*missing].isReached)
        ZooWords::Voice(kIntoField);
    else
        ReplaceDialog((TakesCountingCards() ? kCountingCardReminders : kNumberCardReminders)[*missing]);
}

void AnimalMathEntityPlusService::HintAtWrongCount()
{
    const int side = MistakeOn(Machine::Left) != CheckState::None ? Machine::Left : Machine::Right;
    if (MistakeOn(side) == CheckState::None || !mReminderClock.IsDue(mTimesHinted[int(MistakeOn(side))]))
        return;
    const PlusReading::Field& reading = mReading.addends[side];
    if (mHasOldCards[side] && !mCountsOldCards[side]) // The child may have counted on from them.
        ReplaceDialog(kOldCardsReminder);
    else if (reading.isReached && reading.value < Machine::instance->Addend(side).Asked())
        ZooWords::Voice(kIntoField);
    else
        Start(Machine::instance->Addend(side).TwinkleFoodAnimation(reading.value));
}

void AnimalMathEntityPlusService::ReplaceDialog(std::string_view name)
{
    if (mDialog)
        mDialog->Close();
    if (!name.empty())
        mDialog = KeeperDialog::Open(name, object());
}

/// Of the fields, the lesson has only those in which no card of the right kind lies.
void AnimalMathEntityPlusService::ShowGamePlayTipDialog(const PlusReading& board)
{
    const bool takesCounting = TakesCountingCards();
    const char* const voices[] = {takesCounting ? "zuri_106" : "zuri_109", takesCounting ? "zuri_107" : "zuri_110",
                                  "zuri_108"};
    GamePlayTipsDialog::Lesson lesson{
        takesCounting ? "jf_caozuo1" : "jf_caozuo2", {"wrong_card"}, {this, &AnimalMathEntityPlusService::EnableSDK}};
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum})
        if (board[field].cards == 0)
            lesson.voices.emplace_back(board[field].isReached ? kIntoField : voices[field]);
    GamePlayTipsDialog::Teach(gamePlayDialog, *this, std::move(lesson));
}

} // namespace AnimalMath
