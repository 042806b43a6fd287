/*
 * Selects the book once the download page lets it go on, then judges by the series' current id: an
 * empty one brings the apology instead of `then`.
 */
#include "games/books/frame/map/book_entrance.h"

namespace Zelto::PictureBook {

void EnterBook(Series& books, PackDownloadPage& download, const std::string& bookId, Action then,
               Action onGivenUp)
{
    // `books` and `download` are held by reference and must outlive the wait.
    const auto open = [&books, &download, bookId, then] {
        books.SetGameBook(bookId);
        if (books.GetGameBookId().empty())
            ApologiseForBook(download.object());
        else
            then();
    };
    download.Ensure(bookId, {&download, open}, std::move(onGivenUp));
}

} // namespace Zelto::PictureBook
