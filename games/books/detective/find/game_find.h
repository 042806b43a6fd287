#pragma once

#include "games/books/detective/frame/scenes.h"
#include "games/books/frame/find/find_game.h"
#include "games/books/frame/find/find_states.h"

namespace Zelto::TOLV {

/// The first game of every level: eight things that the thief has hidden on the page.
class GameFind final : public PictureBook::FindGame
{
public:
    GameFind() : FindGame(GameDataManager::GetInstance()) {}
};

/// In rising order of rank.
enum class FindIPState
{
    Pending,
    WaitStart,
    Daiji1,
    Daiji2,
    Daiji3,
    Sleep,
    Guancha,
    Tanqi,
    Good
};

class GameFindStateController final : public PictureBook::FindStatesWith<FindIPState>
{
    void ShowMood(FindIPState mood) override;
};

} // namespace Zelto::TOLV
