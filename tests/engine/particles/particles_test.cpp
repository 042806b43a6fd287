/*
 * Builds particle effects from a line of settings, runs them for a known time and counts or
 * measures what InTheAir gives. The counts follow from rate times lifetime, and the extra 0.05
 * seconds in some runs keep the moment of counting clear of a birth or a death.
 */
#include "engine/particles/particles.h"

#include "engine/base/random.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

using ParticlesTest = EngineTest;

Ref<Particles> MakeEffect(const std::string& settings)
{
    return Scene::Build("Effect [Particles " + settings + "]")->Get<Particles>();
}

TEST_F(ParticlesTest, ABurstFliesFallsAndEnds)
{
    const auto effect = MakeEffect("burst=5 duration=.1 lifetime=2 speed=100 direction=0 gravity=0,-40");
    RunSeconds(1);
    // After one second at speed 100 x is 100, and gravity has pulled y down by 40 / 2 = 20. Play
    // on an ended effect gives the new burst at once, without a frame.
    ASSERT_EQ(effect->InTheAir().size(), 5);
    EXPECT_NEAR(effect->InTheAir()[4].place.origin.x, 100, 0.1);
    EXPECT_NEAR(effect->InTheAir()[4].place.origin.y, -20, 0.1);
    RunSeconds(1.1);
    EXPECT_THAT(effect->InTheAir(), testing::IsEmpty());

    effect->Play();
    EXPECT_EQ(effect->InTheAir().size(), 5);
}

TEST_F(ParticlesTest, PauseStopAndHiding)
{
    const auto effect = MakeEffect("rate=10 loop lifetime=1 speed=100");
    RunSeconds(5.05);
    ASSERT_EQ(effect->InTheAir().size(), 10);
    const Vec2 place = effect->InTheAir()[0].place.origin;

    // The oldest particle must keep its place both while paused and while the time scale is 0.
    effect->Pause();
    RunSeconds(1);
    effect->Play();
    Clock::SetTimeScale(0);
    RunFrames(10);
    Clock::SetTimeScale(1);
    EXPECT_EQ(effect->InTheAir()[0].place.origin, place);

    // Stop ends the births, but those in the air live on: half a second later the younger five of
    // ten are left. Hiding and showing drops them and starts the effect afresh with its first
    // particle.
    effect->Stop();
    RunSeconds(0.5);
    EXPECT_EQ(effect->InTheAir().size(), 5);

    effect->SetActive(false);
    effect->SetActive(true);
    EXPECT_EQ(effect->InTheAir().size(), 1);
}

TEST_F(ParticlesTest, LeaveTheNumbersOfTheGamesAlone)
{
    SeedRandom(7);
    // The number that the seed gives with no effect running. Drawing the same one after a second
    // of confetti shows that the effect takes its chance from elsewhere.
    const int undisturbed = RandomInt(0, 1 << 30);
    SeedRandom(7);
    const auto effect = Scene::Build("Joy use=Effects/confetti")->Get<Particles>();
    RunSeconds(1);
    EXPECT_THAT(effect->InTheAir(), testing::Not(testing::IsEmpty()));
    EXPECT_EQ(RandomInt(0, 1 << 30), undisturbed);
}

TEST_F(ParticlesTest, ANewLifetimeIsOnlyForThoseBornLater)
{
    const auto effect = MakeEffect("rate=10 loop lifetime=2");
    RunSeconds(3.05);
    effect->lifetime = {0.2f};
    EXPECT_EQ(effect->InTheAir().size(), 20);
    RunSeconds(1);
    // Ten of the older ones still live out their 2 seconds, and two are there from the newer ones
    // that last 0.2.
    EXPECT_EQ(effect->InTheAir().size(), 10 + 2);

    RunSeconds(2);
    // The two in the air keep their 0.2 seconds and are gone after one second, which leaves the
    // ten born since.
    effect->lifetime = {5};
    RunSeconds(1);
    EXPECT_EQ(effect->InTheAir().size(), 10);
}

} // namespace
} // namespace engine
