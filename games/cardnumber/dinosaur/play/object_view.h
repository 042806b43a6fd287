#pragma once

#include "games/cardnumber/dinosaur/play/obstacle.h"

namespace Zelto::CardNumber {

/// The panel that holds the pile. It builds it, has the car break what was answered, and times the hints.
class ObjectView final : public Actor
{
public:
    /// Starts the hint's clock afresh, or stops it.
    void SetStartUpdateStatus(bool isUpdate);
    /// A right value is filling the answer box.
    bool IsFillingAnswer() const;
    /// A first question's cards are about to be shown.
    bool IsHintDue() const { return mFirstHint.IsRunning(); }

private:
    void OnCreated() override;
    void OnFrame() override;

    void OnCreateAllIce(const std::vector<Ice>& pile);
    void ClearAllObstacle(const EventArgument& breaksThem);
    void FirstTipsShow();

    void PlayProgressSkele(int value);
    Routine FillAnswerBox(int value);
    void StopProgresSkele();
    void OnPlayEliminate(int value);

    void PlayNormal(const Obstacles& blocks);
    void PlayLightning(const Obstacles& blocks);
    Routine StrikeChain(Obstacles blocks);
    Routine ResetAfterLightning();
    Ref<Object> MakeBolt(const Object& from, const Object& to) const;

    Ref<Object> mask; ///< Darkens all ice that is not lifted above it.
    Ref<Puppet> progressSkele;
    TaskHandle mFilling, mFirstHint;
    int correctIndex = 0, lastTargetNum = 0;

    float max_tips_time = 0, cur_tips_time = 0;
    bool isShowTips = false, isStartUpdate = false;

    // Of all chains that are running.
    float lightningDur = 0;
    double startLightningTime = 0;

public:
    // Nothing calls what follows.
    /// Whether the list holds a block with the number that was answered last.
    bool IsTargetNumInEliminateList(const Obstacles& list) const;
    void OnCreateAnimal() { Show(Get("../AnimalPanel")); }
};

} // namespace Zelto::CardNumber
