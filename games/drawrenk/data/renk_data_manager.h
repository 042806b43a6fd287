#pragma once

#include "games/drawrenk/data/game_save.h"
#include "games/drawrenk/data/stories.h"
#include "games/frame/drawing/drawing_pack.h"

namespace Zelto::DrawRENK {

/// The cartoon drawing pack.
class RENKDataManager final : public Draw::DrawingPack
{
public:
    static RENKDataManager& GetInstance();

    /// The files of the child's drawings in this visit of a level, in their order, under that level's index.
    std::map<int, std::vector<std::string>> mUserPaintings;
    std::vector<std::string>& UserPaintings()
    {
        return mUserPaintings[Draw::LevelIndex(GetCurrentGameChapterID(), GetCurrentGameLevelID())];
    }

    Draw::DrawingSave& Save() const override { return *GameSave::Read(); }

private:
    RENKDataManager();
};

} // namespace Zelto::DrawRENK
