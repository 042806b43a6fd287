/*
 * Covers the debugging tools: the page that jumps straight to a chosen book page, the wiping of
 * local data, the clean-up of old images, the exception panels, the scene entry button and the
 * network report. The jump runs against a fake detective that records what it was asked to open.
 * Choices travel through the preferences, so the tests reload them or rebuild the page to see what
 * was really kept.
 */
#include "engine/storage/secure_store.h"
#include "engine/ui/text.h"
#include "engine/widgets/dropdown.h"
#include "foundation/app/host_values.h"
#include "foundation/catalogue/series_manager.h"
#include "foundation/settings.h"
#include "foundation/utils/time_utils.h"
#include "shell/debug/debug_page.h"
#include "shell/debug/debugger.h"
#include "shell/debug/detective_books.h"
#include "shell/debug/exception_displayer.h"
#include "shell/debug/pages/network_test.h"
#include "shell/debug/pages/test_enter_btn.h"
#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"

#include <filesystem>

namespace Zelto {
namespace {

using testing::Contains;
using testing::ElementsAre;

// Page "-1000" plays the cover. The game type is a made-up text, so a jump ends in an error that
// names the type, and the tests can read it.
struct FakeDetective final : DetectiveBooks
{
    std::string GetResourceCacheDir() const override { return DataFolder() + "/detective"; }
    bool IsBookCover(const std::string& pageId) const override { return pageId == "-1000"; }
    void SetGamePage(const std::string& bookId, const std::string& pageId) override { opened = bookId + " " + pageId; }
    std::string GetGameType(const std::string& pageId) override { return "type of " + pageId; }

    std::string opened;
} sDetective;

class DebugPageTest : public BackendTest
{
protected:
    DebugPageTest()
    {
        HostValues::DEBUG = true;
        DetectiveBooks::sInstance = []() -> DetectiveBooks& { return sDetective; };
        BuildSettings settings = GetBuildSettings();
        // The book id is what follows the first dash: "First-book-1" stands for "book-1". An entry
        // without a dash, such as "7", is its own id.
        settings.bookMenu = {"none", "First-book-1", "7"};
        SetBuildSettings(settings);

        WriteFile(DataFolder() + "/zips/abc", "zip");
        WriteFile(DataFolder() + "/detective/abc/bookInfo.json", R"({"pagesList": ["-1000", "4", "2"]})");
        // The last part of this path, "abc", links the pieces: it names the folder with the page
        // list and later appears as the md5sum of the opened book.
        Preferences::SetString("book-1", DataFolder() + "/zips/abc");
        // This file is never written, which makes "7" the book whose pack is gone.
        Preferences::SetString("7", DataFolder() + "/zips/gone");
    }

    static void Open()
    {
        // A page from an earlier Open is removed first, so that Menu finds the new one.
        if (const Ref<Object> old = Scene::Find("Canvas"))
            old->Destroy();
        Scene::Build("Canvas [Canvas]\n  DebugPage use=App/Pages/DebugPage");
        RunFrames(2);
    }

    static Ref<Dropdown> Menu(std::string_view name) { return Scene::Find(name)->Get<Dropdown>(); }
};

TEST_F(DebugPageTest, AChosenPageIsRememberedAndOpened)
{
    Open();
    EXPECT_FALSE(DebugPage::Run());
    Menu("BookMenu")->SetIndex(1);
    // The cover is left out and the empty choice "空" comes first. Index 1 is therefore page "4"
    // and index 2 is page "2".
    EXPECT_THAT(Menu("PageMenu")->options, ElementsAre("空", "4", "2"));
    Menu("PageMenu")->SetIndex(2);

    // What was not saved is lost here, so the menus opened next can rely on stored choices alone.
    Preferences::Reload();
    Open();
    EXPECT_EQ(Menu("BookMenu")->Index(), 1);
    EXPECT_EQ(Menu("PageMenu")->ChosenText(), "2");

    EXPECT_TRUE(DebugPage::Run());
    EXPECT_EQ(sDetective.opened, "book-1 2");
    EXPECT_EQ(SeriesManager::GetInstance().GetBookPayloads().at(0).md5sum, "abc");
    EXPECT_THAT(host.errors, Contains("Failed to load game scene by type: type of 2"));
}

TEST_F(DebugPageTest, ABookWhosePackIsGoneOffersNoPagesAndEndsTheJump)
{
    Open();
    Menu("BookMenu")->SetIndex(1);
    // A page of the first book is chosen before switching, so the test also shows that this choice
    // does not survive for the book without a pack.
    Menu("PageMenu")->SetIndex(1);
    EXPECT_FALSE(Scene::Find("Error")->IsActive());

    Menu("BookMenu")->SetIndex(2);
    EXPECT_TRUE(Scene::Find("Error")->IsActive());
    EXPECT_THAT(Menu("PageMenu")->options, ElementsAre("空"));
    EXPECT_FALSE(DebugPage::Run());
}

TEST_F(DebugPageTest, WipingEmptiesTheAppsOwnFoldersAndNothingElse)
{
    const std::string outside = FolderOf(DataFolder()) + "/other-program";
    WriteFile(outside + "/letter.txt", "mine");
    // The link sits inside the data folder but points outside. Removing it is right, while
    // following it would delete the letter.
    std::filesystem::create_directory_symlink(outside, DataFolder() + "/link");
    WriteFile(CacheFolder() + "/covers/a.png", "a");
    SecureStore::Set("session", "secret");

    Open();
    TapOn("ButtonCleanDownloadData");
    EXPECT_THAT(ListFolders(DataFolder()), testing::IsEmpty());
    EXPECT_FALSE(FolderExists(CacheFolder() + "/covers"));
    EXPECT_FALSE(Preferences::HasKey("book-1"));
    EXPECT_EQ(SecureStore::Get("session"), std::nullopt);
    EXPECT_EQ(TryReadFile(outside + "/letter.txt"), "mine");
}

class DebugAids : public EngineTest
{
    RecordingHost mHost;
};

TEST_F(DebugAids, TheDebuggerDeletesImagesOlderThanHalfAnHour)
{
    for (const int minutes : {29, 31}) {
        const std::string file = fmt::format("{}/algo/{}.png", DataFolder(), minutes);
        WriteFile(file, "image");
        // The age is taken off in milliseconds and then turned into ticks: 31 minutes are
        // 1,860,000 milliseconds. The two files lie one minute on either side of the limit.
        SetWriteTime(file, kTicksAt1970 + (TimeUtils::TimeInMillseconds() - minutes * 60'000) * kTicksPerMillisecond);
    }
    Debugger::Enable();
    EXPECT_THAT(ListFiles(DataFolder() + "/algo"), ElementsAre(DataFolder() + "/algo/29.png"));
}

TEST_F(DebugAids, EachTopLevelObjectOfTheSceneGetsOneExceptionPanel)
{
    HostValues::DEBUG = true;
    // A takes the panel itself, not its inner canvas. B has no canvas, so its first active child
    // canvas, On, takes it: Off is hidden and Later comes too late. C is kept across loads and
    // gets none.
    Scene::Build("A [Canvas]\n  Inner [Canvas]\nB\n  Off hidden [Canvas]\n  On [Canvas]\n  Later [Canvas]\nC [Canvas]");
    Scene::KeepAcrossLoads(*Scene::Find("C"));
    ExceptionDisplayer::Show("what", "where");

    std::vector<std::string> panels;
    for (const auto& panel : Scene::All<ExceptionDisplayer>())
        panels.push_back(panel->object().Parent()->Path() + " " + panel->Get<Text>("ScrollView/Viewport/Text")->text);
    EXPECT_THAT(panels, ElementsAre("A what\nwhere", "B/On what\nwhere"));
}

TEST_F(DebugAids, AnEntryTellsWhichSceneItLeaves)
{
    Scene::Load("Tests/Scenes/Kit");
    RunFrames(2);
    std::string left;
    TestEnterBtn::sOnLeavingScene.Add(Unowned([&](const std::string& scene) { left = scene; }));
    Scene::Build("Entry [TestEnterBtn]")->SendUpwards("EnterAnimalPuzzle");
    EXPECT_EQ(left, "Tests/Scenes/Kit");
}

TEST(NetworkTestReport, AveragesInWholeMillisecondsAndCountsFailuresInTheOrderOfTheirFirst)
{
    using enum ExceptionType;
    HostValues::DEVICE_ID = "d";
    HostValues::SYSTEM_NETWORK = "4g";
    // The times add up to 391, and 391 / 3 is cut to 130. The server error came first and twice,
    // so it leads the failures, and the value -9 has no name and is printed as a number.
    const NetworkTest::Rounds rounds{{120, 130, 141},
                                     {TYPE_SERVER_ERROR, TYPE_NETWORK_ERROR, ExceptionType(-9), TYPE_SERVER_ERROR}};
    EXPECT_EQ(rounds.Report(), "设备：d\n网络：4g\n成功：3次\n耗时：130毫秒\n失败：TYPE_SERVER_ERROR - 2次\n"
                               "失败：TYPE_NETWORK_ERROR - 1次\n失败：-9 - 1次\n");
    // With no successes there is no average to take, so the line with the time is left out.
    EXPECT_EQ(NetworkTest::Rounds().Report(), "设备：d\n网络：4g\n成功：0次\n");
}

} // namespace
} // namespace Zelto
