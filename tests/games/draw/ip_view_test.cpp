/*
 * Checks how the mascot's view turns messages into animation and movement. The tests build the
 * view with a test puppet, send it codes or walks and compare the animation's name, the pose or
 * the position after set times. The level has to be chosen before the view is built, and a frame
 * has to run before the first message.
 */
#include "games/draw/view/ip_view.h"

#include "games/draw/data/game_data_manager.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {
namespace {

class MascotTest : public EngineTest, protected DrawingWords
{
protected:
    /// Every animation of this mascot takes a second.
    static Ref<Puppet> BathroomMascot()
    {
        GameDataManager::GetInstance().SetLevelId(3, 1);
        const Ref<Object> view =
            Scene::Build("IP [Zelto.Draw.IPView]\n  Charactor [Puppet figure=Tests/Puppets/mascot]");
        RunFrames(1);
        return view->Get<Puppet>("Charactor");
    }

    RecordingHost host;
};

TEST_F(MascotTest, ACodeSaysWhatPlaysWhetherItLoopsAndWhatFollows)
{
    // The names are those at the start, after 1.5 and after 2.5 seconds; the last column tells
    // whether the figure still moves after about 4. Only code 3 heeds the wish to loop: 10200
    // loops unasked and 10202 stops although asked. 10201 goes over to idle2 after one second, 16
    // to idle only after two, and the unknown 999 falls back to idle.
    const struct
    {
        int code;
        bool asksForLoop;
        const char *first, *after1500ms, *after2500ms;
        bool stillMoves;
    } kCases[] = {
        {3, false, "walk", "walk", "walk", false},
        {3, true, "walk", "walk", "walk", true},
        {10200, false, "idle", "idle", "idle", true},
        {10202, true, "speak_2", "speak_2", "speak_2", false},
        {10201, false, "speak_1", "idle2", "idle2", true},
        {10201, true, "speak_1", "idle2", "idle2", true},
        {16, false, "idle_happy", "idle_happy", "idle", true},
        {999, false, "idle", "idle", "idle", true},
    };
    const Ref<Puppet> mascot = BathroomMascot();
    EXPECT_EQ(mascot->Current(), "idle");
    for (const auto& [code, asksForLoop, first, after1500ms, after2500ms, stillMoves] : kCases) {
        SCOPED_TRACE(fmt::format("{} {}", code, asksForLoop));
        Mascot(code, asksForLoop);
        EXPECT_EQ(mascot->Current(), first);
        RunSeconds(1.5);
        EXPECT_EQ(mascot->Current(), after1500ms);
        RunSeconds(1);
        EXPECT_EQ(mascot->Current(), after2500ms);
        // Brings the time to 4.1 seconds, past the one-second animations and their followers'
        // start.
        RunSeconds(1.6);
        // A point 100 units from the last part's origin also shows a mere rotation, which the
        // origin itself would not.
        const auto crown = [&] { return mascot->Pose().back().transform * Vec2{0, 100}; };
        const Vec2 before = crown();
        RunSeconds(0.05);
        EXPECT_EQ(crown() != before, stillMoves);
    }
}

TEST_F(MascotTest, ANewCodeDropsWhatWasToFollowTheOldOne)
{
    const Ref<Puppet> mascot = BathroomMascot();
    // These two codes have a follower. They are interrupted at 0.5 seconds, before it is due, and
    // the 3 seconds after would let a forgotten one show.
    for (const int code : {16, 10201}) {
        Mascot(code);
        RunSeconds(0.5);
        Mascot(3, Looping);
        RunSeconds(3);
        EXPECT_EQ(mascot->Current(), "walk");
    }
}

TEST_F(MascotTest, AWalkTakesTwoSeconds)
{
    const Ref<Puppet> mascot = BathroomMascot();
    Send(CMD_IP_WALK, Vec2{530, 0});
    RunSeconds(1.9);
    EXPECT_LT(mascot->object().LocalPosition().x, 530);
    RunSeconds(0.1);
    EXPECT_FLOAT_EQ(mascot->object().LocalPosition().x, 530);
}

TEST_F(MascotTest, RequestsOfAnotherShapeAreIgnored)
{
    const Ref<Puppet> mascot = BathroomMascot();
    // A bare number is not the shape that a change of state needs, and the other two messages
    // carry nothing.
    Send(CMD_IP_CHANGE_STATE, 3);
    Send(CMD_IP_CHANGE_STATE);
    Send(CMD_IP_WALK);
    EXPECT_EQ(mascot->Current(), "idle");
}

TEST_F(MascotTest, WithoutItsBundleItSaysSoOnceAndIgnoresRequests)
{
    GameDataManager::GetInstance().SetLevelId(0, 1);
    const Ref<IPView> view = Scene::Build("IP [Zelto.Draw.IPView]")->Get<IPView>();
    RunFrames(1);
    Mascot(10200);
    // Loading nothing and announcing it again must not repeat the complaint.
    SkeletonBundleLoader::LoadBundles(*view, {}, {}, true);
    Send(CMD_LOADED_SKELETON);
    RunFrames(2);
    Mascot(10200);
    Send(CMD_IP_WALK, Vec2{530, 0});
    EXPECT_THAT(host.errors, testing::ElementsAre("The level's bundles have no figure pancake_ip"));

    view->object().Destroy();
    // The destroyed view must have withdrawn its three listeners, or a later message would reach
    // an object that is gone.
    for (const InternalEvt event : {CMD_LOADED_SKELETON, CMD_IP_CHANGE_STATE, CMD_IP_WALK})
        EXPECT_FALSE(EventManager::HasListener(event));
}

} // namespace
} // namespace Zelto::Draw
