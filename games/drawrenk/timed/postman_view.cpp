/*
 * Tells a postman's round in three drawings, with the rider kept near the middle while layered
 * roads scroll past. OnFrame moves the tiles that Scroll last chose, and the plot routines switch
 * speed, direction and motion around it. Puppets that belong together are driven as groups, trio
 * on the bicycle and walker on foot, so that they stay in step. FirstPage and SecondPage end by
 * turning the page, ThirdPage ends the level, and each starts from the picture, road and settings
 * left behind by the one before.
 */
#include "games/drawrenk/timed/postman_view.h"

#include "engine/device/screen.h"

namespace Zelto::DrawRENK {
namespace {

constexpr float kHalfWalker = 400; ///< With a wide hat.

const Draw::Story& kPostman = stories.Add({
    .chapter = 3,
    .level = 2,
    .scene = "PostmanRENKGame",
    .drawPage = "28",
    .storyTitle = "邮递员的一天",
    .pages = {{GameType::Postman_1, {{"postman/draw2_postman_os05"}, kWatch}},
              {GameType::Postman_2, {{"postman/draw2_postman_os06"}, kWatch}},
              {GameType::Postman_3, {{"postman/draw2_postman_os07"}, kWatch}}},
    .voiceFolder = "postman",
    .music = "draw2_bgm_carefree",
});

} // namespace

COMPONENT(PostmanView);

PostmanView::PostmanView() : TimedView(kPostman) {}

Routine PostmanView::OnLoadSkeleton()
{
    // Everything fetched from cast up to the first load is already in the scene.
    const Ref<Object> cast = bgTrans->Get("bzkSkele");
    stoneTrans = cast->Get("stoneImg");
    txxSkele = cast->Get<Puppet>("txx"), houziSkele = cast->Get<Puppet>("houzi");
    songshuSkele = cast->Get<Puppet>("songshu"), mzBzkBSkele = cast->Get<Puppet>("mzBzkB");
    lzBzkCSkele = cast->Get<Puppet>("lzBzkC"), mzBzkCSkele = cast->Get<Puppet>("mzBzkC");

    co_await LoadScenery("postman_bg_a", "bgA");
    co_await LoadScenery("postman_bg_b", "bgB", 2);
    const Ref<Object> bgC = co_await LoadScenery("postman_bg_c", "bgC");
    // This scenery moves in among the figures instead of staying with the backgrounds. It is made
    // last right after tuziSkele is loaded and before the other five are, so the order of these
    // lines decides where bg3_1 stands in the cast.
    bgC->SetParent(cast, Keep::Local);
    bg3_1Trans = Layer(bgC, "bg3_1");
    tuziSkele = co_await LoadFigure("postman_tuzi", cast);
    bgC->MakeLast();
    bzkBSkele = co_await LoadFigure("postman_bzk_b", cast);
    bzkCSkele = co_await LoadFigure("postman_bzk_c", cast);
    bzkZSkele = co_await LoadFigure("postman_bzk_z", cast);
    bzkYSkele = co_await LoadFigure("postman_bzk_y", cast);
    shuaidaoSkele = co_await LoadFigure("postman_shuaidao", cast);
}

void PostmanView::LoadSkeleFinish()
{
    // Each road is a pair, a back layer from bgA and a front layer from bgB, which are shown,
    // hidden and scrolled together.
    const Ref<Object> bgA = Layer(bgTrans, "bgA"), bgB = Layer(bgTrans, "bgB");
    town = {Layer(bgA, "runBg1"), Layer(bgB, "runBg1_1")};
    fields = {Layer(bgA, "runBg2"), Layer(bgB, "runBg2_1")};
    wood = {Layer(bgA, "runBg3"), Layer(bgB, "runBg3_1")};
    bg1Trans = Layer(bgA, "bg1"), bg2Trans = Layer(bgA, "bg2"), bg3Trans = Layer(bgA, "bg3");
    bg5Trans = Layer(bgA, "bg5");
    bg4ImgTrans = Sheet(bgB, "bg4");

    // Both were in the scene before the riders were loaded, so they are moved to the end to come
    // after them.
    mzBzkBSkele->object().MakeLast();
    mzBzkCSkele->object().MakeLast();
    // Only the town road stays shown, and it is also the one whose tiles are handed to Scroll
    // below.
    fields.Appear(false);
    wood.Appear(false);
    Hide(bg2Trans, bg3Trans, bg3_1Trans, bg4ImgTrans, bg5Trans);
    Hide(bzkBSkele, bzkCSkele, bzkYSkele, tuziSkele, shuaidaoSkele);
    Put(bzkZSkele, 0, -1125, 1);
    Scroll(town);
    // A call on a group reaches all its puppets. bzkCSkele and bzkBSkele are the bodies; the
    // others must share their position and animation or they would come apart.
    trio.puppets = {bzkCSkele, lzBzkCSkele, mzBzkCSkele};
    walker.puppets = {bzkBSkele, mzBzkBSkele};
    // Three inner lists for the three pages, in story order.
    skele = {{bzkZSkele, mzBzkCSkele, mzBzkBSkele, bzkYSkele},
             {bzkZSkele, lzBzkCSkele},
             {bzkBSkele, tuziSkele, bzkCSkele, houziSkele, songshuSkele}};
}

// Runs whichever tiles are in moving.bgs, whether or not they can be seen.
void PostmanView::OnFrame()
{
    TimedView::OnFrame();
    moving.BGMove();
}

// Exchanges the four moving tiles, two behind and two in front. Direction, speed and the moving
// flag stay as they were, and nothing is shown or hidden, so callers pair this with Appear.
void PostmanView::Scroll(const Road& road)
{
    moving.bgs = {Layer(road.back, "bg0"), Layer(road.back, "bg1"), Layer(road.front, "bg0"), Layer(road.front, "bg1")};
}

// Both the animation and the sound loop, so a caller has to stop the sound with StopMinorEffect.
// The road is not started here; that takes moving.IsBgMove.
void PostmanView::Pedal(Name animation) const
{
    trio.Act(animation, Looping);
    MinorEffect("draw2_effect_postman01", Looping);
}

// Puts a copy under the same parent. ThirdPage calls this before it hides the original, so the
// copy is taken from a figure that is still shown.
void PostmanView::KeepHatOn() const
{
    mzBzkCSkele->object().Copy(mzBzkCSkele->object().Parent());
}

// Half the canvas to the left of the middle and then half a walker more, so that no part of him is
// in the picture. A canvas 1200 wide gives -600 - 400 = -1000. It is worked out at each call, so
// it fits the current width.
float PostmanView::BesidePicture()
{
    return -CanvasSize().x / 2 - kHalfWalker;
}

// Returns the chosen routine itself. Pages 0 and 1 have their own, and any other page gets the
// ending.
Routine PostmanView::TakePhotoComplete()
{
    return PageOfStory() == 0 ? FirstPage() : PageOfStory() == 1 ? SecondPage() : ThirdPage();
}

// clang-format off
Routine PostmanView::PlayStartPlot1()
{
                                                                                  co_await Seconds(2);
    Voice("draw2_postman_os01");                                                  co_await Seconds(4.14);
    Plays(bzkZSkele, "speak_1").Then("idle_2");  Voice("draw2_postman_lumo09");   co_await Seconds(3);
    Voice("draw2_postman_os02");                                                  co_await Seconds(3.204);
                                                                                  co_await Seconds(2);
    RequestTeaching();
}

Routine PostmanView::FirstPage()
{
    Plays(bzkZSkele, "hat_show");  KitEffect("effcet_foodshow");                  co_await Seconds(0.5);
    StarAt(0, -828);                                                              co_await Seconds(1.5);
    Plays(bzkZSkele, "speak_2");  Voice("draw2_postman_lumo02");                  co_await Seconds(4.7);
    Voice("draw2_postman_lumo10");                                                co_await Seconds(2.633);
                                                                                  // The change waits until the flash is fully up. The
                                                                                  // bicycle in the background is hidden in both town
                                                                                  // tiles, since either may scroll into view once the
                                                                                  // trio rides.
                                                                                  co_await FlashIn(bg4ImgTrans);
    Hide(bzkZSkele, Layer(town.back, "bg0/bikeImg"), Layer(town.back, "bg1/bikeImg"));
        CloseUp(0, 280, 1.35f);  trio.Enter(0, -910, 1);  trio.Act("speak_1");    co_await Seconds(0.2);
    FlashOut(bg4ImgTrans);  trio.Act("speak_1");
        Voice("draw2_postman_lumo06");  MinorEffect("draw2_effect_postman02");    co_await Seconds(2);
    // The road starts only now, together with the pedalling; during the talk before it the town
    // stood still.
    moving.IsBgMove = true;  Pedal("ride_2");                                     co_await Seconds(3);
    RideOff(-2700);                                                               co_await Seconds(3);
    // 0.9 + 0.6 s fill the 1.5 s transition, with the change from town to fields in between.
    StopMinorEffect();  TransCamera(1.5f);                                        co_await Seconds(0.9);

    // The turtle.
    town.Appear(false);  fields.Appear();  CloseUp(260, 180, 1.35f);  trio.Enter(-96, -720, 1);
        trio.Act("idle_1", Looping);                                              co_await Seconds(0.6);
    // Up to here the hidden town tiles were still the moving ones, so the fields stood still for
    // 0.6 s. From this call on they scroll.
    Scroll(fields);  Pedal("ride_2");                                             co_await Seconds(4);
    // A cutaway of 2 s. IsBgMove stays set, so the fields go on scrolling unseen and are further
    // along when they return.
    StopMinorEffect();  fields.Appear(false);  trio.Leave();  Show(bg1Trans, txxSkele);
        CloseUpOf({0, -133, 1130, 1976});  Plays(txxSkele, "animation", Looping);
        MinorEffect("draw2_effect_postman05");                                    co_await Seconds(2);
    Hide(bg1Trans, txxSkele);  CloseUp(260, 180, 1.35f);  fields.Appear();  trio.Appear();  trio.Act("hit");
        // The stone rolls in steadily, 2734 units in 2 s. The sound of the blow comes at 1.789 s,
        // when it is at about -854, and the scene is held until 2.336 s, after it has come to
        // rest.
        Put(stoneTrans, -3300, -700);  Show(stoneTrans);  GlideX(stoneTrans, -566, 2).SetEase(Steadily);
        MinorEffect("draw2_effect_postman01", Looping);                           co_await Seconds(1.789);
    MinorEffect("draw2_effect_postman10");                                        co_await Seconds(0.547);
    fields.Appear(false);  trio.Leave();  Hide(stoneTrans);  WholeStage();
        Show(bg2Trans, shuaidaoSkele);
        Plays(shuaidaoSkele, "bg", Looping);
        MinorEffect("draw2_effect_drop05");  Voice("draw2_postman_lumo11");       co_await Seconds(2);
    // The road has to be stopped before the fields come back, or the ground would slide under the
    // fallen rider. The stone returns without a Put, still at (-566, -700) where its glide ended.
    Hide(bg2Trans, shuaidaoSkele);  moving.IsBgMove = false;  CloseUpOf({-280, -423, 880, 1526});
        fields.Appear();  Show(stoneTrans, bzkYSkele);  Put(bzkYSkele, -154, -874, 1);
        Plays(bzkYSkele, "dizzy");  MinorEffect("draw2_effect_postman07");        co_await Seconds(4);
    // The puppets are exchanged between the two steps of the flash, at half strength, and speak_4
    // is called again when it fades.
    Flash(bg4ImgTrans, 0.5f, 0.3f);  MinorEffect("draw2_effect_awkward04");       co_await Seconds(0.3);
    Hide(bzkYSkele);  Put(bzkZSkele, -280, -1040, 1);  Show(bzkZSkele);
        Plays(bzkZSkele, "speak_4");  Flash(bg4ImgTrans, 1, 0.2f);                co_await Seconds(0.2);
    FlashOut(bg4ImgTrans);  Plays(bzkZSkele, "speak_4");  Voice("draw2_postman_lumo12");
                                                                                  co_await Seconds(4.667);
    // This puppet, the stone and the fields stay for SecondPage, which plays tyre_show without
    // showing anything first.
    Plays(bzkZSkele, "idle_3", Looping);                                          co_await Seconds(1);
    Voice("draw2_postman_os03");                                                  co_await Seconds(3.384);
                                                                                  co_await Seconds(1);
    TurnPage();
}

Routine PostmanView::SecondPage()
{
    Plays(bzkZSkele, "tyre_show");                                                co_await Seconds(1);
    KitEffect("effcet_foodshow");                                                 co_await Seconds(0.5);
    KitEffect("effcet_foodshow");                                                 co_await Seconds(0.5);
    StarAt(-540, -900);                                                           co_await Seconds(2);
    Plays(bzkZSkele, "speak_5");  MinorEffect("draw2_effect_postman11");          co_await Seconds(2.6);
    Voice("draw2_postman_lumo13");                                                co_await Seconds(5.067);
                                                                                  co_await FlashIn(bg4ImgTrans);
    // The flash hides the change from the standing puppet to the trio, and also the removal of the
    // stone, which has been lying there since the first page.
    Hide(bzkZSkele, stoneTrans);  moving.bgSpeed = 2000;  CloseUpOf({-230, -115, 730, 1551});
        trio.Enter(0, -720, 1, true);  trio.Act("ride_4", Looping);               co_await Seconds(0.2);
    FlashOut(bg4ImgTrans);  moving.IsBgMove = true;
        MinorEffect("draw2_effect_postman01", Looping);                           co_await Seconds(3);
    isScreenChanged = true;                                                       co_await Seconds(2);
    isScreenChanged = false;  WholeStage();  RideOff(-2900);                      co_await Seconds(3);
    StopMinorEffect();  fields.Appear(false);  trio.Leave();
        Show(bg3Trans, bg3_1Trans);  Voice("draw2_postman_os04");
        // He starts just outside the left edge and needs 1.5 s to reach -300. The wait is the
        // same, so he changes from walking to waiting on arrival.
        walker.Enter(BesidePicture(), -1240, 1);  walker.GlideX(-300, 1.5f);  walker.Act("come", Looping);
                                                                                  co_await Seconds(1.5);
    walker.Act("wait", Looping);                                                  co_await Seconds(4.692);
                                                                                  co_await Seconds(1);
    TurnPage();
}

Routine PostmanView::ThirdPage()
{
                                                                                  co_await Seconds(1);
    // He already stands at x = -300, so this moves him only from -1240 to -1180 in height.
    walker.Glide(-300, -1180, 1.5f);  walker.Act("walk_1", Looping);
        Voice("draw2_postman_lumo14");
        Put(tuziSkele, 450, -1000);  Show(tuziSkele);  Plays(tuziSkele, "show");  co_await Seconds(1.5);
    walker.Act("idle_1", Looping);  Plays(bg3_1Trans->Get<Puppet>(), "leaving");  Plays(tuziSkele, "jump");
                                                                                  co_await Seconds(4.6);
    // walker is taken away for this shot and brought back by Appear, without a new position.
    Hide(bg3Trans, bg3_1Trans);  walker.Leave();  Show(bg5Trans);  Plays(tuziSkele, "get");   co_await Seconds(1);
    MinorEffect("draw2_effect_postman03");                                        co_await Seconds(2.5);
    Hide(bg5Trans);  walker.Appear();  Show(bg3Trans);  Put(tuziSkele, 450, -990, 2);
        Plays(tuziSkele, "speak");  Voice("draw2_postman_rabbit01");              co_await Seconds(4.333);
    walker.Act("walk_2");                                                         co_await Seconds(0.3);
    // The glide out takes 2.6 s and the wait 2.667 s, so he is past the edge before he is hidden.
    walker.GlideX(BesidePicture(), 2.6f, Steadily);                               co_await Seconds(2.667);

    // Back through the fields, and into the wood.
    Hide(bg3Trans, tuziSkele);  walker.Leave();  fields.Appear();
        // The ride now goes the other way, which is why direction is changed and the trio enters
        // from the left. IsBgMove, the speed of 2000 and the field tiles are still set from
        // SecondPage.
        moving.direction = MovingBackground::kLeft;  CloseUp(-200, 180, 1.35f);
        trio.Enter(-3300, -720, 1);  Pedal("ride_4");  RideIn(0);                 co_await Seconds(3);
                                                                                  co_await Seconds(2);
    RideOff(2700);                                                                co_await Seconds(3);
    // The wood is shown but its tiles are not handed to Scroll yet, so it stands still for the
    // first delivery.
    fields.Appear(false);  wood.Appear();  WholeStage();  Show(houziSkele, songshuSkele);
        Put(houziSkele, 390, 480);  Put(songshuSkele, 2000, -750);
        trio.Enter(-3300, -1000, 1);  Pedal("ride_4");  RideIn(-200);             co_await Seconds(3);
    StopMinorEffect();  trio.Act("throw_1");  Plays(houziSkele, "get").Then("idle_2");
        Voice("draw2_postman_lumo08");                                            co_await Seconds(0.627);
    MinorEffect("draw2_effect_postman04");                                        co_await Seconds(1.94);
    // Hung on a tile of the wood, houziSkele is carried off with it once the road moves; left in
    // the cast it would stay beside the rider. The road runs at half its former speed while
    // songshuSkele slides from 2000 to 690.
    houziSkele->object().SetParent(Layer(wood.back, "bg1"));  Scroll(wood);  moving.bgSpeed = 1000;
        Pedal("ride_4");  GlideX(songshuSkele, 690, 1.8f).SetEase(Steadily);      co_await Seconds(1.8);
    // songshuSkele has arrived, so the road stops for the second delivery. As with the first one,
    // the sound follows the throw by 0.627 s.
    moving.IsBgMove = false;  StopMinorEffect();  trio.Act("throw_2");
        Plays(songshuSkele, "get").Then("idle_2");  Voice("draw2_postman_lumo08");
                                                                                  co_await Seconds(0.627);
    MinorEffect("draw2_effect_postman04");                                        co_await Seconds(1.94);
    // songshuSkele gets the same treatment as houziSkele and leaves with the tile as the road
    // starts again.
    moving.IsBgMove = true;  songshuSkele->object().SetParent(Layer(wood.back, "bg1"));
        Pedal("ride_4");                                                          co_await Seconds(2);
    trio.Act("throw_3");                                                          co_await Seconds(0.8);
    MinorEffect("draw2_effect_postman04");                                        co_await Seconds(1.2);
    // Both are hidden in case their tile comes round again behind the last throws.
    Hide(houziSkele, songshuSkele);  MinorEffect("draw2_effect_postman01", Looping);
        trio.Act("throw_4");  CloseUpOf({10, -530, 1200, 1600}, 1);               co_await Seconds(1.5);
    MinorEffect("draw2_effect_postman04");                                        co_await Seconds(1.5);
    MinorEffect("draw2_effect_postman04");                                        co_await Seconds(2.2);
    // The copy has to be made before the original is hidden. The road stops too, and the final
    // picture is held for 3 s.
    KeepHatOn();  Hide(mzBzkCSkele);  moving.IsBgMove = false;                    co_await Seconds(3);
    End(SeenIn(bgTrans, {260, -790, 0})); // The dog has its parcel.
}
// clang-format on

} // namespace Zelto::DrawRENK
