/*
 * Leads a visit from the title to the settlement. The set-up either plays the title and then waits
 * for the board, or, after the addition scene, goes straight on to feeding the meal brought along.
 * From then on each frame tests what has come due, such as the way to the machine or another word
 * to a child who waits, and a finished feeding leads to a further question or to the result. The
 * settlement is final: it sets mIsSettled, after which new states, sentences and the return button
 * are ignored.
 */
#include "games/animalmath/feed/animal_math_feed_conroller.h"

#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/feed/animal_math_number_guide.h"
#include "games/animalmath/feed/animal_math_plus_guider.h"
#include "games/animalmath/feed/feed_voices.h"
#include "games/animalmath/kit/settlement_dialog.h"
#include "games/kit/pause/game_pause.h"
#include "shell/kit/click_action.h"

namespace AnimalMath {
namespace {

constexpr float kEnterFeedSeconds = 3.4f;
/// On a wide screen the heart bar keeps this far from the left edge; on others, this far left of the middle.
constexpr float kHeartBarFromEdge = 860, kHeartBarFromMiddle = 230;

Ref<Object> OpenOnBackCanvas(const Component& backButton, std::string_view name)
{
    return Template::Load(fmt::format("AnimalMath/Prefabs/UI/{}", name))->Copy(backButton.object().Parent());
}

} // namespace

COMPONENT(AnimalMathFeedConroller);

void AnimalMathFeedConroller::OnCreated()
{
    instance = this;
    mAnimal = Get<FeedingAnimal>("AnimalTrans");
    _feedBtn = Get<Button>("FeedBtn");
    _bgBtn = Get<Button>("Bg/BGBtn");
    ClickAction::Bind(_feedBtn, {this, &AnimalMathFeedConroller::OnClickFeedBtn});
    _bgBtn->onClick.Add({this, &AnimalMathFeedConroller::ShowReturnBtn});
    gameTips->Get<Button>("CloseBtn")->onClick.Add({this, &AnimalMathFeedConroller::OnClickCloseTipBtn});
    _returnBtn->Get<Button>()->onClick.Add({this, &AnimalMathFeedConroller::OnClickReturn});
}

void AnimalMathFeedConroller::OnStarted()
{
    const GameDataManager& game = GameDataManager::instance;
    if (!game.childAnimalObj || !game.oldAnimalObj) {
        Log::E("There is no figure of \"{}\" to feed", game.curAnimalName);
        return TransScene();
    }
    _feedGameTime = Clock::UtcMilliseconds();
    mSetUp = Start(InitData());
}

Routine AnimalMathFeedConroller::InitData()
{
    GameDataManager& game = GameDataManager::instance;
    game.isNeedPlayGuideEnd = false;
    isRunGuide = game.IsAddition() ? GetIsRunGuideForPlus() : GetIsRunGuideForFeed();
    const bool bringsMeal = game.preSceneName == "AnimalMathPlus"; // Its heart has been earned at the machine.
    // A bool counts as 0 or 1 here: with Meals() at 2, a child who brings a meal enters with 1.
    mAnimal->Enter(Visit::Meals() - bringsMeal);
    Music("BGM_feed");

    if (bringsMeal) {
        mHasBegunQuestions = true;
        // The newest heart is held back: with Hearts() at 2 only the first is shown.
        RefreshProgress(Hearts() - 1);
        gameTips->object().Destroy();
        Hide(_returnBtn);
        _returnBtn->ShowImmediately();
        ShowPlusPlateFood();
        co_await Seconds(0.5);
        Start(FeedEvent());
        if (isRunGuide) {
            Show(_returnBtn);
            _returnBtn->Show();
        }
    } else {
        game.ResetCurPlusQuestionNumber();
        // OnFrame leaves for the machine only once this is true, so a board seen before this visit
        // mustn't count.
        game.isCardboardPlaceRight = false;
        co_await gameTips->PlayGameTips();
        EndTitle();
    }
}

void AnimalMathFeedConroller::OnClickCloseTipBtn()
{
    // InitData may still be waiting for the title to end. Left running, it would call EndTitle a
    // second time on a title that has been destroyed.
    mSetUp.Stop();
    EndTitle();
}

void AnimalMathFeedConroller::EndTitle()
{
    gameTips->object().Destroy();
    _returnBtn->Show();
    SetState(State::Tips);
}

// Entering the current state again does nothing. Playing has no action of its own here; it is
// merely noted.
void AnimalMathFeedConroller::SetState(State state)
{
    if (state == _curGameState || mIsSettled)
        return;
    _curGameState = state;
    if (state == State::Tips)
        PlayTips();
    else if (state == State::Show)
        PlayEnterFeedAnim();
    else if (state == State::Result)
        ShowSettlementDialog();
}

void AnimalMathFeedConroller::PlayTips()
{
    AnimalMathService::LookNow();
}

void AnimalMathFeedConroller::PlayEnterFeedAnim()
{
    After(kEnterFeedSeconds, [this] { SetState(State::Playing); });
}

void AnimalMathFeedConroller::OnFrame()
{
    UpdateScreenScale();
    // Tested every frame, so IsRunning keeps a second departure from starting while the first is
    // under way.
    if (goToPlusScene && !mIsSettled && GameDataManager::instance.isCardboardPlaceRight &&
        !gotoPlusSceneRoutine.IsRunning())
        gotoPlusSceneRoutine = Start(GoToPlusScene());
    if (!isRunGuide && !mIsSettled)
        mAnimal->CheckIsSleepState();
    // The silence counts only while the child has something to do: not while a right answer is on
    // its way to the plate, nor while a dialog is about to speak.
    if (mPatience.IsOver(mIsQuestionOpen && !IsButtonDue() && !dialogs->IsAboutToSpeak()))
        AskOnceShown();
    if (Input::WasKeyPressed(Key::Q) && IsWaitingForBoard() && !isRunGuide) {
        dialogs->CloseBoardDialog();
        ShowThingsPlate();
        BeginQuestions();
    }
}

void AnimalMathFeedConroller::UpdateScreenScale()
{
    const Ref<Object> bar = Get("ProgressSlider");
    const float halfWidth = CanvasSize().x / 2;
    // Measured from the middle: a half width of 960 gives 860 - 960 = -100, which is 860 from the
    // left edge. At 800 the other case holds, and a screen as high as kCanvasHeight gives -230,
    // one twice as high -460.
    const float x = halfWidth > kHeartBarFromEdge ? kHeartBarFromEdge - halfWidth
                                                  : -kHeartBarFromMiddle * float(Screen().height) / kCanvasHeight;
    bar->SetAnchoredPosition({x, bar->AnchoredPosition().y});
}

Ref<Object> AnimalMathFeedConroller::HeartOfAnswer(int number) const
{
    // Answers count from 1 and children from 0, so number must be at least 1.
    return Get("ProgressSlider/ThreeObj")->Child(number - 1)->Child(0);
}

void AnimalMathFeedConroller::RefreshProgress(int hearts)
{
    for (int answer = 1; answer <= hearts; ++answer)
        Show(HeartOfAnswer(answer));
}

void AnimalMathFeedConroller::Say(Routine sentence)
{
    voiceRoutine.Stop();
    if (!mIsSettled)
        voiceRoutine = Start(std::move(sentence));
}

// Judges by the reading that the plate shows. A right answer asks for the button, old, wrong or
// surplus cards get their own hint, and everything else, too few cards included, gets the whole
// request again. Surplus cards alone count only while the feed button may not show.
void AnimalMathFeedConroller::AskAgain()
{
    const ErrorReason reason = Reader().GetErrorReson();
    if (Reader().IsCanEat() && _feedBtn->IsActive()) // Only the button is left to be pressed.
        Voice(mHint = "zuri_120");
    else if (reason.oldCards || reason.wrongCard || (reason.tooMany && !Reader().GetIsShowFeedBtn()))
        // What the animal wants may lie there already.
        Voice(mHint = FeedVoices::VoiceOf(reason));
    else
        Say(FeedVoices::PlayRequest(GameDataManager::instance.curAnimalName, mQuestion));
}

/// The cards may have been put right meanwhile.
void AnimalMathFeedConroller::AskOnceShown()
{
    const Action ask{this, [this] {
                         if (mIsQuestionOpen && !dialogs->IsAboutToSpeak())
                             AskAgain();
                     }};
    Start(Reader().AskAfterLook(ask));
}

void AnimalMathFeedConroller::OnClickReturn()
{
    if (_pauseTrans || mIsSettled)
        return;
    Click();
    mLastLook.Stop(); // Else its verdict would cut the request that follows the pause.
    _pauseTrans = OpenOnBackCanvas(*_returnBtn, "PauseDialog");
    Start(AskWhetherToLeave());
    _pauseTrans->Get<Button>("Bg/YesBtn")->onClick.Add({this, &AnimalMathFeedConroller::OnClickYesBtn});
    _pauseTrans->Get<Button>("Bg/ContinueBtn")->onClick.Add({this, &AnimalMathFeedConroller::OnClickContinueBtn});
}

void AnimalMathFeedConroller::OnClickContinueBtn()
{
    // The dialog takes half a second to shrink, and a second press in that time would run all this
    // twice.
    for (const Ref<Button>& button : _pauseTrans->AllInTree<Button>())
        button->clickable = false;
    ++mPausesEnded;
    GamePause& pause = *_pauseTrans->Get<GamePause>();
    // The request is spoken word by word, and its last word alone would tell nothing.
    const bool cutsRequest = voiceRoutine.IsRunning();
    if (cutsRequest)
        pause.Leave();
    const bool isAsked =
        mIsQuestionOpen || (mThought && !AnimalMathNumberGuide::instance && !GameDataManager::instance.IsPadPhase());
    // The request is repeated only if GoOn gives false. With foods on the plate of an open
    // question AskOnceShown chooses the words instead, as a hint may suit them better.
    if (!pause.GoOn() && (cutsRequest || isAsked) && !dialogs->IsAboutToSpeak()) {
        if (mIsQuestionOpen && !mFoodsOnPlate.empty())
            AskOnceShown();
        else
            Say(FeedVoices::PlayRequest(GameDataManager::instance.curAnimalName, mQuestion));
    }
    TweenScale(_pauseTrans->Get("Bg"), 0, 0.5f).InRealTime().OnComplete({this, [this] {
                                                                             _pauseTrans->Destroy();
                                                                             mAnimal->ResumeSnoring();
                                                                         }});
}

void AnimalMathFeedConroller::OnCompletedFeedButNotGrowth()
{
    const GameDataManager& game = GameDataManager::instance;
    _isCanEat = false;

    // Tested before mIsSettled, so that a guide still reaches FinishGuide if its last heart comes
    // after the settlement. SetState then opens no second dialog.
    if (Hearts() >= game.curQuestionTimes) {
        Start(ShowResultPanel());
    } else if (mIsSettled) {
        return;
    } else if (!game.IsAddition()) {
        Start(ShowRandomFood());
    } else {
        _nextPlusPadQuestion = Start(NextPlusPadQuestion());
        ShowThingsPlate();
        Reader().SetServiceState(AnimalMathFeedCardService::ServiceState::AllRight);
    }
}

Routine AnimalMathFeedConroller::ShowResultPanel()
{
    if (isRunGuide)
        Visit::FinishGuide();
    co_await NextFrame();
    SetState(State::Result);
}

void AnimalMathFeedConroller::ShowSettlementDialog()
{
    // Set first, so that whatever the lines below set off finds the visit closed. The Yes button
    // of the pause comes here directly, without State::Result.
    mIsSettled = true;
    mIsQuestionOpen = false;
    if (_pauseTrans)
        _pauseTrans->Destroy();
    // Whoever would go on talking, or lead to another scene.
    voiceRoutine.Stop();
    gotoPlusSceneRoutine.Stop();
    for (const Ref<Component>& guide :
         {Ref<Component>(AnimalMathNumberGuide::instance), Ref<Component>(AnimalMathPlusGuider::instance)})
        if (guide)
            guide->object().Destroy();
    Reader().SetEnabled(false);
    Hide(dialogs);

    // A visit without hearts leaves no record or event, and a guided one no full feeding. Two
    // hearts send animalmath_star_2.
    if (Hearts() > 0) {
        if (!isRunGuide)
            Visit::FeedFullRecord();
        Commons::SendGameEvent(fmt::format("animalmath_star_{}", Hearts()));
    }
    const Ref<SettlementDialog> dialog = OpenOnBackCanvas(*_returnBtn, "SettlementDialog")->Get<SettlementDialog>("");
    dialog->onConfirmed = {this, &AnimalMathFeedConroller::OnClickConfirm};
    dialog->onDone = TransScene;
    dialog->Open(Hearts());
}

void AnimalMathFeedConroller::OnClickConfirm()
{
    StopMinorEffect();
    Commons::SendGameEvent("animalmath_feed_time",
                           Commons::RoundedDuration(Clock::UtcMilliseconds() - _feedGameTime, 30, 600));
    StopTasks();
}

void AnimalMathFeedConroller::TransScene()
{
    GameSceneManager::TransferTo(SceneOf(AreaOf(GameDataManager::instance.curLevel)), "LoadSceneNoLeave");
}

} // namespace AnimalMath
