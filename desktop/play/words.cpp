/*
 * Cuts one line into words, each read taking its text off the front of mText, so calls must follow
 * the order of the line. Skip keeps blanks off the front, and the constructor off the end, so an
 * empty mText means that nothing is left. The readers of numbers, choices and files go through
 * Text, so they accept quoted words too. Matches stands apart and keeps no state.
 */
#include "desktop/play/words.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/base/failure.h"
#include "engine/base/parse_number.h"

namespace desk {
namespace {

constexpr std::string_view kBlanks = " \t\r";

template <class T>
T NumberIn(const std::string& word, std::string_view what)
{
    const auto value = engine::ParseNumber<T>(word);
    if (!value)
        engine::Fail("\"{}\" is not {}", word, what);
    return *value;
}

} // namespace

Words::Words(std::string_view text, std::filesystem::path folder) : mText(text), mFolder(std::move(folder))
{
    // For a text of blanks alone the search gives npos, and npos + 1 is 0, so everything is
    // erased.
    mText.erase(mText.find_last_not_of(kBlanks) + 1);
    Skip(0);
}

void Words::Skip(size_t count)
{
    mText.erase(0, mText.find_first_not_of(kBlanks, count));
}

bool Words::Take(std::string_view word)
{
    if (std::string_view(mText).substr(0, mText.find_first_of(kBlanks)) != word)
        return false;
    Skip(word.size());
    return true;
}

int Words::OneOf(std::initializer_list<std::string_view> choices)
{
    const std::string word = Text();
    const auto found = std::ranges::find(choices, word);
    if (found == choices.end())
        engine::Fail("\"{}\" is none of: {}", word, fmt::join(choices, ", "));
    return int(found - choices.begin());
}

std::string Words::Text()
{
    if (Done())
        engine::Fail("The line ends too early");
    std::string text;
    if (mText[0] != '"') {
        text = mText.substr(0, mText.find_first_of(kBlanks));
        Skip(text.size());
        return text;
    }
    for (size_t at = 1; at < mText.size(); ++at) {
        if (mText[at] == '"') {
            Skip(at + 1);
            return text;
        }
        // A backslash steps on to the character after it: n becomes a line break, others stand for
        // themselves. So "a\"b" c gives a"b and leaves c.
        const bool escaped = mText[at] == '\\' && ++at < mText.size();
        text += escaped && mText[at] == 'n' ? '\n' : mText[at];
    }
    engine::Fail("The closing quote is missing");
}

double Words::Number()
{
    return NumberIn<double>(Text(), "a number");
}

int Words::Integer()
{
    return NumberIn<int>(Text(), "a whole number");
}

std::filesystem::path Words::File()
{
    // An absolute path replaces the folder, and .. is resolved in the text alone, without
    // following links.
    const std::filesystem::path file = (mFolder / Text()).lexically_normal();
    if (!exists(file))
        engine::Fail("There is no {}", file.string());
    return file;
}

std::string Words::Rest()
{
    return std::exchange(mText, {});
}

bool Matches(std::string_view pattern, std::string_view text)
{
    size_t star = pattern.find('*');
    if (star == pattern.npos)
        return pattern == text;
    if (!text.starts_with(pattern.substr(0, star)))
        return false;
    // Taking the prefix off first keeps both ends from sharing characters: ab*ba does not match
    // aba, as only a is left for ba.
    text.remove_prefix(star);
    pattern.remove_prefix(star + 1);

    // Each piece between two stars takes its first place, which leaves the most room for the rest.
    while ((star = pattern.find('*')) != pattern.npos) {
        const size_t found = text.find(pattern.substr(0, star));
        if (found == text.npos)
            return false;
        text.remove_prefix(found + star);
        pattern.remove_prefix(star + 1);
    }
    return text.ends_with(pattern);
}

} // namespace desk
