/*
 * Plays a two-page story as long coroutines timed by fixed waits. OnLoadSkeleton fetches the
 * scene's own parts and loads the figures, LoadSkeleFinish then finds the scenery's layers and
 * sets the opening stage, and PlayStartPlot1 runs up to the teaching. After a photo
 * TakePhotoComplete picks TheDuck or TheMirror, and the second takes over the stage as the first
 * left it. A change of place is a cut, which hides one background with its cast and shows the
 * next. The flags `isScreenChanged` and `isScreenRotate` switch on movement that OnFrame carries
 * out during the waits.
 */
#include "games/drawrenk/timed/vertigo_camera_view.h"

namespace Zelto::DrawRENK {
namespace {

// The two pages match the two branches of TakePhotoComplete, so a page added here needs a branch
// there.
const Draw::Story& kVertigoCamera = stories.Add({
    .chapter = 0,
    .level = 3,
    .scene = "VertigoCameraRENKGame",
    .drawPage = "7",
    .storyTitle = "黑爪熊照相机",
    .pages = {{GameType::VertigoCamera_1, {{"vertigoCamera/draw2_camera_os02"}, kWatch}},
              {GameType::VertigoCamera_2, {{"vertigoCamera/draw2_camera_os03"}, kWatch}, Turn::Upright}},
    .voiceFolder = "vertigoCamera",
    .music = "draw2_bgm_variation",
});

} // namespace

COMPONENT(VertigoCameraView);

VertigoCameraView::VertigoCameraView() : TimedView(kVertigoCamera) {}

Routine VertigoCameraView::OnLoadSkeleton()
{
    // `bzkSkele` and `dvrSkele` are the parents under which figures are loaded, not figures
    // themselves. What is fetched here, before LoadScenery, has to be in the scene already.
    const Ref<Object> heroes = bgTrans->Get("bzkSkele"), villains = bgTrans->Get("dvrSkele");
    bg2_1Trans = bgTrans->Get("bg2_1"), bg4_1Trans = bgTrans->Get("bg4_1"), bg6Trans = bgTrans->Get("bg6");
    duckSkele = villains->Get<Puppet>("duck");
    dvrCamreaImgTrans = villains->Get("dvrCameraImg");
    flashImg = villains->Get<Image>("flashImg");

    co_await LoadScenery("vertigocamera_bg");
    bzkZSkele = co_await LoadFigure("vertigocamera_bzk_z", heroes);
    bzkBSkele = co_await LoadFigure("vertigocamera_bzk_b", heroes);
    dvrZSkele = co_await LoadFigure("vertigocamera_dvr_z", villains, true);
    dvrBSkele = co_await LoadFigure("vertigocamera_dvr_b", villains);
    dvrCSkele = co_await LoadFigure("vertigocamera_dvr_c", villains);
}

void VertigoCameraView::LoadSkeleFinish()
{
    bg1Trans = Layer(bgTrans, "bg/bg1");
    bg2Trans = Layer(bgTrans, "bg/bg2");
    bg3Trans = Layer(bgTrans, "bg/bg3");
    bg4Trans = Layer(bgTrans, "bg/bg4");
    bg5Trans = Layer(bgTrans, "bg/bg5");
    bg7Trans = Layer(bgTrans, "bg/bg7");
    bg8Trans = Layer(bgTrans, "bg/bg8");
    bg9Trans = Layer(bgTrans, "bg/bg9");
    // `bg1Trans` and `dvrZSkele` are left out because the opening plays on them. `bg2_1Trans`,
    // `bg4_1Trans` and `bg6Trans` are not touched here and keep the state the scene gives them.
    Hide(bg2Trans, bg3Trans, bg4Trans, bg5Trans, bg7Trans, bg8Trans, bg9Trans);
    Hide(bzkZSkele, bzkBSkele, dvrBSkele, dvrCSkele);

    // Later places are drawn on top. Places 0 to 2 put the loaded bears below the duck, the
    // viewfinder and the flash sheet, which the scene already holds; otherwise the flash would not
    // cover them.
    dvrZSkele->object().SetPlace(0);
    dvrBSkele->object().SetPlace(1);
    dvrCSkele->object().SetPlace(2);
    // TheDuck shows `bzkBSkele`, and TheMirror shows `dvrCSkele` and the viewfinder, without
    // placing them, so the positions set here are the ones seen there. `dvrZSkele` is placed again
    // from shot to shot.
    Put(bzkBSkele, 384, -948, 0.9f);
    Put(dvrZSkele, 0, -720, 1.4f);
    Put(dvrCSkele, 90, -950, 1.4f);
    Put(dvrCamreaImgTrans, -45, 35);
    skele = {{dvrZSkele, dvrCSkele}, {bzkZSkele}};
}

void VertigoCameraView::OnFrame()
{
    // The base call must stay: it does the easing that `isScreenChanged` asks for in TheDuck.
    TimedView::OnFrame();
    if (isScreenRotate)
        Spin(bg7Trans);
}

// Not a coroutine itself: it only hands on the routine of the current page, which the base class
// then starts.
Routine VertigoCameraView::TakePhotoComplete()
{
    return PageOfStory() == 0 ? TheDuck() : TheMirror();
}

// clang-format off
Routine VertigoCameraView::PlayStartPlot1()
{
    // A wait measures from one cue to the next, not to the end of a sound or animation. The
    // teaching comes after 2 + 4.78 + 6.987 = 13.767 seconds, so a recording of another length
    // needs its wait changed by hand.
    Voice("draw2_camera_os01");                                                               co_await Seconds(2);
    Voice("draw2_camera_vark01");  Plays(dvrZSkele, "speak_1").Then("idle_2");                co_await Seconds(4.78);
    Voice("draw2_camera_vark02");                                                             co_await Seconds(6.987);
    RequestTeaching();
}

Routine VertigoCameraView::TheDuck()
{
    CloseUp(0, 500, 2.5f);  Plays(dvrZSkele, "speak_2").Then("idle_3");
        KitEffect("effcet_foodshow");                                                         co_await Seconds(0.5);
    StarAt(0, -200);                                                                          co_await Seconds(1.219);
    // From here OnFrame draws the close-up back a little each frame, for the 3.814 seconds of this
    // wait. The flag is cleared before WholeStage, since a later close-up would be pulled back as
    // well.
    isScreenChanged = true;  Voice("draw2_camera_vark03");                                    co_await Seconds(3.814);
    isScreenChanged = false;  WholeStage();  Put(duckSkele, -800, -2000);  Show(duckSkele);
        MinorEffect("draw2_effect_camera01");  Plays(duckSkele, "walk", Looping);
        // Glide and wait are both 1.312 seconds, so the walk gives way to standing just as the
        // duck arrives.
        Glide(duckSkele, 0, -1100, 1.312f);                                                   co_await Seconds(1.312);
    Plays(duckSkele, "idle_1", Looping);  Plays(dvrZSkele, "photo_1");                        co_await Seconds(0.6);
    // The sheet goes to half white in 0.3 seconds and to full in another 0.1, which puts the peak
    // 1 second into "photo_1" (0.6 + 0.3 + 0.1). The duck changes to "idle_2" 0.3 seconds after
    // the sheet has gone.
    Flash(flashImg, 0.5f, 0.3f);                                                              co_await Seconds(0.3);
    Flash(flashImg, 1, 0.1f);                                                                 co_await Seconds(0.1);
    FlashOut(flashImg);                                                                       co_await Seconds(0.3);
    Plays(duckSkele, "idle_2", Looping);  Plays(dvrZSkele, "speak_3");
        Voice("draw2_camera_vark10");                                                         co_await Seconds(8.553);
    Voice("draw2_camera_vark04");                                                             co_await Seconds(3.814);
    // Everything up to the next co_await runs without a pause, so no frame shows the old cast on
    // the new background. Keep a cut free of waits.
    Hide(dvrZSkele, bg1Trans, duckSkele);  Show(bg2Trans, bg2_1Trans, bzkBSkele, dvrBSkele);
        Put(dvrBSkele, -1500, -3000, 1.2f);  Plays(dvrBSkele, "walk", Looping);
        // The looping effect goes on until StopMinorEffect, which comes when the one-second glide
        // is over.
        MinorEffect("draw2_effect_camera02", Looping);  Glide(dvrBSkele, -400, -1600, 1);     co_await Seconds(1);
    StopMinorEffect();  Music("draw2_bgm_honey");  Voice("draw2_camera_vark05");
        Plays(dvrBSkele, "speak_1");                                                          co_await Seconds(2.733);
    Hide(bg2Trans, bg2_1Trans, bzkBSkele, dvrBSkele);  Show(bg3Trans, bzkZSkele);
        Put(bzkZSkele, 60, -1200, 1.5f);  Plays(bzkZSkele, "idle_1", Looping);                co_await Seconds(1);
    Voice("draw2_camera_lumo01");  Plays(bzkZSkele, "speak_1");                               co_await Seconds(2.733);
    Hide(bg3Trans, bzkZSkele);  Show(bg4Trans, bg4_1Trans, dvrZSkele);
        Put(dvrZSkele, 0, -850, 2);  Voice("draw2_camera_vark06");  Plays(dvrZSkele, "speak_4");
                                                                                              co_await Seconds(3.7);
    // `bzkZSkele` returns without a Put, so it stands where the earlier shot on `bg3Trans` placed
    // it.
    Hide(bg4Trans, bg4_1Trans, dvrZSkele);  Show(bg3Trans, bzkZSkele);
        Voice("draw2_camera_lumo02");  Plays(bzkZSkele, "speak_2");                           co_await Seconds(9);
    // Loops because this picture stays up after the routine has ended, and TheMirror begins on it.
    Plays(bzkZSkele, "idle_2", Looping);                                                      co_await Seconds(2);
    TurnPage();
}

// Relies on TheDuck having left `bg3Trans` and `bzkZSkele` visible: it plays "speak_3" without
// showing or placing either.
Routine VertigoCameraView::TheMirror()
{
                                                                                              co_await Seconds(1);
    Plays(bzkZSkele, "speak_3");  KitEffect("effcet_foodshow");                               co_await Seconds(0.5);
    StarAt(27, -226);                                                                         co_await Seconds(0.548);
    Voice("draw2_camera_lumo03");                                                             co_await Seconds(1.985);
    Voice("draw2_camera_lumo04");  Plays(bzkZSkele, "speak_4");                               co_await Seconds(2.6);
    Hide(bg3Trans, bzkZSkele);  Show(bg4Trans, bg4_1Trans, dvrZSkele);
        Put(dvrZSkele, -110, -850, 1.8f);  Voice("draw2_camera_vark07");  Plays(dvrZSkele, "speak_5");
                                                                                              co_await Seconds(2.1);
    // Only the background changes in this cut and the next. `dvrZSkele` stays visible from the
    // fence to the flash and is merely moved.
    Hide(bg4Trans, bg4_1Trans);  Show(bg5Trans);  Put(dvrZSkele, 30, -980, 1.4f);
        Plays(dvrZSkele, "jump");                                                             co_await Seconds(0.147);
    Voice("draw2_camera_vark08");                                                             co_await Seconds(3.553);
    Hide(bg5Trans);  Show(bg6Trans);  Put(dvrZSkele, 0, -980);  Plays(dvrZSkele, "photo_2");
        MinorEffect("draw2_effect_camera03");                                                 co_await Seconds(2.5);
    // With the flag set, OnFrame turns `bg7Trans` during the wait. `bzkZSkele` is blown up to
    // scale 8 for this shot and goes back to 1.5 in the next.
    PauseMusic();  Hide(bg6Trans, dvrZSkele);  Show(bg7Trans, bzkZSkele, dvrCamreaImgTrans);
        isScreenRotate = true;  Put(bzkZSkele, 0, -1200, 8);
        Plays(bzkZSkele, "idle_5", Looping);                                                  co_await Seconds(2.653);
    isScreenRotate = false;  Hide(bg7Trans, dvrCamreaImgTrans);  Put(bzkZSkele, 35, -1200, 1.5f);
        // The view opens out in three framings of a second each: the shot's last two numbers grow
        // from 1120 and 770 to 1320 and 1040, and then comes the whole stage.
        Show(bg3Trans);  CloseUpOf({35, -505, 1120, 770});
        Plays(bzkZSkele, "idle_3", Looping);                                                  co_await Seconds(1);
    CloseUpOf({35, -610, 1320, 1040});                                                        co_await Seconds(1);
    WholeStage();  MinorEffect("draw2_effect_camera04");                                      co_await Seconds(1);
    Music("draw2_bgm_lose");  Plays(bzkZSkele, "idle_4");
        // VoiceOf names the folder itself, because this line belongs to another story and not to
        // the `voiceFolder` above.
        VoiceOf("awkwardRustFox", "draw2_awkward_lumo06");                                    co_await Seconds(2.5);
    Hide(bzkZSkele, bg3Trans);  Show(bg1Trans, dvrZSkele);  Put(dvrZSkele, 25, -1200, 1.25f);
        Plays(dvrZSkele, "dizzy_1");  Voice("draw2_camera_vark09");
        MinorEffect("draw2_effect_camera05");                                                 co_await Seconds(4);
    Hide(dvrZSkele);  Show(bg8Trans, dvrCSkele);  Plays(dvrCSkele, "yun");
        MinorEffect("draw2_effect_camera07");                                                 co_await Seconds(4.333);
    Hide(bg8Trans, dvrCSkele);  Show(dvrZSkele, bg9Trans);  Put(dvrZSkele, 0, -1100, 1.5f);
        // "dizzy_2" loops because this shot stays behind the question and the result that End
        // brings up.
        Plays(dvrZSkele, "dizzy_2", Looping);  MinorEffect("draw2_effect_camera06");
        Voice("draw2_camera_lumo05");                                                         co_await Seconds(3.881);
    End({10, 80, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
