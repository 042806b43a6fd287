/*
 * Gives playthroughs two verbs for the runner: one replaces the words a level asks for, the other
 * copies the cards shown on the screen to the table. The first changes the loaded payload in
 * place.
 */
#include <set>

#include <fmt/ranges.h>

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/play/verb.h"
#include "desktop/play/verbs/object_path.h"
#include "engine/ui/image.h"
#include "games/cardalphabet/runner/data/game_data_manager.h"

namespace desk {
namespace {

void SetWordsOfLevel(Words& words)
{
    using namespace engine;
    using namespace Zelto::CardAlphabet;
    const auto page = GameDataManager::GetInstance().GetPagePayload();
    if (!page)
        Fail("The runner's map has no pack yet");
    // A reference, so clearing and filling it changes the level itself. Without any words the
    // level is left with no questions.
    std::vector<Question>& questions = At(page->levels, words.Integer()).questions;
    questions.clear();
    while (!words.Done())
        questions.push_back({.word = {.text = words.Text()}});
}

/// As a child does that can't read yet, and has one box of cards.
void LayWhatIsShown(Words&)
{
    std::vector<std::string> faces;
    // The path can also find hidden pictures, which are passed over. The sprite's name serves as
    // the card's face.
    for (const auto& shown : ObjectsAt("alphaImage"))
        if (shown->IsActive())
            faces.push_back(shown->Get<engine::Image>()->sprite->name);
    if (faces.empty())
        engine::Fail("Neither the guide nor the hint shows a card");
    // A set drops repeats: A, P, P leaves two of three, and one box can't supply both P.
    if (std::set(faces.begin(), faces.end()).size() < faces.size())
        engine::Fail("No box has all of these cards: {}", fmt::join(faces, " "));
    // Cleared only after both checks, so a failure leaves the table as it was.
    TheTable().TakeAllCards();
    for (const Card& card : ArrangeInRow(Deck::Letters, faces, {0.5f, 0.5f}))
        TheTable().Lay(card);
}

const Verb kRunnerShown{"runner lay shown", "", "lays the cards that the guide or the hint shows, out of one box",
                        Verb::Move, LayWhatIsShown};

const Verb kRunnerWords{"runner words", "LEVEL WORD...",
                        "on the runner's map: what this level asks for, whatever the pack has", Verb::Setting,
                        SetWordsOfLevel};

} // namespace
} // namespace desk
