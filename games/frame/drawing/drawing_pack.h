#pragma once

#include <array>

#include "engine/scene/template.h"
#include "games/frame/drawing/drawing_save.h"
#include "games/frame/drawing/page_payload.h"
#include "games/frame/drawing/story.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto::Draw {

/// The data manager of a drawing pack: its books, its save, and which level is being played. Map, levels and overlays
/// know a pack only through this.
class DrawingPack : public BookDataManager
{
public:
    struct Facts
    {
        const char* folder;
        const char* bookPrefix; ///< Followed by the chapter's number from 1, or by "common".
        const char* mapScene;
        const char* pagePrompt;  ///< Followed by two digits: the voice of App/Audios/Dub that asks for a page.
        bool hasAlbum;           ///< Each drawing is also made into the level's picture for the album.
        const char* voiceFolder; ///< The root of the clips that its stories name.
        const StoryTable& stories;
        bool repeatsVariants = false; ///< A page's list that is too short for a variant is begun again.
    };

    const Facts facts;
    /// The child has just left a level: the map returns to its levels, and clears this.
    bool isGameingReturn = false;
    /// The album's templates, which the map loads.
    Ref<Template> collect_bg;
    std::array<Ref<Template>, kLevels> collectStorys;

    std::string ChapterBook(int chapter) const { return facts.bookPrefix + std::to_string(chapter + 1); }
    std::string CommonBook() const override { return std::string(facts.bookPrefix) + "common"; }
    std::string PagePrompt(const std::string& pageId) const
    {
        return fmt::format("{}{:0>2}", facts.pagePrompt, pageId);
    }

    // The level that is being played.

    void SetLevelId(int chapter, int level);
    /// The page that SetGamePage(std::nullopt) makes current.
    void SetFirstPage(const std::string& pageId);
    int GetCurrentGameChapterID() const { return mCurrentChapterId; }
    int GetCurrentGameLevelID() const { return mCurrentLevelId; }
    const Story& CurrentStory() const { return facts.stories.At(mCurrentChapterId, mCurrentLevelId); }
    /// Its "game_id" in analytics, 1 to 16.
    int GetGameId() const { return LevelIndex(mCurrentChapterId, mCurrentLevelId) + 1; }
    /// Its variant, of `count`: plays of a level take them in turn. Ask before the play is counted.
    int GetQuestion(int count) const;
    /// The variant's entry in one of a page's lists; an empty one if there is none.
    template <class Entry>
    Entry OfVariant(const std::vector<Entry>& list, int variant) const
    {
        return EntryOrEmpty(list, facts.repeatsVariants && !list.empty() ? variant % std::ssize(list) : variant);
    }
    /// Also the level goes back to 0; the chapter stays.
    void Reset() override;

    // The ways out of it. All go through the transfer scene, and make no sound.

    void LeaveToLevels();
    void LeaveToChapters() const;
    static void RestartLevel();

    // The pages of the current book.

    std::shared_ptr<PagePayload> GetPagePayload(const std::string& pageId);
    std::shared_ptr<PagePayload> GetPagePayload() { return GetPagePayload(GetGamePageId()); }
    std::shared_ptr<PagePayloadCommon> GetPagePayloadCommon(const std::string& pageId);
    std::shared_ptr<PagePayloadCommon> GetPagePayloadCommon() { return GetPagePayloadCommon(GetGamePageId()); }
    std::shared_ptr<BookPage> GetPage(const std::string& pageId) override { return GetPagePayload(pageId); }
    void CleanPayloadCache(const std::optional<std::string>& bookId) override;

    // Into the save, so not to be kept. Those that go by a book fail for one without levels.

    virtual DrawingSave& Save() const = 0;
    DrawingSave::Book::Level& SavedLevel() const { return Save().BookAt(mCurrentChapterId).LevelAt(mCurrentLevelId); }
    int& PlayCount() const { return Save().PlayCountOf(mCurrentChapterId, mCurrentLevelId); }
    DrawingSave::Book& GetGameSaveBook(const std::string& bookId) const;
    DrawingSave::Book& GetGameSaveBook() const { return GetGameSaveBook(GetGameBookId()); }
    std::deque<DrawingSave::Book::Level>& GetGameSaveLevels() const { return GetGameSaveBook().GetLevels(); }
    DrawingSave::Book::Level& GetGameSaveLevel() const;

protected:
    explicit DrawingPack(const Facts& pack) : BookDataManager(pack.folder), facts(pack) {}

private:
    std::string DefaultPage() const override { return mFirstPage; }

    int mCurrentChapterId = 0, mCurrentLevelId = 0;
    std::string mFirstPage;
    PageCache<PagePayload> mPagePayloadCaches;
    PageCache<PagePayloadCommon> mPagePayloadCommonCaches;
};

} // namespace Zelto::Draw
