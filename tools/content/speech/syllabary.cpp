/*
 * Finds the recordings of a syllable on disk, where folders are named in Zhuyin while the callers
 * use Pinyin. Syllabary builds the map between the two from the folders that exist, and
 * RecordingFilesOf turns a syllable and its tone back into paths. The last two functions tell from
 * the first letter how a syllable sets in.
 */
#include "tools/content/speech/syllabary.h"

#include <stdexcept>

#include "tools/content/frame/disk.h"

namespace content {

namespace {

/// A folder for each syllable and tone, such as "ㄇㄚ3", with a file for each person who spoke it.
constexpr const char* kRecordingsFolder = "/usr/share/gcin-voice/ogg";
constexpr const char* kMansFile = "3.ogg";
// Indexed by tone minus kHigh. The first tone has no digit, and 1 marks the light one.
constexpr const char* kToneEndings[] = {"", "2", "3", "4", "1"};

constexpr size_t kBytesALetter = 3;
// A letter's place here is its place in kLatin, so the two lists must keep the same order.
constexpr std::string_view kZhuyin = "ㄅㄆㄇㄈㄉㄊㄋㄌㄍㄎㄏㄐㄑㄒㄓㄔㄕㄖㄗㄘㄙㄚㄛㄜㄝㄞㄟㄠㄡㄢㄣㄤㄥㄦㄧㄨㄩ";
constexpr std::string_view kLatin[] = {"b",  "p",  "m",  "f",  "d",  "t",   "n",   "l",  "g", "k", "h", "j", "q",
                                       "x",  "zh", "ch", "sh", "r",  "z",   "c",   "s",  "a", "o", "e", "e", "ai",
                                       "ei", "ao", "ou", "an", "en", "ang", "eng", "er", "i", "u", "v"};

/// Where Pinyin departs from the letters of Zhuyin, in this order. "^" is the syllable's start and "$" its end.
constexpr std::pair<std::string_view, std::string_view> kSpellings[] = {
    {"h$", "hi$"},   {"^r$", "^ri$"}, {"z$", "zi$"},   {"c$", "ci$"}, {"s$", "si$"},   {"veng", "iong"}, {"ien", "in"},
    {"ven", "vn"},   {"^in", "^yin"}, {"^i$", "^yi$"}, {"^i", "^y"},  {"^u$", "^wu$"}, {"^u", "^w"},     {"^v", "^yu"},
    {"ueng", "ong"}, {"uen", "un"},   {"uei", "ui"},   {"iou", "iu"}, {"jv", "ju"},    {"qv", "qu"},     {"xv", "xu"}};

// Puts the Latin letters in a row and corrects the spelling, each rule at most once. Order
// matters: ㄨㄥ starts as "^ueng$" and becomes "weng" before the rule for "ueng" is reached, while
// ㄉㄨㄥ still matches it and becomes "dong".
std::string PinyinOfZhuyin(std::string_view zhuyin)
{
    std::string pinyin = "^";
    for (size_t i = 0; i < zhuyin.size(); i += kBytesALetter)
        pinyin += kLatin[kZhuyin.find(zhuyin.substr(i, kBytesALetter)) / kBytesALetter];
    pinyin += "$";
    for (const auto& [from, to] : kSpellings)
        if (const size_t at = pinyin.find(from); at != pinyin.npos)
            pinyin.replace(at, from.size(), to);
    return pinyin.substr(1, pinyin.size() - 2);
}

} // namespace

const std::map<std::string, std::string>& Syllabary()
{
    // Built on the first call and kept. If building throws, the next call tries again.
    static const auto syllabary = [] {
        std::map<std::string, std::string> found;
        for (std::string name : NamesIn(kRecordingsFolder)) {
            if (!fs::exists(fs::path(kRecordingsFolder) / name / kMansFile))
                continue;
            // Cuts off the tone: "ㄇㄚ3" has seven bytes and keeps six.
            name.resize(name.size() / kBytesALetter * kBytesALetter);
            // The letters before ㄓ need a vowel to be a syllable. From ㄓ on a single letter can be
            // one, such as "zhi".
            const bool isBareConsonant = name.size() == kBytesALetter && name < "ㄓ";
            // The tones of a syllable share one entry, without the digit.
            if (!isBareConsonant)
                found.emplace(PinyinOfZhuyin(name), name);
        }
        if (found.empty())
            throw std::runtime_error("the recorded syllables are missing. Install gcin-voice.");
        return found;
    }();
    return syllabary;
}

std::vector<std::string> RecordingFilesOf(const Syllable& syllable)
{
    std::vector<std::string> files;
    // The wanted tone leads and comes up again among the rest, so its file is listed twice.
    // RecordingOf passes over the repeat, which is no smoother than the first.
    for (const Tone tone : {syllable.tone, kHigh, kRising, kFalling, kLow, kLight}) {
        const std::string folder = Syllabary().at(syllable.pinyin) + kToneEndings[tone - kHigh];
        if (const fs::path file = fs::path(kRecordingsFolder) / folder / kMansFile; fs::exists(file))
            files.push_back(file);
    }
    return files;
}

// True for vowels and for consonants that the voice carries, such as "m" and "l". RecordingOf then
// starts the syllable at its first pulse.
bool StartsVoiced(const Syllable& syllable)
{
    return syllable.pinyin.find_first_of("aeolmnrwy") == 0;
}

// "zh" and "ch" count through their first letter; "sh", "s", "f", "h" and "x" don't.
bool StartsWithBurst(const Syllable& syllable)
{
    return syllable.pinyin.find_first_of("bpdtgkjqzc") == 0;
}

} // namespace content
