// What the animal puzzle and the meal after it want.

#include "desktop/doors/games/table_wish.h"
#include "games/animalmath/puzzle/animal_puzzle_map.h"
#include "games/animalmath/puzzle/feed_controller.h"
#include "games/animalmath/puzzle/feed_game.h"
#include "games/animalmath/puzzle/puzzle_game.h"

namespace desk::puzzle {
namespace {

using namespace Zelto::AnimalPuzzle;

// The map is only explained in words, with no commands to play. Map_1 is tested first, so while it
// is shown, the swipe doesn't matter.
Wish WishOfMap(AnimalPuzzleMap& map)
{
    if (IsShown("Map_1"))
        return Wish::Nothing("Click the forest. CAREFUL: the button top right DELETES the child's progress");
    return Wish::Nothing(map.IsWaitingForSwipe() ? "Drag the forest to the left, until the bear stands in the middle"
                                                 : "Click the bear or the elephant");
}

// The board comes first: while WishForBoard has a wish, the pieces aren't mentioned. The right
// answer then lays all four pieces and the wrong one only two, each after clearing away the cards
// of earlier tries.
Wish WishOfPuzzle(AnimalPuzzleManager& game)
{
    if (game.GetState() != AnimalPuzzleManager::State::Playing)
        return Wish::Nothing();
    if (const std::optional<Wish> wish = WishForBoard(Board::Puzzle))
        return *wish;
    // The animal's id is the index, so it must lie between 0 and 3. Id 0 gives "cub", and the
    // pieces become cub1 to cub4.
    const char* animal = std::array{"cub", "bear", "calf", "elephant"}[AnimalIdOf(GameDataManager::instance.curLevel)];
    // The board is read once a second, and the button may be there from an earlier reading.
    return Wish::Question(
        fmt::format("Lay the four pieces of the {}, then click the yellow button", animal),
        {"card take all", fmt::format("lay pieces {0}1 {0}2 {0}3 {0}4", animal), "wait 2", "tap ConfirmBtn"},
        {"card take all", fmt::format("lay pieces {0}1 {0}2", animal), "wait 2", "tap ConfirmBtn"});
}

Wish WishOfMeal(AnimalFeedManager& game)
{
    // While an answer is being dealt with, nothing is wanted, so the button isn't clicked a second
    // time.
    if (game.GetState() != AnimalFeedManager::State::Playing || AnimalFeedController::instance->IsAnswering())
        return Wish::Nothing();
    if (const std::optional<Wish> wish = WishForBoard(Board::Feeding))
        return *wish;
    const std::string& food = FeedController::instance->TargetFood();
    // The food for the wrong answer: bamboo in level 0, meat in the others.
    const char* refused = GameDataManager::instance.curLevel == 0 ? "bamboo" : "meat";
    // Other cards on the table change only the sentence; both lists of commands begin by taking
    // all cards off.
    const char* sentence = LieOthersThan({{food, 1}}) ? "Only one {} card may lie there. A right click takes a card off"
                                                      : "Lay one {} card, then click the yellow button";
    // The sentence is chosen while running, so fmt can't check it when compiling. Each of the two
    // needs exactly one placeholder for the food.
    return Wish::Question(fmt::format(fmt::runtime(sentence), food),
                          {"card take all", "lay food " + food, "wait 2", "tap FeedBtn"},
                          {"card take all", fmt::format("lay food {}", refused), "wait 2", "tap FeedBtn"});
}

const Game kMap{WishOfMap}, kPuzzle{WishOfPuzzle}, kMeal{WishOfMeal};

} // namespace
} // namespace desk::puzzle
