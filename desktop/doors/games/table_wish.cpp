/*
 * Compares what lies on the table with what a game needs, and puts the difference into words. A
 * missing page or board becomes a chore, which carries the command that fulfils it, while nothing
 * is returned once it lies right. The other functions fit a sentence to the ink on the page or to
 * surplus cards. Each call looks at the table afresh, and nothing is kept between calls.
 */
#include "desktop/doors/games/table_wish.h"

#include "desktop/doors/eyes/eyes_door.h"
#include "games/frame/packs/book_data_manager.h"

namespace desk {

std::optional<Wish> WishForPage(const std::string& book, const std::string& page)
{
    const Layout table = TheTable().Look();
    // Book and page must both agree: another page of the right book still gives the chore.
    if (table.page && table.page->bookId == book && table.page->pageId == page)
        return {};
    Wish wish = Wish::Chore(Zelto::BookDataManager::IsBookCover(page)
                                ? "Lay the shut book on the table: click what glows on the right"
                                : fmt::format("Open the book at page {}: click what glows on the right", page),
                            {fmt::format("book open {} {}", book, page)});
    wish.page = {book, page};
    return wish;
}

std::string WhileBlank(std::string sentence, std::string otherwise)
{
    const PicturePtr ink = TheTable().Look().ink;
    return ink && std::ranges::any_of(ink->pixels, IsInked) ? otherwise : sentence;
}

bool LieOthersThan(std::map<std::string, int> faces)
{
    // The map is a copy and is used up while counting. With one "a" wanted, the first "a" brings
    // its count to 0 and a second to -1, which is one too many. A face that is not in the map
    // starts at 0, so its first card already counts as surplus. Cards that are missing go
    // unnoticed here.
    return std::ranges::any_of(TheTable().Look().cards, [&](const Card& card) { return --faces[card.face] < 0; });
}

std::string OnlyTheseCards(std::string sentence, const std::map<std::string, int>& faces)
{
    return LieOthersThan(faces) ? sentence + ". The broom clears the table" : sentence;
}

std::optional<Wish> WishForBoard(Board board)
{
    const Layout table = TheTable().Look();
    if (table.board == board && table.boardSeat == Seat::Right)
        return {};
    // A board on the wrong seat gets another sentence but the same command. The names are picked
    // by the enum's value, so their order must follow that of Board.
    return Wish::Chore(table.board == board ? "Click the board: it belongs in the middle of the table"
                                            : "Lay the board on the table: click what glows on the right",
                       {fmt::format("board {}", std::array{"number", "plus", "puzzle", "feeding"}[size_t(board)])});
}

} // namespace desk
