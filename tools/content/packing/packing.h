#pragma once

#include <string>
#include <vector>

#include "tools/content/frame/job.h"

namespace content {

/// The folder NAME.bundle becomes the file NAME.bundle: a zip of all that is made from the sources in it.
void MakeBundle(Job& job);

/// The file in a book's folder that stands for the whole book.
constexpr const char* kPackFile = "_book.pack";

/// BOOK/_book.pack becomes BOOK.zip of all that is made from the sources beside it, the cover BOOK.png, and BOOK.json,
/// its entry in the catalogue.
void MakePack(Job& job);

/// The catalogue of the books that have been made into `folder`.
std::string CatalogueOf(const std::vector<std::string>& books, const std::string& folder);

} // namespace content
