/*
 * Sets up the shared map scene for this pack with a script of music, voices and level titles, and
 * with the pack's data manager. The base class runs the map; the overrides here start the
 * background music when the scene is created and pause it when a level is chosen.
 */
#include "games/drawrenk/map/map_scene.h"

#include "foundation/audio/audio_manager.h"
#include "games/drawrenk/data/renk_data_manager.h"

namespace Zelto::DrawRENK {
namespace {

// The voice names are looked up in `voiceFolder`, which is "DrawRENK/Audios/map".
const Draw::BaseMapScene::Script kCartoonMap{
    .music = "draw2_bgm_main",
    .voiceFolder = std::string(RENK_audioPath) + "/map",
    .titleVoice = "draw2_main_01",
    .firstChaptersVoice = "draw2_main_02",
    .chaptersVoice = "draw2_main_03",
    .firstLevelsVoice = "draw2_main_05",
    .otherLevelsVoice = "other_stories",
    .levelTitles = {"第一册", "第二册", "第三册", "第四册"},
};

} // namespace

COMPONENT(MapScene);

MapScene::MapScene() : BaseMapScene(kCartoonMap, RENKDataManager::GetInstance()) {}

void MapScene::OnCreated()
{
    // Started before the base class sets up the scene, so that the music is already on when the
    // first page shows.
    AudioManager::GetInstance()->PlayBackgroundMusic(kCartoonMap.music);
    BaseMapScene::OnCreated();
}

void MapScene::OnLevelChosen()
{
    // Paused rather than stopped, so the map's music does not run on into the level.
    AudioManager::GetInstance()->PauseBackgroundMusic();
}

} // namespace Zelto::DrawRENK
