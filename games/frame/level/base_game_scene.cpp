/*
 * Ties a scene's life to one printed page and gives its subclasses that page's pictures. OnCreated
 * lets the subclass choose a page, binds it and only then starts the game, or hands over to
 * OnPageMissing; OnDestroyed winds all of it up. BindPage keeps the ids and the payload, and
 * whatever reads the payload needs a successful bind first. File names from the payload become
 * paths through the data manager that Books() gives.
 */
#include "games/frame/level/base_game_scene.h"

#include "engine/base/names.h"
#include "engine/motion/tween.h"
#include "foundation/analytics/event_tracker.h"
#include "games/frame/level/open_book_dialog.h"
#include "games/frame/packs/list_entry.h"
#include "games/frame/packs/pack_picture.h"
#include "games/kit/story/story_words.h"
#include "recognition/native/zelto_lib_bridge.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto {
namespace {

constexpr char kPlotBackgrounds[] = "App/Sprites/v2ImageAssets/Image/Image_PlotBg_";

std::string ShortClassName(const Component& component)
{
    const std::string name = ClassName(typeid(component));
    // Without a dot, rfind gives npos, and npos + 1 wraps to 0, so the whole name stays.
    // "Zelto.Scene" would give "Scene".
    return name.substr(name.rfind('.') + 1);
}

SpritePtr PlotBackground(const std::string& name)
{
    return name.empty() ? nullptr : LoadSprite(kPlotBackgrounds + name);
}

} // namespace

void BaseGameScene::OnCreated()
{
    Log::I("{} is started!", ShortClassName(*this));
    mAudioManager = AudioManager::GetInstance();
    // The choice has to come before BindPage, which reads the data manager's current page.
    // OnGameInit can then rely on the ids and the payload.
    ChoosePage();
    if (!BindPage())
        return OnPageMissing();
    OnGameInit();
    GamePlayTimeManager::SetGameStarted();
}

void BaseGameScene::OnDestroyed()
{
    // The subclass goes first, while the page is still bound; tweens and sounds that it leaves
    // behind are ended after it.
    OnGameExit();
    GamePlayTimeManager::SetGameEnded();
    KillAllTweens();
    if (mAudioManager)
        StageWords::StopSounds();
    Log::I("{} is ended!", ShortClassName(*this));
}

bool BaseGameScene::BindPage()
{
    std::shared_ptr<BookPage> page = Books().GetPage(Books().GetGamePageId());
    // Checked before any member is touched, so that after a failed bind the ids and the payload
    // still belong together.
    if (!page) {
        Log::E("Failed to load payload file!");
        return false;
    }
    mGameBookId = Books().GetGameBookId();
    mGamePageId = Books().GetGamePageId();
    mPayload = std::move(page);
    return true;
}

void BaseGameScene::SetBookInfo(std::int64_t service) const
{
    // The page's path comes from supportImage and the background's from pageImage, the same
    // picture that LoadSupportImage loads.
    BookInfo info{.bookId = mGameBookId,
                  .pageId = mGamePageId,
                  .pageSupportPath = Books().GetResource(mPayload->supportImage),
                  .backgroundSupportPath = Books().GetResource(mPayload->pageImage),
                  .backgroundAreaInPage = mPayload->FlatBackgroundArea()};
    Log::I("mGamePageId:{}", mGamePageId);
    Log::I("info:{},{}", mGameBookId, mGamePageId);
    ZeltoLibBridge::zeltoopt_set_book_info(info, service);
}

void BaseGameScene::ShowOpenBookDialog(Action done, Action onEnable, Action onDisable) const
{
    // The scene's tree must hold such a dialog, though it may be hidden.
    object().FindInTree<OpenBookDialog>(Hidden::Include)->Show(mGameBookId, mGamePageId, done, onEnable, onDisable);
}

void BaseGameScene::SendGameEvent(std::string_view eventId, std::optional<std::int64_t> duration) const
{
    EventValues values{{"page", mGameBookId + " - " + mGamePageId}};
    // A duration of 0 is still sent, as only an absent one is left out.
    if (duration)
        values.emplace_back(EventConstants::KEY_DURATION, std::to_string(*duration));
    EventTracker::SendEvent(eventId, std::move(values));
}

void BaseGameScene::LoadImageFromBook(const std::string& name, Callback<SpritePtr> callback, bool disableCache) const
{
    LoadPackPicture(Books().GetResource(name), callback, disableCache);
}

void BaseGameScene::LoadImageFromBook(const std::string& name, Callback<TexturePtr> callback) const
{
    LoadPackPicture(Books().GetResource(name), callback);
}

void BaseGameScene::LoadSupportImage(Callback<SpritePtr> callback) const
{
    // The true turns caching off, as it does for the answer and question pictures below.
    LoadImageFromBook(mPayload->pageImage, callback, true);
}

void BaseGameScene::LoadAnswerImage(int index, Callback<SpritePtr> callback) const
{
    LoadImageFromBook(EntryOrEmpty(mPayload->answer, index).answerImage, callback, true);
}

void BaseGameScene::LoadAnswerBackgroundImage(int index, Callback<SpritePtr> callback) const
{
    LoadImageFromBook(EntryOrEmpty(mPayload->answer, index).answerbackgroundImage, callback, true);
}

void BaseGameScene::LoadQuestionImageAtIndex(int index, Callback<SpritePtr> callback) const
{
    // Takes two steps: the page's first question, then the picture at this index within it. Later
    // questions are not reached from here.
    LoadImageFromBook(EntryOrEmpty(EntryOrEmpty(mPayload->question, 0).questionImages, index), callback, true);
}

void BaseGameScene::LoadQuestionVideoAtIndex(int index, Callback<SpritePtr> callback) const
{
    // The path has already been through GetResource, so this goes straight to LoadPackPicture;
    // LoadImageFromBook would resolve it a second time.
    LoadPackPicture(GetQuestionVideoURLAtIndex(index), callback, true);
}

BookDataManager::Path BaseGameScene::GetQuestionVideoURLAtIndex(int index) const
{
    return Books().GetResource(EntryOrEmpty(EntryOrEmpty(mPayload->question, 0).questionVideos, index));
}

void BaseGameScene::LoadBookImage(Callback<SpritePtr> callback) const
{
    // Unless a subclass overrides BackgroundName, a page type "X" gives the path that ends in
    // Image_PlotBg_X. An empty name hands the callback a null sprite.
    callback(PlotBackground(BackgroundName(mPayload->pageType, mGamePageId)));
}

void BaseGameScene::LoadNextBookImage(Callback<SpritePtr> callback) const
{
    // The type is asked of the data manager, because the payload describes only the page that is
    // being played.
    callback(PlotBackground(BackgroundName(Books().GetNextPageGameType(), "")));
}

} // namespace Zelto
