#pragma once

#include "games/books/frame/data/series.h"
#include "games/books/nature/data/game_save.h"

namespace Zelto::Nature {

using PictureBook::PagePayload;

/// The keys of the scenes: a page's `pageType` with an ending. The series has no pair, paint or museum game.
struct GameConfig
{
    static constexpr char GAME_TYPE_FIND[] = "findSystem_Nature";
    static constexpr char GAME_TYPE_PAIR[] = "findPair_Nature";
    static constexpr char GAME_TYPE_LINE[] = "connectTheDots_Nature";
    static constexpr char GAME_TYPE_COLOR[] = "colorTheShape_Nature";
    static constexpr char GAME_TYPE_PAINT[] = "drawAndPaint_Nature";
    static constexpr char GAME_TYPE_MUSEUM[] = "pointAndRead_Nature";
};

/// The nature book. It has no planet, and the catalogue hands it over in debug mode only.
class GameDataManager final : public PictureBook::SeriesWith<GameSave>
{
public:
    /// The page of each level.
    static constexpr int LevelPages[1][kLevelsInBook] = {
        {3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 17, 18, 19, 20, 21, 22, 23, 25, 27, 29, 30, 32}};

    static GameDataManager& GetInstance();
    PictureBook::LevelProgress& GetGameSaveLevel() const override;
    /// Completes the level.
    void NoteWin() const override;
    /// Each page to draw on has a background of its own.
    std::string BackgroundOf(const std::string& pageType, const std::string& pageId) const override;

private:
    GameDataManager();

    std::optional<int> LevelOfPage(int page) const override;
    std::string SceneKeyOfType(const std::string& pageType) const override;
};

/// Makes a dialog or page of the frame the nature book's.
template <class Base>
using WithBooks = PictureBook::WithBooks<Base, GameDataManager>;

} // namespace Zelto::Nature
