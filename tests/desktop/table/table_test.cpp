/*
 * Tries out the table on which books, drawings and cards lie. The tests change it through its
 * moves and judge the result by Look, which gives the ink, the cards and a count of moves, or by a
 * photograph of it. Places are fractions of the width and height of a page or picture. Colours go
 * in without alpha and come back as opaque pixels, while 0 is a pixel without ink.
 */
#include "desktop/table/table.h"

#include <fstream>

#include <gmock/gmock.h>

#include "desktop/table/art.h"
#include "desktop/table/photograph.h"
#include "recognition/services/card_service.h"
#include "tests/support/temporary_folders.h"
#include "tests/support/zip_maker.h"

namespace desk {
namespace {

constexpr Rgb kRed = 0xDB5547, kBlue = 0x82C5E8;

Picture Plain(int width, int height, Rgb colour)
{
    Picture picture(width, height);
    // An Rgb has no alpha, so the pixel gets it here; without it the colour would be fully
    // transparent.
    std::ranges::fill(picture.pixels, 0xFF000000 | colour);
    return picture;
}

// Rounds down to a pixel, so both parts of the place must be at least 0 and below 1: 1.0 would lie
// one past the edge.
uint32_t PixelAt(const Picture& picture, Vec2 place)
{
    return picture(int(place.x * picture.Size().x), int(place.y * picture.Size().y));
}

class TableWithBook : public testing::Test
{
protected:
    TableWithBook()
    {
        // The stream is a temporary and closes at the end of this statement, so the zip is
        // complete before the shelf looks for the book. Page 1 has a drawing area from 0.2 to 0.8
        // across and 0.4 to 0.9 down; the label of page 2 cannot be read.
        std::ofstream(mFolders.Root() + "/tale.zip") << MakeZip({
            {"bookInfo.json", R"({"pagesList": ["1", "2"]})"},
            {"1/label.json", R"({"supportImage": "print.png", "realArea": [{"geometry":
                [{"x": 0.2, "y": 0.4}, {"x": 0.8, "y": 0.4}, {"x": 0.8, "y": 0.9}, {"x": 0.2, "y": 0.9}]}]})"},
            {"1/print.png", Plain(6, 8, kBlue).Png()},
            {"2/label.json", "no JSON"},
        });
        table.Open(table.shelf.Find("tale", "1"));
    }

    // Only for a page that has been drawn on, since the ink of an untouched page is null.
    uint32_t InkAt(Vec2 place) const { return PixelAt(*table.Look().ink, place); }

    TemporaryFolders mFolders;
    Table table{mFolders.Root()};
};

TEST_F(TableWithBook, TheCameraSeesPrintAndDrawingButOnlyThroughTheMirror)
{
    table.Draw(Polygon{{0.3f, 0.5f}, {0.7f, 0.5f}}, {kRed, 0.05f});
    const Picture photo = Photograph(table.Look());
    // At 0.2 down there is print alone; at 0.5 down the red line covers it.
    EXPECT_EQ(PixelAt(photo, PageToTable({0.5f, 0.2f})), 0xFF000000 | kBlue);
    EXPECT_EQ(PixelAt(photo, PageToTable({0.5f, 0.5f})), 0xFF000000 | kRed);

    table.SetMirror(Seat::Missing);
    EXPECT_THAT(Photograph(table.Look(), 72, 96).pixels, testing::Not(testing::Contains(0xFF000000 | kBlue)));
}

TEST_F(TableWithBook, ADrawingStaysOnItsPage)
{
    // A line of one point leaves a dot.
    table.Draw(Polygon{{0.5f, 0.5f}}, {kRed});
    table.TurnPages(1);
    EXPECT_EQ(table.Look().ink, nullptr);
    // The book has two pages, so there is no third to turn to.
    EXPECT_THROW(table.TurnPages(1), std::runtime_error);
    // Takes the book off the table but not the drawing out of the book: the dot is back when the
    // page is opened again.
    table.Clear();
    table.Open(table.shelf.Find("tale", "1"));
    EXPECT_EQ(InkAt({0.5f, 0.5f}), 0xFF000000 | kRed);
}

TEST_F(TableWithBook, FillStopsAtLinesAndAtTheEdgeOfTheArea)
{
    // The line runs from 0.3 to 0.95, past both ends of the area (0.4 to 0.9), and so cuts it in
    // two with no gap for the colour to leak through.
    table.Draw(Polygon{{0.5f, 0.3f}, {0.5f, 0.95f}}, {});
    // This look shares its ink picture, so Fill has to paint on a new one; the check further down
    // relies on it.
    const Layout before = table.Look();
    table.Fill({0.3f, 0.6f}, kRed);

    // Close to the lower left corner of the area, which the colour must reach.
    EXPECT_EQ(InkAt({0.21f, 0.89f}), 0xFF000000 | kRed);
    EXPECT_EQ(InkAt({0.5f, 0.6f}), 0xFF000000 | kInk);
    EXPECT_EQ(InkAt({0.6f, 0.6f}), 0u);
    // On the same side of the line, but left of the area, which begins at 0.2.
    EXPECT_EQ(InkAt({0.1f, 0.6f}), 0u);
    EXPECT_EQ(PixelAt(*before.ink, {0.3f, 0.6f}), 0u) << "an earlier look must not change";

    table.Undo();
    EXPECT_TRUE(table.Look().ink->pixels == before.ink->pixels);
}

TEST(FoldedPicture, TakesNoMoreRoomThanThePictureHoweverNoisy)
{
    const auto noise = std::make_shared<Picture>(100, 100);
    // Gives 10,000 different values, so no pixel repeats and there is nothing to gain by folding.
    // The limit is then the plain size, 40,000 bytes.
    for (size_t i = 0; i < noise->pixels.size(); ++i)
        noise->pixels[i] = uint32_t(i);
    const FoldedPicture folded(noise);
    EXPECT_LE(folded.Bytes(), std::span(noise->pixels).size_bytes());
    EXPECT_TRUE(folded.Unfolded()->pixels == noise->pixels);
}

TEST_F(TableWithBook, AScanLosesItsPaperAndFitsTheInnerPartOfTheArea)
{
    Picture scan = Plain(40, 40, 0xC8C4BE);
    const Picture bar = Plain(1, 1, kRed);
    // A bar 20 wide and 10 high, away from the middle of the scan, so that its shape and its new
    // place can both be checked.
    Pen(scan).Put(bar, bar.Whole(), {{2, 2}, {22, 12}});
    table.CopyPicture(scan);

    const PicturePtr ink = table.Look().ink;
    const Rect drawn = ink->InkBounds(ink->Whole());
    // Still two to one, so the scan was not stretched to the shape of the area.
    EXPECT_NEAR(drawn.Size().x / drawn.Size().y, 2, 0.05);
    // The area begins at 0.2, so 0.07 is left free beside it; its middle from top to bottom is
    // (0.4 + 0.9) / 2 = 0.65.
    EXPECT_NEAR(drawn.min.x / ink->Size().x, 0.27, 0.01);
    EXPECT_NEAR(drawn.Center().y / ink->Size().y, 0.65, 0.01);
}

TEST_F(TableWithBook, ImpossibleMovesChangeNothing)
{
    // Each move below must throw before it changes the table, or this count would be different at
    // the end.
    const uint64_t moves = table.Look().moves;
    EXPECT_THROW(table.shelf.Find("../tale", "1"), std::runtime_error);
    EXPECT_THROW(table.shelf.Find("tale", "3"), std::runtime_error);
    EXPECT_THROW(table.CopyPicture(Plain(1, 1, kRed), 1), std::runtime_error);
    EXPECT_THROW(table.CopyPicture(Picture::FromFile(mFolders.Root() + "/tale.zip")), std::runtime_error);
    EXPECT_THROW(table.Lay({Deck::Numbers, "11"}), std::runtime_error);
    EXPECT_THROW(table.Lay({Deck::Numbers, "1", {NAN, 0}}), std::runtime_error);
    EXPECT_THROW(table.Take(7), std::runtime_error);
    EXPECT_EQ(table.Look().moves, moves);
}

TEST(Table, ADroppedCardSlidesAgainstANeighbourThatIsNear)
{
    Table table;
    table.Lay({Deck::Numbers, "1", {0.3f, 0.5f}});
    // Laid 0.19 to the right of the first card and 0.01 lower, it is drawn up to its edge and to
    // its height.
    table.Settle(table.Lay({Deck::Numbers, "2", {0.49f, 0.51f}}));
    // Too far from its neighbour to be moved, so it keeps the exact place it was given.
    table.Settle(table.Lay({Deck::Numbers, "3", {0.8f, 0.51f}}));

    const std::vector<Card> cards = table.Look().cards;
    EXPECT_FLOAT_EQ(cards[1].Outline().min.x, cards[0].Outline().max.x);
    EXPECT_FLOAT_EQ(cards[1].centre.y, 0.5f);
    EXPECT_EQ(cards[2].centre, (Vec2{0.8f, 0.51f}));
}

TEST(Table, ACardThatIsLaidAgainIsNotTakenForTheOneThatLayThere)
{
    // Turns a card into what the recognition would report: four corners in turn around the
    // outline, as x and y pairs, and the face.
    const auto seen = [](const Card& card) {
        const auto [min, max] = card.Outline();
        return Zelto::CardService::Card{{min.x, min.y, max.x, min.y, max.x, max.y, min.x, max.y}, card.face};
    };
    const std::tuple<Deck, std::optional<Board>, int> kinds[] = {{Deck::Letters, {}, 14},
                                                                 {Deck::Numbers, {}, 5},
                                                                 {Deck::Math, Board::Number, 12},
                                                                 {Deck::Food, Board::Feeding, 4}};
    for (const auto& [deck, board, count] : kinds) {
        Table table;
        if (board)
            table.LayBoard(*board);
        // Lays the same cards, compares them with the round before and takes them all away, until
        // the table has counted 500 moves. SameAs must not hold for cards of the same index in two
        // successive rounds, or a newly laid card would pass for the old one.
        for (std::vector<Card> before; before.empty() || table.Look().moves < 500; table.TakeAllCards()) {
            for (int i = 0; i < count; ++i)
                table.LayWhereMeant({deck, Faces(deck)[1]}, /*otherwise*/ deck == Deck::Numbers);
            const std::vector<Card> cards = table.Look().cards;
            for (size_t i = 0; i < before.size(); ++i)
                EXPECT_FALSE(seen(cards[i]).SameAs(seen(before[i]))) << Faces(deck)[1] << i;
            // Without a board the loop does not run. With one, each card's corner must lie in the
            // first field, which is widened by 0.001 for rounding.
            for (size_t i = 0; board && i < cards.size(); ++i)
                EXPECT_TRUE(Around(FieldsOf(*board)[0].Center(), FieldsOf(*board)[0].Size() + Vec2{0.001f, 0.001f})
                                .Contains(cards[i].Outline().min));
            before = cards;
        }
    }
}

TEST(Table, EveryCardOfADeckLooksDifferent)
{
    for (const Deck deck : {Deck::Letters, Deck::Pinyin, Deck::Numbers, Deck::Math, Deck::Food, Deck::Pieces}) {
        std::map<std::vector<uint32_t>, std::string> looks;
        for (const std::string& face : Faces(deck)) {
            // The pixels are the key, so a second face with the same picture is not added, and
            // `other` then leads to the face that had it first. The map is made anew for each
            // deck, so decks may share a look.
            const auto [other, isNew] = looks.emplace(ArtOf(Card{deck, face})->pixels, face);
            EXPECT_TRUE(isNew) << face << " looks like " << other->second;
        }
    }
}

} // namespace
} // namespace desk
