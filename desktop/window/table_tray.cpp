/*
 * Builds the list of what the tray shows and answers what one might do next, from the state of the
 * table and the wish of the running game. `Items` makes the list anew at each call: it first lets
 * the game's latest wish change drawer, tool and offered page, then adds the handles and the open
 * drawer's contents. The presses are closures over the tray; they change its state or the table,
 * and the next list shows the result. `Advice` and `WantedPage` read the wish and the offered page
 * as the last `Items` left them, so they are up to date only after that call.
 */
#include "desktop/window/table_tray.h"

#include <algorithm>
#include <utility>

#include "desktop/table/art.h"

namespace desk {
namespace {

constexpr Rgb kPlainButton = 0x6A5BBB, kTurnButton = 0x2FB6AC;
// The margin of 16 leaves x from 792 to 1120, a width of 328, with the middle at 956 and the
// bottom at 1076.
constexpr float kTrayLeft = TableTray::kPlace.min.x + 16, kTrayRight = TableTray::kPlace.max.x - 16;
constexpr float kTrayMiddle = TableTray::kPlace.Center().x, kTrayBottom = TableTray::kPlace.max.y - 16;
constexpr float kDrawerTop = 232, kBelowBoards = 470;
// `AddTools` compares the crayon's width with these by `==`. That works because a press copies the
// very same float; a width worked out elsewhere could leave all three dots unmarked.
constexpr float kCrayonWidths[] = {0.009f, 0.018f, 0.045f};

/// The place number `index` in rows of `columns` across the tray.
Rect Cell(int index, int columns, float top, float height, float gap)
{
    // The gap comes off the whole cell, so half of it lies on either side. Number 5 of 4 columns,
    // from 40 down with height 86 and gap 12, is in column 1 of row 1: its centre is (915, 169),
    // its size 70 by 74.
    const Vec2 size{(kTrayRight - kTrayLeft) / float(columns), height};
    const Vec2 centre =
        Vec2{kTrayLeft, top} + size * Vec2{float(index % columns) + 0.5f, float(index / columns) + 0.5f};
    return Around(centre, size - Vec2{gap, gap});
}

// The fields are filled by position, so their order in `TrayItem` matters here. `calls` and `card`
// keep their defaults, and callers set `calls` or another share on `items.back()` afterwards.
TrayItem TrayButton(Rect place, PicturePtr picture, std::string hint, std::function<void()> press, bool chosen = false)
{
    return {place, std::move(picture), std::move(hint), std::move(press), kPlainButton, 0.74f, chosen};
}

/// What stands on a book's back. Those of one series are numbered.
std::string TitleOf(const std::string& bookId)
{
    // The first match wins, so "draw_renk_" has to stand before "draw_": otherwise "draw_renk_2"
    // would read "Drawing renk_2" and not "Cartoons 2". A book that matches none shows its plain
    // id.
    constexpr std::pair<std::string_view, std::string_view> kSeries[] = {
        {"tolv_", "Detective "}, {"nature_", "Nature "}, {"draw_renk_", "Cartoons "}, {"draw_", "Drawing "}};
    for (const auto& [start, title] : kSeries)
        if (bookId.starts_with(start))
            return std::string(title) + bookId.substr(start.size());
    return bookId;
}

std::string HintFor(const Card& card, std::optional<Board> board)
{
    if (card.deck == Deck::Numbers)
        return "A click lays it apart, as in 3 4. A right click joins it to the last, as in 34";
    if (card.face == "dot" && board == Board::Plus)
        return "A click lays it in the left field, a right click in the right one";
    return "It can be dragged onto the table, or just clicked";
}

void AddCards(std::vector<TrayItem>& items, Deck deck, std::span<const std::string> faces, int columns, float top)
{
    // Rows are rounded up: 26 faces in 5 columns make (26 + 4) / 5 = 6. A row takes its part of
    // the height that is left, but at most 1.3 times a column's width. From 232 down, that is the
    // smaller of 844 / 6 = 140.7 and 85.3, so few cards do not grow out of shape.
    const int rows = (int(faces.size()) + columns - 1) / columns;
    const float height = std::min((kTrayBottom - top) / float(rows), 1.3f * (kTrayRight - kTrayLeft) / float(columns));
    for (int i = 0; i < std::ssize(faces); ++i) {
        const Card card{deck, faces[i]};
        items.push_back(
            {.place = Cell(i, columns, top, height, 0), .picture = ArtOf(card), .pictureShare = 1.1f, .card = card});
    }
}

} // namespace

std::vector<TrayItem> TableTray::Items()
{
    // This comes before anything is added, since it may change the drawer, the tool and the
    // offered page that the rest of the list is built from.
    FollowGame();
    std::vector<TrayItem> items;
    AddHandles(items);
    switch (mDrawer) {
    case Drawer::Books:
        AddBook(items);
        AddTools(items);
        break;
    case Drawer::Letters: AddCards(items, Deck::Letters, Faces(Deck::Letters), 5, kDrawerTop); break;
    case Drawer::Pinyin: AddCards(items, Deck::Pinyin, Faces(Deck::Pinyin), 6, kDrawerTop); break;
    case Drawer::Numbers: AddCards(items, Deck::Numbers, Faces(Deck::Numbers), 3, kDrawerTop); break;
    case Drawer::Math:
        AddBoards(items, {Board::Number, Board::Plus});
        AddCards(items, Deck::Math, Faces(Deck::Math), 4, kBelowBoards);
        break;
    case Drawer::Feeding:
        AddBoards(items, {Board::Feeding});
        AddCards(items, Deck::Food, Faces(Deck::Food), 3, kBelowBoards);
        break;
    case Drawer::Puzzle:
        AddBoards(items, {Board::Puzzle});
        const auto& all = Faces(Deck::Pieces);
        // An animal number out of range gives the nearest puzzle. With 4 pieces to a puzzle and 12
        // in all, animal 5 becomes 2 and its pieces begin at 8. The deck must hold at least one
        // whole puzzle, or the clamp's upper bound would fall below 0.
        const int first = std::clamp(mWanted.animalId, 0, int(all.size()) / kPiecesPerPuzzle - 1) * kPiecesPerPuzzle;
        // Out of order, or there would be nothing to solve.
        AddCards(items, Deck::Pieces, std::array{all[first + 2], all[first], all[first + 3], all[first + 1]}, 2,
                 kBelowBoards);
    }

    const Layout layout = mTable.Look();
    // The places were given out before this, so the pieces that remain keep theirs and a gap shows
    // where one was taken. The comparison is by face alone, over all cards on the table.
    std::erase_if(items, [&](const TrayItem& item) { // there is only one of each piece
        return item.card && item.card->deck == Deck::Pieces &&
               std::ranges::count(layout.cards, item.card->face, &Card::face);
    });
    for (TrayItem& item : items) {
        // The builders set `calls` from the wish alone. The wish can outlast its game, so nothing
        // may call once that has stopped. The cards' hints are also set here, because they depend
        // on the board that lies on the table.
        item.calls &= isGameRunning;
        if (item.card)
            item.hint = HintFor(*item.card, layout.board);
    }
    return items;
}

std::string TableTray::Advice() const
{
    // The first case that fits wins. A misplaced mirror comes before even the app's own sentence,
    // and the advice by drawer is given only when the app has nothing to say.
    const Layout layout = mTable.Look();
    if (layout.mirror != Seat::Right)
        return "Drag the mirror over the tablet's camera";
    if (!sentence.empty())
        return sentence;
    if (mDrawer == Drawer::Books) {
        if (!mOffered && !layout.page)
            return "There are no books on the shelf";
        // The offered page is not the one on the table. It is called glowing when it is also the
        // wanted page, the same condition under which `AddBook` lets it call.
        if (mOffered && layout.page != mOffered)
            return mOffered == WantedPage() ? "Click the glowing page to open the book there"
                                            : "Click the small page to open the book there";
        // Whoever has opened some other page is told where the game is. `WantedPage` returns
        // either `mLastNamed` or null, so `mLastNamed` can be used once that was not null.
        if (layout.page && WantedPage() && layout.page != WantedPage())
            return "The game is played on page " + mLastNamed->pageId + " of " + TitleOf(mLastNamed->bookId);
        return tool == Tool::Finger   ? "Click on the page to point; a right click takes the finger off"
               : tool == Tool::Crayon ? "Draw on the page, or drop a picture file on it"
                                      : "Click inside your lines to colour them in";
    }
    // This relies on the order of `Drawer`: Math, Puzzle and Feeding, the drawers with boards,
    // stand last. A new drawer without a board belongs before Math.
    if (mDrawer >= Drawer::Math && !layout.board)
        return "Click a board to lay it on the table";
    return layout.cards.empty() ? "Drag cards onto the table" : "Drag a card off the table to put it away";
}

PagePtr TableTray::WantedPage() const
{
    using enum Wanted::Kit;
    // `mLastNamed` stays when the wish changes its kit but not its page, so the kit decides here
    // whether that page still counts.
    return mWanted.kit == Pointing || mWanted.kit == Drawing || mWanted.kit == Colouring ? mLastNamed : nullptr;
}

void TableTray::FollowGame()
{
    // With no book offered yet, a step of 0 makes `Browse` start at the first pack on the shelf
    // and stop at the first printed one.
    if (!std::exchange(mHasLookedAtShelf, true))
        Browse(0, 0);
    using enum Wanted::Kit;
    Wanted wanted = mTable.WhatIsWanted();
    // `mTold` keeps the library's wish as it came, and `mWanted` the one with the app's page put
    // in. If they were one, an asked page would make the wish look new at each call and be dropped
    // again.
    if (std::exchange(mTold, wanted) != wanted)
        askedPage = {};
    if (!askedPage.first.empty())
        std::tie(wanted.bookId, wanted.pageId) = askedPage;
    const Wanted before = std::exchange(mWanted, wanted);
    // On a blank page the bucket would flood everything at the first touch.
    if (const PagePtr open = mTable.Look().page;
        std::exchange(mLastOpen, open) != open && tool == Tool::Fill && wanted.kit != Colouring)
        tool = Tool::Crayon;
    // This acts on a change of name, not at each call; otherwise it would undo any leafing or
    // opening of drawers that was done by hand in the meantime.
    if (wanted.bookId != before.bookId || wanted.pageId != before.pageId) {
        // A map names pages too, only to read its own pictures from them. Nothing is printed on those.
        const PagePtr page = PageOf(wanted.bookId, wanted.pageId);
        mLastNamed = page && !page->print.empty() ? page : nullptr;
        if (mLastNamed) {
            mOffered = mLastNamed;
            mDrawer = Drawer::Books;
        }
    }
    if (wanted == before)
        return;

    // A kit with a drawer of its own overrides the Books drawer set above: a wish for letter cards
    // that also names a page still opens Letters. A kit without one leaves the drawer alone.
    mDrawer = WantedDrawer().value_or(mDrawer);
    // A new page within the same kind of game keeps the tool that was picked by hand.
    if (wanted.kit != before.kit)
        tool = wanted.kit == Drawing ? Tool::Crayon : wanted.kit == Colouring ? Tool::Fill : Tool::Finger;
}

std::optional<TableTray::Drawer> TableTray::WantedDrawer() const
{
    using enum Wanted::Kit;
    if (mWanted.kit == Pointing || mWanted.kit == Drawing || mWanted.kit == Colouring)
        return Drawer::Books;
    // The deck's number is the index, so this order must follow that of `Deck`. A deck beyond the
    // three makes `at` throw.
    if (mWanted.kit == Cards)
        return std::array{Drawer::Letters, Drawer::Pinyin, Drawer::Numbers}.at(size_t(mWanted.deck));
    // `Board` here is the kit, which `using enum` brings in, not the type of the same name. The
    // array goes by the board's number: the first two share the Math drawer.
    if (mWanted.kit == Board)
        return std::array{Drawer::Math, Drawer::Math, Drawer::Puzzle, Drawer::Feeding}.at(size_t(mWanted.board));
    return {};
}

/// An unknown page gives the book's first, an unknown book none.
PagePtr TableTray::PageOf(const std::string& bookId, const std::string& pageId) const
{
    if (std::ranges::count(mTable.shelf.Books(), bookId) == 0)
        return nullptr;
    const std::vector<std::string> pages = mTable.shelf.Pages(bookId);
    // `Browse` relies on the fallback when it asks for the empty page name to get a book's first
    // page.
    return pages.empty() ? nullptr
                         : mTable.shelf.Find(bookId, std::ranges::count(pages, pageId) ? pageId : pages.front());
}

void TableTray::Browse(int books, int pages)
{
    const auto stepped = [](const std::vector<std::string>& ids, const std::string& id, int by) {
        // Steps wrap round at both ends: of 5 ids, one back from the first is (0 + 5 - 1) % 5 = 4.
        // An id that is not found counts as index 5, which a step of 0 turns into the first. The
        // list must not be empty.
        return ids[(std::ranges::find(ids, id) - ids.begin() + std::ssize(ids) + by) % std::ssize(ids)];
    };
    // A step in pages counts only when a book is offered; otherwise the step in books is taken.
    if (!mOffered || pages == 0) {
        // The packs of the card games, and those that only hold a map's pictures, have no printed book. They are passed
        // one by one, since looking into a book keeps its pages in memory.
        const std::vector<std::string> packs = mTable.shelf.Books();
        std::string book = mOffered ? mOffered->bookId : "";
        for (size_t tries = 0; tries < packs.size(); ++tries) {
            // The first try takes the step asked for, later ones go on in the same direction, with
            // 0 counting as forwards. After as many tries as there are packs all have been seen,
            // and if none is printed the offer stays as it was.
            book = stepped(packs, book, tries == 0 ? books : books < 0 ? -1 : 1);
            const bool isPrinted = std::ranges::any_of(mTable.shelf.Pages(book), [&](const std::string& page) {
                return !mTable.shelf.Find(book, page)->print.empty();
            });
            if (isPrinted) {
                mOffered = PageOf(book, "");
                return;
            }
        }
        return;
    }
    // Asked for the next page, one turns the book that lies open, although the tray shows that page already.
    const PagePtr open = mTable.Look().page;
    const PagePtr from = open && open->bookId == mOffered->bookId ? open : mOffered;
    mOffered = PageOf(from->bookId, stepped(mTable.shelf.Pages(from->bookId), from->pageId, pages));
    // The offered page replaces whatever lies open, even a page of another book. With no book
    // open, only the tray's page changes.
    if (open && mOffered)
        mTable.Open(mOffered);
}

void TableTray::AddHandles(std::vector<TrayItem>& items)
{
    // The index becomes the `Drawer`, so this order must be that of the enum. Seven handles and
    // the broom fill two rows of four, from 40 to 212, just above the drawers at 232.
    const std::pair<PicturePtr, const char*> handles[] = {
        {ArtOf("icon-book"), "Books and crayons"},
        {LetteringOf("Aa", kCream), "Letter cards"},
        {LetteringOf("zh", kCream), "Pinyin cards"},
        {LetteringOf("12", kCream), "Number cards"},
        {ArtOf("food-carrot"), "The number board and the plus board"},
        {ArtOf("icon-puzzle"), "The puzzle"},
        {ArtOf("food-honey"), "The feeding board"},
    };
    const auto place = [](int index) { return Cell(index, 4, 40, 86, 12); };
    for (int i = 0; i < std::ssize(handles); ++i) {
        items.push_back(TrayButton(
            place(i), handles[i].first, handles[i].second, [=, this] { mDrawer = Drawer(i); }, mDrawer == Drawer(i)));
        items.back().calls = mDrawer != Drawer(i) && WantedDrawer() == Drawer(i);
    }
    // A board stays for the next cards.
    const bool keepsBoard = mTable.Look().board && !mTable.Look().cards.empty();
    // The closure keeps `keepsBoard` as it was when the list was made, so a press does what its
    // hint says. With a board and cards on the table, the first press takes the cards and the next
    // one clears the rest.
    items.push_back(TrayButton(place(int(std::size(handles))), ArtOf("icon-sweep"),
                               keepsBoard ? "The broom takes all cards off" : "The broom clears the table",
                               [=, this] { keepsBoard ? mTable.TakeAllCards() : mTable.Clear(); }));
}

void TableTray::AddBook(std::vector<TrayItem>& items)
{
    if (!mOffered)
        return;
    // Who has leafed away from the wanted page is led back to it.
    const PagePtr open = mTable.Look().page, wanted = WantedPage();
    const bool isAway = wanted && wanted != open && wanted != mOffered;
    const bool isOtherBook = isAway && wanted->bookId != mOffered->bookId;
    const auto wayTo = [](const std::vector<std::string>& ids, const std::string& from, const std::string& to) {
        // The shelf's order decides, not the shortest way round: from page 2 of 9 to page 8 it
        // leads forwards in six steps, though three back would also arrive.
        return std::ranges::find(ids, to) < std::ranges::find(ids, from) ? -1 : 1;
    };
    // 0 matches neither arrow, so none calls. In another book the arrows between books call first,
    // and those between pages take over once the right book is offered.
    const int way = !isAway       ? 0
                    : isOtherBook ? wayTo(mTable.shelf.Books(), mOffered->bookId, wanted->bookId)
                                  : wayTo(mTable.shelf.Pages(wanted->bookId), mOffered->pageId, wanted->pageId);
    for (const int by : {-1, 1}) {
        const PicturePtr arrow = ArtOf(by < 0 ? "icon-previous" : "icon-next");
        const float x = kTrayMiddle + 136 * float(by);
        items.push_back({Around({x, 420}, {52, 76}), arrow, "This arrow turns the page", [=, this] { Browse(0, by); },
                         kTurnButton, 0.9f});
        items.back().calls = by == way && !isOtherBook;
        items.push_back(TrayButton(Around({x, 262}, {44, 44}), arrow, "This arrow leads to another book",
                                   [=, this] { Browse(by, 0); }));
        items.back().calls = by == way && isOtherBook;
    }
    const bool isOpen = open == mOffered;
    items.push_back({Around({kTrayMiddle, 262}, {210, 52}), LetteringOf(TitleOf(mOffered->bookId), 0xD9D2F7)});
    // The press reads `mOffered` when it happens, not when the list was made.
    items.push_back({.place = Around({kTrayMiddle, 424}, kPageSize * 0.31f),
                     .picture = ArtOf(mOffered, 2),
                     .hint = isOpen ? "" : "A click opens the book at this page",
                     .press = [this] { mTable.Open(mOffered); },
                     .colour = kCream,
                     .pictureShare = 0.88f,
                     .calls = mOffered == WantedPage() && !isOpen});
    const std::string pageName = mOffered->IsCover() ? "cover" : mOffered->pageId;
    items.push_back({Around({kTrayMiddle, 588}, {160, 64}), LetteringOf(pageName, kCream)});
}

void TableTray::AddTools(std::vector<TrayItem>& items)
{
    // Taking the crayon or the bucket also resets what the table was told of pointing; taking the
    // finger leaves that alone.
    const auto take = [this](Tool taken) {
        tool = taken;
        if (taken != Tool::Finger)
            mTable.Point({});
    };
    const std::pair<const char*, const char*> tools[] = {
        {"hand", "The finger points"}, {"icon-crayon", "The crayon draws"}, {"icon-fill", "The bucket colours in"}};
    for (int i = 0; i < std::ssize(tools); ++i)
        items.push_back(TrayButton(
            Cell(i, 3, 640, 108, 14), ArtOf(tools[i].first), tools[i].second, [=] { take(Tool(i)); }, tool == Tool(i)));

    const auto takeCrayon = [=, this](Crayon taken) {
        crayon = taken;
        // A new colour or width keeps the bucket in hand, while the finger gives way to the
        // crayon.
        take(tool == Tool::Fill ? Tool::Fill : Tool::Crayon);
    };
    // Rows of 110 from 764 leave room for two, that is ten crayons, before the last row at 996. No
    // crayon is marked as chosen while the finger is in use.
    for (int i = 0; i < std::ssize(kCrayonBox); ++i) {
        const auto [name, colour] = kCrayonBox[i];
        items.push_back({.place = Cell(i, 5, 764, 110, 10),
                         .picture = CrayonOf(colour),
                         .hint = "The " + std::string(name) + " crayon",
                         .press =
                             [=, this] {
                                 takeCrayon({colour, crayon.width});
                             },
                         .colour = kPlainButton,
                         .pictureShare = 0.86f,
                         .chosen = crayon.colour == colour && tool != Tool::Finger});
    }

    const auto lastRow = [](int index) { return Cell(index, 5, 996, 68, 10); };
    for (int i = 0; i < std::ssize(kCrayonWidths); ++i) {
        items.push_back(TrayButton(
            lastRow(i), ArtOf("icon-dot"), "How thick the crayon is",
            [=, this] {
                takeCrayon({crayon.colour, kCrayonWidths[i]});
            },
            crayon.width == kCrayonWidths[i]));
        items.back().pictureShare = 0.2f + 0.2f * float(i);
    }
    items.push_back(
        TrayButton(lastRow(3), ArtOf("icon-undo"), "This takes the last mark back", [this] { mTable.Undo(); }));
    items.push_back(
        TrayButton(lastRow(4), ArtOf("icon-eraser"), "The eraser rubs everything out", [this] { mTable.Erase(); }));
}

void TableTray::AddBoards(std::vector<TrayItem>& items, const std::vector<Board>& boards)
{
    // The boards stand 164 apart about the middle: two at 874 and 1038, a single one at 956. The
    // list must not be empty, as `size() - 1` is unsigned.
    float x = kTrayMiddle - 82 * float(boards.size() - 1);
    for (const Board board : boards) {
        items.push_back(
            {.place = Around({x, 344}, kViewSize * 0.215f),
             .picture = ArtOf(board),
             .hint = mTable.Look().board == board ? "" : "A click lays this board on the table",
             .press = [=, this] { mTable.LayBoard(board); },
             .calls = mWanted.kit == Wanted::Kit::Board && mWanted.board == board && mTable.Look().board != board});
        x += 164;
    }
}

} // namespace desk
