/*
 * Ties the detective books to the shared series frame: it registers the series and the debug
 * page's access at start-up, and translates between levels, pages and game scenes. A level owns
 * two neighbouring pages, found through the LevelPages table, and the museum page stands outside
 * that scheme. PlayNextPage uses the page's type to choose between the next game and the level
 * select.
 */
#include "games/books/detective/data/game_data_manager.h"

#include "foundation/catalogue/series_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/frame/packs/pack_installer.h"
#include "shell/debug/detective_books.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::TOLV {
namespace {

constexpr int kDetectiveSeries = 1;
constexpr std::string_view kDetectiveGames[] = {GameConfig::GAME_TYPE_FIND,  GameConfig::GAME_TYPE_PAIR,
                                                GameConfig::GAME_TYPE_LINE,  GameConfig::GAME_TYPE_COLOR,
                                                GameConfig::GAME_TYPE_PAINT, GameConfig::GAME_TYPE_MUSEUM};

struct BooksForDebugPage final : DetectiveBooks
{
    static DetectiveBooks& GetInstance()
    {
        static BooksForDebugPage sBooks;
        return sBooks;
    }

    std::string GetResourceCacheDir() const override { return data.GetResourceCacheDir(); }
    bool IsBookCover(const std::string& pageId) const override { return data.IsBookCover(pageId); }
    void SetGamePage(const std::string& bookId, const std::string& pageId) override
    {
        PackInstaller::Of(data, {})->TakeOver(bookId); // A jump passes the page that otherwise does it.
        data.SetGamePage(bookId, pageId);
    }
    std::string GetGameType(const std::string& pageId) override { return data.GetGameType(pageId); }

    // Bound when sBooks is first asked for, which also creates the manager if nothing has done so
    // yet.
    GameDataManager& data = GameDataManager::GetInstance();
};

// A namespace constant whose initialiser is run for its side effects. Both places receive the
// function and not its result, so the manager itself is not built here.
[[maybe_unused]] const bool kIsDetectiveSignedIn = [] {
    DetectiveBooks::sInstance = BooksForDebugPage::GetInstance;
    return SeriesManager::Register(kDetectiveSeries, GameDataManager::GetInstance);
}();

} // namespace

GameDataManager::GameDataManager() : SeriesWith({.folder = "tolv", .levelScene = "Level", .eventWord = "detective"}) {}

GameDataManager& GameDataManager::GetInstance()
{
    static GameDataManager sInstance;
    return sInstance;
}

int GameDataManager::FirstPageOf(int bookIndex, int level)
{
    // Spreads are two pages wide. Book 1, level 1 has spread 2, so its find game is on page 4 + 2
    // * 2 = 8 and its second game on page 9.
    return kFirstLevelPage + 2 * At(At(LevelPages, bookIndex - 1), level);
}

void GameDataManager::PlayNextPage(Object& scene)
{
    if (GetLevelIndex() == 0)
        Save().SetPlanetComplished();
    const std::string page = GetNextPageId().value_or("");
    const std::optional<std::string> game = SceneKeyOf(page);
    // No next page gives an empty name here, and a page without a game scene has no key; both lead
    // to the level select.
    if (!game)
        return LoadLevelScene();
    // The page is set in the callback, together with the scene change, so the current page stays
    // as it is until the play time manager lets the child go on.
    GamePlayTimeManager::PassToNextGame(scene, {this, [this, page, game] {
                                                    SetGamePage(page);
                                                    GameSceneManager::LoadScene(*game);
                                                }});
}

std::optional<int> GameDataManager::LevelOfPage(int page) const
{
    // Tested before the loop, since no level reaches this page: the highest spread, 11, ends on
    // page 27.
    if (page == kMuseumPage)
        return 0;
    for (int level = 0; level < kLevelsInBook && HasBook(); ++level)
        if (page / 2 == FirstPageOf(GetGameBookIndex(), level) / 2)
            return level;
    return std::nullopt;
}

std::string GameDataManager::SceneKeyOfType(const std::string& pageType) const
{
    // An empty string marks a type that has no scene among the detective games.
    return std::ranges::count(kDetectiveGames, pageType) ? pageType : "";
}

} // namespace Zelto::TOLV
