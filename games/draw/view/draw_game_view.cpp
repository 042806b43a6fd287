/*
 * Runs one drawing level from loading through the photo to the dressed figures and the way out.
 * Pictures and skeletons finish loading in either order, and the later of the two reports the
 * level as initialised; the skeletons also lead to the page check, whose completion calls Init.
 * From then on the bus drives it: a wait request offers the button, a press starts the countdown,
 * and the take-photo message has `ctrl` take the picture. The result goes into the atlas of skin
 * 0, while a failure gives the button back for another try.
 */
#include "games/draw/view/draw_game_view.h"

#include "engine/input/input.h"
#include "engine/storage/folders.h"
#include "engine/time/clock.h"
#include "foundation/audio/audio_manager.h"
#include "games/draw/data/game_data_manager.h"
#include "games/draw/level/draw_game_ctrl.h"
#include "games/draw/level/leave_level.h"
#include "games/draw/overlays/open_book_ui_controller.h"
#include "games/draw/view/level_cast.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"

namespace Zelto::Draw {
namespace {

constexpr float kPhotoBounceScale = 1.2f, kPhotoGrowSeconds = 0.3f, kPhotoSettleSeconds = 0.2f;
constexpr float kPhotoLeaveSeconds = 0.2f;
constexpr float kPageReminderSeconds = 10;

const char* TrueOrFalse(bool flag)
{
    return flag ? "True" : "False";
}

/// The codes with which the vision library fits a drawing into a skin target.
struct SkinFit
{
    // The variant picks one entry from each of the target's parallel lists: the question's number
    // for the animated figures, 0 for the collected picture.
    SkinFit(const PagePayload::AniSkeletonPoint& target, int variant)
        : rotate(EntryOrEmpty(target.rotate, variant)),
          horizontal(PagePayload::ConvertAlignHorizontal(EntryOrEmpty(target.alignHorizontal, variant))),
          vertical(PagePayload::ConvertAlignVertical(EntryOrEmpty(target.alignVertical, variant))),
          resize(PagePayload::ConvertResizeType(EntryOrEmpty(target.resizeType, variant)))
    {
    }

    int rotate, horizontal, vertical, resize;
};

} // namespace

// From the scene's start to its end.

void DrawGameView::OnCreated()
{
    mBtnPhoto = Get<Button>("Menu/PhotoBtn");
    mBtnPhoto->onClick.Add({this, &DrawGameView::OnPhotoButton});
    mNaviBack = Get<Button>("Menu/NaviBack");
    mNaviBack->onClick.Add({this, &DrawGameView::OnBack});
    flash = Get<Puppet>("Game/Tips/Flash");
    // OfferPhoto brings the button back, OnTakePhoto the flash.
    Hide(mBtnPhoto, flash);
    uiOpenBoolObj = Get("../UIOpenBook");
}

void DrawGameView::OnStarted()
{
    // The bus drops these when the view is destroyed.
    EventManager::AddListener(CMD_GAME_VIEW_WAIT_FOR_TAKE_PHOTO, {this, &DrawGameView::OnWaitForTakePhoto});
    EventManager::AddListener(CMD_GAME_VIEW_TAKE_PHOTO_COMPLETE, {this, &DrawGameView::OnTakePhotoComplete});
    EventManager::AddListener(CMD_GAME_VIEW_TAKE_PHOTO, {this, &DrawGameView::OnTakePhoto});
    EventManager::AddListener(CMD_GAME_VIEW_EXIT, {this, &DrawGameView::OnExitGame});
    EventManager::AddListener(CMD_GAME_VIEW_PLAY_AGAIN, {this, &DrawGameView::OnPlayAgain});

    const GameDataManager& data = GameDataManager::GetInstance();
    SkeletonBundleLoader::SetBasePath(data.GetResourceBasePath().value_or(""));
    if (CastStandsInScene())
        LoadBundlesFinish();
    else
        SkeletonBundleLoader::LoadBundles(*this, mPayload->androidUrls, {this, &DrawGameView::LoadBundlesFinish}, true);

    // Counted at the start, so a play that is left halfway counts too.
    ++GameSave::Read()->PlayCountOf(data.GetCurrentGameChapterID(), data.GetCurrentGameLevelID());
}

void DrawGameView::LoadImgFinish()
{
    // Each of the two finishers sets its own flag before it looks at the other's, so
    // CMD_INITIAL_FINISH goes out from whichever runs second.
    initial_img_finish = true;
    // The log shows the other load's flag: "False" here means that the skeletons are still on
    // their way.
    Log::I("initial:{}", TrueOrFalse(initial_skele_finish));
    if (initial_skele_finish)
        Send(CMD_INITIAL_FINISH);
}

void DrawGameView::LoadBundlesFinish()
{
    // Goes out ahead of CMD_INITIAL_FINISH and the page check, so that figures can be cast before
    // Init needs them.
    Send(CMD_LOADED_SKELETON);
    initial_skele_finish = true;
    Log::I("initial:{}", TrueOrFalse(initial_img_finish));
    if (initial_img_finish)
        Send(CMD_INITIAL_FINISH);
    ctrl->ShowGamePageVerifyDialog({this, &DrawGameView::Init});
}

void DrawGameView::OnFrame()
{
    if (Input::WasKeyPressed(Key::Digit1))
        Send(CMD_TIPS_SHOW, PackageFolder() + "/TestPaint.png");

    // Armed by a photo without a book or a matching page. While the open-book overlay is active
    // the seconds add up, and past 10 the reminder speaks again. Closing the overlay disarms it.
    if (isStartTime) {
        isStartTime = uiOpenBoolObj->IsActive();
        curTime += Clock::FrameTime();
        if (curTime > kPageReminderSeconds)
            Start(RemindOfPage());
    }
}

void DrawGameView::OnDestroyed()
{
    SkeletonBundleLoader::Unload(true);
    KillAllTweens();
    // The sounds belong to the shared AudioManager, not to this view, and would outlive it without
    // these stops.
    const Ref<AudioManager> audio = AudioManager::GetInstance();
    audio->StopDubAudio();
    audio->StopMajorEffectAudio();
    audio->StopMinorEffectAudio();
}

// The photo.

void DrawGameView::OnWaitForTakePhoto(const EventArgument&)
{
    Log::I("等待拍照");
    // A replayed teaching video may end during the countdown. Its button would allow a second photo, and story.
    if (mIsPhotoUnderWay)
        return;
    // A repeated request replaces an offer still under way, so that two of them never scale the
    // button against each other.
    mOffer.Stop();
    mOffer = Start(OfferPhoto());
}

Routine DrawGameView::OfferPhoto()
{
    co_await Seconds(1);
    Voice("os_food01_07");
    Show(mBtnPhoto);
    // Visible but dead until the bounce is over, because a press would start a second bounce on
    // the same scale.
    mBtnPhoto->clickable = false;
    mBtnPhoto->object().SetScale(0);
    co_await BouncePhotoButton();
    mBtnPhoto->clickable = true;
}

void DrawGameView::OnPhotoButton()
{
    AudioManager::PlayButtonClickEffect();
    // After a repeated request a new offer may be waiting while the button still shows. Left
    // running, it would shrink the button to 0 and make it clickable again during the countdown.
    mOffer.Stop();
    // Blocks further offers until OnPhotoTaken or OnPhotoFailed clears it.
    mIsPhotoUnderWay = true;
    mBtnPhoto->clickable = false;
    BouncePhotoButton();
    Start(CountDown());
}

Routine DrawGameView::CountDown()
{
    // Only the voices and the overlay are timed here. The picture is taken in OnTakePhoto, on a
    // message of its own.
    Voice("os_food01_13");
    co_await Seconds(1.2);
    Voice("os_food01_14");
    Send(CMD_COUNTDOWN_SHOW);
}

Tween DrawGameView::BouncePhotoButton() const
{
    // Half a second in all: to 1.2 in 0.3, then to 1 in 0.2. It ends at 1 from any start, so it
    // serves the entry from 0 and the press from 1 alike.
    return Sequence()
        .Append(TweenScale(mBtnPhoto->object(), kPhotoBounceScale, kPhotoGrowSeconds))
        .Append(TweenScale(mBtnPhoto->object(), 1, kPhotoSettleSeconds));
}

void DrawGameView::OnTakePhoto(const EventArgument&)
{
    ctrl->InitPos();
    AudioManager::GetInstance()->PlayMinorEffectAudio(_audioPath, "draw_photo");
    Show(flash);
    Plays(flash, "light");
    ctrl->ShowPostureAndTakePicture({this, &DrawGameView::OnPhotoTaken}, {this, &DrawGameView::OnPhotoFailed});
}

void DrawGameView::OnPhotoTaken(const DrawPayload& result)
{
    mIsPhotoUnderWay = false;
    Hide(mBtnPhoto);
    TweenScale(mBtnPhoto->object(), 0, kPhotoLeaveSeconds);

    // Cast as a reference, so a payload of another kind throws std::bad_cast instead of yielding a
    // null.
    userImg = dynamic_cast<const PaintPayload&>(result).img1;
    Send(CMD_TIPS_SHOW, userImg);
    changeSkinID = changeCollectSkinID = 0;
    UpdateSkeleSkin(userImg, 0);
    Send(CMD_VEDIO_HIDE);
}

void DrawGameView::OnPhotoFailed(ExceptionType, ExceptionCode code)
{
    mIsPhotoUnderWay = false;
    // The button was not hidden for the attempt, so making it clickable is all that a new try
    // needs.
    mBtnPhoto->clickable = true;
    if (code == ExceptionCode::SERVICE_PIPELINE_NO_BOOK || code == ExceptionCode::SERVICE_PIPELINE_NO_MATCH_PAGE) {
        isStartTime = true;
        Start(RemindOfPage());
    } else {
        Voice("os_food01_15");
    }
}

Routine DrawGameView::RemindOfPage()
{
    // Has OnFrame count its 10 seconds from here; otherwise it would start another reminder on the
    // next frame. The last line begins at 2.2 + 3 = 5.2 seconds, well before the next round.
    curTime = 0;
    Voice("draw_wrongpage");
    co_await Seconds(2.2);
    PlayDubAudioFromResource(PagePrompt(GameDataManager::GetInstance().GetGamePageId()));
    co_await Seconds(3);
    PlayDubAudioFromResource("draw/os_page_then");
}

// The skins.

void DrawGameView::UpdateSkeleSkin(const std::string& img1, int skinId)
{
    // Set before the request, because AskForAtlas passes on no word of which kind it is for.
    updateSkinType = SkinType::Animation;
    AskForAtlas(EntryOrEmpty(mPayload->animationSkeletonPoints, skinId), img1, gameQuestion.questionId,
                ctrl->latestAtlasImagePath, EntryOrEmpty(ctrl->lastAtlas, skinId));
}

void DrawGameView::UpdateCollectSkeleSkin(const std::string& img1, int skinId)
{
    updateSkinType = SkinType::Collection;
    const auto target = EntryOrEmpty(mPayload->collectSkeletonPoints, skinId);
    const SkinFit fit(target, 0);
    Log::I("collect alignh:{} alignV:{}  resizeType:{}  rotate:{}", fit.horizontal, fit.vertical, fit.resize,
           fit.rotate);
    // The same path stands for both candidates, so the kind of target decides only whether it is
    // used, not which one.
    AskForAtlas(target, img1, 0, ctrl->latestCollectAtlasImagePath, ctrl->latestCollectAtlasImagePath);
}

/// A target with a texture of its own may build on `latestAtlas`, one that takes the drawing on `earlierAtlas`.
/// While there is no such atlas, it starts from the page's.
void DrawGameView::AskForAtlas(const PagePayload::AniSkeletonPoint& target, const std::string& img1, int variant,
                               const std::string& latestAtlas, const std::string& earlierAtlas) const
{
    const auto fileOfPage = [](const std::string& name) {
        return GameDataManager::GetInstance().GetResource(name).value_or("");
    };
    // For example, a target with useTextureImage and useLatestAtlasImage gets the page's atlas
    // file while `latestAtlas` is empty, and the path in `latestAtlas` once there is one.
    const bool buildsOn = target.useTextureImage ? target.useLatestAtlasImage : target.useGenAtlasImage;
    const std::string& made = target.useTextureImage ? latestAtlas : earlierAtlas;
    const std::string atlas = buildsOn && !made.empty() ? made : fileOfPage(target.atlasImage);
    const std::string texture = target.useTextureImage ? fileOfPage(target.textureImage) : img1;
    const SkinFit fit(target, variant);
    ctrl->GenAtlasImg(target.geometry, atlas, img1, texture, fit.rotate, fit.horizontal, fit.vertical, fit.resize);
}

// The ways out.

void DrawGameView::OnBack()
{
    // Gone at the first press, so a second one cannot leave the level twice.
    Hide(mNaviBack);
    OnExitGame({});
}

void DrawGameView::OnExitGame(const EventArgument&)
{
    AudioManager::PlayButtonClickEffect();
    // Routines stop before the scene changes, so that none goes on speaking or sending messages
    // meanwhile.
    StopTasks();
    LeaveLevel();
}

void DrawGameView::OnPlayAgain(const EventArgument&)
{
    AudioManager::PlayButtonClickEffect();
    StopTasks();
    RestartLevel();
}

} // namespace Zelto::Draw
