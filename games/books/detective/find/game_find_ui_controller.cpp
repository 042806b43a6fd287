/*
 * Runs the screen of the find game, from the opening plot through up to eight questions to the
 * closing plot. Open leads to Chase for a fresh level or Resume for one begun earlier, and both
 * end by showing the current question. A right answer goes through Celebrate, which moves on to
 * the next question or ends the game. Meanwhile OnFrame drives two clocks, one for spoken hints
 * and one that lets the idle companion fall asleep. The saved count of finds, written by OnFound,
 * decides where the next visit begins.
 */
#include "games/books/detective/find/game_find_ui_controller.h"

#include "engine/base/random.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "foundation/utils/string_helper.h"
#include "games/books/frame/dialogs/dimming.h"
#include "games/kit/plots/plot_animation_controller.h"

namespace Zelto::TOLV {
namespace {

constexpr float autoTipDuration = 15;
constexpr float kDaijiStepSeconds = 10;
// One stop on the road for each thing to find, so a full road and a finished first game are the
// same number.
constexpr int kStations = DetectiveLevel::kAllFound;
constexpr float kThiefRunUp = 600;
constexpr int kFindStartPlot = 3, kFindEndPlot = 4;

// An animation played once for the given seconds, and the one that loops after it.
struct Praise
{
    const char* once;
    float seconds;
    const char* looped;
};
constexpr Praise kPraiseAnimations[] = {
    {"damuzhi1", 0.967f, "damuzhi2"}, {"diantou", 2.267f, "daiji"}, {"yaoweiba", 1.333f, "yaoweiba2"}};

PictureBook::FindStatesWith<FindIPState>& Moods()
{
    return *GameFindStateController::instance;
}

} // namespace

COMPONENT(GameFindUIController);

void GameFindUIController::AttachGameScene(Ref<PictureBook::FindGame> scene, Action doneCallback)
{
    FindScreen::AttachGameScene(scene, std::move(doneCallback));
    // The road has eight stations, so further questions would have no place on it. Fewer are left
    // as they are.
    mQuestions.resize(std::min<size_t>(mQuestions.size(), kStations));
    currentLevelID = scene->Books().GetLevelIndex();
}

void GameFindUIController::OnCreated()
{
    // The first controller stays the shared one, which GameFindStateController uses for its Good
    // mood.
    if (!instance)
        instance = this;
    FindScreen::OnCreated();
    thiefObj = SceneObjectGenerator::CreateOnTransform(
        roadImagesParent,
        fmt::format("TOLV/Prefabs/Thieves/Find/thiefImg{}", currentLevelID % PlotAnimations::kThieves));
    thiefObj->name = "thiefImg";
    thiefObj->SetLocalPosition(Mark("thiefStartPos"));
}

void GameFindUIController::OnStarted()
{
    const int found = GameDataManager::GetInstance().GetGameSaveLevel().questionProgress;
    // Needs at least one question. A level with all eight found is saved as 8 and clamped to 7, so
    // its last question is asked again.
    mCurrentQuestionIndex = std::clamp(found, 0, int(mQuestions.size()) - 1);
    for (int i = 0; i < std::ssize(mQuestions); ++i) {
        // Sprite 1 marks a station already reached, sprite 0 one still ahead. With three found,
        // platforms 0 to 2 get sprite 1.
        Platform(i)->sprite = At(platformImages, i < mCurrentQuestionIndex);
        Show(Platform(i));
    }
    // The frame starts after the index is set, so it begins with the question the child had
    // reached.
    FindScreen::OnStarted();
}

void GameFindUIController::OnBack()
{
    mGameScene->SendFindEvent("click_back");
    FindScreen::OnBack();
}

void GameFindUIController::OnTargetImageClick()
{
    mGameScene->SendFindEvent("click_question");
    FindScreen::OnTargetImageClick();
}

void GameFindUIController::ShowMenu(Action callback, bool showCharactors, bool showTip, float duration)
{
    FindScreen::ShowMenu(std::move(callback), showCharactors, showTip, duration);
    // The two figures on the road are not part of the frame's menu and have to follow the same
    // switch here.
    thiefObj->SetActive(showCharactors);
    detectiveObj->SetActive(showCharactors);
}

std::string GameFindUIController::LevelLetter() const
{
    // The letter is part of the names of voice recordings, so there has to be one recording for
    // each level.
    return StringHelper::GetIncreaseLetter('a', currentLevelID);
}

void GameFindUIController::Open()
{
    const PagePayload& page = mGameScene->GetPagePayload();
    const Ref<PlotAnimations> plot = PlotAnimationController::Load(kFindStartPlot, object());
    // Looks at the index when the page check is over. Nothing found yet means that the chase has
    // not led anywhere and is told from the start.
    const Action onPageOpen{this, [this] { Start(mCurrentQuestionIndex == 0 ? Chase() : Resume()); }};
    const auto onTold = [=, this] {
        Hide(plot);
        GameSave::Read()->plot3Played = true;
        // The detective takes over at the spot where the plot's figure stood. World coordinates
        // are used since the two need not share a parent.
        detectiveMainObj->SetWorldPosition(plot->Get("TanZhang")->WorldPosition());
        Show(detectiveMainObj);
        mGameScene->ShowGamePageVerifyDialog(onPageOpen);
    };
    plot->SetPlotAudioName(page.gameStartAudio1, page.gameStartAudioDuration1, page.gameStartAudio2,
                           page.gameStartAudioDuration2);
    // Added before Play, so that the end cannot be missed even if the plot is cut short.
    plot->playFinish.Add({this, onTold});
    // Passes on whether the plot has been seen before; onTold sets that mark afterwards.
    plot->Play(currentLevelID % PlotAnimations::kVillagers, currentLevelID % PlotAnimations::kThieves,
               GameSave::Read()->plot3Played);
}

// clang-format off
Routine GameFindUIController::Chase()
{
    // The thief is not shown until later in this routine, so the search has to include hidden
    // objects.
    const Ref<Puppet> thief = thiefObj->FindInTree<Puppet>(Hidden::Include);
    const Vec3 start = Mark("detectStart");

    TweenAnchoredPosition(detectiveMainObj, mDetectiveHome, 1);                           co_await Seconds(1);
    SetOutBoard(true);                                                                    co_await Seconds(1.5);
    // Placed 600 to the left of the start, out of which he runs in during the next second.
    Show(thiefObj);  thiefObj->SetLocalPosition(start - Vec3{kThiefRunUp, 0, 0});         co_await Seconds(1);
    TweenLocalPosition(thiefObj, start, 1);  Plays(thief, "run", Looping);
        MinorEffect("Au#_HL_13");  Voice("Au_IP2_6");                                     co_await Seconds(1.3);
    // Eight hops of 0.3 seconds, 2.4 in all, past the marks named 0 to 7.
    for (int i = 0; i < kStations; ++i) {
        TweenLocalPosition(thiefObj, Mark(std::to_string(i)), 0.3f);                      co_await Seconds(0.3);
    }
    TweenLocalPosition(thiefObj, Mark("thiefEnd"), 0.3f);                                 co_await Seconds(0.5);
    // The running sound loops and would go on under the detective's question.
    StopMinorEffect();  Plays(thief, "idle", Looping);
        Show(detectiveObj);  PictureBook::FadeIn(detectiveObj, 1);                        co_await Seconds(1);
    ExpectQuestion();                                                                     co_await Voice("Au_IP1_10" + LevelLetter());
    ShowQuestion();
}
// clang-format on

Routine GameFindUIController::Resume()
{
    // Sets at once what Chase and the earlier celebrations would have left behind, without their
    // movements.
    detectiveMainObj->SetAnchoredPosition(mDetectiveHome);
    SetOutBoard(false);
    Show(thiefObj, detectiveObj);
    thiefObj->SetLocalPosition(Mark("thiefEnd"));
    // Open comes here only with an index above 0, so the station before exists. With three found,
    // the detective stands at station 2.
    detectiveObj->object().SetLocalPosition(Station(mCurrentQuestionIndex - 1));
    for (int i = 0; i < mCurrentQuestionIndex; ++i) {
        RoadThing(i)->color = Color();
        Show(Segment(i));
        // RunToStation fills a segment gradually; those behind the detective are simply full.
        Segment(i)->fillAmount = 1;
    }
    co_await NextFrame(); // The page check silences the voice as it goes.
    ExpectQuestion();
    co_await Voice("Au_IP1_10" + LevelLetter());
    ShowQuestion();
}

bool GameFindUIController::AwaitsTutorial() const
{
    // Book 1, level 0, first question, and not yet played: leaving any of these out would bring
    // the tutorial back in later levels or questions.
    return mGameScene->Books().GetGameBookIndex() == 1 && currentLevelID == 0 && mCurrentQuestionIndex == 0 &&
           !mGameScene->IsGameTypeTutorialPlayed();
}

Routine GameFindUIController::AskAloud()
{
    co_await Ask(2);
    co_await Encourage();
    if (mCurrentQuestionIndex == 0) {
        // Waits until the child may answer, no voice is heard and no tip is open, so that the
        // guidance does not talk over the question.
        co_await Until([this] { return CanAnswer() && IsQuiet() && !IsShowingTip(); });
        if (AwaitsTutorial())
            ShowTutorial();
        else if (!IsPointing())
            ShowGuestureTutorial({this, [this] { mImage_22->clickable = true; }});
    }
}

void GameFindUIController::OnTipsClick()
{
    // A tip the child asked for starts the wait for the spoken hint afresh.
    autoTipTimer = 0;
    FindScreen::OnTipsClick();
}

void GameFindUIController::OnFrame()
{
    FindScreen::OnFrame();
    // Time spent in scenes and dialogs does not count towards a hint: the clock returns to 0
    // whenever no answer is possible.
    if (CanAnswer())
        CountDownToHint();
    else
        autoTipTimer = 0;

    // Compares ranks, so the three Daiji values have to stay next to each other in FindIPState.
    // Sleep lies outside, which stops the counting once the companion is asleep.
    const bool isIdle = Moods().ipState >= FindIPState::Daiji1 && Moods().ipState <= FindIPState::Daiji3;
    // Praise can be played without changing the mood, so ipState may still say idle during it.
    const bool isPraising = States().gameState == State::AnswerSuccess; // It would fall asleep over that.
    // The clock advances only if the first two conditions hold; otherwise it keeps its value and
    // goes on later.
    if (isIdle && !isPraising && (daijiTimer += Clock::FrameTime()) >= kDaijiStepSeconds) {
        daijiTimer = 0;
        ++daijiIndex;
        ContinueDaiji();
    }
}

void GameFindUIController::CountDownToHint()
{
    if ((autoTipTimer += Clock::FrameTime()) < autoTipDuration)
        return;
    // Cleared even if nothing is said below, so the next chance comes a full 15 seconds later.
    autoTipTimer = 0;
    if (!States().IsAnswering() || tutorialObj->IsActive())
        return;
    // Every other expiry is meant for speaking, which puts about 30 seconds between hints. The
    // flag turns before the check for quiet, so a chance lost to another voice is not made up at
    // the next expiry.
    tipFlag = !tipFlag;
    if (tipFlag && IsQuiet())
        Start(Hint());
}

/// Who has not listened for long would not know of what the hint speaks.
Routine GameFindUIController::Hint()
{
    co_await BookVoice(CurrentQuestion().questionAudio);
    // Asked again because the child may have answered or started another voice while the question
    // was repeated.
    if (CanAnswer() && IsQuiet())
        BookVoice(CurrentQuestion().tipsAudio);
}

void GameFindUIController::ResetDaiji()
{
    daijiTimer = 0;
    daijiIndex = 0;
    ContinueDaiji();
}

void GameFindUIController::ContinueDaiji() const
{
    // Index 0 gives Daiji1 and 3 gives Sleep, reached after three steps of 10 seconds. The minimum
    // keeps a larger index from running on into Guancha.
    Moods().ChangeIPState(std::min(FindIPState(int(FindIPState::Daiji1) + daijiIndex), FindIPState::Sleep));
}

void GameFindUIController::React(Reaction reaction)
{
    switch (reaction) {
    case Reaction::Rest: return ResetDaiji();
    case Reaction::Watch: return Moods().ChangeIPState(FindIPState::Guancha);
    case Reaction::Sigh: return Moods().ChangeIPState(FindIPState::Tanqi);
    // Unlike Rest, this keeps the step reached, so watching or sighing does not delay sleep by
    // starting over.
    case Reaction::Recover: return ContinueDaiji();
    case Reaction::Praise: return PlayIPGoodAnimation();
    }
}

void GameFindUIController::OnFound(int count)
{
    // OnStarted reads this to resume. At 8 the first game counts as finished.
    GameDataManager::GetInstance().GetGameSaveLevel().questionProgress = count;
}

void GameFindUIController::PlayIPGoodAnimation() const
{
    // Acts on the puppet directly and leaves the mood alone.
    const Praise& praise = kPraiseAnimations[RandomInt(0, std::size(kPraiseAnimations))];
    PlotAnimationController::instance->ChangeAnimationState(detectiveMainObj->Get<Puppet>(), praise.looped, Looping,
                                                            praise.once, praise.seconds);
}

// clang-format off
Routine GameFindUIController::Celebrate(BookPage::Answer answer)
{
    // Copied once, so the steps below stay with the question just answered.
    const int q = mCurrentQuestionIndex;
    const Ref<PictureBook::AnswerPanel> panel = answerPanelObj;

    OpenAnswerPanel(BookState::AnswerSuccess);  Voice("Au_IP1_60");                       co_await Seconds(2);
    // The English word is said twice over the drawing; the Chinese one follows while the real
    // picture is shown.
    BookVoice(answer.answerENAudio);  panel->ShowWord(answer.answerENText);               co_await Seconds(1.5);
    BookVoice(answer.answerENAudio);  panel->ShowWord(answer.answerENText);               co_await Seconds(1.5);
    TweenAlpha(panel->Picture(), 0, 0.5f);                                                co_await Seconds(0.5);
    ShowRealImage(answer);                                                                co_await Seconds(0.8);
    BookVoice(answer.answerCNAudio);  panel->ShowWord(answer.answerCNText);               co_await Seconds(2.5);
    TweenAlpha(panel->RealImage(), 0, 0.5f);                                              co_await Seconds(0.5);
    // The drawing has to be visible again before LiftPicture takes it off the panel.
    TweenAlpha(panel->Picture(), 1, 0.5f);                                                co_await Seconds(0.5);
    LiftPicture();                                                                        co_await Seconds(0.5);
    CloseAnswerPanel();                                                                   co_await Seconds(0.4);
    // The segment is shown here and filled by RunToStation, as the detective runs along it.
    LightRoadImage();  Platform(q)->sprite = At(platformImages, 1);  Show(Segment(q));    co_await Seconds(0.4);
    PopRoadImage();                                                                       co_await Seconds(0.4);
    // The wait of 0.6 seconds equals the length of the run, so he stands still only on arrival.
    Effect("Au#_HL_30");  Hide(mFlyImage);  RunToStation(q);                              co_await Seconds(0.6);
    mStar->Stop();  Plays(detectiveObj, "idle", Looping);
    if (isTutorialShowed && q == 0) {
        // The second sentence starts from the end of the first, and the 9 seconds leave room for
        // both before the next question.
        Voice("Au_Tutorial_Find_5", {this, [] { Voice("Au_Tutorial_Find_6"); }});         co_await Seconds(9);
    }
    // True means that another question has begun, so the closing words and GameEnd are left to the
    // last one.
    if (GoToNextQuestion()) {
        Plays(detectiveMainObj->Get<Puppet>(), "yihuo", Looping);                         co_return;
    }
    PlayIPGoodAnimation();                                                                co_await Voice("Au_IP1_37");
    GameEnd();
}
// clang-format on

void GameFindUIController::RunToStation(int question) const
{
    // By way of the thing found and on to its station; path and segment take the same time at an
    // even pace, so they end together.
    const std::vector<Vec3> way{RoadImage(question)->LocalPosition(), Station(question)};
    TweenFillAmount(Segment(question), 1, 0.6f).SetEase(Ease::Linear);
    TweenLocalPath(detectiveObj->object(), way, 0.6f).SetEase(Ease::Linear);
    Plays(detectiveObj, "run", Looping);
}

void GameFindUIController::HideAll() const
{
    Hide(Get("Board"), Get("GameFindMenu"), Get("Game"));
}

void GameFindUIController::End(Ref<Object> dialog)
{
    const PagePayload& page = mGameScene->GetPagePayload();
    const auto showNextPlace = [this](SpritePtr picture) {
        // Without a picture the old background stays.
        if (picture)
            Get<Image>("BG")->SetLoaded(picture);
    };
    mGameScene->LoadNextBookImage({this, showNextPlace});

    const Ref<PlotAnimations> plot = PlotAnimationController::Load(kFindEndPlot, object().Parent());
    const auto onTold = [this, plot] {
        // Noted when the plot is over. Finish comes last, after the plot is hidden.
        GameSave::Read()->plot4Played = true;
        Hide(plot);
        Finish();
    };
    // The second voice does not come from the page, so its length is given here.
    plot->SetPlotAudioName(page.gameEndAudio1, page.gameEndAudioDuration1, "Au_IP3_3" + LevelLetter(), 6.8f);
    plot->playFinish.Add({this, onTold});
    plot->Play(currentLevelID % PlotAnimations::kVillagers, currentLevelID % PlotAnimations::kThieves,
               GameSave::Read()->plot4Played);
    // The dialog goes after the plot has been started, so the bare game is not seen in between.
    Hide(dialog);
}

} // namespace Zelto::TOLV
