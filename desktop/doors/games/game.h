#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/scene.h"

namespace desk {

/// Lines of a playthrough. A `tap` among them waits until its object can be tapped.
using Moves = std::vector<std::string>;

/// What the running game wants of the child just now.
struct Wish
{
    /// Nothing: a story is told, an answer is being judged, a menu is up.
    static Wish Nothing(std::string sentence = "Watch and listen") { return {std::move(sentence)}; }
    /// Something on the way to a question: open the book, clear the table, close a hint.
    static Wish Chore(std::string sentence, Moves moves) { return {std::move(sentence), moves, moves}; }
    /// The moves begin with whatever lies on the table, and end with the confirming tap, if there is one.
    static Wish Question(std::string sentence, Moves right, Moves wrong)
    {
        return {std::move(sentence), std::move(right), std::move(wrong), true};
    }

    std::string sentence; ///< In English, for the line under the table.
    Moves right, wrong;
    bool isQuestion = false;
    bool isMenu = false;                      ///< The player chooses where to go. Like a question, that can be left.
    std::pair<std::string, std::string> page; ///< Book and page that must lie open first.

    bool operator==(const Wish&) const = default;
};

/// Lets `answer`, random play and the line under the table know a game. Declared at file level:
///
///     Wish WishOfFishing(FishingView& view) { … }
///     const Game kFishing{WishOfFishing};
///
/// The function is called several times a second while such a component is shown. It only looks: it changes nothing
/// and draws no random numbers. With `Wish()` it leaves the word to the others.
struct Game
{
    enum Place
    {
        Scene,
        AboveScenes ///< A dialog that any scene may show. It is asked before them.
    };

    template <class Root>
    explicit Game(Wish (*wishOf)(Root&), Place place = Scene)
    {
        Add(place, [wishOf](engine::Component& component) {
            Root* root = dynamic_cast<Root*>(&component);
            return root ? wishOf(*root) : Wish();
        });
    }

private:
    static void Add(Place place, std::function<Wish(engine::Component&)> wishOf);
};

/// That of the first shown component, in the order of the tree, that has one; else without a sentence.
Wish CurrentWish();

// For the games' functions. Objects are named as in a playthrough; what is missing is neither.
bool IsShown(const std::string& path);
bool CanTap(const std::string& path);
/// The sentence speaks of this button, and waits for it.
Wish TellOfButton(const std::string& path, std::string sentence);

} // namespace desk
