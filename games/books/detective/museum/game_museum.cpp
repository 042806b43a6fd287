/*
 * Names the exhibit that a finger points to on the page. Finger positions go from the book service
 * through the scene to the screen, which finds the exhibit there and, once the finger has rested,
 * runs a coroutine that brings a card, says the word and takes the card away. `isFinishAnim` is
 * set while that coroutine runs, and a word pointed at meanwhile waits in `mNext`, which has room
 * for one. A hold drops it all.
 */
#include "games/books/detective/museum/game_museum.h"

#include "engine/motion/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/books/detective/museum/game_museum_preface.h"
#include "shell/kit/click_action.h"

namespace Zelto::TOLV {
namespace {

constexpr float kWordWay = 2668;      // The card comes from so far below, and leaves as far above.
constexpr float kInvitationDelay = 1; // Who comes in pointing needs none.
constexpr double kRestSeconds = 0.3;  // Less is passing by.

} // namespace

COMPONENT(GameMuseum);
COMPONENT(GameMuseumUIController);

void GameMuseum::OnGameInit()
{
    PointingScene::OnGameInit();
    TakePageAsVerified();
    const auto done = [this] {
        GameMuseumPreface::SetBackFromMuseum(true);
        DisableRecognition();
        SetGameTypePlayed();
    };
    // Attached before it goes active, since its OnFrame uses the scene without a check.
    Get<GameMuseumUIController>("Main")->AttachGameScene(this, {this, done});
    Get("Main")->SetActive(true);

    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_MOTION);
    BookService::SetRegionReadModeEnabled(true);
    BookService::Enable();
    BookService::SetFingerHighAccuracyEnabled(true);
    EnableRecognition();
    BookService::AddOnFingerCallback({this, &GameMuseum::OnRealtimeFinger});
}

void GameMuseum::OnGameExit()
{
    PointingScene::OnGameExit();
    BookService::RemoveOnFingerCallback({this, &GameMuseum::OnRealtimeFinger});
    BookService::SetFingerHighAccuracyEnabled(false);
}

void GameMuseum::OnFinger(float x, float y)
{
    Get<GameMuseumUIController>("Main")->SetPosition(x, y);
}

void GameMuseum::OnHold()
{
    Get<GameMuseumUIController>("Main")->DropWord();
}

void GameMuseum::OnGoOn()
{
    Get<GameMuseumUIController>("Main")->InviteSoon();
}

void GameMuseum::OnRealtimeFinger(const std::optional<BookService::Finger>& finger)
{
    // No finger is told apart from a finger beside the exhibits: the first empties `mTouched`, the
    // second leaves a null pointer in it.
    if (finger)
        OnFinger(finger->x, finger->y);
    else
        Get<GameMuseumUIController>("Main")->OnFingerGone();
}

void GameMuseumUIController::AttachGameScene(Ref<GameMuseum> scene, Action doneCallback)
{
    mGameScene = scene;
    scene->LoadBookImage({this, [this](SpritePtr hall) { Get<Image>("BG")->SetLoaded(hall); }});
    scene->LoadSupportImage({this, [this](SpritePtr page) { Get<Image>("Painting/Page")->SetLoaded(page); }});
    const auto leave = [doneCallback] {
        GameSceneManager::LoadSceneAsync("GameMuseumPreface");
        doneCallback();
    };
    ClickAction::Bind(Get<Button>("BackBut"), {this, leave});
}

void GameMuseumUIController::InviteSoon()
{
    // A finger anywhere counts as pointing here, even beside the exhibits, as the optional then
    // has a value.
    const auto invite = [this] {
        if (!mTouched && mGameScene->IsPageThere())
            Invite();
    };
    Start(BookService::AfterLook({this, invite}, kInvitationDelay));
}

void GameMuseumUIController::OnFrame()
{
    if (!mPatience.IsOver(!isFinishAnim && mGameScene->IsPageThere()))
        return;
    if (mTouched && *mTouched)
        mIsNamed = false; // Who still points there hears the word again.
    else
        Invite();
}

void GameMuseumUIController::SetPosition(float x, float y)
{
    const BookPage::Question* exhibit = mGameScene->GetPagePayload().FindMatchedQuestion(x, y);
    // The match counts only if its own area holds the point.
    if (exhibit && !exhibit->Contains(x, y))
        exhibit = nullptr;
    // A finger that rests is told ten times a second.
    if (std::exchange(mTouched, exhibit) != exhibit) {
        // Also heard when a finger arrives beside the exhibits, since an empty optional differs
        // from a null pointer.
        PlayMajorEffectAudio("Au_#28");
        mIsNamed = false;
    }
    if (!exhibit || mIsNamed || !mGameScene->HasFingerRested(kRestSeconds))
        return;
    mIsNamed = true;
    // With A on the card, a finger that rests on B makes B wait, and one that then returns to A
    // takes B off again.
    if (isFinishAnim)
        mNext = exhibit == mShown ? nullptr : exhibit;
    else
        Start(PassWordBy(exhibit));
}

void GameMuseumUIController::ShowWord(const BookPage::Question* exhibit)
{
    mShown = exhibit;
    Get<Text>("Word/PageText")->text = exhibit->questionText;
    const auto show = [this](SpritePtr picture) { Get<Image>("Word/WordImg")->SetLoaded(picture); };
    mGameScene->LoadImageFromBook(exhibit->questionImage, {this, show}, true);
}

// clang-format off
Routine GameMuseumUIController::PassWordBy(const BookPage::Question* exhibit)
{
    isFinishAnim = true;
    StopDubAudio(); // Who points is not told how to any longer.
    ShowWord(exhibit);
    const Ref<Object> card = Get("Word");
    const Ref<CanvasGroup> indicator = Get<CanvasGroup>("CV_state");

    SetIndicatorOn(false);  TweenAlpha(indicator, 0, 1);  TweenLocalY(card, 0, 2);
                                   // Before the word is said, it is known whether it stands on this page.
                                                                                          co_await BookService::LookAgain(2);
    // Said twice, unless another word waits. With B pointed at during the first saying of A, the
    // next round shows B and sets `said` to 0, so B is heard twice and A once.
    for (int said = 0; said < 2 || mNext; ++said) {
        if (mNext) { // What is named is what the child points at by now.
            ShowWord(std::exchange(mNext, nullptr));
            said = 0;
        }
        co_await BehaviourExtension::PlayDubAudioFromBook(this, mShown->questionAudio);   co_await Seconds(0.5);
    }
                                                                                          // A word pointed at from here on is too late for the
                                                                                          // loop and waits for the last lines.
                                                                                          co_await Seconds(0.5);
    mShown = nullptr; // Who points there anew by now wants to hear it again.
    PlayMajorEffectAudio("Au_#35");  TweenLocalY(card, kWordWay, 2);
        TweenAlpha(indicator, 1, 1);                                                      co_await Seconds(1);
    SetIndicatorOn(true);                                                                 co_await Seconds(1);
    PutCardAway();
    // The exchange empties `mNext` first, or the new run would find its own word waiting.
    if (mNext)
        Start(PassWordBy(std::exchange(mNext, nullptr)));
}
// clang-format on

void GameMuseumUIController::PutCardAway()
{
    const Ref<Object> card = Get("Word");
    // A tween still running would pull the card off the place it is given next.
    KillTweens(card);
    card->SetLocalPosition({card->LocalPosition().x, -kWordWay, 0});
    isFinishAnim = false;
}

// Stopping the tasks may cut PassWordBy at any wait, so the alpha, the card's place and
// `isFinishAnim`, which its end would restore, are set here. With `mIsNamed` cleared, a finger
// still resting can bring the word again.
void GameMuseumUIController::DropWord()
{
    mIsNamed = false;
    mNext = nullptr;
    StopTasks();
    StopDubAudio();
    KillTweens(Get("CV_state"));
    Get<CanvasGroup>("CV_state")->alpha = 1;
    PutCardAway();
}

void GameMuseumUIController::SetIndicatorOn(bool isOn) const
{
    // Else the pointing that brought this word would be reported once more after it.
    Get<AiFingerAnimator>("CV_state")->Reset();
    Get<AiFingerAnimator>("CV_state")->SetEnabled(isOn);
}

} // namespace Zelto::TOLV
