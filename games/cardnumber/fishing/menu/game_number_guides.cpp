// The guided moments: the first-time story, the table check, the tutorial, and the panel that shows their tips.

#include "engine/device/screen.h"
#include "games/cardnumber/fishing/data/game_save.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/cardnumber/fishing/play/number_score.h"
#include "games/kit/plots/plot_animation_controller.h"

namespace Zelto::Card::Number {
namespace {

constexpr int kStory = 8;
constexpr float kStorySlideSeconds = 0.4f, kStoryMargin = 450;
constexpr float kTipGrowSeconds = 0.4f, kTipShrinkSeconds = 0.2f;
constexpr int kHowToFades = 6;
constexpr float kHowToFadeSeconds = 0.6f;

constexpr char kAdditionClips[] = "Au_Card_IP3_Tutorial_17_Add_", kProductClips[] = "Au_Card_IP3_Tutorial_17_Mul_";

// One row for each tutorial step, found at tutorialStep - 1. The card names are words for the
// tip's text alone; the numbers in the pictures come from TutorialCards, so both must be changed
// together.
struct GuidedStep
{
    const char *additionCards, *multiplicationCards;
    int armingClip; ///< Always an addition clip; 0 for none.
    int tipClip;
    // How long the explanation waits for the tip clip, on top of one fixed second: 5.7 seconds in
    // the second step.
    float tipSeconds;
};
constexpr std::array<GuidedStep, kTutorialSteps> kGuidedSteps{{
    {"5", "8", 0, 2, 2.6f},
    {"2和3", "2和4", 7, 8, 4.7f},
    {"1、2和2", "1、2和4", 12, 13, 5.6f},
}};

float StoryAsideX()
{
    // Left of the screen by its whole width and a margin: at a width of 1920 this is -2370. The
    // story both comes from there and leaves to there.
    return -Screen().width - kStoryMargin;
}

} // namespace

COMPONENT(HowToUI);

void HowToUI::OnShown()
{
    // A blink cut short by hiding may have left the image half faded, so the old tween goes first
    // and the image starts fully visible.
    mBlink.Kill();
    howToImage->SetAlpha(1);
    const Sequence fades;
    // The targets alternate 0, 1, 0, 1, 0, 1. The count must stay even, or the image would end
    // invisible.
    for (int i = 0; i < kHowToFades; ++i)
        fades.Append(TweenAlpha(howToImage, i % 2, kHowToFadeSeconds));
    mBlink = fades;
}

void GameNumber::StartStory()
{
    const Ref<PlotAnimations> story = PlotAnimationController::Load(kStory, object());
    plotAnim = story->object();
    plotAnim->SetLocalPosition({StoryAsideX(), 0, 0});
    // The story starts to play only when it has arrived, by which time the handler below is in
    // place.
    TweenLocalX(plotAnim, 0, kStorySlideSeconds).OnComplete({this, [story] { story->Play(0, 0, false); }});
    story->playFinish.Add({this, &GameNumber::OnIPAnimationFinish});
    Hide(titlePanel, levelPanel);
}

void GameNumber::OnIPAnimationFinish()
{
    const auto showMap = [this] {
        plotAnim->Destroy();
        // The first entry is saved last, when the story is gone and the map is on its way. A child
        // who leaves during the story does not reach this point.
        IsAddition() ? PrePage(false, true, true) : NextPage(false, true);
        NumberSave::CompleteFirstEnter();
    };
    TweenLocalX(plotAnim, StoryAsideX(), kStorySlideSeconds).OnComplete({this, showMap});
}

Tween GameNumber::PopInTip(const Ref<Object>& panel)
{
    mTipPop.Kill(); // A tip that is still closing would hide this one.
    // Both panels share one text object, which moves to whichever panel opens and keeps its local
    // place there.
    tipsText->object().SetParent(panel, Keep::Local);
    // The tween is both kept and returned: callers can hang their next step on its end, and the
    // next tip can still kill it.
    return mTipPop = BounceIn(panel, kTipGrowSeconds);
}

void GameNumber::SetTipsUI(bool active, bool doAmin)
{
    // Reset even without animation, so SetTipsUI(false, false) does this and nothing else.
    if (!active)
        isTooMuch = false;
    if (!doAmin)
        return;

    // In the tutorial the panel for clearing the table may be up in place of the step's own, and
    // then that one has to be closed.
    const bool isTutorial = gameState == GameState::Tutorial && !clearImage->OwnActiveFlag();
    const Ref<Object> panel = isTutorial ? tutorialImage : clearImage;
    if (!active) {
        mTipPop.Kill();
        panel->SetScale(1);
        mTipPop = BounceOut(panel, kTipShrinkSeconds).OnComplete({this, [this] { Hide(tipsUI); }});
    } else if (isTutorial) {
        PopInTip(panel).OnComplete({this, [this] { Show(tipsUI); }});
    } else {
        Show(clearImage, tipsUI);
        PopInTip(panel);
    }
}

void GameNumber::CardTooMuch()
{
    HideTimeLines();
    Hide(howToPanelImage, tutorialImage);
    Show(clearPanelImage, timeLine2);
    // Emptied first, so that no earlier tip can be read while the panel grows; the new text and
    // the voice come when it is open.
    tipsText->text = recTipText->text = "";
    PopInTip(clearImage).OnComplete({this, [this] {
                                         tipsText->text = "哎呀！卡片太多啦！\n我都数不过来啦！";
                                         Voice(kTooManyVoice);
                                         // From now on IsTableNews watches for the cards to leave,
                                         // upon which OnFrame retracts this request.
                                         CardServiceNumber::instance->hasAskedToClear = true;
                                     }});
}

void GameNumber::HideTimeLines()
{
    // Hiding timeLine1 has an effect beyond the picture: IsAskingForEmptyTable reads its active
    // flag, so the request for an empty table ends with it.
    Hide(timeLine1, timeLine2, tutorialTimeLine1, tutorialTimeLine2, tutorialTimeLine3, recap);
}

void GameNumber::OpenTablePanel(bool showsHowTo)
{
    Show(tipsUI, clearImage);
    Hide(tutorialImage);
    howToPanelImage->SetActive(showsHowTo);
    clearPanelImage->SetActive(!showsHowTo);
    MinorEffect("Au#_card_06");
    PopInTip(clearImage);
    tipsText->text = recTipText->text = "";
}

// An empty table ends it, wherever it stands.
// clang-format off
Routine GameNumber::TutorialEmpty()
{
    const Ref<CardServiceNumber> cards = CardServiceNumber::instance;
    // Taken back as it is read, so the explanation is skipped for one table check only.
    // EndTutorialVoice sets it and goes straight to Prepare, hence it is the next level that
    // benefits.
    if (std::exchange(toturialEnd, false)) {
        cards->OpenCardService();                                                       co_await CardService::LookAgain(0.6f);
        OpenTablePanel(false);                                                          co_await CardService::LookAgain(0.6f);
    } else {
        OpenTablePanel(true);                                                           co_await Seconds(0.6);
        Hide(resultUI);  HideTimeLines();
        Voice("Au_Card_IP3_Tutorial_16_RecognizeArea_1");
        recTipText->text = "这里是识别区域哦~";                                         co_await Seconds(6.8);
        // The card service opens only now, after the talk of 0.6 + 6.8 seconds, where the short
        // branch opens it at once.
        cards->OpenCardService();                                                       co_await CardService::LookAgain(0.6f);
    }
    Voice(kClearTableVoice);  ShowHowToClear();
}
// clang-format on

void GameNumber::ShowHowToClear()
{
    // Has to precede the Show below, as it would hide timeLine1 again. Once that is visible during
    // Tips, IsAskingForEmptyTable holds and the reminders begin.
    HideTimeLines();
    Hide(resultUI, howToPanelImage);
    Show(timeLine1, clearPanelImage);
    recTipText->text = "请先清空桌面";
    pd->SetStates(At(tipsTimeLine, 0));
    pd->Play();
}

void GameNumber::CloseEmptyTips()
{
    // Further calls are ignored until the next Plot sets the flag, or the tutorial or the field
    // could be started twice.
    if (!std::exchange(bShowCleanTips, false))
        return;
    // Otherwise the explanation could go on to speak and bring its pictures back while the panel
    // closes.
    mTableCheck.Stop();
    Voice("Au_Card_IP3_4b");
    PlayCatSpeakAnim();
    CardServiceNumber::instance->CloseCardService();
    HideTimeLines();

    const auto goOn = [this] {
        Hide(tipsUI);
        if (NeedsTutorial())
            Start(PlayTutorial());
        else
            SetGameState(GameState::Prepare);
    };
    mTipPop.Kill();
    mTipPop = BounceOut(clearImage, kTipShrinkSeconds).OnComplete({this, goOn});
}

bool GameNumber::NeedsTutorial() const
{
    // Each game has its own saved flag, so having learnt addition does not skip the multiplication
    // tutorial.
    return IsAddition() ? NumberSave::IsNeedAddTutorial() : NumberSave::IsNeedMulTutorial();
}

Routine GameNumber::PlayTutorial()
{
    ShowBottomPanel();
    // This is the first step's bubble; TalkOfStep creates those of the second and third in the
    // middle of its talk.
    CreateTutorialBubble();
    SetGameState(GameState::Tutorial);
    // The member itself is the counter, as the tips and pictures look it up. After the loop it is
    // one past the last step, which SetTutorialTipsText rejects.
    for (tutorialStep = 1; tutorialStep <= kTutorialSteps; ++tutorialStep)
        co_await TutorialNext();
    co_await EndTutorialVoice();
}

/// Explains the step, and awaits its cards.
Routine GameNumber::TutorialNext()
{
    // Must be reset before the explanation starts, or the finish of the previous step would end
    // this one at once.
    isQuickEnd = false;
    // Runs beside this routine and is not awaited, so that the right cards can end the step in the
    // middle of the talk.
    mExplanation = Start(PlayTutorialAnimation());
    co_await Until([this] { return isQuickEnd; });
    if (tutorialStep > 1) // The first catch is talked through.
        co_await Seconds(5);
}

void GameNumber::TutorialStepFinish()
{
    isQuickEnd = true;
    // The explanation turns the tip voice on as its last act. It is stopped first and the voice
    // turned off after, so the voice is off whether or not the explanation had got that far.
    mExplanation.Stop();
    StopVoice();
    CardServiceNumber::instance->SetTutorialTipVoiceOff();
}

void GameNumber::CreateTutorialBubble()
{
    NumberScore::instance->CreateBubble(TutorialNumber(curGameType), 1, false);
}

std::string GameNumber::Clip(int number) const
{
    // For multiplication, number 3 gives "Au_Card_IP3_Tutorial_17_Mul_3".
    return (IsAddition() ? kAdditionClips : kProductClips) + std::to_string(number);
}

void GameNumber::SetTutorialTipsText()
{
    // The text belongs to the panel for clearing the table while that is up, and during the
    // closing talk there is no step to describe.
    if (gameState != GameState::Tutorial || tutorialStep < 1 || tutorialStep > kTutorialSteps ||
        clearImage->OwnActiveFlag())
        return;
    const GuidedStep& step = kGuidedSteps[tutorialStep - 1];
    tipsText->text =
        fmt::format("请将数字卡片{}\n放在识别区域内", IsAddition() ? step.additionCards : step.multiplicationCards);
}

void GameNumber::PlayTutorialTipVoice()
{
    CardServiceNumber::instance->RestTutorialTimer();
    PlayCatSpeakAnim();
    // Asked once and kept, since the call also records the request in hasAskedToClear; the voice
    // and the picture must follow the same answer.
    const bool mustClear = MustClearTable();
    Voice(mustClear ? kClearTableVoice : Clip(At(kGuidedSteps, tutorialStep - 1).tipClip));

    const Ref<Object> picture = mustClear ? timeLine1 : StepPicture();
    // With the right picture already up, only the voice is repeated.
    if (picture->OwnActiveFlag())
        return;
    if (mustClear) {
        OpenTablePanel(false);
        return ShowHowToClear();
    }
    if (!tutorialImage->OwnActiveFlag())
        PopInTip(tutorialImage);
    HideTimeLines();
    // Must come before SetTutorialTipsText, which returns without a change while this panel is
    // active.
    Hide(clearImage);
    Show(tutorialImage, picture);
    SetTutorialTipsText();
    pd->SetStates(At(tutorialTimeLine, tutorialStep - 1));
    pd->Play();
}

Ref<Object> GameNumber::StepPicture() const
{
    // Valid for steps 1 to 3 only; the closing talk, with tutorialStep at 4, must not get here.
    return std::array{tutorialTimeLine1, tutorialTimeLine2, tutorialTimeLine3}[tutorialStep - 1];
}

bool GameNumber::MustClearTable()
{
    const Ref<CardServiceNumber> cards = CardServiceNumber::instance;
    // Stores the answer and returns it. IsTableNews uses the stored value to decide whether to
    // watch for cards leaving or arriving.
    return cards->hasAskedToClear = cards->AreCardsInTheWay();
}

void GameNumber::ShowRecap(Name animation)
{
    Show(recap);
    Plays(recap, animation);
    BounceIn(recap, kTipGrowSeconds);
}

// clang-format off
Routine GameNumber::TalkOfStep(int step)
{
    // Passed with a clip, it lets the cat's mouth rest when the clip ends, ahead of the wait that
    // follows.
    const Action hush{this, &GameNumber::StopCatSpeakAnim};
    if (step == 1) {
        tipsText->text = "";                                                            co_await Seconds(4);
        PlayCatSpeakAnim();  Voice(kAdditionClips + std::to_string(1));                 co_await Seconds(4.3);
    } else if (step == 2) {
        // The waits are matched by hand to the clips and pauses, so a changed clip needs its wait
        // changed too. For addition this step takes 3.5 + 3.8 + 4 + 4 + 3.8 = 19.1 seconds.
        PlayCatSpeakAnim();  Voice(Clip(3));                                            co_await Seconds(3.5);
        Voice(Clip(4), hush);                                                           co_await Seconds(2.8 + 1);
        CreateTutorialBubble();  tipsText->text = "";                                   co_await Seconds(4);
        PlayCatSpeakAnim();  Voice(Clip(5));                                            co_await Seconds(3.5 + 0.5);
        ShowRecap(IsAddition() ? "two-plus" : "two-times");
        Voice(Clip(6), hush);                                                           co_await Seconds(IsAddition() ? 3.8 : 3.9);
    } else {
        PlayCatSpeakAnim();  Voice(Clip(9), hush);                                      co_await Seconds(IsAddition() ? 4.0 : 4.1);
                                                                                        co_await Seconds(1);
        CreateTutorialBubble();  tipsText->text = "";                                   co_await Seconds(4);
        ShowRecap(IsAddition() ? "three-plus" : "three-times");
        PlayCatSpeakAnim();  Voice(Clip(10));                                           co_await Seconds(4.6 + 0.5);
        PlayCatSpeakAnim();  Voice(Clip(11), hush);                                     co_await Seconds(2.1);
    }
    StopCatSpeakAnim();
}

Routine GameNumber::PlayTutorialAnimation()
{
    const GuidedStep& step = At(kGuidedSteps, tutorialStep - 1);
    const std::vector<int> cards = TutorialCards(curGameType, tutorialStep);
    // The picture needs at least as many children as the step has cards, in the same order, each
    // with a "Text" of its own.
    for (int i = 0; i < std::ssize(cards); ++i)
        StepPicture()->Child(i)->Get<Text>("Text")->text = std::to_string(cards[i]);

    HideTimeLines();                                                                    co_await TalkOfStep(tutorialStep);
    Hide(recap);
    // The same pair as in CastAgain: the earlier cards are dropped, then the table is read anew
    // for this step.
    CardServiceNumber::instance->ClearCardsPre();
    CardServiceNumber::instance->ReadAgain();
    if (step.armingClip != 0) {
        PlayCatSpeakAnim();  Voice(kAdditionClips + std::to_string(step.armingClip));   co_await Seconds(1.8);
        StopCatSpeakAnim();
    }
    Show(tipsUI, tutorialImage);  Hide(clearImage);
    MinorEffect("Au#_card_06");  PopInTip(tutorialImage);                               co_await CardService::LookAgain(1);
    // A child who has laid the right cards already hears no tip, though the wait below still runs
    // unless the step is finished first.
    if (!CardServiceNumber::instance->HasAnswer()) { PlayTutorialTipVoice(); }
                                                                                        co_await Seconds(1 + step.tipSeconds);
    // Last, because IsTableNews counts unasked cards as news only once this is on, and would
    // otherwise interrupt the explanation.
    StopCatSpeakAnim();  CardServiceNumber::instance->SetTutorialTipVoiceOn();
}

Routine GameNumber::EndTutorialVoice()
{
    // Saved before the closing talk, so leaving during it does not bring the whole tutorial back.
    IsAddition() ? NumberSave::CompleteAddTutorial() : NumberSave::CompleteMulTutorial();
    PlayCatSpeakAnim();  Voice(Clip(14));                                               co_await Seconds(1.3);
    StopCatSpeakAnim();                                                                 co_await Seconds(3);
    MoveCat(plotPos, kCatCloseUpScale, 1.5f);                                           co_await Seconds(1.5);
    PlayCatSpeakAnim();  ShowRecap(IsAddition() ? "plus" : "times");
    Voice(IsAddition() ? "Au_Card_IP3_Tutorial_13_Add" : "Au_Card_IP3_Tutorial_13_Mul");
                                                                                        co_await Seconds(IsAddition() ? 9.3 : 8.8);
    PlayCatSpeakAnim();  Voice("Au_Card_IP3_Tutorial_14");  ShowRecap("gold");          co_await Seconds(6.6);
    PlayCatSpeakAnim();  Voice("Au_Card_IP3_Tutorial_15");                              co_await Seconds(4.2);
    StopCatSpeakAnim();  MoveCat(catGamePos, kCatScale, 1.5f);                          co_await Seconds(3);

    HideTimeLines();
    // Entering Tutorial moved the hook, and Prepare does not move it back.
    hock->SetAnchoredPosition(kHookAtRod);
    toturialEnd = true;
    BuriedPointEvent("fish_ingame_finish_guide", curGameType);
    // Joins the usual course behind the table check, which this level has already passed.
    SetGameState(GameState::Prepare);
}
// clang-format on

} // namespace Zelto::Card::Number
