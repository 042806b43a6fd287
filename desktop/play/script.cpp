/*
 * Turns the text of a playthrough into a flat list of steps, none of which is run while reading. A
 * Reading goes through the lines of one file, replaces variables, and reads included files and the
 * rounds of loops through further Readings that append to the same list. Each other line is
 * matched to a verb by TakeVerb, as is the single line of ReadStep. RunVerb later runs a verb with
 * the words that followed its name.
 */
#include "desktop/play/script.h"

#include <algorithm>
#include <map>
#include <span>
#include <sstream>

#include <fmt/format.h>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace desk {
namespace {

using engine::Fail;

constexpr int kDeepestInclude = 16;

/// What is left of the words after the name; none when they don't begin with it.
std::optional<Words> WordsAfter(std::string_view name, Words words)
{
    // Takes from a copy, so a name that fits only in part uses up none of the caller's words.
    for (Words parts(name); !parts.Done();)
        if (!words.Take(parts.Text()))
            return std::nullopt;
    return words;
}

struct ScriptLine
{
    std::string text;
    int number;
};

/// What $NAME stands for.
using Variables = std::map<std::string, std::string>;

/// What no variable is called stays as it is.
std::string WithValues(std::string text, const Variables& variables)
{
    // A name is the longest run of letters and digits: $10 is the variable 10, never $1 and a 0.
    for (size_t at = 0; (at = text.find('$', at)) != text.npos;) {
        const auto start = text.begin() + long(at) + 1;
        const std::string name(start,
                               std::find_if_not(start, text.end(), [](unsigned char c) { return std::isalnum(c); }));
        const std::string value = variables.contains(name) ? variables.at(name) : "$" + name;
        text.replace(at, name.size() + 1, value);
        // Going on behind the value leaves a $ within it alone, and keeps an unknown name from
        // being found again forever.
        at += value.size();
    }
    return text;
}

/// The words that are left, with 1..3 written out.
std::vector<std::string> TakeValues(Words& words)
{
    std::vector<std::string> values;
    do {
        const std::string word = words.Text();
        // 1..3 becomes 1, 2, 3, whereas a word such as a..c stays whole, since a range has to
        // begin with a digit.
        if (const size_t dots = word.find(".."); dots == word.npos || !std::isdigit((unsigned char)word[0]))
            values.push_back(word);
        else
            for (int n = Words(word.substr(0, dots)).Integer(); n <= Words(word.substr(dots + 2)).Integer(); ++n)
                values.push_back(std::to_string(n));
    } while (!words.Done());
    // Happens when there are only ranges that run backwards, such as 3..1.
    if (values.empty())
        Fail("The loop has nothing to go through");
    return values;
}

/// Of the lines after a "for", those up to its "end".
std::span<const ScriptLine> BodyOfLoop(std::span<const ScriptLine> lines)
{
    int depth = 1;
    // Inner loops raise the depth, so that their "end" doesn't close this one: for, tap, end, end
    // gives 2, 2, 1, 0, and the first three lines are the body.
    for (size_t place = 0; place < lines.size(); ++place)
        if ((depth += Words(lines[place].text).Take("for") - (lines[place].text == "end")) == 0)
            return lines.first(place);
    Fail("This loop has no \"end\"");
}

/// Where in a playthrough lines are being read.
struct Reading
{
    std::filesystem::path file;
    std::string includedAt;
    int depth = 0;
    Variables variables;

    void ReadFile(std::vector<Step>& steps) const
    {
        std::istringstream stream(engine::ReadFile(file));
        std::vector<ScriptLine> lines;
        std::string line;
        // Blank lines and comments are dropped but counted, so that messages give the line as it
        // is in the file.
        for (int number = 1; std::getline(stream, line); ++number)
            if (const std::string text = Words(line).Rest(); !text.empty() && !text.starts_with('#'))
                lines.push_back({text, number});
        ReadLines(lines, steps);
    }

    void ReadLines(std::span<const ScriptLine> lines, std::vector<Step>& steps) const
    {
        for (size_t next = 0; next < lines.size();) {
            const ScriptLine& line = lines[next++];
            const std::string text = WithValues(line.text, variables);
            const std::string here = fmt::format("{}:{}", file.string(), line.number);
            Words words(text, file.parent_path());
            std::optional<Reading> piece;
            std::vector<Reading> rounds;
            std::span<const ScriptLine> body;
            try {
                if (words.Take("include")) {
                    // The piece starts with fresh variables: it sees its own arguments as $1, $2
                    // and so on, but none of the names set around the include.
                    piece = {words.File(), fmt::format(" (from {})", here), depth + 1};
                    for (int place = 1; !words.Done(); ++place)
                        piece->variables[std::to_string(place)] = words.Text();
                    if (depth == kDeepestInclude)
                        Fail("The pieces include each other in a ring");
                } else if (words.Take("for")) {
                    const std::string name = words.Text();
                    words.OneOf({"in"});
                    for (const std::string& value : TakeValues(words)) {
                        // A round copies this Reading, so outer variables remain visible in the
                        // body, and an inner loop may reuse a name without changing it outside.
                        rounds.emplace_back(*this).variables[name] = value;
                        rounds.back().includedAt += fmt::format(" ({} is {})", name, value);
                    }
                    // The body is still unreplaced text, which each round fills with its own
                    // value. The line after it is the "end", skipped by the + 1.
                    body = BodyOfLoop(lines.subspan(next));
                    next += body.size() + 1;
                } else {
                    const Verb& verb = TakeVerb(words);
                    steps.push_back({&verb, words, text, here + includedAt});
                }
            } catch (const engine::Failure& failure) {
                Fail("{}{}: {}", here, includedAt, failure.what());
            }
            // Read outside the try: a failure in there already names its place, and the catch
            // would put this line in front of it as well.
            if (piece)
                piece->ReadFile(steps);
            for (const Reading& round : rounds)
                round.ReadLines(body, steps);
        }
    }
};

} // namespace

std::vector<Step> ReadScript(const std::filesystem::path& file)
{
    std::vector<Step> steps;
    Reading{file}.ReadFile(steps);
    if (steps.empty())
        Fail("{}: The playthrough is empty", file.string());
    return steps;
}

Step ReadStep(const std::string& text, const std::string& place)
{
    Words words(text);
    const Verb& verb = TakeVerb(words);
    return {&verb, words, text, place};
}

// The words must no longer contain the prefix: with "check " as prefix, "reached" finds "check
// reached". On success they are left at the verb's arguments.
const Verb& TakeVerb(Words& words, std::string_view prefix)
{
    // Of two names that fit, the longer sorts later.
    for (auto verb = Verb::All().rbegin(); verb != Verb::All().rend(); ++verb) {
        if (!(*verb)->name.starts_with(prefix))
            continue;
        if (const auto rest = WordsAfter((*verb)->name.substr(prefix.size()), words)) {
            words = *rest;
            return **verb;
        }
    }
    const std::string first = words.Text();
    std::vector<std::string_view> alike;
    // The space makes only whole first words count: "random" brings up "random play", "rand"
    // nothing.
    for (const Verb* verb : Verb::All())
        if (verb->name.starts_with(prefix.empty() ? first + " " : prefix))
            alike.push_back(verb->name);
    if (alike.empty())
        Fail("\"{}\" is no verb; --verbs lists them", first);
    Fail("No verb fits; there are: {}", fmt::join(alike, ", "));
}

void RunVerb(const Verb& verb, Words words)
{
    // Only the verb knows how many words it takes, so what is too much shows after it has run.
    verb.run(words);
    if (!words.Done())
        Fail("\"{}\" is too much; the form is: {} {}", words.Rest(), verb.name, verb.usage);
}

} // namespace desk
