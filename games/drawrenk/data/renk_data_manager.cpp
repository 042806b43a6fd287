/*
 * Enters this drawing pack in the catalogue of series and hands out its one shared instance, built
 * from the facts below on first use.
 */
#include "games/drawrenk/data/renk_data_manager.h"

#include "foundation/catalogue/series_manager.h"

namespace Zelto::DrawRENK {
namespace {

constexpr int kSeries = 10;
constexpr Draw::DrawingPack::Facts kCartoonPackFacts{
    .folder = "drawRENK",
    .bookPrefix = "draw_renk_",
    .mapScene = "DrawRENKMap",
    .pagePrompt = "drawRENK/draw2_changepage_os",
    .hasAlbum = false,
    .voiceFolder = RENK_audioPath,
    .stories = stories,
    .repeatsVariants = true,
};

// Only the side effect of the initialiser counts. GetInstance is passed on uncalled.
[[maybe_unused]] const bool kIsInCatalogue = SeriesManager::Register(kSeries, RENKDataManager::GetInstance);

} // namespace

RENKDataManager::RENKDataManager() : DrawingPack(kCartoonPackFacts)
{
    GameSave::Register();
}

RENKDataManager& RENKDataManager::GetInstance()
{
    static RENKDataManager sInstance;
    return sInstance;
}

} // namespace Zelto::DrawRENK
