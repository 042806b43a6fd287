#include "engine/base/random.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

// What is seen of an obstacle lies to the right of its object, so that the character meets it just then.
constexpr float kObstacleReachedAt = -2.6f; // world x
constexpr std::array aniNames = {"stone_idle", "tree_idle", "water_idle"};

} // namespace

/// A stone, a log or a puddle. The road stands still while the character takes off.
class ObstacleView final : public Component, private RunnerWords
{
    void OnStarted() override
    {
        obstacleType = ObstacleType(RandomInt(0, aniNames.size()));
        Plays(Get<Puppet>("skeleObstacle"), aniNames[int(obstacleType)], Looping);
    }

    void OnFrame() override
    {
        if (!HasRolledPast(object(), kObstacleReachedAt) || std::exchange(isDead, true))
            return;
        Data().gameState = GAME_PASS_OBSTACLE;
        Send(CMD_GET_OBSTACLE, obstacleType);
        After(0.3, {this, &ObstacleView::GetDiamond});
    }

    void OnDestroyed() override { KillAllTweens(); }

    void GetDiamond()
    {
        TweenScale(Get("Image"), 0, kDiamondFlightSeconds);
        Effect("word_getjewel01");
        MinorEffect("word_IP_jumpstone01");
    }

    ObstacleType obstacleType{};
    bool isDead = false;
};

COMPONENT(ObstacleView);

} // namespace Zelto::CardAlphabet
