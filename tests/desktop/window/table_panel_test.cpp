#include "desktop/window/table_panel.h"

#include <fstream>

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
        std::ofstream(mShelf.Root() + "/tale.zip")
            << MakeZip({{"bookInfo.json", R"({"pagesList": ["1", "2", "unprinted"]})"},
                        {"2/label.json", R"({"supportImage": "print.png"})"},
                        {"2/print.png", Picture(1, 1).Png()}});
        Show();
    }

    engine::Bitmap Show()
    {
        mPanel.Refresh(painter, {{}, TablePanel::kSize / 2});
        painter.Begin(mSurface, engine::Color());
        mPanel.Draw(painter);
        painter.End();
        return mSurface.Read();
    }

    static Vec2 PixelOf(Vec2 point) { return Vec2{point.x, TablePanel::kSize.y - point.y} / 2; }
    static Vec2 OnTable(Vec2 place) { return Vec2{28, 128} + place * kViewSize; }

    void Drag(Vec2 from, Vec2 to)
    {
        mPanel.Press(PixelOf(from));
        mPanel.Move(PixelOf(to));
        Show();
        mPanel.Release(PixelOf(to));
    }

    template <class Test>
    Vec2 InTray(Test test)
    {
        const std::vector<TrayItem> items = TableTray(table).Items();
        const auto item = std::ranges::find_if(items, test);
        EXPECT_NE(item, items.end());
        return item == items.end() ? Vec2() : item->place.Center();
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
    Drag(seven, seven);

    const Layout layout = table.Look();
    ASSERT_EQ(layout.cards.size(), 2u);
    EXPECT_LT(Length(layout.cards[0].centre - Vec2{0.1f, 0.5f}), 0.001);
    EXPECT_FALSE(layout.cards[1].Outline().Contains(layout.cards[0].centre)) << "a clicked card finds a free place";
    EXPECT_FALSE(layout.handIsBusy);

    Drag(OnTable({0.1f, 0.5f}), seven);
    EXPECT_EQ(table.Look().cards.size(), 1u);
}

TEST_F(TablePanelTest, TheWantedPageCallsAndTakesADrawingWhereTheMouseWent)
{
    table.SetWanted({Wanted::Kit::Drawing, "tale", "2"});
    const Vec2 page = InTray([](const TrayItem& item) { return item.calls; });
    Drag(page, page);
    ASSERT_EQ(table.Look().page, table.shelf.Find("tale", "2"));

    Drag(OnTable({0.2f, 0.2f}), OnTable({0.6f, 0.2f}));
    const Vec2 onStroke = OnTable({0.4f, 0.2f}) / 2;
    EXPECT_THAT(Show()(int(onStroke.x), int(onStroke.y)), engine::LooksLike(kInk));
    table.Undo();
    EXPECT_EQ(table.Look().ink, nullptr) << "one drag is one mark";

    mPanel.DropFile(mShelf.Root() + "/tale.zip", PixelOf(OnTable({0.5f, 0.5f})));
    EXPECT_EQ(table.Look().ink, nullptr);
    mPanel.DropFile("desktop/table/art/food-fish.svg", PixelOf(OnTable({0.5f, 0.5f})));
    EXPECT_NE(table.Look().ink, nullptr);
}

TEST_F(TablePanelTest, TheWantedPageIsOneTurnAwayOrOneClickOnTheEmptyTable)
{
    const Vec2 middle = OnTable({0.5f, 0.5f});
    table.SetWanted({Wanted::Kit::Drawing, "tale", "unprinted"});
    Show();
    Drag(middle, middle);
    EXPECT_EQ(table.Look().page, nullptr);

    table.SetWanted({Wanted::Kit::Drawing, "tale", "2"});
    Show();
    Drag(middle, middle);
    EXPECT_EQ(table.Look().page, table.shelf.Find("tale", "2"));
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
    const engine::Pixel paper = shownAt({0.2f, 0.5f});

    mPanel.Move(PixelOf(OnTable({0.2f, 0.5f})));
    EXPECT_THAT(shownAt({0.2f, 0.5f}), engine::LooksLike(kInk));
    mPanel.Move(PixelOf(OnTable({0.2f, 0.7f})));
    EXPECT_EQ(shownAt({0.2f, 0.5f}), paper);

    mPanel.Press(PixelOf(OnTable({0.2f, 0.7f})));
    Show();
    mPanel.Move(PixelOf(OnTable({0.5f, 0.7f})));
    mPanel.Move(PixelOf(OnTable({0.8f, 0.7f})));
    EXPECT_THAT(shownAt({0.35f, 0.7f}), engine::LooksLike(kInk));
}

TEST_F(TablePanelTest, TheMirrorIsDraggedAsideAndClickedBack)
{
    Drag({388, 70}, {280, 70});
    EXPECT_EQ(table.Look().mirror, Seat::TooFarLeft);
    Drag({280, 70}, {280, 70});
    EXPECT_EQ(table.Look().mirror, Seat::Right);
    Drag({388, 70}, OnTable({0.5f, 0.5f}));
    EXPECT_EQ(table.Look().mirror, Seat::Missing);
}

} // namespace
} // namespace desk
