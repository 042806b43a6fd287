/*
 * Drives a car over a map with a closed lake and checks its way, its speed and where it stops.
 * DriveTo moves the target, which sets the follower going, and watches the car in each frame until
 * it has arrived. The follower works in world units, while the tests place and measure things in
 * canvas units.
 */
#include "engine/paths/path_follower.h"

#include "engine/device/screen.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class OnAMap : public EngineTest
{
protected:
    // The lake is 400 by 1200. This is 40 smaller on each side, so the car may cut a corner a
    // little without failing.
    static constexpr Rect kInsideLake{{-160, -560}, {160, 560}};

    /// Gives the canvas units driven.
    float DriveTo(Vec2 place)
    {
        map->Get("Target")->SetAnchoredPosition(place);
        EXPECT_FALSE(follower->HasArrived());
        float driven = 0;
        Vec2 last = car->AnchoredPosition();
        EXPECT_TRUE(RunUntil([&] {
            const Vec2 now = car->AnchoredPosition();
            EXPECT_FALSE(kInsideLake.Contains(now));
            // A top speed of 3 world units a second, shared among 60 frames, with a little room
            // for rounding. This has to come before the exchange below, which makes the present
            // place the last one.
            EXPECT_LT(Length(now - last), 3 * kCanvasUnitsPerWorldUnit / 60 + 0.1);
            driven += Length(now - std::exchange(last, now));
            return follower->HasArrived();
        }));
        return driven;
    }

    Ref<Object> map = Scene::Build(R"(
Canvas [Canvas]
  Map size=4000,4000 [WalkGrid cellSize=50]
    Lake size=400,1200 tag=closed [BoxCollider]
    Bush at=-500,300 size=300,900 [BoxCollider]
    Target at=-1000,0
    Car at=-1000,0 [PathFollower target=../Target topSpeed=3]
)")
                          ->Get("Map");
    // Found through map, and follower through car, so these three must stay in this order.
    Ref<Object> car = map->Get("Car");
    Ref<PathFollower> follower = car->Get<PathFollower>();
};

TEST_F(OnAMap, TheCarTakesAShortWayRoundWhatIsClosedAndReportsItsArrival)
{
    std::vector<Vec2> firstWay;
    bool wasToldOnArrival = false;
    // The follower may report more than once. The first way is kept, while the flag is overwritten
    // each time and so tells of the latest report.
    follower->onWayFound.Add({this, [&](const std::vector<Vec2>& way) {
                                  firstWay = firstWay.empty() ? way : firstWay;
                                  wasToldOnArrival = way.size() >= 2 && follower->HasArrived();
                              }});
    // The shortest way touches two corners of the lake: 1000 to the first, as 800 across and 600
    // along, then 400 and 1000 again.
    EXPECT_NEAR(DriveTo({1000, 0}), 2400, 150);
    EXPECT_LT(Length(car->AnchoredPosition() - Vec2{1000, 0}), 1);
    EXPECT_NEAR(firstWay.front().x, -1000 / kCanvasUnitsPerWorldUnit, 1e-3);
    RunSeconds(0.5);
    EXPECT_TRUE(wasToldOnArrival);
}

TEST_F(OnAMap, ItStopsAtTheEdgeOfWhatItCannotReach)
{
    DriveTo({150, 20});
    // The target lies in the lake, so the car goes to the middle of the nearest open cell: with
    // cells of 50, the first beyond the edge at 200 is at 225. Past the end of the map at 2000 it
    // is the last cell, at 1975.
    EXPECT_LT(Length(car->AnchoredPosition() - Vec2{225, 25}), 1);
    DriveTo({9000, 20});
    EXPECT_LT(Length(car->AnchoredPosition() - Vec2{1975, 25}), 1);
}

TEST_F(OnAMap, ItGetsOutOfAClosedAreaAndHoldsItsCourseWhileTheMapScrolls)
{
    // The car starts inside the lake and must still find a way out. Switched off, it stops where
    // it is, without rolling on.
    car->SetAnchoredPosition({100, 0});
    map->Get("Target")->SetAnchoredPosition({1000, 0});
    RunSeconds(0.5);
    follower->SetEnabled(false);
    const Vec2 stoppedAt = car->AnchoredPosition();
    RunSeconds(1);
    EXPECT_EQ(car->AnchoredPosition(), stoppedAt);

    follower->SetEnabled(true);
    for (int frame = 0; frame < 45; ++frame) {
        // The map moves by 20 in each frame, up to 880. The car's place is measured on the map, so
        // a course held in the world instead would soon drift beyond the 30 allowed.
        map->SetAnchoredPosition({0, float(frame) * 20});
        RunFrame();
        EXPECT_NEAR(car->AnchoredPosition().y, 0, 30);
    }
    EXPECT_TRUE(follower->HasArrived());
}

} // namespace
} // namespace engine
