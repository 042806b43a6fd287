/*
 * Gives the first pack one shared instance, which asks GameSave for the save at each call and
 * keeps none itself.
 */
#pragma once

#include "games/draw/data/game_save.h"
#include "games/draw/data/stories.h"
#include "games/frame/drawing/drawing_pack.h"

namespace Zelto::Draw {

/// The first drawing pack.
class GameDataManager final : public DrawingPack
{
public:
    static GameDataManager& GetInstance();

    DrawingSave& Save() const override { return *GameSave::Read(); }

private:
    GameDataManager();
};

} // namespace Zelto::Draw
