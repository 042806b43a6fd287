/*
 * Tells the player of the fishing game what to do, from the menu through the tutorial to the
 * bubbles. Panels and buttons are tested before the question, and the first match decides. A
 * question is asked only while the card service waits for cards; its cards come from the tutorial
 * step or from splitting the first bubble's number, and WishForNumberCards turns either into
 * moves.
 */
#include <fmt/ranges.h>

#include "desktop/doors/games/table_wish.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/cardnumber/fishing/play/number_score.h"

namespace desk {
namespace {

namespace Fishing = Zelto::Card::Number;

constexpr int kHighestNumberCard = 10;

/// Two cards where that can be done, else as few as it takes; none if there are no such cards.
std::vector<int> CardsThatMake(int gameType, int number)
{
    const bool adds = gameType == Fishing::GAME_TYPE_PLUS;
    std::vector<int> cards;
    while (cards.empty() || number > kHighestNumberCard) {
        // Adding halves the number, so 7 becomes 3 and 4, while 25 needs 10, 7 and 8. Multiplying
        // looks for the largest divisor below the number and up to 10: 12 tries 10, 9, 8 and 7,
        // then takes 6 and leaves 2.
        int card = std::min(kHighestNumberCard, adds ? number / 2 : number - 1);
        while (!adds && card > 1 && number % card != 0)
            --card;
        // A card of 1 or less brings the number no nearer: 7 has no divisor to split by and stays
        // a single card.
        if (card < 2)
            break;
        cards.push_back(card);
        number = adds ? number - card : number / card;
    }
    cards.push_back(number);
    // What is left must itself be a card. Multiplying can't split 13, so the result is empty.
    return number > kHighestNumberCard ? std::vector<int>() : cards;
}

/// No bubble carries 0.
Wish WishForNumberCards(std::string sentence, const std::vector<int>& cards)
{
    // Counts repeated cards, as 2 and 2 for 4 need the same face twice.
    std::map<std::string, int> faces;
    for (const int card : cards)
        ++faces[std::to_string(card)];
    return Wish::Question(OnlyTheseCards(std::move(sentence), faces),
                          {"card take all", fmt::format("lay numbers {}", fmt::join(cards, " _ "))},
                          {"card take all", "lay numbers 0"});
}

/// Of title and levels, whose arrow fades as it does in a game.
Wish WishOfFishingMenu(const Fishing::GameNumber& game)
{
    // Marks the sentence as a menu's, where the player chooses where to go.
    const auto choose = [](const char* sentence) { return Wish{.sentence = sentence, .isMenu = true}; };
    if (game.startBtn->IsActive())
        return choose("The yellow button opens the fishing game");
    if (IsShown("Info/Play"))
        return Wish::Nothing("The yellow button starts this level. A click beside the card closes it");
    if (!game.levelPanel->IsActive() || !IsShown("Text_number")) // All are locked until the first one bursts.
        return Wish::Nothing();
    return choose(CanTap("*Arrow") ? "Tap a large bubble with a number; the green arrow changes + and ×"
                                   : "Tap the large bubble with a number");
}

Wish WishOfFishing(Fishing::GameNumber& game)
{
    using enum Fishing::GameNumber::GameState;
    if (IsShown("Button_try_again"))
        return Wish::Nothing("The levels did not load: try again");
    if (game.startBtn->IsActive() || game.gameState == Menu)
        return WishOfFishingMenu(game);
    if (IsShown("ExitPanel"))
        return Wish::Nothing("The yellow button plays on, the violet one ends the level");
    if (CanTap("Button_confirm"))
        return Wish::Nothing("The yellow button leads back to the levels");
    if (game.gameState == Tips && game.timeLine1->IsActive())
        return Wish::Chore("Take the cards off the table: click the broom", {"card take all"});
    // Before this point the game may still be telling or judging something; the questions below
    // need it to be waiting.
    if (!Fishing::CardServiceNumber::instance->IsWaitingForCards())
        return Wish::Nothing();

    if (game.gameState == Tutorial) {
        const std::vector<int> cards = Fishing::TutorialCards(game.curGameType, game.tutorialStep);
        return WishForNumberCards(
            fmt::format("Lay the number card{} {}", cards.size() > 1 ? "s" : "", fmt::join(cards, ", ")), cards);
    }
    const std::vector<engine::Ref<engine::Object>>& bubbles = Fishing::NumberScore::instance->bubbleList;
    // The first bubble is read below, so the list must not be empty.
    if (game.gameState != Playing || bubbles.empty())
        return Wish::Nothing();
    const std::string& number = bubbles.front()->name;
    // The bubble's object is named after its number, and the conversion throws if the name doesn't
    // begin with one.
    const std::vector<int> cards = CardsThatMake(game.curGameType, std::stoi(number));
    const char* sign = game.curGameType == Fishing::GAME_TYPE_PLUS ? " + " : " × ";
    // Reads "the card 7" for a single card, or "3 + 4 for 7" for two.
    const std::string example =
        cards.size() == 1 ? "the card " + number : fmt::format("{} for {}", fmt::join(cards, sign), number);
    return WishForNumberCards("Make a bubble's number with cards, such as " + example, cards);
}

const Game kFishing{WishOfFishing};

} // namespace
} // namespace desk
