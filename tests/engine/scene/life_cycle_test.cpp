/*
 * Pins down the order in which objects are created, shown, started, hidden and destroyed, and what
 * a change of scene or a failure does to that order. Probes write their steps into a shared diary,
 * and a script entry lets a test act in the middle of a step. A diary check covers what was
 * written since the previous one, so its place among the calls is part of the test.
 */
#include "engine/motion/tween.h"
#include "engine/scene/find_by_class.h"
#include "engine/scene/template.h"
#include "tests/support/probe.h"

namespace engine {

using testing::ElementsAre;
using testing::HasSubstr;
using LifeCycle = EngineTest;

// Objects under a hidden page can be found, but their created step waits for the first showing. A
// parent comes before its child, and a second showing does not create again.
TEST_F(EngineRule, R01_CreatedRunsInsideTheCallThatFirstShowsTheObject)
{
    const Ref<Object> page = Scene::Build("Page hidden [Probe]\n  Part [Probe]");
    RunFrames(2);
    EXPECT_TRUE(Scene::Find("Page/Part")->Find<Probe>());
    EXPECT_DIARY();

    page->SetActive(true);
    EXPECT_DIARY("Page created", "Page shown", "Part created", "Part shown");

    page->SetActive(false);
    page->SetActive(true);
    EXPECT_DIARY("Page hidden", "Part hidden", "Page shown", "Part shown");
}

TEST_F(EngineRule, R02_AllCreatedStepsComeBeforeAnyStartedStepAndThatBeforeFrames)
{
    Scene::Build("A [Probe notesFrames]\nB [Probe]");
    EXPECT_DIARY("A created", "A shown", "B created", "B shown");

    // Late is built during the frame steps: it starts within the same frame but gets its own frame
    // step only in the next. A script entry runs once, so the second frame builds no other Late.
    Probe::script["A frame"] = [](Probe&) { Scene::Build("Late [Probe notesFrames]"); };
    RunFrame();
    EXPECT_DIARY("A started", "B started", "A frame", "Late created", "Late shown", "Late started");
    RunFrame();
    EXPECT_DIARY("A frame", "Late frame");
}

TEST_F(EngineRule, R03_LoadingASceneOnlyAsksForIt)
{
    const Ref<Probe> old = Probe::Make("Old");
    old->After(0, [&] { Scene::Load("Tests/Scenes/New"); });
    old->After(0, old->Noting("later in the frame"));

    RunFrame();
    EXPECT_DIARY("Old later in the frame");
    EXPECT_TRUE(old);

    RunFrame();
    EXPECT_FALSE(old);
    EXPECT_EQ(Scene::Name(), "Tests/Scenes/New");
}

// All of the old scene's steps come before the first of the new one. The tween proves it:
// KillAllTweens() runs while the old scene is torn down, and a tween made in the new scene's
// created step survives.
TEST_F(EngineRule, R04_TheOldSceneIsGoneBeforeTheNewOneIsCreated)
{
    Scene::Load("Tests/Scenes/Old");
    // Probe::Make() runs a frame itself, since the load asked for above has happened by the time
    // it returns.
    const Ref<Probe> kept = Probe::Make("Kept");
    EXPECT_FALSE(kept) << "not kept yet, so the first switch took it";
    const Ref<Probe> watcher = Probe::Make("Watcher");
    Scene::KeepAcrossLoads(watcher->object());
    Scene::Loaded().Add(watcher->Noting("told"));
    Tween newTween;
    Probe::script["Child destroyed"] = [](Probe&) { KillAllTweens(); };
    Probe::script["New created"] = [&](Probe&) { newTween = TweenWait(1); };

    Scene::Load("Tests/Scenes/New");
    RunFrame();

    EXPECT_DIARY("Old hidden", "Child hidden", "Old destroyed", "Child destroyed", "New created", "New shown",
                 "Watcher told", "New started");
    EXPECT_TRUE(newTween.IsAlive());
}

TEST_F(EngineRule, R14_ADestroyedObjectIsAbsentForEverybodyAtOnce)
{
    const Ref<Object> row = Scene::Build("Row\n  A [Probe]\n    Inner\n  B\n  C");
    const Ref<Probe> a = row->Get<Probe>("A");
    const Ref<Object> inner = row->Get("A/Inner");
    const Action callback = a->Noting("called");
    Probe::TakeDiary();

    a->object().Destroy();

    // The action belongs to the destroyed probe, so calling it does nothing and the diary has no
    // "A called".
    callback();
    EXPECT_DIARY("A hidden", "A destroyed");
    EXPECT_FALSE(a || inner || Scene::Find("Inner") || Scene::First<Probe>());
    EXPECT_EQ(row->ChildCount(), 2);
    EXPECT_EQ(row->Child(0)->name, "B");
    EXPECT_THROW(inner->SetActive(true), Failure);

    for (const Ref<Object>& child : row->Children())
        child->Destroy();
    EXPECT_EQ(row->ChildCount(), 0);
}

TEST_F(EngineRule, R18_NamesCompareExactlyButAssetPathsIgnoreCase)
{
    const Ref<Object> badge = Template::Load("TESTS/scenes/Badge")->Copy();

    EXPECT_EQ(badge->name, "Badge(Clone)");
    EXPECT_TRUE(badge->Find("Pin"));
    EXPECT_FALSE(badge->Find("pin"));
}

// Failures in a started step and in a routine are logged, and the steps after them still run.
// Send() is called by the test itself, so there the failure reaches the caller and the second
// handler is not called.
TEST_F(EngineRule, R20_AFailureEndsOnlyWhatTheEngineCalled)
{
    Scene::Build("A [Probe]\nB [Probe]");
    const Ref<Probe> b = Scene::Find("B")->Get<Probe>();
    Probe::script["A started"] = [](Probe& a) { a.Get("Missing"); };
    Probe::script["B first"] = [](Probe&) { Fail("in a routine"); };
    b->Start(b->NoteAfter(0, "first"));
    b->After(0, b->Noting("second"));
    Probe::TakeDiary();

    RunFrames(3);

    EXPECT_DIARY("A started", "B started", "B first", "B second");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no object \"Missing\" under \"A\""), "in a routine"));

    Event<> bus;
    bus.Add([] { Fail("in a handler"); });
    bus.Add(b->Noting("heard"));
    EXPECT_THROW(bus.Send(), Failure);
    EXPECT_DIARY();
}

TEST_F(LifeCycle, TheEnabledFlagHoldsBackAllStepsButCreated)
{
    const Ref<Probe> probe = Scene::Build("A [Probe notesFrames]")->Get<Probe>();
    probe->SetEnabled(false);
    RunFrames(2);
    EXPECT_DIARY("A created", "A shown", "A hidden");

    probe->SetEnabled(true);
    RunFrame();
    EXPECT_DIARY("A shown", "A started", "A frame");

    probe->Remove();
    RunFrame();
    EXPECT_DIARY("A hidden", "A destroyed");
    EXPECT_TRUE(Scene::Find("A") && !probe);
}

// Neither object is ever shown, so neither gets a hidden step, and the children are not even
// created.
TEST_F(LifeCycle, WhatHidesOrDestroysItselfInItsCreatedStepTakesItsChildrenAlong)
{
    Probe::script["Shy created"] = [](Probe& it) { it.SetActive(false); };
    Probe::script["Brief created"] = [](Probe& it) { it.object().Destroy(); };

    Scene::Build("Shy [Probe]\n  A [Probe]\nBrief [Probe]\n  B [Probe]");
    RunFrame();

    EXPECT_DIARY("Shy created", "Brief created", "Brief destroyed");
}

TEST_F(LifeCycle, ATearDownMayDestroyItsOwnParentAndMakeNewObjects)
{
    const Ref<Object> outer = Scene::Build("Outer [Probe]\n  Inner [Probe]");
    Ref<Object> made;
    Probe::script["Inner destroyed"] = [&](Probe& inner) {
        made = Object::Make("Made", inner.object());
        outer->Destroy();
    };

    outer->Get("Inner")->Destroy();
    RunFrame();

    EXPECT_FALSE(made || outer);
    EXPECT_THAT(Scene::TopLevelObjects(), testing::IsEmpty());
}

// Each destroyed step hands the dying object one more child. A list of children taken once at the
// start would miss them, and both have to be gone when Destroy() returns, without a frame.
TEST_F(LifeCycle, WhatIsMovedUnderADyingObjectDiesWithItHoweverLate)
{
    const Ref<Object> dying = Probe::Make("Dying")->object();
    const Ref<Object> first = Probe::Make("First")->object(), second = Probe::Make("Second")->object();
    Probe::script["Dying destroyed"] = [&](Probe&) { first->SetParent(dying); };
    Probe::script["First destroyed"] = [&](Probe&) { second->SetParent(dying); };

    dying->Destroy();

    EXPECT_FALSE(first);
    EXPECT_FALSE(second);
}

// B's order of -1 puts it before its own parent, and Root's order of 1 puts its started step last.
// Equal orders follow the tree.
TEST_F(LifeCycle, ASceneCanStateTheOrderOfCreatedAndStartedStepsApart)
{
    Scene::Build("Root [Probe startedOrder=1]\n  A [Probe]\n  B [Probe createdOrder=-1]");
    RunFrame();

    EXPECT_DIARY("B created", "B shown", "Root created", "Root shown", "A created", "A shown", "A started", "B started",
                 "Root started");
}

// Early is created before its parent, and Shy is shown only from within the parent's created step,
// yet they start in the order of the tree.
TEST_F(LifeCycle, StartedStepsKeepTheTreesOrderWhateverTheCreatedStepsDo)
{
    Probe::script["Parent created"] = [](Probe& it) { it.Get("Shy")->SetActive(true); };
    Scene::Build("Parent [Probe]\n  Early [Probe createdOrder=-1]\n  Shy hidden [Probe]");
    Probe::TakeDiary();

    RunFrame();

    EXPECT_DIARY("Parent started", "Early started", "Shy started");
}

TEST_F(LifeCycle, WhatIsMadeAtTheEndOfAFrameStartsBeforeThatFrameIsSeen)
{
    const auto makeLate = []() -> Routine {
        co_await EndOfFrame();
        Scene::Build("Late [Probe]");
    };
    Probe::Make("Host")->Start(makeLate());

    RunFrame();

    EXPECT_DIARY("Late created", "Late shown", "Late started");
}

// The routine's parameter lives in its coroutine frame, so the weak pointer expires only when that
// frame is destroyed. Waiting 100 seconds, the routine cannot end by itself before the switch.
TEST_F(LifeCycle, WhatTheOldScenesRoutinesHoldIsLetGoBeforeTheNewSceneIsCreated)
{
    const auto hold = [](std::shared_ptr<int>) -> Routine { co_await Seconds(100); };
    auto held = std::make_shared<int>();
    const std::weak_ptr<int> watched = held;
    Probe::Make("Host")->Start(hold(std::move(held)));
    bool wasLetGo = false;
    Probe::script["New created"] = [&](Probe&) { wasLetGo = watched.expired(); };

    Scene::Load("Tests/Scenes/New");
    RunFrame();

    EXPECT_TRUE(wasLetGo);
}

TEST_F(LifeCycle, AComponentIsMadeAndFoundByItsClassName)
{
    const Ref<Object> object = Scene::Build("A [Canvas]");
    EXPECT_FALSE(FindByClass(*object, "Probe"));

    const Ref<Component> made = object->Add("Probe");

    EXPECT_EQ(FindByClass(*object, "Probe").get(), &*made);
    EXPECT_THROW(object->Add("Nothing"), Failure);
}

TEST_F(LifeCycle, AHeldLoadWaitsUntilItIsAllowedAndSparesWhatWasMovedUnderAKeptObject)
{
    const Ref<Object> cover = Object::Make("Cover"), heart = Object::Make("Heart");
    Scene::KeepAcrossLoads(*cover);
    heart->SetParent(cover);

    Scene::HeldLoad load("Tests/Scenes/New");
    RunFrames(5);
    EXPECT_EQ(load.Progress(), 0.9f);
    EXPECT_FALSE(Scene::Find("New"));

    load.Allow();
    RunFrame();
    EXPECT_THAT(Scene::TopLevelObjects(), ElementsAre(Scene::Find("New"), cover));
    EXPECT_TRUE(heart);
}

// The handlers are A, B, A. The removal during "one" does not shorten that round, so the second A
// still hears it. "two" then reaches A before B, which shows that the last A was removed and not
// the first.
TEST_F(LifeCycle, EqualHandlersAreRemovedFromTheEndAndARunningSendKeepsItsList)
{
    const Ref<Probe> a = Probe::Make("A"), b = Probe::Make("B");
    Event<std::string_view> event;
    for (const Ref<Probe>& probe : {a, b, a})
        event.Add({probe.get(), &Probe::Note});
    Probe::script["A one"] = [&](Probe& it) { event.Remove({&it, &Probe::Note}); };

    event.Send("one");
    event.Send("two");

    EXPECT_DIARY("A one", "B one", "A one", "A two", "B two");
}

} // namespace engine
