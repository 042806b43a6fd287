#include "tools/content/speech/english.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <sstream>
#include <stdexcept>

#include <flite/flite.h>
#include <fmt/core.h>

extern "C" cst_voice* register_cmu_us_rms(const char* folder);

namespace content {

namespace {

/// A letter is what the child is to learn, so it is said more slowly than the words around it.
constexpr float kLetterStretch = 1.25f, kHeldSoundStretch = 2.2f;
constexpr double kEdgeSeconds = 0.015; ///< Kept before the first and after the last phoneme.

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
                               {"eh1 f", "f ax0"},
                               {"jh iy1", "g ax0"},
                               {"ey1 ch", "hh ax0"},
                               {"ay1", "ih1"},
                               {"jh ey1", "jh ax0"},
                               {"k ey1", "k ax0"},
                               {"eh1 l", "l ax0"},
                               {"eh1 m", "m"},
                               {"eh1 n", "n"},
                               {"ow1", "aa1"},
                               {"p iy1", "p ax0"},
                               {"k y uw1", "k w ax0"},
                               {"aa1 r", "r ax0"},
                               {"eh1 s", "s"},
                               {"t iy1", "t ax0"},
                               {"y uw1", "ah1"},
                               {"v iy1", "v ax0"},
                               {"d ah1 b ax0 l y uw0", "w ax0"},
                               {"eh1 k s", "k s"},
                               {"w ay1", "y ax0"},
                               {"z iy1", "z ax0"}};

cst_voice* EnglishVoice()
{
    static cst_voice* const voice = (flite_init(), register_cmu_us_rms(nullptr));
    return voice;
}

/// Left to itself the library takes "A" for the article, and has no way to write a sound.
void SetPhonemes(cst_item* token, const char* phonemes)
{
    cst_val* list = nullptr;
    std::istringstream stream(phonemes);
    for (std::string phoneme; stream >> phoneme;)
        list = cons_val(string_val(phoneme.c_str()), list);
    const bool hasVowel = std::strpbrk(phonemes, "01");
    item_set_float(token, "local_duration_stretch", hasVowel ? kLetterStretch : kHeldSoundStretch);
    item_set(token, "phones", val_reverse(list));
    item_set_string(token, "name", "letter"); // Any noun, so that it is stressed like one.
}

void MarkLetters(cst_utterance* utterance)
{
    for (cst_item* token = relation_head(utt_relation(utterance, "Token")); token; token = item_next(token)) {
        const std::string word = item_feat_string(token, "name");
        if (word.size() == 1 && std::isupper(word[0]))
            SetPhonemes(token, kLetters[word[0] - 'A'].name);
        else if (word.size() == 3 && word[0] == '/' && std::isalpha(word[1]) && word[2] == '/')
            SetPhonemes(token, kLetters[std::tolower(word[1]) - 'a'].sound);
        else if (word.find('/') != word.npos)
            throw std::runtime_error(fmt::format("\"{}\" is no letter's sound. Write one letter, as in /b/.", word));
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
    MarkLetters(utterance);
    utt_synth_tokens(utterance);

    std::string phonemes;
    double start = 0, end = 0;
    for (cst_item* part = relation_head(utt_relation(utterance, "Segment")); part; part = item_next(part)) {
        const std::string name = item_feat_string(part, "name");
        if (name != "pau") {
            phonemes += phonemes.empty() ? name : " " + name;
            end = item_feat_float(part, "end");
        } else if (phonemes.empty()) {
            start = item_feat_float(part, "end");
        }
    }
    if (phonemes.empty())
        throw std::runtime_error(fmt::format("nothing can be heard of \"{}\". Write it in words.", text));

    const cst_wave& spoken = *utt_wave(utterance);
    const int edge = kEdgeSeconds * stretch * spoken.sample_rate;
    const int first = std::max<int>(0, start * spoken.sample_rate - edge);
    const int last = std::min<int>(spoken.num_samples, end * spoken.sample_rate + edge);
    std::vector<float> samples;
    for (int i = first; i < last; ++i)
        samples.push_back(spoken.samples[i] / 32768.f * std::min({i - first, last - i, edge}) / edge);
    return {{spoken.sample_rate, {std::move(samples)}}, phonemes};
}

} // namespace content
