/*
 * Turns a written line into clauses whose syllables have their spoken tone and weight. Read walks
 * the line sign by sign and gathers characters, with numbers spelled out; a comma, a full stop, a
 * brace or the end of the line closes the clause. ReadClause then tries the readings that the
 * constructor loaded and sends the runs between them to the dictionary. InRunningSpeech gets the
 * clause as a whole, since a tone depends on its neighbours. TranscriptOf writes the finished
 * sentence as text.
 */
#include "tools/content/speech/reader.h"

#include <algorithm>
#include <utility>

#include <glib.h>

#include "tools/content/speech/dictionary.h"
#include "tools/content/speech/numbers.h"
#include "tools/content/speech/running_speech.h"
#include "tools/content/speech/syllabary.h"

namespace content {

namespace {

constexpr const char* kReadingsFile = "assets/_readings.txt";
// Offsets into gathered characters are multiples of this, so a byte offset divided by it is the
// index of a character and of its syllable.
constexpr size_t kBytesACharacter = 3;

// Pauses, in beats.
constexpr double kCommaPause = 0.8, kFullStopPause = 1.3, kLanguagePause = 0.3;
constexpr std::string_view kCommas = "，、：；—～,:;~";
constexpr std::string_view kQuestionMarks = "？?";
constexpr std::string_view kFullStops = "。！？….!?";
constexpr std::string_view kSilentMarks = " 　“”‘’《》「」（）·\"'()";

/// In UTF-8 these bytes begin U+4000 to U+9FFF.
bool BeginsCharacter(unsigned char byte)
{
    return byte >= 0xE4 && byte <= 0xE9;
}

// Digits alone have no letter, so a line such as "123" is read as a Chinese number. A brace sends
// the line through the mixed reading even if it holds nothing but English.
bool IsEnglish(std::string_view text)
{
    return std::ranges::none_of(text, [](char c) { return BeginsCharacter(c) || c == '{'; }) &&
           std::ranges::any_of(text, [](char c) { return g_ascii_isalpha(c); });
}

Clause EnglishClause(const Line& line, std::string_view text)
{
    if (std::ranges::none_of(text, [](char c) { return g_ascii_isalnum(c); }) ||
        !std::ranges::all_of(text, [](char c) { return g_ascii_isprint(c); }))
        line.Fail("\"{}\" is no English. Write it with the letters and marks of ASCII only.", text);
    return {.english = std::string(text)};
}

// Takes the next word of the line, such as "hao3", and splits it into "hao" and 3. The digit is
// the value in Tone, so 3 becomes kLow, and the check for 1 to 5 keeps the cast within the enum.
Syllable ReadPinyin(Line& line)
{
    const std::string word = line.Word("a syllable for each character");
    if (word.empty() || word.back() < '1' || word.back() > '5')
        line.Fail("\"{}\" has no tone. End it in 1 to 4, or in 5 for the light tone.", word);
    const Syllable syllable{word.substr(0, word.size() - 1), Tone(word.back() - '0')};
    // The tone isn't checked here, because RecordingFilesOf offers the other tones' recordings as
    // well.
    if (!Syllabary().contains(syllable.pinyin))
        line.Fail("there is no recording of \"{}\". Correct the Pinyin (\"lv\" for \"lü\"), or take another word.",
                  word);
    return syllable;
}

// Reads a run of characters that the table of readings doesn't list and appends them to the
// clause. They carry no place in a word, so `before` and `after` stay 0.
void AppendLookedUp(const Line& line, const std::string& characters, std::vector<ReadCharacter>& clause)
{
    if (characters.empty())
        return;
    const std::vector<std::optional<Syllable>> syllables = LookUp(characters);
    const auto fail = [&](const std::string& unread) {
        line.Fail("\"{}\" doesn't give one recorded syllable a character. Add its Pinyin to {}, or take another word.",
                  unread, kReadingsFile);
    };
    // Syllables and characters are matched by position. With another count, characters would get
    // their neighbours' syllables.
    if (syllables.size() * kBytesACharacter != characters.size())
        fail(characters);
    for (size_t i = 0; i < syllables.size(); ++i) {
        const std::string character = characters.substr(i * kBytesACharacter, kBytesACharacter);
        if (!syllables[i])
            fail(character);
        clause.push_back({character, *syllables[i]});
    }
}

} // namespace

Reader::Reader(Job& job)
{
    // A line holds a word and one syllable for each of its characters: six bytes of 你好 ask for two
    // syllables. ExpectEnd comes after them, so surplus text is noticed.
    for (Line& line : ReadLines(job, kReadingsFile)) {
        const std::string word = line.Word("the word");
        if (word.empty() || word.size() % kBytesACharacter || !BeginsCharacter(word[0]))
            line.Fail("\"{}\" is no Chinese word. Write the characters, a blank, and their Pinyin.", word);
        std::vector<Syllable> syllables(word.size() / kBytesACharacter);
        std::ranges::generate(syllables, [&] { return ReadPinyin(line); });
        line.ExpectEnd();
        // A word that is listed again replaces its earlier reading.
        mReadings[word] = std::move(syllables);
        mLongestWord = std::max(mLongestWord, word.size());
    }
}

Sentence Reader::Read(const Line& line) const
{
    std::string_view rest = line.Rest();
    // Such a line becomes a single clause with the default ending and no pause. The marks inside
    // it stay part of the English text.
    if (IsEnglish(rest))
        return {EnglishClause(line, rest)};

    Sentence sentence;
    std::string characters;
    std::vector<size_t> silent; // Which of them another clip says.
    bool isSilent = false;
    // Ends the clause gathered so far, if there is one. The bracketed characters are read along
    // with the rest, so that they still act on their neighbours' tones, and are taken out
    // afterwards: with two third tones, 很[好] leaves 很 rising. Erasing from the back keeps the
    // remaining indices valid. Emptying `characters` lets the indices of the next clause start at
    // 0.
    const auto endClause = [&] {
        std::vector<Syllable> syllables = ReadClause(line, std::exchange(characters, {}));
        while (!silent.empty()) {
            syllables.erase(syllables.begin() + silent.back());
            silent.pop_back();
        }
        if (!syllables.empty())
            sentence.push_back({.syllables = std::move(syllables), .ending = kRunsOn});
    };
    while (!rest.empty()) {
        // A whole UTF-8 character, its length taken from the first byte. Searching the lists of
        // marks for a part of one could match the bytes of another.
        std::string_view sign = rest.substr(0, g_utf8_skip[guchar(rest[0])]);
        // Taken before the sign is handled, so that the loop at the end can tell which characters
        // it added.
        const size_t read = characters.size();
        const auto isAmong = [&](std::string_view marks) { return marks.find(sign) != marks.npos; };
        if (BeginsCharacter(sign[0])) {
            characters += sign;
        } else if (g_ascii_isdigit(sign[0])) {
            sign = rest.substr(0, rest.find_first_not_of("0123456789"));
            const std::string_view following = rest.substr(sign.size());
            // An ordinal keeps 二: 第2个 is 第二个, while 2个 alone is 两个. Hiding the measure word
            // achieves that.
            characters += NumberInCharacters(sign, characters.ends_with("第") ? "" : following);
        } else if (sign == "{") {
            if (rest.find('}') == rest.npos)
                line.Fail("a brace is never closed. Add \"}}\" after the English.");
            sign = rest.substr(0, rest.find('}') + 1);
            // The Chinese before the brace has to enter the sentence ahead of the English.
            endClause();
            sentence.push_back(EnglishClause(line, sign.substr(1, sign.size() - 2)));
            sentence.back().ending = kRunsOn;
        } else if (isAmong(kCommas) || isAmong(kFullStops)) {
            endClause();
            // With nothing spoken yet, a comma needs a silent clause to hold its pause. That is
            // also the case when everything before it is in brackets. A full stop there adds
            // nothing.
            if (sentence.empty() && isAmong(kCommas)) {
                sentence.push_back({.ending = kPauses, .pause = kCommaPause});
            } else if (!sentence.empty()) {
                // Marks in a row add up, so "——" pauses for 1.6 beats, but the first of them
                // settles the ending: "？！" still asks.
                sentence.back().pause += isAmong(kCommas) ? kCommaPause : kFullStopPause;
                if (sentence.back().ending == kRunsOn)
                    sentence.back().ending = isAmong(kCommas) ? kPauses : isAmong(kQuestionMarks) ? kAsks : kCloses;
            }
        } else if (sign == "[" || sign == "]") {
            isSilent = sign == "[";
        } else if (!isAmong(kSilentMarks)) {
            line.Fail("\"{}\" cannot be spoken. Write it in Chinese characters, or put English {{in braces}}.", sign);
        }
        // A number can add several characters for one sign, and each is marked. If the sign ended
        // a clause, `characters` is empty and nothing is marked.
        for (size_t at = read; isSilent && at < characters.size(); at += kBytesACharacter)
            silent.push_back(at / kBytesACharacter);
        rest.remove_prefix(sign.size());
    }
    if (isSilent)
        line.Fail("a bracket is never closed. Add \"]\" after the words that another clip says.");
    endClause();
    // A silent clause is added only to an empty sentence, so a silent last clause is the sole one.
    if (sentence.empty() || sentence.back().IsSilent())
        line.Fail("there is nothing to say. Write the sentence at the end of the line.");
    // Clauses without a mark between them, as where Chinese meets English, still get a short
    // pause. The comparison with kAsks relies on kCloses and kAsks coming first in Ending.
    for (Clause& clause : sentence) {
        clause.pause = std::max(clause.pause, kLanguagePause);
        clause.opens = &clause == &sentence[0] || (&clause)[-1].ending <= kAsks;
    }
    // Has to follow the loop, which would lift the pause from 0 again.
    Clause& last = sentence.back();
    last.pause = 0;
    if (last.ending == kRunsOn ||
        last.ending == kPauses) // Without a mark it closes, and at a comma another clip follows.
        last.ending = last.ending == kPauses ? kRunsOn : kCloses;
    return sentence;
}

// Cuts the clause into words by taking the longest listed one at each place. With 你好 in the table,
// 你好吗 gives 你好 as a word and leaves 吗 to the dictionary. An empty table leaves every character to
// it.
std::vector<Syllable> Reader::ReadClause(const Line& line, std::string_view characters) const
{
    std::vector<ReadCharacter> clause;
    std::string unlisted;
    while (!characters.empty()) {
        std::string_view word = characters.substr(0, mLongestWord);
        while (!word.empty() && !mReadings.contains(word))
            word.remove_suffix(kBytesACharacter);
        if (word.empty()) {
            word = characters.substr(0, kBytesACharacter);
            unlisted += word;
        } else {
            // The unlisted run stands before this word, so it is appended first to keep the order.
            AppendLookedUp(line, std::exchange(unlisted, {}), clause);
            const std::vector<Syllable>& syllables = mReadings.find(word)->second;
            // Counts a word's characters on either side: 0 and 1, then 1 and 0, for a word of two.
            for (int before = 0, after = syllables.size(); const Syllable& syllable : syllables) {
                clause.push_back(
                    {std::string(word.substr(before * kBytesACharacter, kBytesACharacter)), syllable, before, --after});
                ++before;
            }
        }
        characters.remove_prefix(word.size());
    }
    AppendLookedUp(line, unlisted, clause);
    return InRunningSpeech(clause);
}

std::string TranscriptOf(const Sentence& sentence)
{
    std::string text;
    for (const Clause& clause : sentence) {
        for (const Syllable& syllable : clause.syllables)
            text += fmt::format(" {}{}{}", syllable.pinyin, int(syllable.tone),
                                syllable.weight == kTelling   ? "+"
                                : syllable.weight == kPassing ? "-"
                                                              : "");
        if (!clause.english.empty())
            text += fmt::format(" {{{}}}", clause.english);
        // The last clause is marked the other way round: closing is left bare, and running on gets
        // the comma it was written with. Between clauses, running on is left bare.
        const bool isLast = &clause == &sentence.back();
        if (clause.ending == kAsks)
            text += "?";
        else if (clause.ending == kPauses || (isLast && clause.ending == kRunsOn))
            text += ",";
        else if (clause.ending == kCloses && !isLast)
            text += ".";
        // Shorter pauses aren't written out. Two dashes come out as ", (1.6)".
        if (clause.pause > kFullStopPause)
            text += fmt::format(" ({:.1f})", clause.pause);
    }
    // Syllables and English bring a blank before them. A silent first clause begins with its comma
    // instead, so there is no blank to drop.
    return text.substr(text.starts_with(' '));
}

} // namespace content
