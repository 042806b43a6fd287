/*
 * Plays a two-page story in which the first drawing becomes the pizza's eyes and the second its
 * mouth. Both pages share the same routines: a flag read from the current page picks the sounds,
 * animations, camera side and waits. After the photo the camera visits the new topping, returns,
 * and cuts to a close-up for the rhyme, then the story turns the page or goes on to its ending.
 * Two flags hand the camera to OnFrame for a while, and the routines lower each one before setting
 * a frame of their own.
 */
#include "games/draw/food/food_pizza_view.h"

#include "engine/scene/template.h"
#include "foundation/log/log.h"

namespace Zelto::Draw {
namespace {

// ShowCloseUp switches between these two places together with the backdrop. The first is also set
// again whenever a drawing is added.
constexpr Vec3 kPizzaOnTable{-4, -590, 0}, kPizzaInCloseUp{0, 0, 0};

// The second page is marked as Turn::Lying, while the first leaves the turn at its default.
const Story& kPizza = stories.Add({
    .chapter = 0,
    .level = 2,
    .scene = "Food_Pizza",
    .drawPage = "4",
    .storyTitle = "有趣的披萨",
    .pages = {{GameType::Food_Pizza1,
               {{"os_food04_03"}, {"os_food04_04_1", "os_food04_04_2", "os_food04_04_3"}, kReady, kWatch}},
              {GameType::Food_Pizza2,
               {{"os_food04_05"}, {"os_food04_06_1", "os_food04_06_2", "os_food04_06_3"}, kReady, kWatch},
               Turn::Lying}},
    .ipName = "pizza_ip.prefab",
    .mascotStates =
        {
            {10100, "idle", AsAsked},
            {10101, "idle2", AsAsked},
            {10102, "idle3", AsAsked},
            {10103, "speak_1", AsAsked},
            {10104, "speak_2", AsAsked},
            {10105, "speak_3", AsAsked, "idle"},
            {10106, "speak_4", AsAsked},
            {10107, "speak_5", AsAsked},
        },
});

} // namespace

COMPONENT(FoodPizzaView);

FoodPizzaView::FoodPizzaView() : TwoPageView(kPizza) {}

void FoodPizzaView::OnCreated()
{
    Music("pizza_face");
    pizza_food_parent = Get("Game/Food");
    bgImg = Get<Image>("BG_Fruit/bg");
    bgCloseupImg = Get<Image>("BG_Fruit/bg1");
    TwoPageView::OnCreated();
    Log::I("FoodPizzaView_Awake");
}

void FoodPizzaView::OnStarted()
{
    LoadBackgrounds({bgImg, bgCloseupImg});
    TwoPageView::OnStarted();
    Log::I("FoodPizzaView_Start");
}

void FoodPizzaView::OnLoadSkeleton(const EventArgument&)
{
    // The puppet goes into the field and into skele at once. ShowCloseUp and TakePhotoComplete use
    // obj0 without a check, so the callback must have run before them.
    Cast("pizza_food", pizza_food_parent, {this, [this](Ref<Puppet> pizza) { skele = {obj0 = pizza}; }});
    // Outside the callback on purpose of order: the close-up backdrop is hidden without depending
    // on the puppet's arrival.
    Hide(bgCloseupImg);
}

void FoodPizzaView::ChangeSkin(const std::string& image, int skin)
{
    Log::I("base.changeSkinID: {}", skin);
    Log::I("img:{}", image);
    TwoPageView::ChangeSkin(image, skin);
}

void FoodPizzaView::OnFrame()
{
    TwoPageView::OnFrame();
    // The two flags belong to different routines, TakePhotoComplete and ClosingSteps, and are not
    // raised at the same time. If both were, two easings with different targets would act on the
    // same object in one frame.
    if (isCameraSwitch)
        EaseToward(object());
    if (isEndCameraSwitch)
        EaseToward(object(), 0, 0, 0, 500, 2);
}

void FoodPizzaView::OnDestroyed()
{
    TwoPageView::OnDestroyed();
    Log::I("FoodPizzaView_OnDestroy");
}

void FoodPizzaView::ShowCloseUp(bool shown)
{
    // Backdrop and pizza change in the same call, so neither is seen with the other's setting.
    bgCloseupImg->SetActive(shown);
    obj0->object().SetLocalPosition(shown ? kPizzaInCloseUp : kPizzaOnTable);
}

// clang-format off
Routine FoodPizzaView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    // On the first page the rest waits for the introduction itself to finish, not for a counted
    // time.
    if (IsFirstPage())                                                                    co_await Voice("os_food04_02");
    Start(PlayStartPlot1());
}

Routine FoodPizzaView::PlayStartPlot1()
{
                                                                                          co_await Seconds(1.5);
    Mascot(10103);                                           co_await Voice(IsFirstPage() ? "role_food04_01" : "");
    Mascot(10100, Looping);  Start(PlayStartPlot2());
}

Routine FoodPizzaView::PlayStartPlot2()
{
                                                                                          co_await Seconds(1.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine FoodPizzaView::TakePhotoComplete()
{
    // Taken once, before any wait, so that every choice in this routine is made for the same page.
    const bool isEyes = IsFirstPage();
    // On the first page with a variant of "2", the names become "role_food04_02_2" and
    // "role_food04_03_2". The second page uses 05 and 06 in the same way.
    const std::string greeting = (isEyes ? "role_food04_02_" : "role_food04_05_") + Variant();
    const std::string rhyme = (isEyes ? "role_food04_03_" : "role_food04_06_") + Variant();
                                                                                          co_await Seconds(0.3);
    obj0->object().SetLocalPosition(kPizzaOnTable);
        // Each topping is met on its own side, at 3700 for the tomato and -3800 for the leaf.
        Framing(object(), isEyes ? 3700 : -3800, 0, 0, 3500, 4);                          co_await Seconds(1);
    Plays(obj0, isEyes ? "tomato_in" : "leaf_in");  Effect("effcet_foodshow");            co_await Seconds(0.2);
    Effect("effcet_foodshow");                                                            co_await Seconds(0.2);
    // The leaf is given a third sound, so this page runs 0.2 seconds longer before the camera
    // turns back.
    if (!isEyes) {
        Effect("effcet_foodshow");                                                        co_await Seconds(0.2);
    }
                                                                                          co_await Seconds(2);
    // OnFrame leads the camera back for 1.5 seconds. The flag must be down before CloseUp below,
    // or the easing would work against it.
    isCameraSwitch = true;                                                                co_await Seconds(1.5);
    isCameraSwitch = false;  Mascot(10103);
        Plays(Get("BG_Fruit/IP")->FindInTree<Puppet>(), "showing", Looping);
        // The move takes 0.8 seconds, and at least 2.2 pass before the frame is set again, so it
        // is finished by then.
        CloseUp({0, 60}, 1.5f, 1200, Over(0.8f));                                         co_await Seconds(0.1);
    Voice(greeting);                                                                      co_await Seconds(isEyes ? 1.3 : 1.8);
                                                                                          co_await Seconds(0.8);
    // Set without Over() and with no wait before the backdrop changes, so the two read as one cut.
    Framing(object(), 0, 0, 1);
    // The rhyme plays alongside, but it is the animation that is waited for.
    ShowCloseUp(true);  Voice(rhyme);                                     co_await Plays(obj0, isEyes ? "eye" : "mouse");
    Mascot(isEyes ? 10104 : 10106);  Start(TakePhotoComplete1());
}

Routine FoodPizzaView::TakePhotoComplete1()
{
    // The page is asked for anew because this is a routine of its own. The answer is still the
    // same, as the page is turned later, in NextPage.
    const bool isEyes = IsFirstPage();
                                                                                          co_await Seconds(2.167);
    // The close-up has stayed for 2.167 seconds after the animation; this puts the pizza back on
    // its table before it speaks.
    ShowCloseUp(false);  Mascot(10101, Looping);
        Plays(obj0, isEyes ? "speak_3" : "speak_5");                                      co_await Seconds(isEyes ? 2 : 2.33);
    Start(isEyes ? NextPage() : ClosingSteps());
}

Routine FoodPizzaView::NextPage()
{
    Mascot(10105);                                                                        co_await Seconds(0.3);
    // The bear goes back to its idle when the voice reports back, independently of the waits that
    // lead to the next page.
    Voice("role_food04_04", {this, [] { Mascot(10100, Looping); }});                      co_await Seconds(1.584);
                                                                                          co_await Seconds(1);
    if (GoToNextPage())
        AskForPage();
}

Routine FoodPizzaView::ClosingSteps()
{
    // Serves twice: the reward is copied onto it, and its position is where the result is shown.
    const Ref<Object> pos = Get("BG_Fruit/pos");
    Mascot(10107);
        Template::Load("AnimalMath/Prefabs/collectGet1")->Copy(pos);
        Effect("effect_gatheractive01_1");                                                co_await Seconds(0.6);
    Voice("role_food04_07");                                                              co_await Seconds(2.4);
    Mascot(10102, Looping);                                                               co_await Seconds(0.5);
    // Two seconds of easing towards the final view, then two more with the camera at rest before
    // the result.
    isEndCameraSwitch = true;                                                             co_await Seconds(2);
    isEndCameraSwitch = false;                                                            co_await Seconds(2);
    BackToFirstPage();  Send(CMD_RESULT_SHOW, pos->LocalPosition());
}
// clang-format on

} // namespace Zelto::Draw
