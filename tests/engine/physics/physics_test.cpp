/*
 * Builds small scenes in a walled tank, runs frames or seconds of physics, and judges the result
 * by positions, speeds and the notes that contact handlers leave. The handlers of a tank append to
 * one list, which grows until NotesOfAFrame() clears it, so a check over a longer stretch has to
 * come before that call. Lengths are canvas units; the ray test converts them for its call.
 */
#include "engine/physics/physics.h"

#include "engine/device/screen.h"
#include "engine/motion/tween.h"
#include "tests/support/probe.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A closed box, 1200 by 2000 inside, and a diary of what objects are told.
struct Tank
{
    Ref<Object> Add(const std::string& line, Vec2 at = {}) const
    {
        const Ref<Object> object = Scene::Build(line);
        object->SetParent(tank, Keep::Local);
        object->SetAnchoredPosition(at);
        return object;
    }

    // Rows of four, about 290 apart and 300 up. Neighbouring radii add up to 140 + 125 = 265 at
    // most, so no balls overlap at the start. The added i sets a row 4 units off the one below, so
    // no column stands exactly upright.
    std::vector<Ref<Body>> AddBalls(int count, const std::string& settings) const
    {
        std::vector<Ref<Body>> balls;
        for (int i = 0; i < count; ++i) {
            const Vec2 at{float(i % 4 * 290 - 450 + i), float(i / 4 * 300 - 500)};
            const auto line = fmt::format("Ball [Body {}] [CircleCollider radius={}]", settings, 110 + i % 3 * 15);
            balls.push_back(Add(line, at)->Get<Body>());
        }
        return balls;
    }

    // The other object is null once it has been destroyed; the note then ends in "none".
    void Note(const Ref<Object>& object, Event<Ref<Object>> Contacts::*event, std::string what)
    {
        (ContactsOf(*object).*event).Add({this, [this, what](Ref<Object> other) {
                                              notes.push_back(what + " " + (other ? other->name : "none"));
                                          }});
    }

    std::vector<std::string> NotesOfAFrame()
    {
        notes.clear();
        RunFrame();
        return notes;
    }

    Ref<Object> tank = Scene::Build(R"(
Canvas [Canvas]
  Tank
    Lid at=0,1100 size=1600,200 [BoxCollider]
    Floor at=0,-1100 size=1600,200 [BoxCollider]
    Walls [BoxCollider size=200,2400 offset=-700,0] [BoxCollider size=200,2400 offset=700,0]
)")
                           ->Get("Tank");
    std::vector<std::string> notes;
};

struct InATank : EngineTest, Tank
{
};

float Fastest(const std::vector<Ref<Body>>& bodies)
{
    float fastest = 0;
    for (const Ref<Body>& body : bodies)
        fastest = std::max(fastest, body->Speed());
    return fastest;
}

// Negative gravity presses the block against the lid. It has two colliders, yet contacts are
// counted by object: one touched note in 10 seconds and one touching note a frame.
TEST_F(EngineRule, R16_ABodyThatRestsSleepsOrIsFrozenGoesOnReportingItsContacts)
{
    Tank tank;
    const Ref<Object> block = tank.Add("Block [Body gravityScale=-1] [CircleCollider radius=100] [CircleCollider "
                                       "radius=100 offset=30,0]");
    const Ref<Body> body = block->Get<Body>();
    tank.Note(tank.tank->Get("Lid"), &Contacts::onTouched, "touched");
    tank.Note(tank.tank->Get("Lid"), &Contacts::onTouching, "touching");
    RunSeconds(10);
    EXPECT_EQ(std::ranges::count(tank.notes, "touched Block"), 1);
    EXPECT_THAT(tank.NotesOfAFrame(), ElementsAre("touching Block"));

    const Vec3 place = block->LocalPosition();
    for (const auto change : {&Body::Freeze, &Body::Release, &Body::Sleep, &Body::WakeUp}) {
        (*body.*change)();
        for (int frame = 0; frame < 90; ++frame)
            ASSERT_THAT(tank.NotesOfAFrame(), ElementsAre("touching Block"));
        EXPECT_LT(Length(block->LocalPosition() - place), 0.5);
    }

    Clock::SetTimeScale(0);
    EXPECT_THAT(tank.NotesOfAFrame(), IsEmpty());
}

// A case covers 8 seconds, which is only 80 frames at 0.1 each. The balls are destroyed afterwards
// so that the next case gets an empty tank.
TEST_F(InATank, PilesComeToRestAtAnyFrameRate)
{
    for (const auto& [settings, frameSeconds] : {std::pair("gravityScale=-1", 1. / 60), {"", 1. / 45}, {"", 0.1}}) {
        const auto balls = AddBalls(16, settings);
        for (int frame = 0; frame * frameSeconds < 8; ++frame)
            RunFrame(frameSeconds);
        EXPECT_LT(Fastest(balls), 0.01) << settings << " " << frameSeconds;
        for (const Ref<Body>& ball : balls) {
            EXPECT_TRUE((Rect{{-600, -1000}, {600, 1000}}).Contains(ball->object().AnchoredPosition()));
            ball->object().Destroy();
        }
    }
}

TEST_F(InATank, AFrozenPileIsCarriedAndScaledAndReleasedWithoutAJolt)
{
    const auto balls = AddBalls(8, "");
    RunSeconds(8);
    const Vec3 place = balls[7]->object().LocalPosition();
    for (const Ref<Body>& ball : balls)
        ball->Freeze();
    TweenScale(tank, 3, 0.5f).SetLoops(2, Loop::BackAndForth);
    TweenLocalY(tank, 700, 1);
    RunSeconds(1.1);
    EXPECT_EQ(balls[7]->object().LocalPosition(), place);

    for (const Ref<Body>& ball : balls)
        ball->Release();
    RunSeconds(1);
    EXPECT_LT(Length(balls[7]->object().LocalPosition() - place), 3);
}

// The bubble grows to radius 200 and falls from x 340 onto the sleeper, which spans 300 to 500. To
// get past, it has to be 300 from the sleeper's centre, so at x 100 or less, and it rests at -1000
// + 200 = -800.
TEST_F(InATank, AColliderGrowsWithItsObjectAndASleeperStaysWhileOthersFall)
{
    const Ref<Object> sleeper = Add("Sleeper [Body] [CircleCollider radius=100]", {400, 0});
    sleeper->Get<Body>()->Sleep();
    const Ref<Object> bubble = Add("Bubble scale=0 [Body] [CircleCollider radius=100]", {340, 600});
    TweenScale(bubble, 2, 0.3f);
    RunSeconds(8);
    EXPECT_NEAR(bubble->LocalPosition().y, -800, 4);
    EXPECT_LT(bubble->LocalPosition().x, 200);
    EXPECT_EQ(sleeper->LocalPosition(), Vec3(400, 0));

    // The body goes before the floor does: without it nothing pulls the bubble down, while the
    // woken sleeper falls past -1200, the floor's former underside.
    bubble->Get<Body>()->Remove();
    tank->Get("Floor")->Destroy();
    sleeper->Get<Body>()->WakeUp();
    RunSeconds(2);
    EXPECT_NEAR(bubble->LocalPosition().y, -800, 4);
    EXPECT_LT(sleeper->LocalPosition().y, -1200);
}

TEST_F(InATank, ATriggerSeesWhatCodeMovesAndWhatIsSwitchedOrDestroyed)
{
    const Ref<Object> hook = Add("Hook [CircleCollider radius=100 isTrigger]");
    const Ref<Object> fish = Add("Fish size=100,100 [BoxCollider isTrigger]", {300, 0});
    const Ref<Object> bubble = Add("Bubble [Body] [CircleCollider enabled=false]");
    bubble->Get<Body>()->Sleep();
    Note(hook, &Contacts::onEntered, "entered");
    Note(hook, &Contacts::onInside, "inside");
    Note(hook, &Contacts::onLeft, "left");
    Note(fish, &Contacts::onEntered, "fish entered");
    EXPECT_THAT(NotesOfAFrame(), IsEmpty());

    // Moved to 140, the fish has its left edge at 90, within the hook's radius of 100. The move is
    // made inside the step, and the same frame already reports it to both sides.
    Physics::Stepping().Add({&*fish, [fish](float) { fish->SetAnchoredPosition({140, 0}); }});
    EXPECT_THAT(NotesOfAFrame(), ElementsAre("entered Fish", "fish entered Hook", "inside Fish"));
    bubble->Get<Collider>()->SetEnabled(true);
    fish->Destroy();
    // Leaving is told before entering. The fish no longer exists and so has no name to give,
    // unlike the bubble below, which is merely switched off.
    EXPECT_THAT(NotesOfAFrame(), ElementsAre("left none", "entered Bubble", "inside Bubble"));
    EXPECT_THAT(NotesOfAFrame(), ElementsAre("inside Bubble"));
    bubble->Get<Collider>()->SetEnabled(false);
    EXPECT_THAT(NotesOfAFrame(), ElementsAre("left Bubble"));
}

// The car overlaps both circles from the start. Its note is added before the handler that switches
// the collider off, so First is still written down, and Second must not follow.
TEST_F(InATank, WhatAHandlerSwitchesOffMeetsNothingMoreInThatStep)
{
    const Ref<Object> car = Add("Car size=100,100 [BoxCollider]");
    for (const char* name : {"First", "Second"})
        Add(fmt::format("{} [CircleCollider isTrigger]", name));
    Note(car, &Contacts::onEntered, "entered");
    ContactsOf(*car).onEntered.Add(Unowned([car](Ref<Object>) { car->Get<Collider>()->SetEnabled(false); }));
    EXPECT_THAT(NotesOfAFrame(), ElementsAre("entered First"));
}

// The arch's opening is 200 high, so a ray up the middle from -100 needs 300 to meet it, and 290
// meets nothing. From 250 the ray starts inside the arch and still meets it. Far shows that
// triggers count too.
TEST_F(InATank, ARayMeetsTheFirstColliderWithinItsLength)
{
    Add("Far [CircleCollider radius=100 isTrigger]", {0, 600});
    Add("Arch turn=0,180,0 [PolygonCollider points=-200,0,-100,0,-100,200,100,200,100,0,200,0,200,300,-200,300]");
    const std::tuple<Vec2, float, std::string> cases[] = {
        {{0, -100}, 290, ""},  {{0, -100}, 2000, "Arch"}, {{150, -100}, 110, "Arch"},
        {{0, 250}, 1, "Arch"}, {{0, 350}, 2000, "Far"},   {{300, 0}, 2000, "Lid"},
    };
    for (const auto& [from, length, name] : cases) {
        // The direction has length 2, which must not stretch the ray: 290 doubled would reach the
        // arch in the first case.
        const auto met = Physics::CastRay(from / kCanvasUnitsPerWorldUnit, {0, 2}, length / kCanvasUnitsPerWorldUnit);
        EXPECT_EQ(met ? met->object().name : "", name) << from.x << "," << from.y;
    }
}

} // namespace
} // namespace engine
