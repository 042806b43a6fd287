/*
 * Runs the feeding scene from the animal's entrance to the return to the map. The manager goes
 * from Show, through Tips if they are not yet done, to Playing and Result. While it is in Playing,
 * the card service boils each report down to a few flags and offers the food to the controller,
 * which shows the button. A press starts Answer, which looks once more and then reads those flags:
 * the right food leads to Result, anything else to asking again. The parts reach each other
 * through static instances set in OnCreated, so these must exist before the first state is set.
 */
#include "games/animalmath/puzzle/feed_game.h"

#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/kit/math_cards.h"
#include "games/animalmath/puzzle/feed_controller.h"
#include "shell/kit/fit/fits_screen.h"

namespace Zelto::AnimalPuzzle {
namespace {

// BoardService keeps only a reference to this, so it has to outlive the service.
constexpr BoardService::Board kFeedBoard{
    .id = "1",
    .noBoardVoice = "pimbo_16",
    .wrongBoardVoice = "pimbo_17",
    .emptyVoice = "pimbo_18",
    .emptyPauseSeconds = 4.5f,
    .emptyReminderSeconds = 20,
    .noBoardStatus = "异常：没有放板子！",
    .wrongBoardStatus = "异常：板子放错啦！",
    .testCaptions = {"有纸板", "无纸板", "是喂食板", "不是喂食板", "有食物", "没有食物"}};

// The sum of the waits in Eat: 0.5 to the mouth, then 0.5 and 2.5. Change them together.
constexpr float kSecondsToEat = 3.5f;
constexpr AnimalMath::Commons::Region kPlate{0.2, 0.3, 0.8, 0.75}; ///< As it is printed on the board.

bool LiesOnPlate(const CardMemory::Card& card)
{
    const Rect2f place = CardMemory::Card::GetRect(card.coordinates);
    return AnimalMath::AnimalMathSDKUtils::isPolynInRect({place.left, place.top, place.right, place.bottom}, kPlate);
}

FeedController& Diner()
{
    return *FeedController::instance;
}

} // namespace

COMPONENT(AnimalFeedManager);
COMPONENT(AnimalFeedCardService);
COMPONENT(AnimalFeedController);

void AnimalFeedManager::OnCreated()
{
    instance = this;
    Get<Button>("Back")->onClick.Add(Back);
}

void AnimalFeedManager::Back()
{
    GameSceneManager::TransferTo("03.Home", "LoadSceneWithLeave");
}

void AnimalFeedManager::OnStarted()
{
    Diner().SetAnimal(GameDataManager::instance.curLevel);
    FeedController::SetSDKAnimalID(GameDataManager::instance.curLevel);
    SetState(State::Show);
}

void AnimalFeedManager::SetState(State state)
{
    // Setting the same state again starts nothing, so no routine runs twice. Playing has no branch
    // below: it only makes IsPlaying true.
    if (std::exchange(gameState, state) == state)
        return;
    if (state == State::Show)
        Start(AnimalFeedController::instance->PlayEnterFeedAnim());
    else if (state == State::Tips)
        Start(AnimalFeedController::instance->PlayTips());
    else if (state == State::Result)
        BackLevelMap();
}

void AnimalFeedManager::BackLevelMap()
{
    GameDataManager::instance.preSceneName = Scene::Name();
    GameSceneManager::LoadSceneAsync("AnimalMap");
}

AnimalFeedCardService::AnimalFeedCardService() : BoardService(kFeedBoard) {}

void AnimalFeedCardService::OnCreated()
{
    instance = this;
    mTable.BeginQuestion();
    AnimalService::AddOnFeedCallback({this, &AnimalFeedCardService::OnFeed});
    // The override hides the base's own setup, which registers for exceptions and sets the board's
    // id.
    BoardService::OnCreated();
}

bool AnimalFeedCardService::IsPlaying() const
{
    return AnimalFeedManager::instance->GetState() == AnimalFeedManager::State::Playing;
}

void AnimalFeedCardService::OnEmptyBoard()
{
    Diner().EmptyTableFood();
    Show(AnimalFeedController::instance->bubble); // The child is asked what that shows.
}

void AnimalFeedCardService::SayWhatToDo()
{
    // The number comes first: with honey and fish before the bear cub the target is among the
    // cards, yet the child is asked for one card.
    if (!CheckCardCounts())
        Diner().AskForOne();
    else if (GetIsTargetFood()) // Only the button is left to be pressed.
        Voice("pimbo_15_button");
    else
        Diner().SetFeedTargetFood();
}

// Narrows the cards to those meant as an answer, decides whether to believe them, and only then
// changes state and flags. With honey on the plate and fish beside it, the bear cub's answer is
// honey alone, which is right and needs no second look.
void AnimalFeedCardService::OnFeed(const std::vector<AnimalService::FoodCard>& seen)
{
    CardMemory::Cards cards;
    for (const AnimalService::FoodCard& card : seen)
        cards.push_back({{card.position.begin(), card.position.end()}, card.text});
    // The memory is shown all the cards, before any are dropped below.
    mTable.Notice<AnimalService>(cards);
    const auto isTarget = [](const CardMemory::Card& card) {
        return std::ranges::count(Diner().RightFoods(), card.text) > 0;
    };
    CardMemory::Cards onPlate = cards;
    std::erase_if(onPlate, std::not_fn(LiesOnPlate));
    // With an empty plate all cards are judged. If each is a right food none is dropped, so a
    // right card counts even when it has not been moved.
    if (!std::ranges::all_of(onPlate.empty() ? cards : onPlate, isTarget)) // What the last animal got is no answer.
        std::erase_if(cards, std::bind_front(&CardMemory::IsUntouched, &mTable));
    // Cards beside the plate count only as long as none lies on it.
    if (std::ranges::any_of(cards, LiesOnPlate))
        std::erase_if(cards, std::not_fn(LiesOnPlate)); // Those were put aside.
    const bool isRight = std::ssize(cards) == Diner().GetBubbleFoodCounts() && std::ranges::all_of(cards, isTarget);
    // What is wrong has been seen twice if the table is sure.
    const bool isSure = IsSure(onPlate.empty() ? ServiceState::NoFood : ServiceState::AllRight, 1);
    // A right answer passes without waiting for the table. TakesResult stands last and so is asked
    // only about reports that are believed.
    if (!(isRight || (isSure && mTable.IsSure())) || !TakesResult())
        return;
    if (mTable.IsSure())
        mTable.TakeChange();
    // Also reached when the only cards were left over from before. The flags and mFoods then keep
    // their old values, so HasAnswer must be asked along with them.
    if (cards.empty()) {
        mText->text = "未发现食物卡片！";
        return SetServiceState(ServiceState::NoFood);
    }
    isTargetFood = isCouldEat = false;
    sameAmount = std::ssize(cards) == Diner().GetBubbleFoodCounts();
    SetServiceState(ServiceState::AllRight);
    // Filled before HasFood is called, which compares it with the foods of the last press.
    mFoods.clear();
    for (const CardMemory::Card& card : cards)
        mFoods.insert(card.text);
    // With several cards the last one gives the text and the picture, while one match is enough
    // for a flag. Honey and bamboo for the bear cub set isTargetFood, but sameAmount is false and
    // so is IsRight.
    for (const CardMemory::Card& card : cards) {
        mText->text = fmt::format("识别到数量:{}\n卡片：{}\n", cards.size(), card.text);
        AnimalFeedController::instance->HasFood(card.text);
        isTargetFood |= isTarget(card);
        isCouldEat |= std::ranges::count(Diner().NeutralFoods(), card.text) > 0;
    }
}

void AnimalFeedCardService::OnTestButton(int number)
{
    if (!IsPlaying())
        return;
    switch (number) {
    case 5: AnimalFeedController::instance->HasFood("honey"); break;
    case 7:
    case 8: sameAmount = number == 7; break;
    // Puts the right picture on the table and falls through to set the flag. IsRight also needs
    // the count, which button 7 sets.
    case 9: Diner().TestSetRightTable(); [[fallthrough]];
    case 10: isTargetFood = number == 9; break;
    case 11:
    case 12: isCouldEat = number == 11; break;
    }
}

void AnimalFeedController::OnCreated()
{
    instance = this;
    answerBtn->Get<Button>()->onClick.Add({this, &AnimalFeedController::FeedOnClick});
    bubble->SetScale(0);
}

Routine AnimalFeedController::PlayEnterFeedAnim()
{
    Sequence()
        .Append(TweenScale(bg, 1, 2))
        .Join(TweenLocalY(bg, 0, 2))
        .Join(TweenScale(animal, 0.65f, 2))
        .Join(TweenLocalY(animal, 410, 2))
        .Append(TweenLocalY(table, -750, 1))
        .Append(TweenScale(bubble, 1, 0.4f));
    // The length of the sequence: 2 for the joined tweens, 1 for the table, 0.4 for the bubble.
    co_await Seconds(3.4);
    // The argument is evaluated first, so the wish is already being spoken when the look is asked
    // for.
    co_await AnimalService::LookAgain(Diner().SetFeedTargetFood());
    using State = AnimalFeedManager::State;
    AnimalFeedManager::instance->SetState(AnimalSave::GetSkipFeedTips() ? State::Playing : State::Tips);
}

Routine AnimalFeedController::PlayTips()
{
    mButtonVoice = "pimbo_15_button"; // One card is all that is to be laid.
    co_await Explain("pimbo_15", 10);
    // Noted only once Explain has ended; from then on the entrance leads straight to Playing.
    AnimalSave::FinishAnimalFeedTips();
    AnimalFeedManager::instance->SetState(AnimalFeedManager::State::Playing);
}

void AnimalFeedController::HasFood(const std::string& foodName)
{
    Diner().SetTableFood(foodName);
    // Further reports of the food being answered do not bring the button back. If fish was
    // offered, another report of fish changes nothing, while honey shows the button at once.
    if (!mAnswer.IsRunning() || AnimalFeedCardService::instance->Foods() != mAnsweredFoods)
        OfferButton();
}

/// Only the right food stops the reports, so the button may be back for another one while the animal still answers.
void AnimalFeedController::FeedOnClick()
{
    mAnsweredFoods = AnimalFeedCardService::instance->Foods();
    AnimalFeedCardService::instance->TakeAnswer();
    // The earlier answer may have been stopped with the food halfway to the mouth, so it is ended
    // first and the food put back after it.
    mAnswer.Stop();
    Diner().PutTableFoodBack();
    MinorEffect("Au#_card_02");
    Hide(answerBtn, bubble);
    mAnswer = Start(Answer());
}

Routine AnimalFeedController::Answer()
{
    // The flags may be older than the press, so they are read only after a new look.
    co_await AnimalService::LookAgain();
    AnimalFeedCardService& cards = *AnimalFeedCardService::instance;
    if (!cards.HasAnswer())
        AskAgain();
    else if (cards.IsRight())
        co_await PlayTargetFood();
    else if (cards.CheckCardCounts() && cards.GetCouldEat())
        co_await PlayCouldEat();
    else
        co_await PlayWrongFood();
}

// clang-format off
Routine AnimalFeedController::Eat()
{
                                                                          co_await Seconds(Diner().TableFoodMoveMouth());
    Diner().PlayEat();                                                    co_await Seconds(0.5);
    // The food vanishes half a second into the eating, and has its place and size back for the
    // next card.
    Diner().ResetTableFood();                                             co_await Seconds(2.5);
}

Routine AnimalFeedController::PlayTargetFood()
{
    const int level = GameDataManager::instance.curLevel;
    const bool grows = Diner().GetIsChildAnimal();
    if (grows) // Noted before it is thanked for: the tablet may be put away over the meal.
        AnimalSave::instance->SaveAnimalState(level, GameDataManager::OLD_ANIMAL);
    // Nothing here lifts this pause, so no later report or reminder disturbs the ending.
    AnimalFeedCardService::instance->PauseRecognition();  HideButton();   co_await Eat();
                                                                          // The food's name outlasts ResetTableFood, which
                                                                          // only hides the picture, so PlayRight can still
                                                                          // compare it.
                                                                          co_await Seconds(Diner().PlayRight());
    Diner().PlayIdle();                                                   co_await Seconds(2);
    if (grows) {
        // The age was saved above, so SetAnimal now creates the grown animal.
        Diner().SetAnimal(level);  Diner().PlayJoy();  StepForward();  Show(Get("Joy"));
    }
                                                                          co_await Seconds(1);
    if (grows) {
        Voice("pimbo_13");                                                co_await Seconds(3);
    }
    AnimalFeedManager::instance->SetState(AnimalFeedManager::State::Result);
}
// clang-format on

/// The grown animal swells up to its size, and takes the place of the table.
void AnimalFeedController::StepForward() const
{
    // Drops from the entrance's 0.65 to 0.4, so that there is room to grow. OutBack overshoots the
    // final size a little before settling, and the table is gone 0.2 seconds earlier.
    animal->SetScale(0.4f);
    TweenScale(animal, 0.7f * ScaleOnScreen(1, true), 0.8f).SetEase(Ease::OutBack);
    TweenLocalPosition(animal, {-110, 180, 0}, 0.8f);
    TweenLocalY(table, -1900, 0.6f);
}

Routine AnimalFeedController::PlayCouldEat()
{
    // Runs beside the meal; both must be over before the flags are read.
    const TaskHandle look = Start(AnimalService::LookAgain(kSecondsToEat));
    co_await Eat();
    co_await look;
    // Meanwhile the child may have laid what the animal would rather have, or several, or have taken all away.
    const AnimalFeedCardService& cards = *AnimalFeedCardService::instance;
    const bool isToldOtherwise = cards.IsRight() || !cards.HasAnswer();
    // If the bear cub ate fish and it still lies there alone, PlayNeutral speaks for 2.1 seconds.
    // With honey laid beside it there are two cards, and PlayWrong answers. With honey alone or
    // nothing left the animal stays silent.
    co_await Refuse(isToldOtherwise ? 0 : cards.CheckCardCounts() ? Diner().PlayNeutral() : Diner().PlayWrong());
}

Routine AnimalFeedController::PlayWrongFood()
{
    co_await Refuse(Diner().PlayWrong());
}

/// The animal speaks of the picture of its wish, so that is there from its first word.
Routine AnimalFeedController::Refuse(float secondsToSay)
{
    Show(bubble);
    // Set before the wait, so that a right card laid while the animal still speaks is noticed.
    AnimalFeedCardService::instance->TellOnceRight();
    co_await Seconds(secondsToSay);
    AskAgain();
}

void AnimalFeedController::AskAgain()
{
    Show(bubble);
    // With nothing to answer the button stays away until HasFood offers it.
    if (AnimalFeedCardService::instance->HasAnswer())
        Show(answerBtn);
    Diner().PlayIdle();
}

} // namespace Zelto::AnimalPuzzle
