/*
 * Tells the two-page bathroom story as timed routines: the bear walks to a button, presses it,
 * CMD_VEDIO_SHOW goes out, and later the drawn toilet or shower is acted out. The start is held
 * back until the room's picture arrives; then InitStandPos measures the first walk and the base
 * class goes on. IsFirstPage picks the routine, so PlayWalkPlot and TakePhotoComplete serve both
 * pages. The fittings are worked mainly through the virtual methods of the derived view, while
 * camera, mascot and voices are handled here.
 */
#include "games/draw/traffic/bathroom_story.h"

#include "foundation/log/log.h"
#include "games/draw/level/draw_game_ctrl.h"
#include "games/draw/traffic/bathroom_fittings.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Draw {
namespace {

constexpr auto Noise = BathroomFittings::Noise;
constexpr float kTubAndHeart = 90;        ///< The middle of what a phone shows at first.
constexpr Vec2 kToiletAndBear{-55, -220}; ///< And the button.
constexpr float kToiletAndBearWidth = 1270;
constexpr float kToiletLeft = -750, kToiletRight = -60;
constexpr float kShotWidth = 1400; ///< Of which a phone shows as much as a tablet.

const Story& kMagicBathroom = stories.Add({
    .chapter = 3,
    .level = 1,
    .scene = "Traffic_Magic_Bathroom",
    .drawPage = "19",
    .storyTitle = "神奇卫生间",
    .pages = {{GameType::CLOSESTOOL, {{"os_draw01_3"}}}, {GameType::SHOWER, {{"os_draw01_9"}}}},
    .ipName = "mvp_ip.prefab",
    .mascotStates =
        {
            {1, "idle", AsAsked},
            {2, "speak_draw01_1", AsAsked},
            {3, "walk", AsAsked},
            {4, "btn1", AsAsked},
            {5, "speak_draw01_3", AsAsked},
            {6, "speak_draw01_6", AsAsked, "idle_doubt"},
            {7, "idle_amazing", AsAsked},
            {8, "speak_draw01_2", AsAsked},
            {9, "btn2_4", AsAsked},
            {10, "speak_draw01_5", AsAsked},
            {11, "speak_draw01_7", AsAsked},
            {12, "speak_happy", AsAsked, "idle_wet"},
            {13, "wet1", AsAsked},
            {14, "wet2", AsAsked},
            {15, "speak_draw01_4", AsAsked},
        },
    .castStandsInScene = true,
});

} // namespace

BathroomStory::BathroomStory() : TwoPageView(kMagicBathroom) {}

void BathroomStory::OnCreated()
{
    Music("draw01_bgm");
    room = Get("BG/Room");
    ip = room->Get("IP");
    closestoolStand = room->Get("Btn1Pos");
    showerStand = room->Get("Btn2Pos");
    centerStand = ip->Get("CenterPos");
    TwoPageView::OnCreated();
}

void BathroomStory::OnStarted()
{
    // Framing shifts the stage, hence the minus: -90 brings the point at 90 to the middle. CloseUp
    // takes the point itself.
    Framing(object(), -kTubAndHeart, 0, 1);
    ctrl->LoadImageFromBook(EntryOrEmpty(mPayload->backgroundImage, 0),
                            Callback<SpritePtr>(this, &BathroomStory::OnRoomPicture), false);
}

// InitStandPos and RestRoom come before the base OnStarted, so that the walk's target and the
// fittings' opening state are there when the rest of the start runs.
void BathroomStory::OnRoomPicture(SpritePtr picture)
{
    room->Get<Image>()->sprite = picture;
    InitStandPos();
    Hide(transferPage);
    RestRoom();
    TwoPageView::OnStarted();
    LoadImgFinish();
}

// The stand and the mascot's parent scroll with the room, so this holds wherever the room is.
void BathroomStory::InitStandPos()
{
    // A moment under ip turns the stand's place into the coordinates the mascot walks in. This
    // relies on SetParent without Keep::Local leaving the stand where it is on the stage.
    closestoolStand->SetParent(ip);
    closestoolStandPos = closestoolStand->LocalPosition();
    closestoolStand->SetParent(room);
}

void BathroomStory::OnPlayWalkPlot()
{
    Log::I("走到按钮");
    Start(PlayWalkPlot());
}

// Takes a place in the coordinates of ip. The walking clip loops on, so the caller has to wait out
// the walk and then set another state.
void BathroomStory::WalkTo(Vec3 place) const
{
    Mascot(3, Looping);
    Send(CMD_IP_WALK, Vec2{place.x, place.y});
}

// Here reach is half the visible width at this zoom. A stage 3600 wide at 1.2 gives 1500: from
// 1340 the left edge would be -160, past -60, so the middle becomes min(1340, -750 + 1500) = 750
// and the edge lands on -750. At 2400 wide reach is 1000, the edge is 340 and the middle stays
// 1340.
void BathroomStory::FrameGrotto(Vec2 place, float most, Over time) const
{
    // On a wide screen the drawn toilet is all in the picture, or not at all.
    const float reach = object().Size().x / 2 / most;
    const bool showsToilet = place.x - reach < kToiletRight;
    const float middle = showsToilet ? std::min(place.x, kToiletLeft + reach) : place.x;
    CloseUp({middle, place.y}, most, kShotWidth / most, time);
}

// WalkToShower leaves its stand under ip during the walk. Both walks call this, so the stands are
// the room's children again before a button is pressed.
void BathroomStory::PutStandsBack() const
{
    closestoolStand->SetParent(room);
    showerStand->SetParent(room);
}

// clang-format off
Routine BathroomStory::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    CloseUp({kTubAndHeart, -240}, 1.28f, kShotWidth / 1.15f, Over(1.5f));
    Voice("os_draw01_2");                                                                 co_await Seconds(6.487);
    CloseUp({kTubAndHeart, -90}, 1.15f, kShotWidth / 1.15f, Over(1.5f));
    Mascot(2, Looping);  Voice("cat_draw01_1");                                           co_await Seconds(7.022);
    OnPlayWalkPlot();
}

Routine BathroomStory::WalkToToilet()
{
    Framing(object(), 0, 0, 1, Over(2));
    // Room and mascot move together, and the scroll takes the same 2 seconds as this wait. The
    // target was measured relative to ip, so the moving room does not spoil it.
    MoveRoom();  WalkTo(closestoolStandPos);                                              co_await Seconds(2);
    PutStandsBack();  Mascot(4);                                                          co_await Seconds(1.2);
    PressButton();  Noise("draw01_pressbtn");                                             co_await Seconds(0.5);
    ShowRealToilet();  Noise("draw01_toiletopen");                                        co_await Seconds(0.5);
    Mascot(8, Looping);  Voice("cat_draw01_2");                                           co_await Seconds(1.5);
    Mascot(7, Looping);                                                                   co_await Seconds(2);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine BathroomStory::ToiletStory()
{
    CloseUp(kToiletAndBear, 1.45f, kToiletAndBearWidth, Over(0));
    ShowToilet();                                                                         co_await Seconds(1.8);
    CloseUp(kToiletAndBear, 1.25f, kToiletAndBearWidth, Over(1));
    Mascot(5, Looping);  Voice("cat_draw01_3");                                           co_await Seconds(2.1);
    Mascot(9);  PressFourTimes();                                                         co_await Seconds(1);
    // Not awaited: the curtain stays up for 2.72 seconds by itself, so state 15 begins behind it
    // after 2.4.
    ToiletOnOffTwice();                                                                   co_await Seconds(2.4);
    Mascot(15, Looping);                                                                  co_await Seconds(2.4);
    Voice("cat_draw01_4");                                                                co_await Seconds(2.5);
    Framing(object(), 0, 0, 1, Over(1));
    Mascot(1, Looping);
    // Once the page has turned, IsFirstPage sends OnPlayWalkPlot to WalkToShower. If GoToNextPage
    // returns false, no page is asked for.
    if (GoToNextPage())
        AskForPage({this, &BathroomStory::OnPlayWalkPlot});
}

Routine BathroomStory::WalkToShower()
{
    FrameGrotto({1340, -125}, 1.2f, Over(2));
    showerStand->SetParent(ip);  WalkTo(showerStand->LocalPosition());                    co_await Seconds(2);
    PutStandsBack();  Mascot(10, Looping);  Voice("cat_draw01_5");                        co_await Seconds(1.7);
    Mascot(4);                                                                            co_await Seconds(1.2);
    PressButton();  Noise("draw01_pressbtn");                                             co_await Seconds(0.5);
    FrameGrotto({1430, -155}, 1.5f, Over(1));
    Mascot(6);                                                                            co_await Seconds(2.084);
    Voice("cat_draw01_6");                                                                co_await Seconds(2.449);
    Voice("os_draw01_8");                                                                 co_await Seconds(4.696);
                                                                                          co_await Seconds(2);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine BathroomStory::ShowerStory()
{
    FrameGrotto({1330, 65}, 1.2f, Over(0));
    ShowShower();  Voice("os_draw01_12");                                                 co_await Seconds(1.9);
    Mascot(11);                                                                           co_await Seconds(1);
    Voice("cat_draw01_7");                                                                co_await Seconds(2.333);
    Mascot(4);                                                                            co_await Seconds(1);
    Send(CMD_BG_BTN_PRESS, gameQuestion.gameType);  Noise("draw01_pressbtn");             co_await Seconds(0.9);
    WalkTo(centerStand->LocalPosition());                                                 co_await Seconds(1);
    Mascot(1, Looping);                                                                   co_await Seconds(2);
    FrameGrotto({1210, 0}, 1.2f, Over(1));
    // The water runs for 3 + 5 = 8 seconds. Its noise joins after the first 3 and is ended by
    // StopMinorEffect, just before StopShower.
    Mascot(13);  StartShower();                                                           co_await Seconds(3);
    Noise("draw01_shower");                                                               co_await Seconds(5);
    FrameGrotto({1100, 200}, 1.4f, Over(1));
    StopMinorEffect();  StopShower();  Mascot(12);                                        co_await Seconds(1.5);
    Voice("cat_draw01_4");                                                                co_await Seconds(2);
                                                                                          co_await Seconds(2);
    // The page is turned back before the result is sent, so that a replay begins with the toilet's
    // routines.
    BackToFirstPage();  Send(CMD_RESULT_SHOW, Seen({1150, -170, 0}));
}
// clang-format on

} // namespace Zelto::Draw
