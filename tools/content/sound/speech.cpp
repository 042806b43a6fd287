/*
 * Speaks a sentence through eSpeak NG, which hands its samples to a callback that appends them to
 * a vector. The sentence is cut at braces, the parts go to the Chinese or the English voice, and
 * all of them end up in one mono wave. If a length is given, the sentence is spoken again at other
 * paces until it fits; silence then fills the rest.
 */
#include "tools/content/sound/speech.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <espeak-ng/speak_lib.h>
#include <fmt/core.h>

namespace content {

namespace {

// The plain voice "cmn" spells Chinese characters out as English.
constexpr std::string_view kChinese = "cmn-latn-pinyin";
constexpr std::string_view kEnglish = "en-us";

// Paces in words a minute.
constexpr int kSlowestPace = 125, kCalmPace = 155, kFastestPace = 449;
constexpr double kBreathSeconds = 0.2; ///< After a sentence that has no stated length.
constexpr float kSilenceBelow = 0.004f;
constexpr float kSpeechLoudness = 0.25f;

int StartSpeech()
{
    const int rate = espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, 0);
    // The 16-bit samples are scaled to -1 to 1. The vector is the one that AppendSpeech passes to
    // espeak_Synth; returning 0 lets the speech go on.
    espeak_SetSynthCallback([](short* samples, int count, espeak_EVENT* events) {
        for (int i = 0; i < count; ++i)
            static_cast<std::vector<float>*>(events->user_data)->push_back(samples[i] / 32768.f);
        return 0;
    });
    return rate;
}

bool HoldsChinese(std::string_view text)
{
    // In UTF-8 these bytes begin U+4000 to U+9FFF.
    return std::ranges::any_of(text, [](unsigned char byte) { return byte >= 0xE4 && byte <= 0xE9; });
}

/// Nobody who doesn't listen would notice that the Chinese voice has fallen back on English.
void ExpectNoEnglish(const std::string& text)
{
    // Each call translates one clause and moves `rest` behind it, or to null after the last. A
    // switch of language shows up among the phonemes as "(en)" or the like.
    for (const void* rest = text.c_str(); rest;) {
        const std::string_view phonemes = espeak_TextToPhonemes(&rest, espeakCHARS_UTF8, 0);
        if (phonemes.find("(en") != phonemes.npos)
            throw std::runtime_error(
                fmt::format("part of this sentence would be spoken as English ({}). Write it in "
                            "common Chinese characters, or put what is meant as English {{in braces}}.",
                            phonemes));
    }
}

void AppendSpeech(std::vector<float>& samples, const std::string& text, std::string_view language,
                  const Speaker& speaker, int pace)
{
    if (espeak_SetVoiceByName(fmt::format("{}+{}", language, speaker.variant).c_str()) != EE_OK)
        throw std::runtime_error(fmt::format("the voice {} is missing. Install espeak-ng-data.", language));
    // The phonemes are those of the voice now set, so this check must follow the choice of voice.
    if (language == kChinese)
        ExpectNoEnglish(text);
    espeak_SetParameter(espeakRATE, pace, 0);
    espeak_SetParameter(espeakPITCH, speaker.pitch, 0);
    espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8, nullptr, &samples);
}

Wave SpeakAt(const std::string& sentence, const Speaker& speaker, int pace)
{
    static const int rate = StartSpeech();
    std::vector<float> samples;
    // "你好{OK}吗" is spoken in three parts, the middle one in English. The whole sentence decides
    // whether Chinese is spoken, so a part outside braces gets the Chinese voice even if it has no
    // Chinese character itself.
    for (size_t start = 0; start < sentence.size();) {
        const size_t end = std::min(sentence.find_first_of("{}", start), sentence.size());
        const bool inBraces = start > 0 && sentence[start - 1] == '{';
        if (end > start)
            AppendSpeech(samples, sentence.substr(start, end - start),
                         inBraces || !HoldsChinese(sentence) ? kEnglish : kChinese, speaker, pace);
        start = end + 1;
    }
    // Silence at the end would count as length and make SpeakWithin hurry the words for nothing.
    while (!samples.empty() && std::abs(samples.back()) < kSilenceBelow)
        samples.pop_back();
    if (samples.empty())
        throw std::runtime_error("nothing can be heard of this sentence. Write it in words.");
    return {rate, {std::move(samples)}};
}

Wave SpeakWithin(const std::string& sentence, const Speaker& speaker, double seconds)
{
    int pace = kCalmPace;
    Wave wave = SpeakAt(sentence, speaker, pace);
    const double calmSeconds = wave.Seconds();
    // Length and pace are only roughly in proportion, hence the margin and the further tries.
    const auto fitting = [&] { return int(std::ceil(pace * wave.Seconds() / seconds * 1.03)); };
    // If the calm 155 words a minute take 4 s, a length of 5 s gives 155 * 4 / 5 * 1.03, rounded
    // up to 128. For 8 s it would be 80, so the pace stops at 125 and silence fills the rest.
    if (fitting() < pace)
        wave = SpeakAt(sentence, speaker, pace = std::max(kSlowestPace, fitting()));
    // While the wave is too long, `fitting` exceeds the current pace. So the pace rises with each
    // round until the sentence fits or the fastest pace has failed.
    while (wave.Seconds() > seconds) {
        if (pace == kFastestPace)
            throw std::runtime_error(fmt::format(
                "this sentence takes {:.1f} s and cannot be hurried into {} s. Shorten it.", calmSeconds, seconds));
        wave = SpeakAt(sentence, speaker, pace = std::min(kFastestPace, fitting()));
    }
    return wave;
}

} // namespace

Wave Speak(const std::string& sentence, const Speaker& speaker, std::optional<double> seconds)
{
    Wave wave = seconds ? SpeakWithin(sentence, speaker, *seconds) : SpeakAt(sentence, speaker, kCalmPace);
    wave.SetSeconds(seconds.value_or(wave.Seconds() + kBreathSeconds));
    wave.SetLoudness(kSpeechLoudness);
    return wave;
}

} // namespace content
