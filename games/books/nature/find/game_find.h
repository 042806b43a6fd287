#pragma once

#include "games/books/frame/find/find_game.h"
#include "games/books/frame/find/find_states.h"
#include "games/books/nature/frame/scenes.h"

namespace Zelto::Nature {

/// A level in which the child finds the page's animals and plants.
class GameFind final : public PictureBook::FindGame
{
public:
    GameFind() : FindGame(GameDataManager::GetInstance()) {}

    using FindGame::ShowIpTaskGuide;
    /// Three lines the first time, later one.
    void ShowIpTaskGuide(Action doneCallback) const;
};

enum class FindIPState
{
    Idle,
    Speak
};

class GameFindStateController final : public PictureBook::FindStatesWith<FindIPState>
{
    void ShowMood(FindIPState mood) override;
};

} // namespace Zelto::Nature
