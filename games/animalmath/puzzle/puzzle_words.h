#pragma once

#include "foundation/navigation/game_scene_manager.h"
#include "games/kit/story/story_words.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::AnimalPuzzle {

inline constexpr StorySounds kPuzzleSounds;

struct PuzzleWords : StoryWords<kPuzzleSounds>
{
    static void GoHomeBehindCurtain()
    {
        if (!SceneTransfer::instance)
            return GameSceneManager::LoadHome();
        Show(SceneTransfer::instance);
        SceneTransfer::instance->Show(GameSceneManager::LoadHome);
    }
};

} // namespace Zelto::AnimalPuzzle
