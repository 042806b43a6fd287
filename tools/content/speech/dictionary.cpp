#include "tools/content/speech/dictionary.h"

#include <cstring>
#include <iterator>
#include <sstream>
#include <stdexcept>

#include <espeak-ng/speak_lib.h>

#include "tools/content/speech/syllabary.h"

namespace content {

namespace {

// The plain voice "cmn" spells Chinese characters out as English.
constexpr const char* kMandarinVoice = "cmn-latn-pinyin";

/// How the library writes tones among the phonemes. Any other is the light one.
constexpr std::pair<std::string_view, Tone> kToneMarks[] = {
    {"55", kHigh}, {"35", kRising}, {"21", kLow}, {"51", kFalling}, {"53", kFalling}};

/// One word a syllable.
std::string MandarinPhonemes(const std::string& text)
{
    std::string phonemes;
    for (const void* rest = text.c_str(); rest;)
        phonemes.append(espeak_TextToPhonemes(&rest, espeakCHARS_UTF8, 0)).append(" ");
    return phonemes;
}

std::string WithoutTone(std::string phonemes)
{
    std::erase_if(phonemes, [](unsigned char c) { return std::isdigit(c) || std::strchr("',_| ", c); });
    return phonemes;
}

Tone ToneOf(const std::string& phonemes)
{
    for (const auto& [mark, tone] : kToneMarks)
        if (phonemes.find(mark) != phonemes.npos)
            return tone;
    return kLight;
}

/// The library tells only phonemes, but it also takes Pinyin. So every syllable is put to it once, and in every tone,
/// because some vowels differ by tone.
std::map<std::string, std::string> AskForPhonemes()
{
    espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, 0);
    if (espeak_SetVoiceByName(kMandarinVoice) != EE_OK)
        throw std::runtime_error("the Mandarin dictionary is missing. Install espeak-ng-data.");
    std::map<std::string, std::string> pinyinByPhonemes;
    for (const char* tone : {"1", "2", "3", "4", "5"})
        for (const auto& [pinyin, zhuyin] : Syllabary())
            pinyinByPhonemes.emplace(WithoutTone(MandarinPhonemes(pinyin + tone)), pinyin);
    return pinyinByPhonemes;
}

/// Of some words the library gives the last syllable twice, first stuck to the one before: "banma ma".
std::string WithoutEcho(std::string word, const std::string& next)
{
    const std::string echo = WithoutTone(next);
    const size_t firstTone = word.find_first_of("12345");
    for (size_t cut = word.find_first_not_of("12345", firstTone); !echo.empty() && cut < word.size(); ++cut)
        if (WithoutTone(word.substr(cut)) == echo && word.find_first_of("12345", cut) != word.npos)
            return word.substr(0, cut);
    return word;
}

} // namespace

std::vector<std::optional<Syllable>> LookUp(const std::string& characters)
{
    static const auto pinyinByPhonemes = AskForPhonemes();
    std::istringstream stream(MandarinPhonemes(characters));
    const std::vector<std::string> words(std::istream_iterator<std::string>(stream), {});
    std::vector<std::optional<Syllable>> syllables(words.size());
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string word = i + 1 < words.size() ? WithoutEcho(words[i], words[i + 1]) : words[i];
        if (const auto known = pinyinByPhonemes.find(WithoutTone(word)); known != pinyinByPhonemes.end())
            syllables[i] = {known->second, ToneOf(word)};
    }
    return syllables;
}

} // namespace content
