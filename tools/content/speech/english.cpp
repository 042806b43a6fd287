#include "tools/content/speech/english.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <utility>

#include <flite/flite.h>
#include <fmt/core.h>

extern "C" cst_voice* register_cmu_us_rms(const char* folder);

namespace content {

namespace {

/// A letter is what the child is to learn, so it is said more slowly than the words around it.
constexpr float kLetterStretch = 1.25f, kHeldSoundStretch = 2;
constexpr double kEdgeSeconds = 0.015; ///< Kept before the first and after the last phoneme.
constexpr float kHighestHiss = 0.45f;  ///< Against the word's peak. The library lets some "t" and "s" crack.
constexpr std::string_view kHisses[] = {"ch", "f", "hh", "k", "p", "s", "sh", "t", "th"};

struct Letter
{
    const char* name;
    const char* sound; ///< The one taught first. What cannot be held or heard alone gets a short, weak vowel.
};

// From A to Z. A vowel ends in 1 if it is stressed, else in 0.
constexpr Letter kLetters[] = {{"ey1", "ae1"},
                               {"b iy1", "b ax0"},
                               {"s iy1", "k ax0"},
                               {"d iy1", "d ax0"},
                               {"iy1", "eh1"},
                               {"eh1 f", "f"},
                               {"jh iy1", "g ax0"},
                               {"ey1 ch", "hh ax0"},
                               {"ay1", "ih1"},
                               {"jh ey1", "jh ax0"},
                               {"k ey1", "k ax0"},
                               {"eh1 l", "l"},
                               {"eh1 m", "m"},
                               {"eh1 n", "n"},
                               {"ow1", "aa1"},
                               {"p iy1", "p ax0"},
                               {"k y uw1", "k w ax0"},
                               {"aa1 r", "r"},
                               {"eh1 s", "s"},
                               {"t iy1", "t ax0"},
                               {"y uw1", "ah1"},
                               {"v iy1", "v"},
                               {"d ah1 b ax0 l y uw0", "w ax0"},
                               {"eh1 k s", "k s"},
                               {"w ay1", "y ax0"},
                               {"z iy1", "z"}};

/// Words that the library reads as no child should learn them, some only because they don't begin with /o/ and /u/.
constexpr std::pair<std::string_view, const char*> kWords[] = {
    {"dragonfly", "d r ae1 g ax0 n f l ay0"},
    {"officer", "aa1 f ax0 s er0"},
    {"orange", "aa1 r ax0 n jh"},
    {"ostrich", "aa1 s t r ih0 ch"},
    {"toothbrush", "t uw1 th b r ah0 sh"},
    {"ufo", "y uw1 eh1 f ow1"},
    {"umbrella", "ah0 m b r eh1 l ax0"},
    {"upset", "ah0 p s eh1 t"},
    {"unicycle", "y uw1 n ax0 s ay0 k ax0 l"},
    {"yoyo", "y ow1 y ow0"},
};

cst_voice* EnglishVoice()
{
    static cst_voice* const voice = (flite_init(), register_cmu_us_rms(nullptr));
    return voice;
}

/// Left to itself the library takes "A" for the article, and has no way to write a sound.
void SetPhonemes(cst_item* token, const char* phonemes, float stretch)
{
    cst_val* list = nullptr;
    std::istringstream stream(phonemes);
    for (std::string phoneme; stream >> phoneme;)
        list = cons_val(string_val(phoneme.c_str()), list);
    item_set_float(token, "local_duration_stretch", stretch);
    item_set(token, "phones", val_reverse(list));
    item_set_string(token, "name", "letter"); // Any noun, so that it is stressed like one.
}

void SetLetter(cst_item* token, const char* phonemes)
{
    const bool hasVowel = std::strpbrk(phonemes, "01");
    SetPhonemes(token, phonemes, hasVowel ? kLetterStretch : kHeldSoundStretch);
}

void MarkLettersAndWords(cst_utterance* utterance)
{
    for (cst_item* token = relation_head(utt_relation(utterance, "Token")); token; token = item_next(token)) {
        const std::string word = item_feat_string(token, "name");
        if (word.size() == 1 && std::isupper(word[0]))
            SetLetter(token, kLetters[word[0] - 'A'].name);
        else if (word.size() == 3 && word[0] == '/' && std::isalpha(word[1]) && word[2] == '/')
            SetLetter(token, kLetters[std::tolower(word[1]) - 'a'].sound);
        else if (word.find('/') != word.npos)
            throw std::runtime_error(fmt::format("\"{}\" is no letter's sound. Write one letter, as in /b/.", word));
        for (const auto& [written, phonemes] : kWords)
            if (word == written)
                SetPhonemes(token, phonemes, 1);
    }
}

} // namespace

EnglishSpeech SpeakEnglish(const std::string& text, double stretch)
{
    srand(1); // The library's noise comes from rand().
    const std::unique_ptr<cst_utterance, decltype(&delete_utterance)> owner(new_utterance(), delete_utterance);
    cst_utterance* utterance = owner.get();
    utt_set_input_text(utterance, text.c_str());
    utt_init(utterance, EnglishVoice());
    feat_set_float(utterance->features, "duration_stretch", stretch);
    default_tokenization(utterance);
    MarkLettersAndWords(utterance);
    utt_synth_tokens(utterance);

    const cst_wave& spoken = *utt_wave(utterance);
    std::vector<float> heard(spoken.samples, spoken.samples + spoken.num_samples);
    const float highestHiss =
        kHighestHiss * std::abs(*std::ranges::max_element(heard, {}, [](float x) { return std::abs(x); }));

    std::string phonemes;
    double start = 0, end = 0;
    for (cst_item* part = relation_head(utt_relation(utterance, "Segment")); part; part = item_next(part)) {
        const std::string name = item_feat_string(part, "name");
        if (name != "pau") {
            phonemes += phonemes.empty() ? name : " " + name;
            const double begin = std::exchange(end, item_feat_float(part, "end"));
            if (std::ranges::count(kHisses, name))
                for (size_t i = begin * spoken.sample_rate; i < end * spoken.sample_rate && i < heard.size(); ++i)
                    heard[i] = highestHiss * std::tanh(heard[i] / highestHiss);
        } else if (phonemes.empty()) {
            start = end = item_feat_float(part, "end");
        }
    }
    if (phonemes.empty())
        throw std::runtime_error(fmt::format("nothing can be heard of \"{}\". Write it in words.", text));

    const int edge = kEdgeSeconds * stretch * spoken.sample_rate;
    const int first = std::max<int>(0, start * spoken.sample_rate - edge);
    const int last = std::min<int>(spoken.num_samples, end * spoken.sample_rate + edge);
    std::vector<float> samples;
    for (int i = first; i < last; ++i)
        samples.push_back(heard[i] / 32768 * std::min({i - first, last - i, edge}) / edge);
    return {{spoken.sample_rate, {std::move(samples)}}, phonemes};
}

} // namespace content
