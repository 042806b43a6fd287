#include "engine/base/random.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kDiamondsReachedAt = -1; // world x; the diamonds lie to the right of their object
constexpr float kDiamondBobY = 24;
constexpr float kBetweenDiamonds = 0.5f;

} // namespace

/// A row of diamonds, which the character picks up in passing. They count for nothing.
class PropView final : public Component, private RunnerWords
{
    void OnCreated() override
    {
        diamonds = object().AllInTree<Image>();
        for (const Ref<Image>& diamond : diamonds)
            TweenLocalY(diamond->object(), kDiamondBobY, RandomFloat(0.7f, 0.9f))
                .SetLoops(kEndless, Loop::BackAndForth);
    }

    void OnFrame() override
    {
        if (HasRolledPast(object(), kDiamondsReachedAt) && !std::exchange(isDead, true))
            Start(GetDiamond());
    }

    void OnDestroyed() override { KillAllTweens(); }

    Routine GetDiamond()
    {
        for (const Ref<Image>& diamond : diamonds) {
            Effect("word_getjewel01");
            TweenScale(diamond->object(), 0, kDiamondFlightSeconds);
            TweenWorldPosition(diamond->object(), Data().bagPos->WorldPosition(), kDiamondFlightSeconds);
            co_await Seconds(kBetweenDiamonds);
        }
    }

    std::vector<Ref<Image>> diamonds;
    bool isDead = false;
};

COMPONENT(PropView);

} // namespace Zelto::CardAlphabet
