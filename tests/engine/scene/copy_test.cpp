/*
 * Checks what a copy takes over from a live object: its present state, references within the
 * copied tree, and animations in mid-run. More time passes after the copying, so that a tie to the
 * original's playback would show.
 */
#include "engine/animation/state_player.h"
#include "engine/puppet/puppet.h"
#include "engine/scene/template.h"
#include "engine/ui/text.h"
#include "engine/widgets/scroll_view.h"
#include "tests/support/probe.h"

namespace engine {
namespace {

using Copying = EngineTest;

TEST_F(Copying, ALiveObjectBringsItsPresentStateAndItsOwnReferences)
{
    const Ref<Object> original = Scene::Build(R"(
Pet tag=animal [Probe] [Puppet figure=Tests/Puppets/doll animation=up]
  Label [Text text=old]
  List [ScrollView content=../Label]
)");
    original->SetAnchoredPosition({30, 40});
    original->Get<Text>("Label")->text = "new";
    original->Get("List")->SetActive(false);
    original->Get<Puppet>()->Loop("right");
    RunSeconds(0.5);
    Probe::TakeDiary();

    // The copy is placed under its own original and still has two children, not itself as a third.
    // Its list points at its own Label, and its animation goes on from 0.5 to 0.75 although the
    // original's is cleared.
    const Ref<Object> copy = original->Copy(original);
    EXPECT_DIARY("Pet(Clone) created", "Pet(Clone) shown");
    EXPECT_EQ(copy->ChildCount(), 2);
    EXPECT_EQ(copy->tag, "animal");
    EXPECT_EQ(copy->AnchoredPosition(), (Vec2{30, 40}));
    EXPECT_EQ(copy->Get<Text>("Label")->text, "new");
    EXPECT_FALSE(copy->Get("List")->IsActive());
    EXPECT_EQ(copy->Get<ScrollView>("List")->content, copy->Get("Label"));

    original->Get<Puppet>()->Clear();
    RunSeconds(0.25);
    EXPECT_EQ(copy->Get<Puppet>()->Current(), "right");
    EXPECT_NEAR(copy->Get<Puppet>()->CurrentTime(), 0.75, 1e-3);
}

TEST_F(Copying, InTheMiddleOfAStateItKeepsTheOriginalsRest)
{
    const Ref<Object> dial =
        Scene::Build("Dial [StatePlayer states=Tests/Puppets/dial state=rest]\n  Ring\n    Dot\n  Mark");
    RunSeconds(0.5);
    const Ref<Object> copy = dial->Copy();
    RunSeconds(0.25);
    EXPECT_NEAR(copy->Scale().x, 1.75, 1e-3);
}

// The frame is run before the checks so that a step put off until then would show in the diary
// too.
TEST_F(Copying, ATemplateTellsItsSizeWithoutATrace)
{
    EXPECT_EQ(Template::Load("Tests/Scenes/Badge")->Size(), (Vec2{100, 50}));
    RunFrame();
    EXPECT_DIARY();
    EXPECT_THAT(Scene::TopLevelObjects(), testing::IsEmpty());
}

} // namespace
} // namespace engine
