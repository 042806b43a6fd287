#pragma once

#include <array>

#include "engine/assets/pictures.h"
#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"
#include "games/frame/drawing/drawing_pack.h"
#include "games/frame/drawing/map/carousel.h"

namespace Zelto::Draw {

/// The map of a drawing pack: a title page, a carousel of chapters, which are books to download, and one of the chosen
/// chapter's levels. Before it shows anything it loads the album's templates from the common book.
class BaseMapScene : public Behaviour
{
public:
    struct Script
    {
        std::string music, voiceFolder;
        std::string titleVoice, firstChaptersVoice, chaptersVoice, firstLevelsVoice, otherLevelsVoice;
        std::array<const char*, kChapters> levelTitles;
    };

    /// The first runs over all chapters' levels; the second has one for each chapter.
    std::vector<SpritePtr> SpriteLevels_normal, PassImgs;
    FIELDS(SpriteLevels_normal, PassImgs)

    void ResetMoveState();
    void ClickHomeReturnChapter() { ShowChapter(true); }

protected:
    BaseMapScene(const Script& script, DrawingPack& pack) : mScript(script), mBookManager(pack) {}
    void OnCreated() override;

    /// The templates are in, as far as the common book has them. Leads to Enter.
    virtual Routine TitleEnd() = 0;
    virtual void OnLevelSettled() {}
    /// A level has been tapped, and is about to be loaded.
    virtual void OnLevelChosen() {}
    /// Opens at the levels for a child who comes back from one, else at the chapters.
    Routine Enter(bool showsTitle);
    static bool ComesFromHome();
    bool IsCompleted(int chapter, int level) const;
    bool IsTurningPage() const { return mPageTurn.IsRunning(); }

private:
    void OnDestroyed() override;

    enum class MapState
    {
        Title,
        Chapter,
        Level
    };

    void WithBook(const std::string& bookId, Action then, Action onGivenUp = {});
    void CheckCommonResources();
    void LoadBundlesStart();
    void LoadBundlesFinish() { Start(LoadTemplates()); }
    Routine LoadTemplates();
    Routine LoadTemplate(std::string name, Ref<Template>* into);
    void CleanAll();

    Routine EnterAtChapters(bool showsTitle);
    void EnterAtLevels(int chapter);
    void BeginPlaying(Action show);
    void ShowChapter(bool isBack);
    void ShowLevel();
    void TellOfOthers(const Ref<Carousel>& cards, const std::string& voice) const;
    void TellOfOtherLevels() const { TellOfOthers(levelScroll, mScript.otherLevelsVoice); }
    Routine TellOfOtherLevelsNext();
    void OnClickChapter(int chapter);
    void ChapterClick(const std::string& bookId);
    void OnClickLevel(int level);
    void LoadLevel(int level);
    void OnClickBack();
    void OnChapterSettled(int chapter);
    void SetChapter(int chapter);
    void GoHome();
    void TurnPageSoon(Action show);
    void Say(const std::string& voice, Action then = {}) const;
    bool IsCentreLevelCompleted() const { return IsCompleted(mChapter, CentreLevel()); }
    int& CentreLevel() const { return mBookManager.Save().BookAt(mChapter).centerLevelIndex; }

    const Script& mScript;
    DrawingPack& mBookManager;
    Ref<Carousel> chapterScroll, levelScroll;
    Ref<Object> mPreface, transferPage, mNaviBack;
    Ref<Text> levelTitleTxt;
    MapState mapState = MapState::Title;
    int mChapter = 0;
    TaskHandle mPageTurn;
};

} // namespace Zelto::Draw
