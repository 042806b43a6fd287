/*
 * Tells the player of the tree game which letter card to lay, and on its map where to click. In
 * the game a finished round and the request to clear the table come first; after them the judge's
 * next missing letter makes the sentence. While the game is asking, the wish also carries commands
 * for a right and a wrong answer. The map's sentences depend on which of its views is shown.
 */
#include "desktop/doors/games/table_wish.h"
#include "games/cardalphabet/tree/map/game_levels.h"
#include "games/cardalphabet/tree/play/game_alphabet.h"

namespace desk {
namespace {

using Zelto::Card::Alphabet::GameAlphabet;
using Zelto::Card::Alphabet::GameLevels;

std::string UnwantedLetter(const GameAlphabet& game)
{
    // The first candidate wins that has not been judged and stands in the question neither small
    // nor capital. For the text "Zoo" the z drops out because of its capital, and q is next. If
    // all of them drop out, z is returned after all.
    for (const char letter : std::string_view("zqxjvkwyfbghmpdu"))
        if (const std::string card{letter};
            !game.CurrentJudge().HasJudged(card) && game.CurrentQuestion().text.find(letter) == std::string::npos &&
            game.CurrentQuestion().text.find(char(std::toupper(letter))) == std::string::npos)
            return card;
    return "z";
}

Wish WishOfTree(GameAlphabet& game)
{
    if (CanTap("SureBtn"))
        return Wish::Nothing("Done! The yellow button leads back to the map");
    if (IsShown("PrefaceCleanDesktopDialog/Clear"))
        return Wish::Chore("Take the cards off the table: click the broom", {"card take all"});
    // The judge's missing letter is read below, so a closed question or one already answered has
    // to leave here.
    if (!game.IsQuestionOpen() || game.CurrentJudge().IsRight())
        return Wish::Nothing();

    const std::string letter = game.CurrentJudge().Missing().substr(0, 1);
    // Exactly one card of this letter is wanted; a second one or any other face adds the hint
    // about the broom.
    const std::string sentence = OnlyTheseCards(fmt::format("Lay the letter card \"{}\"", letter), {{letter, 1}});
    if (!game.IsAsking())
        return Wish::Nothing(sentence);
    // Both answers clear the table first, since cards left from before would be read together with
    // the new one.
    return Wish::Question(sentence, {"card take all", "lay letters " + letter},
                          {"card take all", "lay letters " + UnwantedLetter(game)});
}

Wish WishOfTreeMap(GameLevels&)
{
    if (IsShown("Preface"))
        return TellOfButton("Preface/Entrance", "The yellow button opens the tree game");
    if (IsShown("Level_info_Dialog(Clone)"))
        return Wish::Nothing("The yellow button starts this level");
    if (IsShown("More"))
        return Wish::Nothing("The arrow leads back to the levels");
    return IsShown("LevelGroup") && IsShown("Text_number")
               ? Wish::Nothing("Click a round fruit with a number. Drag the tree for the others")
               : Wish::Nothing();
}

const Game kTree{WishOfTree}, kTreeMap{WishOfTreeMap};

} // namespace
} // namespace desk
