/*
 * Builds object trees from short scene texts and checks the objects, field values and errors that
 * come of them. A component made for these tests has fields of several kinds: number, text, color,
 * named value, list and reference. The cases lead from a correct text, over one that uses a
 * template, to texts with one mistake each, whose error lines are taken from the fixture and
 * compared. The last case loads, copies and destroys a template directly.
 */
#include "engine/motion/ease.h"
#include "engine/scene/template.h"
#include "tests/support/probe.h"

namespace engine {
namespace {

using SceneFile = EngineTest;

// One expected error lists the field names from count and text on, so a new field belongs behind
// these two in FIELDS.
struct Sample : Component
{
    int count = 7;
    std::string text;
    Color color;
    Ease ease = Ease::Linear;
    std::vector<Vec2> points;
    Ref<Probe> partner;
    FIELDS(count, text, color, ease, points, partner)
};
COMPONENT(Sample);

} // namespace

TEST_F(SceneFile, SetsFieldsOfEveryKindAndReferencesToLaterObjects)
{
    // The partner stands further down in the text than the reference to it, so references can only
    // be resolved once the objects exist. The path starts at Card one, the object that has the
    // component.
    const Ref<Object> root = Scene::Build(R"(
Root
  "Card one" [Sample text="a, \"b\"\n[c]" color=#FF000080]
    # A component on a line of its own belongs to the object above.
    [Sample ease=OutBack]
      # Its fields go on.
      [+ points=1,2,3,-4.5] [+ partner=../Later]
  Later hidden [Probe])");

    const auto samples = root->Get("Card one")->AllInTree<Sample>();
    // The [+ ...] parts add fields to the second Sample and make no component of their own.
    ASSERT_EQ(samples.size(), 2u);
    EXPECT_EQ(samples[0]->text, "a, \"b\"\n[c]");
    EXPECT_EQ(samples[0]->color, (Color{1, 0, 0, 128 / 255.f}));
    EXPECT_EQ(samples[1]->ease, Ease::OutBack);
    // Numbers are taken in pairs: 1,2,3,-4.5 gives (1, 2) and (3, -4.5).
    EXPECT_EQ(samples[1]->points, (std::vector<Vec2>{{1, 2}, {3, -4.5f}}));
    EXPECT_EQ(samples[1]->partner, root->Get<Probe>("Later"));
}

TEST_F(SceneFile, ALineGoesOverTheTemplateThatItUses)
{
    // The text gives neither a size nor a place for Pin, so those checked below come from the
    // template. A child with a known name is changed, not added: Pin and Extra make two children.
    const Ref<Object> mine = Scene::Build(R"(
Mine use=Tests/Scenes/Badge at=5,6 [Probe notesFrames]
  Pin hidden=false
  Extra)");

    EXPECT_EQ(mine->AnchoredPosition(), (Vec2{5, 6}));
    EXPECT_EQ(mine->Size(), (Vec2{100, 50}));
    EXPECT_TRUE(mine->Get<Probe>()->notesFrames);
    EXPECT_EQ(mine->ChildCount(), 2);
    EXPECT_TRUE(mine->Get("Pin")->IsActive());
    EXPECT_EQ(mine->Get("Pin")->AnchoredPosition(), (Vec2{1, 2}));
}

TEST_F(SceneFile, EachMistakeGivesOneLineWithPlaceAndMend)
{
    const struct
    {
        // Only the beginning of the expected message, up to where it is worth checking.
        const char *text, *error;
        bool isBuilt;
    } cases[] = {
        {"A\n   B", "text:2: indent an object by exactly two blanks", false},
        {"A [Sample text=\"open]", "text:1: a text is not closed", false},
        {"\n\nA [Sample [Probe]", "text:3: [Sample is not closed", false},
        {"[Sample]", "text:1: this component has no object", false},
        {"A use=Nowhere", "text:1: there is no Nowhere.template", false},
        {"A use=Tests/Scenes/Loop", "Tests/Scenes/Loop.template:1: templates use each other without end", false},
        {"A [Sampel]", "text:1: there is no component Sampel", true},
        {"A [Sample cuont=1]", "text:1: cuont: Sample has no such field; it has count, text,", true},
        {"A [+ count=1]", "text:1: there is no component +", true},
        {"A [Sample]\n  [+ cuont=1]", "text:2: cuont: Sample has no such field", true},
        {"A [Sample count=1.5]", "text:1: count: write a whole number in place of \"1.5\"", true},
        {"A [Sample ease=Fast]", "text:1: ease: write one of Linear, InQuad,", true},
        {"A [Sample text=a,b]", "text:1: text: there are too many values", true},
        {"A [Sample partner=B]", "text:1: partner: there is no object \"B\"", true},
        {"A at=nan,0", "text:1: at: write a number", true},
        {"A size=4", "text:1: size: a value is missing", true},
    };
    // Mistakes in the structure or the template give no object at all, whereas a wrong component
    // or field is left out and the rest is built.
    for (const auto& [text, error, isBuilt] : cases) {
        EXPECT_EQ(bool(Scene::Build(text)), isBuilt) << text;
        EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::StartsWith(error)));
    }
}

TEST_F(SceneFile, AMissingTemplateIsNoneAndADestroyedOneCanBeLoadedAgain)
{
    EXPECT_FALSE(Template::Load("../content/Tests/Scenes/Badge"));
    EXPECT_EQ(TakeErrors().size(), 1u);

    const Ref<Template> badge = Template::Load("Tests/Scenes/Badge");
    const Ref<Object> copy = badge->Copy();
    // The copy has to outlive its template, and the next Load must not hand out the destroyed one.
    badge->Destroy();

    EXPECT_TRUE(copy && !badge && Template::Load("Tests/Scenes/Badge"));
}

} // namespace engine
