#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/content/speech/sentence.h"

namespace content {

/// Every syllable that has been recorded: its name in Zhuyin, by its Pinyin.
const std::map<std::string, std::string>& Syllabary();

/// The files in which the syllable is spoken: in its own tone first, then in the others.
std::vector<std::string> RecordingFilesOf(const Syllable& syllable);

/// Whether the voice sounds from the syllable's very start, as in "ma" but not in "sa".
bool StartsVoiced(const Syllable& syllable);
/// Whether the mouth is shut just before it, as in "ba" and "cha".
bool StartsWithBurst(const Syllable& syllable);

} // namespace content
