#include "games/draw/map/map_scene.h"

#include "foundation/app/host_values.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "games/draw/album/collect_view.h"
#include "games/draw/data/game_data_manager.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "shell/kit/click_action.h"

namespace Zelto::Draw {
namespace {

const BaseMapScene::Pack kFirstPack{
    .bookPrefix = "draw_",
    .music = "Draw_2_map",
    .voiceFolder = "Draw/Audios",
    .titleVoice = "role_main_01",
    .firstChaptersVoice = "role_main_02",
    .chaptersVoice = "role_main_03",
    .firstLevelsVoice = "role_main_08",
    .levelTitles = {"食物主题", "游戏主题", "运动主题", "交通主题"},
    .chapter_level = {
        {"Food_Fruit", "Food_Pancake", "Food_Pizza", "Food_FeedPenguins"},
        {"Game_Castle", "Game_Spring_Festival", "Game_Treasure_Hunter", "Game_Electric_Toy"},
        {"Sport_Boomerang", "Sport_Fly_Kite", "Sport_Surfing", "Sport_Near_Tree"},
        {"Traffic_Train_Trip", "Traffic_Magic_Bathroom", "Traffic_Cross_River", "Traffic_Fly_Sky"},
    }};

/// The bundle, and the template of the album's pages in it.
constexpr char kCollection[] = "collect_bg";

} // namespace

COMPONENT(MapScene);

MapScene::MapScene() : BaseMapScene(kFirstPack, GameDataManager::GetInstance()) {}

void MapScene::OnCreated()
{
    Get("testBtn")->SetActive(HostValues::DEBUG);
    AddOnClickListener("testBtn", [] { GameSave::Read()->SetPlanetComplished(); });
    ClickAction::Bind(Get<Button>("CollectBtn"), {this, &MapScene::OpenAlbum});
    BaseMapScene::OnCreated();
}

MapScene::Progress MapScene::ProgressIn(int chapter)
{
    GameSave& save = *GameSave::Read();
    return {save.isFirst, save.isFirstFood, save.centerChapterIndex, save.BookAt(chapter).centerLevelIndex};
}

bool MapScene::IsCompleted(int chapter, int level)
{
    return GameSave::Read()->BookAt(chapter).LevelAt(level).complished;
}

void MapScene::LoadBundlesStart()
{
    GameDataManager& data = GameDataManager::GetInstance();
    data.SetGamePage("1");
    const std::shared_ptr<PagePayloadCommon> page = data.GetPagePayloadCommon();
    SkeletonBundleLoader::SetBasePath(data.GetResourceBasePath().value_or(""));
    SkeletonBundleLoader::Unload(false);
    SkeletonBundleLoader::LoadBundles(*this, page ? page->collection.androidUrls : std::vector<std::string>(),
                                      {this, &MapScene::LoadBundlesFinish}, false);
}

Routine MapScene::LoadTemplatesAndEnter()
{
    GameDataManager& data = GameDataManager::GetInstance();
    co_await LoadTemplate(kCollection, &data.collect_bg);
    Get("transfer")->SetActive(false);
    for (int index = 0; index < Common::kLevels; ++index)
        co_await LoadTemplate(fmt::format("collectStory{}", index + 1), &data.collectStorys[index]);

    const bool hasAlbum = BuildAlbum();
    if (std::exchange(data.isGameingReturn, false))
        EnterAtLevels(data.GetCurrentGameChapterID());
    else
        co_await EnterAtChapters(ComesFromHome());
    Get("CollectBtn")->SetActive(hasAlbum && IsCompleted(0, 0));
}

Routine MapScene::LoadTemplate(std::string name, Ref<Template>* into)
{
    const Pending<Ref<Template>> loaded;
    SkeletonBundleLoader::LoadAsset(SkeletonBundleLoader::Find(kCollection, false), name, loaded.Setter());
    *into = co_await loaded;
    if (!*into)
        Log::E("The collection has no template {}", name);
}

/// The map opens without an album if the pack's is missing, or lacks a part.
bool MapScene::BuildAlbum()
{
    const Ref<Template> pages = GameDataManager::GetInstance().collect_bg;
    return pages && Guarded([&] {
               const Ref<Object> copy = pages->Copy(Get("Collect"));
               copy->name = "bg1";
               copy->SetScale(1);
               copy->MakeFirst();
               Get<CollectView>("Collect")->Init();
           });
}

void MapScene::OpenAlbum()
{
    StopDubAudio();
    Common::SendGameEvent("draw_click_collect");
    const Ref<CollectView> album = Get<CollectView>("Collect");
    album->changeSkin();
    album->SetActive(true);
    ResetMoveState();
}

void MapScene::ChooseLevel(int chapter, int level, const std::string& scene)
{
    GameDataManager& data = GameDataManager::GetInstance();
    data.SetLevelId(chapter, level);
    data.SetFirstPage(Common::drawPage[chapter][level]);
    data.collect_bg = nullptr;

    // The closed door that stands in for a missing level knows nothing of the map, yet should lead back to this page.
    if (!BuiltInAssets().Has("Scenes/" + scene + ".scene")) {
        data.isGameingReturn = true;
        GameTmpDataManager::instance.mPreSceneName = scene;
    }
}

void MapScene::CleanAll()
{
    GameDataManager& data = GameDataManager::GetInstance();
    data.collect_bg = nullptr;
    data.collectStorys.fill(nullptr);
    SkeletonBundleLoader::Unload(false);
}

} // namespace Zelto::Draw
