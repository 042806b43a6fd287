/*
 * Checks what the series manager hands to the handlers registered under series ids. The fixture's
 * handlers append what they are told to one shared list, so a test compares the calls together
 * with their order. Building the fixture registers ids 5, 7 and 8, while 6 stays without a handler
 * and serves as the unsupported series.
 */
#include "foundation/catalogue/series_manager.h"

#include <gmock/gmock.h>

#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using testing::ElementsAre;

BookPayload BookOf(int series, std::string name, std::string md5 = "0f")
{
    return {name, "https://cover", "https://zip", md5, series};
}

class Catalogue : public testing::Test
{
protected:
    struct Series : GamePayloadHandler
    {
        Series(int id, std::vector<std::string>& calls) : id(id), calls(calls)
        {
            // The getter captures this, so a Series has to stay at its address and be alive
            // whenever the manager asks for it.
            SeriesManager::Register(id, [this]() -> Series& { return *this; });
        }

        void SetGamePayload(const std::vector<BookPayload>& books) override
        {
            calls.push_back(std::to_string(id) + ":");
            for (const BookPayload& book : books)
                calls.back() += " " + book.book_name;
        }
        void InitPayload() override { calls.push_back(std::to_string(id) + " set up"); }

        int id;
        std::vector<std::string>& calls;
    };

    RecordingHost host;
    std::vector<std::string> calls;
    Series five{5, calls}, seven{7, calls}, eight{8, calls};
    SeriesManager& manager = SeriesManager::GetInstance();
};

TEST_F(Catalogue, HandsEachSeriesItsBooksSortedAsText)
{
    // Text order puts "b10" before "b2", because '1' sorts before '2', and the capital "C" still
    // comes after both. Series 8 has no book here and is told so with an empty list; the book of
    // series 6 is dropped.
    manager.SetBookPayloads({BookOf(7, "b2"), BookOf(5, "zoo"), BookOf(7, "C"), BookOf(7, "b10"), BookOf(6, "leaf")});
    EXPECT_THAT(calls, ElementsAre("8:", "7: b10 b2 C", "5: zoo"));
}

TEST_F(Catalogue, SetsASeriesUpOnce)
{
    // The second 7 is a repeat and 6 has no handler. The expected list has no entry for 5 either,
    // although it is registered.
    for (const int id : {7, 5, 7, 6})
        manager.InitSeries(id);
    EXPECT_THAT(calls, ElementsAre("7 set up"));
}

TEST_F(Catalogue, ABookIsUnusableWhenItsSumCouldLeadOutOfItsFolder)
{
    BookPayload withoutCover = BookOf(7, "bare");
    withoutCover.cover_url = "";
    std::vector<BookPayload> books = {withoutCover, BookOf(6, "unsupported"), BookOf(7, "good")};
    // None of these sums would do as the name of a single entry inside a folder: they are empty,
    // mean the folder itself or its parent, or contain a slash.
    for (const char* md5 : {"", ".", "..", "../player", "/etc", "a/b"})
        books.push_back(BookOf(7, "bad", md5));
    EXPECT_THAT(SeriesManager::UsableBooks(books), ElementsAre(testing::Field(&BookPayload::book_name, "good")));
}

} // namespace
} // namespace Zelto
