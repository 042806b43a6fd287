/*
 * Tells the player of the runner what to do on its map and in a level. In a level, pause and end
 * come first, then clearing the table between words, then the word itself; the table's cards
 * decide whether the sentence also asks for the broom.
 */
#include <fmt/format.h>

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/doors/games/game.h"
#include "games/cardalphabet/runner/map/map_scene.h"
#include "games/cardalphabet/runner/play/alphabet_game_view.h"

namespace desk {
namespace {

std::string LayWord(const std::string& text)
{
    return fmt::format("lay letters {}", fmt::join(Zelto::CardAlphabet::Word{.text = text}.Cards(), " "));
}

/// Cards of another word stand before the next one's letters.
bool IsBegunRight(std::string_view word)
{
    // The cards are read from left to right, whatever order the table lists them in. For "cat", C
    // and A give "ca" and are a right beginning, while a single T is not. An empty table also
    // counts as one.
    std::vector<Card> cards = TheTable().Look().cards;
    std::ranges::sort(cards, {}, [](const Card& card) { return card.centre.x; });
    std::string letters;
    for (const Card& card : cards)
        letters += char(std::tolower((unsigned char)card.face[0]));
    return word.starts_with(letters);
}

Wish WishOfRunner(Zelto::CardAlphabet::AlphabetGameView& view)
{
    if (IsShown("Pause/bg"))
        return Wish::Chore("Paused: the yellow button goes on, the violet one leaves", {"tap continueBtn"});
    if (IsShown("Next/Button"))
        return TellOfButton("Next/Button", "Done! The yellow button leads back to the map");
    // So that the next word begins at an empty table.
    if (!view.IsWordOpen() && !view.IsJudging() && !TheTable().Look().cards.empty())
        return Wish::Chore("Take the cards off the table: click the broom", {"card take all"});
    if (!view.IsAsking())
        return Wish::Nothing();

    // A copy with its last letter replaced, so "cat" becomes "caq"; the word must not be empty.
    std::string misspelt = view.WordName();
    misspelt.back() = 'q'; // No word ends with it.
    const char* how =
        IsBegunRight(view.WordName()) ? " with the letter cards" : ", but first clear the table with the broom";
    return Wish::Question(fmt::format("Lay the word \"{}\"{}", view.WordName(), how),
                          {"card take all", LayWord(view.WordName())}, {"card take all", LayWord(misspelt)});
}

Wish WishOfRunnerMap(Zelto::CardAlphabet::MapScene& map)
{
    // Until the map is open, there is nothing to tap or swipe.
    if (!map.IsOpen())
        return Wish::Nothing();
    return Wish::Nothing(IsShown("ClickAnimation") ? "Tap the letter A" : "Swipe along the letters, and tap one");
}

const Game kRunner{WishOfRunner}, kRunnerMap{WishOfRunnerMap};

} // namespace
} // namespace desk
