#include "engine/animation/state_player.h"

#include "tests/support/engine_test.h"

namespace engine {
namespace {

class StatePlayerTest : public EngineTest
{
protected:
    Ref<Object> dial = Scene::Build("Dial [StatePlayer states=Tests/Puppets/dial state=rest]\n"
                                    "  Ring\n"
                                    "    Dot at=10,20 [Particles]\n"
                                    "  Mark hidden\n");
    Ref<StatePlayer> player = dial->Get<StatePlayer>();
};

TEST_F(StatePlayerTest, MovesObjectsFromTheirLayoutAndPutsThemBack)
{
    RunSeconds(1.5);
    EXPECT_NEAR(dial->Scale().x, 1.5, 1e-3);

    player->Play("point");
    EXPECT_EQ(dial->Scale().x, 1);
    RunSeconds(1.5);
    EXPECT_NEAR(dial->Get("Ring")->Angles().z, 360 - 67.5, 1e-2);
    EXPECT_NEAR(dial->Get("Ring/Dot")->AnchoredPosition().x, 85, 1e-2);
    EXPECT_EQ(dial->Get<Graphic>("Ring/Dot")->color.a, 0.5);
    EXPECT_TRUE(dial->Get("Mark")->IsActive());

    player->Play("rest");
    EXPECT_EQ(dial->Get("Ring/Dot")->AnchoredPosition(), (Vec2{10, 20}));
    EXPECT_FALSE(dial->Get("Mark")->IsActive());
}

TEST_F(StatePlayerTest, AParameterSpeedsUpAndReversesOnlyItsState)
{
    EXPECT_EQ(player->FirstLength(), 2);
    player->SetNumber("Speed", 6);
    RunSeconds(0.5);
    EXPECT_NEAR(player->NormalizedTime(), 0.5, 1e-3);

    player->Play("point");
    RunSeconds(0.25);
    EXPECT_NEAR(player->NormalizedTime(), 0.75, 1e-3);
    player->SetNumber("Speed", -1);
    player->Play("point");
    RunSeconds(1);
    EXPECT_NEAR(player->NormalizedTime(), 0.25, 1e-3);

    player->Play("Point");
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
    EXPECT_NEAR(player->NormalizedTime(), 0.25, 1e-3);
    player->PlayFromStart("point");
    EXPECT_EQ(player->NormalizedTime(), 0);
}

TEST_F(StatePlayerTest, StatesThatDoNotFitTheObjectsGiveOneLine)
{
    Scene::Build("Bare [StatePlayer states=Tests/Puppets/dial state=rest]")->Get<StatePlayer>()->Play("point");
    RunFrames(2);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("dial.states:1: there is no part \"Ring\"")));
}

} // namespace
} // namespace engine
