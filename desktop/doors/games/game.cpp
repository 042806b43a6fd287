/*
 * Finds the current wish by walking the scene's tree and asking the declared functions about each
 * active object's components. The first wish with a sentence ends the search; an empty sentence
 * passes the word on.
 */
#include "desktop/doors/games/game.h"

#include <algorithm>
#include <array>

#include "desktop/play/verbs/object_path.h"
#include "engine/input/finger.h"
#include "engine/scene/component.h"

namespace desk {
namespace {

auto& DeclaredGames(Game::Place place)
{
    // Created on first use, because the games register from file-level objects in other files,
    // whose order of construction is not fixed. The index is the place: 0 for scenes, 1 for what
    // lies above them.
    static std::array<std::vector<std::function<Wish(engine::Component&)>>, 2> games;
    return games[place];
}

Wish FirstWishIn(const engine::Object& tree, Game::Place place)
{
    // A hidden object hides its whole subtree.
    if (!tree.IsActive())
        return {};
    for (const auto& component : tree.ComponentList())
        for (const auto& wishOf : DeclaredGames(place))
            if (Wish wish = wishOf(*component); !wish.sentence.empty())
                return wish;
    for (const auto& child : tree.ChildList())
        if (Wish wish = FirstWishIn(*child, place); !wish.sentence.empty())
            return wish;
    return {};
}

} // namespace

void Game::Add(Place place, std::function<Wish(engine::Component&)> wishOf)
{
    DeclaredGames(place).push_back(std::move(wishOf));
}

Wish CurrentWish()
{
    // The whole tree is searched for dialogs before any scene is asked.
    for (const Game::Place place : {Game::AboveScenes, Game::Scene})
        for (const engine::Ref<engine::Object>& top : engine::Scene::TopLevelObjects())
            if (Wish wish = FirstWishIn(*top, place); !wish.sentence.empty())
                return wish;
    return {};
}

bool IsShown(const std::string& path)
{
    return std::ranges::any_of(ObjectsAt(path), &engine::Object::IsActive);
}

bool CanTap(const std::string& path)
{
    return std::ranges::any_of(ObjectsAt(path), [](const auto& at) { return !engine::Finger::WhyNotTappable(at); });
}

Wish TellOfButton(const std::string& path, std::string sentence)
{
    return CanTap(path) ? Wish::Nothing(std::move(sentence)) : Wish::Nothing();
}

} // namespace desk
