#pragma once

#include "games/books/detective/data/game_save.h"
#include "games/books/frame/data/series.h"

namespace Zelto::TOLV {

using PictureBook::PagePayload;

/// The values of a page's `pageType`, which are also the keys of their scenes.
struct GameConfig
{
    static constexpr char GAME_TYPE_FIND[] = "findSystem_TOLV";
    static constexpr char GAME_TYPE_PAIR[] = "findPair";
    static constexpr char GAME_TYPE_LINE[] = "connectTheDots";
    static constexpr char GAME_TYPE_COLOR[] = "colorTheShape";
    static constexpr char GAME_TYPE_PAINT[] = "drawAndPaint";
    static constexpr char GAME_TYPE_MUSEUM[] = "pointAndRead";
};

/// The detective books.
class GameDataManager final : public PictureBook::SeriesWith<GameSave>
{
public:
    /// For each book and level, which of the book's twelve spreads it is played on.
    static constexpr int LevelPages[kBooks][kLevelsInBook] = {
        {0, 2, 5, 8, 11, 10, 9, 7, 6, 4, 3, 1}, {0, 2, 5, 7, 10, 11, 9, 8, 6, 4, 3, 1},
        {0, 1, 3, 5, 7, 9, 11, 10, 8, 6, 4, 2}, {1, 3, 4, 6, 8, 9, 11, 10, 7, 5, 2, 0},
        {0, 1, 2, 5, 7, 10, 11, 9, 8, 6, 4, 3},
    };
    static constexpr int kFirstLevelPage = 4, kMuseumPage = 28;

    static GameDataManager& GetInstance();

    /// Of a level's find game; its second game is on the next page. The book counts from 1.
    static int FirstPageOf(int bookIndex, int level);

    /// Opens the game of the book's next page; without one, the level select.
    void PlayNextPage(Object& scene) override;

private:
    GameDataManager();

    std::optional<int> LevelOfPage(int page) const override;
    std::string SceneKeyOfType(const std::string& pageType) const override;
};

/// Makes a dialog or page of the frame the detective's.
template <class Base>
using WithBooks = PictureBook::WithBooks<Base, GameDataManager>;

} // namespace Zelto::TOLV
