/*
 * Works the widgets of a ready-made scene by taps, drags, typed text and code, and checks their
 * values and the changes they report. Watch subscribes to a widget and notes its changes as text
 * in one shared list, in the order they happen; TakeChanges returns that list and empties it. A
 * test therefore has to watch a widget before acting on it, and an empty list proves that nothing
 * was reported.
 */
#include "engine/ui/text.h"
#include "engine/widgets/dropdown.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/slider.h"
#include "engine/widgets/toggle.h"
#include "tests/support/engine_test.h"
#include "tests/support/tapping.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Controls : public EngineTest
{
protected:
    Controls()
    {
        Scene::Load("Tests/Scenes/Kit");
        RunFrames(1);
    }

    /// The widget of that name, whose changes are noted from now on.
    template <class Widget>
    Ref<Widget> Watch(std::string name)
    {
        const Ref<Widget> widget = Scene::Find(name)->Get<Widget>();
        // The name is captured by value because the handler outlives this call. Its parameter is
        // generic, since a toggle reports a bool, a slider a number and a field a string.
        widget->onChanged.Add(
            {this, [this, name](auto value) { mChanges.push_back(fmt::format("{} {}", name, value)); }});
        return widget;
    }

    std::vector<std::string> TakeChanges() { return std::exchange(mChanges, {}); }

    static void Type(std::string_view text)
    {
        Input::TypeText(text);
        DrainInput();
    }

private:
    std::vector<std::string> mChanges;
};

TEST_F(Controls, AGroupKeepsOneToggleOnAndTellsOnlyRealChanges)
{
    const auto boy = Watch<Toggle>("boy"), girl = Watch<Toggle>("girl");
    // It is on already, and a tap cannot turn off the one toggle of a group that is on. Setting it
    // on again is no change either.
    TapOn("boy");
    boy->SetOn(true);
    EXPECT_THAT(TakeChanges(), IsEmpty());

    TapOn("girl");
    // The old toggle goes off before the new one goes on, and both are told.
    EXPECT_THAT(TakeChanges(), ElementsAre("boy false", "girl true"));
    EXPECT_FALSE(boy->checkmark->IsActive());
    EXPECT_TRUE(girl->checkmark->IsActive());

    // By code, and on a hidden page.
    Scene::Find("Choice")->SetActive(false);
    boy->SetOn(true);
    EXPECT_THAT(TakeChanges(), ElementsAre("girl false", "boy true"));
    EXPECT_THAT(Scene::First<ToggleGroup>()->TogglesOn(), ElementsAre(boy));
}

TEST_F(Controls, ASliderFollowsTheFingerAndStopsAtItsEnds)
{
    const auto slider = Watch<Slider>("Volume");
    TapOn("Volume");
    EXPECT_NEAR(slider->Value(), 0.5, 1e-4);

    // The tap left the slider at 0.5; a quarter more makes 0.75. The track is 960 long, so the
    // handle stands 240 from its middle.
    DragOn("Volume", {240, 0}); // A quarter of the track.
    EXPECT_NEAR(slider->Value(), 0.75, 1e-4);
    EXPECT_NEAR(slider->handle->LocalPosition().x, 240, 0.1);

    DragOn("Volume", {-3000, 500});
    EXPECT_EQ(TakeChanges().back(), "Volume 0");
    // Limited to 0, the value it already has, so nothing is reported.
    slider->SetValue(-1);
    EXPECT_THAT(TakeChanges(), IsEmpty());
}

TEST_F(Controls, AFieldTakesWhatFitsWhileItHasTheKeyboard)
{
    const auto field = Watch<InputField>("Phone");
    // Typed before the field has the keyboard, so it must leave no trace in the changes below.
    Type("9");
    TapOn("Phone");
    EXPECT_TRUE(Input::WantsText());
    // The letter and the Chinese character are no digits and are dropped without a report. 1 gives
    // "1", 2 gives "12", the backspace "1" again and 3 "13".
    Type("1a好2\b3");
    EXPECT_THAT(TakeChanges(), ElementsAre("Phone 1", "Phone 12", "Phone 1", "Phone 13"));
    EXPECT_FALSE(field->Get("Placeholder")->IsActive());

    // Added to "13" this makes 13 digits; the field holds 11, so the last two are dropped.
    Type("80013800099");
    EXPECT_EQ(field->Value(), "13800138000");

    TapOn("Sky");
    Type("\b");
    EXPECT_EQ(field->Value(), "13800138000");
    EXPECT_FALSE(Input::WantsText());

    TapOn("Phone");
    Scene::Find("Panel")->SetActive(false);
    EXPECT_FALSE(Input::WantsText());
}

TEST_F(Controls, APageMovesAFieldUpWhileTheKeyboardCoversTheLowerHalfAndStaysUnderAFinger)
{
    const Ref<Object> page = Scene::Find("Panel"), phone = Scene::Find("Phone");
    // Lowered by 1200, so that the field starts in the half that the keyboard covers.
    const Vec3 rest = page->LocalPosition() - Vec3{0, 1200, 0};
    page->SetLocalPosition(rest);
    // Takes the field's lower corner through world space into the canvas and measures it from the
    // canvas's middle: below zero it lies in the lower half.
    const auto lowestEdge = [&] {
        const Ref<Object> canvas = page->Parent();
        const Vec2 corner = phone->ToWorld() * phone->LocalRect().min;
        return (canvas->ToWorld().Inverse() * corner).y - canvas->LocalRect().Center().y;
    };
    EXPECT_LT(lowestEdge(), 0);
    TapOn("Phone");
    RunSeconds(1);
    EXPECT_GT(lowestEdge(), 0);

    const auto girl = Watch<Toggle>("girl");
    // The finger rests on the toggle for a second. If the page sank back meanwhile, the toggle
    // would slip from under it and the release would miss; the page returns only afterwards.
    DragOn("girl", {}, 1);
    EXPECT_THAT(TakeChanges(), ElementsAre("girl true"));
    RunSeconds(1);
    EXPECT_NEAR(page->LocalPosition().y, rest.y, 0.1);

    TapOn("Phone");
    RunSeconds(0.1);
    page->SetActive(false);
    // No frame runs after the page is hidden, so it has to be put back at once and not by a
    // movement.
    EXPECT_NEAR(page->LocalPosition().y, rest.y, 0.1);
}

TEST_F(Controls, AFieldCountsCharactersAndShowsTheEndOfALongLine)
{
    const auto field = Watch<InputField>("Phone");
    field->digitsOnly = false;
    field->limit = 20;
    // 21 characters of three bytes each. The limit of 20 counts characters, so just the last one
    // is cut off.
    field->SetValue("一二三四五六七八九十一二三四五六七八九终多");

    EXPECT_THAT(field->Value(), testing::EndsWith("终"));
    const auto text = field->Get<Text>("Text");
    EXPECT_THAT(text->text, testing::EndsWith("八九终"));
    EXPECT_LE(text->PreferredWidth(), text->object().Size().x);
}

TEST_F(Controls, ADropdownOpensChoosesAndIsRefilled)
{
    const auto menu = Watch<Dropdown>("Menu");
    TapOn("Menu");
    TapOn("Item 0");
    TapOn("Menu");
    // A tap on the list outside its items closes it without a choice; the item tapped before was
    // the current one, so neither is a change.
    TapOn("DropdownList(Clone)");
    EXPECT_THAT(TakeChanges(), IsEmpty());

    TapOn("Menu");
    TapOn("Item 3");
    EXPECT_FALSE(Scene::Find("Item 3"));
    EXPECT_EQ(menu->Get<Text>("Label")->text, "动物园");

    // Index 3 has no entry among two options, yet the refill reports nothing; the next report
    // comes from SetIndex.
    menu->SetOptions({"a", "b"});
    menu->SetIndex(1);
    EXPECT_THAT(TakeChanges(), ElementsAre("Menu 3", "Menu 1"));
    EXPECT_EQ(menu->Get<Text>("Label")->text, "b");
}

TEST_F(Controls, ALongDropdownOpensAtItsChoiceAndClosesWithItsPage)
{
    const auto menu = Watch<Dropdown>("Menu");
    menu->SetOptions(std::vector<std::string>(40, "page"));
    menu->SetIndex(30);
    TapOn("Menu");
    // No reason against a tap means that the item is in view. Item 0 has one, since the list opens
    // scrolled to its choice.
    EXPECT_EQ(Finger::WhyNotTappable(Scene::Find("Item 30")), std::nullopt);
    EXPECT_NE(Finger::WhyNotTappable(Scene::Find("Item 0")), std::nullopt);

    Scene::Find("Canvas/Panel")->SetActive(false);
    EXPECT_FALSE(Scene::Find("Item 30"));
}

TEST_F(Controls, AScaledDropdownOpensAListOfItsOwnScale)
{
    const Ref<Object> menu = Scene::Find("Menu");
    menu->SetScale(0.5f);
    TapOn("Menu");

    const Ref<Object> panel = Scene::Find("DropdownList(Clone)/Panel");
    // The length of the up vector holds the scale in the world, so equal vectors mean that the
    // list is halved like the menu.
    EXPECT_NEAR(panel->ToWorld().up.y, menu->ToWorld().up.y, 1e-6);
    EXPECT_NEAR(panel->Size().x, menu->Size().x, 0.1);
    EXPECT_EQ(Finger::WhyNotTappable(Scene::Find("Item 3")), std::nullopt);
}

TEST_F(Controls, AScriptSetsValuesAsAFingerCould)
{
    Watch<Toggle>("girl"), Watch<Slider>("Volume"), Watch<InputField>("Phone"), Watch<Dropdown>("Menu");
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"girl", "on", "girl true"},
        {"girl", "off", "only when another toggle"},
        {"girl", "yes", "takes on or off"},
        {"Volume", "0.25", "Volume 0.25"},
        {"Volume", "2", "takes a number from 0 to 1"},
        {"Phone", "138-001", "Phone 138001"},
        {"Menu", "恐龙", "Menu 2"},
        {"Menu", "鱼", "has no option"},
        {"Honey", "1", "holds no value"},
        {"Coral", "1", "is not clickable"},
    };
    for (const auto& [name, value, outcome] : cases) {
        const Finger::Refusal refusal = Finger::SetValue(Scene::Find(name), value);
        const std::vector<std::string> changes = TakeChanges();
        // A value is either refused and changes nothing, or taken and reported exactly once. The
        // third column holds the report or a part of the refusal.
        EXPECT_EQ(changes.size(), refusal ? 0u : 1u) << name << " " << value;
        EXPECT_THAT(refusal ? *refusal : At(changes, 0), testing::HasSubstr(outcome));
    }
}

} // namespace
} // namespace engine
