#pragma once

#include "games/cardnumber/dinosaur/play/obstacle.h"

namespace Zelto::CardNumber {

/// The judge line, against which the pile rises. Once that has settled it chooses the block to be answered.
class EndLineCtrl final : public Actor
{
public:
    static inline Ref<EndLineCtrl> instance;

    Ref<Object> panel; ///< Holds the blocks.
    FIELDS(panel)

    bool isMoveEnd = false; ///< Written by the blocks.
    Ref<Obstacle> answerObstacle;
    int answerNumber = 0;

    /// Whether there is a block to answer just now.
    bool HasTarget() const { return answerObstacle && !answerObstacle->IsDoomed(); }
    /// Lightning goes first. Nothing is chosen while a bomb lies on the line.
    void RandomIceInEliminatelist();
    /// For a bomb that lands late, while a question is open.
    void WithdrawTarget();
    /// Sets the pile going again: after the delay, and when nothing is breaking any more. Replaces an earlier call.
    void Reset(float delay = 0);

    static void PauseAllObstacles();
    /// Those on the line stay frozen.
    static void ResumAllObstacles();
    static bool IsBombInEliminatelist();
    /// Marks the first group of blocks on the line that share a number, and gives it; else none.
    static Obstacles CheckResonanceInEliminatelist();
    /// Until then bombs wait on the line.
    static bool IsBombTipDue();

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnTouching(Ref<Object> other);
    bool IsSettled() const;
    void RunSettleClock();
    void CheckForJam();
    Routine ResetAfter(float delay);

    float cur_time = 0;   ///< That the pile must still rest.
    float check_time = 0; ///< Since it has settled.
    bool canCheck = false, iceupPlaying = true;
    TaskHandle mReset;
};

} // namespace Zelto::CardNumber
