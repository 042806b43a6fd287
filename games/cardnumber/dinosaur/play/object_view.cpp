/*
 * Builds the pile of ice from the question data, times the hints, and turns an answer into broken
 * blocks. An answer first fills the answer box, is then checked against the judge line's target,
 * and goes with the blocks it breaks to the car, which gets the breaking itself as a callback.
 * Plain ice breaks at once, while lightning strikes from block to block. The obstacle lists in
 * Data() are shared with the blocks, which take themselves out as they break. Both ways end in
 * EndLineCtrl's Reset, the counterpart to the pause that was set before the car started.
 */
#include "games/cardnumber/dinosaur/play/object_view.h"

#include "engine/base/random.h"
#include "engine/time/clock.h"
#include "games/cardnumber/dinosaur/play/car.h"
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/function.h"
#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_view.h"
#include "games/kit/story/clip_row.h"

namespace Zelto::CardNumber {
namespace {

// The pile as it is made, below the screen.
constexpr int kColumns = 3;
constexpr float kColumnWidth = 450, kRowHeight = 400, kFirstRowY = -1300;
// A block is made 1.2 times as wide as its column: at a column of 450 its scale is 450 * 1.2 /
// 350, about 1.54.
constexpr float kWallsWidth = 300, kIceWidth = 350, kIceOverlap = 1.2f;

constexpr float kFirstHintSeconds = 5, kLaterHintSeconds = 10, kSecondsToFirstPlayHint = 2;

constexpr float kSecondsAfterBreak = 1.7f;
// The chain's timing in StrikeChain and its total in PlayLightning are both made from the first
// two, so the two methods must change together.
constexpr float kBoltSeconds = 0.5f, kShatterSeconds = 0.3f, kBoltThickness = 148;

} // namespace

COMPONENT(ObjectView);

void ObjectView::OnCreated()
{
    mask = Get("mask");
    progressSkele = Get<Puppet>("../IdentifyPanel/Image/answer");
    // The first hint comes after 5 seconds. OnFrame raises the wait to 10 once a hint was given,
    // and nothing here lowers it again.
    max_tips_time = kFirstHintSeconds;
    Hide(mask);

    Listen(CMD_QUESTION_ICE, &ObjectView::OnCreateAllIce);
    Listen(CMD_ELIMINATE_START, &ObjectView::PlayProgressSkele);
    Listen(CMD_CLEAR_ALL_OBSTACLE, &ObjectView::ClearAllObstacle);
    Listen(CMD_CALL_LIGHTNING, &ObjectView::PlayLightning);
    Listen(CMD_FIRST_TIPSUI_SHOW, &ObjectView::FirstTipsShow);
    Listen(CMD_STOP_PROGRESS, &ObjectView::StopProgresSkele);
}

void ObjectView::OnCreateAllIce(const std::vector<Ice>& pile)
{
    Log::I("OnCreateAllIce");
    EndLineCtrl::instance->Reset();
    // On a narrow background the blocks shrink: a width of 1500 leaves (1500 - 300) / 3 = 400 for
    // a column, and so a scale of about 1.37.
    const float room = (Get("../../BG")->Size().x - kWallsWidth) / kColumns;
    const float size = std::min(kColumnWidth, room) * kIceOverlap / kIceWidth;
    // Slots fill from left to right, then downwards. Slot 4 is in column 1 of row 1, at x = 0 and
    // y = -1300 - 400 = -1700.
    const auto placeOf = [](int i) {
        return Vec2{kColumnWidth * float(i % kColumns - 1), kFirstRowY - kRowHeight * float(i / kColumns)};
    };

    // `ice` is a copy, so the look that is drawn here does not get into the caller's pile.
    for (int i = 0; Ice ice : pile) {
        ice.uiIndex = RandomInt(1, 3);
        const Ref<Template> kind = ice.obstacleType == ObstacleType::Bomb
                                       ? Data().boom
                                       : Template::Load(fmt::format("CardNumber/ice{}", ice.uiIndex));
        const Ref<Obstacle> block = kind->Copy(object())->Get<Obstacle>();
        block->Init(ice, size);
        block->object().SetLocalPosition(placeOf(i++));
        Data().allObstacleList.push_back(block);
    }
    // The mask must come after the blocks to cover them. SetHighlight later puts a struck block
    // after the mask in turn.
    mask->MakeLast();

    const Ref<Object> body = Get("../AnimalPanel/BG");
    Show(body);
    body->Get<Puppet>("animalTrans/iceDragon/iceDinosaur")->Loop("idle_ice_jh");
    // The dinosaur takes the slot after the last block, so it lies at the end of the pile. With 7
    // blocks that is slot 7: the middle column, y = -2100.
    body->SetLocalPosition(placeOf(int(pile.size())) * Vec2{body->Scale().x, 1});
}

void ObjectView::ClearAllObstacle(const EventArgument& breaksThem)
{
    // Without an argument the blocks break as well; an explicit false just empties the lists. The
    // loop runs over a copy, because Broken takes the block out of the very list that is being
    // cleared.
    if (!breaksThem.has_value() || ArgumentAs<bool>(breaksThem)) {
        for (const Ref<Obstacle>& block : Obstacles(Data().allObstacleList)) {
            Log::D("all clear count:{}", Data().allObstacleList.size());
            block->SetTextVisible(true, false);
            block->Broken(false);
        }
    }
    Data().ClearObstacles();
}

// Hints

void ObjectView::SetStartUpdateStatus(bool isUpdate)
{
    isShowTips = false;
    isStartUpdate = isUpdate;
    cur_tips_time = 0;
}

void ObjectView::OnFrame()
{
    if (!isStartUpdate || Data().isGameOver)
        return;
    // The clock stops at its limit. If there is no target by then, the hint waits and goes out in
    // the first frame that has one.
    if (cur_tips_time < max_tips_time) {
        cur_tips_time += Clock::FrameTime();
    } else if (!isShowTips && EndLineCtrl::instance->HasTarget()) {
        isShowTips = true;
        Send(CMD_AUDIOTIPS_SHOW, EndLineCtrl::instance->answerNumber);
        max_tips_time = kLaterHintSeconds;
    }
}

void ObjectView::FirstTipsShow()
{
    if (!EndLineCtrl::instance->HasTarget())
        return;
    // The exchange clears the flag in the save, so the cards are shown for the first question of a
    // mode and not again. On that first play the spoken hint's clock stays off, and the delayed
    // cards take its place.
    const bool isFirstPlay = std::exchange(Save()->IsFirstPlay(Data().mCurrentGameMode), false);
    SetStartUpdateStatus(!isFirstPlay);
    if (isFirstPlay)
        mFirstHint = After(kSecondsToFirstPlayHint, [this] {
            // A quick child's answer is being spoken by then.
            if (object().FindInAncestors<NumberGameView>()->IsAsking() && !Data().isGameOver)
                Send(CMD_TIPSUI_SHOW, EndLineCtrl::instance->answerNumber);
        });
}

// A right answer

bool ObjectView::IsFillingAnswer() const
{
    return mFilling.IsRunning();
}

bool ObjectView::IsTargetNumInEliminateList(const Obstacles& list) const
{
    return std::ranges::any_of(list, [this](const auto& block) { return block->number == lastTargetNum; });
}

void ObjectView::PlayProgressSkele(int value)
{
    // A fill that is still running would reach OnPlayEliminate too, and one answer would then
    // count twice.
    mFilling.Stop();
    mFilling = Start(FillAnswerBox(value));
}

void ObjectView::StopProgresSkele()
{
    // Stopping before the box is full means that OnPlayEliminate is not reached, so the answer
    // breaks nothing.
    mFilling.Stop();
    progressSkele->Clear();
}

// clang-format off
Routine ObjectView::FillAnswerBox(int value)
{
    Effect("effect_ding");                                                co_await Plays(progressSkele, "full_idle");
                                                                          co_await Plays(progressSkele, "fulling");
    // Not awaited: the blocks are dealt with as soon as the box is full, while the empty box loops
    // and the praise is spoken.
    Plays(progressSkele, "empty_idle", Looping);  OnPlayEliminate(value);
    Say(fmt::format("correct_{}", correctIndex), {this, [this] {
        // Praise goes round in turn: if ClipsFrom gives 4, the index runs 0, 1, 2, 3 and then 0
        // again.
        correctIndex = (correctIndex + 1) % ClipsFrom(PathOf("effect/number/correct_0"));
    }});
}
// clang-format on

void ObjectView::OnPlayEliminate(int value)
{
    Log::I("{}", value);
    if (Data().isGameOver)
        return;
    // Checked here because filling the box took time, in which a lit bomb may have withdrawn the
    // target. The answer then breaks nothing, and the cards are opened for another try.
    if (!EndLineCtrl::instance->HasTarget() || value != EndLineCtrl::instance->answerNumber)
        return Send(CMD_OPEN_CARD_SERVICE);
    lastTargetNum = value;

    object().FindInAncestors<NumberGameCtrl>()->SetStopRefresh();
    Send(CMD_TIPSUI_HIDE);
    // One lightning block of this number on the line is enough to make the whole answer a
    // lightning strike.
    const bool isLightning = std::ranges::any_of(Data().eliminateList, [value](const Ref<Obstacle>& block) {
        Log::I("eliminateList:{}", block->number);
        return block->number == value && block->IsLightning();
    });
    const Obstacles blocks = isLightning ? Function::EliminateLightning(value) : Function::EliminateNormal(value);
    if (blocks.empty())
        return Send(CMD_OPEN_CARD_SERVICE);
    // Comes after the last early return, since from here on the breaking leads to the Reset that
    // follows a pause.
    EndLineCtrl::PauseAllObstacles();

    // The list is captured by value, because the car may run this after the method has returned.
    const Action breakThem{this, [=, this] { isLightning ? PlayLightning(blocks) : PlayNormal(blocks); }};
    // For a single block the car is given its place and scale. For several it gets neither, and
    // their numbers light up instead.
    if (blocks.size() == 1) {
        const Object& block = blocks[0]->object();
        return Car::Instance->SetState(Car::State::EliminateOne, block.LocalPosition().xy(), block.Scale().x,
                                       breakThem);
    }
    for (const Ref<Obstacle>& block : blocks)
        block->SetTextVisible(true, true);
    Car::Instance->SetState(Car::State::EliminateTwo, {}, 1, breakThem);
}

void ObjectView::PlayNormal(const Obstacles& blocks)
{
    for (const Ref<Obstacle>& block : blocks)
        block->Broken(true);
    Log::I("PlayNormal");
    EndLineCtrl::instance->Reset(kSecondsAfterBreak);
}

// Lightning

void ObjectView::PlayLightning(const Obstacles& blocks)
{
    Log::I("PlayLightning:{}", blocks.size());
    // The sum matches StrikeChain: n waits of 0.5, one of 0.3 and n of 0.3. Three blocks give 0.8
    // * 3 + 0.3 = 2.7 seconds. The larger value is kept, so a short chain cannot cut the wait for
    // a longer one. A single block adds nothing and breaks at once.
    if (blocks.size() > 1)
        lightningDur =
            std::max(lightningDur, (kBoltSeconds + kShatterSeconds) * float(blocks.size()) + kShatterSeconds);
    startLightningTime = Clock::GameTime();
    Start(ResetAfterLightning());
    if (blocks.size() == 1)
        blocks[0]->Broken(false);
    else
        Start(StrikeChain(blocks));
}

// Takes the list by value, as the routine outlives the call that started it and also sorts the
// list.
Routine ObjectView::StrikeChain(Obstacles blocks)
{
    Show(mask);
    for (const Ref<Obstacle>& block : blocks) {
        block->rig->Freeze();
        block->SetHighlight();
    }
    // The strike runs from the highest block down.
    std::ranges::stable_sort(blocks, std::greater(),
                             [](const auto& block) { return block->object().WorldPosition().y; });
    co_await Seconds(kBoltSeconds);

    // Bolt i joins blocks i and i + 1, so four blocks have three bolts.
    std::vector<Ref<Object>> bolts;
    for (size_t i = 1; i < blocks.size(); ++i) {
        bolts.push_back(MakeBolt(blocks[i - 1]->object(), blocks[i]->object()));
        Effect("effect_dinosaurice_light");
        blocks[i]->Lightning();
        co_await Seconds(kBoltSeconds);
    }
    co_await Seconds(kShatterSeconds);

    for (size_t i = 0; i < blocks.size(); ++i) {
        // A bolt goes with its upper block. The last block has none of its own, hence the test.
        if (i < bolts.size())
            bolts[i]->Destroy();
        blocks[i]->Broken(false);
        co_await Seconds(kShatterSeconds);
    }
    Hide(mask);
}

Ref<Object> ObjectView::MakeBolt(const Object& from, const Object& to) const
{
    // Local positions can be compared because the blocks share this panel as their parent. A way
    // of (300, -400) gives a bolt 500 long, turned by about -53 degrees.
    const Vec2 way = (to.LocalPosition() - from.LocalPosition()).xy();
    const Ref<Object> bolt = Template::Load("CardNumber/lightning")->Copy(Get("../lightningRoot"));
    bolt->SetWorldPosition(from.WorldPosition());
    bolt->SetAngles({0, 0, std::atan2(way.y, way.x) / kRadiansPerDegree});
    bolt->SetSize({Length(way), kBoltThickness});
    return bolt;
}

Routine ObjectView::ResetAfterLightning()
{
    // Another chain may begin meanwhile.
    const auto secondsLeft = [this] { return lightningDur - (Clock::GameTime() - startLightningTime); };
    // Say a chain of two (1.9 s) is followed after 1 s by a chain of three (2.7 s). The first wait
    // ends at 1.9 with 2.7 - 0.9 = 1.8 s left, so it waits again, until 3.7. A rest of up to 0.3 s
    // is ignored.
    do
        co_await Seconds(secondsLeft());
    while (secondsLeft() > kShatterSeconds);
    EndLineCtrl::instance->Reset(kSecondsAfterBreak);
    // Otherwise the maximum in PlayLightning would hold the next chain to the length of this one.
    lightningDur = 0;
}

} // namespace Zelto::CardNumber
