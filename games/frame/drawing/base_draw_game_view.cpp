/*
 * Carries a drawing level from its start to its exit, around whatever the story does in between.
 * Two loaders report in; when both are done the cover is told to lift, the child is asked for the
 * page, and `Init` starts the story. An event then offers the camera button, a tap starts the
 * countdown, and another event takes the picture, whose file goes to the controller to become
 * skins. The spoken prompts share `mOffer`, which is stopped before a new offer, a lesson or a
 * countdown begins. The question chosen at the start also selects the variant of the skins and of
 * their placement.
 */
#include "games/frame/drawing/base_draw_game_view.h"

#include "engine/input/input.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/clock.h"
#include "foundation/audio/audio_manager.h"
#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/drawing/drawn_face.h"
#include "games/frame/drawing/overlays/open_book_ui_controller.h"
#include "games/frame/drawing/overlays/teaching_overlay.h"
#include "games/kit/skeletons/change_skin_util.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "shell/kit/click_action.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Draw {
namespace {

constexpr float kPhotoLeaveSeconds = 0.2f;
constexpr int kCorners = 4; ///< Of a skin target. Those of a torso may follow.

const char* TrueOrFalse(bool flag)
{
    return flag ? "True" : "False";
}

} // namespace

// From the scene's start to its end.

void BaseDrawGameView::OnCreated()
{
    // The paths go through "Menu" below the view, so the buttons must be found before the menu
    // moves to the view's parent.
    mBtnPhoto = Get<Button>("Menu/PhotoBtn");
    ClickAction::Bind(mBtnPhoto, {this, &BaseDrawGameView::OnPhotoButton});
    mNaviBack = Get<Button>("Menu/NaviBack");
    ClickAction::Bind(mNaviBack, {this, &BaseDrawGameView::OnBack});
    flash = Get<Puppet>("Game/Tips/Flash");
    Hide(mBtnPhoto, flash);
    uiOpenBoolObj = Get("../UIOpenBook");
    mTeaching = object().Parent()->FindInTree<TeachingOverlay>(Hidden::Include);
    transferPage = Get("Transfer");
    Show(transferPage);

    // Close-ups move and scale the whole view. Beside it, the buttons stay where the child knows them.
    const Ref<Object> menu = Get("Menu");
    menu->SetParent(object().Parent(), Keep::Local);
    menu->SetPlace(object().Place() + 1);
}

void BaseDrawGameView::OnStarted()
{
    SetPageOfStory(0);
    ChooseQuestion();

    // The bus drops these when the view is destroyed.
    EventManager::AddListener(CMD_GAME_VIEW_WAIT_FOR_TAKE_PHOTO, {this, &BaseDrawGameView::OnWaitForTakePhoto});
    EventManager::AddListener(CMD_GAME_VIEW_TAKE_PHOTO_COMPLETE, {this, &BaseDrawGameView::OnTakePhotoComplete});
    EventManager::AddListener(CMD_GAME_VIEW_TAKE_PHOTO, {this, &BaseDrawGameView::OnTakePhoto});
    EventManager::AddListener(CMD_GAME_VIEW_EXIT, {this, &BaseDrawGameView::OnExitGame});
    EventManager::AddListener(CMD_GAME_VIEW_PLAY_AGAIN, {this, &BaseDrawGameView::OnPlayAgain});

    SkeletonBundleLoader::SetBasePath(ctrl->Pack().GetResourceBasePath().value_or(""));
    if (HasBundles())
        SkeletonBundleLoader::LoadBundles(*this, mPayload->androidUrls, {this, &BaseDrawGameView::LoadBundlesFinish},
                                          true);
    else
        LoadBundlesFinish();

    // Comes after the question is chosen, because `GetQuestion` goes by the plays so far: at a
    // count of 0 the level gets variant 0, and only then does the count become 1.
    ++ctrl->Pack().PlayCount();
}

void BaseDrawGameView::ChooseQuestion()
{
    gameQuestion.questionId = ctrl->Pack().GetQuestion(std::ssize(mPayload->Teaching().questionImage));
}

void BaseDrawGameView::LoadImgFinish()
{
    initial_img_finish = true;
    // Logs the other loader's flag: "True" means that this one was the last and the page opens
    // now.
    Log::I("initial:{}", TrueOrFalse(initial_skele_finish));
    OpenPageWhenLoaded();
}

void BaseDrawGameView::LoadBundlesFinish()
{
    // Sent before the flag is set. A listener that calls `LoadImgFinish` at once would otherwise
    // open the page, and the call below would open it again.
    Send(CMD_LOADED_SKELETON);
    initial_skele_finish = true;
    Log::I("initial:{}", TrueOrFalse(initial_img_finish));
    OpenPageWhenLoaded();
}

/// Not before the cover lifts, which would else show a book that has half grown.
void BaseDrawGameView::OpenPageWhenLoaded()
{
    // Either loader may come first. Nothing records that the page was opened, so each of them must
    // report just once.
    if (!initial_img_finish || !initial_skele_finish)
        return;
    Send(CMD_INITIAL_FINISH);
    ctrl->ShowGamePageVerifyDialog({this, &BaseDrawGameView::Init});
}

void BaseDrawGameView::OnFrame()
{
    if (Input::WasKeyPressed(Key::Digit1))
        Send(CMD_TIPS_SHOW, PackageFolder() + "/TestPaint.png");

    // During the bounce, the countdown and the capture the button is not clickable, so that time
    // does not count as drawing.
    const bool isDrawing = mBtnPhoto->IsActive() && mBtnPhoto->clickable && !uiOpenBoolObj->IsActive() &&
                           !(mTeaching && mTeaching->IsTeaching());
    // Without the check of `mOffer`, a page that stays turned would start a new prompt in every
    // frame.
    const bool isTurned = isDrawing && ctrl->IsOtherPageOpen() && !mOffer.IsRunning();
    // `IsOver` stands first so that it is called in each frame; behind `isTurned`, the short
    // circuit would skip it.
    if (mPatience.IsOver(isDrawing) || isTurned)
        mOffer = Start(OfferPhotoAgain());
}

void BaseDrawGameView::OnDestroyed()
{
    SkeletonBundleLoader::Unload(true);
    KillAllTweens();
    StopSounds();
}

// The photo.

void BaseDrawGameView::OnTaught()
{
    // Counts turns of the book and not the story's page, which `BackToFirstPage` sets back to 0.
    // After one turn this is "taught2" either way.
    PoseCast(object(), "taught" + std::to_string(mPagesTurned + 1), kTaughtTrack);
}

void BaseDrawGameView::OnTeachingAgain()
{
    mOffer.Stop();
    StopDubAudio();
}

void BaseDrawGameView::OnWaitForTakePhoto(const EventArgument&)
{
    Log::I("等待拍照");
    mOffer.Stop();
    mOffer = Start(OfferPhoto());
}

Routine BaseDrawGameView::OfferPhoto()
{
    co_await ctrl->AskForTurnedPage(1); // The lesson was long.
    Voice("os_food01_07");
    Show(mBtnPhoto);
    // A tap would stop `mOffer`, which is this very routine, so the button takes none until it has
    // its full size.
    mBtnPhoto->clickable = false;
    mBtnPhoto->object().SetScale(0);
    co_await BouncePhotoButton();
    mBtnPhoto->clickable = true;
    co_await ctrl->RepeatIfTurned({this, [] { Voice("os_food01_07"); }});
}

/// The page may have been turned, and the child would draw on another.
Routine BaseDrawGameView::OfferPhotoAgain()
{
    co_await ctrl->AskForTurnedPage();
    co_await TellToDraw("os_food01_07");
}

// Takes the text by value: the routine goes on after its caller's temporary string is gone.
Routine BaseDrawGameView::TellToDraw(std::string voice)
{
    const Action tell{this, [voice] { Voice(voice); }};
    tell();
    co_await ctrl->RepeatIfTurned(tell);
}

void BaseDrawGameView::OnPhotoButton()
{
    mOffer.Stop();
    mTeaching->Rest();
    // Keeps a second tap from starting a second countdown. `OnPhotoFailed` or the next offer makes
    // the button clickable again.
    mBtnPhoto->clickable = false;
    BouncePhotoButton();
    // Not kept in `mOffer`, so stopping the prompts does not stop the countdown.
    Start(CountDown());
}

Routine BaseDrawGameView::CountDown()
{
    Voice("os_food01_13");
    co_await Seconds(1.2);
    Voice("os_food01_14");
    Send(CMD_COUNTDOWN_SHOW);
}

Sequence BaseDrawGameView::BouncePhotoButton() const
{
    return Bounce(mBtnPhoto, 0.3f, 0.2f);
}

void BaseDrawGameView::OnTakePhoto(const EventArgument&)
{
    ctrl->InitPos();
    AudioManager::GetInstance()->PlayMinorEffectAudio(_audioPath, "draw_photo");
    Show(flash);
    Plays(flash, "light");
    ctrl->ShowPostureAndTakePicture({this, &BaseDrawGameView::OnPhotoTaken}, {this, &BaseDrawGameView::OnPhotoFailed});
}

void BaseDrawGameView::OnPhotoTaken(const DrawPayload& result)
{
    // Refers into the payload of this call, which is why `LookForFace` takes its own copy.
    const std::string& drawing = dynamic_cast<const PaintPayload&>(result).img1;
    Send(CMD_TIPS_SHOW, drawing);
    Hide(mBtnPhoto); // Now, it melts away with the old picture.
    TweenScale(mBtnPhoto->object(), 0, kPhotoLeaveSeconds);
    ctrl->MakeSkins(drawing, gameQuestion.questionId, At(mStory.pages, mPageOfStory).turn);
    Start(LookForFace(drawing));
    Send(CMD_VEDIO_HIDE);
}

Routine BaseDrawGameView::LookForFace(std::string drawing)
{
    // The search reads the file on a worker so that frames go on meanwhile; the figures are
    // touched only after the wait.
    const auto looking = OnWorker([=] { return FoodHasFace(drawing); });
    if (co_await looking)
        KeepDrawnFace();
}

void BaseDrawGameView::OnPhotoFailed(ExceptionType, ExceptionCode code)
{
    mBtnPhoto->clickable = true;
    mTeaching->OfferReplay();
    if (code == ExceptionCode::SERVICE_PIPELINE_NO_BOOK || code == ExceptionCode::SERVICE_PIPELINE_NO_MATCH_PAGE) {
        // The argument is true if the book was seen but at another page, and false if no book was
        // seen. Other failures only get a spoken prompt.
        uiOpenBoolObj->Get<OpenBookUIController>("")->AskForNewPhoto(code ==
                                                                     ExceptionCode::SERVICE_PIPELINE_NO_MATCH_PAGE);
    } else {
        mOffer = Start(TellToDraw("os_food01_15"));
    }
}

void BaseDrawGameView::Dress(const Ref<Puppet>& figure, const std::string& image, int skin)
{
    if (!figure) {
        Log::W("Nobody wears skin {}", skin);
        return;
    }
    // `changeSkin` is set by the callback and not on return, so it may still be false after
    // `Dress`.
    ChangeSkinUtil::ChangeSkeletonSkin(figure, image, {this, [this] { changeSkin = true; }});
    WearAsIfAlone(figure, Worn(image, skin));
}

// Turns the target's corners from pixels, counted from the top, into fractions counted from the
// bottom. In an atlas of 1000 by 500, the bounds 100, 50, 300, 250 give the place (0.1, 0.5) to
// (0.3, 0.9).
WornDrawing BaseDrawGameView::Worn(const std::string& image, int skin) const
{
    const PagePayload::AniSkeletonPoint target = EntryOrEmpty(mPayload->animationSkeletonPoints, skin);
    const auto ofVariant = [&](const std::vector<std::string>& words) {
        return ctrl->Pack().OfVariant(words, gameQuestion.questionId);
    };
    const bool isBody = std::ssize(target.geometry) > kCorners;
    // The converted words are halved into fractions: 0, 1 and 2 become 0, 0.5 and 1. The vertical
    // one is flipped below, like the place.
    const float fromLeft = float(PagePayload::ConvertAlignHorizontal(ofVariant(target.alignHorizontal))) / 2,
                fromTop = float(PagePayload::ConvertAlignVertical(ofVariant(target.alignVertical))) / 2;
    const auto [left, top, right, bottom] = BookPage::BoundsOf(target.geometry);
    // A picture that cannot be measured counts as 1 by 1, which keeps the divisions below defined.
    const PixelSize size = MeasurePicture(ReadFile(image)).value_or(PixelSize{1, 1});
    const float width = float(size.width), height = float(size.height);
    return {.atlas = image,
            .place = {{left / width, 1 - bottom / height}, {right / width, 1 - top / height}},
            .align = isBody ? std::nullopt : std::optional(Vec2{fromLeft, 1 - fromTop}),
            .fills = PagePayload::ConvertResizeType(ofVariant(target.resizeType)) == 0};
}

// The ways on and out.

void BaseDrawGameView::SetPageOfStory(int page)
{
    mPageOfStory = page;
    gameQuestion.gameType = At(mStory.pages, page).gameType;
}

bool BaseDrawGameView::GoToNextPage(Question question)
{
    DrawingPack& books = ctrl->Pack();
    // The pack must be on the new page before the controller's `Reset`, which reads it. If that
    // fails, the story's page and the count of turns stay as they were.
    books.SetGamePage(books.GetNextPageId());
    Log::I("do reset");
    if (!ctrl->Reset())
        return false;

    SetPageOfStory(mPageOfStory + 1);
    ++mPagesTurned;
    // Releases the pose that `OnTaught` left on the figures, which would otherwise be held into
    // the next page.
    for (const Ref<Puppet>& dreamer : object().AllInTree<Puppet>(Hidden::Include))
        dreamer->Clear(kTaughtTrack);
    // This play has been counted by now, so the new question is the one after the first page's.
    if (question == Question::AsThePageSays && mPayload->Teaching().random)
        ChooseQuestion();
    return true;
}

void BaseDrawGameView::OnBack()
{
    // Hidden first, so that a second tap cannot leave again while the scene changes.
    Hide(mNaviBack);
    OnExitGame({});
}

void BaseDrawGameView::OnExitGame(const EventArgument&)
{
    StopTasks();
    ctrl->Pack().LeaveToLevels();
}

void BaseDrawGameView::OnPlayAgain(const EventArgument&)
{
    // Tasks are stopped inside the callback: until it is called, the level goes on running.
    GamePlayTimeManager::PassToNextGame(object(), {this, [this] {
                                                       StopTasks();
                                                       DrawingPack::RestartLevel();
                                                   }});
}

} // namespace Zelto::Draw
