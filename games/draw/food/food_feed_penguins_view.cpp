/*
 * Plays the story of a bear who feeds three penguins with the child's fish. The objects are found
 * first, then the puppets are loaded into skele, and two routines play the story before and after
 * the drawing. Each routine is a timeline: what stands before a wait starts together, and the
 * waits at the right set the pace. The first ends by sending CMD_VEDIO_SHOW, the second by sending
 * CMD_RESULT_SHOW.
 */
#include "games/draw/food/food_feed_penguins_view.h"

namespace Zelto::Draw {
namespace {

constexpr Vec2 kBear{-360, -200};
constexpr float kBearWidth = 830; ///< With the water on both sides of it, and nothing of the penguins.
constexpr float kFlightWidth = 600;
// The second is for the wider view, at 1.35, in which the fish comes down; the first for the
// closer one, at 1.8, in which the penguins are fed.
constexpr Vec2 kFeeding{50, -200}, kFallAndFeeding{50, -100};
constexpr float kFeedingWidth = 1340; ///< From the bear to the last penguin.
// Longer than the 1.43 seconds between two penguins' meals, so the next one begins while the last
// is still eating.
constexpr float kMealSeconds = 2.8f;

// The plots call the mascot's states by their numbers. State 29 is used four times: for the throw
// that sends the fish up, and for one throw to each penguin.
const Story& kFeedPenguins = stories.Add({
    .chapter = 0,
    .level = 3,
    .scene = "Food_FeedPenguins",
    .drawPage = "6",
    .storyTitle = "快来喂企鹅",
    .pages = {{GameType::Penguin, {{"os_food02_03"}, {"os_food02_04"}, kWatch}, Turn::Lying}},
    .ipName = "penguin_ip.prefab",
    .mascotStates =
        {
            {26, "point", AsAsked, "idle", 2},
            {27, "throw_1", AsAsked, "throw_1_idle", 3},
            {28, "throw_2", AsAsked},
            {29, "throw_3", AsAsked, "idle", 2},
        },
});

} // namespace

COMPONENT(FoodFeedPenguinsView);

FoodFeedPenguinsView::FoodFeedPenguinsView() : StoryView(kFeedPenguins) {}

void FoodFeedPenguinsView::PoseAll(const std::string& animation) const
{
    PoseCast(object(), animation, kTaughtTrack);
}

void FoodFeedPenguinsView::OnCreated()
{
    ipTrans = Get("BG_Feed/IP");
    penguinTrans = Get("Game/Penguin");
    fishTrans = Get("BG_Feed/Fish");
    endTrans = Get("BG_Feed/cupPos");
    bgImg = Get<Image>("BG_Feed/bg");
    bg1Img = Get<Image>("BG_Feed/bg1");
    heartParticle = penguinTrans->Get<Particles>("HeartPoof/TinyHearts");
    Music("feed_the_penguin");
    // Where the sky starts. In the flight it moves from here to the left and down while the fish
    // moves right, which makes the fish seem to travel further.
    bg1Img->object().SetLocalPosition({922, 325, 0});
    bg1Img->object().SetScale({3, 3, 1});
    Hide(bg1Img);
    // Last, when the objects that OnLoadSkeleton hangs its puppets on are known.
    StoryView::OnCreated();
}

void FoodFeedPenguinsView::OnStarted()
{
    LoadBackgrounds({bgImg, bg1Img});
    // Over(0) sets the view at once, so the story opens on the bear alone.
    CloseUp(kBear, 2, kBearWidth, Over(0));
    Mascot(1, Looping);
    StoryView::OnStarted();
}

void FoodFeedPenguinsView::OnLoadSkeleton(const EventArgument&)
{
    // Sized beforehand because each puppet is stored by its number when it arrives, in whatever
    // order: the fish at 0, the penguins at 1 to 3.
    skele.resize(4);
    Cast("penguin_fish", fishTrans, {this, [this](Ref<Puppet> fish) { skele[0] = fish; }});
    // Their templates set them idling. A lying tablet would show at once who lives here.
    for (const int n : {1, 2, 3})
        Cast(fmt::format("penguin_food{}", n), penguinTrans,
             {this, [this, n](Ref<Puppet> bird) { Hide(skele[n] = bird); }});
    Cast("penguin_fish_effect", fishTrans, {this, [this](Ref<Puppet> shine) { fishEffectSkele = shine; }});
}

// clang-format off
Routine FoodFeedPenguinsView::PlayStartPlot()
{
    skele[1]->object().MakeLast(); // It stands in front of the others.
    Voice("os_food02_02");                                                                co_await Seconds(5.093);
                                                                                          co_await Seconds(0.5);
    // The view widens to the whole scene in the same 0.6 seconds that are waited for below, while
    // the penguins bounce in.
    Mascot(26);  PoseAll("found");  Framing(object(), 0, 0, 1, Over(0.6f));
    for (const int n : {1, 2, 3})
        Show(skele[n]), BounceIn(skele[n]);
                                                                                          co_await Seconds(0.6);
    Voice("role_food02_01");                                                              co_await Seconds(1.3);
                                                                                          co_await Seconds(1);
    // The penguins set off 0.2 seconds apart, and each walks for one second before idling. The
    // wait of a second after the third lets its walk end.
    Plays(skele[1], "walk").ThenAfter(1, "idle");  Effect("effect_penguin");              co_await Seconds(0.2);
    Plays(skele[2], "walk").ThenAfter(1, "idle");  Effect("effect_penguin");              co_await Seconds(0.2);
    Plays(skele[3], "walk").ThenAfter(1, "idle");  Effect("effect_penguin");              co_await Seconds(1);
                                                                                          co_await Seconds(0.5);
    Mascot(27);  Voice("role_food02_02");                                                 co_await Seconds(2.1);
                                                                                          co_await Seconds(1.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine FoodFeedPenguinsView::TakePhotoComplete()
{
    const Ref<Puppet> fish = skele[0];
                                                                                          co_await Seconds(0.5);
    // Back to the opening view. Hiding the parent hides all three penguins at once, and the hearts
    // under it too.
    CloseUp(kBear, 2, kBearWidth, Over(0));  Hide(penguinTrans);                          co_await Seconds(1);
    Mascot(28);  Show(fish);  Plays(fish, "throw_2");                                     co_await Seconds(2);
    Voice("role_food02_03");                                                              co_await Seconds(1.133);
    Plays(fishEffectSkele, "card");  Effect("effect_gatheractive01_1");                   co_await Seconds(4.7);
    // The fish leaves with the mascot's throw; the sound follows after 0.93 seconds, the same time
    // that later lies between a throw and a penguin's meal.
    Mascot(29);  Plays(fish, "throw_3");                                                  co_await Seconds(0.93);
    Effect("effect_drop");                                                                co_await Seconds(0.199);
                                                                                          co_await Seconds(1);
    // The flight: the bear makes way for the sky, and the fish and the sky move for the 2 seconds
    // that are waited for. The fish slows towards the end, while its animation loops.
    CloseUp(kBear, 2, kFlightWidth, Over(0));  Hide(ipTrans);  Show(bg1Img);
        fishTrans->SetLocalPosition({-250, 0, 0});  Plays(fish, "flying", Looping);
        TweenLocalPosition(fishTrans, {970, 0, 0}, 2).SetEase(Ease::OutCubic);
        TweenLocalPosition(bg1Img->object(), {-289, -1308, 0}, 2);                        co_await Seconds(2);
    // The cut back from the sky. The penguins' parent must be visible again before they eat and
    // before the hearts play.
    Show(ipTrans, penguinTrans);  Hide(bg1Img, fish);  CloseUp(kFallAndFeeding, 1.35f, kFeedingWidth, Over(0));
        Plays(skele[1], "eat2").ThenAfter(kMealSeconds, "happy");
        // After the first penguin is told to eat, because being told to play something ends a
        // pose.
        PoseAll("from-the-sky");                                                          co_await Seconds(0.5);
    Effect("effect_jump");                                                                co_await Seconds(1.5);
                                                                                          co_await Seconds(0.8);
    CloseUp(kFeeding, 1.8f, kFeedingWidth, Over(0.5f));                                   co_await Seconds(0.5);
    // From here each penguin gets the same beat: a throw, 0.93 seconds, the meal, half a second,
    // the sound. The next throw starts with that sound.
    Voice("role_food02_04");  Mascot(29);                                                 co_await Seconds(0.93);
    Plays(skele[1], "eat2").ThenAfter(kMealSeconds, "happy");                             co_await Seconds(0.5);
    Effect("effect_jump");  Mascot(29);                                                   co_await Seconds(0.93);
    Plays(skele[2], "eat").ThenAfter(kMealSeconds, "happy");                              co_await Seconds(0.5);
    Effect("effect_jump");  Mascot(29);                                                   co_await Seconds(0.93);
    Plays(skele[3], "eat").ThenAfter(kMealSeconds, "happy");                              co_await Seconds(0.5);
    // Also after the last "eat", so that this pose is not ended by it.
    Effect("effect_jump");  PoseAll("all-fed");                                           co_await Seconds(1.5);
    heartParticle->Play();  Effect("effect_penguin");                                     co_await Seconds(1);
                                                                                          co_await Seconds(1.5);
    // The last close-up is still in force here, and the cup's position goes through Seen before it
    // is sent.
    Send(CMD_RESULT_SHOW, Seen(endTrans->LocalPosition()));
}
// clang-format on

} // namespace Zelto::Draw
