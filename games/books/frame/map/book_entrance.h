#pragma once

#include "games/books/frame/data/series.h"
#include "games/frame/packs/pack_download_page.h"

namespace Zelto::PictureBook {

/// Downloads the book unless it is installed, makes it current, and goes on; or says that it cannot be played.
/// `onGivenUp` follows a download that was left.
void EnterBook(Series& books, PackDownloadPage& download, const std::string& bookId, Action then,
               Action onGivenUp = {});

} // namespace Zelto::PictureBook
