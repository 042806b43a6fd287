/*
 * Plays a one-page surfing story: bear and surf wait on an enlarged sea, the view zooms out and
 * sends CMD_VEDIO_SHOW, and later the ride runs through to a picture of the beach. TakeSurf
 * receives the surf's puppet, which Init and both plot routines need. The plots drive the scene by
 * waiting out fixed seconds, while OnFrame moves the clouds once the ride sets isCloudMove. During
 * the ride bear and surf stay in step because clips of the same name are started on both at the
 * same moment.
 */
#include "games/draw/sport/sport_surfing_view.h"

namespace Zelto::Draw {
namespace {

// A cloud that reaches 1314 starts again at -1314, so its lane is 2628 long.
constexpr float kSeaCloudLimit = 1314;
constexpr Vec3 kSeaZoom{2, 2, 1}, kSurferZoom{2.5f, 2.5f, 1};
constexpr float kZoomOutSeconds = 1;
constexpr int kSurfBeside[] = {-2, -1, 1, 2}; // In widths of the surf: more than any screen shows.
constexpr float kSunsetSea = -40;             // Of the picture with the finish.
constexpr float kBoardLength = 1060;          // With room for its leaps.

const Story& kSurfing = stories.Add({
    .chapter = 2,
    .level = 2,
    .scene = "Sport_Surfing",
    .drawPage = "16",
    .storyTitle = "冲浪达人",
    .pages = {{GameType::Sport_Surfing,
               {{"sport/os_sport03_03_01", "sport/os_sport03_03_02", "sport/os_sport03_03_03"}, kReady, kWatch},
               Turn::Lying}},
    .ipName = "surfing_ip.prefab",
    .mascotStates =
        {
            {30300, "idle", Looped},
            {30301, "speak_1", AsAsked, "idle"},
            {30302, "speak_2", Once},
            {30303, "surf_board_in", Once},
            {30304, "suring", Once},
            {30305, "up", Once},
        },
});

} // namespace

COMPONENT(SportSurfingView);

SportSurfingView::SportSurfingView() : StoryView(kSurfing) {}

void SportSurfingView::OnCreated()
{
    bg = Get("BG/bg");
    bg_1 = Get<Image>("BG/bg_1");
    img_cloud = bg->Get("img/img_colud");
    img_cloud1 = bg->Get("img/img_colud1");
    ipTrans = Get("BG/IP");
    surfingTrans = Get("BG/Surfing");
    endTargetPos = Get("BG/EndPos");
    Hide(bg_1);
    PauseMusic();
    StoryView::OnCreated();
}

void SportSurfingView::OnStarted()
{
    LoadBackgrounds({bg_1, bg_1->Get<Image>("Friends")});
    bg->SetScale(kSeaZoom);
    StoryView::OnStarted();
}

void SportSurfingView::OnLoadSkeleton(const EventArgument&)
{
    Cast("surfing_surf", surfingTrans, {this, &SportSurfingView::TakeSurf});
}

// Lays the four copies in a row with the original. As children they follow its scale and movement,
// so Init and ZoomOut touch the middle one alone. Their clips do not follow, which is why
// PlayStartPlot starts those one by one.
void SportSurfingView::TakeSurf(Ref<Puppet> surf)
{
    aniSurfingObj = surf;
    Object& middle = surf->object();
    // All are copied before one becomes a child, or the next would hold a copy of that.
    for (size_t copy = 0; copy < std::size(kSurfBeside); ++copy)
        mSurfBeside.push_back(middle.Copy(surfingTrans)->Get<Puppet>());
    for (size_t copy = 0; copy < std::size(kSurfBeside); ++copy) {
        const Prop surfBeside = mSurfBeside[copy];
        surfBeside->SetParent(middle, Keep::Local);
        // With a surf 1000 wide the copies stand at -2000, -1000, 1000 and 2000.
        PutAt(surfBeside, float(kSurfBeside[copy]) * middle.Size().x, 0);
        // The odd places are turned to face their neighbours as mirror images. In C++ -1 % 2 is
        // -1, so the test compares with 0 and not with 1.
        surfBeside->SetAngles({0, kSurfBeside[copy] % 2 == 0 ? 0.f : 180.f, 0});
    }
}

void SportSurfingView::Init()
{
    // The surf is dereferenced below, so TakeSurf must have run by now.
    skele = {drawGameObj = MascotFigure()};
    drawGameObj->object().SetScale(kSurferZoom);
    aniSurfingObj->object().SetScale(kSurferZoom);
    Mascot(30300, Looping);
    StoryView::Init();
}

void SportSurfingView::OnFrame()
{
    StoryView::OnFrame();
    if (!isCloudMove)
        return;
    for (const Ref<Object>& cloud : {img_cloud, img_cloud1}) {
        Drift(cloud, cloudMoveSpeed);
        if (cloud->LocalPosition().x >= kSeaCloudLimit)
            PutAtX(cloud, -kSeaCloudLimit);
    }
}

void SportSurfingView::ZoomOut() const
{
    for (const Prop& layer : {Prop(bg), Prop(drawGameObj), Prop(aniSurfingObj)})
        TweenScale(layer, 1, kZoomOutSeconds);
}

// MakeLast puts a layer after its siblings, so the last one named ends in front.
void SportSurfingView::Stack(std::initializer_list<Prop> layers)
{
    for (const Prop& layer : layers)
        layer->MakeLast();
}

// A copy wears the same drawing. It is only seen while the friends look out for the bear.
void SportSurfingView::RideIn()
{
    // Made once and kept for later rides, so place, visibility and clip are set again below.
    if (!distantSurfer)
        distantSurfer = drawGameObj->object().Copy(bg_1->object())->Get<Puppet>();
    distantSurfer->object().MakeFirst();
    PutAt(distantSurfer, 0, kSunsetSea, 0.35f);
    Show(distantSurfer);
    Plays(distantSurfer, "riding_in");
}

// clang-format off
Routine SportSurfingView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    Mascot(30301);  Voice("sport/role_sport03_01");                                       co_await Seconds(2.01);
    Plays(aniSurfingObj, "speak_1", Looping);
    for (const Ref<Puppet>& surf : mSurfBeside)
        Plays(surf, "speak_1", Looping);
    ZoomOut();  Effect("effect_sport03_wave01");                                          co_await Seconds(2.637);
    Voice("sport/os_sport03_02");                                                         co_await Seconds(4.503);
                                                                                          co_await Seconds(0.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine SportSurfingView::TakePhotoComplete()
{
    CloseUp({0, -180}, 1.3f, kBoardLength, Over(1));
    Mascot(30303);  Plays(aniSurfingObj, "surf_board_in", Looping);                       co_await Seconds(2.1);
    Effect("effcet_foodshow");                                                            co_await Seconds(0.567);
    Framing(object(), 0, 0, 1, Over(2));
    Mascot(30305);  Plays(aniSurfingObj, "up", Looping);  Effect("effect_sport03_spray"); co_await Seconds(5.333);
    Stack({ipTrans, surfingTrans});
        Mascot(30304);  Plays(aniSurfingObj, "suring");  Effect("effect_sport03_wave02"); co_await Seconds(0.5);
    // Runs beside this routine. Its shots take 10.3 seconds and the ride below lasts 2 + 13.167 =
    // 15.167, so the camera is at rest before the cut to the beach. A much shorter ride would
    // leave FollowRide moving the frame during the cut.
    Start(FollowRide());
    Music("Surfing_is_Fun");  isCloudMove = true;  cloudMoveSpeed = 3;                    co_await Seconds(2);
    Voice("sport/role_sport02_03");  cloudMoveSpeed = 6;                                  co_await Seconds(13.167);
    CloseUp({0, -900}, 1.5f, 1300, Over(0)); // The friends wait.
    // Hidden one by one, so that they stay away when surfingTrans is shown again at the beach.
    for (const Ref<Puppet>& surf : mSurfBeside)
        Hide(surf);
    PauseMusic();  Hide(surfingTrans, ipTrans, bg);
        // The beach goes in front, so the two figures shown next stay behind it while their clips
        // start. The restacking half a second later brings them forward as the distant copy
        // vanishes.
        Show(bg_1);  Stack({surfingTrans, ipTrans, bg_1});  RideIn();                     co_await Seconds(2);
    Framing(object(), 0, 0, 1, Over(1.5f));
    Show(surfingTrans, ipTrans);  Mascot(30302);  Plays(aniSurfingObj, "speak_2");        co_await Seconds(0.5);
    Stack({bg_1, surfingTrans, ipTrans});  Hide(distantSurfer);                           co_await Seconds(3);
    CloseUp({0, -450}, 1.4f, 1200, Over(1.5f));
    Effect("effect_sport03_clap");                                                        co_await Seconds(0.5);
    Voice("sport/role_sport03_02");                                                       co_await Seconds(2.4);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}

// Close to the board but for the great leap, and for the penguin that overtakes.
Routine SportSurfingView::FollowRide()
{
    // The shots start 0, 5.1, 7.3 and 9.5 seconds into the ride, and the last one takes 0.8.
    CloseUp({0, -50}, 1.25f, kBoardLength, Over(1));                                      co_await Seconds(5.1);
    Framing(object(), 0, 0, 1, Over(0.8f));                                               co_await Seconds(2.2);
    CloseUp({0, 150}, 1.45f, kBoardLength, Over(0.8f));                                   co_await Seconds(2.2);
    Framing(object(), 0, 0, 1, Over(0.8f));
}
// clang-format on

} // namespace Zelto::Draw
