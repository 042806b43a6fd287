#pragma once

#include "games/books/frame/data/series.h"
#include "games/frame/packs/pack_download_page.h"

namespace Zelto::PictureBook {

/// Downloads the book unless it is installed, makes it current, and goes on. A pack that is broken counts as a failed
/// download.
void EnterBook(Series& books, PackDownloadPage& download, const std::string& bookId, Action then);

/// Tells the child why a tap has led nowhere.
void ApologiseForBook(Object& owner);

} // namespace Zelto::PictureBook
