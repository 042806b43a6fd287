/*
 * Plays the spoken scenes of the map as coroutines. ShowTipPage opens the visit and then either
 * sends a new player to the settings, whose end brings the first guide, or starts the tips and the
 * story of the first rescue. The other scenes are started by messages or by a change of mode. They
 * share one dialog box, which Tell fills and leaves open, so each scene hides it itself. Progress
 * flags in the save decide which scene is due.
 */
#include "games/cardnumber/dinosaur/map/map_scene.h"

#include "shell/parents/game_play_time_manager.h"

namespace Zelto::CardNumber {
namespace {

constexpr float kTitleSeconds = 5;
// After a change of mode.
constexpr Vec2 kFlownMapPosition{70, 1145}, kFlownCarPosition{-10, -1590};

} // namespace

/// Settings and album can be opened in the middle of a story.
bool MapScene::IsCovered() const
{
    return Get("Setting/Shadow")->IsActive() || Get("Collect")->IsActive();
}

Routine MapScene::LetPagesClose()
{
    while (IsCovered())
        co_await NextFrame();
}

/// The box stays up. A line that was cut by another page is said again after that.
Routine MapScene::Tell(std::string text, std::string voice)
{
    const Ref<Puppet> head = dialog->Get<Puppet>("headSkele");
    dialog->Get<Text>("text")->text = std::move(text);
    Show(dialog);
    Plays(head, "talk", Looping);
    do {
        co_await LetPagesClose();
        co_await Voice(voice);
    } while (IsCovered());
    Plays(head, "idle", Looping);
}

// clang-format off
Routine MapScene::ShowTipPage()
{
    // The voice isn't awaited, so the title lasts five seconds however long the line is.
    Show(Get("bg_title"));  Voice("dinosaur_01");                         co_await Seconds(kTitleSeconds);
    Hide(Get("bg_title"));
    while (Get("ResourceDownload")->IsActive())
        co_await NextFrame();
    const Pending<bool> mayPlay;
    // The callback only completes mayPlay; nothing below runs until the play time check lets the
    // child go on.
    GamePlayTimeManager::BeginAfterCheck(object(), Unowned([mayPlay] { mayPlay.Set(true); }));
                                                                          co_await mayPlay;
    if (Save()->isFirstPlaySettingGuide) {
        Send(CMD_SHOW_SETTING);
        // Ambience, tips and greeting are left out here. When the settings have been leafed
        // through they send CMD_FIRST_GUIDE_SHOW, and GuideToFirstDinosaur takes over.
        co_return;
    }
    isStartShowMixAuido = true;
    Start(RefreshTips1());
    Start(FirstBackMap());
    Data().mCurrentGameMode = Save()->Mode();
    if (!isGamingReturn && Save()->playIndex > 1)
        Voice("dinosaur_54");
}

Routine MapScene::GuideToFirstDinosaur()
{
    const Ref<Object> station = Get("GuideUI/resarchBg");
    const Ref<Puppet> researcher = station->Get<Puppet>("researchSkele");
    Show(station);  Plays(researcher, "talk", Looping);                   co_await Tell("欢迎来到雪杉原。准备好开始冒险了吗？", "dinosaur_05");
    Plays(researcher, "idle", Looping);                                   co_await Seconds(0.5);
    isStartShowMixAuido = true;  Plays(researcher, "talk", Looping);      co_await Tell("驾驶探险车，拯救被冰冻住的恐龙们吧！", "dinosaur_06");
    // The pan in RefreshTips1 lasts one second and runs alongside, so the next line is spoken when
    // the map has arrived.
    Hide(station, dialog, Get("SettingBtn"));  Start(RefreshTips1());     co_await Seconds(1);
                                                                          co_await Tell("看，那是什么？快驾驶探险车过去看看", "dinosaur_07");
    // Hung under the spot with a zero offset, the tapping hand moves along with the map. It stays
    // hidden if a level is already being entered.
    clickAnimation->SetParent(map->Get("dragonTips1")->Child(0), Keep::Local);
        clickAnimation->SetLocalPosition({});
        clickAnimation->SetActive(!isEnter);
    // A child who has already tapped a dinosaur needn't be told how to.
    if (!IsOnItsWay())                                                    co_await Tell("点击目标就可以行驶到目的地哦。", "dinosaur_08");
    // The flag is cleared after the last line, so a guide that doesn't get this far is still due
    // on the next visit.
    Hide(dialog);  Save()->isFirstPlaySettingGuide = false;
}

Routine MapScene::FirstBackMap()
{
    if (Save()->playIndex != 1 || !Save()->mapAnimals[0].isUnlocked)
        co_return;
    // Once the rescue has been told, a visit at this stage only fills the second set of spots.
    if (!Save()->isFirstGameToMap) {
        Start(RefreshTips2());
        co_return;
    }
    const Ref<Puppet> rescued = Get<Puppet>("GuideUI/rescued");
    Show(rescued);  Plays(rescued, "in").Then("cheer");                   co_await Tell("哇，你找到了一头霸王龙！", "dinosaur_11");
    Plays(rescued, "fly");                                                co_await Tell("正将霸王龙传送到研究所", "dinosaur_12");
    Hide(dialog);                                                         co_await Seconds(0.5);
                                                                          // The album mustn't be opened on top of another
                                                                          // page. If the child has been in it, ShowCollect has
                                                                          // put out the red dot, and the check below leaves it
                                                                          // closed.
                                                                          co_await LetPagesClose();
    Hide(rescued);  Save()->isFirstGameToMap = false;
    if (Get("CollectBtn/reddot")->IsActive()) // The child hasn't looked into the album meanwhile.
        ShowCollect();
}

Routine MapScene::SendOnExploring()
{
    Start(RefreshTips2());                                                co_await Seconds(0.5);
                                                                          // FirstBackMap may still be talking, and both would
                                                                          // write into the same box. It hides the rescued
                                                                          // dinosaur when it is done.
                                                                          co_await Until([this] { return !Get("GuideUI/rescued")->IsActive(); });
                                                                          co_await Tell("继续探险，解救更多的恐龙吧！", "dinosaur_13");
    Hide(dialog);
}

Routine MapScene::FlyCarAway()
{
    const Ref<Object> transfer = Get("Transfer");
    const Ref<Puppet> clouds = transfer->Get<Puppet>("skele");
                                                                          co_await Seconds(0.3);
    Show(transfer);  Plays(clouds, "zc2");
        Plays(transfer->Get<Puppet>("Balloon"), "fly");                   co_await Seconds(2);
    // Map and car jump two seconds into the cloud animation, before it moves on to "zc3". StopPath
    // then drops the old way, which led from the former place.
    map->SetAnchoredPosition(kFlownMapPosition);  car->SetAnchoredPosition(kFlownCarPosition);
        StopPath();  Plays(clouds, "zc3");                                co_await Seconds(1.9);
    Hide(transfer);                                                       co_await Tell("驾驶探险车，开始新的冒险旅程吧。", "dinosaur_14");
    Hide(dialog);
}
// clang-format on

} // namespace Zelto::CardNumber
