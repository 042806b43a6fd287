/*
 * Plays named states and a timeline on a small dial and checks what they do to its objects. The
 * fixture builds the dial with a player that starts in "rest"; the tests then switch states, set
 * parameters and let the clock run. Clockwork receives the calls of a timeline. Many checks follow
 * a call with no frame between, because leaving a state has to put the objects back at once.
 */
#include "engine/animation/state_player.h"

#include "tests/support/engine_test.h"

namespace engine {
namespace {

/// Notes each operation with the number of its frame.
struct Clockwork : Component
{
    bool Perform(std::string_view operation) override
    {
        calls.push_back(fmt::format("{} {}", operation, Clock::FrameNumber()));
        // Runs after the call is noted, so a call that stops the timeline is still counted. It
        // also runs while nothing is assigned, which an empty Action has to bear.
        afterCall();
        return true;
    }

    std::vector<std::string> calls;
    Action afterCall;
};

class StatePlayerTest : public EngineTest
{
protected:
    // Must stay declared before player, which is fetched from it during construction.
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
    // The turn stands at -67.5, which Angles gives as a value from 0 to 360. The dot's 85 is the
    // 10 of its layout plus a move of 75.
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
    // 0.25 s at speed 6 makes 1.5 s, three quarters of a state of 2 s. At speed -1 the next second
    // takes half of it back, from 0.75 to 0.25, since Play does not restart the state that is
    // already playing.
    RunSeconds(0.25);
    EXPECT_NEAR(player->NormalizedTime(), 0.75, 1e-3);
    player->SetNumber("Speed", -1);
    player->Play("point");
    RunSeconds(1);
    EXPECT_NEAR(player->NormalizedTime(), 0.25, 1e-3);

    // State names heed letter case. An unknown one gives an error and leaves the current state
    // where it was.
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

TEST_F(StatePlayerTest, AFlagLeadsToItsStateAndBack)
{
    player->SetFlag("IsOn", true);
    RunSeconds(1);
    // Setting a flag to the value it already has must not start its state anew.
    player->SetFlag("IsOn", true);
    EXPECT_NEAR(player->NormalizedTime(), 0.5, 1e-3);
    player->SetFlag("IsOn", false);
    EXPECT_EQ(player->Current(), "rest");
    EXPECT_EQ(dial->Get("Ring")->Angles().z, 0);
}

TEST_F(StatePlayerTest, ATimelineCallsAndSoundsInEveryRoundUntilItIsStopped)
{
    const Ref<Clockwork> clockwork = dial->Add<Clockwork>();
    RunFrames(10);
    player->SetStates(StatesText::Load("Tests/Puppets/chime"));
    EXPECT_EQ(dial->Scale().x, 1);
    player->Play();
    RunFrames(110);
    // Play follows frame 10 and a round takes 60 frames. The mark at the very start is met in the
    // next frame, 11, and the one halfway in 10 + 30 = 40; the second round meets them at 70 and
    // 100.
    EXPECT_THAT(clockwork->calls, testing::ElementsAre("WindUp 11", "Strike 40", "WindUp 70", "Strike 100"));

    // A long frame passes many marks, but none after the call that stops the timeline.
    clockwork->afterCall = {this, [this] { player->Stop(); }};
    RunFrame(5);
    EXPECT_EQ(clockwork->calls.size(), 5);
    EXPECT_EQ(dial->Get("Ring")->AnchoredPosition(), Vec2{});
    const std::string ding = "sound timeline Tests/Audios/ding";
    // One sound for each of the two rounds before the long frame, and none from the marks after
    // the stop.
    EXPECT_THAT(TakeTrace(), testing::ElementsAre(ding, ding));
}

TEST_F(StatePlayerTest, HidingCutsATimelinesSound)
{
    dial->Add<Clockwork>();
    player->SetStates(StatesText::Load("Tests/Puppets/chime"));
    player->Play();
    RunSeconds(0.8);
    dial->SetActive(false);
    EXPECT_THAT(TakeTrace(), testing::ElementsAre(testing::StartsWith("sound timeline"), "silence timeline"));
}

} // namespace
} // namespace engine
