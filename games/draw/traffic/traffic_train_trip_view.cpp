/*
 * Plays a train journey as chained routines: two for the introduction, one for the trip after the
 * drawing, and ComeBack, which runs beside the end of the trip. The engine that wears the drawing
 * and the mascot in its carriage are separate puppets, so whatever rolls or jumps the train has to
 * treat both alike. ChangeSkin works out a seat from the drawing long before SeatPony uses it to
 * place the pony.
 */
#include "games/draw/traffic/traffic_train_trip_view.h"

#include "foundation/log/log.h"
#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {
namespace {

constexpr float kTrainScale = 0.4f, kTrainCloseUpScale = 0.7f;
constexpr float kEngineAtShed = 300, kEngineBeyondHalt = 500;
constexpr float kTrainLength = 1270, kMiddleOfTrain = -115, kRailsY = -500;
constexpr float kLeastTrainZoom = 0.94f, kMostTrainZoom = 1.4f;
constexpr float kCloseUpLength = 1620;
constexpr float kShedZoom = 1.5f, kShedY = 430;
constexpr float kJourney = 5000, kJourneySeconds = 6.2f;
// ComeBack takes 0.5 + 2.1 + 0.6 = 3.2 seconds, which has to stay within the 4 that
// TakePhotoComplete waits before it sends the result.
constexpr float kForgetfulSeconds = 0.5f, kReturnSeconds = 2.1f, kPonyLeapSeconds = 0.6f;
constexpr float kPonyBreadth = 0.35f; ///< From hoof to hoof, of the engine's drawing.
constexpr Vec2 kDrawingAt{20, -20};   ///< On the engine: the lower left corner of its drawing …
constexpr float kDrawingSize = 1520;  ///< … and how wide and high that is.

// A constant speed suits a long roll: an eased one would visibly speed up and slow down on the
// way.
void Steadily(const Tween& tween)
{
    tween.SetEase(Ease::Linear).InRealTime();
}

const Story& kTrainTrip = stories.Add({
    .chapter = 3,
    .level = 0,
    .scene = "Traffic_Train_Trip",
    .drawPage = "18",
    .storyTitle = "火车旅行",
    .pages = {{GameType::Traffic_Train_trip, {{"traffic/os_traffic01_04"}, kReady, kWatch}, Turn::Ahead}},
    .ipName = "train_trip_ip.prefab",
    .mascotStates =
        {
            {40100, "idle", Looped},
            {40101, "speak_1", Once, "idle"},
            {40102, "idle_train1", Looped},
            {40103, "train_head_run", Looped},
            {40104, "train_head_strat", Once},
            {40105, "train_run", Looped},
            {40106, "train_stop", Once},
            {40107, "speak_2", Once},
            {40108, "open", Once, "idle_ip_train"},
            {40109, "idle_ip_train", Looped},
            {40110, "idle_ip_train2", Looped},
        },
});

} // namespace

COMPONENT(TrafficTrainTripView);

TrafficTrainTripView::TrafficTrainTripView() : StoryView(kTrainTrip) {}

void TrafficTrainTripView::OnCreated()
{
    Log::I("0000000000");
    bg1 = Get("BG/bg_1");
    bg2 = Get("BG/bg_2");
    bg3 = Get("BG/bg_3");
    bg4 = Get("BG/bg_4");
    gameTrans = Get("BG/bg_4/sceen_1");
    endTargetPos = Get("BG/EndPos");
    aniTrainParent = Get("BG/train");
    aniDoorObject = Get("BG/door");
    Music("Train_Trip");
    Log::I("5555555555555555555");
    StoryView::OnCreated();
}

void TrafficTrainTripView::OnStarted()
{
    LoadBackgrounds(
        {bg1->Get<Image>(), bg2->Get<Image>(), bg3->Get<Image>(), bg4->Get<Image>(), gameTrans->Get<Image>("Image")});
    Hide(bg2, bg3, bg4);
    Show(bg1);
    StoryView::OnStarted();
}

void TrafficTrainTripView::OnLoadSkeleton(const EventArgument&)
{
    const auto keepInShed = [this](Ref<Puppet> engine) {
        // One assignment sets both, so the puppet that wears the drawing is the same one that the
        // routines move.
        skele = {aniTrainObject = engine};
        PutAt(engine, kEngineAtShed, 0, kTrainScale);
        Hide(engine);
    };
    Cast("train_trip_door", aniDoorObject, {});
    Cast("train_trip_train", aniTrainParent, {this, keepInShed});
}

void TrafficTrainTripView::Init()
{
    drawGameObj = MascotFigure();
    StoryView::Init();
}

void TrafficTrainTripView::ChangeSkin(const std::string& image, int skin)
{
    StoryView::ChangeSkin(image, skin);
    // Kept as a fraction of the drawing's width and height, which SeatPony turns into units.
    mSeat = SeatOn(PictureAsIfAlone(Worn(image, skin)), kPonyBreadth);
}

void TrafficTrainTripView::Roll(float by, float seconds) const
{
    // Equal distances and times keep the gap between engine and carriage.
    MovesX(aniTrainObject, by, seconds);
    MovesX(drawGameObj, by, seconds);
}

void TrafficTrainTripView::RollAway() const
{
    Steadily(MovesX(aniTrainObject, kJourney, kJourneySeconds));
    Steadily(MovesX(drawGameObj, kJourney, kJourneySeconds));
}

void TrafficTrainTripView::SetBack(float by) const
{
    for (const Prop wagon : {aniTrainObject, drawGameObj}) {
        KillTweens(wagon); // The last step of a roll that ends in this frame would undo the jump.
        PutAtX(wagon, wagon->LocalPosition().x - by);
    }
}

void TrafficTrainTripView::FrameTrain(float scale) const
{
    // Passing each wagon its own position changes its scale alone and leaves it where it stands.
    for (const Prop wagon : {drawGameObj, aniTrainObject})
        Framing(wagon, wagon->LocalPosition().x, wagon->LocalPosition().y, scale);
}

void TrafficTrainTripView::FitTrain() const
{
    // A width of 1524 gives 1.2, so x is 138 and y is 100. The middle of the train then lies at
    // -115 * 1.2 + 138 = 0, and the rails at -500 * 1.2 + 100 = -500, the height they have at
    // scale 1.
    const float scale = std::clamp(object().Size().x / kTrainLength, kLeastTrainZoom, kMostTrainZoom);
    Framing(object(), -kMiddleOfTrain * scale, -kRailsY * (scale - 1), scale);
}

// clang-format off
Routine TrafficTrainTripView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    CloseUp({0, -250}, 1.25f, 1200, Over(1.5f));
    Mascot(40100, Looping);                                                               co_await Voice("traffic/os_traffic01_02");
    // Started rather than awaited, so this routine ends here and the second part sends
    // CMD_VEDIO_SHOW.
    Start(PlayStartPlot1());
}

Routine TrafficTrainTripView::PlayStartPlot1()
{
                                                                                          co_await Seconds(0.5);
    Mascot(40101);                                                                        co_await Seconds(0.5);
    Voice("traffic/role_traffic01_01");                                                   co_await Seconds(3.5);
    FitTrain();
    // The mascot takes the engine's scale and a place behind it, where the carriage waits to be
    // coupled.
    PutAt(drawGameObj, -396, -1068, kTrainScale);
        Show(bg2);  Hide(bg1);  Mascot(40102);                                            co_await Seconds(1);
    Voice("traffic/os_traffic01_03");                                                     co_await Seconds(6);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine TrafficTrainTripView::TakePhotoComplete()
{
    const Ref<Puppet> train = aniTrainObject;
    Hide(drawGameObj);  Show(train, bg3);  Hide(bg2);
        Framing(object(), -560, kShedY, kShedZoom);
        Mascot(40102);  Plays(train, "train_head_run", Looping);                          co_await Seconds(1);
    // The view follows the engine: that goes 1800 units left, 2700 at a zoom of 1.5, while the
    // frame shifts 2660 right in the same 3 seconds. The engine so stays nearly still on the
    // screen and the shed slides past.
    Framing(object(), 2100, kShedY, kShedZoom, Over(3));
    TweenLocalX(train->object(), -1500, 3);  Effect("effect_traffic01_train");            co_await Seconds(3);
    FitTrain();
    Hide(bg3);  Show(bg2, drawGameObj);
        // The roll to -1500 ends in this very frame, and its last step could undo the jump to 500.
        KillTweens(train->object());  PutAtX(train, kEngineBeyondHalt);
        TweenLocalX(train->object(), 0, 3);  Effect("effect_traffic01_train");            co_await Seconds(3);
    Effect("effect_traffic01_traincombine");                                              co_await Seconds(1);
                                                                                          co_await Seconds(1);
    Mascot(40104);  Plays(train, "train_head_strat", Looping);
        Effect("effect_traffic01_trainsmoke");                                            co_await Seconds(3);
    Plays(train, "train_run", Looping);  Mascot(40105);
        Roll(1000, 3);  Effect("effect_traffic01_train");                                 co_await Seconds(3);
    // The engine stands at 1000 after the last roll, goes back to -2000 and rolls on to 0. The
    // carriage goes from 604 to -2396 and ends at -396, so both stop where they were coupled.
    Show(bg4);  SetBack(3000);  Roll(2000, 3);  Effect("effect_traffic01_train");         co_await Seconds(3);
    Effect("effect_traffic01_trainstop");                                                 co_await Seconds(3);
    Framing(object(), 25, 0, std::clamp(object().Size().x / kCloseUpLength, 0.7f, 1.f));
    FrameTrain(kTrainCloseUpScale);  Framing(bg4, 440, 1000, 2);
        Hide(gameTrans->Get("Friends"));
        Mascot(40107);  Plays(train, "speak_2");                                          co_await Seconds(0.7);
    Voice("traffic/role_traffic01_02");                                                   co_await Seconds(1.7);
    Mascot(40108);  Plays(train, "open");                                                 co_await Seconds(0.2);
    Effect("effect_traffic01_dooropen");                                                  co_await Seconds(1.6);
                                                                                          co_await Seconds(1);
    Voice("traffic/role_traffic01_03");                                                   co_await Seconds(3);
    Effect("effect_traffic01_doorclose");                                                 co_await Seconds(2);
    // Undoes the close-up in all three places where it was set: the view, the wagons and bg4.
    FitTrain();
    FrameTrain(kTrainScale);  Framing(bg4, 0, 0, 1);
        Mascot(40110);  Plays(train, "idle_ip_train");                                    co_await Seconds(2);
    Mascot(40110);  Plays(train, "train_head_strat", Looping);
        Effect("effect_traffic01_trainsmoke");                                            co_await Seconds(2);
    Mascot(40110);  Plays(train, "train_run", Looping);
        // The train stays put and the scenery passes it instead. The two waits that follow, 3 and
        // 3.2 seconds, add up to kJourneySeconds, so the scenery has arrived when the train rolls
        // away.
        Steadily(MovesX(gameTrans, -kJourney, kJourneySeconds));
        MinorEffect("effect_traffic01_train");                                            co_await Seconds(3);
    MinorEffect("effect_traffic01_train");                                                co_await Seconds(3.2);
    // Goes ahead of RollAway, because ComeBack notes where the wagons stand before its first wait.
    Start(ComeBack());
    RollAway();  MinorEffect("effect_traffic01_train");                                   co_await Seconds(4);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}
// clang-format on

Routine TrafficTrainTripView::ComeBack()
{
    const Ref<Puppet> pony = gameTrans->Get<Puppet>("Pony");
    Plays(pony, "aboard");
    const float engineX = aniTrainObject->object().LocalPosition().x;
    const float carriageX = drawGameObj->object().LocalPosition().x;
    co_await Seconds(kForgetfulSeconds);
    // The wagons themselves roll on, unseen.
    const auto comesBack = [](const Ref<Puppet>& wagon, float x, std::string_view animation) {
        // The original is still under RollAway's tween, which would fight a tween back, so a copy
        // under the same parent makes the return. After half a second at 5000 / 6.2 units a second
        // it starts about 403 units out, and ends at the x noted before.
        const Ref<Puppet> twin = wagon->object().Copy(wagon->object().Parent())->Get<Puppet>();
        Hide(wagon);
        Plays(twin, animation, Looping);
        TweenLocalX(twin->object(), x, kReturnSeconds);
    };
    comesBack(aniTrainObject, engineX, "coming_back");
    comesBack(drawGameObj, carriageX, "idle_ip_train2");
    co_await Seconds(kReturnSeconds);
    SeatPony(pony, engineX);
}

void TrafficTrainTripView::SeatPony(const Ref<Puppet>& pony, float engineX) const
{
    const Prop leaper = pony;
    // The pony belongs to the scenery, which has moved by -5000, whereas the target below is
    // reckoned in BG.
    leaper->SetParent(Get("BG"));
    // A seat at {0.5, 1} gives {(20 + 760) * 0.4, (-20 + 1520) * 0.4} = {312, 600} from the
    // engine. kTrainScale is right here because the wagons were set back to it after the close-up.
    const Vec2 place = (kDrawingAt + mSeat * kDrawingSize) * kTrainScale;
    const Vec3 track = aniTrainParent->LocalPosition();
    TweenLocalJump(leaper, {track.x + engineX + place.x, track.y + place.y, 0}, 300, 1, kPonyLeapSeconds);
}

} // namespace Zelto::Draw
