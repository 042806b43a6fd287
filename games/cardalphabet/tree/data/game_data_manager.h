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

    void InitPayload() override { GameSave::Register(); }
    /// The first book of the list.
    std::optional<BookPayload> GetBookPayload() const;
    bool IsResourceDownloaded() const;
    /// A name that leads out of the type's folder gives none.
    Path GetResource(int type, const std::string& name) const;
    Path GetResource(const std::string& name) const { return GetResource(mCurrentGameType, name); }

    /// Where the level file cannot be used, the built-in level alone.
    std::vector<Level> GetLevels(int type);
    /// None if there is no such level.
    std::optional<Level> GetCurLevelData();
    static Level Test();

    void SetCurrentGame(int type, int level) { mCurrentGameType = type, mCurrentGameLevel = level; }
    int GetCurGameType() const { return mCurrentGameType; }
    int GetCurLevel() const { return mCurrentGameLevel; }

    static bool IsLevelUnlocked(int level) { return GameSave::Read()->IsLevelUnlocked(level); }
    static GameSave::Level ProgressOf(int level) { return GameSave::Read()->LevelAt(level); }
    /// Stores the current level at once. Stars and best score never go down; a star opens the next level.
    void SetLevelCompleted(int starCount, int score, int questionId);

    /// Switches the card service on, for one reading at once and then whenever the cards have moved.
    void OpenRecognition();
    void CloseRecognition();
    /// Readings that come while this is false are late ones.
    bool GetSDKState() const { return bSDKState; }

    GameState gameState = GameState::Initialize;
    bool bBackToLevel = false; ///< The map is entered from a level, and skips its title.

private:
    GameDataManager();
    std::shared_ptr<BookPage> GetPage(const std::string&) override { return nullptr; }
    void CleanPayloadCache(const std::optional<std::string>&) override { mPayloadCaches.clear(); }

    std::map<int, std::vector<Level>> mPayloadCaches;
    int mCurrentGameType = 0, mCurrentGameLevel = 0;
    bool bSDKState = false;
};

} // namespace Zelto::Card::Alphabet
