#pragma once

#include "engine/scene/template.h"
#include "games/cardalphabet/runner/data/game_save.h"
#include "games/cardalphabet/runner/data/laid_word.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto::CardAlphabet {

enum class GameState
{
    GAME_INIT,
    GAME_QUESTION, ///< The road rolls.
    GAME_PASS_OBSTACLE,
    GAME_ANSWER,
    GAME_CHECK_ANSWER,
    GAME_OVER
};

/// How the play scene was left.
enum class ReturnType
{
    Pause = 0,
    Settlement = 1
};

/// The runner's one pack, and what its scenes hand each other.
class GameDataManager final : public BookDataManager
{
public:
    static constexpr char kBookId[] = "varnoki_alphabet_card_v2", kPageId[] = "1";
    static constexpr char kMapScene[] = "CardAlphabetMap", kPlayScene[] = "CardAlphabetGame";

    static GameDataManager& GetInstance();

    using BookDataManager::GetBookPayload;
    std::optional<BookPayload> GetBookPayload(const std::string& bookId) const override;
    std::shared_ptr<PagePayload> GetPagePayload(const std::string& pageId);
    std::shared_ptr<PagePayload> GetPagePayload() { return GetPagePayload(GetGamePageId()); }
    std::shared_ptr<BookPage> GetPage(const std::string& pageId) override { return GetPagePayload(pageId); }
    void CleanPayloadCache(const std::optional<std::string>& bookId) override;

    void ReturnToMap(ReturnType type);

    // The map loads these.
    std::array<Ref<Template>, 2> bgMap;
    std::array<Ref<Template>, 3> roadMonster;
    Ref<Template> ipAni, wordAni;

    // From the map to the level, and back.
    int mCurrentLevelId = 0;
    int lastIpSkinId = 0; ///< The outfit in which the level began.
    bool isGameingReturn = false;
    ReturnType gameReturnType = ReturnType::Pause;

    // The level that is played.
    GameState gameState = GameState::GAME_INIT;
    Level curLevel;
    int questionNum = 0;
    int cardNumLimit = 8; ///< The letters of its word.
    LaidWord laid;        ///< As last read.
    int wrongNum = 0;     ///< Failed checks since the app started.
    Ref<Object> bagPos;   ///< Where collected things fly to.

    bool HasTooManyLetters() const { return laid.verdict == LaidWord::Verdict::TooMany; }
    const Question& CurrentQuestion() const { return At(curLevel.questions, questionNum); }
    /// The first level's words are puppets; all others are pictures.
    bool HasWordPuppets() const { return mCurrentLevelId == 0; }

private:
    GameDataManager();
    /// Without an id the page stays.
    std::string DefaultPage() const override { return GetGamePageId(); }

    PageCache<PagePayload> mPagePayloadCaches;
};

} // namespace Zelto::CardAlphabet
