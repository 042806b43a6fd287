#pragma once

#include <array>

#include "engine/scene/template.h"
#include "games/draw/data/game_save.h"
#include "games/draw/data/page_payload.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto::Draw {

/// The first drawing pack's books, and which level is being played. The map chooses one like this:
///
///     SetGameBook("draw_1");  SetLevelId(0, 1);  SetFirstPage(Common::drawPage[0][1]);
class GameDataManager final : public BookDataManager
{
public:
    static GameDataManager& GetInstance();

    /// The child has just left a level: the map returns to its levels, and clears this.
    bool isGameingReturn = false;
    /// The album's templates, which the map loads.
    Ref<Template> collect_bg;
    std::array<Ref<Template>, Common::kLevels> collectStorys;

    void SetLevelId(int chapter, int level);
    /// The page that SetGamePage(std::nullopt) makes current.
    void SetFirstPage(const std::string& pageId);
    int GetCurrentGameChapterID() const { return mCurrentChapterId; }
    int GetCurrentGameLevelID() const { return mCurrentLevelId; }
    /// The current level's "game_id" in analytics, 1 to 16.
    int GetGameId() const { return Common::LevelIndex(mCurrentChapterId, mCurrentLevelId) + 1; }
    /// Also the level goes back to 0; the chapter stays.
    void Reset() override;

    std::shared_ptr<PagePayload> GetPagePayload(const std::string& pageId);
    std::shared_ptr<PagePayload> GetPagePayload() { return GetPagePayload(GetGamePageId()); }
    std::shared_ptr<PagePayloadCommon> GetPagePayloadCommon(const std::string& pageId);
    std::shared_ptr<PagePayloadCommon> GetPagePayloadCommon() { return GetPagePayloadCommon(GetGamePageId()); }
    std::shared_ptr<BookPage> GetPage(const std::string& pageId) override { return GetPagePayload(pageId); }
    void CleanPayloadCache(const std::optional<std::string>& bookId) override;

    // Into the save, so not to be kept. They fail for a book without levels.
    static GameSave::Book& GetGameSaveBook(const std::string& bookId);
    GameSave::Book& GetGameSaveBook() const { return GetGameSaveBook(GetGameBookId()); }
    std::deque<GameSave::Book::Level>& GetGameSaveLevels() const { return GetGameSaveBook().GetLevels(); }
    GameSave::Book::Level& GetGameSaveLevel() const;

    void InitPayload() override { GameSave::Register(); }

private:
    GameDataManager();
    std::string DefaultPage() const override { return mFirstPage; }

    int mCurrentChapterId = 0, mCurrentLevelId = 0;
    std::string mFirstPage;
    PageCache<PagePayload> mPagePayloadCaches;
    PageCache<PagePayloadCommon> mPagePayloadCommonCaches;
};

} // namespace Zelto::Draw
