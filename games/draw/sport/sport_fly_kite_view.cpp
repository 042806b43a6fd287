/*
 * Stages the kite story, in which the drawing goes on a separate kite puppet and not on the
 * mascot. OnLoadSkeleton asks for that puppet, whose arrival sets kiteObj for ChangeSkin and the
 * routines. TakePhotoComplete plays mascot and kite in step and sets isBgLoopMove and moveSpeed,
 * from which OnFrame moves the wayside. The opening ends with the request for the teaching video,
 * the second routine with the result screen.
 */
#include "games/draw/sport/sport_fly_kite_view.h"

#include "games/frame/drawing/hung_drawing.h"

namespace Zelto::Draw {
namespace {

constexpr float kWaysideWidth = 2048;

const Story& kFlyKite = stories.Add({
    .chapter = 2,
    .level = 1,
    .scene = "Sport_Fly_Kite",
    .drawPage = "15",
    .storyTitle = "放风筝啦",
    .pages = {{GameType::Sport_Fly_Kite, {{"sport/os_sport02_03"}, {"sport/os_sport02_04"}, kReady, kWatch}}},
    .ipName = "fly_kite_ip.prefab",
    .mascotStates =
        {
            {30200, "idle", Looped},
            {30201, "2expect", Once, "3idle_expect"},
            {30202, "4speak_1", Once},
            {30203, "flying_kite", Once, "idle_end"},
            {30204, "idle_end", Looped},
        },
});

} // namespace

COMPONENT(SportFlyKiteView);

SportFlyKiteView::SportFlyKiteView() : StoryView(kFlyKite) {}

void SportFlyKiteView::OnCreated()
{
    bg_move = Get("BG/bg/bg_move");
    bg_move1 = Get("BG/bg/bg_move1");
    kiteParent = Get("BG/Kite");
    endTargetPos = Get("BG/EndPos");
    PauseMusic();
    StoryView::OnCreated();
}

void SportFlyKiteView::OnStarted()
{
    LoadBackgrounds({Get<Image>("BG/bg")});
    StoryView::OnStarted();
}

void SportFlyKiteView::OnLoadSkeleton(const EventArgument&)
{
    // The kite is handed over in a callback, so kiteObj can be null until then.
    Cast("fly_kite_kitty", kiteParent, {this, [this](Ref<Puppet> kite) { skele = {kiteObj = kite}; }});
}

void SportFlyKiteView::ChangeSkin(const std::string& image, int skin)
{
    StoryView::ChangeSkin(image, skin);
    // Hung again for each skin, since the new drawing may have another shape. A skin that comes
    // before the kite only reaches the base class.
    if (kiteObj)
        HangByBody(kiteObj, Worn(image, skin));
}

void SportFlyKiteView::OnFrame()
{
    StoryView::OnFrame();
    if (!isBgLoopMove)
        return;
    // With two stretches of 2048 laid end to end, one leaves at -2048 when the other is at 0, and
    // its new place at 2048 is right behind that one.
    for (const Ref<Object>& wayside : {bg_move, bg_move1}) {
        Drift(wayside, -moveSpeed);
        if (wayside->LocalPosition().x <= -kWaysideWidth)
            PutAtX(wayside, kWaysideWidth);
    }
}

// clang-format off
Routine SportFlyKiteView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    CloseUp({240, -540}, 1.5f, 1100, Over(1.5f));
    // Here the line itself is awaited, so the scene goes on when the voice ends and not after a
    // fixed time.
    Mascot(30200, Looping);                                                               co_await Voice("sport/os_sport02_02");
                                                                                          co_await Seconds(0.5);
    Framing(object(), 0, 0, 1, Over(0.8f));
    Mascot(30201);                                                                        co_await Seconds(0.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine SportFlyKiteView::TakePhotoComplete()
{
    CloseUp({-70, -330}, 1.45f, 1330, Over(1));
    // Mascot and kite play animations of the same name from the same moment, to stay in step.
    Mascot(30202);  Plays(kiteObj, "4speak_1");                                           co_await Seconds(0.3);
    Effect("effcet_foodshow");                                                            co_await Seconds(2.345);
    Voice("sport/role_sport02_01");                                                       co_await Seconds(2.094);
    CloseUp({-30, -620}, 1.35f, 1230, Over(1.5f));
    Mascot(30203);  Plays(kiteObj, "flying_kite");                                        co_await Seconds(0.1);
    Effect("effect_sport02_bells");                                                       co_await Seconds(2.4);
    Voice("sport/role_sport02_02");                                                       co_await Seconds(2.5);
    Effect("effect_sport02_rustling");                                                    co_await Seconds(2.77);
    CloseUp({0, -80}, 1.15f, 1300, Over(2));
    // The wayside starts to move here and runs for 15 seconds, the last 9 of them at speed 8.
    Music("effect_sport02_bgm");  isBgLoopMove = true;  moveSpeed = 6;                    co_await Seconds(6);
    Framing(object(), 0, 0, 1, Over(1.5f));
    moveSpeed = 8;                                                                        co_await Seconds(6);
    Voice("sport/role_sport02_03");                                                       co_await Seconds(3);
    CloseUp({-30, -60}, 1.25f, 1200, Over(1));
    // The mascot reaches idle_end through its table entry; the kite has no such entry and has to
    // be told.
    isBgLoopMove = false;  PauseMusic();  Plays(kiteObj, "idle_end", Looping);            co_await Seconds(0.5);
    Voice("sport/role_sport02_04");                                                       co_await Seconds(2);
                                                                                          co_await Seconds(1);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}
// clang-format on

} // namespace Zelto::Draw
