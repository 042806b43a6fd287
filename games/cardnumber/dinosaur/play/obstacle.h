#pragma once

#include "engine/physics/body.h"
#include "games/cardnumber/dinosaur/data/actor.h"
#include "games/cardnumber/dinosaur/data/question_ctrl.h"

namespace Zelto::CardNumber {

enum class ObstacleState
{
    Eliminate, ///< On the judge line.
    Non_Eliminate,
    Resonance ///< On the line, beside another of its number.
};

/// One block of the pile. It rises until it touches the judge line, where it freezes fast.
class Obstacle final : public Actor
{
public:
    ObstacleType obstacleType = ObstacleType::Normal;
    ObstacleState obstacleState = ObstacleState::Non_Eliminate;
    int number = -1;
    Ref<Body> rig;

    void Init(const Ice& ice, float size);
    bool IsBomb() const { return obstacleType == ObstacleType::Bomb; }
    bool IsLightning() const { return obstacleType == ObstacleType::Lightning; }
    /// It is a lit bomb, or out of play and not yet gone.
    bool IsDoomed() const;

    void UpdateShape();
    void SetTextVisible(bool visible, bool isHightLight);
    /// Lifts it above the panel's mask.
    void SetHighlight();
    void Lightning() { skele->Loop(Animation("_idle2_light")); }
    /// Wobbles to catch the eye, until PlayNormalStatus.
    void PlayTips() { skele->Loop(Animation(IsLightning() ? "_idle2_choose" : "_choose")); }
    void PlayNormalStatus() { skele->Loop(Animation(IsLightning() ? "_idle2_light" : "_idle")); }

    /// Lights a bomb.
    void Bomb();
    /// `isNormal`: by an answer, and not by lightning, a blast or the level's end.
    void Broken(bool isNormal);
    /// Takes it out of the data manager's three lists.
    static void ClearOneObstacle(Ref<Obstacle> obstacle);

private:
    void OnCreated() override;
    void OnFrame() override;
    bool IsResting();
    void OnTouched(Ref<Object> other);
    std::string Animation(std::string_view suffix) const { return fmt::format("ice{}{}", uiIndex, suffix); }
    Routine Explode();
    void Hit(Obstacle& block);

    ObstacleSize obstacleSize = ObstacleSize::Middle;
    float baseSize = 1.2f;
    int uiIndex = 1;
    Ref<Puppet> skele;
    Ref<Puppet> inside; ///< The ice behind it, with the thing that is frozen in there.
    Ref<Text> text;     ///< A bomb has none.
    bool isBroken = false, isInScreen = false, mIsLit = false;
    Vec3 mMark; ///< Where it was when its mean speed was last taken.
    float mSecondsSinceMark = 0, mMeanSpeed = INFINITY;
};

} // namespace Zelto::CardNumber
