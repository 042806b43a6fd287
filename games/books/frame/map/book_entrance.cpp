#include "games/books/frame/map/book_entrance.h"

#include "foundation/download/discard.h"
#include "shell/kit/toast.h"

namespace Zelto::PictureBook {
namespace {

/// As long as the unpacked folder is there, the pack counts as installed.
void OfferToInstallAgain(Series& books, PackDownloadPage& download, const std::string& bookId, Action then)
{
    if (const std::optional<BookPayload> book = books.GetBookPayload(bookId))
        Guarded([&] { Varnoki::Discard(books.GetResourceCacheDir() + "/" + book->md5sum); });
    download.ShowFailure({&download, [&books, &download, bookId, then] { EnterBook(books, download, bookId, then); }},
                         {});
}

} // namespace

void EnterBook(Series& books, PackDownloadPage& download, const std::string& bookId, Action then)
{
    const Action open{&download, [&books, &download, bookId, then] {
                          books.SetGameBook(bookId);
                          if (books.GetGameBookId().empty())
                              OfferToInstallAgain(books, download, bookId, then);
                          else
                              then();
                      }};
    if (books.IsBookResourceDownloaded(bookId))
        open();
    else
        download.Launch(bookId, open);
}

void ApologiseForBook(Object& owner)
{
    Toast::Show(owner, "这里暂时打不开哦");
}

} // namespace Zelto::PictureBook
