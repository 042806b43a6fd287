#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/content/frame/lines.h"
#include "tools/content/speech/sentence.h"

namespace content {

/// Decides how written sentences are spoken. What the table of readings says holds over the dictionary.
class Reader
{
public:
    explicit Reader(Job& job);

    /// The rest of the line: Chinese with English {in braces}, or English if it has letters and no Chinese character.
    Sentence Read(const Line& line) const;

private:
    std::vector<Syllable> ReadClause(const Line& line, std::string_view characters) const;

    std::map<std::string, std::vector<Syllable>, std::less<>> mReadings;
    size_t mLongestWord = 0; ///< In bytes.
};

/// "ni2 hao3, {apple}". It holds all that the sound of the sentence depends on.
std::string TranscriptOf(const Sentence& sentence);

} // namespace content
