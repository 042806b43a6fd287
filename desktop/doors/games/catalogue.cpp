/*
 * Short cuts into the app's scenes: a waiting page is put on a canvas of its own, launched, and
 * calls back when it is done. PassThrough plays frames until then, so its caller can simply go on
 * with the next line. EnterScene returns at once and opens the scene from the callback. On both
 * ways the catalogue comes first, then the series, and the scene last.
 */
#include "desktop/doors/games/catalogue.h"

#include "desktop/play/verb.h"
#include "engine/scene/scene.h"
#include "foundation/app/consent.h"
#include "foundation/catalogue/series_manager.h"
#include "shell/catalogue/sync_resources.h"
#include "shell/settings/stored_device_settings.h"

namespace desk {

using namespace engine;

namespace {

constexpr int kMostFramesForAPage = 600;
constexpr std::string_view kCataloguePage = "App/Prefabs/SyncResources";

/// On a canvas of its own, which outlives the scene. Who takes a short cut has agreed to the privacy policy.
Ref<Object> MakeWaitingPage(std::string_view pageTemplate)
{
    Zelto::Consent::Give();
    const Ref<Object> canvas = Scene::Build(fmt::format("Shortcut [Canvas]\n  Page use={} hidden", pageTemplate));
    Scene::KeepAcrossLoads(*canvas);
    return canvas->Get("Page");
}

void LoadWithSeriesSetUp(const std::string& scene)
{
    for (const int series : Zelto::SeriesManager::mSupportedSeries)
        Zelto::SeriesManager::GetInstance().InitSeries(series);
    Zelto::SendStoredScreenRotation(); // As the home screen would have done on the way.
    Scene::Load(scene);
}

void OpenDirectly(Words& words)
{
    const std::string scene = words.Text();
    FetchCatalogue();
    LoadWithSeriesSetUp(scene);
    // The name is compared only after frames have passed, so that the load can take effect.
    PassFrames();
    if (Scene::Name() != scene)
        Fail("The scene {} did not open", scene);
}

const Verb kEnterScene{"enter", "SCENE",
                       "opens a scene directly, once the catalogue is fetched and the series are set up", Verb::Move,
                       OpenDirectly};

} // namespace

void PassThrough(std::string_view pageTemplate, const std::function<void(Object&, Action)>& launch)
{
    const Ref<Object> page = MakeWaitingPage(pageTemplate);
    // The flag is shared with the callback, so it still exists if the page calls back after this
    // function has been left by a failure.
    const auto isDone = std::make_shared<bool>(false);
    launch(*page, Unowned([isDone] { *isDone = true; }));
    // A page that is done at once costs no frame, and one that is still not done after 600 rounds
    // ends in a failure instead of a wait without end.
    for (int frame = 0; !*isDone; ++frame) {
        if (frame == kMostFramesForAPage)
            Fail("{} does not come to its end", pageTemplate);
        PassFrames();
    }
    page->Parent()->Destroy();
}

void FetchCatalogue()
{
    PassThrough(kCataloguePage,
                [](Object& page, Action done) { page.Get<Zelto::SyncResources>()->launch(done, true); });
}

void EnterScene(const std::string& scene)
{
    const Ref<Object> page = MakeWaitingPage(kCataloguePage);
    // Everything is captured by value, since EnterScene has already returned when this runs.
    const auto enter = [=] {
        LoadWithSeriesSetUp(scene);
        // The page is still in the middle of its own callback here, so its canvas is handed over
        // for removal and not destroyed on the spot.
        Scene::DestroyAfter(page->Parent(), 0);
    };
    page->Get<Zelto::SyncResources>()->launch(Unowned(enter), true);
}

} // namespace desk
