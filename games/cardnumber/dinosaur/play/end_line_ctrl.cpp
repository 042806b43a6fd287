/*
 * Watches the line that the pile of ice rises to and decides when a question is due. OnFrame runs
 * a clock that counts down while the pile rests, and a contact counts only when it has run out.
 * OnTouching then looks for groups of equal numbers, picks the target or has the screen moved
 * first, and switches gameState to GAME_ANSWER. Reset leads back to GAME_QUESTION once no block is
 * doomed any more.
 */
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"

#include "engine/base/random.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "games/cardnumber/dinosaur/play/car.h"

namespace Zelto::CardNumber {
namespace {

constexpr float max_time = 0.7f;            // A pile that rests this long has settled.
constexpr float kJamSeconds = 3 * max_time; // Settled for this long without touching the line, it is jammed.

} // namespace

COMPONENT(EndLineCtrl);

void EndLineCtrl::OnCreated()
{
    instance = this;
    cur_time = max_time;
    ContactsOf(object()).onTouching.Add({this, &EndLineCtrl::OnTouching});
}

void EndLineCtrl::OnFrame()
{
    if (Data().isGameOver)
        return;
    RunSettleClock();
    CheckForJam();
}

bool EndLineCtrl::IsSettled() const
{
    return cur_time == 0 && isMoveEnd && Data().gameState == GAME_QUESTION;
}

void EndLineCtrl::RunSettleClock()
{
    if (isMoveEnd) {
        // The clock may dip below zero for a frame before it is set to exactly 0, the value
        // IsSettled asks for. With frames of 0.3 seconds, 0.7 goes to 0.4, 0.1, -0.2 and then 0.
        cur_time = cur_time <= 0 ? 0 : cur_time - Clock::FrameTime();
        return;
    }
    cur_time = max_time;
    // The sound is started once per rise; ResetAfter clears the flag for the next one.
    if (!std::exchange(iceupPlaying, true))
        MinorEffect("effect_iceup");
}

void EndLineCtrl::CheckForJam()
{
    if (!IsSettled()) {
        check_time = 0;
    } else if (check_time < kJamSeconds) {
        // Cleared while the 2.1 seconds run, so that only a contact with ice, which sets it in
        // OnTouching, can prevent the correction.
        canCheck = false;
        check_time += Clock::FrameTime();
    } else if (const Ref<Obstacle> first = canCheck ? nullptr : panel->FindInTree<Obstacle>()) {
        Log::I("卡住校正");
        // Winding the clock up makes the pile unsettled again, so check_time restarts and a single
        // block is moved per jam.
        cur_time = max_time;
        first->object().SetLocalPosition({});
    }
}

void EndLineCtrl::OnTouching(Ref<Object> other)
{
    if (Data().isGameOver || !IsSettled())
        return;
    StopMinorEffect();
    if (other->tag != "ice")
        return;
    canCheck = true;
    if (!IsBombInEliminatelist())
        CheckResonanceInEliminatelist();
    else if (!IsBombTipDue())
        return;

    if (Data().isScreenMoved) {
        RandomIceInEliminatelist();
        Car::Instance->ResetCarPosition();
    } else {
        Send(CMD_MOVE_SCREEN);
    }
    Log::I("GAME_ANSWER");
    // IsSettled fails from here on, so further contacts can't ask again until ResetAfter restores
    // GAME_QUESTION.
    Data().gameState = GAME_ANSWER;
}

void EndLineCtrl::Reset(float delay)
{
    // A newer request replaces the one still waiting, and its delay counts from now.
    mReset.Stop();
    mReset = Start(ResetAfter(delay));
}

Routine EndLineCtrl::ResetAfter(float delay)
{
    co_await Seconds(delay);
    // Bombs, lightning and an answer can overlap, and each of them asks for a reset.
    co_await Until([this] {
        return std::ranges::none_of(panel->AllInTree<Obstacle>(), [](const auto& block) { return block->IsDoomed(); });
    });
    // The game may have ended during the waits, and the blocks must then stay frozen.
    if (Data().isGameOver)
        co_return;
    Data().gameState = GAME_QUESTION;
    cur_time = max_time;
    ResumAllObstacles();
    Send(UNSLEEP_DRAGON_ANIMAL);
    iceupPlaying = false;
    Log::I("Reset:{}", cur_time);
}

void EndLineCtrl::RandomIceInEliminatelist()
{
    const Obstacles& line = Data().eliminateList;
    if (line.empty() || IsBombInEliminatelist())
        return;
    int index = RandomInt(0, int(line.size()));
    // Lightning on the line takes precedence over the random pick.
    if (const auto lightning = std::ranges::find_if(line, [](const auto& block) { return block->IsLightning(); });
        lightning != line.end())
        index = int(lightning - line.begin());
    answerObstacle = line[index];
    answerNumber = answerObstacle->number;
    Log::I("answerInex:{}", index);

    for (const Ref<Obstacle>& block : Data().visibleList) {
        // If the target is a plain 7, other sevens show their number only when they aren't
        // Non_Eliminate. If it is lightning, all visible sevens do.
        const bool isInReach = block->obstacleState != ObstacleState::Non_Eliminate || answerObstacle->IsLightning();
        block->SetTextVisible(block->number == answerNumber && isInReach, block == answerObstacle);
    }
}

void EndLineCtrl::WithdrawTarget()
{
    if (!HasTarget())
        return;
    // The target is already empty when the messages go out.
    std::exchange(answerObstacle, {})->SetTextVisible(false, false);
    for (const InternalEvt event :
         {CMD_CLOSE_CARD_SERVICE, CMD_STOP_RESULTAUDIO, CMD_STOP_PROGRESS, CMD_TIPSUI_HIDE, CMD_HIDE_QUESTION})
        Send(event);
}

void EndLineCtrl::PauseAllObstacles()
{
    for (const Ref<Obstacle>& block : Data().visibleList)
        block->rig->Freeze();
}

void EndLineCtrl::ResumAllObstacles()
{
    for (const Ref<Obstacle>& block : Data().visibleList)
        if (!std::ranges::count(Data().eliminateList, block))
            block->rig->Release();
}

bool EndLineCtrl::IsBombInEliminatelist()
{
    return std::ranges::any_of(Data().eliminateList, [](const auto& block) { return block->IsBomb(); });
}

Obstacles EndLineCtrl::CheckResonanceInEliminatelist()
{
    for (const Ref<Obstacle>& first : Data().eliminateList) {
        Obstacles group = Data().eliminateList;
        std::erase_if(group, [&](const auto& block) { return block->number != first->number; });
        // Numbers of 0 or less form no group. For 3, 5, 3, 5 the two threes are marked and
        // returned, and the fives are left as they are.
        if (first->number <= 0 || group.size() < 2)
            continue;
        Log::I("Resonance:{},{}", group.size(), first->number);
        for (const Ref<Obstacle>& block : group) {
            block->obstacleState = ObstacleState::Resonance;
            block->UpdateShape();
        }
        return group;
    }
    return {};
}

bool EndLineCtrl::IsBombTipDue()
{
    return Data().mCurrentLevelId == kBombLevel && !Save()->isPlayedBoomGuide;
}

} // namespace Zelto::CardNumber
