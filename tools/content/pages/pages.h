#pragma once

#include <string>

#include "tools/content/frame/job.h"

namespace content {

/// ID.page becomes the folder ID of a picture book's pack: its print, label.json, pictures, voices and videos.
void MakePage(Job& job);

/// For proofreading, as ListingOfVoices.
std::string ListingOfPage(const std::string& source);

/// A PNG of the print, and beside it the page with what the game takes for its answers.
std::string ProofOfPage(const std::string& source);

} // namespace content
