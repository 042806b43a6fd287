/*
 * Runs tweens for exact stretches of time and compares the values they write with ones worked out
 * by hand. The tests use linear easing wherever a value halfway matters. A Probe supplies the
 * object to move and a diary in which the callbacks leave their names, so both the number and the
 * order of the calls are checked.
 */
#include "engine/motion/tween.h"
#include "engine/widgets/scroll_view.h"
#include "tests/support/probe.h"

namespace engine {
namespace {

class Tweens : public EngineTest
{
protected:
    float X() const { return object->LocalPosition().x; }
    // Linear, so that the place at any moment is a plain fraction of the way.
    Tween MoveX(float to, float seconds) const { return TweenLocalX(object, to, seconds).SetEase(Ease::Linear); }

    Ref<Probe> probe = Probe::Make("A");
    Ref<Object> object = probe->object();
};

} // namespace

TEST_F(EngineRule, R10_TwoTweensOnOnePropertyBothRunAndTheLaterWritesLast)
{
    const Ref<Object> object = Object::Make("A");
    // After one second the first tween writes 50 and the second -50, and the later made one has
    // the last word. Once that has ended, the first shows again: 75 at 1.5 seconds.
    TweenLocalX(object, 100, 2).SetEase(Ease::Linear);
    TweenLocalX(object, -50, 1);

    RunSeconds(1);
    EXPECT_EQ(object->LocalPosition().x, -50);
    RunSeconds(0.5);
    EXPECT_NEAR(object->LocalPosition().x, 75, 0.01);
}

TEST_F(Tweens, TakeTheirStartValueWhenTheyBeginToMoveAndLeaveOtherAxesAlone)
{
    MoveX(100, 1).SetDelay(1).OnStart(probe->Noting("start")).OnComplete(probe->Noting("complete"));
    TweenLocalY(object, 30, 2);
    RunSeconds(0.5);
    // The object is moved during the delay. The tween sets out from 50, not from 0, so half a
    // second into its run it is at 75. Nothing is noted before the delay is over.
    object->SetLocalPosition({50, 0});
    EXPECT_DIARY();

    RunSeconds(1);
    EXPECT_NEAR(X(), 75, 0.01);
    RunSeconds(0.5);
    EXPECT_EQ(object->LocalPosition(), Vec3(100, 30));
    EXPECT_DIARY("A start", "A complete");
}

TEST_F(Tweens, OfNoLengthSetTheValueAtOnceUnlessTheyAreMeantForLater)
{
    // The value is there at once, but the completion comes with the next frame. Inside a sequence
    // the same kind of tween has to wait for its turn.
    MoveX(5, 0).OnComplete(probe->Noting("complete"));
    EXPECT_EQ(X(), 5);
    RunFrame();
    EXPECT_DIARY("A complete");

    Sequence().AppendPause(1).Append(MoveX(9, 0));
    RunSeconds(0.9);
    EXPECT_EQ(X(), 5);
    RunSeconds(0.1);
    EXPECT_EQ(X(), 9);
}

TEST_F(Tweens, LoopFromTheStartOrThereAndBack)
{
    const Tween endless = MoveX(100, 1).SetLoops(kEndless);
    // Each round starts from 0 again, so a quarter into the eleventh X is 25. Kill leaves it
    // there, and the next tween sets out from 25.
    RunSeconds(10.25);
    EXPECT_NEAR(X(), 25, 0.01);
    endless.Kill();

    // The two loops are one way there and one way back. At 1.25 seconds X has come back from 125
    // to 100, and it ends where it began.
    MoveX(125, 1).SetLoops(2, Loop::BackAndForth).OnComplete(probe->Noting("complete"));
    RunSeconds(1.25);
    EXPECT_NEAR(X(), 100, 0.01);
    RunSeconds(0.75);
    EXPECT_NEAR(X(), 25, 0.01);
    EXPECT_DIARY("A complete");
}

TEST_F(Tweens, StandStillWhilePaused)
{
    const Tween tween = MoveX(100, 1).Pause();
    RunSeconds(3);
    tween.Resume();
    RunSeconds(0.5);

    EXPECT_NEAR(X(), 50, 0.01);
}

TEST_F(Tweens, ASequenceMissesNoCallInOneVeryLongFrame)
{
    Sequence()
        .Append(MoveX(100, 1))
        .Join(TweenScale(object, 2, 0.5f))
        .AppendCall(probe->Noting("round"))
        .Append(MoveX(0, 1))
        .SetLoops(kEndless);

    // A round takes two seconds, as the joined scaling runs beside the first move. The calls fall
    // at 1, 3 and 5 seconds, all inside this one frame, and the last quarter second takes X from
    // 100 back to 75.
    RunFrame(5.25);

    EXPECT_DIARY("A round", "A round", "A round");
    EXPECT_NEAR(X(), 75, 0.01);
}

TEST_F(Tweens, ASequenceInsideALoopingOnePlaysInEveryRound)
{
    // A round is one second of moving and one of pause. At 4.5 seconds the third round is half way
    // through its move, which again sets out from 0, and the inner call has come at 1 and 3.
    Sequence().Append(Sequence().Append(MoveX(100, 1)).AppendCall(probe->Noting("inner"))).AppendPause(1).SetLoops(3);

    RunSeconds(4.5);

    EXPECT_DIARY("A inner", "A inner");
    EXPECT_NEAR(X(), 50, 0.01);
}

TEST_F(Tweens, TheMembersOfASequenceEndWithItAndAPausedOneWithItsObject)
{
    // The member has not begun when everything is killed, yet it must not stay alive without its
    // sequence. The paused sequence ends as soon as its object is destroyed, with no frame in
    // between.
    const Tween member = MoveX(100, 1);
    Sequence().AppendPause(1).Append(member);
    RunFrame();
    KillAllTweens();
    RunFrame();
    EXPECT_FALSE(member.IsAlive());

    const Tween paused = Sequence().Append(MoveX(100, 1)).Pause();
    object->Destroy();
    EXPECT_FALSE(paused.IsAlive());
}

TEST_F(Tweens, OfWhatOutlivesTheSceneAreSparedWhenAllAreKilled)
{
    const Ref<Object> curtain = Object::Make("Curtain");
    const Ref<Object> panels[] = {Object::Make("Left", curtain), Object::Make("Right", curtain)};
    // Keeping the curtain spares the tweens of its children as well, including the sequence that
    // is still in its pause. The tween on the ordinary object is killed before it moves.
    Scene::KeepAcrossLoads(*curtain);
    TweenLocalX(panels[0], 100, 1);
    Sequence().AppendPause(0.5f).Append(TweenLocalX(panels[1], 100, 0.5f));
    MoveX(100, 1);
    KillAllTweens();
    RunSeconds(2);

    EXPECT_EQ(panels[0]->LocalPosition().x, 100);
    EXPECT_EQ(panels[1]->LocalPosition().x, 100);
    EXPECT_EQ(X(), 0);
}

TEST_F(Tweens, EndSilentlyWhenKilledOrWhenTheirObjectIsDestroyed)
{
    const Ref<Object> other = Object::Make("Other");
    const Action done = probe->Noting("complete");
    const Tween tweens[] = {
        MoveX(1, 1).OnComplete(done), Sequence().AppendPause(0.5f).Append(MoveX(1, 1)).OnComplete(done),
        TweenScale(other, 2, 1).OnComplete(done), Sequence().Append(TweenScale(other, 2, 1)).SetLoops(kEndless)};

    // KillTweens also finds the sequence that has a member on the object, although that member is
    // still waiting. Destroying the other object ends the remaining two, the endless one included.
    KillTweens(object);
    other->Destroy();
    RunSeconds(2);

    EXPECT_DIARY();
    for (const Tween& tween : tweens)
        EXPECT_FALSE(tween.IsAlive());
}

TEST_F(Tweens, TurnTheShortestWayOrAsGiven)
{
    // From -10 to 30 the short way passes 10. As given, the start is read as 350, so half way lies
    // at (350 + 30) / 2 = 190.
    for (const auto& [turn, halfWay] : {std::pair{Turn::Shortest, 10.f}, {Turn::AsGiven, 190.f}}) {
        object->SetAngles({0, 0, -10});
        TweenAngles(object, {0, 0, 30}, 1, turn).SetEase(Ease::Linear);
        RunSeconds(0.5);
        EXPECT_NEAR(object->Angles().z, halfWay, 0.01);
        KillAllTweens();
    }
}

TEST_F(Tweens, APathKeepsOneSpeedAndAShakeComesBackToRest)
{
    // The path is 400 long, so half the time covers 200: the first leg of 100 and then 100
    // upwards. With equal time for each leg, y would still be 0.
    TweenLocalPath(object, {{0, 0}, {100, 0}, {100, 300}}, 1).SetEase(Ease::Linear);
    RunSeconds(0.5);
    EXPECT_NEAR(object->LocalPosition().y, 100, 0.01);
    RunSeconds(0.5);

    // The shake has no strength in y, so y must not stir at all, and in the end both axes are back
    // exactly, without a rest of the shaking.
    ShakePosition(object, 1, {.strength = {20, 0, 0}});
    RunSeconds(0.1);
    EXPECT_NE(X(), 100);
    EXPECT_EQ(object->LocalPosition().y, 300);
    RunSeconds(0.9);
    EXPECT_EQ(object->LocalPosition(), Vec3(100, 300));
}

TEST_F(Tweens, AJumpMakesItsArcsAndLands)
{
    // Two arcs of height 120 are added to the straight line to 400,40. The first peak is at 10 +
    // 120 = 130, the landing between them at 20, the second peak at 30 + 120 = 150.
    TweenLocalJump(object, {400, 40}, 120, 2, 1);
    for (const Vec2 expected : {Vec2{100, 130}, Vec2{200, 20}, Vec2{300, 150}, Vec2{400, 40}}) {
        RunSeconds(0.25);
        EXPECT_LT(Length(object->LocalPosition() - expected), 0.1) << expected.x;
    }
}

TEST_F(Tweens, AnAddedTurnGoesAboutTheOwnAxes)
{
    // In the first case the half turn about z has flipped the object's own x axis, so adding 45
    // takes x from 135 down to 90. The second turns by more than a full circle: 30 - 400 = -370,
    // which is 350.
    const Vec3 cases[][3] = {{{135, 0, 180}, {45, 0, 0}, {90, 0, 180}},
                             {{0, 180, 30}, {0, 0, -400}, {0, 180, 350}},
                             {{}, {0, 200, 0}, {0, 200, 0}}};
    for (const auto& [from, by, to] : cases) {
        object->SetAngles(from);
        TweenTurnBy(object, by, 1);
        RunSeconds(1);
        Vec3 miss = object->Angles() - to;
        // The remainder by 360 makes angles that differ by full circles equal, such as -10 and
        // 350.
        for (int axis = 0; axis < 3; ++axis)
            EXPECT_NEAR(std::remainder(miss[axis], 360), 0, 0.01) << from.x << " " << from.y << " axis " << axis;
    }
}

TEST_F(Tweens, KilledAtItsEndItHasItsLastValueButNoCompletion)
{
    // KillAtEnd skips the delay and the whole way. For a swing there and back the last value is
    // the start, 100, not the far end at 300.
    MoveX(100, 1).SetDelay(1).OnComplete(probe->Noting("complete")).KillAtEnd();
    EXPECT_EQ(X(), 100);
    const Tween swing = MoveX(300, 1).SetLoops(2, Loop::BackAndForth);
    RunSeconds(0.5);
    swing.KillAtEnd();
    RunSeconds(2);
    EXPECT_EQ(X(), 100);
    EXPECT_DIARY();
}

TEST_F(Tweens, InRealTimeItGoesOnWhileTheGameStands)
{
    Clock::SetTimeScale(0);
    // Real time that passes before the tween is made must not count, nor must the 50 paused
    // frames. That leaves 20 + 10 frames, half a second, and so half of 60.
    RunFrames(100);
    const Tween tween = MoveX(60, 1).InRealTime();
    RunFrames(20);
    tween.Pause();
    RunFrames(50);
    tween.Resume();
    RunFrames(10);
    EXPECT_NEAR(X(), 30, 0.01);
}

TEST_F(Tweens, StartedAnewInEveryFrameItStillArrives)
{
    // A tween lasts about sixty frames here, so none gets to its end before newer ones join it.
    // Each sets out from where the object stands, and together they must still reach -90, read as
    // 270.
    for (int frame = 0; frame < 300; ++frame) {
        TweenAngles(object, {0, 0, -90}, 1);
        RunFrame();
    }
    EXPECT_NEAR(object->Angles().z, 270, 0.1);
}

TEST_F(Tweens, AScrollPositionWinsOverTheView)
{
    const Ref<Object> list =
        Scene::Build("List [ScrollView horizontal]\n  View size=100,100\n    Content size=500,100");
    // The content is 400 wider than its view and starts in the middle, at scroll position 0.5.
    // Half way to 1 is 0.75, which puts it at 200 - 0.75 * 400 = -100.
    TweenScrollX(list->Get<ScrollView>(), 1, 1).SetEase(Ease::Linear);
    RunSeconds(0.5);
    EXPECT_NEAR(list->Get("View/Content")->AnchoredPosition().x, -100, 0.1);
}

} // namespace engine
