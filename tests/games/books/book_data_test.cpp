/*
 * Checks the data side of the two picture book series, detective and nature: which level and scene
 * a page leads to, which books the catalogue offers, how saves are read, grown and written, and
 * how page outlines are matched and swollen. The fixture gives both managers a small catalogue and
 * a page list on disk, and the tests add labels or save files as they need them. The managers are
 * singletons, so the book, page and cached payloads set by one step are still there for the next.
 */
#include "engine/storage/folders.h"
#include "foundation/catalogue/series_manager.h"
#include "games/books/detective/data/game_data_manager.h"
#include "games/books/frame/data/draw_payloads.h"
#include "games/books/nature/data/game_data_manager.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::PictureBook {
namespace {

using testing::ElementsAre;

struct PictureBooks : EngineTest
{
    RecordingHost host;
    TOLV::GameDataManager& detective = TOLV::GameDataManager::GetInstance();
    Nature::GameDataManager& nature = Nature::GameDataManager::GetInstance();

    PictureBooks()
    {
        detective.SetGamePayload({{.book_name = "b1", .md5sum = "a"},
                                  {.book_name = "b4", .md5sum = "a"},
                                  {.book_name = "bx", .md5sum = "a"}});
        nature.SetGamePayload({{.book_name = "n1", .md5sum = "a"}});
        // The books all carry the sum "a", so within a series they share one folder and this one
        // page list.
        for (const char* series : {"/tolv", "/nature"})
            WriteFile(DataFolder() + series + "/data/a/bookInfo.json",
                      R"({"pagesList": ["-1000", "4", "6", "8", "9", "16", "17", "28", "29"]})");
    }

    // Has to come before the test's first call of Save(), so that this text is what gets loaded.
    static void PutSave(const std::string& name, std::string_view text)
    {
        WriteFile(PlayerSaveDataManager::GetInstance().GetPlayerDataDir() + "/" + name, text);
    }
};

TEST_F(PictureBooks, APageGivesItsLevelAndAnyOtherKeepsTheLevel)
{
    // The pages are opened one after another and the level is read after the last. Page 28 moves
    // book b1 from level 1 to 0, whereas -1000 and 29 leave it at 1. A book without a table, such
    // as bx, has no level.
    const std::tuple<Series*, const char*, std::vector<const char*>, const char*> cases[] = {
        {&detective, "b1", {"8"}, "1"},          {&detective, "b1", {"9"}, "1"},
        {&detective, "b4", {"4"}, "11"},         {&detective, "b4", {"6"}, "0"},
        {&detective, "b1", {"9", "28"}, "0"},    {&detective, "b1", {"9", "-1000", "29"}, "1"},
        {&detective, "bx", {"4"}, ""},           {&nature, "n1", {"17"}, "13"},
        {&nature, "n1", {"4", "16", "28"}, "1"}, {&nature, "n1", {"16"}, ""},
    };
    for (const auto& [series, book, pages, level] : cases) {
        // Choosing a book also clears the level, even if it is the same book: the last row expects
        // none, although the row before it ended on level 1.
        series->SetGameBook(book);
        for (const char* page : pages)
            series->SetGamePage(page);
        EXPECT_EQ(series->GetCurrentGameLevelID(), level) << book << " " << pages.back();
    }
}

TEST_F(PictureBooks, OnlyAPageWhoseGameCanBeginHasAScene)
{
    const std::string dot = R"({"geometry": [{"x": 0.5, "y": 0.5}]})";
    const std::string twoDots = R"({"pageType": "connectTheDots", "validArea": [)" + dot + "," + dot + "]}";
    // Joining dots needs two areas, and so does finding pairs. A question whose answer number 3
    // has no entry cannot begin, nor can a page whose label is broken JSON. Reading by pointing
    // exists for the detective series only.
    const std::tuple<Series*, std::string, std::string> cases[] = {
        {&detective, twoDots, "connectTheDots"},
        {&nature, twoDots, "connectTheDots_Nature"},
        {&detective, R"({"pageType": "connectTheDots", "validArea": [)" + dot + "]}", "none"},
        {&detective, R"({"pageType": "findPair", "validArea": [)" + dot + "]}", "none"},
        {&detective, R"({"pageType": "findSystem_TOLV", "question": [{"answersID": [3]}]})", "none"},
        {&detective, R"({"pageType": "pointAndRead"})", "pointAndRead"},
        {&nature, R"({"pageType": "pointAndRead"})", "none"},
        {&detective, "{", "none"},
    };
    for (const auto& [series, label, scene] : cases) {
        series->SetGameBook(series == &nature ? "n1" : "b1");
        // The rows of a series all write the label of page 4, so without this a payload read for
        // an earlier row could answer for the new label.
        series->CleanPayloadCache(std::nullopt);
        WriteFile(series->GetResourceCacheDir() + "/a/4/label.json", label);
        EXPECT_EQ(series->SceneKeyOf("4").value_or("none"), scene) << label;
    }
}

TEST_F(PictureBooks, TheCatalogueKeepsTheNatureBookForTestersOnly)
{
    const BookPayload book{"n1", "cover", "zip", "a", SeriesManager::kSeriesForTesters};
    EXPECT_THAT(SeriesManager::UsableBooks({book}), testing::IsEmpty());
    HostValues::DEBUG = true;
    // The fixture has already listed n1. Emptying the list first makes the count of 1 below prove
    // that the catalogue put it there.
    nature.SetGamePayload({});
    SeriesManager::GetInstance().SetBookPayloads(SeriesManager::UsableBooks({book}));
    EXPECT_EQ(nature.GetBookPayloads().size(), 1u);
}

TEST_F(PictureBooks, TheSavesAreWrittenInTheCloudsShape)
{
    // The saves are compared as text, so the order of the keys and the lack of spaces matter as
    // much as the values. The input names only a few fields, and the rest must be written with
    // their defaults.
    const std::string flags = R"("playedGameTypes":[],"tutorialPlayedGameTypes":[],"settingsTutorialPlayed":false,)"
                              R"("startPlotPlayed":false,"endPlotPlayed":false,"plot3Played":false,)"
                              R"("plot4Played":false,"plot5Played":false,"recolorButtonClicked":false})";
    const std::string book = R"(],"startPlotPlayed":false,"endPlotPlayed":false,"recentPlayedLevelIndex":0}],)";
    for (const char* name : {"tolv.save", "nature.save"})
        PutSave(name, R"({"settings": {"difficulty": 7}, "books": [{"levels": [{}]}]})");
    detective.Save().BookAt(0).LevelAt(0).SetPart1Complished(2);
    nature.Save().BookAt(0).LevelAt(0).SetPart2Complished(3);

    const std::string start = R"({"settings":{"difficulty":7},"books":[{"levels":[{"complished":false,)";
    EXPECT_EQ(detective.Save().Serialize(), start + R"("questionProgress":8,"stars":[2,0]})" + book + flags);
    EXPECT_EQ(nature.Save().Serialize(), start + R"("stars":[0,3]})" + book + flags);
    // The unknown difficulty 7 is written back unchanged, but read as Simple.
    EXPECT_EQ(detective.Save().GetDifficulty(), Difficulty::Simple);
}

TEST_F(PictureBooks, AShortSaveCompletesNothingAndGrowsWhenItIsUsed)
{
    PutSave("tolv.save", R"({"books": [{"levels": [{"complished": true, "stars": [3]}]}]})");
    TOLV::GameSave& save = detective.Save();
    // Questions about books and stars that the file lacks are answered with no or 0 and must not
    // add entries, which the size check confirms.
    EXPECT_FALSE(save.IsBookUnlocked(1) || save.IsBookUnlocked(4) || save.IsComplished());
    EXPECT_EQ(save.books[0].levels[0].GetStarCount(1), 0);
    EXPECT_EQ(save.books.size(), 1u);

    // Page 4 of b4 belongs to level 11, so asking for its save has to grow the list to four books
    // and this book to twelve levels. The calls of at() below would throw otherwise.
    detective.SetGamePage("b4", "4");
    detective.GetGameSaveLevel().SetPart1Complished(1);
    EXPECT_TRUE(save.books.at(3).levels.at(11).IsPart1Complished());
    detective.GetGameSaveLevel().SetPart2Complished(3);
    // A worse result does not replace a better one: 1 star for part 1 and 3 for part 2 make the 4
    // below.
    detective.GetGameSaveLevel().SetPart2Complished(2);
    EXPECT_FALSE(detective.GetGameSaveLevel().IsPart1Complished());
    EXPECT_EQ(detective.GetGameSaveBook().GetStarTotalCount(), 4);

    save.SetPlanetComplished();
    EXPECT_TRUE(save.IsComplished());
}

TEST_F(PictureBooks, ALevelUnlocksTheNextOnceAndTheLastUnlocksTheNextBook)
{
    TOLV::GameSave::Book& book = detective.Save().BookAt(0);
    std::vector<int> unlocked;
    // Level 3 unlocks 4 the first time and reports 0 when it is completed again. Level 11 is the
    // last, so it reports 0 as well and opens the second book instead, which must still be shut
    // before that step.
    for (const int level : {3, 3, 10, 11}) {
        EXPECT_FALSE(detective.Save().IsBookUnlocked(1));
        book.SetLevelComplished(level);
        unlocked.push_back(MemoryCache::RecentUnlockedLevelIndex);
    }
    EXPECT_THAT(unlocked, ElementsAre(4, 0, 11, 0));
    // Level 3 itself stays locked, because it was completed here without level 2 before it.
    EXPECT_TRUE(book.IsLevelUnlocked(4) && !book.IsLevelUnlocked(3) && detective.Save().IsBookUnlocked(1));
}

TEST(PictureBookPage, AFingerMatchesTheQuestionItLiesInOrElseTheNearest)
{
    const auto box = [](const char* word, float left, float top, float right, float bottom) {
        return BookPage::Question{.questionText = word,
                                  .geometry = {{left, top}, {right, top}, {right, bottom}, {left, bottom}}};
    };
    PagePayload page;
    // The question without corners comes first, to show that it is passed over and does not win as
    // the nearest.
    page.question = {
        {.questionText = "no corners"}, box("wide", .1f, .1f, .9f, .2f), box("small", .4f, .5f, .45f, .6f)};
    // The point (0.5, 0.3) is 0.1 below "wide" and about 0.21 from "small". At (0.5, 0.45) "small"
    // is nearer, with 0.07 against 0.25. The last point is more than 0.3 from both, which is too
    // far for a match.
    const std::tuple<float, float, const char*> cases[] = {
        {.42f, .55f, "small"}, {.5f, .3f, "wide"}, {.5f, .45f, "small"}, {0, .5f, "none"}};
    for (const auto& [x, y, word] : cases) {
        const BookPage::Question* question = page.FindMatchedQuestion(x, y);
        EXPECT_EQ(question ? question->questionText : "none", word) << x << " " << y;
    }
}

TEST(PictureBookPage, SwellingAnOutlineLeavesThePagesOwnAlone)
{
    PagePayload page;
    const Geometry square{{.1f, .1f}, {.2f, .1f}, {.2f, .2f}, {.1f, .2f}};
    page.validArea.emplace_back().convertedGeometry = square;
    ColorQuestionPayload::Polygon polygon =
        ColorQuestionPayload::Of({{.validAreaIDList = {0}}}, page).questions.at(0).polygons.at(0);
    polygon.Swell();
    // The corner (0.2, 0.1) moves outwards by 0.003 on both axes. The page's outline has to stay
    // equal to the square, so the polygon must work on points of its own.
    EXPECT_NEAR(polygon.points[1].x, .203f, 1e-6);
    EXPECT_NEAR(polygon.points[1].y, .097f, 1e-6);
    EXPECT_EQ(page.validArea[0].convertedGeometry, square);
}

} // namespace
} // namespace Zelto::PictureBook
