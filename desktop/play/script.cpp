#include "desktop/play/script.h"

#include <algorithm>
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
    for (Words parts(name); !parts.Done();)
        if (!words.Take(parts.Text()))
            return std::nullopt;
    return words;
}

void ReadSteps(const std::filesystem::path& file, const std::string& includedAt, int depth, std::vector<Step>& steps)
{
    std::istringstream lines(engine::ReadFile(file));
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        const std::string text = Words(line).Rest();
        if (text.empty() || text.starts_with('#'))
            continue;
        const std::string place = fmt::format("{}:{}{}", file.string(), number, includedAt);
        Words words(text, file.parent_path());
        std::filesystem::path piece;
        try {
            if (words.Take("include")) {
                piece = words.File();
                if (!words.Done())
                    Fail("include takes one file");
                if (depth == kDeepestInclude)
                    Fail("The pieces include each other in a ring");
            } else {
                const Verb& verb = TakeVerb(words);
                steps.push_back({&verb, words, text, place});
            }
        } catch (const engine::Failure& failure) {
            Fail("{}: {}", place, failure.what());
        }
        if (!piece.empty())
            ReadSteps(piece, fmt::format(" (from {}:{})", file.string(), number), depth + 1, steps);
    }
}

} // namespace

std::vector<Step> ReadScript(const std::filesystem::path& file)
{
    std::vector<Step> steps;
    ReadSteps(file, "", 0, steps);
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
    for (const Verb* verb : Verb::All())
        if (verb->name.starts_with(prefix.empty() ? first + " " : prefix))
            alike.push_back(verb->name);
    if (alike.empty())
        Fail("\"{}\" is no verb; --verbs lists them", first);
    Fail("No verb fits; there are: {}", fmt::join(alike, ", "));
}

void RunVerb(const Verb& verb, Words words)
{
    verb.run(words);
    if (!words.Done())
        Fail("\"{}\" is too much; the form is: {} {}", words.Rest(), verb.name, verb.usage);
}

} // namespace desk
