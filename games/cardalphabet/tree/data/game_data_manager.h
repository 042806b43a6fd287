#pragma once

#include "games/cardalphabet/tree/data/game_save.h"
#include "games/cardalphabet/tree/data/level.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto::Card::Alphabet {

enum class GameState
{
    Initialize,
    Guide,
    Question,
    Answer,
    Verify,
    Transition,
    Result
};

/// The tree game's pack, which has a level file in place of pages; the level that is played; and the child's progress.
class GameDataManager final : public BookDataManager
{
public:
    static constexpr char kMapScene[] = "AlphabetLevel", kPlayScene[] = "CardAlphabet";

    static GameDataManager& GetInstance();

    /// The first book of the list.
    std::optional<BookPayload> GetBookPayload() const;
    static std::array<int, 1> GetSupportGameTypes() { return {WORD}; }
    bool IsResourceDownloaded() const;
    bool IsOpen(const std::string&) const override { return true; } ///< Here no book is made current.
    /// A name that leads out of the type's folder gives none.
    Path GetResource(int type, const std::string& name) const;
    Path GetResource(const std::string& name) const { return GetResource(mCurrentGameType, name); }

    /// Where the level file cannot be used, the built-in level alone.
    std::vector<Level> GetLevels(int type);
    std::vector<Level> GetCurTypeData() { return GetLevels(mCurrentGameType); }
    /// None if there is no such level.
    std::optional<Level> GetCurLevelData();
    static Level Test();

    void SetCurrentGame(int type, int level) { mCurrentGameType = type, mCurrentGameLevel = level; }
    int GetCurLevel() const { return mCurrentGameLevel; }

    static bool IsLevelUnlocked(int level) { return GameSave::Read()->IsLevelUnlocked(level); }
    static int GetLevelStarCount(int level) { return std::max(ProgressOf(level).starCount, 0); }
    static int GetLevelQuestionId(int level) { return ProgressOf(level).lastQuestionId; }
    static int GetLevelLastScore(int level) { return ProgressOf(level).lastScore; }
    static int GetLevelRecordScore(int level) { return ProgressOf(level).maxScore; }
    /// Notes how far the current level has been played.
    void SetLevelPlace(int score, int questionId);
    /// Stores the current level's result at once. Stars and best score never go down.
    void SaveLevel(int starCount, int score, int questionId);
    /// The same, and opens the next level for a star.
    void SetLevelCompleted(int starCount, int score, int questionId);

    /// Switches the card service on, for one reading at once and then whenever the cards have moved.
    void OpenRecognition();
    void CloseRecognition();
    /// Readings that come while this is false are late ones.
    bool GetSDKState() const { return bSDKState; }
    void SetSDKState(bool state) { bSDKState = state; }

    GameState GetGameState() const { return gameState; }
    void SetGameState(GameState state) { gameState = state; }
    /// The map is entered from a level, and skips its title.
    bool GetBackToLevel() const { return bBackToLevel; }
    void SetBackToLevel(bool back) { bBackToLevel = back; }

private:
    GameDataManager();
    static GameSave::Level ProgressOf(int level) { return GameSave::Read()->LevelAt(level); }
    std::shared_ptr<BookPage> GetPage(const std::string&) override { return nullptr; }
    void CleanPayloadCache(const std::optional<std::string>&) override { mPayloadCaches.clear(); }

    std::map<int, std::vector<Level>> mPayloadCaches;
    int mCurrentGameType = 0, mCurrentGameLevel = 0;
    GameState gameState = GameState::Initialize;
    bool bSDKState = false, bBackToLevel = false;

public:
    // Nothing calls what follows.
    std::string GetPayloadCacheDir() const { return GetBookCacheDir(); }
    int GetCurGameType() const { return mCurrentGameType; }
};

} // namespace Zelto::Card::Alphabet
