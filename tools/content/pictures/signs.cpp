/*
 * Draws one map sign for each level of a word game from a single SVG template. WordsOfLevels reads
 * the words from the label file and refuses those that the cards can't spell. MakeSigns then fills
 * each level's words, letter, colours and position into the template, and renders the result to a
 * PNG of its own.
 */
#include "tools/content/pictures/signs.h"

#include <algorithm>

#include <fmt/args.h>
#include <nlohmann/json.hpp>

#include "tools/content/pictures/pictures.h"
#include "tools/content/pictures/svg.h"

namespace content {

namespace {

constexpr const char* kLabel = "packs/varnoki_alphabet_card_v2/1/label.json";
constexpr int kCardsOfALetter = 2; ///< A capital and a small one.
constexpr size_t kMostLetters = 8; ///< There are as many slots for cards.

struct Colours
{
    const char *base, *shade;
};
constexpr Colours kColours[] = {{"#FF7D62", "#DB5547"}, {"#2FB6AC", "#1B8089"}, {"#FFC23D", "#F09A23"},
                                {"#8F82D8", "#6A5BBB"}};

// Where Art/letters.svg has the capitals. Each small letter stands below its capital.
constexpr int kLettersInRow = 13, kFirstX = 90, kFirstY = 160, kColumn = 130, kRow = 380;

} // namespace

std::vector<std::vector<std::string>> WordsOfLevels(Job& job, const std::string& label)
{
    std::vector<std::vector<std::string>> levels;
    const nlohmann::json page = nlohmann::json::parse(job.Read(label));
    for (const nlohmann::json& level : page.at("levels")) {
        std::vector<std::string>& words = levels.emplace_back();
        for (const nlohmann::json& question : level.at("questions")) {
            const std::string& word = words.emplace_back(question.at("word").at("text"));
            if (word.size() > kMostLetters)
                throw Mistake(label, 0, fmt::format("\"{}\" is longer than {} letters.", word, kMostLetters));
            // Counts within one word, and capitals apart from small letters: "papa" passes with
            // two of each, "banana" fails with three a's.
            for (const char letter : word)
                if (std::ranges::count(word, letter) > kCardsOfALetter)
                    throw Mistake(label, 0,
                                  fmt::format("nobody can lay \"{}\": there are only {} cards with {}. Take another word.",
                                              word, kCardsOfALetter, letter));
        }
    }
    return levels;
}

void MakeSigns(Job& job)
{
    const std::string sign = job.Read(job.Source());
    const std::vector<std::vector<std::string>> levels = WordsOfLevels(job, kLabel);
    for (size_t i = 0; i < levels.size(); ++i) {
        // The colours repeat after the last: level 4 looks like level 0 again.
        const auto& [colour, shade] = kColours[i % std::size(kColours)];
        fmt::dynamic_format_arg_store<fmt::format_context> values;
        // The words have no names, so the template takes them by position, in the order of the
        // questions.
        for (const std::string& word : levels[i])
            values.push_back(word);
        values.push_back(fmt::arg("capital", char('A' + i)));
        values.push_back(fmt::arg("small", char('a' + i)));
        // Level 14, the letter o, stands second in the second row: x = 90 + 1 * 130 = 220, y = 160
        // + 1 * 380 = 540.
        values.push_back(fmt::arg("x", kFirstX + i % kLettersInRow * kColumn));
        values.push_back(fmt::arg("y", kFirstY + i / kLettersInRow * kRow));
        values.push_back(fmt::arg("colour", colour));
        values.push_back(fmt::arg("shade", shade));
        // The values go in before parsing, so they may stand anywhere in the file, links included,
        // but a literal brace in the template must be doubled.
        const pugi::xml_document svg = ReadSvg(job, job.Source(), fmt::vformat(sign, values));
        job.Write(fmt::format("{}-{}.png", job.Stem(), char('a' + i)), PngOf(TextOf(svg)));
    }
}

} // namespace content
