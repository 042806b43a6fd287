/*
 * Connects the nature series to the shared book frame. A static initialiser enters the manager in
 * the series catalogue. From then on its overrides turn a page's type, id or number into a scene
 * key, a background name or a level index, and write wins into the saved book.
 */
#include "games/books/nature/data/game_data_manager.h"

#include "foundation/catalogue/series_manager.h"

namespace Zelto::Nature {
namespace {

constexpr std::string_view kNatureGames[] = {GameConfig::GAME_TYPE_FIND, GameConfig::GAME_TYPE_LINE,
                                             GameConfig::GAME_TYPE_COLOR};

// The variable exists for the sake of its initialiser, which runs at program start.
[[maybe_unused]] const bool kIsNatureSignedIn =
    SeriesManager::Register(SeriesManager::kSeriesForTesters, GameDataManager::GetInstance);

} // namespace

GameDataManager::GameDataManager()
    : SeriesWith({.folder = "nature", .levelScene = "NatureLevel", .eventWord = "nature", .pageCheckGoesFirst = true})
{
}

GameDataManager& GameDataManager::GetInstance()
{
    static GameDataManager sInstance;
    return sInstance;
}

PictureBook::LevelProgress& GameDataManager::GetGameSaveLevel() const
{
    Log::I("mCurrentLevelId{}", GetCurrentGameLevelID());
    return SeriesWith::GetGameSaveLevel();
}

void GameDataManager::NoteWin() const
{
    GetGameSaveBook().SetLevelComplished(GetLevelIndex());
    // Winning the last level marks the end plot as not played.
    if (IsOnLastLevel())
        GetGameSaveBook().endPlotPlayed = false;
}

std::string GameDataManager::BackgroundOf(const std::string& pageType, const std::string& pageId) const
{
    // A "connectTheDots" page with id "7" gives "connectTheDots_7_Nature"; with an empty id it
    // gives "connectTheDots_Nature".
    const bool hasOwn = !pageId.empty() && (pageType == "connectTheDots" || pageType == "colorTheShape");
    return pageType + (hasOwn ? "_" + pageId : "") + "_Nature";
}

std::optional<int> GameDataManager::LevelOfPage(int page) const
{
    const auto& pages = LevelPages[0];
    const int* found = std::ranges::find(pages, page);
    // The offset in the table is the level: page 17 gives 13, page 16 gives nothing.
    return HasBook() && found != std::end(pages) ? std::optional<int>(found - pages) : std::nullopt;
}

std::string GameDataManager::SceneKeyOfType(const std::string& pageType) const
{
    const std::string key = pageType + "_Nature";
    return std::ranges::count(kNatureGames, key) ? key : "";
}

} // namespace Zelto::Nature
