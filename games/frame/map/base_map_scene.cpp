/*
 * Leads from a title through a carousel of chapters and one of levels to a level's scene, or back
 * home. OnCreated first makes the common book current; then LoadBundlesStart picks EnterAtChapters
 * or EnterAtLevels, and both end in BeginPlaying. Tapping a chapter opens its book, with a
 * download if need be, before the page turns. ShowLevel and ChapterBook work from mChapter, so
 * SetChapter has to come before them.
 */
#include "games/frame/map/base_map_scene.h"

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/saves/player_save_data_manager.h"
#include "games/frame/packs/pack_download_page.h"
#include "shell/kit/click_action.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto {
namespace {

constexpr char kHomeScene[] = "03.Home";
constexpr float kTitleSeconds = 3, kPageTurnSeconds = 0.3f;

void TransferTo(const std::string& scene)
{
    GameTmpDataManager::instance.mTransferSceneName = scene;
    GameSceneManager::LoadSceneAsync("SceneTransfer");
}

} // namespace

bool BaseMapScene::ComesFromHome()
{
    return GameTmpDataManager::instance.mPreSceneName == kHomeScene;
}

void BaseMapScene::OnCreated()
{
    Get("bg_title")->SetActive(ComesFromHome());
    Get("transfer")->SetActive(!ComesFromHome());

    mNaviBack = Get("NaviBack");
    ClickAction::Bind(mNaviBack->Get<Button>(), {this, &BaseMapScene::OnClickBack});

    mChapters = Get<Carousel>("Chapter");
    mChapters->onTapped.Add({this, &BaseMapScene::OnClickChapter});
    mChapters->onSettled.Add({this, &BaseMapScene::OnChapterSettled});
    mLevels = Get<Carousel>("Level");
    mLevels->onTapped.Add({this, &BaseMapScene::OnClickLevel});
    // mChapter is read when the carousel settles, so the position is stored for the chapter shown
    // at that time.
    mLevels->onSettled.Add({this, [this](int level) { ProgressIn(mChapter).centerLevelIndex = level; }});

    const std::string commonBook = mPack.bookPrefix + "common";
    WithBook(commonBook, {this, &BaseMapScene::LoadBundlesStart}, {this, &BaseMapScene::GoHome});
}

void BaseMapScene::OnDestroyed()
{
    KillAllTweens();
    const Ref<AudioManager> audio = AudioManager::GetInstance();
    // The audio manager is shared between scenes, so what this one is saying has to be stopped
    // here. The background music is left alone.
    audio->StopDubAudio();
    audio->StopMajorEffectAudio();
    audio->StopMinorEffectAudio();
}

/// Makes the book current, after downloading it if need be.
void BaseMapScene::WithBook(const std::string& bookId, Action then, Action onGivenUp)
{
    // The id and the action are captured by value, because a download may finish long after the
    // caller's references are gone. An installed book is opened within this call.
    const Action open(this, [this, bookId, then] {
        mBooks.SetGameBook(bookId);
        then();
    });
    if (mBooks.IsBookResourceDownloaded(bookId))
        open();
    else
        Get<PackDownloadPage>("ResourceDownload")->Launch(bookId, open, std::move(onGivenUp));
}

Routine BaseMapScene::EnterAtChapters(bool showsTitle)
{
    if (showsTitle) {
        Get("bg_title")->SetActive(true);
        Say(mPack.titleVoice);
    }
    co_await Seconds(showsTitle ? kTitleSeconds : 0);
    Get("bg_title")->SetActive(false);
    ShowChapter(false);
    BeginPlaying();
}

void BaseMapScene::EnterAtLevels(int chapter)
{
    // ShowLevel leaves the back button as it is, unlike ShowChapter, so it is shown here.
    mNaviBack->SetActive(true);
    Get("bg_title")->SetActive(false);
    SetChapter(chapter);
    ShowLevel();
    BeginPlaying();
}

void BaseMapScene::BeginPlaying()
{
    AudioManager::GetInstance()->PlayBackgroundMusic(mPack.music);
    GamePlayTimeManager::VerifyGameTime(object(), [] { GamePlayTimeManager::SetGameStarted(); });
}

void BaseMapScene::ShowChapter(bool isBack)
{
    mLevels->SetActive(false);
    const Progress progress = ProgressIn(mChapter);
    mChapters->Show(progress.centerChapterIndex);
    // On the first visit the carousel is held while the voice explains it; the back button and the
    // pointer come when the voice has ended.
    if (progress.isFirst) {
        mChapters->Hold();
        Say(mPack.firstChaptersVoice, {this, [this] {
                                           mNaviBack->SetActive(true);
                                           mChapters->PointAtCentre();
                                       }});
        return;
    }
    if (!isBack)
        Say(mPack.chaptersVoice);
    mNaviBack->SetActive(true);
}

void BaseMapScene::ShowLevel()
{
    mChapters->SetActive(false);
    for (int level = 0; level < kLevelsInChapter; ++level) {
        const Ref<Image> picture = At(mLevels->cards, level)->Get<Image>("Image");
        // The sprites of all chapters lie in one list: chapter 2, level 1 takes number 2 * 4 + 1 =
        // 9, counted from 0.
        picture->sprite = At(SpriteLevels_normal, mChapter * kLevelsInChapter + level);
        picture->Get<Image>("passImg")->sprite = At(PassImgs, mChapter);
        picture->Get("flower")->SetActive(IsCompleted(mChapter, level));
    }
    const Progress progress = ProgressIn(mChapter);
    mLevels->Show(progress.centerLevelIndex);
    // Progress is const, but its members are references, so this clears the flag in the save
    // itself and the guidance runs once.
    if (std::exchange(progress.isFirstFood, false)) {
        mLevels->Hold();
        Say(mPack.firstLevelsVoice, {this, [this] { mLevels->PointAtCentre(); }});
    }
}

void BaseMapScene::OnChapterSettled(int chapter)
{
    const Progress progress = ProgressIn(chapter);
    progress.centerChapterIndex = chapter;
    if (chapter == 0 && progress.isFirst)
        mChapters->InsistOnCentre();
}

void BaseMapScene::OnClickChapter(int chapter)
{
    AudioManager::PlayButtonClickEffect();
    mChapters->EndGuidance();
    ProgressIn(chapter).isFirst = false;
    // ChapterBook on the next line builds its id from mChapter: chapter 0 gives the prefix
    // followed by "1".
    SetChapter(chapter);
    WithBook(ChapterBook(), {this, [this] { TurnPageSoon({this, &BaseMapScene::ShowLevel}); }});
    PlayerSaveDataManager::GetInstance().Flush(true);
}

void BaseMapScene::OnClickLevel(int level)
{
    AudioManager::PlayButtonClickEffect();
    mLevels->EndGuidance();
    // After EnterAtLevels the common book may still be current, as that way in does not select the
    // chapter's own.
    mBooks.SetGameBook(ChapterBook());
    // A second tap must not start another transfer while the scene is being loaded.
    mLevels->cards[level]->Get<Button>()->SetEnabled(false);
    const std::string scene = mPack.chapter_level[mChapter][level];
    ChooseLevel(mChapter, level, scene);
    TransferTo(scene);
}

void BaseMapScene::OnClickBack()
{
    if (mLevels->IsActive())
        TurnPageSoon({this, &BaseMapScene::ClickHomeReturnChapter});
    else
        GoHome();
}

void BaseMapScene::GoHome()
{
    // This also runs when the common book's download is given up, so CleanAll must cope with
    // LoadBundlesStart not having run.
    CleanAll();
    TransferTo(kHomeScene);
    GamePlayTimeManager::SetGameEnded();
}

void BaseMapScene::SetChapter(int chapter)
{
    mChapter = chapter;
    mLevels->Get<Text>("LevelTitle/Text")->text = At(mPack.levelTitles, chapter);
}

void BaseMapScene::ResetMoveState()
{
    mChapters->ResetMoveState();
    mLevels->ResetMoveState();
}

/// A double tap turns the page once.
void BaseMapScene::TurnPageSoon(Action show)
{
    // A request made while one is waiting is dropped, not queued, even if it leads to the other
    // carousel.
    if (!mPageTurn.IsRunning())
        mPageTurn = After(kPageTurnSeconds, std::move(show));
}

void BaseMapScene::Say(const std::string& voice, Action then) const
{
    AudioManager::GetInstance()->PlayAudioFromResource(mPack.voiceFolder, voice, std::move(then));
}

} // namespace Zelto
