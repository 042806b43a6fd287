#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "desktop/play/verb.h"

namespace desk {

/// One line of a playthrough that does something.
struct Step
{
    const Verb* verb;
    Words words;
    std::string text;  ///< The whole line.
    std::string place; ///< "FILE:LINE", and for an included piece where it was included.
};

/// Reads a playthrough with the pieces it includes and its loops written out. An unknown verb fails here, before
/// anything is played.
std::vector<Step> ReadScript(const std::filesystem::path& file);

/// One line that stands in no file.
Step ReadStep(const std::string& text, const std::string& place);

/// Takes the longest verb off the words, as if the prefix stood before them. Fails when there is none.
const Verb& TakeVerb(Words& words, std::string_view prefix = {});

/// Runs the verb, and fails if it leaves words unread.
void RunVerb(const Verb& verb, Words words);

} // namespace desk
