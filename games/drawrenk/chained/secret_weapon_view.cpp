/*
 * Plays an animated story in three acts with two drawing pages, cutting between bg1 with one
 * puppet, the two views of bg2 with another, and the three backdrops of a chase. Loading collects
 * what the scene already holds, then awaits the rest; the finishing step picks out layers, sets
 * opening poses and hides what comes later. The acts are coroutines in which a shot hides the last
 * one, shows the next and waits. Figures are hung under a backdrop when they must move with it, so
 * a puppet's parent, and whether that is shown, matters from shot to shot.
 */
#include "games/drawrenk/chained/secret_weapon_view.h"

namespace Zelto::DrawRENK {
namespace {

// Both views of the tree use these paths, so bg2_back and bg2_front need the same layer names for
// HideDoors to work on either.
constexpr char kLeftDoor[] = "bg2_3/bg2_3 (3)", kRightDoor[] = "bg2_3/bg2_3 (5)";

const Draw::Story& kSecretWeapon = stories.Add({
    .chapter = 0,
    .level = 0,
    .scene = "SecretWeaponRENKGame",
    .drawPage = "1",
    .storyTitle = "秘密武器是蜜蜂",
    .pages = {{GameType::SerectWeapon_1, {{"secretweapon/draw2_honey_os01"}, kWatch}},
              {GameType::SerectWeapon_2, {{"secretweapon/draw2_honey_os02"}, kWatch}, Turn::HeadRight}},
    .voiceFolder = "secretweapon",
});

} // namespace

COMPONENT(SecretWeaponView);

SecretWeaponView::SecretWeaponView() : ChainedView(kSecretWeapon) {}

Routine SecretWeaponView::OnLoadSkeleton()
{
    runBg = Get("runBG/runBg");
    peng = skele_parent->Get<Image>("black/peng");
    thinkBgTrans = skele_parent->Get<Thinking>("thinkbg");
    mfSkele = skele_parent->Get<Puppet>("mf");

    bg = co_await LoadScenery("secretweapon_bg");
    bzkZSkele = co_await LoadFigure("secretweapon_bzk_z", skele_parent);
    dvrCSkele = co_await LoadFigure("secretweapon_dvr_c", skele_parent);
    dvrZSkele = co_await LoadFigure("secretweapon_dvr_z", skele_parent);
    dvrGSkele = co_await LoadFigure("secretweapon_dvr_z", skele_parent, true);
}

void SecretWeaponView::LoadSkeleFinish()
{
    bg1 = Layer(bg, "bg1"), bg2 = Layer(bg, "bg2"), bg3 = Layer(bg, "bg3"), bg4 = Layer(bg, "bg4");
    bg5 = Layer(bg, "bg5");
    // Both views lie beneath bg2, so a shot has to show bg2 as well as the view it wants.
    bg2Back = Layer(bg2, "bg2_back"), bg2Front = Layer(bg2, "bg2_front");
    Hide(bg2, bg3, bg4, bg5, dvrCSkele, dvrZSkele, dvrGSkele);
    Put(bzkZSkele, 0, -1070, 1.3f);
    Plays(bzkZSkele, "idle", Looping);
    Put(dvrCSkele, 972, -1000, 1.3f);
    Put(dvrZSkele, 0, 0, 1);
    Put(dvrGSkele, 0, 940, 1);
    skele = {{dvrZSkele}, {bzkZSkele, mfSkele}};
}

void SecretWeaponView::ChangeSkin(const std::string& image, int skin)
{
    ChainedView::ChangeSkin(image, skin);
    // The swarms nested in dvrCSkele and dvrZSkele are not listed in skele, so they get the image
    // here, after the base class has done its part. Other pages and skins stop at the base class.
    if (PageOfStory() == 1 && skin == 1) {
        Dress(Figure(dvrCSkele, "mf"), image, skin);
        Dress(Figure(dvrZSkele, "mf/mf"), image, skin);
    }
}

void SecretWeaponView::ShowOpenCupboard(float x, float y, float scale) const
{
    // The doors are turned and shown on every call because HideDoors may have hidden them before.
    // Puppets are not touched, so the caller has to hide bzkZSkele itself.
    Layer(bg2Back, kLeftDoor)->SetAngles({0, -115, 0});
    Layer(bg2Back, kRightDoor)->SetAngles({0, -50, 0});
    Put(bg2Back, x, y, scale);
    Hide(bg1, bg2Front);
    Show(bg2, bg2Back, Layer(bg2Back, kLeftDoor), Layer(bg2Back, kRightDoor));
}

void SecretWeaponView::HideDoors(const Ref<Object>& view)
{
    Hide(Layer(view, kLeftDoor), Layer(view, kRightDoor));
}

void SecretWeaponView::MoveUnder(Prop figure, const Ref<Object>& parent, int place)
{
    // Keeping the local values means the figure jumps when its parent changes, so each caller here
    // follows with a Put in the new parent's coordinates. Place 0, the default, makes it the first
    // child.
    figure->SetParent(parent, Keep::Local);
    figure->SetPlace(place);
}

// clang-format off
Routine SecretWeaponView::PlayStartPlot1()
{
    Music("draw2_bgm_honey");  Plays(bzkZSkele, "speak_1");                       co_await Voice("draw2_honey_lumo01");
    Hide(bzkZSkele);  Music("draw2_bgm_think");                                   co_await thinkBgTrans->Think();
    Hide(thinkBgTrans);  Music("draw2_bgm_honey");
        Show(bzkZSkele);  Put(bzkZSkele, 0, -1167);  Plays(bzkZSkele, "speak_2");
                                                                                  co_await Voice("draw2_honey_lumo02");
    Plays(bzkZSkele, "idle_2", Looping);  StopMinorEffect();  PlayTipsVedio();
}

Routine SecretWeaponView::PlayStartPlot2()
{
    Hide(bg1, bzkZSkele, bg2Front);  Show(bg2, bg2Back);  HideDoors(bg2Back);
        Put(bg2Back, 0, 1010, 2.8f);                                              co_await Seconds(0.5);
    Show(dvrZSkele);  Put(dvrZSkele, 0, -200, 0.5f);  Plays(dvrZSkele, "in_1");
        Grow(dvrZSkele, 1, 0.65f);  MinorEffect("draw2_effect_moon01");           co_await Seconds(0.6);
    Star();                                                                       co_await Seconds(2.7);
    Hide(dvrZSkele, bg2);  Show(bg1, bzkZSkele);  Plays(bzkZSkele, "speak_3");    co_await Voice("draw2_honey_lumo03");
                                                                                  co_await Seconds(1);
    Hide(bg1, bzkZSkele, bg2Back);  Show(bg2, bg2Front, dvrZSkele);  Put(bg2Front, 0, 0, 1);
        HideDoors(bg2Front);  Show(dvrGSkele);  Put(dvrGSkele, 0, -80, 0.277f);
        // Starts "in_1" at 0.6 and stops the clock there, which leaves a fixed pose. Nothing later
        // in these acts restores the time scale, so the puppet is still frozen in the later shot
        // under bg2Front.
        dvrGSkele->PlayFrom("in_1", 0.6f);  dvrGSkele->timeScale = 0;
        Put(dvrZSkele, -300, -1660, 1.4f);  MinorEffect("draw2_effect_honey01");
        Plays(dvrZSkele, "speak_1");                                              co_await Seconds(0.8);
    Voice("draw2_honey_vark01");                                                  co_await Seconds(6);
    MinorEffect("draw2_effect_honey10");                                          co_await Seconds(1.933);

    // Up the tree, and down again.
    Show(bg2Back);  Put(dvrGSkele, 0, 940, 1);  Put(bg2Back, 0, 2340, 3.2f);  Hide(bg2Front);  HideDoors(bg2Back);
        MoveUnder(dvrZSkele, Layer(bg2Back, "bg2_3"));  Put(dvrZSkele, 0, 300, 0.33f);
        Plays(dvrZSkele, "speak_2");                                              co_await Seconds(0.4);
    MinorEffect("draw2_effect_honey02");                                          co_await Voice("draw2_honey_vark02");
    Hide(bg2Back);  Show(bg2Front);  Put(bg2Front, 0, 600, 3);
        MoveUnder(dvrGSkele, Layer(bg2Front, "bg2_3"));  Put(dvrGSkele, 0, 570, 0.277f);
        MoveUnder(dvrZSkele, Layer(bg2Front, "bg2_3"));  Put(dvrZSkele, 0, 56, 0.3f);
        // Only the view is grown and moved; both figures hang under it and go along. As it grows
        // from 3 to 4, his 0.3 comes to 0.9 and then 1.2, leaving the scale of bg2_3 itself aside.
        Plays(dvrZSkele, "open");  Grow(bg2Front, 4, 2);  GlideY(bg2Front, 1280, 2);
        MinorEffect("draw2_effect_honey03");                                      co_await Seconds(2);
    Hide(dvrGSkele, bg);  Show(runBg);
        // He must leave bg2Front, which disappears along with bg. ChildCount is read before he
        // joins, so with five children at places 0 to 4 he gets place 5, the last.
        MoveUnder(dvrZSkele, skele_parent, skele_parent->ChildCount());  Put(dvrZSkele, 0, -1500, 1);
        MinorEffect("draw2_effect_drop");  Plays(dvrZSkele, "luoing");            co_await Seconds(2);
    Hide(runBg, dvrZSkele);  Show(bg, peng->object().Parent());
        Scale(peng, 0);  Grow(peng, 0.6f, 0.5f);  MinorEffect("draw2_effect_honey04");
                                                                                  co_await Seconds(0.5);
    Grow(peng, 1, 1);  TweenAlpha(peng, 0, 1);                                    co_await Voice("draw2_honey_vark03");
                                                                                  co_await Seconds(0.5);
    Hide(peng->object().Parent());  ShowOpenCupboard(-300, 1130, 2);
        Show(dvrZSkele);  Put(dvrZSkele, -100, -985, 0.8f);  Plays(dvrZSkele, "shuai");
        MinorEffect("draw2_effect_honey05");                                      co_await Seconds(2.833);

    Hide(dvrZSkele);  ShowOpenCupboard(-358, 2690, 3.3f);  Show(dvrZSkele);
        Put(dvrZSkele, 0, -1055, 1.5f);  Plays(dvrZSkele, "sp_b");
        Voice("draw2_honey_vark04");                                              co_await Seconds(2.667);
    Hide(dvrZSkele, bg2);  Show(bg1, bzkZSkele);  Plays(bzkZSkele, "speak_7");
                                                                                  co_await Voice("draw2_honey_lumo04");
    // The same shot as before the cut to bg1, with the same numbers for view and puppet; change
    // both places together. ShowOpenCupboard hides bg1 but not bzkZSkele, hence the Hide.
    Hide(bzkZSkele);  ShowOpenCupboard(-358, 2690, 3.3f);  Show(dvrZSkele);
        Put(dvrZSkele, 0, -1055, 1.5f);  Plays(dvrZSkele, "speak_3");
        Voice("draw2_honey_vark05");                                              co_await Seconds(5.2);
    Plays(dvrZSkele, "idle_2");                                                   co_await Seconds(1);
    Hide(bg2, dvrZSkele);  Show(bg1, bzkZSkele);  Plays(bzkZSkele, "speak_4");    co_await Seconds(0.35);
                                                                                  co_await Voice("draw2_honey_lumo05");
    StopMusic();  Plays(bzkZSkele, "idle_2", Looping);  StopMinorEffect();  TurnPage();
}

Routine SecretWeaponView::PlayStartPlot3()
{
    // The path is the one ChangeSkin dresses. As a child of dvrZSkele the swarm is placed in his
    // coordinates, so it is placed anew when he changes shot.
    const Ref<Object> swarm = Layer(dvrZSkele, "mf/mf");
    Music("draw2_bgm_chase01");  Plays(bzkZSkele, "speak_5");                     co_await Seconds(0.56);
    Voice("draw2_honey_lumo06");                                                  co_await Seconds(3.27);
    Voice("draw2_honey_lumo07");  MinorEffect("draw2_effect_honey11");            co_await Seconds(1.837);
    Plays(bzkZSkele, "speak_6");  MinorEffect("draw2_effect_honey06", Looping);
        Voice("draw2_honey_lumo08");                                              co_await Seconds(6.667);
    ShowOpenCupboard(-950, 4695, 5.2f);  Hide(bzkZSkele);
        Put(dvrZSkele, -115, -1120, 1.8f);  Show(dvrZSkele, swarm);  Plays(dvrZSkele, "amaz");
        Put(swarm, 1700, 1010, 0.4f);  GlideX(swarm, 220, 2.8f);
        MinorEffect("draw2_effect_honey07", Looping);                             co_await Voice("draw2_honey_vark06");
    // Flight moves the backdrop and the puppet beside these waits. Its glides end 0.5 + 5.5 = 6
    // seconds from here.
    Hide(dvrZSkele, bg2);  Show(bg3, dvrCSkele);  Plays(dvrCSkele, "run", Looping);  Start(Flight());
        MinorEffect("draw2_effect_honey08", Looping);  Effect("draw2_effect_honey06");
                                                                                  co_await Seconds(3.5);
                                                                                  co_await Voice("draw2_honey_vark07");
    // If the voice took less than 2.5 seconds after the 3.5, Flight's glide is still running and
    // would drag the puppet out of his new place. He also has to leave bg3, now hidden, to be
    // seen.
    Hide(bg3);  Show(bg4);  KillTweens(dvrCSkele->object());
        MoveUnder(dvrCSkele, skele_parent);  Put(dvrCSkele, -95, -1200, 1.1f);
        // He runs on the spot while the ground passes: 4.233 seconds is the sum of the two waits
        // below, 0.5 + 3.733.
        for (const Name strip : {"Land", "Tufts"})
            GlideX(Layer(bg4, strip), 5500, 4.233f).SetEase(Steadily);
        MinorEffect("draw2_effect_honey12");
        Effect("draw2_effect_honey06");  Voice("draw2_honey_vark08");             co_await Seconds(0.5);
    MinorEffect("draw2_effect_honey13");                                          co_await Seconds(3.733);
    StopMusic();  Hide(bg4, dvrCSkele);  Show(bg5, dvrZSkele);
        Put(swarm, 2900, 2000, 1.3f);  GlideX(swarm, -5900, 6).SetEase(Steadily);
        MoveUnder(dvrZSkele, Layer(bg5, "img_bridge02_M"), 2);  Put(dvrZSkele, 100, -817, 0.5f);
        Plays(dvrZSkele, "run_2");  MinorEffect("draw2_effect_honey09");          co_await Seconds(3.5);
    Show(bzkZSkele);  Put(bzkZSkele, 398, -2580, 1.3f);  GlideY(bzkZSkele, -1750, 0.5f);
        Voice("draw2_honey_lumo08");  Plays(bzkZSkele, "end");                    co_await Seconds(2.767);
    Plays(bzkZSkele, "end_idle", Looping);                                        co_await Seconds(3);
    ChooseQuestion();  ShowResult({350, -900, 0});
}

/// The picture keeps up with him until he reaches the wood.
Routine SecretWeaponView::Flight()
{
    MoveUnder(dvrCSkele, Layer(bg3, "bg_side_M"));  Put(dvrCSkele, 1000, -1240, 1.1f);
        GlideX(dvrCSkele, 0, 0.5f).SetEase(Steadily);                             co_await Seconds(0.5);
    // The puppet hangs under bg3, so 7150 one way and 7150 the other, both at a steady 1300 a
    // second, cancel out and leave him in the same spot while the picture passes, as long as
    // nothing between them is scaled. Distance, time and ease must stay alike. The routine ends
    // here and the glides run on.
    GlideX(bg3, 7150, 5.5f).SetEase(Steadily);
        GlideX(dvrCSkele, -7150, 5.5f).SetEase(Steadily);
}
// clang-format on

} // namespace Zelto::DrawRENK
