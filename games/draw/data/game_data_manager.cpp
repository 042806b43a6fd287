/*
 * Describes the first drawing pack in fixed facts and enters it in the series catalogue during
 * static initialisation. The single instance registers its save as it is built.
 */
#include "games/draw/data/game_data_manager.h"

#include "foundation/catalogue/series_manager.h"
#include "games/frame/drawing/audio_path.h"

namespace Zelto::Draw {
namespace {

constexpr int kSeries = 7;
constexpr DrawingPack::Facts kFirstPackFacts{
    .folder = "draw",
    .bookPrefix = "draw_",
    .mapScene = "DrawMap",
    .pagePrompt = "draw/os_page_",
    .hasAlbum = true,
    .voiceFolder = _audioPath,
    .stories = stories,
};

// The constant exists for its initialiser, which does the registering.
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

} // namespace Zelto::Draw
