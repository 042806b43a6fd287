/*
 * Splits the feeding game into a holder of its state, a judge of the food cards and a player of
 * the animal's reactions. The service writes its flags on accepted reports, and the controller
 * reads them after the button is pressed. The controller in turn moves the manager on, and the
 * manager's state decides whether the service takes reports at all.
 */
#pragma once

#include <set>

#include "games/animalmath/puzzle/board_service.h"
#include "games/kit/cards/card_memory.h"

// The scene "AnimalFeed": after its puzzle the animal asks for a food, and the child lays that card.

namespace Zelto::AnimalPuzzle {

class AnimalFeedManager final : public Component
{
public:
    enum class State
    {
        // The value before the start, so that setting Show counts as a change.
        None,
        Show,
        Tips,
        Playing,
        Result
    };
    static inline Ref<AnimalFeedManager> instance;

    State GetState() const { return gameState; }
    void SetState(State state);

private:
    void OnCreated() override;
    void OnStarted() override;
    static void Back();
    static void BackLevelMap();

    State gameState = State::None;
};

class AnimalFeedCardService final : public BoardService
{
public:
    static inline Ref<AnimalFeedCardService> instance;

    AnimalFeedCardService();

    // Of the latest report.
    bool CheckCardCounts() const { return sameAmount; }
    // True if at least one card is a right food; with several cards it proves nothing without
    // CheckCardCounts.
    bool GetIsTargetFood() const { return isTargetFood; }
    bool GetCouldEat() const { return isCouldEat; }
    bool IsRight() const override { return sameAmount && isTargetFood; }
    // Sorted, so the order of the cards does not matter, but two of a kind differ from one.
    const std::multiset<std::string>& Foods() const { return mFoods; }

private:
    void OnCreated() override;
    bool IsPlaying() const override;
    void OnEmptyBoard() override;
    void SayWhatToDo() override;
    void OnFeed(const std::vector<AnimalService::FoodCard>& seen);
    void OnTestButton(int number) override;

    // Shared and not owned, so what it remembers outlasts this service.
    CardMemory& mTable = CardMemory::Food;
    std::multiset<std::string> mFoods;
    bool sameAmount = false, isTargetFood = false, isCouldEat = false;
};

class AnimalFeedController final : public BoardController
{
public:
    static inline Ref<AnimalFeedController> instance;

    Ref<Object> bg, animal, table, bubble;
    FIELDS_AFTER(BoardController, bg, animal, table, bubble)

    Routine PlayEnterFeedAnim();
    Routine PlayTips();
    void HasFood(const std::string& foodName);

    bool IsAnswering() const { return mAnswer.IsRunning(); }

private:
    void OnCreated() override;
    void FeedOnClick();
    Routine Answer();
    Routine Eat();
    Routine PlayTargetFood();
    void StepForward() const;
    Routine PlayCouldEat();
    Routine PlayWrongFood();
    Routine Refuse(float secondsToSay);
    void AskAgain();

    // Kept so that a new press can stop the answer still running.
    TaskHandle mAnswer;
    // The foods at the last press, by which HasFood tells a new offer from the old one.
    std::multiset<std::string> mAnsweredFoods;
};

} // namespace Zelto::AnimalPuzzle
