// The level menu: two pages, each a tall map of bubbles.

#include "engine/device/screen.h"
#include "engine/layout/layout.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "foundation/motion/ping_pong.h"
#include "games/cardnumber/fishing/data/game_save.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/number_score.h"
#include "games/kit/levels/level_bubble.h"
#include "games/kit/levels/level_info.h"
#include "games/kit/pause/reminder.h"

namespace Zelto::Card::Number {
namespace {

// A page travels the screen's width plus this margin, so on a screen 2000 wide it starts or ends
// 2450 from the centre.
constexpr float kPageSeconds = 0.5f, kPageMargin = 450;
constexpr float kBurstLift = 250, kLabelX = 350;
/// After the story the map is shown from its top, and sinks to the first level.
constexpr float kMapTopY = -7000, kSinkSeconds = 5;

/// From 1. A record may know more levels than this version of the files has.
int NewestLevel(int type)
{
    // With 12 levels in the record and 10 in the table the answer is 10, so the result can index
    // the bubbles as newest - 1. This needs a table with at least one level.
    return std::min(type == GAME_TYPE_PLUS ? NumberSave::GetPlusMaxLevel() : NumberSave::GetMultiplicationMaxLevel(),
                    int(NumberScore::instance->LevelsOf(type).size()));
}

} // namespace

void GameNumber::LoadAllLevelBubbles()
{
    jf_Sublevel = LoadLevelBubbles(GAME_TYPE_PLUS, plusContent);
    cf_Sublevel = LoadLevelBubbles(GAME_TYPE_MULTIPLICATION, multiplicationContent);
    // The page is looked up when the reminder speaks, not when the handler is added, so one
    // handler serves both maps.
    levelPanel->Get<Reminder>()->onSpeaking.Add(
        {this, [this] { LevelBubble::ComeBackToOpen(IsAddition() ? plusContent : multiplicationContent); }});
}

std::vector<Ref<Object>> GameNumber::LoadLevelBubbles(int type, const Ref<Object>& content)
{
    const int count = int(NumberScore::instance->LevelsOf(type).size());
    std::vector<Ref<Object>> bubbles(count);
    // The last level is copied first, so the bubbles are created in reverse level order, while the
    // vector stays indexed by level: bubbles[0] is level 1.
    for (int i = count - 1; i >= 0; --i) {
        const bool isRight = i % 2 == 0;
        // Even indexes lean right and odd ones left, and the last level takes the single look. Of
        // 10 levels, index 9 gets the left single bubble and index 0 the ordinary right one.
        const Ref<Template> look = i == count - 1 ? (isRight ? levelSingleBubbleRObj : levelSingleBubbleLObj)
                                                  : (isRight ? levelBubbleRObj : levelBubbleLObj);
        const Ref<Object> bubble = bubbles[i] = look->Copy(content)->Get("LevelBubble");
        // The name is data: SelectLevel turns it back into the index. The child sees the number
        // one higher.
        bubble->name = std::to_string(i);
        bubble->Get<Text>("Text_number")->text = std::to_string(i + 1);
        bubble->Get<Button>()->onClick.Add({this, [this, bubble] { SelectLevel(bubble); }});
    }
    return bubbles;
}

void GameNumber::StartLevel()
{
    BuriedPointEvent("fish_title_enter");
    // Asked once, before the story starts, so that both tests below agree. When the story is told,
    // no page is turned here, and so no bubbles are refreshed and no unlocking begins.
    const bool tellsStory = NumberSave::IsFirstEnter();
    if (tellsStory)
        StartStory();
    SetGameState(GameState::Menu);
    NumberSave::Read();
    if (!tellsStory) {
        AudioManager::PlayButtonClickEffect();
        IsAddition() ? PrePage(false, true, false) : NextPage(false, false);
    }
    // Needed after the page turn as well: when no page was current, SwitchPage turns the addition
    // page on even if multiplication slides in, and this hides it again.
    ShowOnlyPage(IsAddition() ? LevelPageType::jia_fa : LevelPageType::cheng_fa);
}

void GameNumber::PrePage(bool isBtn, bool isMoveLeft, bool IsWithAnimation)
{
    // Turning the page now would stop mRefresh in the middle of the unlocking, and UpdateLevelUI
    // would never get to clear isInUnlock.
    if (isInUnlock)
        return;
    TurnTo(GAME_TYPE_PLUS, isBtn);
    // The sinking waits for the end of the slide. If the addition page is already current,
    // SwitchPage returns early and drops the callback, so FirstUnlock does not run.
    SwitchPage(LevelPageType::jia_fa, isMoveLeft,
               IsWithAnimation ? Action(this, [this] { Start(FirstUnlock()); }) : Action());
    ShowGameLevel(GAME_TYPE_PLUS, IsWithAnimation);
    levelName->sprite = At(nameSprites, 0);
    Hide(leftArrow);
    // On the first showing the arrow stays away until FirstUnlock brings it, which keeps the child
    // from leaving while the map sinks.
    rightArrow->SetActive(!IsWithAnimation);
}

void GameNumber::NextPage(bool isBtn, bool IsWithAnimation)
{
    if (isInUnlock)
        return;
    // Arriving from StartLevel counts as the first click too. The scale is put back to 1 because a
    // killed pulse may leave the arrow at a size in between.
    if (NumberSave::IsFirstClickRightArrow()) {
        if (const Ref<PingPongBtn> pulse = rightArrow->Find<PingPongBtn>())
            pulse->Remove();
        KillTweens(rightArrow);
        rightArrow->SetScale(1);
        NumberSave::CompleteFirstClickRightArrow();
    }
    TurnTo(GAME_TYPE_MULTIPLICATION, isBtn);
    SwitchPage(LevelPageType::cheng_fa, true);
    ShowGameLevel(GAME_TYPE_MULTIPLICATION, IsWithAnimation);
    levelName->sprite = At(nameSprites, 1);
    Hide(rightArrow);
    Show(leftArrow);
}

void GameNumber::TurnTo(int type, bool isBtn)
{
    Hide(soapBubbleEmitter);
    if (isBtn)
        MinorEffect("Au#_card_02");
    // The record is read before ShowGameLevel, whose refresh takes the newest level and its unlock
    // mark from it.
    NumberSave::Read();
    curGameType = type;
}

Ref<Object> GameNumber::Page(LevelPageType page) const
{
    return levelPanel->Get(page == LevelPageType::jia_fa ? "jia_fa" : "cheng_fa");
}

void GameNumber::ShowOnlyPage(LevelPageType page)
{
    for (const LevelPageType each : {LevelPageType::jia_fa, LevelPageType::cheng_fa})
        Page(each)->SetActive(each == page);
}

// With isMoveLeft the new page comes in from the right and the old one leaves to the left;
// otherwise both go the other way. The callback runs when the new page has arrived.
void GameNumber::SwitchPage(LevelPageType newLevelPage, bool isMoveLeft, Action callback)
{
    const LevelPageType oldPage = std::exchange(currentSubPage, newLevelPage);
    if (oldPage == newLevelPage)
        return;
    Show(levelPanel);
    const float from = (Screen().width + kPageMargin) * (isMoveLeft ? 1 : -1);
    Page(newLevelPage)->SetLocalPosition({from, 0, 0});
    if (oldPage == LevelPageType::none)
        ShowOnlyPage(LevelPageType::jia_fa);
    else
        TweenLocalX(Page(oldPage), -from, kPageSeconds).OnComplete({this, [this] { ShowOnlyPage(currentSubPage); }});
    Show(Page(newLevelPage));
    TweenLocalX(Page(newLevelPage), 0, kPageSeconds).OnComplete(std::move(callback));
}

void GameNumber::ShowGameLevel(int type, bool IsWithAnimation)
{
    Hide(titlePanel);
    Show(levelPanel);
    levelMap1->SetActive(type == GAME_TYPE_PLUS);
    levelMap2->SetActive(type == GAME_TYPE_MULTIPLICATION);
    mRefresh.Stop(); // Or the lock of the page that has been left would burst.
    mRefresh = Start(UpdateLevelUI(type, IsWithAnimation));
}

Routine GameNumber::UpdateLevelUI(int type, bool isWithAnimation)
{
    // A frame passes first, so the map that was just switched on is there to be laid out.
    co_await EndOfFrame();
    const std::vector<Ref<Object>>& bubbles = type == GAME_TYPE_PLUS ? jf_Sublevel : cf_Sublevel;
    const Ref<Object> content = type == GAME_TYPE_PLUS ? plusContent : multiplicationContent;
    const int newest = NewestLevel(type);
    const bool isFresh = !NumberSave::Entry(type, newest).unlockAnimationPlayed;

    // Snapping needs the bubbles' final places, so the layout is forced first. The first showing
    // then overrides the snap with the top of the map.
    LayOutNow(*content);
    LevelBubble::SnapTo(content, At(bubbles, newest - 1));
    if (isWithAnimation)
        content->SetAnchoredPosition({0, kMapTopY});
    // With level 5 the newest, levels 1 to 5 start open if its unlocking has been seen, and 1 to 4
    // if it has not; level 5 then pops below. On the first showing none is open, and FirstUnlock
    // pops level 1.
    const int openCount = isWithAnimation ? 0 : isFresh ? newest - 1 : newest;
    for (int i = 0; i < std::ssize(bubbles); ++i) {
        bubbles[i]->Get<Text>("Image_unlock/InfoText")->text =
            "数字：" + At(NumberScore::instance->LevelsOf(type), i).Range();
        LevelBubble::SetOpen(bubbles[i], i < openCount);
    }

    co_await Seconds(0.5);
    if (!isFresh || isWithAnimation)
        co_return;
    // Holds the page until the pop is over, since PrePage and NextPage do nothing while this is
    // set.
    isInUnlock = true;
    co_await UnlockSubLevel(type, newest, 1.7f);
    isInUnlock = false;
}

Routine GameNumber::UnlockSubLevel(int type, int num, float duration)
{
    co_await EndOfFrame();
    const LevelBubble::Unlock unlock{.paopaoAni = paopaoAni,
                                     .lift = kBurstLift,
                                     .labelX = num % 2 == 1 ? -kLabelX : kLabelX,
                                     .effect = "Au#_card_32",
                                     .holdSeconds = duration};
    co_await LevelBubble::Pop(At(type == GAME_TYPE_PLUS ? jf_Sublevel : cf_Sublevel, num - 1), unlock);
    // Marked only after the pop has ended, so one that was cut short plays again at the next
    // refresh.
    NumberSave::Entry(type, num).unlockAnimationPlayed = true;
}

Routine GameNumber::FirstUnlock()
{
    co_await TweenScrollY(levelMap1->Get<ScrollView>(), 0, kSinkSeconds).SetEase(Ease::InOutQuad);
    // Not awaited, so that the voice speaks while the bubble pops. The arrow follows after 2
    // seconds, whether or not the pop has ended.
    Start(UnlockSubLevel(GAME_TYPE_PLUS, 1, 2));
    Voice("Au_Card_IP3_3a"); // Asks for a tap on the number that comes out now.
    co_await Seconds(2);
    Show(rightArrow);
}

void GameNumber::SelectLevel(const Ref<Object>& bubble)
{
    // A bubble whose first child is active ignores the tap, so the order of children in the bubble
    // templates matters here.
    if (bubble->Child(0)->IsActive())
        return;
    ReportLevel("fish_level_click");
    MinorEffect("Au#_card_03");
    // Counts from 0, while the record and the info panel count from 1: the bubble named "4" is
    // level 5 in both.
    curLevel = std::stoi(bubble->name);

    const Level& level = At(NumberScore::instance->LevelsOf(curGameType), curLevel);
    const GameSave::Level best = NumberSave::Entry(curGameType, curLevel + 1);
    NumberScore::instance->SetSpeed(level.speed);
    const auto info =
        (curLevel % 2 == 1 ? levelInfoPanelL : levelInfoPanelR)->Copy(menu)->Get<GameNumberSpace::LevelInfo>();
    info->onPlay = {this, &GameNumber::PlayGame};
    info->SetInfo(curGameType, curLevel + 1, level.Range(), best.starCount, best.maxScore, bubble);
    Hide(bubble);
}

} // namespace Zelto::Card::Number
