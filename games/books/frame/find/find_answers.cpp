/*
 * Takes a question from the search with the magnifier to the answer and on to the next question.
 * SetZoomerPosition moves the lens while canZoomerMove is set, and SetPosition judges a place
 * while mCanAnswer is set; a right answer clears both before its animation starts. That animation
 * ends in OnAnswerSuccess, which records the result and starts the celebration, while a miss goes
 * to OnAnswerFaild and leaves the question open. Hold and GoOn suspend and resume all this, and
 * rely on flags that Hold leaves for GoOn.
 */
#include "engine/base/random.h"
#include "foundation/utils/time_utils.h"
#include "games/books/frame/dialogs/dimming.h"
#include "games/books/frame/find/find_screen.h"
#include "games/books/frame/find/find_tutorials.h"
#include "games/kit/story/clip_row.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kSearchingScale = 0.6f, kFoundScale = 1.2f; // Of the magnifier.
constexpr std::int64_t kLongAnswerSeconds = 60;
constexpr float kTutorialScaleSeconds = 0.5f;

/// Like a head that says no.
void Wag(const Ref<Object>& object)
{
    const Sequence wagging;
    // The last turn goes to 0, so the object stands upright again after 0.6 seconds.
    for (const float degrees : {24, -24, 16, -10, 0})
        wagging.Append(TweenAngles(object, {0, 0, degrees}, 0.12f));
}

} // namespace

void FindScreen::FlyZoomToCenter()
{
    zoomer = DynamicClickAnimator::Show(mBook->Get("Zoom"), {0.5f, 0.5f}, false, kSearchingScale);
    Hide(zoomer); // Until the finger is seen.
    zoomer->SetUsualSprite();
    // Only at the end of this second may a finger move the lens, and SetZoomerPosition returns
    // early until then.
    FadeIn(zoomer->Content(), 1).OnComplete({this, [this] { canZoomerMove = true; }});
}

void FindScreen::SetZoomerPosition(std::optional<Point2f> point)
{
    if (!canZoomerMove)
        return;
    // The magnifier would lie over what is asked now.
    if (mGameScene->HasFingerRested(Clock::GameTime() - mFoundAt))
        point.reset();
    // The reactions hang on a change of this flag, not on its value, since this method may be
    // called ten times a second.
    const bool wasDetected = std::exchange(isFingerDetected, point.has_value());
    if (!point) {
        if (wasDetected)
            React(Reaction::Rest);
        return OnFingerDisapear();
    }
    if (!wasDetected) {
        React(Reaction::Watch);
        TweenWait(1.5f, {this, [this] { React(Reaction::Rest); }});
    }
    // A visible lens glides on. A hidden one is shown anew with the usual rim, as it may still
    // wear that of the last right answer.
    if (zoomer->IsActive()) {
        zoomer->GlideTo(*point);
        zoomer->SetMagnifierContent(*point, false);
    } else {
        DynamicClickAnimator::Show(mBook->Get("Zoom"), *point, false, kSearchingScale)->SetUsualSprite();
    }
}

void FindScreen::OnFingerDisapear() const
{
    if (zoomer)
        Hide(zoomer);
}

void FindScreen::HoldMagnifier()
{
    mGameScene->ClearFingerPositionQueue(); // The finger may be gone by the time that it counts again.
    canZoomerMove = false;
    OnFingerDisapear();
}

void FindScreen::Hold()
{
    // A reminder runs under the same handle but does not count as asking, so after it GoOn reminds
    // again and does not ask aloud.
    mWasAsking = mQuestionVoices.IsRunning() && !mIsReminding;
    // Without mCanAnswer SetPosition ignores the finger, until GoOn gives back what is noted here.
    mCouldAnswer = std::exchange(mCanAnswer, false);
    // Neither is true while a right answer is being played out. Then nothing is stopped here, and
    // GoOn finds both notes false and resumes nothing.
    if (!mWasAsking && !mCouldAnswer)
        return;
    HoldMagnifier();
    mTipCoolDown.Pause();
    mQuestionVoices.Stop();
    for (const Ref<Object>& tutorial : {tutorialObj, guestureTutorialObj})
        if (tutorial->IsActive()) {
            mHeldTutorial = tutorial;
            Hide(tutorial);
        }
}

void FindScreen::GoOn()
{
    // The notes are cleared as they are read, so a second GoOn without a Hold does nothing.
    const bool wasAsking = std::exchange(mWasAsking, false), couldAnswer = std::exchange(mCouldAnswer, false);
    if (!wasAsking && !couldAnswer)
        return;
    // Only ever adds the permission: if answers were not open at the Hold, the present value
    // stays.
    mCanAnswer |= couldAnswer;
    canZoomerMove |= couldAnswer;
    mTipCoolDown.Resume();
    // A tutorial that was hidden comes back in place of the voice. Otherwise a question that was
    // cut short is asked aloud again, and one that was already open is only reminded of.
    if (const Ref<Object> tutorial = std::exchange(mHeldTutorial, {})) {
        Show(tutorial);
        if (tutorial == tutorialObj)
            tutorial->FindInTree<GameFindTutorialAnimator>()->Restart();
    } else if (wasAsking) {
        mQuestionVoices = Start(AskAloud());
    } else {
        Remind();
    }
}

void FindScreen::Remind()
{
    mIsReminding = true;
    mQuestionVoices = Start(Ask());
}

void FindScreen::SetPosition(float x, float y, bool isTestCorrect)
{
    if (!zoomer || !mCanAnswer)
        return;
    // With isTestCorrect the place is not checked at all.
    if (!isTestCorrect && !IsRight({x, y})) {
        // A miss before the question is known is only noted, without sound or wagging, whereas a
        // hit counts even then.
        if (!mIsQuestionKnown) {
            mIsAnsweredEarly = true;
            return;
        }
        OnAnswerFaild();
        return Effect("Au#_HL_26");
    }
    // What has been ticked counts, whatever the child does meanwhile.
    mCanAnswer = canZoomerMove = false;
    mQuestionVoices.Stop();
    // SetZoomerPosition passes the time since this moment to HasFingerRested, to tell a finger
    // that has stayed where it was.
    mFoundAt = Clock::GameTime();
    mGameScene->DisableRecognition();
    const auto tick = [=, this](float scale, Action then) {
        DynamicClickAnimator::Show(mBook->Get("Zoom"), {x, y}, true, scale, true, true, then);
    };
    const auto swell = [=, this] {
        MinorEffect("Au#_HL_27");
        tick(kFoundScale, {this, [=, this] { tick(1, {this, &FindScreen::OnAnswerSuccess}); }});
    };
    // The rim changes in 0.2 seconds, then the lens swells to 1.2 and settles at 1 in 0.2 seconds
    // each, so OnAnswerSuccess runs about 0.6 seconds after the hit.
    zoomer->SetCorrect({this, swell});
}

void FindScreen::OnAnswerFaild()
{
    using enum FindStates::SubState;
    // Who points needs no lesson in that. They go first, as they silence the voice.
    if (tutorialObj->IsActive() || AwaitsTutorial()) {
        HideTutorial();
        ShowMenu({}, true, true, 0);
    }
    if (guestureTutorialObj->IsActive())
        HideGuestureTutorial();
    // Another miss while such a line is being spoken starts no second one, but the sigh and the
    // wagging below come with each miss.
    if (mStateController->subState != PlayingDubAudio) {
        mStateController->subState = PlayingDubAudio;
        Voice(fmt::format("Au_IP1_38_{}", 1 + RandomInt(0, ClipsFrom(PathOf("Au_IP1_38_1")))),
              {this, [this] { mStateController->subState = Done; }});
    }
    SetIPState(IPState::AnswerFailed);
    Wag(zoomer->object());
    Wag(mImage_23->object());
    mStateController->gameState = State::Answering; // The child may point again at once.
    TweenWait(2.5f, {this, [this] { React(Reaction::Recover); }});
    mGameScene->SendFindEvent("answer_incorrect");
}

void FindScreen::SetIPState(IPState state)
{
    if (state != IPState::AnswerFailed)
        return;
    React(Reaction::Sigh);
    Effect("Au_#09");
}

void FindScreen::OnAnswerSuccess()
{
    mStateController->gameState = State::AnswerSuccess;
    OnFound(mCurrentQuestionIndex + 1);
    // With four questions the last has index 3, and 3 + 1 equals their number. The win is recorded
    // here, before the celebration, and does not depend on its end.
    if (mCurrentQuestionIndex + 1 == std::ssize(mQuestions)) {
        mGameScene->GetGameSaveLevel().SetPart1Complished(GetCurrentStars());
        mGameScene->KeepWin();
    }
    // Must come before the tweens that are started below, such as the one that shrinks a tutorial,
    // as it would end those too.
    KillAllTweens();
    CloseTipWindow();
    ResetTipButton();

    // The tutorials go first, as they silence the voice. Who found it without one needs none next time either.
    if (tutorialObj->IsActive() || AwaitsTutorial())
        HideTutorial();
    if (guestureTutorialObj->IsActive())
        HideGuestureTutorial();
    Voice(fmt::format("Au_IP1_34_{}", 1 + RandomInt(0, ClipsFrom(PathOf("Au_IP1_34_1")))));
    React(Reaction::Praise);
    After(2, [this] { Start(Celebrate(CurrentAnswer())); });

    // The division drops the fraction: 60,900 milliseconds give 60, which is not above the limit,
    // so the timeout event is sent from 61 seconds on.
    const std::int64_t seconds = (TimeUtils::TimeInMillseconds() - mQuestionStartTime) / 1000;
    mGameScene->SendFindEvent("answer_correct", seconds);
    if (seconds > kLongAnswerSeconds)
        mGameScene->SendFindEvent("answer_timeout1");
}

void FindScreen::ShowRealImage(const BookPage::Answer& answer)
{
    const auto show = [this](SpritePtr picture) {
        // The sound is part of the callback, so it waits for the picture to be loaded.
        MinorEffect("Au#_HL_63");
        answerPanelObj->ShowRealImage(picture);
    };
    mGameScene->LoadImageFromBook(answer.answerRealImage, {this, show}, true);
}

/// A copy will fly to the road, so that the card is never empty.
void FindScreen::LiftPicture() const
{
    const Ref<Image> picture = answerPanelObj->Picture();
    Hide(answerPanelObj->Word());
    mFlyImage->Get<Image>()->SetLoaded(picture->sprite);
    mFlyImage->SetWorldPosition(picture->object().WorldPosition());
    // CloseAnswerPanel has shrunk the copy to 0 for the question before.
    mFlyImage->SetScale(1);
    Show(mFlyImage);
}

void FindScreen::CloseAnswerPanel()
{
    RestoreBigImageToSmall(true);
    ShowMenu({}, true, true, 0.4f);
    detectiveMainObj->SetAnchoredPosition(mDetectiveHome);
    TweenLocalPosition(mBook, {}, 0.4f);
    TweenScale(mFlyImage, 0, 0.4f);
    // The road is still sliding in.
    const auto fly = [this, from = mFlyImage->WorldPosition(), place = RoadImage(mCurrentQuestionIndex)](float way) {
        // The start is fixed but the goal is read anew at each step: at 0.5 the copy is halfway to
        // where the road's image is at that moment, and at 1 it lies on it.
        mFlyImage->SetWorldPosition(from + (place->WorldPosition() - from) * way);
    };
    TweenValue(0, 1, 0.4f, {this, fly}, mFlyImage);
}

void FindScreen::LightRoadImage() const
{
    const Ref<Object> place = RoadImage(mCurrentQuestionIndex);
    Hide(answerPanelObj);
    Show(mImage_22, mImage_23);
    mStar->object().SetWorldPosition(place->WorldPosition());
    mStar->Play();
    // The thing is looked up now, so a later change of mCurrentQuestionIndex cannot colour another
    // one. It takes its colour when its place has shrunk to 0, where the change is not seen.
    const auto colour = [thing = RoadThing(mCurrentQuestionIndex)] { thing->color = Color(); };
    TweenScale(place, 0, 0.4f).OnComplete({place.get(), colour});
}

void FindScreen::PopRoadImage() const
{
    const Ref<Object> place = RoadImage(mCurrentQuestionIndex);
    MinorEffect("Au#_HL_29_2");
    Bounce(place, 0.2f, 0.2f);
}

bool FindScreen::GoToNextQuestion()
{
    // The index stays on the last question, so CurrentAnswer remains valid after a false.
    if (mCurrentQuestionIndex + 1 == std::ssize(mQuestions))
        return false;
    ++mCurrentQuestionIndex;
    ExpectQuestion();
    // The index has already moved on while the old question leaves, and the new one is shown a
    // second after that has ended.
    mImage_20.Out().OnComplete({this, [this] { After(1, [this] { ShowQuestion(); }); }});
    return true;
}

void FindScreen::ShowTutorial()
{
    isTutorialShowed = true;
    mImage_22->clickable = false;
    Hide(mBook);
    Show(tutorialObj);
    // The lesson uses the question at hand, with the page's picture, the card's picture and the
    // middle of the answer.
    tutorialObj->FindInTree<GameFindTutorialAnimator>()->SetQuestion(mBook->Get<Image>("BG/Support")->sprite,
                                                                     mImage_23->sprite, CurrentAnswer().Center(true));
    tutorialObj->SetScale(0);
    TweenScale(tutorialObj, 1, kTutorialScaleSeconds);
}

void FindScreen::HideTutorial()
{
    mGameScene->SetGameTypeTutorialPlayed();
    if (!tutorialObj->IsActive()) { // It never came.
        mImage_22->clickable = true;
        return;
    }
    Show(mBook);
    tutorialObj->FindInTree<GameFindTutorialAnimator>()->Stop();
    // The card can be clicked again only when the tutorial has shrunk away, half a second later.
    const auto gone = [this] {
        Hide(tutorialObj);
        mImage_22->clickable = true;
    };
    TweenScale(tutorialObj, 0, kTutorialScaleSeconds).OnComplete({this, gone});
}

void FindScreen::ShowGuestureTutorial(Action doneCallback)
{
    mImage_22->clickable = false;
    // Set before the object is shown, because showing it starts the tutorial.
    guestureTutorialObj->Get<GameFindTutorialSimpleAnimator>()->SetDoneCallback(std::move(doneCallback));
    Show(guestureTutorialObj); // It pops up by itself.
}

void FindScreen::HideGuestureTutorial()
{
    guestureTutorialObj->Get<GameFindTutorialSimpleAnimator>()->Stop();
    const auto gone = [this] {
        Hide(guestureTutorialObj);
        mImage_22->clickable = true;
    };
    TweenScale(guestureTutorialObj, 0, kTutorialScaleSeconds).OnComplete({this, gone});
}

} // namespace Zelto::PictureBook
