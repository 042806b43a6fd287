#include "games/animalmath/plus/animal_math_entity_plus_service.h"

#include "foundation/log/log.h"
#include "games/animalmath/plus/animal_math_entity_plus_controller.h"
#include "games/animalmath/plus/animal_math_entity_plus_manager.h"
#include "games/animalmath/plus/machine_guide.h"

namespace AnimalMath {
namespace {

constexpr int kFirstReminder = 15, kFirstCountHint = 10;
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
    BoardReader::OnCreated();
    instance = this;
    AnimalMathService::SetBackboard(AnimalMathService::MathBackboard::PLUS);
    ResetTimesData(kFirstReminder);
}

bool AnimalMathEntityPlusService::IsQuestionOpen() const
{
    return enableSDK &&
           AnimalMathEntityPlusManager::instance->GetGameState() == AnimalMathEntityPlusManager::State::Playing;
}

bool AnimalMathEntityPlusService::IsBusy() const
{
    return Machine::instance->IsBusy();
}

void AnimalMathEntityPlusService::OnFrame()
{
    BoardReader::OnFrame();
    if (!IsQuestionOpen())
        return;
    if (couldShowBtn && !IsBusy() && IsUpToDate())
        Machine::instance->ShowCheckBtn();
    if (Machine::instance->isRunGuide)
        return;
    if (mPatience.IsOver())
        AskAgainAfterLook();
    if (IsUpToDate()) // Else the board may look different by now.
        RemindIfDue();
}

void AnimalMathEntityPlusService::AskAgain()
{
    if (!IsQuestionOpen())
        return;
    const Ref<KeeperDialog> dialog = gamePlayDialog ? Ref<KeeperDialog>(gamePlayDialog) : mDialog;
    if (dialog && !dialog->IsClosing()) {
        if (!dialog->IsAboutToSpeak()) // That will be said from the start.
            dialog->Speak();
    } else if (couldShowBtn) {
        Voice(IsLaid(Machine::Sum) ? "zuri_134" : "zuri_80");
    } else if (const std::optional<int> field = FieldToMend()) {
        mReminders.seconds = 0;
        Remind(*field);
    }
}

Routine AnimalMathEntityPlusService::ContinueRecognition(float delay)
{
    co_await Seconds(delay);
    AnimalMathService::SetMotionOneshot();
}

Routine AnimalMathEntityPlusService::PointOutButton()
{
    co_await LookAgain();
    if (IsQuestionOpen() && couldShowBtn && IsLaid(Machine::Sum))
        Voice("zuri_134");
}

int AnimalMathEntityPlusService::SumLying() const
{
    return Lying() ? ReadPlusBoard(*Lying(), GameDataManager::instance.curPlusGameMode).sum.value : 0;
}

void AnimalMathEntityPlusService::AskAgainAfterLook()
{
    Start(AskAfterLook({this, &AnimalMathEntityPlusService::AskAgain}));
}

bool AnimalMathEntityPlusService::IsRight(const MathCards& cards) const
{
    const PlusReading board = ReadPlusBoard(cards, GameDataManager::instance.curPlusGameMode);
    const auto isLaid = [&](Machine::Field field) { return board[field].value == Machine::instance->Asked(field); };
    return !board.hasWrongKind && isLaid(Machine::Left) && isLaid(Machine::Right) && isLaid(Machine::Sum);
}

void AnimalMathEntityPlusService::OnLooked()
{
    if (enableSDK && Lying() && !IsQuestionOpen())
        Log::I("no playing state!!");
}

void AnimalMathEntityPlusService::TakeCards(const MathCards& cards, bool hasChanged)
{
    Log::D("===========================>>>>{}", cards.size());
    if (cards.empty())
        Log::I("do ---> 未发现食物卡片！");
    const PlusGameMode mode = GameDataManager::instance.curPlusGameMode;
    const PlusReading whole = ReadPlusBoard(cards, mode), laid = ReadPlusBoard(WithoutOldCards(cards), mode);
    // A guide takes its cards whatever else lies there.
    if (laid.hasWrongKind && !Machine::instance->isRunGuide) {
        SetState(State::GamePlayTypeError);
        return ShowGamePlayTipDialog(whole, hasChanged);
    }
    if (gamePlayDialog)
        gamePlayDialog->Dismiss();

    TakeReading(whole, laid);
    ShowLaidFields();
    if (Machine::instance->isRunGuide)
        return HelpGuided(hasChanged);
    SetState(!IsFilled(Machine::Left)    ? State::NoPlusLeftCard
             : !IsFilled(Machine::Right) ? State::NoPlusRightCard
             : !IsFilled(Machine::Sum)   ? State::NoSumCard
                                         : State::AllRight);
    const std::optional<int> field = FieldToMend();
    if (hasChanged)
        ResetTimesData(field && IsFilled(*field) ? kFirstCountHint : kFirstReminder);
    couldShowBtn = !field;
    if (!couldShowBtn)
        Machine::instance->HideCheckBtn();
    if (hasChanged)
        mSampler.CollectPic(couldShowBtn);
}

/// What lay in a field before the question counts only if it helps. Then the child goes on from there.
void AnimalMathEntityPlusService::TakeReading(const PlusReading& whole, const PlusReading& laid)
{
    // The guide names what is missing in words that are true of a card of the wrong kind, however long that lies there.
    mReading.hasWrongKind = whole.hasWrongKind;
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum}) {
        const int asked = Machine::instance->Asked(field);
        const bool canBeAddedTo = TakesCountingCards() && field != Machine::Sum && whole[field].value < asked;
        mAreOldCardsInTheWay[field] = whole[field].cards != laid[field].cards && !canBeAddedTo;
        const bool isLaidAnew = laid[field].cards > 0 && laid[field].value == asked;
        mCountsOldCards[field] |= whole[field].value == asked;
        mReading[field] = mCountsOldCards[field] && !isLaidAnew ? whole[field] : laid[field];
    }
}

void AnimalMathEntityPlusService::ShowLaidFields()
{
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum})
        if (IsFilled(field))
            Machine::instance->ShowLaid(field, mReading[field].value);
        else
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

void AnimalMathEntityPlusService::HelpGuided(bool hasChanged)
{
    const bool hadTrouble = std::exchange(serviceState, State::None) != State::None;
    if (hadTrouble) {
        StopVoice();
        ReplaceDialog({});
        MachineGuide::instance->SetActive(true);
    }
    if (hasChanged || hadTrouble)
        MachineGuide::instance->RepeatStep();
}

std::string AnimalMathEntityPlusService::SentenceForTable(int field, const std::string& request, bool hasAsked) const
{
    if (!Lying() || IsLaid(field))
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
    mReading = {}; // Or the guide would take cards that have gone with the board for early ones.
    const State state = At(kBoardStates, int(trouble));
    if (!MachineGuide::instance->AskedField() || std::exchange(serviceState, state) == state)
        return;
    StopVoice();
    MachineGuide::instance->SetActive(false);
    ReplaceDialog(At(kBoardDialogs, int(trouble)));
}

std::optional<int> AnimalMathEntityPlusService::FieldToMend() const
{
    std::optional<int> first;
    for (const int field : {Machine::Left, Machine::Right, Machine::Sum}) {
        if (field == Machine::Sum ? IsFilled(field) : IsLaid(field))
            continue;
        // Old cards go before new ones are asked for, or those would go, too. What the child has begun is put right
        // first.
        if (NeedsClearing(field) || IsFilled(field))
            return field;
        if (!first)
            first = field;
    }
    return first;
}

bool AnimalMathEntityPlusService::NeedsClearing(int field) const
{
    return mAreOldCardsInTheWay[field] && !mCountsOldCards[field]; // Else the child has counted on from them.
}

void AnimalMathEntityPlusService::TakeTrouble(BoardTrouble trouble)
{
    if (!IsQuestionOpen() || IsBusy())
        return;
    if (Machine::instance->isRunGuide)
        return AskGuidedForBoard(trouble);
    if (trouble != BoardTrouble::None)
        SetState(At(kBoardStates, int(trouble)));
}

void AnimalMathEntityPlusService::SetState(State state)
{
    if (std::exchange(serviceState, state) == state)
        return;
    ResetTimesData(kFirstReminder);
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

void AnimalMathEntityPlusService::RemindIfDue()
{
    const std::optional<int> field = FieldToMend();
    if (field && Trouble() == BoardTrouble::None && !gamePlayDialog && mReminders.IsDue(*this))
        Remind(*field);
}

void AnimalMathEntityPlusService::Remind(int field)
{
    const auto& [cards, value, numbers, isReached] = mReading[field];
    if (NeedsClearing(field))
        ReplaceDialog(kOldCardsReminder);
    else if (isReached && value < Machine::instance->Asked(Machine::Field(field)))
        Voice(kIntoField);
    else if (cards == 0)
        ReplaceDialog((TakesCountingCards() ? kCountingCardReminders : kNumberCardReminders)[field]);
    else if (field == Machine::Sum) // It is one card.
        Voice("zuri_79");
    else
        Start(Machine::instance->Addend(field).TwinkleFoodAnimation(value));
}

void AnimalMathEntityPlusService::ReplaceDialog(std::string_view name)
{
    if (mDialog)
        mDialog->Close();
    if (!name.empty())
        mDialog = KeeperDialog::Open(name, object());
}

/// Of the fields, the lesson has only those in which no card of the right kind lies.
void AnimalMathEntityPlusService::ShowGamePlayTipDialog(const PlusReading& board, bool hasChanged)
{
    const bool takesCounting = TakesCountingCards();
    const char* const voices[] = {takesCounting ? "zuri_106" : "zuri_109", takesCounting ? "zuri_107" : "zuri_110",
                                  "zuri_108"};
    GamePlayTipsDialog::Lesson lesson{takesCounting ? "jf_caozuo1" : "jf_caozuo2", {"wrong_card"}};
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum})
        if (board[field].cards == 0)
            lesson.voices.emplace_back(board[field].isReached ? kIntoField : voices[field]);
    GamePlayTipsDialog::Teach(gamePlayDialog, *this, std::move(lesson), hasChanged);
}

} // namespace AnimalMath
