/*
 * Tells a one-page story in which the drawn pancake drops into the scene, is fried beside the
 * talking bear and is then tossed out of sight. The background and the pancake's layer are
 * separate objects that are framed as a pair, and the toss works by moving them in opposite
 * directions. A single routine runs everything after the photo, with mascot, puppet and sounds
 * started together and held in step by counted waits. OnFrame eases the camera while that routine
 * keeps a flag raised.
 */
#include "games/draw/food/food_pancake_view.h"

#include "foundation/log/log.h"

namespace Zelto::Draw {
namespace {

// Several mascot rows use the same animation names as the pancake's own calls in
// TakePhotoComplete, such as "speak_2" and "cooking". The two figures act as a pair there, so a
// renamed or retimed animation concerns both.
const Story& kPancake = stories.Add({
    .chapter = 0,
    .level = 1,
    .scene = "Food_Pancake",
    .drawPage = "3",
    .storyTitle = "是煎还是飞",
    .pages = {{GameType::Food_Pancake,
               {{"os_food03_03"}, {"os_food03_04_1", "os_food03_04_2", "os_food03_04_3"}, kFaceGrows, kReady, kWatch}}},
    .ipName = "pancake_ip.prefab",
    .mascotStates =
        {
            {10200, "idle", Looped},
            {10201, "speak_1", AsAsked, "idle2"},
            {10202, "speak_2", Once},
            {10203, "cooking", Once, "idle3"},
            {10204, "speak_3", Once},
            {10205, "speak_4", Once},
            {10206, "speak_5", Once, "idle4"},
            {10207, "food_in", Once},
            {10208, "idle5", AsAsked},
        },
});

} // namespace

COMPONENT(FoodPancakeView);

FoodPancakeView::FoodPancakeView() : StoryView(kPancake) {}

void FoodPancakeView::OnCreated()
{
    bgTrans = Get("BG");
    gameTrans = Get("Game/Food");
    endTargetPos = Get("BG/EndPos");
    bgImg = Get<Image>("BG/bg");
    Music("fry_or_fly");
    StoryView::OnCreated();
}

void FoodPancakeView::OnStarted()
{
    LoadBackgrounds({bgImg});
    Log::I("ctrl.LoadImageFromBook over");
    // Both layers get the same offset and scale, so the pancake keeps its place against the
    // background. Change the two lines together.
    Framing(bgTrans, 0, 1754, 1.5);
    Framing(gameTrans, 0, 1754, 1.5);
    StoryView::OnStarted();
    Log::I("gameQuestion over");
}

void FoodPancakeView::OnLoadSkeleton(const EventArgument&)
{
    // One assignment fills both the field used by the routines and the list skele, which then
    // holds this single puppet.
    Cast("pancake_food", gameTrans, {this, [this](Ref<Puppet> pancake) { skele = {drawObject1 = pancake}; }});
}

void FoodPancakeView::OnFrame()
{
    StoryView::OnFrame();
    // Raised for one second in TakePhotoComplete, to lead the camera away from the close-up at
    // scale 1.4.
    if (isCameraSwitch)
        EaseToward(object());
}

// clang-format off
Routine FoodPancakeView::PlayStartPlot()
{
    Mascot(10200, Looping);  Voice("os_food03_02");                                       co_await Seconds(3.132);
                                                                                          co_await Seconds(0.5);
    // Variant() completes the name of the recording, so a variant of "2" gives "role_food03_01_2".
    Mascot(10201);  Voice("role_food03_01_" + Variant());                                 co_await Seconds(1.764);
                                                                                          co_await Seconds(2);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine FoodPancakeView::TakePhotoComplete()
{
                                                                                          co_await Seconds(0.5);
    // The wait equals the length of the move, so the pancake falls in once the camera has arrived.
    Framing(object(), 200, -160, 1.4f, Over(1));                                          co_await Seconds(1);
    Plays(drawObject1, "food_in");  Effect("effcet_foodshow", ANIMALMATH);                co_await Seconds(0.5);
    Effect("effect_dropplate");                                                           co_await Seconds(2);
    isCameraSwitch = true;                                                                co_await Seconds(1);
    isCameraSwitch = false;
        Mascot(10202);  Plays(drawObject1, "speak_2");  Voice("role_food03_02");          co_await Seconds(2.933);
    // The mascot's row names "idle3" to follow its cooking, but the pancake has to be sent there
    // by hand when the 1.733 seconds are over.
    Mascot(10203);  Plays(drawObject1, "cooking");  Effect("effect_droppan");             co_await Seconds(1.733);
    Plays(drawObject1, "idle3", Looping);  Effect("effect_cook");                         co_await Seconds(1.112);
    Mascot(10204);  Plays(drawObject1, "speak_3");  Voice("role_food03_03");              co_await Seconds(1.8);
    Mascot(10205);  Plays(drawObject1, "speak_4");  Voice("role_food03_04");
        Effect("effect＿count");                                                           co_await Seconds(3.933);
                                                                                          co_await Seconds(0.5);
    // Nothing is awaited between here and the second flying sound, so the cut to new frames, the
    // flight and both moves begin together.
    Effect("effect_foodfly01");  Mascot(10208, Looping);
        Framing(bgTrans, 40, 200, 5);  Framing(gameTrans, 40, 200, 1);
        Plays(drawObject1, "flying");
        // The background sinks to -3400 while the pancake's layer rises to 1800, which makes the
        // flight look higher than either move alone. Both take one second, and the waits below add
        // up to 1.58, so they are over before the layers are framed again.
        TweenAnchoredY(bgTrans, -3400, 1);  TweenAnchoredY(gameTrans, 1800, 1);
        Effect("effect_foodfly02");                                                       co_await Seconds(0.44);
    Effect("effect_foodfly03");                                                           co_await Seconds(0.14);
                                                                                          co_await Seconds(1);
    // The layers now go to different heights, 1366 and 2430, unlike at the start where they
    // matched. The second call carries the wait for both.
    Framing(bgTrans, 0, 1366, 1, Over(1.5));
        Framing(gameTrans, 0, 2430, 1, Over(1.5));                                        co_await Seconds(1.5);
    Mascot(10206);  Voice("role_food03_05");                                              co_await Seconds(1.62);
                                                                                          co_await Seconds(2);
    // The result appears at a marker placed in the scene, so its position can be changed there
    // without touching this code.
    Send(CMD_RESULT_SHOW, endTargetPos->LocalPosition());
}
// clang-format on

} // namespace Zelto::Draw
