/*
 * Checks what the app does at its start, in each frame, on pausing and on messages from its host.
 * App::sHooks is filled with functions that note their names, and it must be set before Boot,
 * whose first frame already calls them. RecordingHost keeps the errors, log lines and messages
 * that come out, and host.Send plays the messages that go in.
 */
#include "foundation/app/app.h"

#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/ui/canvas.h"
#include "foundation/app/app_config.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/settings.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::StartsWith;

class AppTest : public EngineTest
{
protected:
    /// Runs the app's first frame, and lets a scene without code follow it.
    void Boot()
    {
        Scene::Build("App [Zelto.App] [Zelto.MessageManager]");
        RunFrames(1);
        Scene::Load("Tests/Play/Room");
    }

    auto Note(const std::string& name)
    {
        // The generic parameters let one function fit hooks of differing signatures, and the name
        // is copied because the hook outlives this call.
        return [this, name](const auto&...) { calls.push_back(name); };
    }
    std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

    RecordingHost host;
    std::vector<std::string> calls;
};

TEST_F(AppTest, CallsTheOtherFloorsInOrderAlthoughOneFails)
{
    App::sHooks = {.startMonitors = Note("monitors"),
                   .initAccount = Note("account"),
                   .initRecognition = [] { Fail("no library"); },
                   .registerGlobalSave = Note("save"),
                   .hideCurtain = Note("curtain"),
                   .uploadCachedExceptions = Note("exceptions"),
                   .uploadOldLogs = Note("logs"),
                   .flushSaves = [this](bool atOnce) { calls.push_back(atOnce ? "flush now" : "flush"); },
                   .recordPlayTime = Note("time"),
                   .showFrameRate = [this](Canvas& canvas) { calls.push_back(canvas.object().name); },
                   .resetCards = Note("cards"),
                   .showException = Note("panel")};
    Boot();
    // "panel" stands where the failing initRecognition was called: its error is shown, and the
    // hooks after it still run.
    EXPECT_THAT(TakeCalls(),
                ElementsAre("monitors", "account", "panel", "save", "curtain", "exceptions", "flush", "time"));
    EXPECT_THAT(host.errors, ElementsAre(StartsWith("no library\n")));
    EXPECT_THAT(host.TakeMessages(), ElementsAre("unity/loaded"));

    // The temporary thread is joined at the end of this statement, so the work is posted before
    // the frame that must run it.
    std::jthread([this] { MultiThreadManager::RunOnMainThread(Note("posted")); });
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("flush now", "Canvas", "posted", "flush", "time"));

    Device::SetPaused(true);
    EXPECT_THAT(TakeCalls(), ElementsAre("flush now"));
    Device::SetPaused(false);
    EXPECT_THAT(TakeCalls(), ElementsAre("cards"));

    // Boot ran one frame and the posted work another, so these 58 make 60. The old logs go up in
    // the 61st.
    RunFrames(58);
    EXPECT_THAT(TakeCalls(), testing::Not(Contains("logs")));
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), Contains("logs"));
}

TEST_F(AppTest, FitsItselfToAWeakLyingDevice)
{
    SetScreen({2000, 1000});
    Device::hardware.hasGyroscope = false;
    App::sHooks.performanceLevel = [] { return 0; };
    Boot();
    EXPECT_EQ(Device::settings.targetFrameRate, 45);
    EXPECT_THAT(Device::settings.allowedOrientations, testing::FieldsAre(false, false, true, false));
    EXPECT_THAT(host.log, Contains("i Device performance level: LOW"));
    EXPECT_THAT(host.log, Contains("w This device doesn't support gyroscope!"));
}

TEST_F(AppTest, TakesTheHostsValues)
{
    App::sHooks.enableDebugger = Note("debugger");
    Boot();
    host.Send(Message("app/channel", "011"));
    host.Send(Message("unity/debug"));
    EXPECT_TRUE(AppChannels::SkipDeviceInstallation());
    EXPECT_FALSE(AppChannels::IsDeviceInstallationDefaultOK());
    EXPECT_TRUE(App::DEBUG);
    EXPECT_THAT(calls, ElementsAre("debugger"));

    SetScreen({1000, 2000});
    host.Send(Message("device/notch/height", "80"));
    // The letter o makes this no number. The message fails and the height from the one before it
    // stays, which is 80 converted to 106.
    EXPECT_THROW(host.Send(Message("device/notch/height", "8o")), Failure);
    EXPECT_EQ(App::GetNotchHeight(), 106);

    host.Send(Message("device/model", "X-" + GetBuildSettings().builtInReflectorMarker));
    EXPECT_TRUE(AppChannels::IsDeviceInstallationDefaultOK());
}

TEST_F(AppTest, TellsTabletsFromPhones)
{
    std::optional<bool> told;
    App::sHooks.setEquipmentType = [&](bool isPad) { told = isPad; };
    // This name serves when the host tells an empty model. "X" at 260 dpi is no tablet, so a model
    // that was told takes its place.
    Device::hardware.model = "My iPad";
    Boot();
    // The diagonal of 1000 by 1600 is about 1887 pixels: 7.9 inches at 240 dpi, a tablet, but 7.3
    // at 260, a phone. A density of 0 makes no tablet, and "SlatePad 2" is one by its name despite
    // 260 dpi.
    const std::tuple<std::string, float, bool> cases[] = {
        {"X", 240, true}, {"X", 260, false}, {"X", 0, false}, {"", 260, true}, {"SlatePad 2", 260, true}};
    for (const auto& [model, dpi, isPad] : cases) {
        SetScreen({1000, 1600, dpi});
        host.Send(Message("device/model", model));
        // Emptying the value makes a message that calls no hook fail here, since an empty optional
        // differs from false.
        EXPECT_EQ(std::exchange(told, {}), isPad) << model << " at " << dpi;
    }
}

TEST_F(AppTest, AFailingExceptionPanelDoesNotFeedItself)
{
    App::sHooks.showException = [](const auto&...) { Fail("panel"); };
    Boot();
    // The panel's own failure is logged but not shown in the panel again, which would fail without
    // end.
    Guarded([] { Fail("first"); });
    EXPECT_THAT(host.errors, ElementsAre(StartsWith("first\n"), StartsWith("panel\n")));
}

TEST_F(AppTest, OpensOnlyGameScenesByType)
{
    Scene::Load("Tests/Play/Room");
    RunFrames(1);
    TakeTrace();
    GameSceneManager::LoadScene("juggle");
    GameSceneManager::ReloadGameScene();
    RunFrames(1);
    EXPECT_THAT(host.errors, ElementsAre("Failed to load game scene by type: juggle",
                                         "Failed to reload game scene: Tests/Play/Room"));
    EXPECT_THAT(TakeTrace(), testing::IsEmpty());

    // This type is known, so the error names the scene file it leads to.
    GameSceneManager::LoadScene("findPair_Nature");
    RunFrames(1);
    EXPECT_THAT(TakeErrors(), ElementsAre("There is no scene Scenes/NatureGamePair.scene"));
}

TEST_F(AppTest, OpensOnlyWebAddressesInTheBrowser)
{
    Device::SetBrowser([this](const std::string& url) { calls.push_back(url); });
    for (const char* url : {"file:///etc/passwd", "--help", "https://a.test/ --x", "", "HTTPS://a.test/?b=c"})
        Device::OpenUrl(url);
    EXPECT_THAT(calls, ElementsAre("HTTPS://a.test/?b=c"));
    EXPECT_EQ(TakeErrors().size(), 4u);
}

} // namespace
} // namespace Zelto
