#include "engine/storage/files.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/net/http_client.h"
#include "foundation/saves/global_game_save.h"
#include "foundation/saves/save_files.h"
#include "tests/support/backend_test.h"

namespace Zelto {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kSavePaths = "/api/user/game-process-archives/";

struct StarSave : Saveable<StarSave>
{
    static constexpr char NAME[] = "draw.save";
    int stars = 0;
    FIELDS(stars)
};

std::string Stars(int count)
{
    return fmt::format(R"({{"stars":{}}})", count);
}

struct SaveStore : BackendTest
{
    PlayerSaveDataManager& store = PlayerSaveDataManager::GetInstance();

    SaveStore() { StarSave::Register(); }

    std::string File() const { return store.GetPlayerDataDir() + "/draw.save"; }

    void Earn(int stars)
    {
        StarSave::Read()->stars = stars;
        store.Flush(true);
    }

    void PutInCloud(const std::string& text, int secondsFromNow)
    {
        backend.Tell(fmt::format("save {} draw {} {}", backend.kTestPhone,
                                 Clock::UtcMilliseconds() / 1000 + secondsFromNow, text));
    }

    /// "ok", or the failure's type and message.
    std::string Download(const std::function<void()>& meanwhile = [] {})
    {
        std::string outcome;
        store.Download({this, [&] { outcome = "ok"; }},
                       {this, [&](int type, const std::string& text) { outcome = fmt::format("{} {}", type, text); }});
        meanwhile();
        EXPECT_TRUE(RunUntil([&] { return !outcome.empty(); }));
        return outcome;
    }

    /// "TYPE TEXT" for each upload that reached the backend since the last call, but for those of an empty text.
    std::vector<std::string> TakeUploads(bool alsoEmpty = false)
    {
        RunSeconds(1);
        std::vector<std::string> uploads;
        for (const Json& call : TakeReceived()) {
            const Json body = Json::Parse(call["body"].AsString());
            if (const Json* text = body.Find("game_process_config"); text && (alsoEmpty || *text != ""))
                uploads.push_back(body["game_type"].AsString() + " " + text->AsString());
        }
        return uploads;
    }
};

TEST_F(SaveStore, LooksAtTheClockEvery450thCallAndWritesOnlyChanges)
{
    const auto flushTimes = [&](int count) {
        while (count-- > 0)
            store.Flush(false);
    };
    const auto record = StarSave::Read();
    flushTimes(449);
    EXPECT_FALSE(FileExists(File()));
    flushTimes(1);
    EXPECT_EQ(ReadFile(File()), Stars(0));

    record->stars = 1;
    RunSeconds(29.9);
    flushTimes(450);
    RunSeconds(0.2);
    flushTimes(449);
    EXPECT_EQ(ReadFile(File()), Stars(0));
    flushTimes(1);
    EXPECT_EQ(ReadFile(File()), Stars(1));

    DeletePath(File());
    store.Flush(true);
    EXPECT_FALSE(FileExists(File()));
}

TEST_F(SaveStore, AWriteThatFailedIsTriedAgain)
{
    MakeFolder(File() + "/in-the-way");
    EXPECT_THROW(Earn(3), Failure);
    EXPECT_THAT(TakeUploads(true), IsEmpty());
    DeletePath(File());
    store.Flush(true);
    EXPECT_EQ(ReadFile(File()), Stars(3));
}

TEST_F(SaveStore, NoPlayerGetsAnothersProgress)
{
    Earn(1);
    LogIn("13800000001");
    Earn(2);
    StarSave::Read()->stars = 3;
    LogIn("13800000002");
    store.Flush(true);
    EXPECT_FALSE(FileExists(File()));

    EXPECT_EQ(Download([&] { LogIn("13800000001"); }), "4 The player has changed!");
    EXPECT_EQ(StarSave::Read()->stars, 2);
    PlayerAccountManager::GetInstance().SetAccount({});
    EXPECT_EQ(StarSave::Read()->stars, 1);
    EXPECT_EQ(File(), DataFolder() + "/player/tourist/draw.save");
}

TEST_F(SaveStore, AnAccountIdNeverLeadsOutOfItsFolder)
{
    Earn(1);
    for (const std::string& id : {std::string("."), std::string(".."), std::string("../player/tourist"),
                                  std::string("..\0x", 4), std::string(300, 'x')}) {
        PlayerAccountManager::GetInstance().SetAccount(Account{.session = "s", .id = id});
        Earn(2);
        EXPECT_EQ(ListFolders(DataFolder() + "/player").size(), 2u) << id;
        store.Clear();
        EXPECT_EQ(ReadFile(DataFolder() + "/player/tourist/draw.save"), Stars(1)) << id;
    }
}

TEST_F(SaveStore, AGuestSendsEverythingOnceAndThenWhatChanged)
{
    Earn(1);
    Earn(2); // while the first upload is in flight
    Earn(3);
    EXPECT_THAT(TakeUploads(true), ElementsAre("zelto ", "sorbalin ", "pekpek ", "trimola ", "animalmath ", "nature ",
                                               "draw " + Stars(1), "cardnumber ", "drawRENK "));
    store.Flush(true);
    EXPECT_THAT(TakeUploads(true), ElementsAre("draw " + Stars(3)));
    store.Clear();
    EXPECT_THAT(TakeUploads(true), ElementsAre("draw "));
    EXPECT_EQ(StarSave::Read()->stars, 0);
}

TEST_F(SaveStore, AnAccountSendsOnlyTheTypesThatWereDownloaded)
{
    LogIn();
    Earn(1);
    EXPECT_THAT(TakeUploads(true), IsEmpty());

    const std::pair<const char*, const char*> faults[]{{"status 500", "2 Error response code 500"},
                                                       {"code 102", "2 Failed to parse server response!"},
                                                       {R"(answer {"data":[]})", "2 Failed to parse server response!"},
                                                       {"nonsense", "2 Failed to parse server response!"}};
    for (const auto& [fault, outcome] : faults) {
        backend.Tell(fmt::format("fault {}detail after 2 times 1 {}", kSavePaths, fault));
        EXPECT_EQ(Download(), outcome);
    }
    store.Flush(true);
    EXPECT_THAT(TakeUploads(true), ElementsAre("zelto ", "sorbalin "));
}

TEST_F(SaveStore, AFailedUploadIsReportedAndSentAgainOnlyAfterAChange)
{
    LogIn();
    Download();
    backend.Tell(fmt::format("fault {}update after 6 times 1 code 103", kSavePaths));
    Earn(1);
    TakeUploads();
    EXPECT_THAT(host.errors, ElementsAre("Upload game save draw failed: A fault on demand"));
    EXPECT_THAT(TakeEvents(), Contains(testing::StartsWith("player_save_upload_fail")).Times(1));
    store.Flush(true);
    EXPECT_THAT(TakeUploads(), IsEmpty());
    Earn(2);
    EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(2)));
}

TEST_F(SaveStore, TheNewerSoundCopyWins)
{
    const std::string local = Stars(1), cloud = Stars(2), torn = R"({"stars":)", misshapen = R"({"stars":[]})";
    const struct
    {
        std::string local, cloud;
        int cloudIsLaterBy;
        std::string result;
        bool isUploaded;
    } cases[]{
        {local, cloud, 100, cloud, false},
        {local, cloud, -100, local, true},
        {local, "", 100, local, true},
        {local, torn, 100, local, true},
        {"", cloud, -100, cloud, false},
        {torn, cloud, -100, cloud, false},
        {misshapen, cloud, -100, cloud, false},
        {local, cloud, -int(Clock::UtcMilliseconds() / 1000) - 1000, local, true},
    };
    LogIn();
    for (const auto& row : cases) {
        SCOPED_TRACE(fmt::format("local {}, cloud {}, {} s", row.local, row.cloud, row.cloudIsLaterBy));
        WriteSave(File(), row.local);
        PutInCloud(row.cloud, row.cloudIsLaterBy);
        ASSERT_EQ(Download(), "ok");
        EXPECT_EQ(ReadFile(File()), row.result);
        store.Flush(true);
        EXPECT_EQ(TakeUploads(), row.isUploaded ? std::vector{"draw " + local} : std::vector<std::string>());
    }
}

TEST_F(SaveStore, ADownloadedSaveReplacesTheRecordThatWasRead)
{
    LogIn();
    Earn(1);
    PutInCloud(Stars(9), 100);
    Download();
    store.Flush(true);
    EXPECT_EQ(StarSave::Read()->stars, 9);
    EXPECT_EQ(ReadFile(File()), Stars(9));
}

TEST_F(SaveStore, AFreshStartAfterDamageNeverReplacesTheCloudsCopy)
{
    LogIn();
    for (const char* remains : {"{\"sta", ""}) {
        SCOPED_TRACE(remains);
        DeletePath(File());
        PutInCloud(Stars(9), -100);
        Download();
        WriteFile(File(), remains);
        EXPECT_EQ(StarSave::Read()->stars, 0);
        EXPECT_TRUE(WasKeptAside(File(), remains));
        Earn(1);
        EXPECT_THAT(TakeUploads(), IsEmpty());

        Download();
        EXPECT_EQ(StarSave::Read()->stars, 9);
        Earn(10);
        EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(10)));
    }
}

TEST_F(SaveStore, TheGlobalSaveIsNeverMissingAndMendsItsLimit)
{
    GlobalGameSave::Register();
    const auto save = GlobalGameSave::Read();
    EXPECT_EQ(save->GetTimeLimitLevel(), TimeLimitLevel::Medium);
    for (const int level : {7, -1}) {
        save->SetTimeLimitLevel(TimeLimitLevel(level));
        EXPECT_EQ(save->GetTimeLimitLevel(), TimeLimitLevel::Medium);
    }
    save->SetTimeLimitLevel(TimeLimitLevel::SHORT);
    save->AddPlayRecord({1'700'000'000'000, 1'700'000'000'500});
    store.Flush(true);
    EXPECT_EQ(ReadFile(store.GetPlayerDataDir() + "/global.save"),
              R"({"inited":false,"playRecords":[{"start":1700000000000,"end":1700000000500}],)"
              R"("settings":{"timeLimitLevel":0},"playLimitUnlockTime":0})");
}

} // namespace
} // namespace Zelto
