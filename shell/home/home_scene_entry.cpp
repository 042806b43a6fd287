// The way from a tap on a planet to the loading scene: camera permission, the detective's question, the set-up guide.

#include "foundation/analytics/event_tracker.h"
#include "foundation/app/memory_cache.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "shell/debug/debug_page.h"
#include "shell/guide/adjust_reflector_page.h"
#include "shell/guide/install_bracket_page.h"
#include "shell/home/confirm_book_page.h"
#include "shell/home/home_scene.h"
#include "shell/kit/widgets/transparent_mask.h"

#include <map>

namespace Zelto {
namespace {

constexpr float kTapsBlockedSeconds = 1.5f;

constexpr int kDetectiveSeries = 1;
constexpr int kAlphabetSeries = 8;
constexpr int kFormerAlphabetSeries = 4;

// Keyed by the id after OnPlanetClick has replaced the former alphabet series, hence 8 and no 4.
const std::map<int, std::string> kEventOfPlanet = {
    {1, "home_click_planet_detective"},
    {3, "home_click_planet_fish"},
    {5, "home_click_planet_animal"},
    {8, "home_click_planet_tree"},
};

} // namespace

void HomeScene::OnPlanetTapped(Ref<Planet> planet)
{
    Log::I("HomeScene_ClickPlanetBtn_curPlantId:{}", planet->mId);
    Enter(*planet);
}

void HomeScene::OnClickStart()
{
    const Ref<Planet> planet = mCarousel->CenterPlanet();
    Log::I("HomeScene_StartGameBtn_centerChapterIndex:{}", mCarousel->CenterIndex());
    Log::I("HomeScene_StartGameBtn_planetId:{}", planet->mId);
    Enter(*planet);
}

void HomeScene::Enter(const Planet& planet)
{
    // Blocks taps while the permission request gets under way, so that a second tap doesn't start
    // another entry.
    TransparentMask::Show(this, kTapsBlockedSeconds);
    planet.SetEntered();
    planet.SetRecent();
    // The id is copied into the callback, which may run after this call has returned and so must
    // not hold the planet reference.
    mPermissionRequester->Request({this, [this, seriesId = planet.mId] { OnPlanetClick(seriesId); }});
}

void HomeScene::OnPlanetClick(int seriesId)
{
    // Done before the id is stored, looked up or passed on: a tap on planet 4 is stored as 8 and
    // sends "home_click_planet_tree".
    if (seriesId == kFormerAlphabetSeries)
        seriesId = kAlphabetSeries;
    Log::I("HomeScene_OnPlanetClick_seriesId:{}", seriesId);
    // Stored before either branch below, since both can lead to EnterPlanet, which is given no id.
    GameTmpDataManager::instance.mSeriesId = seriesId;

    if (kEventOfPlanet.contains(seriesId))
        EventTracker::SendEvent(kEventOfPlanet.at(seriesId));
    // The detective series first asks its question, unless DebugPage::Run returns true; then
    // nothing more happens here.
    if (seriesId != kDetectiveSeries)
        InstallDeviceIfNecessary(seriesId);
    else if (!DebugPage::Run())
        ConfirmBook();
}

void HomeScene::ConfirmBook()
{
    // The menu slides away for the question and is shown again once the dialog has handed on.
    HideMenu(false);
    Page<ConfirmBookPage>()->launch({this, [this] {
                                         InstallDeviceIfNecessary(kDetectiveSeries);
                                         ShowMenu();
                                     }});
}

void HomeScene::InstallDeviceIfNecessary(int seriesId)
{
    Log::I("HomeScene_InstallDeviceIfNecessary_seriesId:{}", seriesId);
    if (!MemoryCache::ShouldInstallDevice)
        return SyncResourceIfNecessary();

    // Runs when both pages are done or skipped; clearing the flag spares the next planet the
    // guide.
    const Action finish{this, [this] {
                            MemoryCache::ShouldInstallDevice = false;
                            SyncResourceIfNecessary();
                        }};
    // The mirror page is launched as the next step of the bracket page. After a skip on the first
    // page the flag is already false, so the second Launch shows nothing and runs finish at once.
    // Going back on either page runs neither, and the child stays at home.
    Page<InstallBracketPage>()->Launch({this, [this, finish] { Page<AdjustReflectorPage>()->Launch(finish); }});
}

void HomeScene::SyncResourceIfNecessary()
{
    GameSceneManager::EnterPlanet();
}

} // namespace Zelto
