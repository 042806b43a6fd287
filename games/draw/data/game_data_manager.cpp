#include "games/draw/data/game_data_manager.h"

#include "foundation/catalogue/series_manager.h"

namespace Zelto::Draw {
namespace {

constexpr int kSeries = 7;
constexpr int kBathroomChapter = 3, kBathroomLevel = 1;
constexpr DrawingPack::Facts kFirstPackFacts{
    .folder = "draw",
    .bookPrefix = "draw_",
    .mapScene = "DrawMap",
    .pagePrompt = "draw/os_page_",
    .hasAlbum = true,
    .drawPage = Common::drawPage,
    .storyTitle = Common::storyTitle,
};

[[maybe_unused]] const bool kIsInCatalogue = SeriesManager::Register(kSeries, GameDataManager::GetInstance);

} // namespace

GameDataManager::GameDataManager() : DrawingPack(kFirstPackFacts)
{
    GameSave::Register();
}

GameDataManager& GameDataManager::GetInstance()
{
    static GameDataManager sInstance;
    return sInstance;
}

bool GameDataManager::CastStandsInScene() const
{
    return GetCurrentGameChapterID() == kBathroomChapter && GetCurrentGameLevelID() == kBathroomLevel;
}

} // namespace Zelto::Draw
