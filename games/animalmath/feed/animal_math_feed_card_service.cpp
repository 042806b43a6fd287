#include "games/animalmath/feed/animal_math_feed_card_service.h"

#include "engine/base/names.h"
#include "engine/input/input.h"
#include "foundation/log/log.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/feed/animal_math_number_guide.h"
#include "games/animalmath/feed/animal_math_plus_guider.h"
#include "games/animalmath/kit/visit.h"

namespace AnimalMath {
namespace {

constexpr int kFirstFoodReminder = 20, kFirstPairReminder = 15;
/// For so long the keeper talks about the number board undisturbed.
constexpr float kNoBoardSeconds = 3.1f, kWrongBoardSeconds = 3.2f;

using ReadState = AnimalMathFeedCardService::ServiceState;
/// By BoardTrouble.
constexpr std::array kStates = {ReadState::NoFood, ReadState::NoCardboard, ReadState::NoMatchPage,
                                ReadState::BoardSlipped};

AnimalMathFeedConroller& Feed()
{
    return *AnimalMathFeedConroller::instance;
}

bool TakesPairs()
{
    return GameDataManager::instance.TakesCardPairs();
}

} // namespace

COMPONENT(AnimalMathFeedCardService);

void AnimalMathFeedCardService::OnCreated()
{
    BoardReader::OnCreated();
    instance = this;
    ResetTimesData();
}

void AnimalMathFeedCardService::OnStarted()
{
    using enum AnimalMathService::MathBackboard;
    AnimalMathService::SetBackboard(GameDataManager::instance.IsPadPhase() ? PLUS : NUMBER);
}

void AnimalMathFeedCardService::OnFrame()
{
    BoardReader::OnFrame();
    RemindIfDue();
    BtnTest();
}

bool AnimalMathFeedCardService::IsQuestionOpen() const
{
    const Ref<AnimalMathNumberGuide>& guide = AnimalMathNumberGuide::instance;
    return guide ? guide->TakesCards() : Feed().IsQuestionOpen();
}

bool AnimalMathFeedCardService::IsBusy() const
{
    return !AnimalMathNumberGuide::instance && (pauseRecognition || Feed().IsPlateFilling());
}

Routine AnimalMathFeedCardService::ContinueRecognition(float delay)
{
    co_await Seconds(delay);
    pauseRecognition = false;
}

Routine AnimalMathFeedCardService::SetMotionOneshot(float delay)
{
    co_await Seconds(delay);
    AnimalMathService::SetMotionOneshot();
}

FeedReading AnimalMathFeedCardService::Read(const MathCards& cards)
{
    const Order& question = Feed().Question();
    return question.empty() ? FeedReading()
           : TakesPairs()   ? ReadCardPair(cards, question.front())
                            : ReadFoodCards(cards, question);
}

void AnimalMathFeedCardService::OnLooked()
{
    mLatest = Lying() ? Read(*Lying()) : FeedReading();
    if (!Lying() || AnimalMathNumberGuide::instance)
        return;
    if (mAskingForBoard.IsRunning()) { // Nobody has to hear that out.
        mAskingForBoard.Stop();
        pauseRecognition = false;
    }
    if (Feed().IsWaitingForBoard())
        OnBoardFound();
}

void AnimalMathFeedCardService::OnBoardFound()
{
    if (GameDataManager::instance.preSceneName != "AnimalMathPlus") // It has looked on since the last question.
        Zelto::CardMemory::Math.TakeChange();
    if (!Visit::IsGuideDue()) {
        StopVoice();
        Feed().dialogs->CloseBoardDialog();
        Feed().BeginQuestions();
    }
    if (!GameDataManager::instance.isCardboardPlaceRight && !std::exchange(isCheckedCardborad, true))
        Start(CheckBoardRight());
}

Routine AnimalMathFeedCardService::CheckBoardRight()
{
    Feed().ShowThingsPlate();
    if (!Visit::IsGuideDue())
        Feed().PlayPlateShakeAni();
    co_await Seconds(0.5);
    Feed().dialogs->CloseBoardDialog();
    co_await Seconds(0.3);
    GameDataManager::instance.isCardboardPlaceRight = true;
}

void AnimalMathFeedCardService::TakeCards(const MathCards& cards, bool hasChanged)
{
    if (AnimalMathNumberGuide::instance)
        return AnimalMathNumberGuide::instance->TakeCards(cards, hasChanged);
    if (cards.empty())
        Log::I("未发现食物卡片------！");
    else
        Log::I("卡片数量：{} || 食物名;{}|| {} ", cards.size(), Feed().GetFoodName(),
               LowerCase(MarshalHelper::NameOf(cards.front().type)));
    if (IsBoardGone()) // Not any more.
        SetServiceState(ServiceState::AllRight);
    if (hasChanged)
        ResetTimesData();

    const Reminder dueBefore = DueReminder();
    const FeedReading before = std::exchange(mReading, mLatest);
    if (mReading.isRight)
        Feed().StopRequest();
    const FilteredCards onBoard = (TakesPairs() ? FilterPairCards : FilterCard)(cards);
    MindOldCards(onBoard);
    if (mReading.hasUnusableCards)
        return ShowGamePlayTipsDialog(onBoard.foods.empty(), hasChanged);
    Feed().dialogs->DestoryGamePlayTipsDialog();

    if (TakesPairs())
        ShowPair(before, dueBefore);
    if (DueReminder() != dueBefore) // It speaks of cards that are gone.
        Feed().dialogs->CloseReminder();
    const bool isEmpty = mReading.plate.empty() && !mReading.food && !mReading.number;
    SetServiceState(isEmpty ? ServiceState::NoFood : ServiceState::AllRight);
    if (hasChanged)
        mSampler.CollectPic(mReading.isRight);
    Feed().ShowTypesThingsPlate(mReading.plate);
}

/// What lay on the board before the question is no answer to it, unless it happens to be right.
void AnimalMathFeedCardService::MindOldCards(const FilteredCards& onBoard)
{
    bool hasNew = false, hasUseless = false;
    for (const MathCards& list : {onBoard.foods, onBoard.invalidCardList})
        for (const MathCard& card : list) {
            hasNew |= !IsOld(card);
            hasUseless |= IsOld(card) && !IsAskedFor(card, Feed().Question(), TakesPairs());
        }
    const auto isSurplus = [this](const Portion& portion) {
        return std::ranges::count(mReading.plate, portion.food) > portion.count;
    };
    const bool areTooMany = mReading.hasUnusableCards || std::ranges::any_of(Feed().Question(), isSurplus);
    // Whoever joins a new card to an old one means both.
    mAreOldCardsInTheWay = !mReading.isRight && (hasNew ? hasUseless && !mReading.isJoined : hasUseless || areTooMany);
    if (!hasNew && !mReading.isRight && (mAreOldCardsInTheWay || !TakesPairs()))
        mReading = {};
    else if (mAreOldCardsInTheWay && TakesPairs()) // Two pairs would be taken for one.
        mReading = {.hasUnusableCards = true};
    mReading.errorReason.oldCards = mAreOldCardsInTheWay;
}

void AnimalMathFeedCardService::ShowGamePlayTipsDialog(bool isFoodMissing, bool hasChanged)
{
    if (!Feed().dialogs->ShowGamePlayTipDialog(mReading.errorReason, isFoodMissing, hasChanged))
        return;
    Feed().HideFeedBtn();
    Feed().StopRequest();
    Feed().prompt->DisShowPlayTwoTips();
    Feed().dialogs->CloseReminder();
    ResetTimesData();
}

void AnimalMathFeedCardService::ShowPair(const FeedReading& before, Reminder dueBefore)
{
    const auto& [food, number] = std::pair(mReading.food, mReading.number);
    if (mReading.isJoined || (!food && !number))
        return Feed().prompt->DisShowPlayTwoTips();
    if (food == before.food && number == before.number && mReading.isJoined == before.isJoined)
        return;
    // A reminder of what is still missing is said to its end, and only once.
    const bool isReminded = Feed().dialogs->IsAskingForCards() && DueReminder() == dueBefore;
    Feed().dialogs->CloseReminder(isReminded);
    if (!before.isJoined || !food || !number) // A pair that was joined and is pulled apart needs no showing how.
        Feed().prompt->ShowPlayTwoTips(food, number, !isReminded);
}

void AnimalMathFeedCardService::TakeTrouble(BoardTrouble trouble)
{
    if (AnimalMathNumberGuide::instance)
        return AnimalMathNumberGuide::instance->OnBoardTrouble(trouble);
    const bool isPadPhase = GameDataManager::instance.IsPadPhase();
    if (IsBusy() || (isPadPhase && Visit::IsGuideDue()))
        return;
    if (Feed().IsQuestionOpen())
        ClearPlate();
    else if (!Feed().IsWaitingForBoard() || trouble == BoardTrouble::None)
        return;
    SetServiceState(At(kStates, int(trouble)));
}

void AnimalMathFeedCardService::SetServiceState(ServiceState state)
{
    Log::I("serviceState == state:{} {}", MarshalHelper::NameOf(serviceState), MarshalHelper::NameOf(state));
    if (std::exchange(serviceState, state) == state)
        return;
    switch (state) {
    case ServiceState::Tips: Feed().dialogs->PlayFeedTipDialog(); break;
    case ServiceState::NoCardboard:
    case ServiceState::NoMatchPage:
    case ServiceState::BoardSlipped:
        AskForBoard(BoardTrouble(std::ranges::find(kStates, state) - kStates.begin()));
        break;
    case ServiceState::NoFood:
    case ServiceState::AllRight:
        ResetTimesData();
        Feed().dialogs->CloseReminder();
        Feed().dialogs->CloseBoardDialog();
        break;
    case ServiceState::Playing:
    case ServiceState::UpdatePlate: break;
    }
}

void AnimalMathFeedCardService::ClearPlate()
{
    mReading = {};
    Feed().ShowTypesThingsPlate({});
}

bool AnimalMathFeedCardService::IsBoardGone() const
{
    return std::ranges::count(kStates, serviceState) > 0 && serviceState != ServiceState::NoFood;
}

void AnimalMathFeedCardService::AskForBoard(BoardTrouble trouble)
{
    ResetTimesData();
    Feed().StopRequest();
    StopVoice();
    Feed().prompt->DisShowPlayTwoTips();
    Feed().HideFeedBtn();
    const GameDataManager& game = GameDataManager::instance;
    FeedDialogs& keeper = *Feed().dialogs;
    keeper.DestoryGamePlayTipsDialog(); // Or it would go on asking for cards on a board that isn't there.
    keeper.CloseReminder();
    keeper.AskForBoard(trouble);

    const bool waitsForKeeper = !game.IsPadPhase() && !game.isCardboardPlaceRight;
    PauseRecognition();
    mAskingForBoard = Start(ContinueRecognition(0.5f + (!waitsForKeeper                    ? 0
                                                        : trouble == BoardTrouble::Missing ? kNoBoardSeconds
                                                                                           : kWrongBoardSeconds)));
}

void AnimalMathFeedCardService::ResetTimesData()
{
    BoardReader::ResetTimesData(TakesPairs() ? kFirstPairReminder : kFirstFoodReminder);
}

AnimalMathFeedCardService::Reminder AnimalMathFeedCardService::DueReminder() const
{
    return mAreOldCardsInTheWay ? &FeedDialogs::PlayOldCards
           : !TakesPairs()      ? &FeedDialogs::PlayNoFood1Dialog
           : !mReading.food     ? &FeedDialogs::PlayNoFood2Dialog1
           : !mReading.number   ? &FeedDialogs::PlayNoFood2Dialog2
           : !mReading.isJoined ? &FeedDialogs::PlayNoFood2Dialog3
                                : nullptr;
}

void AnimalMathFeedCardService::RemindIfDue()
{
    const bool isWaiting =
        Feed().IsQuestionOpen() && Trouble() == BoardTrouble::None && !IsBoardGone() && mReading.plate.empty();
    if (!isWaiting || Feed().dialogs->IsShowGamePlayDialog() || Feed().IsSayingRequest() || !mReminders.IsDue(*this))
        return;
    Feed().HideFeedBtn();
    (*Feed().dialogs.*DueReminder())();
}

/// The number row of a keyboard stands in for the board.
void AnimalMathFeedCardService::BtnTest()
{
    const auto pressed = [](Key key) { return Input::WasKeyPressed(key) && !Visit::IsGuideDue(); };
    if (pressed(Key::Digit1))
        SetServiceState(ServiceState::NoCardboard);
    if (pressed(Key::Digit2))
        SetServiceState(ServiceState::NoMatchPage);
    if (pressed(Key::Digit3) && Feed().IsWaitingForBoard())
        OnBoardFound();
    if (GameDataManager::instance.IsAddition())
        return;
    if (pressed(Key::Digit4)) {
        ClearPlate();
        SetServiceState(ServiceState::NoFood);
    }
    for (const Key key : {Key::Digit5, Key::Digit6, Key::Digit7})
        if (pressed(key) && GameDataManager::instance.curNumberGameMode == Area::Grassland) {
            mReading = {};
            if (key != Key::Digit5)
                mReading.food = 0;
            if (key == Key::Digit7)
                mReading.number = 1;
        }
}

} // namespace AnimalMath
