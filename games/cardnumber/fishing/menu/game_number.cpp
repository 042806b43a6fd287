/*
 * Steps a fishing game through its states: SetGameState does the work of entering a state, and the
 * routines started along the way wait out talk and movement before they set the next one. A level
 * goes from Plot through Tips, then Tutorial where one is needed, to Prepare, Playing and Result.
 * Meanwhile OnFrame ends the level once enough gold fish are caught, and has the cat ask again
 * when the table changes or the child takes long. Going back sets the state first and then calls
 * LoadSucceed, which kills routines and tweens, so the next screen's animations must start after
 * it.
 */
#include "games/cardnumber/fishing/menu/game_number.h"

#include "engine/base/random.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/log/log.h"
#include "foundation/motion/ping_pong.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/utils/string_helper.h"
#include "games/cardnumber/fishing/data/game_save.h"
#include "games/cardnumber/fishing/menu/game_exit_panel.h"
#include "games/cardnumber/fishing/menu/number_result.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/cardnumber/fishing/play/fish.h"
#include "games/cardnumber/fishing/play/number_score.h"
#include "games/kit/story/clip_row.h"
#include "shell/kit/fit/fits_screen.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Card::Number {
namespace {

constexpr float kLoadingSeconds = 2;
constexpr std::array kInvitations = {"Au_Card_IP1_6", "Au_Card_IP1_6_2", "Au_Card_IP1_6_3", "Au_Card_IP1_6_4"};
// From the first fish on the hook to the next cast.
constexpr float kPlainCatchSeconds = 3, kGoldCatchSeconds = 5, kFirstGoldCatchSeconds = 9;

const char* AnyInvitation()
{
    // The upper bound must be exclusive for this to stay in range: with four clips the index may
    // be 0 to 3.
    return kInvitations[RandomInt(0, kInvitations.size())];
}

} // namespace

COMPONENT(GameNumber);

void GameNumber::OnCreated()
{
    Show(titlePanel, menu);
    Hide(startPanel, levelPanel, game, paopaoAni, gameBg, soapBubbleEmitter);
}

void GameNumber::OnStarted()
{
    SetGameState(GameState::Loading);
    Music("Au_Card_Fish_MapBgMusic");
    SceneTransfer::OpenIfPresent();
}

void GameNumber::OnFrame()
{
    // This holds again in later frames too, but EndLevel returns at once when isGameOver is set,
    // so the result is shown and reported once.
    if (NumberScore::instance->allGoldfishNumber >= kGoldFishToWin && NumberScore::instance->restAniFishNumber == 0)
        EndLevel("fish_ingame_fail");
    // Kept in a local, because AskAgain may rewrite hasAskedToClear, on which the answer depends.
    // The outdated requests are retracted first, since AskAgain gives up while a voice is playing.
    // If it does give up, the flag stays as it was and the next frame tries again.
    const bool isTableNews = IsTableNews();
    if (isTableNews)
        for (const char* request : {kClearTableVoice, kTooManyVoice})
            Retract(request);
    if (isTableNews)
        AskAgain();
    else if (mPatience.IsOver(IsAsking()))
        Start(CardService::AfterLook({this, &GameNumber::AskAgain}));
}

/// What was in the way has gone, or the tutorial's cards lie there with others. Who has just obeyed waits for no
/// reminder.
bool GameNumber::IsTableNews() const
{
    // The request for an empty table has its own end in CloseEmptyTips, so changes on the table
    // are no news here.
    if (!IsAsking() || IsAskingForEmptyTable())
        return false;
    const Ref<CardServiceNumber> cards = CardServiceNumber::instance;
    // After a request to clear, the news is that the cards in the way are gone. In the tutorial it
    // is also news when such cards turn up unasked; while playing, that case is left to the
    // patience timer.
    if (cards->hasAskedToClear)
        return !cards->AreCardsInTheWay();
    // Before that, the step's first request is still to come.
    return gameState == GameState::Tutorial && cards->HasTutorialTipVoice() && cards->AreCardsInTheWay();
}

bool GameNumber::IsAsking() const
{
    if (gameState == GameState::Playing) // Also while a wrong answer is shown.
        return !NumberScore::instance->isPlayingAni;
    return IsAskingForEmptyTable() ||
           (gameState == GameState::Tutorial && CardServiceNumber::instance->IsWaitingForCards());
}

void GameNumber::AskAgain()
{
    // Checked again here, because the call may arrive through AfterLook, when the state can have
    // moved on since it was ordered.
    if (!IsAsking() || AudioManager::GetInstance()->IsDubAudioPlaying())
        return;
    if (gameState == GameState::Tutorial)
        return PlayTutorialTipVoice();
    PlayCatSpeakAnim();
    // With an answer on the table the cat must not ask for it to be cleared. The condition below
    // then skips MustClearTable altogether, so hasAskedToClear keeps its value as well.
    const bool isAnswered = CardServiceNumber::instance->HasAnswer(); // It is only about to be reckoned.
    Voice(IsAskingForEmptyTable() || (!isAnswered && MustClearTable()) ? kClearTableVoice : AnyInvitation(),
          {this, &GameNumber::StopCatSpeakAnim});
}

bool GameNumber::Perform(std::string_view operation)
{
    if (operation == "StartLevel")
        StartLevel();
    else if (operation == "BackOnClick")
        BackOnClick();
    else if (operation == "OnTitleBgClick")
        OnTitleBgClick();
    else if (operation == "OnGameBgClick")
        OnGameBgClick();
    else if (operation == "OnPrepageClick")
        OnPrepageClick();
    else if (operation == "OnNextPageClick")
        OnNextPageClick();
    else if (operation == "Load")
        Load();
    else
        return false;
    return true;
}

void GameNumber::SetGameState(GameState state)
{
    // Entering the current state again does nothing, which is why a new try at loading calls Load
    // directly and not SetGameState(Loading). The first call gets through because gameState starts
    // as End. The new state is stored before the switch, so whatever runs below already sees it.
    if (std::exchange(gameState, state) == state)
        return;

    switch (state) {
    case GameState::Loading: Load(); break;
    case GameState::Title:
        StopPlay();
        Voice("Au_Card_IP3_1a");
        hock->SetAnchoredPosition(kHookAtRod);
        break;
    case GameState::Menu:
        StopPlay();
        Show(titleBg, catObj, yugangObj);
        Hide(gameBg, soapBubbleEmitter);
        // ShowBottomPanel lets it grow back once the next level needs it.
        bottomPanel->SetScale(0);
        Plays(catSkeletonGraphic, "daiji_yufu", Looping);
        catSkeletonGraphic->Clear(1, 1);
        break;
    case GameState::Plot:
        Hide(titleBg);
        Show(gameBg);
        Music("Au_Card_Fish_GameBgMusic");
        Plays(catSkeletonGraphic, "daiji_yufu", Looping);
        Start(PlayPlot());
        // Arms CloseEmptyTips for this level; it takes the flag back on its first call and ignores
        // later ones.
        bShowCleanTips = true;
        RemoveLeftOverFish();
        hock->SetAnchoredPosition(kHookAtRod); // The child may have left in the middle of a tutorial.
        break;
    case GameState::Prepare:
        NumberScore::instance->ClearAllData();
        PlaceCatAndTank();
        isFirstGoldFish = true;
        isGoldFishVoicePlaying = false;
        Start(PrepareField());
        break;
    case GameState::Tips:
        timeLine1Text->text = IsAddition() ? "5" : "8";
        timeLine2Text->text = IsAddition() ? "3" : "4";
        timeLine3Text->text = IsAddition() ? "2" : "4";
        Music("Au_Card_Fish_GameBgMusic");
        // The handle is kept so that CloseEmptyTips can stop the explanation at whatever point it
        // has reached.
        mTableCheck = Start(TutorialEmpty());
        break;
    // Little to do here: PlayTutorial sets this state itself and goes on running the steps.
    case GameState::Tutorial: hock->SetAnchoredPosition(kHookInTutorial); break;
    case GameState::Playing: CardServiceNumber::instance->OpenCardService(); break;
    case GameState::Result:
        // Set before anything else, so that a further EndLevel is refused. The routines are
        // stopped before the cards are cleared, or a pending CastAgain would go on casting behind
        // the result.
        isGameOver = true;
        NumberScore::instance->EndScoreRoutine();
        StopRoutines();
        NumberScore::instance->ClearCardUI();
        CardServiceNumber::instance->Rest();
        NumberResult::instance->ShowResult();
        break;
    case GameState::End: break;
    }
}

void GameNumber::StopRoutines()
{
    StopTasks();
    CardServiceNumber::instance->StopTasks();
    // The stopped unlocking can no longer reset this itself, and BackOnClick ignores the child
    // while it is set.
    isInUnlock = false;
}

/// The level may have been left at any moment.
void GameNumber::StopPlay()
{
    NumberScore::instance->EndScoreRoutine();
    CardServiceNumber::instance->StopTasks();
    CardServiceNumber::instance->SetTutorialTipVoiceOff();
    GamePlayTimeManager::SetGameEnded();
    GameExitPanel::instance->Hide();
    CardServiceNumber::instance->Rest();
    NumberScore::instance->ClearAllData();
    // A leftover isGameOver would make EndLevel refuse to end the next level.
    isQuickEnd = isGameOver = false;
}

void GameNumber::EndLevel(std::string_view event)
{
    if (isGameOver)
        return;
    SetGameState(GameState::Result);
    ReportLevel(event);
}

void GameNumber::BuriedPointEvent(std::string_view key, int type, int level)
{
    EventValues values;
    // The first level is 0 and is sent as "level" 0; only negative values are dropped. An event
    // such as "fish_title_exit", given no numbers, goes out with no values at all, and an empty
    // key sends nothing.
    if (type >= 0)
        values.emplace_back("gametype", std::to_string(type));
    if (level >= 0)
        values.emplace_back("level", std::to_string(level));
    if (!key.empty())
        EventTracker::SendEvent(key, std::move(values));
}

void GameNumber::Load()
{
    const Ref<Text> text = loadingPanel->Get<Text>("Text");
    const Ref<Object> tryAgain = loadingPanel->Get("Button_try_again");
    try {
        // Load can run more than once, through Perform, so the pulse is added only if the arrow
        // has none yet.
        if (NumberSave::IsFirstClickRightArrow() && !rightArrow->Find<PingPongBtn>())
            rightArrow->Add<PingPongBtn>();
        Show(loadingPanel);
        Hide(tryAgain);
        text->text = "正在开启数字星球之门";
        // A Failure thrown here skips the timer below, so InitDataFinish never runs for that try,
        // and the catch offers the button instead.
        NumberScore::instance->ScoreInit();
        After(kLoadingSeconds, {this, &GameNumber::InitDataFinish});
    } catch (const Failure& failure) {
        Log::E("The fishing levels could not be loaded: {}", failure.what());
        text->text = "哎呀！加载失败了...";
        Show(tryAgain);
        BuriedPointEvent("fish_download_fail");
    }
}

void GameNumber::InitDataFinish()
{
    BuriedPointEvent("fish_download_success");
    Voice("Au_Card_IP3_1a");
    // Must come before StartTitleAnimation: it shrinks the start button to zero and kills all
    // tweens, including one that had just begun to bring the button in. The state stays Loading,
    // which BackOnClick treats like Title.
    LoadSucceed();
    LoadAllLevelBubbles();
    NumberScore::instance->InitCreatePosY();
    StartTitleAnimation();
}

/// Back to the title screen, from anywhere.
void GameNumber::LoadSucceed()
{
    audioNumber = 0;
    NumberScore::instance->GetAllQuestion();
    NumberScore::instance->ClearAllData();
    titleImage->SetScale(0);
    startBtn->SetScale(0);
    NumberResult::instance->ClearResultPanel();
    Show(startPanel, titlePanel, menu);
    Hide(loadingPanel, levelPanel, game, tipsUI, resultUI, clearImage, tutorialImage, paopaoAni);
    HideTimeLines();
    NumberScore::instance->isPlayingAni = false;
    tutorialStep = 0;
    pd->Stop();
    // Routines go before tweens, and the repairs below come after both, so that nothing moves the
    // objects again once they are put right.
    StopRoutines();
    KillAllTweens();

    // What a killed tween has left half way.
    if (plotAnim)
        plotAnim->Destroy();
    if (currentSubPage != LevelPageType::none)
        Page(currentSubPage)->SetLocalPosition({});
    if (const Ref<PingPongBtn> pulse = rightArrow->Find<PingPongBtn>())
        pulse->isPlay = false;
    menuBackBtn->ShowImmediately();
    menuBackBtn->Appear();
}

void GameNumber::StartTitleAnimation()
{
    Show(soapBubbleEmitter);
    BounceIn(startBtn, 0.3f);
}

void GameNumber::BackOnClick()
{
    // Until the result is saved, going back is ignored, as it is during loading and unlocking. The
    // return comes before the click sound, so a refused press stays silent.
    const bool wouldLoseStars = gameState == GameState::Result && !NumberResult::instance->IsSaved();
    if (loadingPanel->IsActive() || isInUnlock || wouldLoseStars)
        return;
    AudioManager::PlayButtonClickEffect();

    if (gameState == GameState::Loading || gameState == GameState::Title) {
        GameSceneManager::LoadHome();
        BuriedPointEvent("fish_title_exit");
    } else if (gameState == GameState::Menu) {
        SetGameState(GameState::Title);
        LoadSucceed();
        StartTitleAnimation();
    } else {
        StopVoice();
        // Entering Menu stops the play, LoadSucceed then resets everything to the title screen,
        // and StartLevel leads on to the levels. StartLevel has to be last, because LoadSucceed
        // hides the level panel.
        SetGameState(GameState::Menu);
        LoadSucceed();
        StartLevel();
    }
}

void GameNumber::PlayGame()
{
    ReportLevel("fish_level_enter");
    // Whatever enters the level sits in the callback, so the menu stays up until the time check
    // calls it. The event above therefore counts attempts, the one inside counts levels really
    // entered.
    GamePlayTimeManager::VerifyGameTime(menu, {this, [this] {
                                                   Hide(menu);
                                                   Show(game);
                                                   SetGameState(GameState::Plot);
                                                   GamePlayTimeManager::SetGameStarted();
                                                   ReportLevel("fish_ingame_enter_sucess");
                                               }});
}

void GameNumber::RemoveLeftOverFish()
{
    // Hidden fish are included, or they would survive into the next level.
    for (const Ref<Fish>& fish : fishParent->AllInTree<Fish>(Hidden::Include))
        fish->object().Destroy();
    fishParent->Get<Image>("Mask")->SetAlpha(0);
    GameExitPanel::instance->RemoveHockEffects();
}

void GameNumber::PlaceCatAndTank()
{
    catObj->SetParent(catGamePos);
    catObj->SetLocalPosition({});
    catObj->SetScale(kCatScale);
    lifebuoy->SetScale(0);
    yugangObj->SetParent(yuGangGamePos);
    yugangObj->SetLocalPosition({});
}

void GameNumber::MoveCat(const Ref<Object>& anchor, float scale, float seconds)
{
    catObj->SetParent(anchor);
    TweenLocalPosition(catObj, {}, seconds);
    // Only the close-up is fitted to the screen. If ScaleOnScreen gave 0.8, a cat scale of 2.7
    // would become 2.16 and the lifebuoy 0.8; at the other places the cat keeps its full scale and
    // the lifebuoy shrinks away.
    const float share = anchor == plotPos ? ScaleOnScreen(1, true) : 1;
    TweenScale(catObj, scale * share, seconds);
    // The lifebuoy is not reparented as the cat is, so it heads for the anchor's local position
    // and not for zero.
    TweenLocalPosition(lifebuoy, anchor->LocalPosition(), seconds);
    TweenScale(lifebuoy, anchor == plotPos ? share : 0, seconds);
}

void GameNumber::ShowBottomPanel()
{
    // One picture serves both games, since a plus sign turned by 45 degrees reads as a times sign.
    bottomPanel->Get("RuleSign")->SetAngles({0, 0, IsAddition() ? 0.f : 45.f});
    bottomPanel->SetAnchoredPosition({0, -330});
    TweenAnchoredPosition(bottomPanel, {0, 317.5f}, 0.2f);
    BounceIn(bottomPanel, 0.2f);
}

// clang-format off
Routine GameNumber::PlayPlot()
{
    const Ref<Object> stage = game->Get("Game/GameScene/Animation");
    PlaceCatAndTank();  stage->SetLocalPosition({1500, 0, 0});
    gameBackBtn->Appear();  gameBackBtn->Show();  Effect("Au#_card_05");
    TweenLocalX(stage, 0, 3);
    // The bobbing takes 1 + 0.5 + 1 + 1 = 3.5 seconds, as long as the wait, so it has ended before
    // the cat moves, half a second after the slide.
    Sequence().Append(TweenLocalY(stage, 0, 1)).Append(TweenLocalY(stage, -40, 0.5f))
              .Append(TweenLocalY(stage, 40, 1)).Append(TweenLocalY(stage, 0, 1));      co_await Seconds(3.5);
    MoveCat(plotPos, kCatCloseUpScale, 0.8f);                                           co_await Seconds(0.8);
                                                                                        co_await Seconds(1.4);
    PlayCatSpeakAnim();
    Voice(IsAddition() ? "Au_Card_IP1_10a" : "Au_Card_IP1_10b");                        co_await Seconds(3.5);
    StopCatSpeakAnim();
    // CloseEmptyTips asks the same question after the table check, so the cat already stands where
    // the tutorial or the game wants it. The second that follows covers either move.
    if (NeedsTutorial()) { MoveCat(tutorialPos, kCatScale, 0.6f); }
    else                 { MoveCat(catGamePos, kCatScale, 0.8f); }
                                                                                        co_await Seconds(1);
    SetGameState(GameState::Tips);
}

Routine GameNumber::PrepareField()
{
                                                                                        co_await Seconds(1.5);
    ShowBottomPanel();                                                                  co_await Seconds(1.2);
    NumberScore::instance->CreateBubble(NumberScore::kDrawn, 3, true);
    NumberScore::instance->CreateBubble(NumberScore::kDrawn, 3, true);                  co_await Cast();
    // Cards that already form an answer need no invitation, and the game opens 3.8 seconds sooner.
    if (!CardServiceNumber::instance->HasAnswer()) {
        PlayCatSpeakAnim();  Voice(AnyInvitation());                                    co_await Seconds(3.8);
        StopCatSpeakAnim();
    }
    SetGameState(GameState::Playing);
}

Routine GameNumber::Cast()
{
    // Both callers await this and then ask HasAnswer, so the look at the table at the end of the
    // throw has to stay in here.
    Plays(catSkeletonGraphic, "daiji_yufudianyu5");  MinorEffect("Au#_card_08");        co_await CardService::LookAgain(1.3f);
    MinorEffect("Au#_card_09");  Plays(catSkeletonGraphic, "daiji_yufudianyu6", Looping);
}
// clang-format on

void GameNumber::PlayRight()
{
    Plays(catSkeletonGraphic, "daiji_yufudianyu4");
    MinorEffect("Au#_card_11");
    if (!hasGoldFish) { // A gold fish brings its own voice.
        Voice("Au_Card_IP1_7" + StringHelper::GetIncreaseLetter('a', audioNumber));
        // The letter runs through the clips and starts over: with four of them it goes a, b, c, d,
        // a.
        audioNumber = (audioNumber + 1) % ClipsFrom(PathOf("Au_Card_IP1_7a"));
    }
    // The gold fish flags are read now and not after the wait, so both must be set before this is
    // called.
    Start(CastAgain(!hasGoldFish ? kPlainCatchSeconds : isFirstGoldFish ? kFirstGoldCatchSeconds : kGoldCatchSeconds));
}

Routine GameNumber::CastAgain(float waitSeconds)
{
    co_await Seconds(waitSeconds);
    co_await Cast();
    // Cleared only after the catch and the cast, since OnNewFishCreated reads it while fish are
    // still appearing.
    hasGoldFish = false;
    CardServiceNumber::instance->ClearCardsPre();
    if (!CardServiceNumber::instance->HasAnswer())
        Voice(AnyInvitation());
    CardServiceNumber::instance->ReadAgain();
    // Comes last, because it makes IsAsking true again and so lets the reminders start.
    NumberScore::instance->isPlayingAni = false;
}

void GameNumber::MoveAllFishes(bool OnlyGoldFish)
{
    for (const Ref<Fish>& fish : fishParent->AllInTree<Fish>())
        if (!OnlyGoldFish || fish->isGoldFish)
            fish->bMove = true;
}

void GameNumber::OnNewFishCreated()
{
    // Fish appear one by one and wait for the last: with a count of 3, the first two calls do
    // nothing. If a gold fish is among them, only gold fish set off here.
    if (std::ssize(fishParent->AllInTree<Fish>()) == currentStrikeCount)
        MoveAllFishes(hasGoldFish);
}

} // namespace Zelto::Card::Number
