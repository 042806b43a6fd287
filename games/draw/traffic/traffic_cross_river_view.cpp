/*
 * Plays the two-page river story: on page one the drawn boat sails in, on page two three drawn
 * ducks join and the party crosses to the far bank. OnLoadSkeleton receives boat and bell, Init
 * lists the boat as the puppet to dress, and NextPage lists the ducks before the second page is
 * asked for. ChangeSkin also measures the boat's seat, which RideInBoat uses later. Some moves
 * tween a puppet and its parent at once, so that the two add up, and routines running side by side
 * are kept in step by fixed seconds alone.
 */
#include "games/draw/traffic/traffic_cross_river_view.h"

#include "foundation/log/log.h"
#include "games/frame/drawing/drawn_shape.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Draw {
namespace {

constexpr float kBoatOffshoreX = 250;
constexpr float kDuckRunUp = 500;
constexpr float kOverTheSand = 205, kJumpSeconds = 0.5f; ///< From the grass into the water, on the stage.
constexpr float kShiftToFarBank = -2080;
/// On the stage: the bear beside its boat, and the far bank, with the boat, Granny and the swimmers.
constexpr Vec2 kAtTheJetty{-170, 50}, kLanding{748, -60};
constexpr float kAtTheJettyWidth = 1250, kLandingWidth = 1220, kFriendsWidth = 1230;
constexpr float kWholeJetty = 0.947f; ///< From the bear's arm to the boat's bow, the stage just fits a phone.
/// In the river: the swimmers end in a slanting row, on the grass below Granny.
constexpr Vec3 kAtTheRight{908, -265, 0}, kBetween{798, -320, 0}, kAtTheLeft{688, -375, 0};
// AllSwimOff aims at the landing minus this: for the right one 908 - 380 = 528 and -265 - 30 =
// -295. HopTo then covers the rest.
constexpr Vec3 kLeap{380, 30, 0};     ///< From the water to there.
constexpr float kHips = 0.34f;        ///< The bear's, of the boat's drawing.
constexpr float kDrawingWidth = 1795; ///< In the bear's units. It rides above the middle of the drawing's upper edge.

const Story& kCrossRiver = stories.Add({
    .chapter = 3,
    .level = 2,
    .scene = "Traffic_Cross_River",
    .drawPage = "21",
    .storyTitle = "过河啦",
    .pages =
        {{GameType::Traffic_Cross_River1, {{"traffic/os_traffic03_03"}, kReady, kWatch}},
         {GameType::Traffic_Cross_River2,
          {{"traffic/os_traffic03_05_1", "traffic/os_traffic03_05_2", "traffic/os_traffic03_05_3"}, kReady, kWatch},
          Turn::Ahead}},
    .ipName = "cross_river_ip.prefab",
    .mascotStates =
        {
            {40300, "idle", Looped},
            {40301, "yaoling", Once, "idle"},
            {40302, "speak_1", Once, "idle_expect"},
            {40303, "idle_expect", Looped},
            {40304, "speak_2", Once},
            {40305, "boat", Once},
            {40306, "speak_3", Once, "idle_1"},
            {40307, "idle_1", Looped},
            {40308, "speak_4", Once, "idle_2"},
            {40309, "idle_2", Looped},
            {40310, "look", Once},
            {40311, "speak_5", Once, "idle_4"},
            {40312, "idle_4", Looped},
            {40313, "speak_6", Once},
            {40314, "boat2", Once},
        },
});

} // namespace

COMPONENT(TrafficCrossRiverView);

TrafficCrossRiverView::TrafficCrossRiverView() : TwoPageView(kCrossRiver) {}

void TrafficCrossRiverView::OnCreated()
{
    bg = Get("BG/bg");
    bg_1 = Get<Image>("BG/bg_1");
    lingdangParent = Get("BG/ld");
    aniBoatParent = Get("BG/boat");
    aniDuck1Object = Get<Puppet>("BG/duck_1/Charactor");
    aniDuck2Object = Get<Puppet>("BG/duck_2/Charactor");
    aniDuck3Object = Get<Puppet>("BG/duck_3/Charactor");
    endTargetPos = Get("BG/EndPos");
    Hide(bg_1, aniDuck1Object, aniDuck2Object, aniDuck3Object);
    Music("Cross_The_River");
    TwoPageView::OnCreated();
}

void TrafficCrossRiverView::OnStarted()
{
    LoadBackgrounds({bg->Get<Image>("Image1"), bg->Get<Image>("FarShore/Image2")});
    MovesX(Get("BG"), 500, 0);
    Get("BG")->SetScale({2, 2, 0});
    Framing(object(), -100, -190, 1); // The bear's hat stays below the teaching card.
    TwoPageView::OnStarted();
}

void TrafficCrossRiverView::OnLoadSkeleton(const EventArgument&)
{
    const auto launch = [this](Ref<Puppet> boat) {
        aniBoatObject = boat;
        Hide(boat);
        PutAtX(boat, kBoatOffshoreX);
    };
    Cast("cross_river_boat", aniBoatParent, {this, launch});
    Cast("cross_river_lingdang", lingdangParent, {this, [this](Ref<Puppet> bell) { lingdangSkele = bell; }});
}

void TrafficCrossRiverView::Init()
{
    drawGameObj = MascotFigure();
    // The boat must have been cast by now. ChangeSkin indexes this list by skin while the first
    // page is on.
    skele = {aniBoatObject};
    TwoPageView::Init();
}

void TrafficCrossRiverView::ChangeSkin(const std::string& image, int skin)
{
    Log::I("do change skin:{}, change skin ID is:{}", image, skin);
    Dress(EntryOrEmpty(IsFirstPage() ? skele : skele2, skin), image, skin);
    // The boat is the first page's drawing, so a duck's drawing must not overwrite the seat. The
    // seat is kept in parts of the drawing; RideInBoat turns it into the bear's units.
    if (IsFirstPage())
        mSeat = SeatOn(PictureAsIfAlone(Worn(image, skin)), kHips);
}

void TrafficCrossRiverView::NextPage()
{
    if (!GoToNextPage(Question::Kept))
        return;
    // Set before AskForPage, because ChangeSkin looks in skele2 once the first page is over.
    skele2 = Ducks();
    AskForPage();
}

void TrafficCrossRiverView::FrameFriends() const
{
    // A stage 1476 wide gives 1476 / 1230 = 1.2, so x is 180 and y is 1400 * 0.2 = 280. Below
    // about 1165 the scale stays at 0.947 and max holds y at 0 instead of letting it go negative.
    // From 1722 on the scale stays at 1.4.
    const float scale = std::clamp(object().Size().x / kFriendsWidth, kWholeJetty, 1.4f);
    Framing(object(), 150 * scale, 1400 * std::max(scale - 1, 0.f), scale, Over(1));
}

void TrafficCrossRiverView::DucksHopIn() const
{
    // The ducks share the first one's height. Each starts 500 left of its place and moves 500
    // right, so it ends at the x where it stood before.
    const float y = aniDuck1Object->object().LocalPosition().y;
    for (const Ref<Puppet>& duck : Ducks()) {
        duck->object().SetLocalPosition({duck->object().LocalPosition().x - kDuckRunUp, y, 0});
        Show(duck);
        Plays(duck, "jump", Looping);
        MovesX(duck, kDuckRunUp, 3);
    }
}

void TrafficCrossRiverView::DucksWait() const
{
    for (const Ref<Puppet>& duck : Ducks())
        Plays(duck, "idle", Looping);
}

// The duck's own 1200 and its lane's 205 act on two objects and add up: the lane carries it
// quickly off the grass while the long swim goes on. The drift is set for 15 seconds, but
// AllSwimOff ends it earlier.
void TrafficCrossRiverView::Dive(const Ref<Puppet>& duck, float drift)
{
    MovesX(duck, 1200, 4.5);
    MovesX(duck->object().Parent(), kOverTheSand, kJumpSeconds);
    TweenLocalY(duck->object(), duck->object().LocalPosition().y + drift, 15);
    Plays(duck, "jump").Then("swiming");
    Effect("effect_traffic03_jump");
}

// Undoes the lane's offset and scale. For a lane at (308, -65) scaled by 0.5, the place (908,
// -265) becomes (600, -200) * 2 = (1200, -400). The x scale serves both axes, and the lane must
// not be rotated.
Vec3 TrafficCrossRiverView::InLaneOf(Prop duck, Vec3 place)
{
    const Object& lane = *duck->Parent();
    return (place - lane.LocalPosition()) * (1 / lane.Scale().x);
}

void TrafficCrossRiverView::HopTo(const Ref<Puppet>& duck, Vec3 place)
{
    constexpr float kHeight = 1200;
    // A tween still running on the duck would pull against the jump.
    KillTweens(duck->object());
    TweenLocalJump(duck->object(), InLaneOf(duck, place), kHeight, 1, kJumpSeconds);
    Plays(duck, "jump").Then("idle");
}

void TrafficCrossRiverView::SailInFromEdge(float seconds) const
{
    // The parent sails while the boat's own MovesX runs, so the boat shows the sum of both. With
    // the berth at 300 and a stage 2000 wide it starts at 1300. It ends at the berth, so the next
    // call reads the same value.
    const float berth = aniBoatParent->LocalPosition().x;
    PutAtX(aniBoatParent, berth + object().Size().x / 2);
    TweenLocalX(aniBoatParent, berth, seconds);
}

Routine TrafficCrossRiverView::RideInBoat()
{
    constexpr float kTakeOff = 1.2f, kSettle = 0.55f, kHopAshore = 5, kLand = 0.5f; // The times of "speak_6".
    const Prop bear = drawGameObj;
    // (0.5, 1) is the middle of the drawing's upper edge. A seat at (0.4, 0.9) gives (-0.1, -0.1)
    // * 1795 = (-179.5, -179.5).
    const Vec2 seat = (mSeat - Vec2{0.5f, 1}) * kDrawingWidth;
    co_await Seconds(kTakeOff);
    // Done at 1.2 + 0.55 = 1.75 seconds, just before AllSwimOff moves the bear along x from 1.8 to
    // 4.3. The step back follows at 5. Longer times would make two x tweens overlap.
    MovesX(bear, seat.x, kSettle);
    const float y = bear->LocalPosition().y;
    TweenLocalY(bear, y + seat.y, kSettle);
    co_await Seconds(kHopAshore - kTakeOff);
    MovesX(bear, -seat.x, kLand);
    TweenLocalY(bear, y, kLand);
}

void TrafficCrossRiverView::AllSwimOff() const
{
    for (const Prop sailor : {drawGameObj, aniBoatObject})
        MovesX(sailor, 1000, 2.5);
    for (const auto& [duck, landing] :
         {std::pair(aniDuck1Object, kAtTheRight), {aniDuck2Object, kBetween}, {aniDuck3Object, kAtTheLeft}}) {
        // Ends the swim and the slow drift from Dive, which would compete with the new target.
        KillTweens(duck->object());
        TweenLocalPosition(duck->object(), InLaneOf(duck, landing - kLeap), 2.5);
    }
}

// clang-format off
Routine TrafficCrossRiverView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    if (IsFirstPage()) {
        Mascot(40300, Looping);  Voice("traffic/os_traffic03_02");                        co_await Seconds(3.649);
        Start(PlayStartPlot1());
    } else {
        Start(PlayStartPlot2());
    }
}

Routine TrafficCrossRiverView::PlayStartPlot1()
{
                                                                                          co_await Seconds(0.5);
    Mascot(40301, Looping);  Plays(lingdangSkele, "yaoling").Then("idle");                co_await Seconds(1.5);
    Effect("effect_traffic03_bell");                                                      co_await Seconds(1.5);
    Mascot(40302, Looping);                                                               co_await Seconds(0.7);
    Voice("traffic/role_traffic03_01");                                                   co_await Seconds(2.8);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine TrafficCrossRiverView::PlayStartPlot2()
{
                                                                                          co_await Seconds(0.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine TrafficCrossRiverView::FirstStory()
{
    const Ref<Puppet> boat = aniBoatObject;
    Mascot(40304);                                                                        co_await Seconds(0.5);
    Voice("traffic/role_traffic03_02");                                                   co_await Seconds(2);
    // bg_1 borrows the sprite of Image1, so the picture stays while bg and the FarShore under it
    // are hidden. The boat goes from 250 to 250 - 1800 = -1550 in these 4 seconds.
    bg_1->sprite = bg->Get<Image>("Image1")->sprite;  Show(bg_1, boat);  Hide(bg, drawGameObj, lingdangSkele);
        Plays(boat, "boat").Then("boat");  MovesX(boat, -1800, 4);
        Effect("effect_traffic03_boat01");                                                co_await Seconds(4);
    Show(bg, drawGameObj, lingdangSkele);  Hide(bg_1, boat);
        Framing(object(), 136, 0, kWholeJetty);
        Framing(Get("BG"), -880, 0, 500, -600, 1.5);  Mascot(40300);                      co_await Seconds(0.5);
    // Undoes the 1800 while the boat is still hidden. From here it moves 300 left to -50 as its
    // parent sails to the berth.
    PutAtX(boat, kBoatOffshoreX);                                                         co_await Seconds(0.1);
    SailInFromEdge(2.8f);
    Show(boat);  MovesX(boat, -300, 3);                                                   co_await Seconds(3);
    Mascot(40306);  Plays(boat, "speak_3").Then("boat2");
        CloseUp(kAtTheJetty, 1.5f, kAtTheJettyWidth, Over(1));                            co_await Seconds(1.5);
    Effect("effect_traffic03_boat01");                                                    co_await Seconds(0.5);
    Voice("traffic/role_traffic03_03");                                                   co_await Seconds(2);
    Effect("effect_traffic03_sound_" + Variant());  Framing(object(), 136, 0, kWholeJetty, Over(1));
                                                                                          co_await Seconds(3);
    Mascot(40308);                                                                        co_await Seconds(1.5);
    Voice("traffic/role_traffic03_04_" + Variant());                                      co_await Seconds(2.5);
    Start(TakePhotoComplete1());
}

Routine TrafficCrossRiverView::TakePhotoComplete1()
{
                                                                                          co_await Seconds(2);
    NextPage();
}

Routine TrafficCrossRiverView::SecondStory()
{
    FrameFriends();  Mascot(40310);  DucksHopIn();
        Effect("effect_traffic03_sound_" + Variant());                                    co_await Seconds(2.8);
    DucksWait();  Mascot(40311);  Voice("traffic/role_traffic03_05_" + Variant());        co_await Seconds(5);
    Framing(object(), 136, 0, kWholeJetty, Over(1));
        // Ducks two and three shift for 1 and 2 seconds, and their dives come 1 and 2 seconds
        // after the first, as 0.3 + 0.7 is waited between dives. So a shift is over when its dive
        // starts another x tween.
        MovesX(aniDuck2Object, 300, 1);  Plays(aniDuck2Object, "jump", Looping);
        MovesX(aniDuck3Object, 600, 2);  Plays(aniDuck3Object, "jump", Looping);
        Dive(aniDuck1Object, 100);                                                        co_await Seconds(0.3);
    Effect("effect_traffic03_swim");                                                      co_await Seconds(0.7);
    Dive(aniDuck2Object, -50);                                                            co_await Seconds(0.3);
    Effect("effect_traffic03_swim");                                                      co_await Seconds(0.7);
    Dive(aniDuck3Object, -200);                                                           co_await Seconds(0.3);
    Effect("effect_traffic03_swim");                                                      co_await Seconds(3);
    Mascot(40313);  Start(RideInBoat());  Plays(aniBoatObject, "boat2", Looping); // They sway in step.
        Voice("traffic/role_traffic03_06");                                               co_await Seconds(1.8);
    // The bell stands outside bg and needs the same shift to keep its place in the picture.
    TweenLocalX(bg, kShiftToFarBank, 2.5);  MovesX(lingdangSkele, kShiftToFarBank, 2.5);
        // The wait of 2.6 outlasts the swim of 2.5, so the ducks have reached the water below the
        // landing before they hop. Counted from the start of RideInBoat they hop at 4.4, 4.8 and
        // 5.2 seconds, and the bear goes ashore at 5.
        AllSwimOff();  CloseUp(kLanding, 1.5f, kLandingWidth, Over(2.5));                 co_await Seconds(2.6);
    HopTo(aniDuck1Object, kAtTheRight);                                                   co_await Seconds(0.4);
    HopTo(aniDuck2Object, kBetween);                                                      co_await Seconds(0.4);
    HopTo(aniDuck3Object, kAtTheLeft);                                                    co_await Seconds(0.3);
    Plays(lingdangSkele, "hug", Looping);                                                 co_await Seconds(2.5);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}
// clang-format on

} // namespace Zelto::Draw
