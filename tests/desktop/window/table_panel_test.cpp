/*
 * Drives TablePanel as a user with a mouse would and checks both the table behind it and the
 * pixels it paints. Tests set what is wanted on the table, find things in the tray with InTray,
 * and press, move and release at points that PixelOf converts from panel units. Show repaints only
 * what Refresh reports as changed, onto a surface kept between calls, so a missed change stays
 * visible as old pixels. The app's side enters through SetWanted and FollowApp.
 */
#include "desktop/window/table_panel.h"

#include <fstream>

#include "desktop/play/words.h"
#include "desktop/table/art.h"
#include "tests/support/drawing_test.h"
#include "tests/support/temporary_folders.h"
#include "tests/support/zip_maker.h"

namespace desk {
namespace {

/// Works the panel at half its size. Points are given in its own units.
class TablePanelTest : public engine::DrawingTest
{
protected:
    TablePanelTest()
    {
        // Table and panel already exist when this book is written, as members are built before the
        // constructor's body runs. The unnamed stream closes at the end of the statement, so the
        // file is complete before Show. Only page "2" has a label and a picture; "1" and
        // "unprinted" are merely listed.
        std::ofstream(mShelf.Root() + "/tale.zip")
            << MakeZip({{"bookInfo.json", R"({"pagesList": ["1", "2", "unprinted"]})"},
                        {"2/label.json", R"({"supportImage": "print.png"})"},
                        {"2/print.png", Picture(1, 1).Png()}});
        Show();
    }

    engine::Bitmap Show()
    {
        // Refresh gives the part that changed, or nothing, in which case the surface keeps its
        // last picture.
        if (const auto change = mPanel.Refresh(painter, {{}, TablePanel::kSize / 2})) {
            painter.Begin(mSurface, std::nullopt);
            painter.Clip({}, *change, [&] { mPanel.Draw(painter); });
            painter.End();
        }
        return mSurface.Read();
    }

    // Mouse pixels count upwards from the bottom edge and panel units downwards from the top,
    // hence the flip before halving: a point 40 units above the bottom lies at pixel row 20.
    static Vec2 PixelOf(Vec2 point) { return Vec2{point.x, TablePanel::kSize.y - point.y} / 2; }
    // Turns a place on the table, from 0 to 1 each way, into panel units; the table's corner (0,
    // 0) lies at (28, 128).
    static Vec2 OnTable(Vec2 place) { return Vec2{28, 128} + place * kViewSize; }

    // Paints once while the thing is still held, so that drawing in the middle of a drag is
    // exercised too. Equal points make a click.
    void Drag(Vec2 from, Vec2 to)
    {
        mPanel.Press(PixelOf(from));
        mPanel.Move(PixelOf(to));
        Show();
        mPanel.Release(PixelOf(to));
    }

    // The tray is worked out anew from the table on each call, so ask again after a change that
    // may move its items. If nothing matches, the test fails and gets the point (0, 0).
    template <class Test>
    Vec2 InTray(Test test)
    {
        const std::vector<TrayItem> items = TableTray(table).Items();
        const auto item = std::ranges::find_if(items, test);
        EXPECT_NE(item, items.end());
        return item == items.end() ? Vec2() : item->place.Center();
    }

    /// Faces of the open drawer; with ! in front, by the right button.
    void Click(std::string_view faces)
    {
        for (Words words(faces); !words.Done();) {
            // The comparison counts as 0 or 1, so "!5" loses its first character and "5" stays
            // whole. Below, word and face then differ only for the right button.
            const std::string word = words.Text(), face = word.substr(word[0] == '!');
            const Vec2 pixel =
                PixelOf(InTray([&](const TrayItem& item) { return item.card && item.card->face == face; }));
            mPanel.Press(pixel, word != face);
            mPanel.Release(pixel);
        }
    }

    void ClickIcon(std::string_view icon)
    {
        const Vec2 place = InTray([&](const TrayItem& item) { return item.picture == ArtOf(icon); });
        Drag(place, place);
    }

    /// The faces in a part of the table from left to right, with _ for a gap.
    std::string Read(const Rect& part = {{0, 0}, {1, 1}}) const
    {
        std::vector<Card> cards = table.Look().cards;
        std::erase_if(cards, [&](const Card& card) { return !part.Contains(card.centre); });
        std::ranges::sort(cards, {}, [](const Card& card) { return card.centre.x; });
        std::string text;
        // A gap counts when a card's left edge lies more than 0.015 beyond the right edge of the
        // one before: 0.42 after 0.40 gives "_", 0.41 does not.
        for (size_t i = 0; i < cards.size(); ++i)
            text +=
                (i > 0 && cards[i].Outline().min.x > cards[i - 1].Outline().max.x + 0.015 ? "_" : "") + cards[i].face;
        return text;
    }

    TemporaryFolders mShelf;
    Table table{mShelf.Root()};
    TablePanel mPanel{table};
    engine::Surface mSurface{580, 585};
};

TEST_F(TablePanelTest, TheGamesCardsLieAtHandAndAreDraggedOnAndOff)
{
    table.SetWanted({.kit = Wanted::Kit::Cards, .deck = Deck::Numbers});
    const Vec2 seven = InTray([](const TrayItem& item) { return item.card && item.card->face == "7"; });
    Drag(seven, OnTable({0.1f, 0.5f}));
    // Pressed and released on the same spot, the card is clicked rather than dragged and the panel
    // chooses its place.
    Drag(seven, seven);

    const Layout layout = table.Look();
    ASSERT_EQ(layout.cards.size(), 2u);
    EXPECT_LT(Length(layout.cards[0].centre - Vec2{0.1f, 0.5f}), 0.001);
    EXPECT_FALSE(layout.cards[1].Outline().Contains(layout.cards[0].centre)) << "a clicked card finds a free place";
    EXPECT_FALSE(layout.handIsBusy);

    // Dropping a card back on the tray takes it off the table.
    Drag(OnTable({0.1f, 0.5f}), seven);
    EXPECT_EQ(table.Look().cards.size(), 1u);
}

TEST_F(TablePanelTest, ABookMakesRoomForCards)
{
    table.SetWanted({.kit = Wanted::Kit::Cards, .deck = Deck::Numbers});
    // The click on a card has to close this book, or there would be no room to lay it.
    table.Open(table.shelf.Find("tale", "2"));
    Click("3");
    EXPECT_EQ(table.Look().page, nullptr);
    EXPECT_EQ(Read(), "3");
}

TEST_F(TablePanelTest, ClickedCardsMakeOneRow)
{
    table.SetWanted({.kit = Wanted::Kit::Cards, .deck = Deck::Letters});
    Click("x a t x r m e l o n");
    EXPECT_EQ(Read(), "xatxrmelon");
    // Taking both x leaves holes in places 1 and 4 of ten. Then w and e fill them, which makes
    // "watermelon", and four of the five s bring the row to fourteen cards.
    for (const Card& card : table.Look().cards)
        if (card.face == "x")
            table.Take(card.id);
    Click("w e s s s s s");
    EXPECT_EQ(Read(), "watermelonssss") << "holes are filled first, and the fifteenth card is refused";

    ClickIcon("icon-sweep");
    table.SetWanted({.kit = Wanted::Kit::Cards, .deck = Deck::Numbers});
    // The left button starts a new number after a gap, while the right one sets the card close to
    // the last: "4 !5" becomes 45 and "1 !0 !0" becomes 100.
    Click("3 4 !5 1 !0 !0 7");
    EXPECT_EQ(Read(), "3_45_100_7");
}

TEST_F(TablePanelTest, ClickedCardsFindTheirPlacesOnTheBoards)
{
    const auto layBoard = [&](Board board) {
        table.SetWanted({.kit = Wanted::Kit::Board, .board = board});
        table.LayBoard(board);
    };
    const std::vector<Rect> fields = FieldsOf(Board::Plus);
    const auto readSum = [&] { return Read(fields[0]) + "+" + Read(fields[1]) + "=" + Read(fields[2]); };
    layBoard(Board::Plus);
    // The first three cards take one field each, from left to right; the 1 then turns up in none
    // of them.
    Click("7 3 10 1");
    EXPECT_EQ(readSum(), "7+3=10");
    ClickIcon("icon-sweep");
    // Equal dots gather in the first field, and the 3 goes to the result. The right button sends
    // the last dot to the second field, which the 3 had left empty.
    Click("dot dot 3 !dot");
    EXPECT_EQ(readSum(), "dotdot+dot=3");

    // Whichever card is clicked first, the two must end up the same distance apart.
    for (const char* faces : {"egg 3", "3 egg"}) {
        table.Clear();
        layBoard(Board::Number);
        Click(faces);
        const std::vector<Card> cards = table.Look().cards;
        EXPECT_NEAR(Length(cards.at(0).centre - cards.at(1).centre), 0.19, 0.001) << faces;
    }

    layBoard(Board::Puzzle);
    // Clicked out of order, each piece must still land exactly on its home.
    Click("cub3 cub1 cub4 cub2");
    for (const Card& piece : table.Look().cards)
        EXPECT_EQ(piece.centre, piece.Home());
}

TEST_F(TablePanelTest, TheBucketIsPutDownAtANewPage)
{
    table.SetWanted({Wanted::Kit::Drawing, "tale", "2"});
    table.Open(table.shelf.Find("tale", "1"));
    ClickIcon("icon-fill");
    ClickIcon("icon-next");
    Drag(OnTable({0.2f, 0.2f}), OnTable({0.3f, 0.2f}));
    const PicturePtr ink = table.Look().ink;
    // A stroke leaves ink less than 30 high, whereas a fill spreads over more than 100, as the
    // next test shows. Turning the page must therefore have put the bucket away.
    EXPECT_LT(ink->InkBounds(ink->Whole()).Size().y, 30);
}

TEST_F(TablePanelTest, TheBucketLiesAtHandForAPageToColour)
{
    table.SetWanted({Wanted::Kit::Colouring, "tale", "2"});
    // This Show and the one after opening give the panel a Refresh for each change, as it would
    // get between frames. The click then fills although no icon was chosen.
    Show();
    table.Open(table.shelf.Find("tale", "2"));
    Show();
    Drag(OnTable({0.5f, 0.5f}), OnTable({0.5f, 0.5f}));
    EXPECT_GT(table.Look().ink->InkBounds(table.Look().ink->Whole()).Size().y, 100);
}

TEST_F(TablePanelTest, TheWantedPageCallsAndTakesADrawingWhereTheMouseWent)
{
    table.SetWanted({Wanted::Kit::Drawing, "tale", "2"});
    // The tray item that calls for attention is the wanted page, and a click on it opens the book
    // there.
    const Vec2 page = InTray([](const TrayItem& item) { return item.calls; });
    Drag(page, page);
    ASSERT_EQ(table.Look().page, table.shelf.Find("tale", "2"));

    Drag(OnTable({0.2f, 0.2f}), OnTable({0.6f, 0.2f}));
    // The bitmap's rows are counted from the top like panel units, so this needs halving but not
    // the flip in PixelOf.
    const Vec2 onStroke = OnTable({0.4f, 0.2f}) / 2;
    EXPECT_THAT(Show()(int(onStroke.x), int(onStroke.y)), engine::LooksLike(kInk));
    table.Undo();
    EXPECT_EQ(table.Look().ink, nullptr) << "one drag is one mark";

    // A zip is no picture and leaves no ink, while the drawing dropped next does. Its path is
    // relative, so the test has to run from the folder that holds "desktop".
    mPanel.DropFile(mShelf.Root() + "/tale.zip", PixelOf(OnTable({0.5f, 0.5f})));
    EXPECT_EQ(table.Look().ink, nullptr);
    mPanel.DropFile("desktop/table/art/food-fish.svg", PixelOf(OnTable({0.5f, 0.5f})));
    EXPECT_NE(table.Look().ink, nullptr);
}

TEST_F(TablePanelTest, TheWantedPageIsOneTurnAwayOrOneClickOnTheEmptyTable)
{
    const Vec2 middle = OnTable({0.5f, 0.5f});
    // This page is listed in the book but has no picture, so a click on the empty table has
    // nothing to open.
    table.SetWanted({Wanted::Kit::Drawing, "tale", "unprinted"});
    Show();
    Drag(middle, middle);
    EXPECT_EQ(table.Look().page, nullptr);

    table.SetWanted({Wanted::Kit::Drawing, "tale", "2"});
    Show();
    Drag(middle, middle);
    EXPECT_EQ(table.Look().page, table.shelf.Find("tale", "2"));
    // The click that opens the page must not leave a dot on it as well.
    EXPECT_EQ(table.Look().ink, nullptr);

    table.Open(table.shelf.Find("tale", "1"));
    const Vec2 next = InTray([](const TrayItem& item) { return item.picture == ArtOf("icon-next"); });
    Drag(next, next);
    EXPECT_EQ(table.Look().page, table.shelf.Find("tale", "2"));
}

TEST_F(TablePanelTest, AStrokeShowsWhileItIsDrawnAndTheCrayonLeavesNoTrailElse)
{
    const auto shownAt = [&](Vec2 place) { return Show()(int(OnTable(place).x / 2), int(OnTable(place).y / 2)); };
    table.SetWanted({Wanted::Kit::Drawing, "tale", "2"});
    table.Open(table.shelf.Find("tale", "2"));
    // The colour of the bare page, taken before the mouse comes near, is what must return once the
    // crayon has moved away.
    const engine::Pixel paper = shownAt({0.2f, 0.5f});

    mPanel.Move(PixelOf(OnTable({0.2f, 0.5f})));
    // No button is down yet: the ink seen here is the crayon itself under the mouse.
    EXPECT_THAT(shownAt({0.2f, 0.5f}), engine::LooksLike(kInk));
    mPanel.Move(PixelOf(OnTable({0.2f, 0.7f})));
    EXPECT_EQ(shownAt({0.2f, 0.5f}), paper);

    mPanel.Press(PixelOf(OnTable({0.2f, 0.7f})));
    Show();
    mPanel.Move(PixelOf(OnTable({0.5f, 0.7f})));
    mPanel.Move(PixelOf(OnTable({0.8f, 0.7f})));
    // The mouse was reported at 0.2, 0.5 and 0.8 but never at 0.35, so ink here shows that the
    // points are joined, and that this is visible before the button is released.
    EXPECT_THAT(shownAt({0.35f, 0.7f}), engine::LooksLike(kInk));
}

TEST_F(TablePanelTest, WhateverChangesIsShown)
{
    const Vec2 next = InTray([](const TrayItem& item) { return item.picture == ArtOf("icon-next"); });
    // The changes run in this order on one panel, and each starts from what the earlier ones left:
    // the line needs the press before it, and the crayon needs the open book.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"the advice", [&] { mPanel.FollowApp("Find the mouse", true); }},
        {"the hint under it", [&] { mPanel.Move(PixelOf(next)); }},
        {"the game's page",
         [&] {
             table.SetWanted({Wanted::Kit::Drawing, "tale", "2"});
         }},
        {"its silence", [&] { mPanel.FollowApp("Find the mouse", false); }},
        {"the open book", [&] { table.Open(table.shelf.Find("tale", "2")); }},
        {"the crayon",
         [&] {
             mPanel.Move(PixelOf(OnTable({0.3f, 0.3f})));
         }},
        {"a dot",
         [&] {
             mPanel.Press(PixelOf(OnTable({0.3f, 0.3f})));
         }},
        {"a line",
         [&] {
             mPanel.Move(PixelOf(OnTable({0.7f, 0.4f})));
         }},
        {"the lifted crayon", [&] { mPanel.Release(PixelOf(next)); }},
        {"the mirror", [&] { table.SetMirror(Seat::Missing); }},
    };
    engine::Bitmap before = Show();
    for (const auto& [name, change] : changes) {
        change();
        const engine::Bitmap shown = Show();
        // The picture must differ from the one before, or Refresh has overlooked the change.
        EXPECT_TRUE(shown.pixels != before.pixels) << name;
        mPanel.Refresh(painter, {{}, TablePanel::kSize / 4}); // after another size all is painted anew
        before = Show();
        // What was painted in part must equal the same state painted whole; a reported area that
        // is too small would leave old pixels and fail here.
        EXPECT_TRUE(shown.pixels == before.pixels) << name;
    }
}

TEST_F(TablePanelTest, ACardTellsHowItIsLaidOnlyUntilItIsClicked)
{
    // Searches one pixel row near the lower edge, without 14 pixels at either side, for a colour
    // other than that of the row's first pixel; any such pixel counts as text.
    const auto isHintShown = [&] {
        const engine::Bitmap shown = Show();
        constexpr int kHintLine = 576;
        for (int x = 14; x < shown.width - 14; ++x)
            if (shown(x, kHintLine) != shown(0, kHintLine))
                return true;
        return false;
    };
    table.SetWanted({.kit = Wanted::Kit::Cards, .deck = Deck::Letters});
    mPanel.Move(PixelOf(InTray([](const TrayItem& item) { return item.card && item.card->face == "t"; })));
    EXPECT_TRUE(isHintShown());
    // The last click falls on t, the card whose hint was just shown, so the hint must be gone even
    // though the mouse did not leave it.
    Click("c a t");
    mPanel.FollowApp("Take the cards off the table: click the broom", true);
    EXPECT_FALSE(isHintShown());
}

TEST_F(TablePanelTest, TheFingerStaysUntilSomethingElseIsAskedFor)
{
    mPanel.FollowApp("Find the mouse", true);
    Drag(OnTable({0.5f, 0.5f}), OnTable({0.5f, 0.5f}));
    // The same advice told again must not lift the finger; only a different one does.
    mPanel.FollowApp("Find the mouse", true);
    EXPECT_TRUE(table.Look().finger);
    mPanel.FollowApp("Find the bread", true);
    EXPECT_FALSE(table.Look().finger);
}

TEST_F(TablePanelTest, OffersThePageThatTheAppAsksForBeforeTheLibraryKnowsOfIt)
{
    // The table still wants page "1" while the app's advice names page "2". The click on the empty
    // table has to follow the app.
    table.SetWanted({Wanted::Kit::Pointing, "tale", "1"});
    Show();
    mPanel.FollowApp("Open the book at page 2", true, {"tale", "2"});
    Show();
    Drag(OnTable({0.5f, 0.5f}), OnTable({0.5f, 0.5f}));
    ASSERT_TRUE(table.Look().page);
    EXPECT_EQ(table.Look().page->pageId, "2");
}

TEST_F(TablePanelTest, TheMirrorIsDraggedAsideAndClickedBack)
{
    // The mirror stands at x 388 and is drawn 108 units to the left. A click at its new place sets
    // it right again, and dropping it on the table takes it away.
    Drag({388, 70}, {280, 70});
    EXPECT_EQ(table.Look().mirror, Seat::TooFarLeft);
    Drag({280, 70}, {280, 70});
    EXPECT_EQ(table.Look().mirror, Seat::Right);
    Drag({388, 70}, OnTable({0.5f, 0.5f}));
    EXPECT_EQ(table.Look().mirror, Seat::Missing);
}

} // namespace
} // namespace desk
