#pragma once

#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/kit/effects/screen_shake.h"

namespace Zelto::CardAlphabet {

/// A stone, a log or a puddle. The road stands still while the character takes off.
class ObstacleView final : public Component, private RunnerWords
{
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override { KillAllTweens(); }

    ObstacleType obstacleType{};
    bool isDead = false;
};

/// A row of diamonds, which the character picks up in passing. They count for nothing.
class PropView final : public Component, private RunnerWords
{
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override { KillAllTweens(); }
    Routine GetDiamond();

    std::vector<Ref<Image>> diamonds;
    bool isDead = false;
};

/// Four marks, one of which lights up at each CMD_WRONG_ANSWER. The runner's own scene never sends that.
class WrongView final : public Component, private RunnerWords
{
    void OnCreated() override;
    void OnWrong(const EventArgument&);

    std::array<Ref<Image>, 4> wrongImgs;
    size_t wrongNum = 0;
};

/// Nothing in the runner shakes the screen.
class ScreenShakeView final : public ScreenShake
{
public:
    void ShakeScreen(const EventArgument&) { Shake(); }
};

} // namespace Zelto::CardAlphabet
