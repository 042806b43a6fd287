/*
 * Lets the things on the road react once when they reach the character, and puts up a mark for
 * each wrong answer while any are left. Obstacles and diamonds share HasRolledPast, which holds
 * only in the state GAME_QUESTION. An obstacle changes that state, so nothing else is set off
 * until it is put back.
 */
#include "games/cardalphabet/runner/play/road_views.h"

#include "engine/base/random.h"

namespace Zelto::CardAlphabet {
namespace {

// World x. What is seen of either lies to the right of its object, so that the character meets it just then.
constexpr float kObstacleReachedAt = -2.6f, kDiamondsReachedAt = -1;

constexpr std::array aniNames = {"stone_idle", "tree_idle", "water_idle"};
constexpr float kDiamondBobY = 24, kDiamondFlightSeconds = 0.7f, kBetweenDiamonds = 0.5f;

bool HasRolledPast(const Component& view, float worldX)
{
    return RunnerWords::Data().gameState == GameState::GAME_QUESTION && view.object().WorldPosition().x < worldX;
}

} // namespace

COMPONENT(ObstacleView);
COMPONENT(PropView);
COMPONENT(WrongView);
COMPONENT(ScreenShakeView);

void ObstacleView::OnStarted()
{
    // One number picks both the type and its animation, so `aniNames` must keep the order of
    // ObstacleType, and RandomInt must leave out its upper bound.
    obstacleType = ObstacleType(RandomInt(0, aniNames.size()));
    Plays(Get<Puppet>("skeleObstacle"), aniNames[int(obstacleType)], Looping);
}

void ObstacleView::OnFrame()
{
    // The position is tested first; the other way round, `isDead` would be set in the first frame
    // and the obstacle would never react.
    if (!HasRolledPast(*this, kObstacleReachedAt) || std::exchange(isDead, true))
        return;
    Data().gameState = GAME_PASS_OBSTACLE;
    Send(CMD_GET_OBSTACLE, obstacleType);
    After(0.3, [this] {
        TweenScale(Get("Image"), 0, kDiamondFlightSeconds);
        Effect("word_getjewel01");
        MinorEffect("word_IP_jumpstone01");
    });
}

void PropView::OnCreated()
{
    diamonds = object().AllInTree<Image>();
    for (const Ref<Image>& diamond : diamonds)
        TweenLocalY(diamond->object(), kDiamondBobY, RandomFloat(0.7f, 0.9f)).SetLoops(kEndless, Loop::BackAndForth);
}

void PropView::OnFrame()
{
    if (HasRolledPast(*this, kDiamondsReachedAt) && !std::exchange(isDead, true))
        Start(GetDiamond());
}

Routine PropView::GetDiamond()
{
    for (const Ref<Image>& diamond : diamonds) {
        Effect("word_getjewel01");
        TweenScale(diamond->object(), 0, kDiamondFlightSeconds);
        TweenWorldPosition(diamond->object(), Data().bagPos->WorldPosition(), kDiamondFlightSeconds);
        // A flight takes 0.7 seconds and the next starts after 0.5, so two diamonds overlap for
        // 0.2 seconds.
        co_await Seconds(kBetweenDiamonds);
    }
}

void WrongView::OnCreated()
{
    for (size_t i = 0; i < wrongImgs.size(); ++i)
        wrongImgs[i] = Get<Image>(fmt::format("wrong{}", i));
    Listen(CMD_WRONG_ANSWER, {this, &WrongView::OnWrong});
}

void WrongView::OnWrong(const EventArgument&)
{
    // Once all images are shown, further wrong answers change nothing here.
    if (wrongNum < wrongImgs.size())
        Show(wrongImgs[wrongNum++]);
}

} // namespace Zelto::CardAlphabet
