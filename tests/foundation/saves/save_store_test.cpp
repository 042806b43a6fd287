/*
 * Drives the store of saves against a backend that the tests steer with Tell, on a clock that
 * RunSeconds moves. The usual path is a login, a change to the record from Read, Flush(true) to
 * write and send it, and TakeUploads to let time pass and gather what arrived; Download and
 * TakeNews bring in what the cloud has. The store is a single instance, and its folder and records
 * change with the account, so the order of steps within a test matters, and File() and Read() are
 * asked anew after a change of player.
 */
#include "engine/device/device.h"
#include "engine/storage/files.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/net/http_client.h"
#include "foundation/saves/global_game_save.h"
#include "foundation/saves/save_files.h"
#include "games/animalmath/data/game_save.h"
#include "tests/support/backend_test.h"

namespace Zelto {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kSavePaths = "/api/user/game-process-archives/";

// The file name without its ending is the game type that the backend uses, so PutInCloud and the
// expected uploads say draw.
struct StarSave : Saveable<StarSave>
{
    static constexpr char NAME[] = "draw.save";
    int stars = 0, moons = 0;
    FIELDS(stars, moons)
};

struct AlbumSave : Saveable<AlbumSave>
{
    static constexpr char NAME[] = "album.save";
    int stars = 0;
    std::string picture;
    FIELDS(stars, picture)
    void Join(SaveRules& rules) { rules.Own(picture); }
};

std::string Stars(int count, int moons = 0)
{
    return fmt::format(R"({{"stars":{},"moons":{}}})", count, moons);
}

struct SaveStore : BackendTest
{
    PlayerSaveDataManager& store = PlayerSaveDataManager::GetInstance();

    SaveStore() { StarSave::Register(); }

    // Follows the current player: the same call gives another path after a login or logout.
    std::string File() const { return store.GetPlayerDataDir() + "/draw.save"; }

    // With true, Flush acts at once; with false it waits for its 450th call and for the clock.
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
        // Both callbacks write to this local, so the wait below has to end before the method
        // returns. The function meanwhile runs once the request is under way and before any
        // waiting, which lets a test pause or change the player in between.
        std::string outcome;
        store.Download({this, [&] { outcome = "ok"; }},
                       {this, [&](int type, const std::string& text) { outcome = fmt::format("{} {}", type, text); }});
        meanwhile();
        EXPECT_TRUE(RunUntil([&] { return !outcome.empty(); }));
        return outcome;
    }

    /// "TYPE TEXT" for each upload that reached the backend since the last call, but for those of an empty text.
    std::vector<std::string> TakeUploads(bool alsoEmpty = false, double seconds = 1)
    {
        // Uploads arrive as time runs, so this comes before the looking. With 0 seconds only what
        // has already arrived is returned.
        RunSeconds(seconds);
        std::vector<std::string> uploads;
        for (const Json& call : TakeReceived()) {
            const Json body = Json::Parse(call["body"].AsString());
            // Calls without this field are no uploads. An empty text is what the store sends for a
            // kind of save that has no progress.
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

    // The record has not changed since it was written, so even a forced Flush does not bring the
    // deleted file back.
    DeletePath(File());
    store.Flush(true);
    EXPECT_FALSE(FileExists(File()));
}

TEST_F(SaveStore, AWriteThatFailedIsTriedAgain)
{
    GlobalGameSave::Register();
    GlobalGameSave::Read()->inited = true;
    // A folder with something in it cannot be replaced by a file, so both writes of draw.save
    // fail. The error is reported once for the two, and global.save is written all the same.
    MakeFolder(File() + "/in-the-way");
    Earn(3);
    Earn(4);
    EXPECT_THAT(host.errors, ElementsAre(testing::StartsWith("Game save draw.save cannot be written")));
    EXPECT_TRUE(FileExists(store.GetPlayerDataDir() + "/global.save"));
    DeletePath(File());
    // Nothing has changed since Earn(4), so the store must remember that the write itself is still
    // owed.
    store.Flush(true);
    EXPECT_EQ(ReadFile(File()), Stars(4));
}

TEST_F(SaveStore, WhatAFullTabletCannotWriteReachesTheCloud)
{
    LogIn();
    Earn(1);
    EXPECT_THAT(TakeUploads(), IsEmpty()); // not before the player is home
    // No Download was made after the login, so this is the step after which progress may be sent.
    store.TakeNews();
    DeletePath(File());
    MakeFolder(File() + "/in-the-way");
    Earn(3);
    EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(3)));
}

TEST_F(SaveStore, WhatAFullTabletStillHoldsIsNoNewProgress)
{
    for (const bool isKnown : {true, false}) {
        LogIn();
        DeletePath(store.GetPlayerDataDir());
        WriteSave(File(), Stars(1));
        PutInCloud(isKnown ? Stars(1) : "", -200);
        Download();
        // Blocking the file beside the save leaves the old Stars(1) on the disk, while the 3 is
        // only held and sent.
        const std::string blocked = File() + ".writing";
        MakeFolder(blocked + "/in-the-way");
        StarSave::Read()->stars = 3;
        store.SendBeforeLeaving();
        TakeUploads();
        PlayerAccountManager::GetInstance().SetAccount(std::nullopt);

        LogIn();
        // The cloud has the 3 by now, so neither the 1 on the disk nor the 3 still held may go out
        // as something new.
        Download();
        store.Flush(true);
        EXPECT_THAT(TakeUploads(), IsEmpty());
        DeletePath(blocked);
        store.TakeNews();
        EXPECT_EQ(StarSave::Read()->stars, 3);
        PlayerAccountManager::GetInstance().SetAccount(std::nullopt);
    }
}

TEST_F(SaveStore, NoPlayerGetsAnothersProgress)
{
    Earn(1);
    LogIn("13800000001");
    Earn(2);
    StarSave::Read()->stars = 3;
    LogIn("13800000002");
    EXPECT_EQ(StarSave::Read()->stars, 1); // the guest's

    // The player changes while the request is under way, so the answer belongs to somebody else
    // and must end in a failure, not in the new player's records.
    EXPECT_EQ(Download([&] { LogIn("13800000001"); }), "4 The player has changed!");
    EXPECT_EQ(StarSave::Read()->stars, 3); // written as the other player came
    PlayerAccountManager::GetInstance().SetAccount({});
    EXPECT_EQ(StarSave::Read()->stars, 1);
    EXPECT_EQ(File(), DataFolder() + "/player/tourist/draw.save");
}

TEST_F(SaveStore, ALoginTakesAlongWhatTheGuestHasDoneSinceTheLastOne)
{
    AlbumSave::Register();
    const auto draw = [&](const char* picture, int stars) {
        RunSeconds(1);
        AlbumSave::Read()->picture = picture;
        AlbumSave::Read()->stars = stars;
        store.Flush(true);
    };
    const auto logIn = [&] {
        LogIn("13800000001");
        return fmt::format("{} {}", AlbumSave::Read()->picture, AlbumSave::Read()->stars);
    };
    const auto logOut = [] { PlayerAccountManager::GetInstance().SetAccount(std::nullopt); };

    draw("cat", 1);
    EXPECT_EQ(logIn(), "cat 1");
    draw("dog", 1);
    logOut();
    draw("cat", 2); // The cat is the one from before.
    // The two fields are judged apart: the guest's 2 stars are new and come along, while the cat
    // was already taken at the first login and does not replace the dog.
    EXPECT_EQ(logIn(), "dog 2");
    logOut();
    draw("/another folder/owl", 2);
    EXPECT_EQ(logIn(), "/another folder/owl 2");

    WriteFile(store.GetPlayerDataDir() + "/album.save", "{"); // Damaged, and not lost.
    logOut();
    draw("owl", 3);
    EXPECT_EQ(logIn(), "owl 3");
    EXPECT_EQ(ListFiles(store.GetPlayerDataDir()).size(), 2u);

    store.Clear();
    logOut();
    // The guest has done nothing since the last login, so the cleared account stays empty.
    EXPECT_EQ(logIn(), " 0");
    logOut();
    EXPECT_EQ(AlbumSave::Read()->picture, "owl");
}

TEST_F(SaveStore, AnAccountIdNeverLeadsOutOfItsFolder)
{
    Earn(1);
    // The fourth id holds a null character, which is why its length is given: without the 4 the
    // string would end after the two dots. The last one is longer than the 255 that common file
    // systems allow for a name.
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
    // The first sending goes through all nine kinds, with an empty text for those that have
    // nothing, and Clear brings on such a round again. In between, only the changed kind is sent.
    EXPECT_THAT(TakeUploads(true), ElementsAre("zelto ", "sorbalin ", "pekpek ", "trimola ", "animalmath ", "nature ",
                                               "draw " + Stars(1), "cardnumber ", "drawRENK "));
    Earn(2);
    Earn(3); // while that upload is in flight
    EXPECT_THAT(TakeUploads(true), ElementsAre("draw " + Stars(2), "draw " + Stars(3)));
    store.Clear();
    EXPECT_THAT(TakeUploads(true), testing::AllOf(testing::SizeIs(9), Contains("draw ")));
    EXPECT_EQ(StarSave::Read()->stars, 0);
}

TEST_F(SaveStore, ADownloadFailsOnWhatIsNoAnswer)
{
    LogIn();
    const std::pair<const char*, const char*> faults[]{
        {"status 500", "2 Error response code 500"},
        {"code 102", "2 Failed to parse server response!"},
        {R"(answer {"data":[]})", "2 Failed to parse server response!"},
        {R"(answer {"code":100,"message":"ok","data":{}})", "2 Failed to parse server response!"},
        {R"(answer {"code":100,"data":{"game_process_config":null,"last_update_time_stamp":1799582400}})",
         "2 Failed to parse server response!"},
        {"nonsense", "2 Failed to parse server response!"}};
    for (const auto& [fault, outcome] : faults) {
        // Two requests for a copy pass and the next one is spoilt, so having a part of the copies
        // must not count as success.
        backend.Tell(fmt::format("fault {}detail after 2 times 1 {}", kSavePaths, fault));
        EXPECT_EQ(Download(), outcome);
    }
}

TEST_F(SaveStore, ADownloadGoesOnAfterAPause)
{
    LogIn();
    EXPECT_EQ(Download([&] {
                  Earn(1);
                  Device::SetPaused(true);
                  store.Flush(true);
                  Device::SetPaused(false);
              }),
              "ok");
}

TEST_F(SaveStore, AFailedUploadIsSentAgainAfterSomeSecondsOrAPause)
{
    LogIn();
    Download();
    for (const bool isPutAway : {false, true}) {
        backend.Tell(fmt::format("fault {}update times 1 code 103", kSavePaths));
        Earn(1 + isPutAway);
        TakeUploads();
        EXPECT_THAT(host.errors, ElementsAre("Upload game save draw failed: A fault on demand"));
        host.errors.clear();
        EXPECT_THAT(TakeEvents(), Contains(testing::StartsWith("player_save_upload_fail")).Times(1));
        // Right after the failure even a forced Flush sends nothing. The waiting ends either with
        // time and another Flush, or with a pause, which needs no Flush.
        store.Flush(true);
        EXPECT_THAT(TakeUploads(), IsEmpty());

        if (isPutAway)
            Device::SetPaused(true), Device::SetPaused(false);
        else
            RunSeconds(6), store.Flush(true);
        EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(1 + isPutAway)));
    }
    store.Flush(true);
    EXPECT_THAT(TakeUploads(), IsEmpty());
}

TEST_F(SaveStore, ACloudThatGoesOnFailingIsAskedEverLessOftenAndGetsAllInTheEnd)
{
    // The number is the most events allowed in the simulated hour below, 120 steps of 30 seconds.
    // The lower bound of 5 makes sure that the store does go on trying.
    const std::pair<const char*, int> cases[]{{"code 102", 120}, {"refuse", 20}};
    for (const auto& [trouble, mostInAnHour] : cases) {
        SCOPED_TRACE(trouble);
        backend.Tell("mend");
        LogIn();
        Download();
        backend.Tell(fmt::format("fault {} {}", kSavePaths, trouble));
        Device::SetPaused(true), Device::SetPaused(false);
        Earn(StarSave::Read()->stars + 1);
        TakeEvents();
        for (int halfMinutes = 0; halfMinutes < 120; ++halfMinutes)
            RunSeconds(30), store.Flush(true);
        EXPECT_THAT(TakeEvents().size(), testing::AllOf(testing::Ge(5), testing::Le(mostInAnHour)));

        backend.Tell("mend");
        TakeReceived();
        RunSeconds(600), store.Flush(true);
        EXPECT_THAT(TakeUploads(), Contains("draw " + Stars(StarSave::Read()->stars)));
        host.errors.clear();
    }
}

TEST_F(SaveStore, WithNothingAgreedNoSoundCopyIsLost)
{
    const std::string local = Stars(2), cloud = Stars(1, 1), both = Stars(2, 1), torn = R"({"stars":)",
                      misshapen = R"({"stars":[]})", message = R"({"code":500,"msg":"busy"})";
    // The stamps decide nothing while both copies can be read: 2 stars here and 1 moon in the
    // cloud join to both, even where the cloud's time works out at about 1000 seconds before 1970.
    // An unreadable local text gives way to the cloud's, but must be found in a second file.
    const struct
    {
        std::string local, cloud;
        int cloudIsLaterBy;
        std::string result, keptAside;
    } cases[]{
        {local, cloud, 100, both, ""},
        {local, cloud, -100, both, ""},
        {local, cloud, -int(Clock::UtcMilliseconds() / 1000) - 1000, both, ""},
        {local, "", 100, local, ""},
        {"", cloud, -100, cloud, ""},
        {torn, cloud, -100, cloud, torn},
        {misshapen, cloud, -100, cloud, misshapen},
        {message, cloud, -100, cloud, message},
    };
    LogIn();
    for (const auto& row : cases) {
        SCOPED_TRACE(fmt::format("local {}, cloud {}, {} s", row.local, row.cloud, row.cloudIsLaterBy));
        DeletePath(store.GetPlayerDataDir());
        WriteSave(File(), row.local);
        PutInCloud(row.cloud, row.cloudIsLaterBy);
        ASSERT_EQ(Download(), "ok");
        EXPECT_EQ(ReadFile(File()), row.result);
        const std::vector<std::string> files = ListFiles(store.GetPlayerDataDir());
        EXPECT_EQ(files.size() == 2 ? ReadFile(files[1]) : "", row.keptAside);
        store.Flush(true);
        EXPECT_EQ(TakeUploads(), row.result == cloud ? std::vector<std::string>() : std::vector{"draw " + row.result});
    }
}

// Time since the failed look is what counts. After about 121 seconds nothing is sent yet; after
// about 182 the cloud's copy is given up, the local one is sent, and the damaged text is kept in a
// second file.
TEST_F(SaveStore, ACloudCopyIsGivenUpOnlyOnceItStaysUnreadable)
{
    LogIn();
    int stars = 0;
    for (const std::string torn : {R"({"stars":)", R"({"stars":[]})", R"({"code":500,"msg":"busy"})", "{}"}) {
        SCOPED_TRACE(torn);
        host.errors.clear();
        DeletePath(store.GetPlayerDataDir());
        PutInCloud(torn, 100);
        Download();
        Earn(++stars);
        EXPECT_THAT(TakeUploads(), IsEmpty());
        EXPECT_THAT(std::exchange(host.errors, {}), ElementsAre("Cloud game save draw is damaged"));

        RunSeconds(120), store.Flush(true);
        EXPECT_THAT(TakeUploads(), IsEmpty());
        RunSeconds(60), store.Flush(true);
        EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(stars)));
        EXPECT_EQ(ReadFile(ListFiles(store.GetPlayerDataDir()).at(1)), torn);
    }
}

TEST_F(SaveStore, ACopyThatNobodyPlayedReplacesNoProgress)
{
    const struct
    {
        const char* what;
        std::function<void()> happens;
    } cases[]{
        {"only opened", [] {}},
        {"missing, and begun anew as the download had failed", [&] { DeletePath(store.GetPlayerDataDir()); }},
        {"damaged, and begun anew", [&] { WriteFile(File(), R"({"sta)"); }},
    };
    LogIn();
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        DeletePath(store.GetPlayerDataDir());
        PutInCloud(Stars(5), -200);
        Download();
        store.Flush(true);

        // No Download follows, so the sending itself has to look at the cloud and find the 9. A
        // record begun anew has 0 stars and 1 moon, which must join to 9 and 1 and not overwrite
        // the 9.
        PutInCloud(Stars(9), -100);
        row.happens();
        StarSave::Read()->moons = 1;
        store.Flush(true);
        EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(9, 1)));
        store.TakeNews();
        EXPECT_EQ(ReadFile(File()), Stars(9, 1));
    }
}

TEST_F(SaveStore, TwoTabletsPlayWithoutHarmToEachOther)
{
    LogIn();
    Download();
    Earn(1);
    TakeUploads();
    PutInCloud(Stars(1, 2), -1000);
    // The uploads already contain the cloud's 2 moons while a running game keeps using this
    // record. TakeNews is what brings the moons into the record that Read gives.
    const auto held = StarSave::Read();
    Earn(3);
    EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(3, 2)));
    held->stars = 4; // A game goes on with the record that it has.
    store.Flush(true);
    EXPECT_THAT(TakeUploads(), ElementsAre("draw " + Stars(4, 2)));
    store.TakeNews();
    EXPECT_EQ(StarSave::Read()->moons, 2);
    store.Flush(true);
    EXPECT_THAT(TakeUploads(), IsEmpty());
}

struct Hearts : SaveStore
{
    Hearts() { AnimalMath::GameSave::Register(); }

    // Makes the animal data if there is none yet. The reference points into the current player's
    // record, so call this again after a login or TakeNews instead of keeping it.
    int& Count()
    {
        auto& zoo = AnimalMath::GameSave::Read()->animalFeedSaveLevelData;
        return (zoo ? *zoo : zoo.emplace()).sceneHeartCounts[0];
    }
    void Add(int count)
    {
        Count() += count;
        store.Flush(true);
    }
    int CountAs(const std::string& phone)
    {
        LogIn(phone);
        return Count();
    }
    void LogOut() { PlayerAccountManager::GetInstance().SetAccount(std::nullopt); }

    // Puts a copy in the cloud whose hearts were all added by another tablet, so none of them are
    // shared with those earned here.
    void CountElsewhere(int count)
    {
        backend.Tell(fmt::format(R"(save {} animalmath {} {{"animalFeedSaveLevelData":{{"sceneHeartCounts":[{},0,0]}},)"
                                 R"("notes":{{"/animalFeedSaveLevelData/sceneHeartCounts/0":{{"other":{}}}}}}})",
                                 backend.kTestPhone, Clock::UtcMilliseconds() / 1000, count, count));
    }
};

// 2 hearts earned here and 2 elsewhere must give 4. Taking the greater count would give 2, and
// counting a late or repeated upload twice would give more than 4.
TEST_F(Hearts, AreAddedUpWhateverTheLineDoes)
{
    const std::string update = std::string("fault ") + kSavePaths + "update times 1 ";
    const struct
    {
        const char* what;
        std::function<void()> happens;
    } cases[]{
        {"an upload is overtaken by a new look",
         [&] {
             backend.Tell(update + "slow 20");
             Add(2);
             RunSeconds(1);
             store.SyncAfterPause();
             CountElsewhere(2);
         }},
        {"old news is taken over after a sending",
         [&] {
             CountElsewhere(2);
             Add(2);
             RunSeconds(1);
             store.TakeNews();
         }},
        {"an upload never arrives, and as many are earned elsewhere",
         [&] {
             backend.Tell(update + "refuse");
             Add(2);
             RunSeconds(1);
             CountElsewhere(2);
         }},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        LogIn();
        DeletePath(store.GetPlayerDataDir());
        // Empties the cloud, so that hearts from the row before do not count in this one.
        backend.Tell(fmt::format("save {} animalmath 0 ", backend.kTestPhone));
        Download();
        row.happens();
        // Several rounds leave time for another try and show that further looks add nothing.
        for (int round = 0; round < 3; ++round) {
            RunSeconds(70);
            store.SyncAfterPause();
            RunSeconds(1);
            store.TakeNews();
        }
        EXPECT_EQ(Count(), 4);
        LogOut();
    }
}

TEST_F(Hearts, OfAGuestReachEveryAccountOnce)
{
    WriteSave(store.GetPlayerDataDir() + "/animalmath.save", // as an older version left it
              R"({"animalFeedSaveLevelData":{"sceneHeartCounts":[2,0,0]}})");
    // The first account has 2 from the guest and 1 of its own. Once the guest has earned 3 more it
    // gets just those, 3 + 3 = 6, while the second goes from 2 to 5. One more login adds nothing.
    EXPECT_EQ(CountAs("13800000001"), 2);
    Add(1);
    LogOut();
    EXPECT_EQ(CountAs("13800000002"), 2);
    LogOut();
    Add(3);
    EXPECT_EQ(CountAs("13800000001"), 6);
    EXPECT_EQ(CountAs("13800000002"), 5);
    LogOut();
    EXPECT_EQ(CountAs("13800000001"), 6);
}

TEST_F(Hearts, ThatAnOlderVersionHasTakenFromTheGuestAreNotAddedAgain)
{
    const std::string phone = "13800000001", text = R"({"animalFeedSaveLevelData":{"sceneHeartCounts":[2,0,0]}})";
    LogIn(phone);
    WriteSave(store.GetPlayerDataDir() + "/animalmath.save", text);
    LogOut();
    // Asked after LogOut, so this is the guest's folder.
    const std::string guests = store.GetPlayerDataDir() + "/animalmath.save";
    WriteSave(guests, text);
    // Notes that this very text of the guest's was taken before; without it the guest's 2 could be
    // added to the account's 2.
    SetKnown(guests + ".taken", text);
    EXPECT_EQ(CountAs(phone), 2);
}

TEST_F(Hearts, AreCountedOnceBesideATabletThatIsUpdatedLater)
{
    const auto writeElsewhere = [&](int count) {
        backend.Tell(
            fmt::format(R"(save {} animalmath {} {{"animalFeedSaveLevelData":{{"sceneHeartCounts":[{},0,0]}}}})",
                        backend.kTestPhone, Clock::UtcMilliseconds() / 1000, count));
    };
    LogIn();
    writeElsewhere(12);
    Download();
    writeElsewhere(14);
    // 12 agreed, 2 more here and 2 more elsewhere make 16, which the other tablet reads and raises
    // to 17. Its number already contains the 2 from here, so they must not be added again.
    Add(2);
    RunSeconds(2);
    writeElsewhere(17); // It has looked, has 16, and earns one more.
    store.SyncAfterPause();
    RunSeconds(2);
    store.TakeNews();
    EXPECT_EQ(Count(), 17);
}

TEST_F(Hearts, OfAGuestAreTakenOverAgainIfTheyFoundNoRoom)
{
    Add(3);
    const std::string folder = DataFolder() + "/player/1001";
    MakeFolder(folder + "/animalmath.save/in-the-way"); // The smaller note finds room.
    // The login takes the guest's 3 but cannot write them. If they were noted as taken even so,
    // the next login would pass them over and the account would go without.
    LogIn();
    store.Flush(true);
    DeleteSaves(folder); // What was only held is gone with the app.
    LogOut();
    LogIn();
    EXPECT_EQ(Count(), 3);
}

TEST_F(SaveStore, WhatIsLastSentIsWaitedFor)
{
    LogIn();
    Download();
    StarSave::Read()->stars = 4;
    Clock::FollowWall(); // else every exchange is over at once
    // Takes up the change without a Flush before it and waits until it has arrived, so the next
    // line needs 0 seconds. The later Flush must then find nothing left to send.
    store.SendBeforeLeaving();
    EXPECT_THAT(TakeUploads(false, 0), ElementsAre("draw " + Stars(4)));
    store.Flush(true);
    EXPECT_THAT(TakeUploads(), IsEmpty());
}

TEST_F(SaveStore, NewsFromBeforeALoginIsNoneAfterwards)
{
    GlobalGameSave::Register();
    LogIn();
    Download();
    const auto chooseElsewhere = [&](TimeLimitLevel level) {
        backend.Tell(fmt::format(R"(save {} zelto {} {{"settings":{{"timeLimitLevel":{}}}}})", backend.kTestPhone,
                                 Clock::UtcMilliseconds() / 1000, int(level)));
    };
    GlobalGameSave::Read()->SetTimeLimitLevel(TimeLimitLevel::SHORT);
    store.SendBeforeLeaving();
    chooseElsewhere(TimeLimitLevel::LONG);
    // Gives the second sending something to send, and with it a look that can find LONG. No
    // TakeNews follows, so LONG must not be laid over the UNLIMITED that the Download brings.
    GlobalGameSave::Read()->inited = true;
    store.SendBeforeLeaving();
    chooseElsewhere(TimeLimitLevel::UNLIMITED);
    Download();
    store.TakeNews();
    EXPECT_EQ(GlobalGameSave::Read()->GetTimeLimitLevel(), TimeLimitLevel::UNLIMITED);
}

TEST_F(SaveStore, TheGlobalSaveIsNeverMissingAndMendsItsLimit)
{
    GlobalGameSave::Register();
    const auto save = GlobalGameSave::Read();
    EXPECT_EQ(save->GetTimeLimitLevel(), TimeLimitLevel::Medium);
    // Both lie outside the levels, and the getter answers Medium for them.
    for (const int level : {7, -1}) {
        save->SetTimeLimitLevel(TimeLimitLevel(level));
        EXPECT_EQ(save->GetTimeLimitLevel(), TimeLimitLevel::Medium);
    }
    save->SetTimeLimitLevel(TimeLimitLevel::SHORT);
    save->AddPlayRecord({1'700'000'000'000, 1'700'000'000'500});
    store.Flush(true);
    // MatchesRegex compares the whole text, so this also fixes the order of the fields. Level 0 is
    // SHORT.
    EXPECT_THAT(
        ReadFile(store.GetPlayerDataDir() + "/global.save"),
        testing::MatchesRegex(R"(\{"inited":false,"playRecords":\[.*\{"start":1700000000000,"end":1700000000500\}\],)"
                              R"("settings":\{"timeLimitLevel":0\},"playLimitUnlockTime":0,"notes":.*\})"));
}

} // namespace
} // namespace Zelto
