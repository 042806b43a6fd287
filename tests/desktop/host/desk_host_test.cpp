/*
 * Sends the app's messages to a DeskHost and checks its answers, what it draws, how the screen
 * turns and what it writes to disk. Tell carries most of this: a message goes out over the bridge,
 * a frame passes, and Deliver releases the answers, which OnMessage collects. Tests replace the
 * functions in host.eyes to play the camera and the recognition, and set the permission directly.
 * TakeTrace shows what was said to the host and what it logged.
 */
#include "desktop/host/desk_host.h"

#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/gfx/gl_context.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/host/message_bridge.h"
#include "foundation/log/log.h"
#include "tests/support/engine_test.h"

namespace desk {
namespace {

using namespace Zelto;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class DeskHostTest : public EngineTest, MessageObserver
{
protected:
    // The host member is already built when this body runs, so it can be set before the scene and
    // the bridge come to life.
    DeskHostTest()
    {
        Varnoki::SetHost(&host);
        Scene::Build("Entry [Zelto.MessageManager]");
        MessageBridge::GetInstance().AddMessageObserver(this);
    }
    // This body runs before the host member is destroyed, so no pointer to a dead host stays
    // behind.
    ~DeskHostTest() override { Varnoki::SetHost(nullptr); }

    /// The host's answers, none of which may come inside the call.
    std::vector<Message> Tell(const std::string& schema, const std::string& text = "")
    {
        MessageBridge::SendMessage(schema, text);
        RunFrames(1);
        EXPECT_THAT(mHeard, IsEmpty());
        host.Deliver();
        // Hands over the answers and leaves the list empty, which the check in the next call
        // relies on.
        return std::exchange(mHeard, {});
    }

    DeskHost host{CacheFolder()};

private:
    void OnMessage(const Message& message) override { mHeard.push_back(message); }

    std::vector<Message> mHeard;
};

TEST_F(DeskHostTest, GrantsTheCameraAsTheParentDecides)
{
    // The reply must carry the id of its request, 7, followed by 0 or 1 for the grant.
    const auto query = [this] {
        const std::string request = Varnoki::JsonMessage::ToString(Varnoki::UniqueMessage{"7", ""});
        const auto reply = Tell("permission/grant/query", request).at(0).GetData<Varnoki::UniqueMessage>();
        return reply.id + ":" + reply.data;
    };
    host.permission = DeskHost::Permission::Refused;
    EXPECT_EQ(Tell("permission/grant/request").at(0).schema, "permission/grant/not-ok");
    EXPECT_EQ(Tell("system/camera/take-picture", "1").at(0).schema, "system/camera/error/init");
    host.permission = DeskHost::Permission::GrantedWhenAsked;
    // Permission that is granted when asked still reads as 0 until the request has been made.
    EXPECT_EQ(query(), "7:0");
    EXPECT_EQ(Tell("permission/grant/request").at(0).schema, "permission/grant/ok");
    EXPECT_EQ(query(), "7:1");
}

TEST_F(DeskHostTest, CorrectsPicturesByTheirOwnMode)
{
    // Taking a photograph has two steps: the outer call returns a function, and that one makes the
    // picture. Each pixel carries a letter in its red value, so the picture reads abc over def.
    host.eyes.photograph = [] {
        return [] {
            Bitmap picture(3, 2);
            picture.pixels.clear();
            for (const std::uint8_t letter : std::string("abcdef"))
                picture.pixels.push_back({letter, 0, 0, 255});
            return picture;
        };
    };
    const auto take = [this](const char* mode) {
        std::string letters;
        for (const Pixel pixel : DecodePicture(ReadFile(Tell("system/camera/take-picture", mode).at(0).message)).pixels)
            letters += char(pixel.r);
        return letters;
    };
    // The letters are read row by row. A turn by 90 makes the rows da, eb, fc; a mirrored picture
    // without a turn reads cba, fed.
    const std::pair<const char*, const char*> cases[] = {
        {"90,0,1,1,1", "daebfc"}, {"180,0,0,1,1", "fedcba"}, {"0,1,-1,0,1", "cbafed"}, {"270,1,1,1,1", "fcebda"}};
    for (const auto& [configuration, seen] : cases) {
        Tell("system/camera/set/test", configuration);
        EXPECT_EQ(take("1"), seen);
        // The correction belongs to mode 1. Mode 0 must give the raw picture under every
        // configuration.
        EXPECT_EQ(take("0"), "abcdef");
    }
    Tell("system/camera/reset");
    EXPECT_EQ(take("1"), "abcdef");
}

TEST_F(DeskHostTest, ShowsThePreviewInsideItsMargins)
{
    constexpr Pixel kSeen{0, 255, 0, 255};
    host.eyes.photograph = [=] { return [=] { return Bitmap(4, 4, kSeen); }; };
    const GlContext context;
    Painter painter;
    const auto look = [&] {
        Surface surface(100, 100);
        painter.Begin(surface, Color{0, 0, 0});
        host.DrawScreen(painter, {{0, 0}, {100, 100}});
        painter.End();
        return surface.Read();
    };
    Tell("unity/preview/show", "0,0.8,0.8,0");
    const Bitmap shown = look();
    EXPECT_EQ(shown(10, 90), kSeen);
    // The margins leave 0.2 of each side, which is 20 by 20 pixels of the 100 by 100.
    EXPECT_EQ(std::ranges::count(shown.pixels, kSeen), 20 * 20);
    Tell("unity/preview/hide");
    EXPECT_EQ(std::ranges::count(look().pixels, kSeen), 0);

    // While frame follows frame, a slow camera holds none of them up.
    std::promise<void> developed;
    // The picture is held back until the promise is kept. The future is shared so that the
    // function can be copied and called repeatedly, and the time limit keeps a failing test from
    // hanging.
    host.eyes.photograph = [=, done = developed.get_future().share()] {
        return [=] {
            done.wait_for(std::chrono::seconds(20));
            return Bitmap(4, 4, kSeen);
        };
    };
    const auto nextFrameShowsIt = [&] {
        RunFrames(1);
        return look()(10, 90) == kSeen;
    };
    Tell("unity/preview/show", "0,0.8,0.8,0");
    // Drawing must return although the picture is not ready. The one from the earlier preview has
    // the same colour, so this also shows that it is not used again.
    EXPECT_NE(look()(10, 90), kSeen);
    developed.set_value();
    const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    // The picture arrives some frames after its release, so frames are run until it shows.
    while (!nextFrameShowsIt())
        ASSERT_LT(std::chrono::steady_clock::now(), limit);
}

TEST_F(DeskHostTest, TurnsTheScreenOnlyWhereItMay)
{
    const auto isUpright = [] { return Screen().width < Screen().height; };
    Device::settings.allowedOrientations = {true, false, false, false};
    host.display.Hold({600, 800});
    host.display.Turn();
    // The device now lies on its side, but only upright is allowed, so the screen stays. Opening
    // the rotation lets it follow at once.
    EXPECT_TRUE(isUpright());
    Tell("system/screen/rotate/open");
    EXPECT_FALSE(isUpright());
    // Closing holds the screen as it is, so the turn after it changes nothing.
    Tell("system/screen/rotate/close");
    host.display.Turn();
    EXPECT_FALSE(isUpright());
    // With 2 set, the screen is upright although the third turn lays the device on its side again.
    // -1 lets go of that, and the screen follows the device.
    Tell("system/screen/rotate/set", "2");
    host.display.Turn();
    EXPECT_TRUE(isUpright());
    Tell("system/screen/rotate/set", "-1");
    EXPECT_FALSE(isUpright());
}

TEST_F(DeskHostTest, PassesOnWhatRecognitionAsksFor)
{
    std::vector<std::string> calls;
    host.eyes.feed = [&](std::int64_t mask, bool once) { calls.push_back(fmt::format("{} {}", mask, once)); };
    host.eyes.setPaused = [&](bool paused) { calls.push_back(paused ? "pause" : "go"); };
    // The mode travels as JSON in Base64. Its isReset arrives at the feed as the flag for once,
    // and the trace shows the decoded form.
    Tell("ai/recognize/mode", EncodeBase64(R"({"mode":2048,"isReset":true})"));
    Tell("ai/recognize/disable");
    Tell("ai/recognize/enable");
    EXPECT_THAT(calls, ElementsAre("2048 true", "pause", "go"));
    EXPECT_EQ(TakeTrace().at(0), "to-host ai/recognize/mode 2048 once");
}

TEST_F(DeskHostTest, RefusesNonsenseWithAnErrorLine)
{
    // Each row breaks one rule, such as an angle that is no quarter turn, a missing number, or
    // opposite margins of 0.5 and 0.5 that leave no room. NaN has a row because it fails every
    // comparison, so a check that looks only for too large values would let it through.
    const std::pair<const char*, const char*> cases[] = {
        {"no/such/schema", ""},
        {"ai/recognize/mode", "16"},
        {"app/event", "e30="},
        {"system/camera/set/ok", "45,0,1,1,0"},
        {"system/camera/set/ok", "0,0,1,1,2"},
        {"system/camera/set/ok", "0,0,1,1"},
        {"system/camera/take-picture", "../x"},
        {"system/screen/rotate/set", "4"},
        {"unity/preview/show", "0.5,0,0.5,0"},
        {"unity/preview/show", "nan,0,0,0"},
    };
    for (const auto& [schema, text] : cases) {
        // A refusal gives the app no answer; the error line is the only sign of it.
        EXPECT_THAT(Tell(schema, text), IsEmpty());
        EXPECT_THAT(TakeTrace().back(), testing::StartsWith("log e The host refuses")) << schema << " " << text;
    }
}

TEST_F(DeskHostTest, RecordsEventsOnlyAfterConsent)
{
    const std::string file = CacheFolder() + "/events.txt";
    EventTracker::SendEvent("early", {{"cost", "3"}});
    EXPECT_THAT(TakeTrace(), ElementsAre("to-host app/event early cost=3"));
    EXPECT_FALSE(FileExists(file));
    // The early event was traced but not written. It has to be kept until this message and then
    // stand in the file before the later one.
    Tell("app/event/init");
    EventTracker::SendEvent("later");
    EXPECT_THAT(ReadFile(file), testing::ContainsRegex("\"early\".*\n.*\"later\""));
}

TEST_F(DeskHostTest, AFloodOfLinesIsOnDiskWithTheNextErrorOrWhenItsFrameEnds)
{
    const auto log = [] { return ReadFile(ListFiles(DataFolder() + "/logs").back()); };
    for (int line = 0; line < 100; ++line)
        Log::I("line {}", line);
    // No frame has ended since the flood began, so it is the error itself that must bring the 100
    // lines before it to disk.
    Log::E("trouble");
    EXPECT_THAT(log(), testing::ContainsRegex("line 99\n.*trouble\n$"));
    Log::I("last");
    RunFrame();
    EXPECT_THAT(log(), testing::EndsWith("last\n"));
}

TEST_F(DeskHostTest, KeepsTheLogInFilesThatSortByTime)
{
    const auto files = [] { return ListFiles(DataFolder() + "/logs"); };
    // One line of 1048576 characters fills a file, so the next line has to open a second one.
    // Reading the newest as the last of the list works only while the names sort by time.
    Log::I(std::string(1 << 20, 'x'));
    Log::W("second");
    ASSERT_EQ(files().size(), 2u);
    EXPECT_THAT(ReadFile(files().back()), HasSubstr("w/Zelto: second"));

    // Removes the file that is being written. The next line must still end up in a file that can
    // be found.
    DeletePath(files().back());
    Log::I("after the upload");
    EXPECT_THAT(ReadFile(files().back()), testing::EndsWith("after the upload\n"));
    EXPECT_THAT(files(), testing::Each(testing::EndsWith(".log")));
}

} // namespace
} // namespace desk
