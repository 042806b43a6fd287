/*
 * Takes the map from opening to leaving. It fetches the common book, loads the album's templates,
 * leaves the title to the subclass, which leads to Enter, and then switches between the carousel
 * of chapters and that of levels. Each step starts the next through a callback or a coroutine, so
 * neither carousel is set up before the templates have been tried. What settles in a carousel is
 * written to the pack's save, and ShowChapter and ShowLevel restore the middle card from there.
 * SetChapter has to run before ShowLevel, because pictures, progress and the middle level are all
 * looked up by mChapter.
 */
#include "games/frame/drawing/map/base_map_scene.h"

#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/saves/player_save_data_manager.h"
#include "games/frame/packs/pack_download_page.h"
#include "games/kit/pause/reminder.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "games/kit/story/story_words.h"
#include "shell/kit/click_action.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Draw {
namespace {

constexpr char kHomeScene[] = "03.Home";
constexpr float kTitleSeconds = 3, kPageTurnSeconds = 0.3f;

/// The bundle, and the template of the album's pages in it.
constexpr char kCollection[] = "collect_bg";

} // namespace

bool BaseMapScene::ComesFromHome()
{
    return GameTmpDataManager::instance.mPreSceneName == kHomeScene;
}

void BaseMapScene::OnCreated()
{
    // Exactly one of the two pages covers the loading: the title for a child who comes from home,
    // the transfer page for one who comes from anywhere else.
    mPreface = Get("bg_title");
    transferPage = Get("transfer");
    mPreface->SetActive(ComesFromHome());
    transferPage->SetActive(!ComesFromHome());

    mNaviBack = Get("NaviBack");
    ClickAction::Bind(mNaviBack->Get<Button>(), {this, &BaseMapScene::OnClickBack});

    chapterScroll = Get<Carousel>("Chapter");
    chapterScroll->onTapped.Add({this, &BaseMapScene::OnClickChapter});
    chapterScroll->onSettled.Add({this, &BaseMapScene::OnChapterSettled});
    chapterScroll->onOtherTapped.Add({this, [this] { TellOfOthers(chapterScroll, mScript.chaptersVoice); }});
    levelScroll = Get<Carousel>("Level");
    levelTitleTxt = levelScroll->Get<Text>("LevelTitle/Text");
    levelScroll->onTapped.Add({this, &BaseMapScene::OnClickLevel});
    // The save is updated before the hook runs, so an override of OnLevelSettled finds the new
    // middle level there.
    levelScroll->onSettled.Add({this, [this](int level) {
                                    CentreLevel() = level;
                                    OnLevelSettled();
                                }});
    levelScroll->onOtherTapped.Add({this, &BaseMapScene::TellOfOtherLevels});
    levelScroll->Get<Reminder>()->onSpeaking.Add({this, [this] { Start(TellOfOtherLevelsNext()); }});

    // Comes last, because the loading that it starts uses the pages and carousels found above.
    CheckCommonResources();
}

void BaseMapScene::OnDestroyed()
{
    KillAllTweens();
    StageWords::StopSounds();
}

/// Makes the book current, after downloading it if need be.
void BaseMapScene::WithBook(const std::string& bookId, Action then, Action onGivenUp)
{
    // Captured by value, since a download can end long after this call has returned. The book is
    // made current before `then` runs, so that `then` can read its pages.
    const auto open = [this, bookId, then] {
        mBookManager.SetGameBook(bookId);
        then();
    };
    Get<PackDownloadPage>("ResourceDownload")->Ensure(bookId, {this, open}, std::move(onGivenUp));
}

void BaseMapScene::CheckCommonResources()
{
    // Giving up here leads home, because the templates come from this book. Giving up on a
    // chapter's book only leaves the child where they were.
    WithBook(mBookManager.CommonBook(), {this, &BaseMapScene::LoadBundlesStart}, {this, &BaseMapScene::GoHome});
}

void BaseMapScene::LoadBundlesStart()
{
    // The page is chosen before its payload is fetched. Without a payload the list of bundles is
    // empty, so nothing is read through a null pointer.
    mBookManager.SetGamePage("1");
    const std::shared_ptr<PagePayloadCommon> page = mBookManager.GetPagePayloadCommon();
    SkeletonBundleLoader::SetBasePath(mBookManager.GetResourceBasePath().value_or(""));
    SkeletonBundleLoader::Unload(false);
    SkeletonBundleLoader::LoadBundles(*this, page ? page->collection.androidUrls : std::vector<std::string>(),
                                      {this, &BaseMapScene::LoadBundlesFinish}, false);
}

Routine BaseMapScene::LoadTemplates()
{
    co_await LoadTemplate(kCollection, &mBookManager.collect_bg);
    // Asset names count from one and the array from zero: index 0 receives "collectStory1". Each
    // load is awaited before the next one starts, and a missing template does not end the loop.
    for (int collectAssetIndex = 0; collectAssetIndex < kLevels; ++collectAssetIndex)
        co_await LoadTemplate(fmt::format("collectStory{}", collectAssetIndex + 1),
                              &mBookManager.collectStorys[collectAssetIndex]);
    transferPage->SetActive(false);
    co_await TitleEnd();
}

// Passes LoadAsset a setter and sleeps until the value arrives, so `into` has to stay valid across
// that wait.
Routine BaseMapScene::LoadTemplate(std::string name, Ref<Template>* into)
{
    const Pending<Ref<Template>> loaded;
    SkeletonBundleLoader::LoadAsset(SkeletonBundleLoader::Find(kCollection, false), name, loaded.Setter());
    *into = co_await loaded;
    // If the bundle itself failed, every template would be missing, so only a gap in a loaded
    // bundle is logged.
    if (!*into && !SkeletonBundleLoader::HasFailed(kCollection))
        Log::E("The collection has no template {}", name);
}

// Lets go of the templates before their bundle is unloaded.
void BaseMapScene::CleanAll()
{
    mBookManager.collect_bg = nullptr;
    mBookManager.collectStorys.fill(nullptr);
    SkeletonBundleLoader::Unload(false);
}

Routine BaseMapScene::Enter(bool showsTitle)
{
    // Reads and clears the flag in one step, so a return from a level counts once and the next
    // visit starts at the chapters. On that path `showsTitle` has no effect.
    if (std::exchange(mBookManager.isGameingReturn, false))
        EnterAtLevels(mBookManager.GetCurrentGameChapterID());
    else
        co_await EnterAtChapters(showsTitle);
}

Routine BaseMapScene::EnterAtChapters(bool showsTitle)
{
    if (showsTitle) {
        mPreface->SetActive(true);
        Say(mScript.titleVoice);
    }
    // With the title this waits 3 seconds, otherwise 0. The title page is hidden in both cases,
    // since OnCreated may have shown it.
    co_await Seconds(showsTitle ? kTitleSeconds : 0);
    mPreface->SetActive(false);
    BeginPlaying({this, [this] { ShowChapter(false); }});
}

void BaseMapScene::EnterAtLevels(int chapter)
{
    // ShowLevel does not show the back button, and this path skips ShowChapter, which does.
    mNaviBack->SetActive(true);
    mPreface->SetActive(false);
    SetChapter(chapter);
    BeginPlaying({this, &BaseMapScene::ShowLevel});
}

void BaseMapScene::BeginPlaying(Action show)
{
    AudioManager::GetInstance()->PlayBackgroundMusic(mScript.music);
    GamePlayTimeManager::BeginAfterCheck(object(), std::move(show));
}

void BaseMapScene::ShowChapter(bool isBack)
{
    mapState = MapState::Chapter;
    levelScroll->SetActive(false);
    chapterScroll->SetIndex(mBookManager.Save().centerChapterIndex);
    if (mBookManager.Save().isFirst) {
        // Must follow SetIndex, which allows scrolling and tapping again and would undo the hold.
        // The back button appears only when the voice has ended. isFirst stays set until a chapter
        // is tapped, so a child who leaves before that hears the introduction again.
        chapterScroll->Hold();
        Say(mScript.firstChaptersVoice, {this, [this] {
                                             mNaviBack->SetActive(true);
                                             chapterScroll->PointAtCentre();
                                         }});
        return;
    }
    // Coming back from the levels is silent; only an entry from outside explains the chapters.
    if (!isBack)
        Say(mScript.chaptersVoice);
    mNaviBack->SetActive(true);
}

void BaseMapScene::ShowLevel()
{
    mapState = MapState::Level;
    chapterScroll->SetActive(false);
    transferPage->SetActive(false);
    for (int level = 0; level < kLevelsInChapter; ++level) {
        const Ref<Image> picture = At(levelScroll->cards, level)->Get<Image>("Image");
        // The levels of all chapters lie in one row: level 0 of chapter 1 is at index
        // kLevelsInChapter, right after the last level of chapter 0.
        picture->sprite = At(SpriteLevels_normal, mChapter * kLevelsInChapter + level);
        picture->Get<Image>("passImg")->sprite = At(PassImgs, mChapter);
        picture->Get("flower")->SetActive(IsCompleted(mChapter, level));
    }
    levelScroll->SetIndex(CentreLevel());
    if (mBookManager.Save().isFirstFood) {
        // As with the chapters, the hold has to come after SetIndex. The flag is cleared only when
        // the voice is through, and it is shared by all chapters, so the explanation is not
        // repeated in the next one.
        levelScroll->Hold();
        Say(mScript.firstLevelsVoice, {this, [this] {
                                           mBookManager.Save().isFirstFood = false;
                                           levelScroll->PointAtCentre();
                                       }});
    } else if (IsCentreLevelCompleted()) {
        TellOfOtherLevels();
    }
}

void BaseMapScene::TellOfOthers(const Ref<Carousel>& cards, const std::string& voice) const
{
    cards->ShowSwipe();
    Say(voice);
}

/// The reminder asks for a tap. Who has done what is in the middle would only do it again.
Routine BaseMapScene::TellOfOtherLevelsNext()
{
    if (!IsCentreLevelCompleted())
        co_return;
    // The reminder's voice may not count as playing yet in this frame, and then the wait below
    // would end at once.
    co_await NextFrame();
    // A touch ends the wait as well, and then no hint is given, as the child is already doing
    // something.
    co_await Until([] { return !IsDubAudioPlaying() || Input::IsTouched(); });
    if (!Input::IsTouched())
        TellOfOtherLevels();
}

bool BaseMapScene::IsCompleted(int chapter, int level) const
{
    return mBookManager.Save().BookAt(chapter).LevelAt(level).complished;
}

void BaseMapScene::OnChapterSettled(int chapter)
{
    mBookManager.Save().centerChapterIndex = chapter;
    // The move that PointAtCentre makes also ends here. On a first visit chapter 0 is then held
    // again with the hand on it, until OnClickChapter clears isFirst.
    if (chapter == 0 && mBookManager.Save().isFirst)
        chapterScroll->InsistOnCentre();
}

void BaseMapScene::OnClickChapter(int chapter)
{
    StageWords::StopVoice(); // It may still ask for a book.
    chapterScroll->EndGuidance();
    mBookManager.Save().isFirst = false;
    // Sets mChapter, from which the next line takes the book.
    SetChapter(chapter);
    ChapterClick(mBookManager.ChapterBook(mChapter));
    PlayerSaveDataManager::GetInstance().Flush(true);
}

void BaseMapScene::ChapterClick(const std::string& bookId)
{
    const auto turnPage = [this] { TurnPageSoon({this, &BaseMapScene::ShowLevel}); };
    // Giving up the download uncovers the chapters again. After a successful one it is ShowLevel
    // that removes the transfer page.
    const auto stayHere = [this] { transferPage->SetActive(false); };
    WithBook(bookId, {this, turnPage}, {this, stayHere});
    // After a download, the chapters would come back until the page turns.
    transferPage->SetActive(Get("ResourceDownload")->IsActive());
}

void BaseMapScene::OnClickLevel(int level)
{
    OnLevelChosen();
    levelScroll->EndGuidance();
    // The book is ensured again, because a child who returns from a level enters here without
    // having tapped a chapter.
    WithBook(mBookManager.ChapterBook(mChapter), {this, [this, level] { LoadLevel(level); }});
}

void BaseMapScene::LoadLevel(int level)
{
    const Story& story = mBookManager.facts.stories.At(mChapter, level);
    // Checked before anything is changed, so after the apology the map is as it was and another
    // level can be chosen.
    if (!mBookManager.GetPage(story.drawPage))
        return ApologiseForBook(object());
    levelScroll->cards[level]->Get<Button>()->SetEnabled(false);
    mBookManager.SetLevelId(mChapter, level);
    mBookManager.SetFirstPage(story.drawPage);
    // Only the album's page template is dropped. Unlike in CleanAll, the story templates and the
    // bundle stay loaded.
    mBookManager.collect_bg = nullptr;
    GameSceneManager::TransferTo(story.scene);
}

void BaseMapScene::OnClickBack()
{
    // From the levels the way back is one page, to the chapters; in any other state it leaves the
    // map.
    if (mapState == MapState::Level)
        TurnPageSoon({this, &BaseMapScene::ClickHomeReturnChapter});
    else
        GoHome();
}

void BaseMapScene::GoHome()
{
    CleanAll();
    GameSceneManager::TransferTo(kHomeScene);
}

void BaseMapScene::SetChapter(int chapter)
{
    mChapter = chapter;
    levelTitleTxt->text = At(mScript.levelTitles, chapter);
}

void BaseMapScene::ResetMoveState()
{
    chapterScroll->ResetMoveState();
    levelScroll->ResetMoveState();
}

/// A double tap turns the page once, also if its second half comes as the page does.
void BaseMapScene::TurnPageSoon(Action show)
{
    // Input rests for 0.6 seconds and the page turns after 0.3, so taps are ignored for another
    // 0.3 seconds on the new page. While a turn is pending, a second `show` is dropped.
    Input::Rest(2 * kPageTurnSeconds);
    if (!mPageTurn.IsRunning())
        mPageTurn = After(kPageTurnSeconds, std::move(show));
}

void BaseMapScene::Say(const std::string& voice, Action then) const
{
    AudioManager::GetInstance()->PlayAudioFromResource(mScript.voiceFolder, voice, std::move(then));
}

} // namespace Zelto::Draw
