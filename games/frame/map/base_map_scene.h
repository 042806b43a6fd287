#pragma once

#include <array>

#include "engine/assets/pictures.h"
#include "foundation/behaviour/behaviour.h"
#include "games/frame/map/carousel.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto {

/// The map of a drawing pack: a title page, a carousel of chapters, which are books to download, and one of the chosen
/// chapter's levels. A pack says what it loads first and where its progress is kept.
class BaseMapScene : public Behaviour
{
public:
    static constexpr int kChapters = 4, kLevelsInChapter = 4;

    struct Pack
    {
        std::string bookPrefix; ///< Followed by the chapter's number from 1, or by "common".
        std::string music, voiceFolder;
        std::string titleVoice, firstChaptersVoice, chaptersVoice, firstLevelsVoice;
        std::array<const char*, kChapters> levelTitles;
        const char* chapter_level[kChapters][kLevelsInChapter]; ///< The levels' scenes.
    };

    /// The first runs over all chapters' levels; the second has one for each chapter.
    std::vector<SpritePtr> SpriteLevels_normal, PassImgs;
    FIELDS(SpriteLevels_normal, PassImgs)

    void ResetMoveState();
    void ClickHomeReturnChapter() { ShowChapter(true); }

protected:
    /// Points into the save, so it is not to be kept.
    struct Progress
    {
        bool &isFirst, &isFirstFood;
        int &centerChapterIndex, &centerLevelIndex;
    };

    BaseMapScene(const Pack& pack, BookDataManager& books) : mPack(pack), mBooks(books) {}
    void OnCreated() override;

    virtual Progress ProgressIn(int chapter) = 0;
    virtual bool IsCompleted(int chapter, int level) = 0;
    /// The common book is installed and current. Ends in one of the two ways in.
    virtual void LoadBundlesStart() = 0;
    /// Tells the data manager, before the level's scene is loaded.
    virtual void ChooseLevel(int chapter, int level, const std::string& scene) = 0;
    /// Lets go of what LoadBundlesStart has loaded.
    virtual void CleanAll() = 0;

    // The ways in.
    Routine EnterAtChapters(bool showsTitle);
    void EnterAtLevels(int chapter);
    static bool ComesFromHome();

private:
    void OnDestroyed() override;

    void WithBook(const std::string& bookId, Action then, Action onGivenUp = {});
    void BeginPlaying();
    void ShowChapter(bool isBack);
    void ShowLevel();
    void OnClickChapter(int chapter);
    void OnClickLevel(int level);
    void OnClickBack();
    void OnChapterSettled(int chapter);
    void SetChapter(int chapter);
    void GoHome();
    void TurnPageSoon(Action show);
    void Say(const std::string& voice, Action then = {}) const;
    std::string ChapterBook() const { return mPack.bookPrefix + std::to_string(mChapter + 1); }

    const Pack& mPack;
    BookDataManager& mBooks;
    Ref<Carousel> mChapters, mLevels;
    Ref<Object> mNaviBack;
    int mChapter = 0;
    TaskHandle mPageTurn;
};

} // namespace Zelto
