#pragma once

#include "engine/scene/template.h"
#include "games/cardnumber/dinosaur/data/common.h"
#include "games/cardnumber/dinosaur/data/equation.h"
#include "games/cardnumber/dinosaur/data/game_save.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto::CardNumber {

class Obstacle;
using Obstacles = std::vector<Ref<Obstacle>>;

enum class GameState
{
    GAME_INIT,
    GAME_QUESTION, ///< The pile moves. Only in this state does the judge line choose a target.
    GAME_ANSWER,
    GAME_CHECK_ELIMINATE,
    GAME_ENDING_ZOOM,
    GAME_ENDING_RESET,
    GAME_OVER
};
using enum GameState;

struct NumberResource
{
    std::vector<std::string> androidUrls, iosUrls; ///< Bundles; only the first list is read.
    std::string name;
    FIELDS(androidUrls, iosUrls, name)
};

/// The "label.json" of the pack's first page.
struct PagePayload
{
    NumberResource dragon, realdragon, boom, BG;
    std::string collectImg; ///< The names of the album's pictures begin with this.
    FIELDS(dragon, realdragon, boom, BG, collectImg)
};

/// The series' pack, and what map and play scene hand each other.
class GameDataManager final : public BookDataManager
{
public:
    static constexpr char kBookId[] = "varnoki_number_card", kPageId[] = "1";

    // Chosen on the map.
    GameMode mCurrentGameMode = GAME_MODE_ADD_20;
    int mCurrentLevelId = 0; ///< Counts from 0.
    int dragonId = 0;
    int carPos = -1;              ///< The spot at which the last level was entered.
    bool isGameingReturn = false; ///< The map is entered from a level.

    // Loaded by the map.
    std::array<Ref<Template>, GameSave::kAnimalRecords> dragon; ///< Frozen.
    std::array<Ref<Template>, Common::kDinosaurCount> realDragon;
    Ref<Template> boom;
    std::string collectImg;

    // The level being played.
    LevelData levelData;
    GameState gameState = GAME_INIT;
    bool isScreenMoved = false, isGameOver = false;
    Operator mCurrentOperator = Operator::ADD;
    int mEachQuestionNumber = 0; ///< The operand, never below 0.
    Obstacles allObstacleList;   ///< All that are still in play,
    Obstacles visibleList;       ///< those that have come to rest in view,
    Obstacles eliminateList;     ///< and those on the judge line.

    static GameDataManager& GetInstance();

    void InitLevelData();
    void SetOperator(Operator op) { mCurrentOperator = op; }
    void SetEachQuestionNumber(int number) { mEachQuestionNumber = number; }
    void ClearObstacles();

    /// Makes the book and its page current. None, and logged, if the pack is missing or broken.
    std::shared_ptr<PagePayload> OpenPack();
    std::shared_ptr<PagePayload> GetPagePayload(const std::string& page) { return ReadPage(mPagePayloadCaches, page); }
    std::shared_ptr<PagePayload> GetPagePayload() { return GetPagePayload(GetGamePageId()); }
    void Reset() override;

    /// Nothing of this pack is printed.
    std::shared_ptr<BookPage> GetPage(const std::string&) override { return nullptr; }
    void CleanPayloadCache(const std::optional<std::string>& bookId) override;

private:
    GameDataManager();

    PageCache<PagePayload> mPagePayloadCaches;
};

} // namespace Zelto::CardNumber
