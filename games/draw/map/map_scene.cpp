/*
 * Gives the shared map scene the first pack's sounds, titles and data, and adds an album to it.
 * OnCreated binds the album's button, TitleEnd builds the album from the pack's template before
 * the map makes its entrance, and OpenAlbum shows what was built.
 */
#include "games/draw/map/map_scene.h"

#include "foundation/app/host_values.h"
#include "foundation/audio/audio_manager.h"
#include "games/draw/album/collect_view.h"
#include "games/draw/data/game_data_manager.h"
#include "games/frame/drawing/audio_path.h"
#include "games/frame/drawing/game_events.h"
#include "shell/kit/click_action.h"

namespace Zelto::Draw {
namespace {

const BaseMapScene::Script kFirstMap{
    .music = "Draw_2_map",
    .voiceFolder = _audioPath,
    .titleVoice = "role_main_01",
    .firstChaptersVoice = "role_main_02",
    .chaptersVoice = "role_main_03",
    .firstLevelsVoice = "role_main_08",
    .otherLevelsVoice = "other_pictures",
    .levelTitles = {"食物主题", "游戏主题", "运动主题", "交通主题"},
};

} // namespace

COMPONENT(MapScene);

MapScene::MapScene() : BaseMapScene(kFirstMap, GameDataManager::GetInstance()) {}

void MapScene::OnCreated()
{
    mCollectBtn = Get("CollectBtn");
    mCollectTrans = Get("Collect");
    // The test button marks the planet as completed, so whether it is there depends on the host's
    // debug value.
    Get("testBtn")->SetActive(HostValues::DEBUG);
    Get<Button>("testBtn")->onClick.Add([] { GameSave::Read()->SetPlanetComplished(); });
    ClickAction::Bind(mCollectBtn->Get<Button>(), {this, &MapScene::OpenAlbum});
    BaseMapScene::OnCreated();
}

Routine MapScene::TitleEnd()
{
    const bool hasAlbum = BuildAlbum();
    co_await Enter(ComesFromHome());
    // The button waits for the end of the entrance and needs an album behind it, so that OpenAlbum
    // finds a CollectView that BuildAlbum has initialised.
    mCollectBtn->SetActive(hasAlbum && IsCompleted(0, 0));
}

/// The map opens without an album if the pack's is missing, or lacks a part.
bool MapScene::BuildAlbum()
{
    const Ref<Template> pages = GameDataManager::GetInstance().collect_bg;
    return pages && Guarded([&] {
               const Ref<Object> copy = pages->Copy(mCollectTrans);
               copy->name = "bg1";
               copy->SetScale(1);
               copy->MakeFirst();
               mCollectTrans->Get<CollectView>()->Init();
           });
}

void MapScene::OpenAlbum()
{
    if (IsTurningPage()) // What comes next would speak over the album.
        return;
    StopDubAudio();
    Common::SendGameEvent("draw_click_collect");
    const Ref<CollectView> album = mCollectTrans->Get<CollectView>();
    // The skins are changed before the album is made active, so it does not come up with the old
    // ones.
    album->changeSkin();
    album->SetActive(true);
    ResetMoveState();
}

} // namespace Zelto::Draw
