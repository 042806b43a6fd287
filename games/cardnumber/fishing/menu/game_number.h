#pragma once

#include "engine/animation/state_player.h"
#include "games/cardnumber/fishing/data/fishing_words.h"
#include "games/kit/pause/patience.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto::Card::Number {

/// Runs the scene "GameNumber" from its title to a level's result, and is the cat. Its three files hold the states,
/// the level menu, and the guided moments.
class GameNumber final : public FishingPart<GameNumber>
{
public:
    enum class GameState
    {
        Loading, ///< Lasts through the first title screen.
        Title,
        Menu,
        Plot, ///< The cat sails in.
        Prepare,
        Tips, ///< The table must be cleared.
        Tutorial,
        Playing,
        Result,
        End
    };
    enum class LevelPageType
    {
        none,
        jia_fa,
        cheng_fa
    };

    Ref<Object> menu, game, loadingPanel, startPanel, titlePanel, levelPanel, tipsUI, resultUI;
    Ref<Object> titleImage, startBtn, soapBubbleEmitter, titleBg, gameBg;
    Ref<GameNaviBackButton> menuBackBtn, gameBackBtn;

    Ref<Object> catObj, yugangObj, catGamePos, yuGangGamePos, plotPos, tutorialPos, lifebuoy, hock, bottomPanel,
        fishParent;
    Ref<Puppet> catSkeletonGraphic;

    Ref<Object> clearImage, tutorialImage, howToPanelImage, clearPanelImage;
    Ref<Object> timeLine1, timeLine2; ///< Cards that a hand sweeps away, and far too many cards.
    Ref<Object> tutorialTimeLine1, tutorialTimeLine2, tutorialTimeLine3;
    Ref<Text> tipsText, recTipText, timeLine1Text, timeLine2Text, timeLine3Text;
    Ref<Puppet> recap; ///< Goes with the closing talk.
    Ref<StatePlayer> pd;
    std::vector<StatesText> tipsTimeLine, tutorialTimeLine;

    Ref<Object> levelMap1, levelMap2, plusContent, multiplicationContent, leftArrow, rightArrow, paopaoAni;
    Ref<Image> levelName;
    std::vector<SpritePtr> nameSprites;
    Ref<Template> levelBubbleRObj, levelBubbleLObj, levelSingleBubbleRObj, levelSingleBubbleLObj;
    Ref<Template> levelInfoPanelL, levelInfoPanelR;

    FIELDS(menu, game, loadingPanel, startPanel, titlePanel, levelPanel, tipsUI, resultUI, titleImage, startBtn,
           soapBubbleEmitter, titleBg, gameBg, menuBackBtn, gameBackBtn, catObj, yugangObj, catGamePos, yuGangGamePos,
           plotPos, tutorialPos, lifebuoy, hock, bottomPanel, fishParent, catSkeletonGraphic, clearImage, tutorialImage,
           howToPanelImage, clearPanelImage, timeLine1, timeLine2, tutorialTimeLine1, tutorialTimeLine2,
           tutorialTimeLine3, tipsText, recTipText, timeLine1Text, timeLine2Text, timeLine3Text, recap, pd,
           tipsTimeLine, tutorialTimeLine, levelMap1, levelMap2, plusContent, multiplicationContent, leftArrow,
           rightArrow, paopaoAni, levelName, nameSprites, levelBubbleRObj, levelBubbleLObj, levelSingleBubbleRObj,
           levelSingleBubbleLObj, levelInfoPanelL, levelInfoPanelR)

    GameState gameState = GameState::End;
    int curGameType = GAME_TYPE_PLUS;
    int curLevel = 1;     ///< From 0.
    int tutorialStep = 0; ///< 1 to 3, and 4 during the closing talk.
    bool isGameOver = false;
    bool bShowCleanTips = true; ///< The table check has not been passed.
    bool isQuickEnd = false;    ///< The tutorial's step has been solved.
    bool isTooMuch = false;     ///< The tip about too many cards is up.

    // The catch under way.
    int currentStrikeCount = 0;
    bool hasGoldFish = false, isFirstGoldFish = true, isGoldFishVoicePlaying = false;

    /// Says once more what the child is to do, if it is to do something.
    void AskAgain();
    void SetGameState(GameState state);
    void PlayGame();
    void BackOnClick();
    /// Leads to the result and reports this event, unless the level is over already.
    void EndLevel(std::string_view event);
    /// A type or level below 0 is left out.
    static void BuriedPointEvent(std::string_view key, int type = -1, int level = -1);
    void ReportLevel(std::string_view key) const { BuriedPointEvent(key, curGameType, curLevel); }

    /// The cat pulls, praises, and casts again; then the next answer can be given.
    void PlayRight();
    void PlayCatSpeakAnim() { catSkeletonGraphic->Loop("shuohua_yufu", 1); }
    void StopCatSpeakAnim() { catSkeletonGraphic->Clear(1); }
    void MoveAllFishes(bool OnlyGoldFish);
    void OnNewFishCreated();

    void SetTipsUI(bool active, bool doAmin);
    void CardTooMuch();
    void CloseEmptyTips();
    void SetTutorialTipsText();
    /// Says which cards this step wants, or that those which lie there must go first.
    void PlayTutorialTipVoice();
    /// Its cards have been laid.
    void TutorialStepFinish();

    void StartLevel();
    void OnPrepageClick() { PrePage(true, false, false); }
    void OnNextPageClick() { NextPage(true, false); }
    void OnTitleBgClick() { menuBackBtn->Appear(); }
    void OnGameBgClick() { gameBackBtn->Appear(); }

private:
    static constexpr Vec2 kHookAtRod{-360, -1124}, kHookInTutorial{0, -1334};
    static constexpr float kCatScale = 1.2f, kCatCloseUpScale = 2.7f;
    static constexpr char kClearTableVoice[] = "Au_Card_IP3_Tutorial_16_RecognizeArea_2",
                          kTooManyVoice[] = "Au_Card_IP3_4c";

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    /// What the scene's buttons send.
    bool Perform(std::string_view operation) override;

    void Load();
    void InitDataFinish();
    void LoadSucceed();
    void StartTitleAnimation();
    void StopRoutines();
    void StopPlay();
    void RemoveLeftOverFish();
    Routine PlayPlot();
    Routine PrepareField();
    Routine CastAgain(float waitSeconds);
    Routine Cast();
    void ShowBottomPanel();
    /// The child is to lay cards, or to take them away.
    bool IsAsking() const;
    bool IsTableNews() const;
    /// To be asked before each request for cards, which it decides.
    static bool MustClearTable();
    bool IsAskingForEmptyTable() const { return gameState == GameState::Tips && timeLine1->IsActive(); }
    void PlaceCatAndTank();
    void MoveCat(const Ref<Object>& anchor, float scale, float seconds);
    bool IsAddition() const { return curGameType == GAME_TYPE_PLUS; }

    void LoadAllLevelBubbles();
    std::vector<Ref<Object>> LoadLevelBubbles(int type, const Ref<Object>& content);
    void PrePage(bool isBtn, bool isMoveLeft, bool IsWithAnimation);
    void NextPage(bool isBtn, bool IsWithAnimation);
    void TurnTo(int type, bool isBtn);
    void SwitchPage(LevelPageType newLevelPage, bool isMoveLeft, Action callback = {});
    Ref<Object> Page(LevelPageType page) const;
    void ShowOnlyPage(LevelPageType page);
    void ShowGameLevel(int type, bool IsWithAnimation);
    Routine UpdateLevelUI(int type, bool isWithAnimation);
    Routine UnlockSubLevel(int type, int num, float duration);
    Routine FirstUnlock();
    void SelectLevel(const Ref<Object>& bubble);

    void StartStory();
    void OnIPAnimationFinish();
    bool NeedsTutorial() const;
    Routine TutorialEmpty();
    void OpenTablePanel(bool showsHowTo);
    void ShowHowToClear();
    Ref<Object> StepPicture() const;
    Tween PopInTip(const Ref<Object>& panel);
    void HideTimeLines();
    Routine PlayTutorial();
    Routine TutorialNext();
    Routine PlayTutorialAnimation();
    Routine TalkOfStep(int step);
    void CreateTutorialBubble();
    Routine EndTutorialVoice();
    void ShowRecap(Name animation);
    /// The tutorial's clip of this number, for the game type.
    std::string Clip(int number) const;

    bool isInUnlock = false;
    bool toturialEnd = false; ///< A tutorial has just ended, so the next table check explains nothing.
    int audioNumber = 0;      ///< Of the next praise.
    LevelPageType currentSubPage = LevelPageType::none;
    std::vector<Ref<Object>> jf_Sublevel, cf_Sublevel;
    Ref<Object> plotAnim;
    TaskHandle mRefresh, mTableCheck, mExplanation;
    Patience mPatience;
    Tween mTipPop;
};

/// Blinks three times whenever it is shown.
class HowToUI final : public Component
{
public:
    Ref<Image> howToImage;
    FIELDS(howToImage)

private:
    void OnShown() override;

    Tween mBlink;
};

} // namespace Zelto::Card::Number
