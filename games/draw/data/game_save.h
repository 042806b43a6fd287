/*
 * Defines the first pack's save, stored under its own name, on top of what the drawing packs
 * share. It also keeps a list of images by level.
 */
#pragma once

#include "foundation/log/log.h"
#include "games/frame/drawing/drawing_save.h"

namespace Zelto::Draw {

struct GameSave : DrawingSaveable<GameSave>
{
    static constexpr char NAME[] = "draw.save";

private:
    std::map<int, std::string> collectImgLists;

public:
    // Nothing calls what follows.
    /// In memory only.
    void AddCollectImg(int levelId, const std::string& image)
    {
        // A second image for the same level replaces the first.
        collectImgLists[levelId] = image;
        Log::D("collect:levelId:{}  img:{}", levelId, image);
    }
    const std::map<int, std::string>& GetCollectImgList() const { return collectImgLists; }
};

} // namespace Zelto::Draw
