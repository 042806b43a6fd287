/*
 * Checks where the loading scene leads: to the home scene, to the map of a series or to its
 * failure page. Load stores the kind of loading and the series, opens the scene and lets Outcome
 * read the answer from the host's log. The backend is told beforehand which requests to refuse or
 * what to answer, and the tests compare the outcome with the requests and events that it cost.
 */
#include "foundation/app/host_values.h"
#include "foundation/catalogue/series_manager.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "foundation/saves/player_save_data_loader.h"
#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

using testing::Contains;
using testing::StartsWith;

class SceneLoadingTest : public BackendTest
{
protected:
    // The app object has to outlive the scenes that the tests load.
    SceneLoadingTest() { Scene::KeepAcrossLoads(HostValues::sApp->object()); }

    /// The scene that the loading scene goes on to, or "failed". That scene is never opened.
    std::string Load(const char* loadType, int seriesId = 0)
    {
        GameTmpDataManager::instance.mCurLoadType = loadType;
        GameTmpDataManager::instance.mSeriesId = seriesId;
        Scene::Load("SceneLoading");
        RunFrames(1);
        return Outcome();
    }

    std::string Outcome()
    {
        constexpr std::string_view kLine = "i ----nextSceneName:";
        std::string outcome = "nothing";
        // Ends at the first answer. If none comes before RunUntil gives up, the result is still
        // nothing, which matches no expectation.
        RunUntil([&] {
            // Exchanging the log empties it, so a line from an earlier loading cannot answer for a
            // later one. The line i ----nextSceneName:Map gives Map.
            for (const std::string& line : std::exchange(host.log, {}))
                if (line.starts_with(kLine))
                    outcome = line.substr(kLine.size());
            if (const auto page = Scene::Find("LoadingFailed"); page && page->IsActive())
                outcome = "failed";
            return outcome != "nothing";
        });
        return outcome;
    }

    void ServeBook(int seriesId, const char* md5sum)
    {
        const std::vector<BookPayload> books = {{"book", "cover", "zip", md5sum, seriesId}};
        // Removes the faults set before, so that they cannot answer in place of this one.
        backend.Tell("mend");
        backend.Tell(fmt::format(R"(fault /api/book/list answer {{"code":100,"data":{}}})", ToJson(books)));
    }
};

TEST_F(SceneLoadingTest, TheSavesAreTriedFiveTimesAndAfterAReloadOnce)
{
    const auto failures = [&] {
        return std::ranges::count_if(
            TakeEvents(), [](const std::string& event) { return event.starts_with("player_save_download_fail"); });
    };
    // Each try asks for the save of every game type, so refusing a number of tries takes that many
    // times the number of types.
    const auto refuseAllSaves = [&](size_t times) {
        backend.Tell(fmt::format("fault /api/user/game-process-archives/detail times {} code 500",
                                 times * PlayerSaveDataLoader::GameTypes().size()));
    };
    LogIn();
    refuseAllSaves(4);
    EXPECT_EQ(Load("SyncPlayerGameData"), "03.Home");
    EXPECT_EQ(failures(), 4);

    // Five of the six refusals are used up here, and the sixth is left for the first reload. A
    // reload makes a single try, so it fails once, and the second reload finds the backend
    // willing.
    refuseAllSaves(6);
    EXPECT_EQ(Load("SyncPlayerGameData"), "failed");
    EXPECT_EQ(failures(), 5);
    EXPECT_FALSE(Scene::Find("Loading")->IsActive());

    TapOn("ReloadButton");
    EXPECT_EQ(Outcome(), "failed");
    EXPECT_EQ(failures(), 1);
    TapOn("ReloadButton");
    EXPECT_EQ(Outcome(), "03.Home");
    EXPECT_THAT(TakeEvents(), Contains(StartsWith("player_save_download_success")));
}

TEST_F(SceneLoadingTest, AnyUsableBookOpensTheMapOfEverySeriesThatHasOne)
{
    ServeBook(1, "sum");
    // The series, the scene it leads to and the requests it costs. The catalogue holds a book of
    // series 1 alone, yet every series with a map opens it. Series 2 and 11 have none and go home
    // without asking.
    const std::tuple<int, const char*, size_t> cases[] = {
        {1, "Map", 1},     {3, "CardNumberMap", 1},   {5, "AnimalMathMap", 1}, {6, "NatureMap", 1}, {2, "03.Home", 0},
        {7, "DrawMap", 1}, {8, "CardAlphabetMap", 1}, {10, "DrawRENKMap", 1},  {11, "03.Home", 0},
    };
    for (const auto& [series, scene, requests] : cases) {
        EXPECT_EQ(Load("EnterPlanet", series), scene);
        EXPECT_EQ(TakeReceived().size(), requests) << series;
    }
}

TEST_F(SceneLoadingTest, ACatalogueWithoutAUsableBookFailsUnlessThereIsAnOldOne)
{
    // The manager is shared, so a catalogue from elsewhere could otherwise stand in for the
    // missing one.
    SeriesManager::GetInstance().SetBookPayloads({});
    backend.Tell("fault /api/book/list nonsense");
    ASSERT_EQ(Load("EnterPlanet", 1), "failed");
    ServeBook(1, "old");
    ASSERT_EQ(Load("EnterPlanet", 1), "Map");
    const auto expectOld = [&](const char* why) {
        // Drops the requests made so far, so that the count below is for this loading alone. It
        // has to be 1: the old catalogue is used after asking, not instead of it.
        TakeReceived();
        EXPECT_EQ(Load("EnterPlanet", 1), "Map") << why;
        EXPECT_EQ(TakeReceived().size(), 1) << why;
        // Asserted, because the next line reads the first book and needs one to be there.
        ASSERT_EQ(SeriesManager::GetInstance().GetBookPayloads().size(), 1) << why;
        EXPECT_EQ(SeriesManager::GetInstance().GetBookPayloads()[0].md5sum, "old") << why;
    };
    ServeBook(6, "sum");
    expectOld("a series that is not supported");
    ServeBook(1, "../sum");
    expectOld("an invalid book");
    // An empty list is a proper answer, but without a usable book it is treated like the failures
    // and leaves the old catalogue in place.
    for (const char* fault : {"refuse", "nonsense", "code 500", R"(answer {"code":100,"data":[]})"}) {
        backend.Tell("mend");
        backend.Tell(std::string("fault /api/book/list ") + fault);
        expectOld(fault);
    }
}

} // namespace
} // namespace Zelto
