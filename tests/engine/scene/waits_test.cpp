/*
 * Checks when tasks, routines, tweens and answers from workers run, in what order, and what ends
 * them. Probes note their steps in one shared diary; a test runs frames or seconds and then
 * compares the diary. Each comparison covers only what was noted since the one before. The small
 * routines at the top are the building blocks: one runs a deed between two notes, the others wait
 * for a routine, a failure or a worker.
 */
#include "engine/base/random.h"
#include "engine/motion/tween.h"
#include "tests/support/probe.h"

#include <future>
#include <set>

namespace engine {
namespace {

using Waits = EngineTest;
using AnswersThreads = EngineTest;

// The deed runs inside the routine's first step, which Start carries out at once. If it throws,
// neither "after" nor "resumed" is noted.
Routine Between(Probe& probe, std::function<void()> deed)
{
    probe.Note("before");
    deed();
    probe.Note("after");
    co_await NextFrame();
    probe.Note("resumed");
}

Routine Follow(Probe& probe, TaskHandle other, std::string what)
{
    co_await other;
    probe.Note(what);
}

// The failure thrown by the deed comes out of co_await like one from a plain call, so it can be
// caught here and the routine goes on.
Routine CatchInner(Probe& probe)
{
    co_await probe.NoteAfter(1, "inner");
    try {
        co_await Between(probe, [] { Fail("from inside"); });
    } catch (const Failure& failure) {
        probe.Note(failure.what());
    }
    co_await EndOfFrame();
    probe.Note("end of frame");
}

Routine NoteWorkersResult(Probe& probe)
{
    probe.Note(co_await OnWorker([] { return std::string("result"); }));
}

} // namespace

TEST_F(EngineRule, R05_HidingEndsTasksAndRoutinesForGoodButNotTweens)
{
    // One probe has its object hidden, the other is only disabled. Both note "hidden", but only
    // the hidden object loses its task and routine.
    const Ref<Probe> hidden = Probe::Make("Hidden"), off = Probe::Make("Off");
    for (const Ref<Probe>& probe : {hidden, off}) {
        probe->After(1, probe->Noting("task"));
        probe->Start(probe->NoteAfter(1, "routine"));
    }
    TweenLocalX(hidden->object(), 100, 0.5f);

    hidden->SetActive(false);
    off->SetEnabled(false);
    // This call is refused, not put off: it is missing from the diary even after the object is
    // shown again.
    hidden->After(0.1, hidden->Noting("asked while hidden"));
    RunSeconds(0.5);
    EXPECT_EQ(hidden->object().LocalPosition().x, 100);
    hidden->SetActive(true);
    RunSeconds(2);

    EXPECT_DIARY("Hidden hidden", "Off hidden", "Hidden shown", "Off task", "Off routine");
}

TEST_F(EngineRule, R06_TheThreeKindsOfWaitEndByDifferentMeans)
{
    const Ref<Probe> probe = Probe::Make("A");
    // Starts one wait of each kind, does the deed and tells by the diary which of them still end.
    // What the deed itself made the probe note, such as "hidden", is thrown away first.
    const auto survivorsOf = [&](const std::function<void()>& deed) {
        probe->After(1, probe->Noting("task"));
        probe->Start(probe->NoteAfter(1, "routine"));
        TweenWait(1, probe->Noting("tween"));
        deed();
        Probe::TakeDiary();
        RunSeconds(2);
    };

    survivorsOf(KillAllTweens);
    EXPECT_DIARY("A task", "A routine");
    survivorsOf([&] { probe->StopTasks(); });
    EXPECT_DIARY("A tween");
    // This has to come last, because the probe stays hidden and would refuse the task of a further
    // round.
    survivorsOf([&] { probe->SetActive(false); });
    EXPECT_DIARY("A tween");
}

TEST_F(EngineRule, R07_ARoutineRunsAtOnceAndATaskNeverInTheSameFrame)
{
    const Ref<Probe> probe = Probe::Make("A");
    probe->notesFrames = true;
    // The script runs once, at the first "A frame"; the second frame shows no new "before". A
    // negative delay counts like zero, and both wait for the next frame in the order asked.
    Probe::script["A frame"] = [](Probe& it) {
        it.After(0, it.Noting("zero"));
        it.After(-5, it.Noting("negative"));
        it.Start(Between(it, [] {}));
        it.Note("call over");
    };

    RunFrame();
    EXPECT_DIARY("A frame", "A before", "A after", "A call over");
    RunFrame();
    EXPECT_DIARY("A frame", "A zero", "A negative", "A resumed");
}

TEST_F(EngineRule, R08_AStepThatEndsItsOwnOwnerRunsOnAndWhatItStartsLives)
{
    const Ref<Probe> a = Probe::Make("A"), b = Probe::Make("B");

    // StopTasks ends the routine that is just running: its step still reaches "after", but
    // "resumed" never comes. The task asked for after the stop is not touched by it.
    a->Start(Between(*a, [&] { a->StopTasks(), a->After(0, a->Noting("new task")); }));
    RunFrames(2);
    EXPECT_DIARY("A before", "A after", "A new task");

    // The new task is given to b, since a is gone by then. The destroyed owner's step still runs
    // to its end.
    a->Start(Between(*a, [&] { a->object().Destroy(), b->After(0, b->Noting("new task")); }));
    RunFrames(2);
    EXPECT_DIARY("A before", "A hidden", "A destroyed", "A after", "B new task");

    // Both waits are due together, and the first kills the second before its turn. The tween that
    // it starts after the killing lives on.
    TweenWait(0.1f, Unowned([&] { KillAllTweens(), TweenWait(0.1f, b->Noting("new tween")); }));
    TweenWait(0.1f, b->Noting("killed"));
    RunSeconds(1);
    EXPECT_DIARY("B new tween");
}

TEST_F(EngineRule, R09_ATweenAndAWaitOfEqualLengthEndInOneFrameTheTweenFirst)
{
    const Ref<Probe> probe = Probe::Make("A");
    // The tween gets its length as a float and the wait as a double, so 0.1 is two slightly
    // different numbers. Both must still end in the same frame.
    for (const double seconds : {0.01, 0.1, 0.3, 0.5, 1.764, 3.132, 7.0, 33.3}) {
        const double begin = Clock::GameTime();
        probe->Start(probe->NoteAfter(seconds, "wait"));
        TweenLocalX(probe->object(), 5, float(seconds)).OnComplete(probe->Noting("tween"));

        RunUntil([] { return !Probe::diary.empty(); });

        EXPECT_DIARY("A tween", "A wait") << seconds;
        // The end may come a rounding error too early, or late by less than a sixtieth of a
        // second.
        EXPECT_THAT(Clock::GameTime() - begin - seconds, testing::AllOf(testing::Gt(-1e-9), testing::Lt(0.0166)));
    }
}

TEST_F(EngineRule, R15_AtTimeScaleZeroFramesGoOnAndWaitsStandStill)
{
    const Ref<Probe> probe = Probe::Make("A");
    probe->notesFrames = true;
    probe->After(0, probe->Noting("task"));
    TweenLocalX(probe->object(), 100, 0.01f);
    // A posted call needs a frame but no game time, so it runs at time scale zero, while the task
    // with delay 0 does not.
    RunNextFrame(probe->Noting("posted"));

    Clock::SetTimeScale(0);
    RunFrames(2);
    EXPECT_DIARY("A posted", "A frame", "A frame");
    EXPECT_EQ(Clock::FrameTime(), 0);
    EXPECT_EQ(probe->object().LocalPosition().x, 0);

    // One frame is longer than the tween's 0.01 seconds, so x goes from 0 to 100 at once.
    Clock::SetTimeScale(1);
    RunFrame();
    EXPECT_DIARY("A frame", "A task");
    EXPECT_EQ(probe->object().LocalPosition().x, 100);
}

TEST_F(Waits, AnAwaitedRoutineCostsNoFrameAndPassesItsFailureOn)
{
    const Ref<Probe> probe = Probe::Make("A");
    probe->Start(CatchInner(*probe));

    // The first wait takes the whole second, so the steps after it must all fit into the frame in
    // which it ends.
    RunSeconds(1);

    EXPECT_DIARY("A inner", "A before", "A from inside", "A end of frame");
}

TEST_F(Waits, WhoWaitsForAStoppedRoutineNeverGoesOn)
{
    const Ref<Probe> probe = Probe::Make("A");
    const TaskHandle stopped = probe->Start(probe->NoteAfter(1, "stopped"));
    probe->Start(Follow(*probe, stopped, "after stopped"));
    probe->Start(Follow(*probe, probe->Start(probe->NoteAfter(1, "finished")), "after finished"));

    // A stopped routine never finishes, so its follower is not woken, not even with a failure.
    stopped.Stop();
    RunSeconds(2);

    EXPECT_DIARY("A finished", "A after finished");
}

TEST_F(Waits, ARoutineOutlivesItsAuthorOnAnotherHost)
{
    const Ref<Probe> author = Probe::Make("Author"), host = Probe::Make("Host");
    // The routine belongs to the host on which it is started. The author only lends its method, so
    // its destruction does not end the wait.
    host->Start(author->NoteAfter(1, "goes on"));

    author->object().Destroy();
    RunSeconds(1);

    EXPECT_DIARY("Author hidden", "Author destroyed", "Author goes on");
}

TEST_F(Waits, AllPendingCallsOfOneOperationAreCancelledTogether)
{
    const Ref<Probe> probe = Probe::Make("A");
    probe->After(1, {probe.get(), &Probe::Remove});
    probe->After(2, {probe.get(), &Probe::Remove});
    probe->After(3, probe->Noting("other"));

    // A call is known by its object and method together, so this newly made pair matches both
    // pending ones and leaves the third alone.
    probe->CancelCalls({probe.get(), &Probe::Remove});
    RunSeconds(3);

    EXPECT_DIARY("A other");
}

TEST_F(Waits, WholeNumberDrawsCoverExactlyTheirRange)
{
    // With 200 draws from three numbers, the chance that one is missing is negligible, so the set
    // shows the whole range. The first bound is included and the second is not, also when they are
    // reversed: (4, 1) gives 2, 3, 4. Equal bounds give that number.
    const auto drawn = [](int a, int b) {
        std::set<int> numbers;
        for (int i = 0; i < 200; ++i)
            numbers.insert(RandomInt(a, b));
        return numbers;
    };
    EXPECT_THAT(drawn(1, 4), testing::ElementsAre(1, 2, 3));
    EXPECT_THAT(drawn(2, 2), testing::ElementsAre(2));
    EXPECT_THAT(drawn(4, 1), testing::ElementsAre(2, 3, 4));
}

TEST_F(AnswersThreads, FallDueInFixedFramesAndInTheOrderAsked)
{
    const Ref<Probe> probe = Probe::Make("A");
    std::promise<void> secondIsDone;
    // One second is 60 frames here: the slow answer is still absent after 1 + 58 frames and comes
    // in the next.
    SetAnswerDelay("slow", 1);
    RunOnWorker([] {}, probe->Noting("slow"), "slow");
    // This job can only end after the second one, yet its answer must come first. The two have to
    // run at the same time, or the wait would never end.
    RunOnWorker([&] { secondIsDone.get_future().wait(); }, probe->Noting("first"));
    RunOnWorker([&] { secondIsDone.set_value(); }, probe->Noting("second"));
    // A job that fails still gets its answer called, and its message goes to the errors.
    RunOnWorker([] { Fail("on a worker"); }, probe->Noting("failed"));
    Answer::Expect("dropped");
    probe->Start(NoteWorkersResult(*probe));

    RunFrame();
    EXPECT_DIARY("A first", "A second", "A failed", "A result");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("on a worker"));
    RunFrames(58);
    EXPECT_DIARY();
    RunFrame();
    EXPECT_DIARY("A slow");
}

} // namespace engine
