/*
 * Leads the child through what the drawing games share: images load, the opening is told, the page
 * is checked, and ShowSupport hands over to the game at hand. It also runs the camera button,
 * which is raised, locked while a voice speaks, then freed. Handles to its tween and coroutines
 * are kept in members, so that HideNextButton can break off whatever is under way. The rest are
 * helpers for reminders, scrolling and hearts.
 */
#include "games/books/frame/drawing/drawing_panel.h"

#include "foundation/motion/tween_extensions.h"
#include "foundation/utils/time_utils.h"
#include "games/books/frame/dialogs/awaeded_marks_controller.h"
#include "games/kit/pause/patience.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kHeartSwing = 1000, kHeartSeconds = 0.7f;
constexpr float kLeastPointingSeconds = 1.5f, kHandLeavesAfterVoice = 0.5f, kSecondsToDraw = 20;

} // namespace

void DrawingPanel::AttachGameScene(Ref<DrawingGame> scene, Action doneCallback)
{
    mGameStartTime = TimeUtils::TimeInMillseconds();
    mGameScene = std::move(scene);
    mDoneCallback = std::move(doneCallback);
}

void DrawingPanel::OnCreated()
{
    mBook = Get("Book");
    mMainContent = Get("Book/BG");
    mIP = Get("Game/IP");
    mCompanion = mIP->Get<Companion>();
    mImage_52 = Get<Image>("Game/Image_52");
    mCompanionButton = Get("Menu/Button_1");
    mCounter = Get("Menu/AwaededMarksController");
    mBackButton = Get<GameNaviBackButton>("Menu/Corner/Button_13");
    mNextButton = Get<Button>("Menu/Button_21");
    mFingerTips = mNextButton->Get<FingerClickController>("FingerAnim");
    // Read before HideNextButton lowers the button, as this is the place to which it later rises.
    mNextButtonPlace = mNextButton->object().AnchoredPosition();

    ClickAction::Bind(mNextButton, {this, &DrawingPanel::OnNextButtonClick});
    ClickAction::Bind(mBackButton->Get<Button>(), {this, &DrawingPanel::OnBackClick});
    ClickAction::AddTriggerListener(object(), {this, &DrawingPanel::OnBGClick});
    ClickAction::Bind(mCompanionButton->Get<Button>(), {this, &DrawingPanel::OnCompanionClick});
    HideNextButton();
    for (const Ref<Object>& waiting : {mCompanionButton, mCounter})
        waiting->SetAnchoredPosition(waiting->AnchoredPosition() - Vec2{0, OFFSET});
    Hide(mBook, mIP);
}

void DrawingPanel::OnStarted()
{
    mGameScene->LoadBookImage(Into(Get<Image>("BG")));
    mGameScene->LoadSupportImage(Into(mMainContent->Get<Image>("Support")));
    SceneTransfer::OpenIfPresent({this, [this] { Start(Open()); }});
}

Routine DrawingPanel::Open()
{
    co_await TellOpening();
    mGameScene->ShowGamePageVerifyDialog({this, &DrawingPanel::ShowSupport});
}

void DrawingPanel::OnBackClick()
{
    mGameScene->Books().LoadLevelScene();
}

Routine DrawingPanel::CheckSpeak()
{
    // The index is a member, so a later call goes on with chats not yet spoken and repeats none.
    for (; mCurrentChats < std::ssize(mChats); ++mCurrentChats)
        co_await SetIPState(IPState::Speak);
    Show(mCompanionButton);
    // It rises to the place of the camera button, so the two should not be up together.
    TweenAnchoredPosition(mCompanionButton, mNextButtonPlace, 1);
}

void DrawingPanel::OnCompanionClick()
{
    Hide(mCompanionButton);
    TweenAlpha(mImage_52, 0, 0.5f);
    Start(FollowCompanion());
}

void DrawingPanel::FinishGame()
{
    mGameScene->Books().Save().plot5Played = true;
    // Milliseconds become whole seconds, rounded down: 65900 is sent as 65. The event goes out
    // before the callback ends the game.
    mGameScene->SendOwnEvent("game_duration", (TimeUtils::TimeInMillseconds() - mGameStartTime) / 1000);
    mDoneCallback();
}

void DrawingPanel::HideGamePanel()
{
    Hide(mBook, Get("Game"), Get("Menu"));
}

// All three are stopped first. A rise still under way, or a FreeCamera still waiting, would
// otherwise make the lowered button clickable again.
void DrawingPanel::HideNextButton()
{
    mCameraLock.Stop();
    mCameraWatch.Stop();
    mNextButtonMove.Kill();
    mNextButton->clickable = false;
    mNextButton->object().SetAnchoredPosition(mNextButtonPlace - Vec2{0, OFFSET});
}

void DrawingPanel::RaiseNextButton(float seconds, Action arrived)
{
    const auto onArrival = [this, arrived] {
        mNextButton->clickable = true;
        arrived();
    };
    mNextButtonMove.Kill();
    mNextButtonMove =
        TweenAnchoredPosition(mNextButton->object(), mNextButtonPlace, seconds).OnComplete({this, onArrival});
}

void DrawingPanel::OfferPhoto(Action arrived)
{
    const auto onArrival = [this, arrived] {
        arrived();
        // RaiseNextButton has just made the button clickable. It is locked again until FreeCamera
        // sees the voice end, and since `arrived` ran first, a voice begun there is waited for
        // too.
        mNextButton->clickable = false;
        mCameraLock = Start(FreeCamera());
    };
    RaiseNextButton(1, {this, onArrival});
}

Routine DrawingPanel::FreeCamera()
{
    co_await Until([] { return !IsDubAudioPlaying(); });
    mNextButton->clickable = true;
    RemindOfCamera();
}

// It runs until stopped from outside. With needsPage, a wrong page ends the wait before patience
// does, and the right one is asked for before the reminder; without it, patience alone decides.
Routine DrawingPanel::KeepReminding(bool needsPage)
{
    for (Patience patience;;) {
        if (needsPage)
            co_await mGameScene->RepeatIfTurned({this, [this] { Voice(CameraVoice()); }});
        co_await Until([&] { return patience.IsOver() || (needsPage && mGameScene->IsOtherPageOpen()); });
        if (needsPage)
            co_await mGameScene->AskForTurnedPage();
        co_await Remind();
    }
}

Routine DrawingPanel::Remind()
{
    Voice(CameraVoice());
    co_return;
}

// After an empty result the child hears "not_caught" and then the task once more. After a missing
// book or page neither is said, and `then` follows as soon as the page is found.
Routine DrawingPanel::TellAndOffer(ExceptionCode failure, Action then)
{
    using enum ExceptionCode;
    co_await mGameScene->PageFound();
    if (failure != SERVICE_PIPELINE_NO_BOOK && failure != SERVICE_PIPELINE_NO_MATCH_PAGE) { // Or it was asked for.
        co_await Voice("not_caught");
        co_await mGameScene->AskForTurnedPage();
    }
    if (failure == SERVICE_PIPELINE_EMPTY_RESULT)
        co_await SetTask();
    then();
}

Routine DrawingPanel::SayOverPage(std::string voice)
{
    // Kept as an action, so the same voice can be played again if the page was turned while it
    // spoke.
    const Action say{this, [voice] { Voice(voice); }};
    say();
    co_await mGameScene->RepeatIfTurned(say);
}

void DrawingPanel::SetNextButtonPicture(std::string_view name) const
{
    mNextButton->Get<Image>("Image")->SetLoaded(LoadSprite(fmt::format("App/Sprites/{}", name)));
}

bool DrawingPanel::ShowFingerTipIfNew()
{
    // The flag is touched just when the game is new, since || stops at the first true. The first
    // such call shows the hand, and later ones return false.
    if (mGameScene->IsGameTypePlayed() || std::exchange(mFingerTipShown, true))
        return false;
    mPointing = Start(PointAtCamera());
    return true;
}

// The hand stays at least 1.5 seconds and until half a second after the voice. It returns 20
// seconds later and then remains until HideFingerTip.
Routine DrawingPanel::PointAtCamera()
{
    mFingerTips->SetFingerActive(true);
    co_await Seconds(kLeastPointingSeconds);
    co_await Until([] { return !IsDubAudioPlaying(); });
    co_await Seconds(kHandLeavesAfterVoice);
    mFingerTips->SetFingerActive(false);
    co_await Seconds(kSecondsToDraw);
    mFingerTips->SetFingerActive(true);
}

void DrawingPanel::HideFingerTip()
{
    // Stopped first, or the coroutine would bring the hand back after its wait.
    mPointing.Stop();
    mFingerTips->SetFingerActive(false);
}

Vec2 DrawingPanel::OnPage(Point2f point) const
{
    // Points are fractions of the page with y downwards, while y here goes up. On a page of 1000
    // by 800, {0.25, 0.5} becomes {250, -400}.
    return mMainContent->Size() * Vec2{point.x, -point.y};
}

// The shift that brings x to the middle of the window, held back so that no edge of the page comes
// inside it. With a page of 1500 and a window of 1000 the reach is 250: x = 0.4 gives 150, and x =
// 0 would give 750 but stops at 250. A page narrower than the window stays centred.
float DrawingPanel::ComputeScrollX(float x, float contentWidth, float windowWidth)
{
    const float reach = std::max(0.f, contentWidth - windowWidth) / 2;
    return std::clamp(contentWidth * (0.5f - x), -reach, reach);
}

Tween DrawingPanel::ShowBookMove(float time, float value, Action callback)
{
    // The earlier scroll is ended first, as two tweens would pull the book to different places.
    mScroll.Kill();
    return mScroll = TweenAnchoredX(mBook, value, time).SetEase(Ease::Linear).OnComplete(std::move(callback));
}

Tween DrawingPanel::ScrollTo(float pageX, float seconds)
{
    return ShowBookMove(seconds,
                        ComputeScrollX(pageX, mMainContent->Size().x * mMainContent->Scale().x, object().Size().x));
}

void DrawingPanel::FlyToCounter(const Ref<Object>& heart, int points, Action arrived)
{
    // The new parent comes before the position is read, so that `from` is measured in the panel's
    // space.
    heart->SetParent(object());
    const Vec3 from = heart->LocalPosition(), to = mCounter->LocalPosition();
    const auto arrive = [=, this] {
        mCounter->Get<AwaededMarksController>()->Show(points);
        Effect("Au_#22");
        Hide(heart);
        arrived();
    };
    // The heart first swings left, then past the counter and back. From {0, 0} to {600, 400} the
    // control points are {-400, 0} and {1600, 400}.
    BezierTweenExtension::DOBezier(heart, {from, {to.x - kHeartSwing, from.y}, {to.x + kHeartSwing, to.y}, to},
                                   kHeartSeconds)
        .SetEase(Ease::InCubic)
        .OnComplete({this, arrive});
}

Callback<SpritePtr> DrawingPanel::Into(Ref<Image> image)
{
    return {this, [image](SpritePtr loaded) { image->SetLoaded(std::move(loaded)); }};
}

} // namespace Zelto::PictureBook
