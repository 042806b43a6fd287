#pragma once

#include "desktop/play/words.h"
#include "games/frame/packs/book_data_manager.h"

namespace desk {

/// Plays on until the book is installed, with a series' download page: the template of a PackDownloadPage.
void InstallBook(Zelto::BookDataManager& books, std::string_view downloadPage, const std::string& book);

/// Deletes the files or, if the words go on with `TEXT` or `from FILE`, replaces them by that.
void SpoilFiles(const std::vector<std::string>& files, Words& words);
/// The same for the file of an installed book that the next word names.
void SpoilPackFile(const Zelto::BookDataManager& books, const std::string& book, Words& words);

} // namespace desk
