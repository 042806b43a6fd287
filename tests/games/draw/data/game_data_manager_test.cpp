/*
 * Checks how the drawing game's data manager moves between books and pages, reads their files,
 * keeps them in memory and cuts pictures from them. The fixture writes two small books into the
 * data folder and opens the first, and the tests then damage or replace files and watch the
 * answers. The manager is a singleton, so its current book, page and cache are shared state that a
 * test has to set before it relies on them.
 */
#include "games/draw/data/game_data_manager.h"

#include "engine/storage/folders.h"
#include "foundation/catalogue/series_manager.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::StartsWith;

struct DrawBooks : EngineTest
{
    RecordingHost host;
    GameDataManager& data = GameDataManager::GetInstance();

    DrawBooks()
    {
        // One name begins with the other, which shows up any place that compares only the
        // beginning of a book's name. The folder of a book is named after its sum.
        SeriesManager::GetInstance().SetBookPayloads({{.book_name = "draw_1", .md5sum = "one", .series_id = 7},
                                                      {.book_name = "draw_10", .md5sum = "ten", .series_id = 7}});
        for (const std::string sum : {"one", "ten"}) {
            Put(sum + "/bookInfo.json", R"({"pagesList": ["1", "2", "../2"]})");
            Put(sum + "/1/label.json", R"({"pageType": "old", "pageImage": "page.png"})");
        }
        data.SetGamePage("draw_1", "1");
        // Opening the first page leaves events behind; they are dropped so that a test sees only
        // its own.
        TakeTrace();
    }

    void Put(const std::string& file, std::string_view bytes) { WriteFile(DataFolder() + "/draw/data/" + file, bytes); }
    // Hands over the errors and empties the list, so a second call tells only what came since.
    std::vector<std::string> Logged() { return std::exchange(host.errors, {}); }
};

TEST_F(DrawBooks, ABadBookLeavesNoneCurrent)
{
    // A list that can be read but has fewer than two pages is invalid, while text that does not
    // parse into book info counts as none at all.
    const std::pair<const char*, const char*> books[] = {
        {R"({"pagesList": ["1"]})", "invalid book info!"},
        {"{}", "invalid book info!"},
        {"", "no book info!"},
        {R"({"pagesList": [)", "no book info!"},
        {R"({"pagesList": 3})", "no book info!"},
    };
    for (const auto& [text, complaint] : books) {
        // Starting each round from a good page shows that the bad book clears what was current.
        data.SetGamePage("draw_1", "1");
        Put("ten/bookInfo.json", text);
        data.SetGameBook("draw_10");
        EXPECT_EQ(Logged().back(), std::string("Game book draw_10 is invalid: ") + complaint) << text;
        EXPECT_EQ(data.GetGameBookId() + data.GetGamePageId(), "");
        EXPECT_FALSE(data.GetPagePayload("1"));
    }
    Logged();
    data.SetGamePage("draw_9", "1");
    // The unknown book and the page that cannot be looked up in it are reported separately, in
    // this order.
    EXPECT_THAT(Logged(), ElementsAre("Invalid book id: draw_9", "Game page 1 is invalid: no book info!"));
}

TEST_F(DrawBooks, OnlyAPageOfTheBookBecomesCurrentAndReachesTheLibrary)
{
    data.SetGamePage("7");
    EXPECT_THAT(Logged(), ElementsAre("Game page 7 is invalid: invalid page id!"));
    EXPECT_EQ(data.GetGamePageId(), "1");
    EXPECT_THAT(TakeTrace(), IsEmpty());
    EXPECT_EQ(data.GetNextPageId(), "2");

    // The first page is taken without being in the list, and asking for no particular page leads
    // to it. The page after it is then the first one listed.
    data.SetFirstPage("9");
    data.SetGamePage(std::nullopt);
    EXPECT_EQ(data.GetGamePageId(), "9");
    EXPECT_THAT(TakeTrace(), ElementsAre(testing::ContainsRegex("set_book_info_1.*draw_1.*null")));
    EXPECT_EQ(data.GetNextPageId(), "1") << "after a page that is not listed";

    // This odd name is in the book's list, so it is accepted. As the last entry it has no next
    // page.
    data.SetGamePage("../2");
    EXPECT_EQ(data.GetNextPageId(), std::nullopt);
}

TEST_F(DrawBooks, ANameFromAPackNeverLeadsOutOfItsPage)
{
    // Two dots inside a name do no harm; only ".." as a part of the path is refused.
    EXPECT_THAT(data.GetResource("art/a..b.png").value(), EndsWith("/draw/data/one/1/art/a..b.png"));
    for (const char* name : {"", "..", "../2/label.json", "art/../../x", "/etc/passwd"})
        EXPECT_EQ(data.GetResource(name), std::nullopt) << name;
    data.SetGamePage("../2");
    EXPECT_EQ(data.GetResourceBasePath(), std::nullopt);
    // Five names and one page folder were refused, which makes six.
    EXPECT_EQ(Logged().size(), 6u);
}

TEST_F(DrawBooks, APageIsKeptOnceItCouldBeReadUntilItsOwnBookIsReplaced)
{
    Put("one/2/label.json", R"({"pageType": )");
    EXPECT_EQ(data.GetNextPageGameType(), "");
    EXPECT_THAT(Logged(), ElementsAre(StartsWith("File content is invalid: ")));
    // The failed read was not kept, so the mended file is picked up without clearing anything.
    Put("one/2/label.json", R"({"pageType": "mended"})");
    EXPECT_EQ(data.GetNextPageGameType(), "mended");

    const auto typeIn = [&](const char* book) { return data.SetGameBook(book), data.GetGameType("1"); };
    EXPECT_EQ(typeIn("draw_1") + typeIn("draw_10"), "oldold");
    Put("one/1/label.json", R"({"pageType": "new"})");
    Put("ten/1/label.json", R"({"pageType": "new"})");
    // Both files have changed, but only draw_1 is read again; draw_10 still answers from memory.
    data.CleanPayloadCache("draw_1");
    EXPECT_EQ(typeIn("draw_1") + typeIn("draw_10"), "newold");
}

TEST_F(DrawBooks, APictureIsCutToASquareInsideThePageAndOneThatIsNotNamedStillAnswers)
{
    Bitmap page(10, 20);
    page.pixels[19 * 10 + 9] = ToPixel(Color::Hex(0xFF0000)); // the lower right corner
    Put("one/1/page.png", EncodePng(page));
    std::optional<TexturePtr> picture;
    const Callback<TexturePtr> take{this, [&](TexturePtr loaded) { picture = loaded; }};
    const auto cut = [&](Rect2f rect) {
        // Without the reset, the wait below would end at once with the picture of the call before.
        picture.reset();
        data.GetPageImage(rect, take);
        RunUntil([&] { return picture.has_value(); });
        return picture.value();
    };

    EXPECT_EQ(cut({0, 0, 1, 1})->Size(), (Vec2{10, 20}));
    // Half the width and the full height are 5 by 20 pixels. The square can be no wider than the
    // page, hence 10.
    EXPECT_EQ(cut({0, 0, 0.5f, 1})->Size(), (Vec2{10, 10}));
    const TexturePtr corner = cut({0.75f, 0.75f, 1, 1});
    EXPECT_EQ(corner->Size(), (Vec2{4, 4}));
    // The rectangle reaches past 1 on both axes, yet the page's red corner is the cut's own lower
    // right pixel: the square stays inside the page. Row 0 is the lowest.
    EXPECT_EQ(cut({0.875f, 0.8125f, 1.125f, 1.0625f})->GetPixel(3, 0), Color::Hex(0xFF0000));

    data.GetSupportImage(take);
    // The variable still held the last cut, so null here proves that the callback was called, and
    // with no picture.
    EXPECT_EQ(picture, nullptr);
}

} // namespace
} // namespace Zelto::Draw
