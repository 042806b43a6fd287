/*
 * Plays the story as two timed routines: an introduction that ends with CMD_VEDIO_SHOW, and a
 * flight in three legs that ends with CMD_RESULT_SHOW. The mascot and the aircraft are separate
 * puppets, held together by giving both the same places and tweens. Climb and Cross each set their
 * own starting place, while Land carries on from where Cross ends. The flight also switches the
 * snow through isStartMoveSnowflake, which OnFrame reads.
 */
#include "games/draw/traffic/traffic_fly_sky_view.h"

#include "engine/device/screen.h"
#include "engine/time/clock.h"

namespace Zelto::Draw {
namespace {

// Both the lower limit and the place of return: a sheet that falls below -3410 goes to 3410, two
// heights up. Two sheets set one height apart thus follow each other without a gap.
constexpr float kSnowSheetHeight = 3410;
constexpr Vec3 kScaleOnMeadow{0.8f, 0.8f, 1}, kScaleOnSummit{0.5f, 0.5f, 1};
constexpr Vec3 kSummitZoom{3.5f, 3.5f, 1};
constexpr Vec2 kSummitParty{275, 300};
constexpr float kPartyWidth = 1180; // From the balloon to the snowman's flag.

const Story& kFlySky = stories.Add({
    .chapter = 3,
    .level = 3,
    .scene = "Traffic_Fly_Sky",
    .drawPage = "23",
    .storyTitle = "飞向天空",
    .pages = {{GameType::Traffic_Fly_Sky, {{"traffic/os_traffic04_04"}, kReady, kWatch}, Turn::Ahead}},
    .ipName = "fly_sky_ip.prefab",
    .mascotStates =
        {
            {40400, "idle", Looped},
            {40401, "speak_1", Once, "idle_expect"},
            {40402, "in", Once},
            {40403, "speak_3", Once},
            {40404, "flying", Once},
            {40405, "flying_2", Once, "idle_2"},
            {40406, "speak_4", Once, "idle_end"},
            {40407, "speak_2", Once},
        },
});

} // namespace

COMPONENT(TrafficFlySkyView);

TrafficFlySkyView::TrafficFlySkyView() : StoryView(kFlySky) {}

void TrafficFlySkyView::OnCreated()
{
    aniAerocraftParent = Get("BG/Aerocraft");
    bg1 = Get("BG/bg1");
    imgSnowflake1 = Get("BG/bg1/img_snowflake1");
    imgSnowFlake2 = Get("BG/bg1/img_snowflake2");
    bg2 = Get("BG/bg2");
    bg2Shadow = Get("BG/bg2Shadow");
    endTargetPos = Get("BG/EndPos");
    Music("Fly_to_the_sky");
    StoryView::OnCreated();
}

void TrafficFlySkyView::OnStarted()
{
    LoadBackgrounds({Get<Image>("BG/bg"), bg2->Get<Image>("mountain")});
    // Each stays hidden until its leg of the flight: the snow for Climb, the mountains and the
    // shadow for Cross.
    Hide(bg1, bg2, bg2Shadow);
    StoryView::OnStarted();
}

void TrafficFlySkyView::OnLoadSkeleton(const EventArgument&)
{
    const auto moor = [this](Ref<Puppet> aircraft) {
        aniAerocraftObject = aircraft;
        aircraft->object().SetScale(kScaleOnMeadow);
    };
    Cast("fly_sky_aerocraft", aniAerocraftParent, {this, moor});
}

void TrafficFlySkyView::Init()
{
    drawGameObj = MascotFigure();
    // Takes the aircraft as it is now, so the callback given to Cast must have set
    // aniAerocraftObject before Init runs.
    skele = {aniAerocraftObject};
    StoryView::Init();
}

void TrafficFlySkyView::OnFrame()
{
    StoryView::OnFrame();
    if (isStartMoveSnowflake) {
        UpdateTrans(*imgSnowflake1);
        UpdateTrans(*imgSnowFlake2);
    }
}

void TrafficFlySkyView::UpdateTrans(Object& trans) const
{
    Vec3 place = trans.LocalPosition();
    place.y -= Clock::FrameTime() * moveSpeed * kCanvasUnitsPerWorldUnit;
    if (place.y < -kSnowSheetHeight)
        place.y = kSnowSheetHeight;
    trans.SetLocalPosition(place);
}

void TrafficFlySkyView::Climb() const
{
    for (const Prop& flier : Both()) {
        flier->SetLocalPosition({-20, -2000, 0});
        TweenLocalY(flier, -760, 2);
    }
}

void TrafficFlySkyView::Cross() const
{
    // Sets out afresh from the left at scale 0.3, wherever Climb left the pair, and covers 1422
    // units in 3.7 seconds.
    for (const Prop& flier : Both()) {
        PutAt(flier, -1000, -190, 0.3f);
        TweenLocalX(flier, 422, 3.7);
    }
}

void TrafficFlySkyView::Land() const
{
    // The fliers grow from 0.3 to 0.5 while the mountains and the shadow grow to 3.5. All of it
    // takes the same second, so the parts arrive together.
    for (const Prop& flier : Both()) {
        TweenLocalPosition(flier, {100, -300, 0}, 1);
        TweenScale(flier, kScaleOnSummit, 1);
    }
    TweenLocalX(bg2, -1500, 1);
    TweenScale(bg2, kSummitZoom, 1);
    TweenLocalPosition(bg2Shadow, {234, -732, 0}, 1);
    bg2Shadow->SetRelativeSize({634, 358});
    TweenScale(bg2Shadow, kSummitZoom, 1);
}

void TrafficFlySkyView::FrameSummit() const
{
    // A width of 1475 gives 1475 / 1180 = 1.25, and the offsets -343.75 and -375 then bring the
    // point {275, 300} to the middle. Widths below 1180 keep the scale at 1, and from 1770 on it
    // stays at 1.5.
    const float scale = std::clamp(object().Size().x / kPartyWidth, 1.f, 1.5f);
    Framing(object(), -kSummitParty.x * scale, -kSummitParty.y * scale, scale, Over(1.2f));
}

// clang-format off
Routine TrafficFlySkyView::PlayStartPlot()
{
    // Voices are started but not awaited here, so the seconds after them decide when the next one
    // begins.
    Mascot(40400, Looping);  Voice("traffic/os_traffic04_02");                            co_await Seconds(3.362);
                                                                                          co_await Seconds(0.5);
    Mascot(40401);                                                                        co_await Seconds(0.3);
    Voice("traffic/role_traffic04_01");                                                   co_await Seconds(3.216);
    Voice("traffic/os_traffic04_03");                                                     co_await Seconds(5.42);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine TrafficFlySkyView::TakePhotoComplete()
{
    const Ref<Puppet> aircraft = aniAerocraftObject;
    Mascot(40402);  Plays(aircraft, "in");                                                co_await Seconds(0.3);
    Effect("effcet_foodshow");                                                            co_await Seconds(1.767);
    Mascot(40407);                                                                        co_await Seconds(0.3249998);
    Voice("traffic/role_traffic04_02");                                                   co_await Seconds(5);
    Mascot(40403);  Plays(aircraft, "speak_3");                                           co_await Seconds(0.7);
    Voice("traffic/role_traffic04_03");                                                   co_await Seconds(9.3);
    Effect("effect_traffic04_fire");                                                      co_await Seconds(1.7329998);
    // bg1 and the flag change together, here and at the crossing, so the sheets move only while
    // they are shown.
    Show(bg1);  isStartMoveSnowflake = true;  Climb();
        Mascot(40404);  Plays(aircraft, "flying");  Effect("effect_traffic04_fly01");     co_await Seconds(1);
    Voice("traffic/role_traffic04_04");                                                   co_await Seconds(5.267);
    Hide(bg1);  isStartMoveSnowflake = false;  Show(bg2, bg2Shadow);  Cross();
        Mascot(40405);  Plays(aircraft, "flying_2");  Effect("effect_traffic04_fly02");   co_await Seconds(1.7);
    Framing(object(), -225, 0, 1, Over(1.5));  Voice("traffic/role_traffic04_05");        co_await Seconds(1.8999999);
    Effect("effect_traffic04_drop");                                                      co_await Seconds(1.0669999);
    // Cross began about 4.67 seconds ago and its tween took 3.7, so it no longer pulls at the
    // fliers when Land moves them.
    Land();                                                                               co_await Seconds(1);
    FrameSummit();
    Hide(bg2Shadow);  Mascot(40406);  Plays(aircraft, "speak_4");                         co_await Seconds(0.4);
    Voice("traffic/role_traffic04_06");                                                   co_await Seconds(4.379);
                                                                                          co_await Seconds(1);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}
// clang-format on

} // namespace Zelto::Draw
