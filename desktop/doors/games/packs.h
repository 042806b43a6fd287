#pragma once

#include "desktop/play/words.h"
#include "games/frame/packs/book_data_manager.h"

namespace desk {

/// Plays on until the book is installed, with a series' download page: the template of a PackDownloadPage.
void InstallBook(Zelto::BookDataManager& books, std::string_view downloadPage, const std::string& book);

/// Of an installed book. The words are `FILE [TEXT | from FILE]`: the file is deleted, or replaced.
void SpoilPackFile(const Zelto::BookDataManager& books, const std::string& book, Words& words);

} // namespace desk
