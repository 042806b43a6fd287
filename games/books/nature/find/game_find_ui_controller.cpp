/*
 * Leads the find game from the story picture through its questions and back to the picture.
 * OnStarted lays the things out along the road, and TellOpening narrates, has the page checked and
 * asks the first question. Each right answer runs through Celebrate, which moves on to the next
 * question or ends the game; TellEnding then narrates once more and finishes.
 * mCurrentQuestionIndex ties the steps together.
 */
#include "games/books/nature/find/game_find_ui_controller.h"

#include "engine/ui/canvas_group.h"
#include "shell/kit/click_action.h"

namespace Zelto::Nature {
namespace {

// The sides are 1060 long and the bottom 1016, so the road measures 3136. The bottom run stops 22
// short of the sides at either end.
constexpr float kRoadReach = 530, kRoadBottomReach = 508; // From its middle.
constexpr float kRoadSide = 2 * kRoadReach, kRoadBottom = 2 * kRoadBottomReach;
constexpr float kRoadLength = 2 * kRoadSide + kRoadBottom;
constexpr char kCompanionButton[] = "GameFindMenu/Button_1";
constexpr float kBubbleFadeSeconds = 0.5f;

} // namespace

COMPONENT(GameFindUIController);

Vec2 GameFindUIController::RoadPosition(int question, int questions)
{
    // Spreads the things evenly from end to end. With 8 questions they are 448 apart: number 0
    // stands at (-530, 530), number 3, at distance 1344, at (-224, -530), and number 7 at (530,
    // 530). A single question stays at the start, which also avoids dividing by zero.
    const float distance = questions > 1 ? kRoadLength * question / (questions - 1) : 0;
    if (distance <= kRoadSide)
        return {-kRoadReach, kRoadReach - distance};
    if (distance <= kRoadSide + kRoadBottom)
        return {distance - kRoadSide - kRoadBottomReach, -kRoadReach};
    return {kRoadReach, distance - kRoadSide - kRoadBottom - kRoadReach};
}

void GameFindUIController::AttachGameScene(Ref<PictureBook::FindGame> scene, Action doneCallback)
{
    FindScreen::AttachGameScene(scene, std::move(doneCallback));
    // This game has no tutorial, so it counts as played from the outset.
    scene->SetGameTypeTutorialPlayed();
}

void GameFindUIController::OnCreated()
{
    // The first controller keeps the place; a later one does not replace it.
    if (!instance)
        instance = this;
    FindScreen::OnCreated();
    ClickAction::Bind(Get<Button>(kCompanionButton), {this, &GameFindUIController::OnCompanionButton});
    Hide(DetectivImg);
}

void GameFindUIController::OnStarted()
{
    const int questions = std::ssize(mQuestions);
    for (int i = 0; i < questions; ++i) {
        // Image 0 is the pattern for the rest. A copy gets its index as its name before
        // RoadImage(i) is asked for it.
        if (i > 0)
            RoadImage(0)->Copy(roadImagesParent)->name = std::to_string(i);
        RoadImage(i)->SetAnchoredPosition(RoadPosition(i, questions));
    }
    Get(kCompanionButton)->SetAnchoredPosition(Get(kCompanionButton)->AnchoredPosition() - Vec2{0, OFFSET});
    // TellOpening shows this picture, so it is set before the base starts the screen.
    plotImg = Get<Image>("BG/Image");
    LoadInto(plotImg, mGameScene->GetPagePayload().plotImage);
    GameFindStateController::instance->ChangeIPState(FindIPState::Speak);
    FindScreen::OnStarted();
}

void GameFindUIController::OnFrame()
{
    FindScreen::OnFrame();
    // The condition is handed over instead of being tested first, so mPatience also learns of
    // frames in which the child can't answer or something is heard.
    if (mPatience.IsOver(CanAnswer() && IsQuiet()))
        Remind();
}

void GameFindUIController::ShowBookMove(float time, float value, Action callback) const
{
    const float overhang = std::max(0.f, (mBook->Get("BG")->Size().x - object().Size().x) / 2);
    TweenLocalX(mBook, -(value - 0.5f) * overhang, time).OnComplete(std::move(callback));
}

Routine GameFindUIController::TellOpening()
{
    const PagePayload& page = mGameScene->GetPagePayload();
    Show(plotImg, Get("BG/Mask"));
    co_await BookVoice(page.gameStartAudio1);

    // Ends the talking animation that OnStarted began.
    React(Reaction::Rest);
    // Noted after the narration, so a game left during it doesn't count the plot as played.
    GameSave::Read()->plot3Played = true;
    // Turns the dialog's callback into something the routine can wait for; the second narration
    // doesn't begin before it has fired.
    const Pending<bool> pageOpen;
    mGameScene->ShowGamePageVerifyDialog({this, [pageOpen] { pageOpen.Set(true); }});
    co_await pageOpen;
    co_await BookVoice(page.gameStartAudio2);

    Hide(plotImg, Get("BG/Mask"));
    Show(detectiveMainObj);
    const bool isFresh = mCurrentQuestionIndex == 0;
    SetOutBoard(isFresh);
    // Colours the things of the questions already passed: at index 3 these are 0, 1 and 2, at
    // index 0 none.
    for (int found = 0; found < mCurrentQuestionIndex; ++found)
        RoadThing(found)->color = Color();
    ExpectQuestion();
    if (isFresh)
        co_await Seconds(1.5);
    ShowQuestion();
}

void GameFindUIController::OnCompanionButton()
{
    // The button goes first, so it can't be pressed again while the bubble fades.
    Hide(Get(kCompanionButton));
    TweenAlpha(Get<Image>("Game/Image_52"), 0, kBubbleFadeSeconds);
    ShowQuestion(true);
}

void GameFindUIController::ShowQuestion(bool hasDialog)
{
    Log::I("mCurrentQuestionIndex{}", mCurrentQuestionIndex);
    if (!hasDialog)
        return FindScreen::ShowQuestion();
    // This path replaces the base's: half a second of fading and half a second of pause go by
    // before the question is presented.
    SetOutQuestion();
    Sequence()
        .Append(TweenAlpha(Get<CanvasGroup>("Game/IP/Image_24_1a"), 0, kBubbleFadeSeconds))
        .AppendPause(kBubbleFadeSeconds) // The card is fading in.
        .OnComplete({this, [this] { Start(PresentQuestion()); }});
}

Routine GameFindUIController::AskAloud()
{
    co_await Ask();
    co_await Encourage(1.5f);
    // At the first question the button becomes clickable after the asking and the encouragement
    // are over.
    if (mCurrentQuestionIndex == 0)
        mImage_22->clickable = true;
}

void GameFindUIController::React(Reaction)
{
    // The kind of reaction makes no difference here: the cat goes back to idling each time.
    GameFindStateController::instance->ChangeIPState(FindIPState::Idle);
}

// clang-format off
Routine GameFindUIController::Celebrate(BookPage::Answer answer)
{
    // Each row starts its step and then waits. The voices are not awaited, so the pauses must be
    // long enough for them; about 12.1 seconds pass before the next question.
    const Ref<PictureBook::AnswerPanel> panel = answerPanelObj;

    OpenAnswerPanel(BookState::AnswerSuccess);                                            co_await Seconds(2);
    BookVoice(answer.answerCNAudio);  panel->ShowWord(answer.answerCNText);               co_await Seconds(1.5);
    TweenAlpha(panel->Picture(), 0, 0.5f);                                                co_await Seconds(0.5);
    ShowRealImage(answer);                                                                co_await Seconds(0.8);
    BookVoice(answer.answerENAudio);  panel->ShowWord(answer.answerENText);               co_await Seconds(4);
    TweenAlpha(panel->RealImage(), 0, 0.5f);                                              co_await Seconds(0.5);
    // The drawn picture has to be back in sight before LiftPicture, as it had faded for the real
    // image.
    TweenAlpha(panel->Picture(), 1, 0.5f);                                                co_await Seconds(0.5);
    LiftPicture();                                                                        co_await Seconds(0.5);
    CloseAnswerPanel();                                                                   co_await Seconds(0.4);
    LightRoadImage();                                                                     co_await Seconds(0.4);
    PopRoadImage();                                                                       co_await Seconds(0.4);
    Effect("Au#_HL_30");  Hide(mFlyImage);                                                co_await Seconds(0.6);
    mStar->Stop();
    // The call itself moves on; false means that no question is left.
    if (!GoToNextQuestion())
        GameEnd();
}
// clang-format on

void GameFindUIController::HideAll() const
{
    Hide(Get("Board"), Get("GameFindMenu"), mQuestionObject, detectiveMainObj);
}

Routine GameFindUIController::TellEnding(Ref<Object> dialog)
{
    Hide(dialog);
    Show(plotImg, Get("BG/Mask"));
    co_await BookVoice(mGameScene->GetPagePayload().gameEndAudio1);
    // As with the opening, the plot counts as played once its narration is over.
    GameSave::Read()->plot4Played = true;
    Hide(Get("Game"));
    Finish();
}

} // namespace Zelto::Nature
