/*
 * Drives the panel that fetches the book catalogue against a scripted backend. Launch hands the
 * panel a callback that counts in `nextSteps`, so the tests can tell a completed sync from a
 * failed or abandoned one. Between launches they tap the reload and back buttons and let time run.
 */
#include "shell/catalogue/sync_resources.h"

#include "engine/input/finger.h"
#include "engine/storage/files.h"
#include "foundation/catalogue/series_manager.h"
#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

using testing::AllOf, testing::Contains, testing::HasSubstr, testing::StartsWith;

class PackSync : public BackendTest
{
protected:
    PackSync()
    {
        // The second entry has a checksum that climbs out of its folder. The first test expects
        // the catalogue to keep "food" and drop this one.
        WriteFile(packsFolder + "/catalogue.json",
                  R"([{"book_name":"food","series_id":7,"md5sum":"0f","zip":"a.zip","cover":"a.png"},)"
                  R"( {"book_name":"evil","series_id":7,"md5sum":"../player","zip":"a.zip","cover":"a.png"}])");
    }

    void Launch()
    {
        panel->launch(Unowned([this] { ++nextSteps; }), true);
        RunSeconds(3);
    }

    const Ref<SyncResources> panel =
        Scene::Build("Canvas [Canvas]\n  Sync use=App/Prefabs/SyncResources")->Get<SyncResources>("Sync");
    int nextSteps = 0;
};

TEST_F(PackSync, OffersToTryAgainUntilTheCatalogueIsFilled)
{
    // Each fault is paired with the text its failure event must contain. The last answer does hold
    // a book, yet none that counts as valid, which is reported differently from an empty list.
    const std::pair<const char*, const char*> failures[] = {
        {"status 502", "Error response code 502"},
        {"nonsense", "Book list is null or empty!"},
        {R"(answer {"code":100,"data":[]})", "Book list is null or empty!"},
        {R"(answer {"data":[{"book_name":"a","cover_url":"c","zip_url":"z","md5sum":"0f","series_id":6}]})",
         "Valid book list is empty!"}};
    // "times 1" is used up by a single request. Each retry in the loop therefore sets its own
    // fault, and the reload after the loop meets none and succeeds.
    backend.Tell("fault / times 1 refuse");
    Launch();
    for (const auto& [fault, message] : failures) {
        backend.Tell(fmt::format("fault / times 1 {}", fault));
        TapOn("ReloadButton");
        RunSeconds(1);
        EXPECT_THAT(TakeEvents(), Contains(AllOf(StartsWith("home_load_books_fail"), HasSubstr(message))));
        EXPECT_FALSE(panel->Get("Loading")->IsActive());
    }
    EXPECT_EQ(nextSteps, 0);

    TapOn("ReloadButton");
    RunSeconds(1);
    EXPECT_EQ(nextSteps, 1);
    EXPECT_FALSE(panel->IsActive());
    EXPECT_THAT(SeriesManager::GetInstance().GetBookPayloads(),
                testing::ElementsAre(testing::Field(&BookPayload::book_name, "food")));
}

TEST_F(PackSync, TheFadedBackButtonReturnsAtATouchAndOnTheNextFailurePage)
{
    const Ref<Object> back = panel->Get("LoadingFailed/BackHomeButton");
    backend.SetNetwork(false);
    Launch();
    // By now the back button has faded so far that it cannot be tapped. A new failure must show it
    // at full alpha again.
    RunSeconds(6);
    EXPECT_TRUE(Finger::WhyNotTappable(back));
    TapOn("ReloadButton");
    RunSeconds(3);
    EXPECT_EQ(back->Get<Image>()->color.a, 1);

    RunSeconds(6);
    // The button has faded a second time, and a touch on the background has to bring it back
    // before it can be tapped.
    TapOn("Background");
    TapOn("BackHomeButton");
    EXPECT_FALSE(panel->IsActive());
}

TEST_F(PackSync, ClosingItAbandonsTheRequest)
{
    backend.Tell("fault / slow 10");
    Launch();
    TapOn("Background");
    // The panel is closed while the slow answer is still on its way. A late answer must not count
    // as a next step.
    panel->SetActive(false);
    RunSeconds(20);
    EXPECT_EQ(nextSteps, 0);
}

} // namespace
} // namespace Zelto
