/*
 * Leads from the title page through an optional download and a story to the list of level bubbles,
 * and from a bubble's panel into play. The start button, the finished download and the finished
 * story all end in ShowMap, which opens the list through ShowPage(false). That builds the bubbles
 * on its first call and starts FocusLevel anew each time there are levels, to scroll to the newest
 * open one and burst its lock. mLevels and alphabetLevels share one index, the level's number from
 * 0, so BuildBubbles must have filled both before a bubble is focused or tapped.
 */
#include "games/cardalphabet/tree/map/game_levels.h"

#include "engine/layout/layout.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/motion/ping_pong.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/kit/levels/level_bubble.h"
#include "games/kit/levels/level_info.h"
#include "games/kit/pause/reminder.h"
#include "games/kit/plots/plot_animation_controller.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Card::Alphabet {
namespace {

constexpr int kStory = 9;
constexpr float kBackgroundAtMap = -712, kBackgroundSeconds = 0.5f;
constexpr float kLabelX = 210, kReviewLabelX = 330; // to the side where there is room

void ReportLevel(std::string_view event, int index)
{
    EventTracker::SendEvent(event, {{"level", std::to_string(index)}});
}

} // namespace

COMPONENT(GameLevels);

void GameLevels::OnCreated()
{
    instance = this;
    SceneTransfer::OpenIfPresent();
    Music("Au_Card_Tree_MapBgMusic");

    preface = Get("Preface");
    titleImage = preface->Get("Image_title");
    startBtn = preface->Get("Entrance");
    mLoading = Get<ResourceDownloadPage>("Loading");
    mLoading->SetCompleteCallback({this, &GameLevels::OnPackReady});
    levelGroup = Get("LevelGroup");
    content = levelGroup->Get("AlphabetLevels/Viewport/Content");
    naviLeft = levelGroup->Get("NaviLeft");
    naviRight = levelGroup->Get("NaviRight");
    levelGroup->Get<Reminder>("AlphabetLevels")->onSpeaking.Add({this, [this] {
                                                                     LevelBubble::ComeBackToOpen(content);
                                                                 }});
    Hide(paopaoAni);

    ClickAction::Bind(Get<Button>("NaviBack"), {this, &GameLevels::OnNaviBack});
    startBtn->Get<Button>()->onClick.Add({this, &GameLevels::OnStartButton});
    naviRight->Get<Button>()->onClick.Add({this, &GameLevels::OnNaviRight});
    naviLeft->Get<Button>()->onClick.Add({this, [this] {
                                              MinorEffect("Au#_card_02");
                                              ShowPage(false);
                                          }});

    // The flag is used up here, so the next visit begins at the title page unless it is set anew.
    // GameAlphabet sets it when it finds no level to play.
    if (Data().GetBackToLevel()) {
        Data().SetBackToLevel(false);
        Hide(preface);
        ShowMap();
    } else {
        ShowTitle();
    }
    PlayerSaveDataManager::GetInstance().Flush(true);
}

void GameLevels::ShowTitle()
{
    Show(preface, leafParticle);
    Voice("Au_Card_IP3_1b");
    // The shrinking begun by OnStartButton may still run if the back button returns here within
    // its 0.2 seconds. Without the kill two tweens would pull at the same scale.
    for (const Ref<Object>& growing : {titleImage, startBtn}) {
        KillTweens(growing);
        BounceIn(growing, 0.4f, 1.1f);
    }
}

void GameLevels::OnStartButton()
{
    EventTracker::SendEvent("tree_title_enter");
    Hide(preface);
    MinorEffect("Au#_card_01");
    // Once this scene has built its bubbles, the pack is not asked for again. Otherwise the
    // loading page takes over, and OnPackReady goes on from there.
    if (!mLevelInited && !Data().IsResourceDownloaded())
        return mLoading->Open();

    TweenScale(titleImage, 0, 0.2f);
    // Both tweens last 0.2 seconds, so the completion of the second one stands for the two
    // together.
    TweenScale(startBtn, 0, 0.2f).OnComplete({this, [this] { Save().startPlotPlayed ? ShowMap() : PlayStory(); }});
}

void GameLevels::OnPackReady()
{
    Hide(leafParticle);
    Save().startPlotPlayed ? ShowMap() : PlayStory();
    // Find keeps a second pulse off a button that has one already.
    if (!Save().rightArrowClicked && !naviRight->Find<PingPongBtn>())
        naviRight->Add<PingPongBtn>();
}

void GameLevels::PlayStory()
{
    const Ref<PlotAnimations> story = PlotAnimationController::Load(kStory, object());
    story->playFinish.Add({this, &GameLevels::OnFinishPlotAnimation});
    story->Play(0, 0, false);
}

void GameLevels::OnFinishPlotAnimation()
{
    // Set here and not in RemoveStory, which OnNaviBack also calls for a story that was broken
    // off.
    Save().startPlotPlayed = true;
    RemoveStory();
    ShowMap();
}

void GameLevels::RemoveStory()
{
    // The 9 matches kStory, so the two must change together. Where no story is open nothing
    // happens, which lets OnNaviBack call this from the map as well.
    if (const Ref<Object> story = Find("PlotAnimation9(Clone)"))
        story->Destroy();
}

void GameLevels::ShowMap()
{
    Hide(leafParticle);
    TweenLocalY(bg, kBackgroundAtMap, kBackgroundSeconds);
    Show(levelGroup);
    ShowPage(false);
}

void GameLevels::ShowPage(bool isMore)
{
    levelGroup->Get("AlphabetLevels")->SetActive(!isMore);
    levelGroup->Get("More")->SetActive(isMore);
    naviLeft->SetActive(isMore);
    naviRight->SetActive(!isMore);
    // A focus routine still waiting from an earlier call would go on scrolling and bursting on a
    // page that is no longer shown, or beside its successor.
    mFocus.Stop();
    Hide(paopaoAni);
    if (isMore)
        return;
    // The exchange sets the flag on the first call, so coming back from the other page or from the
    // title finds the bubbles in place. An empty list is not fetched again either; the check below
    // then keeps FocusLevel from indexing into nothing.
    if (!std::exchange(mLevelInited, true))
        BuildBubbles();
    if (!mLevels.empty())
        mFocus = Start(FocusLevel());
}

void GameLevels::OnNaviRight()
{
    Save().rightArrowClicked = true;
    if (const Ref<PingPongBtn> pulse = naviRight->Find<PingPongBtn>())
        pulse->Remove();
    KillTweens(naviRight);
    // A pulse broken off midway can leave the button at another size. The scale is reset after the
    // tweens are killed, since a living tween could change it again.
    naviRight->SetScale(1);
    MinorEffect("Au#_card_02");
    ShowPage(true);
}

void GameLevels::OnNaviBack()
{
    EventTracker::SendEvent("tree_title_exit");
    // The button goes back one step at a time: from the title page to the home scene, from the
    // story, the download or the map to the title page.
    if (preface->IsActive())
        return GameSceneManager::LoadHome();

    TweenLocalY(bg, 0, kBackgroundSeconds);
    mFocus.Stop();
    Hide(mLoading, levelGroup, paopaoAni);
    RemoveStory();
    // OnBubble has moved the panel to this object, so hiding levelGroup does not take it along and
    // it has to be closed by itself.
    if (const Ref<Object> card = Find("Level_info_Dialog(Clone)"))
        card->Get<GameNumberSpace::LevelInfo>()->Close();
    ShowTitle();
}

/// The list grows upwards, so the first level is its last child.
void GameLevels::BuildBubbles()
{
    mLevels = Data().GetLevels(WORD);
    const int newest = NewestOpenLevel();
    int unit = 0, unitStart = 0;
    for (int index = 0; index < std::ssize(mLevels); ++index) {
        const Level& level = mLevels[index];
        // A unit begins after each review. With reviews at 4 and 9, unit 1 covers the levels 0 to
        // 4 and unit 2 those from 5 to 9.
        if (index == 0 || mLevels[index - 1].IsReview())
            ++unit, unitStart = index;
        // The side is counted from the start of the unit, so each unit begins on the right: with
        // unitStart 5, level 5 is right, 6 left and 7 right.
        const bool isRight = (index - unitStart) % 2 == 0;

        // The start of a unit is tested before the review, because the title below is looked up in
        // the start bubbles. A unit of a single review level therefore gets a start bubble.
        Ref<Template> look = isRight ? levelBubbleRObj : levelBubbleLObj;
        if (index == unitStart)
            look = unit % 2 == 1 ? startlevelBubbleR1Obj : startlevelBubbleR2Obj;
        else if (level.IsReview())
            look = isRight ? levelBubbleEndRObj : levelBubbleEndLObj;
        const Ref<Object> group = look->Copy(content);
        group->name = "levelGroup";
        group->MakeFirst();
        if (index == unitStart)
            group->Get<Text>("Title/Text")->text = fmt::format("Unit{}", unit);

        const Ref<Object> bubble = group->Get("LevelBubble");
        bubble->name = std::to_string(index);
        bubble->Get<Text>("Text_number")->text = std::to_string(index + 1);
        bubble->Get<Text>("Image_unlock/InfoText")->text = level.Label();
        // The newest open level is built closed although it is unlocked. PlayPaopaoAni opens it,
        // with the burst or, if that has been played, at once.
        LevelBubble::SetOpen(bubble, Data().IsLevelUnlocked(index) && index != newest);
        bubble->Get<Button>()->onClick.Add({this, [this, index] { OnBubble(index); }});
        alphabetLevels.push_back({bubble, isRight});
    }
    if (!mLevels.empty())
        Show(content->Child(0)->Get("Top"));
}

int GameLevels::NewestOpenLevel() const
{
    // Searches down from the end: of 5 levels with 0 to 2 unlocked it passes 4 and 3 and returns
    // 2. Level 0 is returned without being asked for its lock, and an empty list gives -1, which
    // must not be used as an index.
    int index = int(mLevels.size()) - 1;
    while (index > 0 && !Data().IsLevelUnlocked(index))
        --index;
    return index;
}

Routine GameLevels::FocusLevel()
{
    co_await EndOfFrame();
    const int index = NewestOpenLevel();
    // The layout is brought up to date before SnapTo, which depends on where the new bubbles have
    // come to lie.
    LayOutNow(*content);
    LevelBubble::SnapTo(content, alphabetLevels[index].object);
    co_await PlayPaopaoAni(index);
}

/// A bubble's lock bursts once in the life of a save.
Routine GameLevels::PlayPaopaoAni(int index)
{
    const Bubble bubble = alphabetLevels[index];
    if (Save().LevelAt(index).unlockAnimationPlayed)
        co_return LevelBubble::SetOpen(bubble.object, true);
    co_await Seconds(1);
    const float labelX = mLevels[index].IsReview() ? kReviewLabelX : kLabelX;
    // The label goes to the side away from the bubble's own: a review on the right gets -330, an
    // ordinary level on the left 210.
    const LevelBubble::Unlock unlock{.paopaoAni = paopaoAni,
                                     .labelX = bubble.isRight ? -labelX : labelX,
                                     .effect = "Au#_card_32_1",
                                     .holdSeconds = 1.7f};
    co_await LevelBubble::Pop(bubble.object, unlock);
    // Noted only after the burst has ended. If mFocus is stopped before that, the lock bursts
    // again next time.
    Save().LevelAt(index).unlockAnimationPlayed = true;
}

void GameLevels::OnBubble(int index)
{
    // Reported before the lock is checked, so taps on locked levels are counted too.
    ReportLevel("tree_alpabet_level_click", index);
    if (!Data().IsLevelUnlocked(index))
        return;
    MinorEffect("Au#_card_03");

    const Ref<Object> bubble = alphabetLevels[index].object;
    const Ref<Object> popUp = Template::Load("App/Prefabs/Game/Alphabet/Level_info_Dialog")->Copy(bubble);
    const auto info = popUp->Get<GameNumberSpace::LevelInfo>();
    info->onPlay = {this, [index] {
                        ReportLevel("tree_alphabet_level_enter", index);
                        instance->StartGame(WORD, index);
                    }};
    // A bubble at the screen's edge would take the panel's button out of reach.
    const float y = std::clamp(bubble->WorldPosition().y, -2.5f, 2.5f);
    info->SetAlphabetInfo(index + 1, mLevels[index].Label(), Data().GetLevelStarCount(index),
                          Data().GetLevelRecordScore(index), bubble, y, mLevels[index].IsReview());
    popUp->SetParent(object());
}

void GameLevels::StartGame(int type, int index)
{
    GamePlayTimeManager::VerifyGameTime(object(), Unowned([type, index] {
                                            // The level is set before the scene is loaded, because
                                            // GameAlphabet::Init reads it from Data(). The
                                            // callback holds two plain numbers and needs nothing
                                            // of this object.
                                            Data().SetCurrentGame(type, index);
                                            GameSceneManager::LoadSceneAsync(GameDataManager::kPlayScene);
                                        }));
}

} // namespace Zelto::Card::Alphabet
