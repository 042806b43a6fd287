#pragma once

#include <string>
#include <string_view>

#include "tools/content/frame/job.h"

namespace content {

/// Turns one kind of source into what the app loads. A new kind is a function and a line in makers.cpp.
struct Maker
{
    std::string_view ending;
    void (*make)(Job&);
    const char* unit = ""; ///< The file of that function, without its ending: see frame/versions.h.
};

const Maker& MakerOf(const std::string& source);

/// Whether this folder is one source, and not just a place where sources lie.
bool IsFolderSource(const std::string& folder);

} // namespace content
