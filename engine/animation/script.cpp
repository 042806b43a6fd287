// From text to settings and definitions. What the steps of a definition mean is in script_steps.cpp.

#include "engine/animation/script.h"

#include <algorithm>

#include <fnmatch.h>

#include "engine/base/failure.h"
#include "engine/base/parse_number.h"

namespace engine {
namespace {

// The carriage return is among them, so lines that end in \r\n read the same.
constexpr std::string_view kScriptBlanks = " \t\r";
constexpr float kShortestScriptLength = 0.001f;

// Scripts also come in downloaded bundles. A list of parts is one word, and each heading gets a copy of its steps.
constexpr std::size_t kLongestScriptWord = 2000;
constexpr std::size_t kMostDefinitions = 4000;
constexpr std::size_t kMostBytesOfSteps = 32 << 20;

/// A comma or colon at the end of a word becomes a word of its own; inside one ("1,2") it stays.
void SplitScriptLine(std::string_view line, Phrase& phrase)
{
    // A # starts a remark only where a word could begin, so "a#b" stays one word.
    for (std::size_t start; (start = line.find_first_not_of(kScriptBlanks)) != line.npos && line[start] != '#';) {
        line.remove_prefix(start);
        if (line[0] == '"') {
            const std::size_t close = line.find('"', 1);
            if (close == line.npos)
                phrase.Reject("a quotation mark is not closed");
            phrase.words.emplace_back(line.substr(1, close - 1));
            line.remove_prefix(close + 1);
            continue;
        }
        std::string_view word = line.substr(0, line.find_first_of(kScriptBlanks));
        // The mark is cut off here and met again in the next pass as a word of one letter, which
        // stays whole: "1.2:" gives "1.2" and then ":".
        if (word.size() > 1 && (word.ends_with(',') || word.ends_with(':')))
            word.remove_suffix(1);
        phrase.words.emplace_back(word);
        line.remove_prefix(word.size());
    }
}

std::size_t BytesOfPhrase(const Phrase& phrase)
{
    std::size_t bytes = sizeof phrase + phrase.where.size();
    for (const std::string& word : phrase.words)
        bytes += sizeof word + word.size();
    return bytes;
}

// A phrase is opened by its first word and not by a comma, so commas in a row or at the end make
// no empty phrase. Phrase::Word, which quotes the last word in its complaint, counts on that.
std::vector<Phrase> SplitAtCommas(const std::string& where, std::span<const std::string> words)
{
    std::vector<Phrase> phrases;
    bool open = false;
    for (const std::string& word : words) {
        if (word != "," && !open)
            phrases.push_back({where});
        if ((open = word != ","))
            phrases.back().words.push_back(word);
    }
    return phrases;
}

Script::Definition ReadHeading(const Phrase& heading)
{
    using Kind = Script::Definition::Kind;
    // Also serves as 0 or 1 below, to skip the leading word: "idle 2.4" has its length in word 1,
    // "once blink 0.2" in word 2.
    const bool motion = heading.words.size() == 3 && (heading.words[0] == "once" || heading.words[0] == "loop");
    if (heading.words.size() != 2 && !motion)
        heading.Reject("before the colon write NAME SECONDS, or once NAME SECONDS, or loop NAME SECONDS");
    const float length = heading.Number(1 + motion);
    // Times in the steps are later divided by this length, so it must not come near 0.
    if (length < kShortestScriptLength)
        heading.Reject("the length must be above 0");
    return {!motion                      ? Kind::Animation
            : heading.words[0] == "once" ? Kind::Once
                                         : Kind::Loop,
            heading.words[motion], length, heading.where};
}

// Climbs from parent to parent. Since parents come first, the numbers fall on the way, and once
// `part` is no greater than `scope` the answer is settled. A part lies inside itself.
bool LiesInside(std::span<const ScriptPart> parts, int part, int scope)
{
    while (part > scope)
        part = parts[part].parent;
    return part == scope;
}

} // namespace

void Phrase::Reject(std::string_view why) const
{
    Fail("{}: {}", where, why);
}

const std::string& Phrase::Word(std::size_t place) const
{
    if (place >= words.size())
        Reject(fmt::format("something is missing after \"{}\"", words.back()));
    return words[place];
}

float Phrase::ToNumber(std::string_view text) const
{
    const auto number = ParseNumber<float>(text);
    if (!number)
        Reject(fmt::format("\"{}\" is not a number", text));
    return *number;
}

// Cuts at the first | before it looks for a +, so "a+b|c" means both a and b, or else c. Each half
// goes through this function again with the same scope. A part named on both sides of a + is found
// twice.
std::vector<int> FindParts(std::span<const ScriptPart> parts, std::string_view pattern, int scope)
{
    std::vector<int> found;
    for (const char separator : {'|', '+'}) {
        const std::size_t cut = pattern.find(separator);
        if (cut == pattern.npos)
            continue;
        found = FindParts(parts, pattern.substr(0, cut), scope);
        if (found.empty() || separator == '+')
            for (const int part : FindParts(parts, pattern.substr(cut + 1), scope))
                found.push_back(part);
        return found;
    }
    if (pattern == "it")
        return {scope};

    // Names are unique in a drawing, so the eyes of one figure among several are called "cat-eyes".
    const std::string plain(pattern), prefixed = parts[scope].name + "-" + plain;
    for (int part = 1; part < std::ssize(parts); ++part) {
        const char* name = parts[part].name.c_str();
        // A plain name must lie inside the scope, but one with the figure's name before it counts
        // wherever it hangs: in the scope "cat", "eyes" also finds a "cat-eyes" outside it.
        if ((fnmatch(plain.c_str(), name, FNM_PATHNAME) == 0 && LiesInside(parts, part, scope)) ||
            (scope != 0 && fnmatch(prefixed.c_str(), name, FNM_PATHNAME) == 0))
            found.push_back(part);
    }
    return found;
}

// An unindented line with a colon opens headings and one without is a setting; an indented line
// gives its steps to all the headings opened last.
void Script::Read(std::string_view file, std::string_view text)
{
    std::size_t firstOpen = definitions.size(); // the definitions from here on take the indented lines that follow
    std::size_t bytesOfSteps = 0;
    for (int number = 1; !text.empty(); ++number) {
        const std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        Phrase phrase{fmt::format("{}:{}", file, number)};
        SplitScriptLine(line, phrase);
        // This comes before the look at the first letter, so an empty line or a remark at the left
        // edge does not close the headings above it.
        if (phrase.words.empty())
            continue;
        if (std::ranges::any_of(phrase.words, [](const std::string& word) { return word.size() > kLongestScriptWord; }))
            phrase.Reject(fmt::format("a name or a list of parts is longer than {} letters", kLongestScriptWord));

        auto steps = phrase.words.begin();
        if (kScriptBlanks.find(line[0]) == line.npos) {
            // A setting closes the open headings too, so an indented line right after it is
            // rejected below.
            firstOpen = definitions.size();
            const auto colon = std::ranges::find(phrase.words, ":");
            if (colon == phrase.words.end()) {
                settings.push_back(std::move(phrase));
                continue;
            }
            for (const Phrase& heading : SplitAtCommas(phrase.where, {steps, colon}))
                definitions.push_back(ReadHeading(heading));
            if (definitions.size() > kMostDefinitions)
                phrase.Reject(fmt::format("there are more than {} headings", kMostDefinitions));
            steps = colon + 1;
        }
        if (firstOpen == definitions.size())
            phrase.Reject("steps need a heading such as \"idle 2.4:\" before them");
        for (const Phrase& step : SplitAtCommas(phrase.where, {steps, phrase.words.end()})) {
            // Each open heading gets its own copy, so the size is multiplied, and checked before
            // anything is copied: a step of 200 bytes under 3 headings counts as 600.
            if ((bytesOfSteps += (definitions.size() - firstOpen) * BytesOfPhrase(step)) > kMostBytesOfSteps)
                phrase.Reject("too many headings share too many steps");
            for (Definition& definition : std::span(definitions).subspan(firstOpen))
                definition.steps.push_back(step);
        }
    }
}

} // namespace engine
