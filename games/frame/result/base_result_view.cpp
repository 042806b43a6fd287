/*
 * Plays the end of a drawing game, from a circle that closes over the picture to a page that
 * offers another round. The message CMD_RESULT_SHOW starts it: ShowResultView closes the circle,
 * and OnCircleClosed then shows the parts and hands over to ShowResultSkele. PrintPhoto brings the
 * parts in, and the return button leads on to ShowPlayAgainUI. Both are routines that wait for
 * tweens and pauses, so the order of their lines is the order on the screen.
 */
#include "games/frame/result/base_result_view.h"

#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "engine/scene/scene.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/frame/result/closing_circle.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

// Where the parts wait off the screen, and where they come to.
constexpr Vec2 kCameraAway{0, 1788}, kPhotoAway{0, 1646}, kCatAway{-488, -1733}, kReturnBtnAway{-60, -300};
// Only y is given, because these parts slide straight up or down and keep the x of their waiting
// place. The cat goes from (-488, -1733) to (-488, -1030).
constexpr float kCameraY = 960, kPhotoY = 40, kCatY = -1030;
constexpr Vec2 kReturnBtnPlace{-60, 100};

constexpr float kSlideSeconds = 0.5f, kPrintSeconds = 1.5f;

} // namespace

using Draw::EventManager;

void BaseResultView::OnCreated()
{
    mResultUI = Get("Result/ResultUI");
    mCamera = mResultUI->Get("img_camera");
    mPhoto = mResultUI->Get("skeleMask/skeleBg");
    mCat = mResultUI->Get("img_cat");
    mStar = mResultUI->Get("StarSkele");
    mReturnBtn = mResultUI->Get("ReturnBtn");
    mPlayAgainUI = mResultUI->Get("PlayAgainUI");
    mHand = mPlayAgainUI->Get("playAgainBtn/ClickAnimation");

    // The slides in PrintPhoto start from wherever the parts are, so they have to be parked here
    // first.
    mCamera->SetLocalPosition(kCameraAway);
    mPhoto->SetLocalPosition(kPhotoAway);
    mCat->SetLocalPosition(kCatAway);
    mReturnBtn->SetAnchoredPosition(kReturnBtnAway);

    // Sends the same message as PlayAgain, but without its tracking event.
    mResultUI->Get<Button>("ReplayBtn")->onClick.Add([] {
        EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_PLAY_AGAIN);
    });
    // This button does not leave the game; it opens the page that offers another round.
    ClickAction::Bind(mReturnBtn->Get<Button>(), {this, [this] { Start(ShowPlayAgainUI()); }});
    mPlayAgainUI->Get<Button>("playAgainBtn")->onClick.Add({this, &BaseResultView::PlayAgain});
}

void BaseResultView::OnStarted()
{
    EventManager::AddListener(InternalEvt::CMD_RESULT_SHOW, {this, &BaseResultView::ShowResultView});
}

void BaseResultView::OnDestroyed()
{
    // Has to name the same object and method as OnStarted. A listener left behind would be called
    // on a view that is gone.
    EventManager::RemoveListener(InternalEvt::CMD_RESULT_SHOW, {this, &BaseResultView::ShowResultView});
}

void BaseResultView::ShowResultView(const EventArgument& centre)
{
    const Ref<ClosingCircle> circle = Get<ClosingCircle>("Result/MaskShader");
    // Without a centre the circle closes around the place it already has. A centre that is given
    // must hold a Vec3.
    if (centre.has_value())
        circle->object().SetLocalPosition(ArgumentAs<Vec3>(centre));
    AudioManager::GetInstance()->PlayMinorEffectAudio("Draw/Aduios", "draw_gameover");
    // The parts lie inside "Result", so they are switched off before it is shown and stay unseen
    // until the circle has closed.
    mResultUI->SetActive(false);
    Get("Result")->SetActive(true);
    circle->Close({this, &BaseResultView::OnCircleClosed});
    // Does not wait for the circle, so leaving during the show cannot skip it.
    MarkCompleted();
}

void BaseResultView::OnCircleClosed()
{
    mResultUI->SetActive(true);
    ShowResultSkele();
}

Routine BaseResultView::PrintPhoto()
{
    const Ref<AudioManager> audio = AudioManager::GetInstance();

    // The star comes 2.8 seconds after this routine starts: a pause of 0.5, the camera's 0.5, a
    // pause of 0.3 and the photo's 1.5.
    co_await Seconds(0.5);
    co_await TweenLocalY(mCamera, kCameraY, kSlideSeconds);
    mPhoto->Parent()->SetActive(true);
    co_await Seconds(0.3);
    audio->PlayMajorEffectAudio(AssetCategory::DRAW, "effect_photo");
    co_await TweenLocalY(mPhoto, kPhotoY, kPrintSeconds);

    mStar->SetActive(true);
    audio->PlayMajorEffectAudio(AssetCategory::DRAW, "effect_zan");
    const Ref<Puppet> star = mStar->Get<Puppet>(), thumb = mStar->Get<Puppet>("HandSkele");
    star->Play("star_in");
    // The star's loop is queued and follows by itself. The thumb's is started by hand, after the
    // routine has waited for "good_in".
    star->Queue("star_xh", true);
    co_await thumb->Play("good_in");
    thumb->Loop("good_xh");

    co_await Seconds(0.5);
    // Neither slide is waited for, so the cat and the button move together and the routine ends
    // before they arrive.
    TweenLocalY(mCat, kCatY, kSlideSeconds);
    TweenAnchoredPosition(mReturnBtn, kReturnBtnPlace, kSlideSeconds);
}

Routine BaseResultView::ShowPlayAgainUI()
{
    // The page takes a second to come; more taps would each start it again.
    mReturnBtn->Get<Button>()->clickable = false;
    TweenLocalY(mCat, kCatAway.y, kSlideSeconds);
    ShowQuestionPictures();
    const Ref<Object> button = mHand->Parent();
    // Each round takes 1.5 seconds: one to grow to 1.2 and half a one to shrink back.
    Sequence().Append(TweenScale(button, 1.2f, 1)).Append(TweenScale(button, 1.f, 0.5f)).SetLoops(kEndless);

    co_await Seconds(1);
    mPlayAgainUI->SetActive(true);
    AudioManager::GetInstance()->PlayAudioFromResource("Draw/Audios", "role_main_11");
    // The exchange reads the old flag and sets it in one step, so the hand appears only the first
    // time.
    if (!std::exchange(IsPlayedPlayAgainTips(), true))
        mHand->SetActive(true);
}

void BaseResultView::PlayAgain()
{
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_PLAY_AGAIN);
    mHand->SetActive(false);
    EventTracker::SendEvent("draw_click_play_again", {{"game_id", std::to_string(GameId())}});
}

void BaseResultView::LeaveToLevels()
{
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_EXIT);
    mHand->SetActive(false);
}

void BaseResultView::LeaveToChapters(const std::string& mapScene)
{
    AudioManager::PlayButtonClickEffect();
    // Ends routines that are still in a pause, so none of them carries on while the next scene
    // loads.
    StopTasks();
    GameTmpDataManager& way = GameTmpDataManager::instance;
    way.mTransferSceneName = mapScene;
    way.mCurTransferType = "LoadSceneWithLeave";
    // Read before the load begins, while this scene is still the current one.
    way.mPreSceneName = Scene::Name();
    GameSceneManager::LoadSceneAsync("SceneTransfer");
    mHand->SetActive(false);
}

} // namespace Zelto
