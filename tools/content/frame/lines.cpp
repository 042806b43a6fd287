/*
 * Takes sources apart line by line and word by word. ReadLines reads through the job, so the file
 * becomes one of its inputs. Each Line keeps in mRest what has not been taken yet, trimmed at both
 * ends, so an empty mRest means the end. Word takes from the front and the other readers build on
 * it.
 */
#include "tools/content/frame/lines.h"

#include <algorithm>
#include <sstream>

#include "engine/base/parse_number.h"

namespace content {

namespace {

constexpr const char* kBlanks = " \t\r";

std::string Trimmed(std::string text)
{
    text.erase(0, text.find_first_not_of(kBlanks));
    // In a text of blanks only, the first erase empties it. Then nothing is found, and npos + 1
    // wraps around to 0, which is a valid place to erase from.
    text.erase(text.find_last_not_of(kBlanks) + 1);
    return text;
}

} // namespace

Line::Line(std::string file, int number, std::string text)
    : mFile(std::move(file)), mNumber(number), mRest(Trimmed(std::move(text)))
{
}

std::string Line::Word(std::string_view what)
{
    if (AtEnd())
        Fail("{} is missing. Add it at the end of the line.", what);
    const bool quoted = mRest.starts_with('"');
    const size_t end = quoted ? mRest.find('"', 1) : mRest.find_first_of(kBlanks);
    if (quoted && end == mRest.npos)
        Fail("a quotation mark is never closed. Add the second one.");
    // `quoted` counts as 1 and so skips the opening mark: in "red fox" 3 the closing mark is at 8,
    // the word is the 7 characters from 1, and "3" remains.
    std::string word = mRest.substr(quoted, end - quoted);
    mRest = end == mRest.npos ? "" : Trimmed(mRest.substr(end + 1));
    return word;
}

double Line::Value(std::string_view what, double least, double most)
{
    const std::string word = Word(what);
    const std::optional<double> value = engine::ParseNumber<double>(word);
    // Written as a negation so that a NaN, for which both comparisons are false, is refused as
    // well.
    if (!value || !(*value >= least && *value <= most))
        Fail("\"{}\" stands where {} belongs. Write a number from {} to {}.", word, what, least, most);
    return *value;
}

std::string Line::NewName(const std::vector<std::string>& earlier)
{
    const std::string name = Word("the name");
    if (name.empty() || name.starts_with('/') || name.find("..") != name.npos)
        Fail("\"{}\" is no name below this folder. Move the line to a file further up.", name);
    if (std::ranges::count(earlier, name))
        Fail("\"{}\" stands further up too. Remove or rename one of the two.", name);
    return name;
}

bool Line::Take(std::string_view word)
{
    // Compares the raw text, so a word in quotation marks is not taken here.
    if (mRest.substr(0, mRest.find_first_of(kBlanks)) != word)
        return false;
    Word(word);
    return true;
}

void Line::ExpectEnd() const
{
    if (!AtEnd())
        Fail("\"{}\" is not understood here. See docs/content.md for what this line can hold.", mRest);
}

std::vector<Line> ReadLines(Job& job, const std::string& path)
{
    std::vector<Line> lines;
    std::istringstream stream(job.Read(path));
    int number = 0;
    for (std::string text; std::getline(stream, text);) {
        // Skipped lines are counted too, so that the numbers in messages match the file.
        Line line(path, ++number, text);
        if (!line.AtEnd() && !line.Rest().starts_with('#'))
            lines.push_back(std::move(line));
    }
    return lines;
}

} // namespace content
