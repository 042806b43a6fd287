/*
 * Runs a find game from the parked, hidden screen to the result dialog. AttachGameScene has to
 * come before OnStarted, which uses the scene and the questions it stores. OnStarted begins the
 * loading and, once the curtain is open, hands over to Open; a question then passes through
 * ShowQuestion, SetOutQuestion and PresentQuestion to StartAnswer, where answers begin to count.
 * The voices run as a task beside this, so gameState, mCanAnswer and the line being spoken decide
 * together who may speak or act. EnlargeQuestion suspends answering and gives it back; GameEnd
 * stops the tasks and reports the stars.
 */
#include "games/books/frame/find/find_screen.h"

#include "engine/base/random.h"
#include "foundation/utils/string_helper.h"
#include "foundation/utils/time_utils.h"
#include "games/books/frame/dialogs/dimming.h"
#include "games/books/frame/find/mission_dialogs.h"
#include "games/kit/story/clip_row.h"
#include "shell/kit/click_action.h"
#include "shell/kit/fit/fits_screen.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::PictureBook {
namespace {

constexpr Color kSilhouette{0, 0, 0, 0.6f};
constexpr float kCatLift = 1500, kLyingCatLift = 1900; // Out of the large card's way.

} // namespace

float FindScreen::WayOut()
{
    return OFFSET / ScaleOnScreen(1, true);
}

Tween FindScreen::Sliding::Out() const
{
    // The slide starts from home wherever the object was, so one that was still on its way in
    // covers the whole distance too.
    object->SetAnchoredPosition(home);
    return TweenAnchoredPosition(object, home - Vec2{0, WayOut()}, 1);
}

void FindScreen::AttachGameScene(Ref<FindGame> scene, Action doneCallback)
{
    mGameStartTime = TimeUtils::TimeInMillseconds();
    mGameScene = scene;
    mDoneCallback = std::move(doneCallback);
    mTipRules = TipRules::For(scene->GetGameDifficulty());
    mQuestions = scene->GetPagePayload().question;
}

void FindScreen::OnCreated()
{
    mBook = Get("Board/Book");
    mDark = Get<Image>("Board/Book/BG/Support/Dark");
    mButton_13 = Get<GameNaviBackButton>("GameFindMenu/Button_13");
    // Sliding notes the present position as home, so this has to run before OnStarted parks
    // anything.
    mButton_16 = Sliding(Get("GameFindMenu/Aids/Button_16"));
    mTipsCD = Get<Image>("GameFindMenu/Aids/Button_16/Image");
    mFingerAnim = Sliding(Get("GameFindMenu/Aids/CV_state"));
    mImage_20 = Sliding(Get("GameFindMenu/Aids/Image_20"));
    mStar = Get<Particles>("GameFindMenu/Aids/Image_20/StarStream");
    mFlyImage = Get("Game/Middle/tmpImg");
    for (const Ref<Object>& layer : {roadBG, roadSegmentParent, roadPointParent, roadImagesParent})
        mRoad.emplace_back(layer);
    mQuestionObject = Get("Game/Question");
    mImage_22 = mQuestionObject->Get<Button>("Image_22");
    mImage_23 = mQuestionObject->Get<Image>("Image_23");
    mText_21 = mQuestionObject->Get<Text>("Text_21");
    mPictureHome = mImage_23->object().LocalPosition();
    mDetectiveHome = detectiveMainObj->AnchoredPosition();

    ClickAction::Bind(Get<Button>("Game/Question/Image_22"), {this, &FindScreen::OnTargetImageClick});
    ClickAction::Bind(Get<Button>("GameFindMenu/Aids/Button_16"), {this, &FindScreen::OnTipsClick});
    ClickAction::Bind(Get<Button>("GameFindMenu/Button_13"), {this, &FindScreen::OnBack});
    ClickAction::AddTriggerListener(Get("BG"), {this, &FindScreen::OnBGClick});
    BindTestButtons();
}

void FindScreen::BindTestButtons()
{
    Get<Button>("test1")->onClick.Add({this, [this] { SetPosition(0.5f, 0.5f, true); }});
    Get<Button>("test2")->onClick.Add({this, &FindScreen::GameEnd});
    Get<Button>("test3")->onClick.Add({this, &FindScreen::GameEnd});
    if (HostValues::DEBUG)
        Show(Get("test1"), Get("test2"), Get("test3"));
}

bool FindScreen::Perform(std::string_view operation)
{
    if (operation == "OnBottomFingerClick")
        OnBottomFingerClick();
    return operation == "OnBottomFingerClick";
}

void FindScreen::OnStarted()
{
    mStateController->gameState = State::WaitStart;
    for (const Sliding& item : {mButton_16, mFingerAnim, mImage_20})
        item.Park();
    std::ranges::for_each(mRoad, &Sliding::Park);
    Hide(mQuestionObject, mDark, mBook, detectiveMainObj);
    ResetTipButton();

    mGameScene->LoadBookImage({this, [this](SpritePtr picture) { Get<Image>("BG")->SetLoaded(picture); }});
    const auto showPage = [this](SpritePtr page) {
        mBook->Get<Image>("BG/Support")->SetLoaded(page);
        mDark->Get<Image>("Hole/Support")->SetLoaded(page);
    };
    mGameScene->LoadSupportImage({this, showPage});
    for (int i = 0; i < std::ssize(mQuestions); ++i)
        LoadRoadImage(i);

    SceneTransfer::OpenIfPresent({this, [this] {
                                      mStateController->gameState = State::StartAnimation;
                                      Open();
                                  }});
}

/// The finger indicator explains itself only while the child is asked for something: else the next sentence cuts it.
void FindScreen::OnFrame()
{
    mFingerAnim.object->Get<Button>()->clickable =
        mCanAnswer && !mTiping && !tutorialObj->IsActive() && !guestureTutorialObj->IsActive();
}

void FindScreen::LoadRoadImage(int question)
{
    RoadThing(question)->color = kSilhouette;
    const auto show = [this, question](SpritePtr picture) {
        Show(RoadImage(question));
        RoadThing(question)->SetLoaded(picture);
        RoadThing(question)->SetNativeSize();
    };
    mGameScene->LoadImageFromBook(mQuestions[question].questionImage, {this, show}, true);
}

void FindScreen::OnBack()
{
    StopTasks(); // Or the next sentence would begin behind the curtain.
    SceneTransfer::CloseIfPresent({this, [this] { mGameScene->Books().LoadLevelScene(); }});
}

const BookPage::Answer& FindScreen::CurrentAnswer() const
{
    // PagePayload::IsPlayable has seen to it that there is one.
    return *mGameScene->GetPagePayload().FindAnswer(CurrentQuestion().answersID.front());
}

StageWords::Speaking FindScreen::BookVoice(const std::string& name)
{
    return PlayDubAudioFromBook(mGameScene->Books(), this, name);
}

// A cut is found out afterwards: if another line is playing or due when the wait ends, the
// question was not heard out. With times at 1, an uncut first reading returns at once; a cut one
// waits for quiet and is read again, as often as it takes. With times at 2, a cut first reading is
// not made up for, as only the last one has to be whole.
Routine FindScreen::Ask(int times)
{
    mIsQuestionKnown = mIsAnsweredEarly = false;
    mGameScene->BeginAsking();
    for (int said = 1;; ++said) {
        co_await BookVoice(CurrentQuestion().questionAudio);
        mIsQuestionKnown = true;
        // A finger that has lain on the thing since before it was asked for counts by now, and a wrong one if it came
        // early.
        if (!mGameScene->IsLookingAtFinger())
            std::exchange(mIsAnsweredEarly, false) ? mGameScene->JudgeAgain() : BookService::SetMotionOneshot();
        // The large card says the question itself.
        const bool wasCut =
            IsConsoling() || (IsDubAudioPlaying() && mStateController->gameState != State::ShowQuestionBig);
        if (said >= times && !wasCut)
            co_return;
        // After a cut the pause of 1.5 seconds is left out, since the wait below lasts as long as
        // the other line anyway.
        co_await BookService::LookAgain(wasCut ? 0 : 1.5f);
        co_await Until([this] { return IsQuiet(); }); // A consolation or a tip is heard out.
    }
}

void FindScreen::LoadInto(const Ref<Image>& image, const std::string& name)
{
    mGameScene->LoadImageFromBook(name, {this, [image](SpritePtr picture) { image->SetLoaded(picture); }}, true);
}

void FindScreen::SetOutBoard(bool slides)
{
    Show(mBook);
    if (slides)
        SetBookState(BookState::ShowSupport);
    mButton_13->Show();
    // The tip button stays out until PresentQuestion or EnlargeQuestion asks for it.
    ShowMenu({}, false, false, 0);
}

void FindScreen::ShowMenu(Action callback, bool, bool showTip, float duration)
{
    if (showTip)
        mButton_16.In(duration);
    for (const Sliding& layer : mRoad)
        layer.In(duration);
    // The slides share one duration, so the callback on this one marks the end of the others as
    // well.
    mFingerAnim.In(duration).OnComplete(std::move(callback));
}

void FindScreen::HideMenu(Action callback)
{
    mButton_16.Out();
    std::ranges::for_each(mRoad, &Sliding::Out);
    mFingerAnim.Out().OnComplete(std::move(callback));
}

void FindScreen::SetBookState(BookState state, Action callback) const
{
    // Half the screen plus half the book is the distance between their centres at which they just
    // part. With widths of 1920 and 1200 that is 960 + 600 = 1560, and the book's near edge lies
    // at 960, on the border.
    const Vec2 outside = (object().Size() + mBook->Get("BG")->Size()) * 0.5f;
    switch (state) {
    case BookState::LeftToRight:
        mBook->SetLocalPosition({outside.x, 0, 0});
        TweenLocalX(mBook, -outside.x, 5).SetEase(Ease::Linear).OnComplete(callback);
        break;
    case BookState::ShowSupport:
        mBook->SetLocalPosition({0, -outside.y, 0});
        TweenLocalY(mBook, 0, 0.5f).OnComplete(callback);
        break;
    case BookState::Tip: TweenLocalY(mBook, -outside.y, 1).OnComplete(callback); break;
    case BookState::AnswerFailed: break;
    case BookState::AnswerSuccess: TweenLocalY(mBook, -WayOut(), 1); break;
    }
}

void FindScreen::ShowQuestion(bool)
{
    SetOutQuestion();
    mGameScene->SetAnswerPosition(CurrentAnswer().Center(false));
    mQuestionStartTime = TimeUtils::TimeInMillseconds();
    Start(PresentQuestion());
}

void FindScreen::SetOutQuestion()
{
    mGameScene->ClearFingerPositionQueue();
    mStateController->gameState = State::ShowQuestion;
    React(Reaction::Rest);
    ResetTipButton();

    Show(mQuestionObject, mImage_22, mImage_23);
    Hide(mText_21);
    mText_21->text = CurrentQuestion().questionText;
    mImage_22->clickable = false;
    FadeIn(mImage_22->Get<Image>(), 1);
    mImage_23->SetAlpha(0);
    // Encourage hangs the picture under the card. It has to return to its first parent before the
    // position is set, which is relative to that parent.
    mImage_23->object().SetParent(mQuestionObject);
    mImage_23->object().SetLocalPosition(mPictureHome);
    mImage_23->object().SetScale(1);
}

// Waits for the page twice, as it may be turned while the picture loads. The voices start as a
// task of their own and go on beside the rest, so answers can count from 0.2 seconds after their
// start, not from the end of the question. If a tutorial is still awaited, the card can't be
// clicked and the menu stays away.
Routine FindScreen::PresentQuestion()
{
    co_await Until([this] { return mGameScene->IsPageThere(); });
    const Pending<SpritePtr> picture;
    mGameScene->LoadImageFromBook(CurrentQuestion().questionImage, picture.Setter(), true);
    mImage_23->SetLoaded(co_await picture);
    Effect("Au_#34");
    FadeIn(mImage_23, 1);

    Show(mText_21, fxShowQuestion);
    MinorEffect("Au#_HL_56");
    fxShowQuestion->Play();
    FadeIn(mText_21, 1);
    mIsReminding = false;
    mQuestionVoices = Start(AskAloud());
    co_await Seconds(0.2);
    co_await Until([this] { return mGameScene->IsPageThere(); });
    StartAnswer(!AwaitsTutorial());
    if (!AwaitsTutorial())
        ShowMenu({}, true, true, 0);
    FlyZoomToCenter();
}

bool FindScreen::IsBeingAnswered() const
{
    // StartAnswer sets Answering and mCanAnswer together, so the one without the other means that
    // answering has been closed since. The large card doesn't count here, because EnlargeQuestion
    // changes the state too.
    return mGameScene->IsLookingAtFinger() || (mStateController->gameState == State::Answering && !mCanAnswer);
}

Routine FindScreen::Encourage(float pause) const
{
    co_await BookService::LookAgain(pause);
    mImage_23->object().SetParent(mImage_22->object());
    // Asked only after the pause, in which a line may have begun or a finger appeared.
    if (IsQuiet() && !IsBeingAnswered())
        co_await Voice("Au_IP1_11" +
                       StringHelper::GetIncreaseLetter('a', RandomInt(0, ClipsFrom(PathOf("Au_IP1_11a")))));
}

void FindScreen::StartAnswer(bool interactable)
{
    mStateController->gameState = State::Answering;
    mCanAnswer = true;
    mImage_22->clickable = interactable;
    // A full 1 means that ResetTipButton has run and no cool-down since. On the way back from the
    // large card with, say, 0.4 left, the running cool-down goes on instead of starting over.
    if (mTipsCD->fillAmount == 1)
        StartTipCoolDown();
    mGameScene->EnableRecognition();
    canZoomerMove = true;
}

Routine FindScreen::EnlargeQuestion()
{
    // mCanAnswer becomes false below, so a second click ends here instead of starting a second
    // run.
    if (!mCanAnswer)
        co_return;
    HoldMagnifier();
    // Has to be set before the question is spoken: Ask would otherwise take this voice for another
    // line and count its own question as cut.
    mStateController->gameState = State::ShowQuestionBig;
    mGameScene->DisableRecognition();
    mCanAnswer = false;
    // clang-format off
    OpenAnswerPanel(BookState::Tip);                                            co_await Seconds(1);
    // The voice is not awaited. The steps keep to fixed times, and answering opens again 1 + 2.5 +
    // 0.4 + 0.5 = 4.4 seconds after the start.
    BookVoice(CurrentQuestion().questionAudio);                                 co_await Seconds(2.5);
    RestoreBigImageToSmall(true);                                               co_await Seconds(0.4);
    ShowMenu({}, true, true, 0);  mBook->SetLocalPosition({});
        // OpenAnswerPanel adds its lift to the present height: without this a second large card
        // would raise the cat by 3000 in all instead of 1500.
        detectiveMainObj->SetAnchoredPosition(mDetectiveHome);
        Hide(answerPanelObj);  Show(mImage_22, mImage_23, mText_21);            co_await Seconds(0.5);
    StartAnswer(true);
    // clang-format on
}

void FindScreen::OpenAnswerPanel(BookState bookState)
{
    HoldMagnifier();
    HideMenu();
    mButton_16.Park();
    mFingerAnim.Park();
    TweenLocalY(detectiveMainObj, detectiveMainObj->LocalPosition().y + (IsLying() ? kLyingCatLift : kCatLift), 1);
    SetBookState(bookState);
    mImage_22->clickable = false;
    Hide(mImage_22, mImage_23, mText_21);
    ResizeAndStartMove();
}

void FindScreen::GameEnd()
{
    const auto dialog = mGameScene->object().FindInTree<MissionAccomplishedUIController>(Hidden::Include);
    StopTasks(); // The test buttons lead here at any moment.
    HideAll();
    mCanAnswer = false;
    Hide(Get("test1"), Get("test2"), Get("test3"), answerPanelObj, tutorialObj, guestureTutorialObj);
    mGameScene->OnStarUpdate(GetCurrentStars());
    dialog->Show(mGameScene, {this, [this, dialog] { End(dialog->object()); }});
}

void FindScreen::Finish() const
{
    // Milliseconds become seconds. The span starts at AttachGameScene, so the opening and the
    // result dialog are included.
    mGameScene->SendFindEvent("game_duration", (TimeUtils::TimeInMillseconds() - mGameStartTime) / 1000);
    mDoneCallback();
}

} // namespace Zelto::PictureBook
