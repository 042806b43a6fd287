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

bool IsAnyGuidePresent()
{
    return AnimalMathNumberGuide::instance || AnimalMathPlusGuider::instance;
}

} // namespace

COMPONENT(AnimalMathFeedCardService);

void AnimalMathFeedCardService::OnCreated()
{
    instance = this;
    AnimalMathService::AddOnMathCallback({this, &AnimalMathFeedCardService::OnMath});
    AnimalMathService::AddOnExceptionCallback({this, &AnimalMathFeedCardService::OnException});
    if (GameDataManager::instance.preSceneName != "AnimalMathPlus") // It has looked on since the last question.
        mJudged.BeginGame();
    ResetTimesData();
}

void AnimalMathFeedCardService::OnStarted()
{
    if (AnimalMathPlusGuider::instance)
        return;
    using enum AnimalMathService::MathBackboard;
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    AnimalMathService::SetBackboard(GameDataManager::instance.IsPadPhase() ? PLUS : NUMBER);
    AnimalMathService::Enable();
}

void AnimalMathFeedCardService::OnFrame()
{
    if (!IsAnyGuidePresent() && !Feed().dialogs->IsShowGamePlayDialog()) {
        UpdateServiceState();
        UpdateNumberGame2Card();
    }
    if (!pauseRecognition)
        BtnTest();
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

void AnimalMathFeedCardService::ReadAgain(float continueDelay)
{
    Start(ContinueRecognition(continueDelay));
    Start(SetMotionOneshot(0.2f));
}

Routine AnimalMathFeedCardService::LookAgain()
{
    mHasRead = false;
    return ZooWords::LookAgain([this] { return mHasRead && !isDoingUpdatePlate; });
}

void AnimalMathFeedCardService::OnPlateUpdated()
{
    isDoingUpdatePlate = pauseRecognition = false;
    // A child goes on laying cards while the plate fills, and then keeps still.
    if (std::exchange(mHasMissedReading, false)) {
        mReading = {};
        mHasRead = false;
        AnimalMathService::SetMotionOneshot();
    }
}

bool AnimalMathFeedCardService::AcceptReading()
{
    if (AnimalMathNumberGuide::instance || !IsEnabled())
        return false;
    const bool isBusy = pauseRecognition || isDoingUpdatePlate;
    mHasMissedReading = isBusy && Feed().IsQuestionOpen();
    return !isBusy;
}

void AnimalMathFeedCardService::OnMath(const MathCards& seen)
{
    const MathCards cards = GameDataManager::instance.TakesCardPairs() ? WithPartnersBeneath(seen) : seen;
    mHasRead = true;
    const FeedReading reading = Feed().Question().empty() ? FeedReading() : Read(cards);
    mLiesRight = reading.isRight;
    if (AnimalMathNumberGuide::instance) // It alone acts on the cards.
        return;
    if (mAskingForBoard.IsRunning()) { // Nobody has to hear that out.
        mAskingForBoard.Stop();
        pauseRecognition = false;
    }
    if (!AcceptReading())
        return mJudged.Notice(Remembered(cards));
    OnBoardFound();
    if (!Feed().IsQuestionOpen())
        return mJudged.Notice(Remembered(cards));
    Judge(cards, reading);
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_MOTION);
    AnimalMathService::Enable();
}

void AnimalMathFeedCardService::OnBoardFound()
{
    if (Feed().IsWaitingForBoard() && !Visit::IsGuideDue()) {
        PauseRecognition();
        StageWords::StopVoice();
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

FeedReading AnimalMathFeedCardService::Read(const MathCards& cards)
{
    return GameDataManager::instance.TakesCardPairs() ? ReadCardPair(cards, Feed().Question().front())
                                                      : ReadFoodCards(cards, Feed().Question());
}

void AnimalMathFeedCardService::Judge(const MathCards& cards, const FeedReading& reading)
{
    if (cards.empty())
        Log::I("未发现食物卡片------！");
    else
        Log::I("卡片数量：{} || 食物名;{}|| {} ", cards.size(), Feed().GetFoodName(),
               LowerCase(MarshalHelper::NameOf(cards.front().type)));
    if (IsBoardGone()) // Not any more.
        SetServiceState(ServiceState::AllRight);
    const bool takesPairs = GameDataManager::instance.TakesCardPairs();
    const Reminder dueBefore = DueReminder();
    mReading = reading;
    if (mReading.isRight)
        Feed().StopRequest();
    mJudged.Judge(Remembered(cards));
    const FilteredCards onBoard = (takesPairs ? FilterPairCards : FilterCard)(cards);
    MindOldCards(onBoard);
    if (mReading.hasUnusableCards)
        return ShowGamePlayTipsDialog(onBoard.foods.empty());
    Feed().dialogs->DestoryGamePlayTipsDialog();
    takesPairs ? ShowPair(dueBefore) : ShowFoods();
    if (DueReminder() != dueBefore) // It speaks of cards that are gone.
        Feed().dialogs->CloseReminder();
}

/// What lay on the board before the question is no answer to it, unless it happens to be right.
void AnimalMathFeedCardService::MindOldCards(const FilteredCards& onBoard)
{
    const bool takesPairs = GameDataManager::instance.TakesCardPairs();
    bool hasNew = false, hasUseless = false;
    for (const MathCards& list : {onBoard.foods, onBoard.invalidCardList})
        for (const MathCard& card : list) {
            const bool isOld = mJudged.IsLeftOver(Remembered(card));
            hasNew |= !isOld;
            hasUseless |= isOld && !IsAskedFor(card, Feed().Question(), takesPairs);
        }
    const bool isAnyThere = !onBoard.foods.empty() || !onBoard.invalidCardList.empty();
    // Whoever joins a new card to an old one means both.
    mAreOldCardsInTheWay = !mReading.isRight && ((hasUseless && !mReading.isJoined) || (isAnyThere && !hasNew));
    if (!mAreOldCardsInTheWay)
        return;
    if (!hasNew)
        mReading = {};
    else if (takesPairs) // Two pairs would be taken for one.
        mReading = {.hasUnusableCards = true};
    mReading.errorReason.oldCards = true;
}

void AnimalMathFeedCardService::ShowGamePlayTipsDialog(bool isFoodMissing)
{
    // The reading goes on, so that the dialog leaves as soon as the cards have been put right.
    const Action lookAgain{this, [this] { ReadAgain(0.5f); }};
    if (!Feed().dialogs->ShowGamePlayTipDialog(mReading.errorReason, isFoodMissing, lookAgain))
        return;
    Feed().HideFeedBtn();
    Feed().StopRequest();
    Feed().dialogs->CloseReminder();
    ResetTimesData();
}

void AnimalMathFeedCardService::ShowFoods()
{
    if (mReading.plate.empty()) {
        SetServiceState(ServiceState::NoFood);
        pauseRecognition = false;
        return;
    }
    NoticeCards();
    UpdatePlate();
}

void AnimalMathFeedCardService::ShowPair(Reminder dueBefore)
{
    isHasFoodCard = mReading.food.has_value();
    isHasNumberCard = mReading.number.has_value();
    if (!isHasFoodCard && !isHasNumberCard) {
        SetServiceState(ServiceState::NoFood);
        Feed().prompt->DisShowPlayTwoTips();
        return UpdatePlate();
    }

    // A reminder of what is still missing is said to its end, and only once.
    const bool isReminded = Feed().dialogs->IsAskingForCards() && !mReading.isJoined && DueReminder() == dueBefore;
    NoticeCards(isReminded);
    ResetTimesData();
    // A pair that was joined and is pulled apart needs no showing how.
    const bool wasJoined = std::exchange(isConnectCard, mReading.isJoined);
    if (mReading.isJoined)
        Feed().prompt->DisShowPlayTwoTips();
    else if (!wasJoined || !isHasFoodCard || !isHasNumberCard)
        Feed().prompt->ShowPlayTwoTips(mReading.food, mReading.number, !isReminded);
    UpdatePlate();
}

void AnimalMathFeedCardService::NoticeCards(bool reminderSpeaksOn)
{
    Feed().dialogs->CloseReminder(reminderSpeaksOn);
    if (serviceState != ServiceState::UpdatePlate)
        SetServiceState(ServiceState::AllRight);
}

void AnimalMathFeedCardService::UpdatePlate()
{
    mSampler.CollectPic(mReading.isRight);
    SetServiceState(ServiceState::UpdatePlate);
    PauseRecognition();
    isDoingUpdatePlate = true;
    Feed().ShowTypesThingsPlate(mReading.plate);
}

void AnimalMathFeedCardService::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    const BoardTrouble trouble = ReportFailure(type, code, message);
    mHasRead = true;
    mLiesRight = false;
    if (AnimalMathNumberGuide::instance)
        return AnimalMathNumberGuide::instance->OnBoardTrouble(trouble);
    if (AnimalMathPlusGuider::instance)
        return AnimalMathPlusGuider::instance->OnBoardTrouble(trouble);
    const bool isPadPhase = GameDataManager::instance.IsPadPhase();
    if (!AcceptReading() || (isPadPhase && Visit::IsGuideDue()))
        return;

    if (isPadPhase || Feed().IsWaitingForBoard()) {
        if (trouble != BoardTrouble::None)
            SetServiceState(At(kStates, int(trouble)));
        AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    } else if (Feed().IsQuestionOpen()) {
        SetServiceState(At(kStates, int(trouble)));
    }
}

void AnimalMathFeedCardService::SetServiceState(ServiceState state)
{
    Log::I("serviceState == state:{} {}", MarshalHelper::NameOf(serviceState), MarshalHelper::NameOf(state));
    if (std::exchange(serviceState, state) == state)
        return;
    if (state != ServiceState::AllRight && state != ServiceState::Tips)
        PauseRecognition();

    switch (state) {
    case ServiceState::Tips: Feed().dialogs->PlayFeedTipDialog(); break;
    case ServiceState::NoCardboard:
    case ServiceState::NoMatchPage:
    case ServiceState::BoardSlipped:
        if (Feed().IsQuestionOpen())
            ClearPlate();
        OnBoardTrouble(BoardTrouble(std::ranges::find(kStates, state) - kStates.begin()));
        break;
    case ServiceState::NoFood:
        Feed().dialogs->CloseBoardDialog();
        ClearPlate();
        break;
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
    // Or a pair that was lost to a failed reading would leave the child without button and without reminder.
    isHasFoodCard = isHasNumberCard = isConnectCard = false;
    ResetTimesData();
    Feed().ShowTypesThingsPlate({});
}

bool AnimalMathFeedCardService::IsBoardGone() const
{
    return std::ranges::count(kStates, serviceState) > 0 && serviceState != ServiceState::NoFood;
}

void AnimalMathFeedCardService::OnBoardTrouble(BoardTrouble trouble)
{
    mReminderClock.seconds = 0;
    Feed().StopRequest();
    StageWords::StopVoice();
    Feed().HideFeedBtn();
    const GameDataManager& game = GameDataManager::instance;
    FeedDialogs& keeper = *Feed().dialogs;
    keeper.DestoryGamePlayTipsDialog(); // Or it would go on asking for cards on a board that isn't there.
    keeper.CloseReminder();
    keeper.AskForBoard(trouble);

    const bool waitsForKeeper = !game.IsPadPhase() && !game.isCardboardPlaceRight;
    mAskingForBoard = Start(ContinueRecognition(0.5f + (!waitsForKeeper                    ? 0
                                                        : trouble == BoardTrouble::Missing ? kNoBoardSeconds
                                                                                           : kWrongBoardSeconds)));
}

void AnimalMathFeedCardService::ResetTimesData()
{
    mReminderClock.Restart(GameDataManager::instance.TakesCardPairs() ? kFirstPairReminder : kFirstFoodReminder);
    mTimesReminded = 0;
}

void AnimalMathFeedCardService::UpdateServiceState()
{
    if (serviceState == ServiceState::NoFood && !GameDataManager::instance.TakesCardPairs())
        RemindIfDue();
}

void AnimalMathFeedCardService::UpdateNumberGame2Card()
{
    if (!GameDataManager::instance.TakesCardPairs() || !GameDataManager::instance.isCardboardPlaceRight ||
        IsBoardGone())
        return;
    if (!isHasFoodCard || !isHasNumberCard || !isConnectCard)
        RemindIfDue();
}

AnimalMathFeedCardService::Reminder AnimalMathFeedCardService::DueReminder() const
{
    return mAreOldCardsInTheWay                          ? &FeedDialogs::PlayOldCards
           : !GameDataManager::instance.TakesCardPairs() ? &FeedDialogs::PlayNoFood1Dialog
           : !isHasFoodCard                              ? &FeedDialogs::PlayNoFood2Dialog1
           : !isHasNumberCard                            ? &FeedDialogs::PlayNoFood2Dialog2
                                                         : &FeedDialogs::PlayNoFood2Dialog3;
}

void AnimalMathFeedCardService::RemindIfDue()
{
    if (Feed().IsSayingRequest() || !mReminderClock.IsDue(mTimesReminded))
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
    if (pressed(Key::Digit3))
        OnBoardFound();
    if (GameDataManager::instance.IsAddition())
        return;
    if (pressed(Key::Digit4))
        SetServiceState(ServiceState::NoFood);
    for (const Key key : {Key::Digit5, Key::Digit6, Key::Digit7})
        if (pressed(key) && GameDataManager::instance.curNumberGameMode == Area::Grassland)
            isHasFoodCard = key != Key::Digit5, isHasNumberCard = key == Key::Digit7, isConnectCard = false;
}

} // namespace AnimalMath
