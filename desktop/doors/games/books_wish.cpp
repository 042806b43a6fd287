#include "desktop/doors/games/books_wish.h"

#include "desktop/doors/eyes/eyes_door.h"
#include "games/books/frame/dialogs/result_dialog.h"
#include "games/kit/plots/plot_animations.h"

namespace desk {

std::optional<Wish> WishForPage(const std::string& book, const std::string& page)
{
    const Layout table = TheTable().Look();
    if (table.page && table.page->bookId == book && table.page->pageId == page)
        return {};
    return Wish::Chore(Zelto::BookDataManager::IsBookCover(page)
                           ? "Lay the shut book on the table: click the glowing cover"
                           : fmt::format("Open the book at page {}: click the glowing page", page),
                       {fmt::format("book open {} {}", book, page)});
}

std::optional<Wish> WishOfBookDialogs(const Zelto::BaseGameScene& game)
{
    if (IsShown("UIOpenBook"))
        return WishForPage(game.GetGameBookId(), game.GetGamePageId())
            .value_or(Wish::Nothing("That is the right page. Listen"));
    if (game.object().FindInTree<Zelto::PlotAnimations>() || IsShown("TakePicture"))
        return Wish::Nothing();
    if (CanTap("TaskGuide/Button_1"))
        return Wish::Chore("Go on with the yellow button", {"tap TaskGuide/Button_1"});
    if (const auto result = game.object().FindInTree<Zelto::PictureBook::ResultDialog>()) {
        const std::string button = result->object().name + "/Button_1";
        return CanTap(button) ? Wish::Chore("Go on with the yellow button", {"tap " + button}) : Wish::Nothing();
    }
    return {};
}

} // namespace desk
