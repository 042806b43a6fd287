/*
 * Runs a two-page story in which one puppet carries the fruit of both pages. Each page goes
 * through a chain of routines: an opening speech that ends by asking for the drawing, then, once
 * the photo is taken, a story of its own, and after it either the turn to the second page or the
 * closing scene. The routines hand over with Start and keep time by counted seconds, so sounds,
 * animations and camera stay together only while their waits agree. The camera's way back is eased
 * frame by frame in OnFrame while a flag is up.
 */
#include "games/draw/food/food_fruit_view.h"

#include "engine/scene/template.h"
#include "foundation/log/log.h"

namespace Zelto::Draw {
namespace {

// What the bear says, by question: its wish, its joy at the drawing, and its call into the juicer.
constexpr ByQuestion audioStr11{"role_food01_01_1", "role_food01_01_3", "role_food01_01_2"};
constexpr ByQuestion audioStr12{"role_food01_02_1", "role_food01_02_3", "role_food01_02_2"};
constexpr ByQuestion audioStr13{"role_food01_03_1", "role_food01_03_3", "role_food01_03_2"};
// The endings run 1, 2, 3 here but 1, 3, 2 in the three lines above. Both follow the order of the
// prompts given for their page in the story below, so a change to one needs the same change to the
// other.
constexpr ByQuestion audioStr21{"role_food01_04_1", "role_food01_04_2", "role_food01_04_3"};
constexpr ByQuestion audioStr22{"role_food01_05_1", "role_food01_05_2", "role_food01_05_3"};
constexpr ByQuestion audioStr23{"role_food01_06_1", "role_food01_06_2", "role_food01_06_3"};

constexpr float kFruitPopSeconds = 0.5f;
// Used both for the opening frame and for the camera's return, so that the return ends where the
// scene began.
constexpr float kStallWidth = 1290;     ///< From the juicer to the basket.
constexpr float kBesideBear = 105;      ///< Where the close-up of the basket begins …
constexpr float kMostToTheLeft = -1040; ///< … but the stage is moved no further than this.

// The story is added while this reference is initialised, with no call from the view. The
// constructor then hands the same entry to TwoPageView. The numbers in mascotStates are the ones
// the routines below pass to Mascot().
const Story& kFruitJuice = stories.Add({
    .chapter = 0,
    .level = 0,
    .scene = "Food_Fruit",
    .drawPage = "1",
    .storyTitle = "榨果汁",
    .pages = {{GameType::Fruit1,
               {{"os_food01_04_1", "os_food01_04_3", "os_food01_04_2"},
                {"os_food01_05_1", "os_food01_05_3", "os_food01_05_2"},
                kFaceGrows,
                kWatch},
               Turn::AsDrawn,
               kFruitPopSeconds},
              {GameType::Fruit2,
               {{"os_food01_11_1", "os_food01_11_2", "os_food01_11_3"}, kFaceGrows, {"os_food01_12_1"}},
               Turn::AsDrawn,
               kFruitPopSeconds}},
    .ipName = "fruit_ip.prefab",
    .mascotStates =
        {
            {16, "idle_happy", AsAsked, "idle", 2},
            {17, "idle_happy2", AsAsked},
            {18, "speak_draw_1", AsAsked, "idle", 2.6f},
            {19, "speak_draw_2", AsAsked, "idle", 4.667f},
            {20, "speak_draw_3_1", AsAsked, "idle_2"},
            {21, "speak_draw_3_2", AsAsked, "idle_happy2"},
            {22, "speak_draw_3_3", AsAsked, "idle", 3.4f},
            {23, "speak_draw_4", AsAsked, "idle_happy", 2.767f},
        },
});

} // namespace

COMPONENT(FoodFruitView);

FoodFruitView::FoodFruitView() : TwoPageView(kFruitJuice) {}

void FoodFruitView::OnCreated()
{
    Music("fruit_juice");
    fruit_food_parent = Get("Game/Food");
    bgImg = Get<Image>("BG_Fruit/bg");
    // Searched for beneath bg, so bgImg has to be found first.
    bgImg0 = bgImg->Get<Image>("bg0");
    basketImg = Get<Image>("BG_Fruit/basket");
    TwoPageView::OnCreated();
    Log::I("FoodFruitView_Awake");
}

void FoodFruitView::OnStarted()
{
    LoadBackgrounds({bgImg, basketImg, bgImg0});
    // Sets the opening frame at once, with no Over(), before the base class starts the page.
    Framing(object(), 0, 0, ShareFor(kStallWidth));
    TwoPageView::OnStarted();
    Log::I("FoodFruitView_Start");
}

void FoodFruitView::OnLoadSkeleton(const EventArgument&)
{
    // The puppet reaches the field through this callback. ChangeSkin, KeepDrawnFace and both
    // stories use it without a check, so they must not run earlier.
    Cast("fruit_food", fruit_food_parent, {this, [this](Ref<Puppet> fruit) { ipSkeletonGraphic = fruit; }});
}

void FoodFruitView::OnFrame()
{
    TwoPageView::OnFrame();
    // FirstStory and SecondStory raise the flag for 1.5 seconds each. Outside that time the frame
    // is left alone, or this easing would pull against the close-up set in TakePhotoComplete.
    if (isFruitCameraSwitch)
        EaseToward(object(), 0, 0, 0, 0, ShareFor(kStallWidth));
}

/// All the fruit is one figure, whose tracks are taken: it wears this as an outfit, and for both pages both.
void FoodFruitView::KeepDrawnFace()
{
    // Read before Restart(), because the same animation is started again by this name afterwards.
    const std::string playing = ipSkeletonGraphic->Current();
    std::string& outfit = ipSkeletonGraphic->outfit;
    // With no outfit yet, the puppet takes the one for the face just drawn. On the next call the
    // outfit is already set and gives way to the joint one, which keeps the first page's fruit
    // dressed while the second is added. Further calls leave the joint outfit in place.
    outfit = outfit.empty() ? PoseOfDrawnFace() : "drawn-faces";
    // Comes after the change of outfit, so that the puppet starts afresh with the new one. An
    // empty name means nothing was playing, and then nothing is resumed.
    ipSkeletonGraphic->Restart();
    if (!playing.empty())
        Plays(ipSkeletonGraphic, playing, Looping);
    PoseForQuestion();
}

void FoodFruitView::OnDestroyed()
{
    TwoPageView::OnDestroyed();
    Log::I("FoodFruitView_OnDestroy");
}

// clang-format off
Routine FoodFruitView::PlayStartPlot()
{
                                                                                          // The long introduction belongs to the first page;
                                                                                          // the second goes on after one second. Start()
                                                                                          // launches the next routine and this one ends.
                                                                                          co_await Seconds(1);
    if (IsFirstPage()) {
        Voice("os_food01_03");  Mascot(24);                                               co_await Seconds(9.911);
    }
    Start(PlayStartPlot1());
}

Routine FoodFruitView::PlayStartPlot1()
{
                                                                                          co_await Seconds(0.5);
    // On the first page this waits on the spoken line itself rather than on counted seconds, so
    // the three recordings may differ in length.
    Mascot(18);                                          co_await Voice(IsFirstPage() ? OfQuestion(audioStr11) : "");
    Mascot(16, Looping);  Start(PlayStartPlot2());
}

Routine FoodFruitView::PlayStartPlot2()
{
                                                                                          co_await Seconds(1.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine FoodFruitView::TakePhotoComplete()
{
                                                                                          co_await Seconds(0.3);
    // Moves left by the basket's offset at scale 1.9 plus half the object's width, but not beyond
    // the limit. At a width of 1600 that is -199.5 - 800 = -999.5, which is kept; at 1920 it would
    // be -1159.5, so -1040 is used. The limit takes over above a width of 1681. The wait below
    // equals the one second of the move.
    Framing(object(), std::max(kMostToTheLeft, -kBesideBear * 1.9f - object().Size().x / 2), 1180, 1.9, Over(1));
                                                                                          co_await Seconds(1);
    Start(IsFirstPage() ? FirstStory() : SecondStory());
}

Routine FoodFruitView::FirstStory()
{
    Plays(ipSkeletonGraphic, "pineapple").ThenAfter(0.8, "pineapple_idle");
        Effect("effcet_foodshow");                                                        co_await Seconds(0.2);
    Effect("effcet_foodshow");                                                            co_await Seconds(0.2);
    Effect("effcet_foodshow");                                                            co_await Seconds(0.2);
                                                                                          co_await Seconds(1.133);
    // Lets OnFrame ease the camera back for 1.5 seconds. Lowering the flag ends the easing however
    // far it has come.
    isFruitCameraSwitch = true;                                                           co_await Seconds(1.5);
    isFruitCameraSwitch = false;  Mascot(19);
        // The idle is due after 4.667 seconds, while this routine ends after 4.471. It therefore
        // begins during the one-second wait in NextPage, before the page is turned.
        Plays(ipSkeletonGraphic, "speak_draw_2").ThenAfter(4.667, "pineapple_idle2");
        Voice(OfQuestion(audioStr12));                                                    co_await Seconds(3);
    Voice(OfQuestion(audioStr13));                                                        co_await Seconds(0.7);
    Effect("effect_fruit01");                                                             co_await Seconds(0.771);
    Start(TakePhotoComplete1());
}

Routine FoodFruitView::SecondStory()
{
    Plays(ipSkeletonGraphic, "strawberry");  Effect("effcet_foodshow");                   co_await Seconds(0.2);
    Effect("effcet_foodshow");                                                            co_await Seconds(0.2);
    Effect("effcet_foodshow");                                                            co_await Seconds(0.2);
                                                                                          co_await Seconds(1.233);
    isFruitCameraSwitch = true;                                                           co_await Seconds(1.5);
    isFruitCameraSwitch = false;  Mascot(20);
        // The waits from here to the end add up to 10 seconds, so the idle set for 9.467 begins
        // about half a second before the closing scene is started. A change to the machine's
        // sounds below shifts that margin.
        Plays(ipSkeletonGraphic, "speak_draw_3_1").ThenAfter(9.467, "strawberry+pineapple_idle2");
        Voice(OfQuestion(audioStr22));                                                    co_await Seconds(3);
    Voice(OfQuestion(audioStr23));                                                        co_await Seconds(0.7);
    Effect("effect_fruit02");                                                             co_await Seconds(0.24);
    Effect("effect_machinebtn");                                                          co_await Seconds(0.02);
                                                                                          co_await Seconds(1.4);
    Effect("effect_machinerun");                                                          co_await Seconds(3.44);
    Effect("effect_juice");                                                               co_await Seconds(1.2);
    Start(TakePhotoComplete1());
}

Routine FoodFruitView::TakePhotoComplete1()
{
                                                                                          co_await NextFrame();
    // Both stories end here, and the page still showing decides the way on. The page is turned
    // later, inside NextPage.
    Start(IsFirstPage() ? NextPage() : ClosingSteps());
}

Routine FoodFruitView::NextPage()
{
                                                                                          co_await Seconds(1);
    // If the page cannot be turned, the routine stops without speaking or asking for a drawing.
    if (!GoToNextPage()) co_return;
        // The bear returns to its happy idle when the voice reports back, while the request for
        // the page follows the counted 3.839 seconds. The two do not wait for each other.
        Mascot(23);  Voice(OfQuestion(audioStr21), {this, [] { Mascot(16, Looping); }});  co_await Seconds(3.839);
    AskForPage();
}

Routine FoodFruitView::ClosingSteps()
{
    // The reward is copied onto the cup's place and enlarged 25 times in width and height; its
    // depth stays at 1.
    Template::Load("AnimalMath/Prefabs/collectGet1")->Copy(Get("BG_Fruit/cupPos"))->SetScale({25, 25, 1});
    Effect("effect_gatheractive01_1");                                                    co_await Seconds(1.3);
    Mascot(21);  Plays(ipSkeletonGraphic, "speak_draw_3_2");                              co_await Seconds(1.2);
    Effect("effect_drink01");                                                             co_await Seconds(1.631);
                                                                                          co_await Seconds(0.3);
    Voice("role_food01_07");                                                              co_await Seconds(3.641);
                                                                                          co_await Seconds(2);
    // The story is put back to its first page before the result is announced.
    BackToFirstPage();  Send(CMD_RESULT_SHOW, Seen({70, -147, 0}));
}
// clang-format on

} // namespace Zelto::Draw
