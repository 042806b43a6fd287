/*
 * Reads a table of voice lines and either writes each as a sound file or lists them as text for
 * proofreading. Both ways start at ReadVoiceLines. ClipsOf and ListingOf take ready voice lines,
 * so other callers can pass their own.
 */
#include "tools/content/speech/voices.h"

#include "tools/content/frame/cache.h"
#include "tools/content/speech/english.h"
#include "tools/content/speech/reader.h"
#include "tools/content/speech/speech.h"

namespace content {

namespace {

std::vector<VoiceLine> ReadVoiceLines(Job& job)
{
    const Reader reader(job);
    std::vector<VoiceLine> voices;
    std::vector<std::string> names;
    Speaker speaker = kSpeakers[0];
    for (Line& line : ReadLines(job, job.Source())) {
        if (line.Take("speaker")) {
            speaker = line.OneOf(kSpeakers, "speaker");
            line.ExpectEnd();
            continue;
        }
        names.push_back(line.NewName(names));
        std::optional<double> seconds;
        if (!line.Take("-"))
            seconds = line.Value("the length in seconds (or \"-\")", 0.1, 600);
        // The copied line still stands before its sentence, which ListingOf prints with Rest().
        voices.push_back({line, names.back(), speaker, seconds, reader.Read(line)});
    }
    return voices;
}

} // namespace

void MakeVoices(Job& job)
{
    const std::vector<VoiceLine> voices = ReadVoiceLines(job);
    // ClipsOf has to give the clips in the order of the voices, as each takes the name at the same
    // place.
    auto voice = voices.begin();
    for (std::string& clip : ClipsOf(voices))
        job.Write(voice++->name + ".ogg", std::move(clip));
}

std::vector<std::string> ClipsOf(const std::vector<VoiceLine>& voices)
{
    // The text of a piece is made from the same speaker, length and sentence that Speak gets. An
    // open length is 0 there, which no table can state, as its least is 0.1. The lambdas refer to
    // the voices, so these must outlive them.
    std::vector<Piece> pieces;
    for (const VoiceLine& voice : voices)
        pieces.push_back(
            {voice.line.Place(),
             fmt::format("voice {} {} {}", voice.speaker.name, voice.seconds.value_or(0), TranscriptOf(voice.sentence)),
             [&voice] { return Speak(voice.sentence, voice.speaker, voice.seconds).OggVorbis(); }});
    return CachedApart(pieces);
}

std::string ListingOfVoices(const std::string& source)
{
    Job::Inputs unused;
    Job job(source, unused);
    return ListingOf(ReadVoiceLines(job));
}

std::string ListingOf(std::vector<VoiceLine> voices)
{
    std::string listing;
    for (VoiceLine& voice : voices) {
        const SpeakingTime time = SpeakingTimeOf(voice.sentence);
        // The phonemes go into this function's own copy, just for TranscriptOf to show. The time
        // is taken before, from the English as written.
        for (Clause& clause : voice.sentence)
            if (!clause.english.empty())
                clause.english = SpeakEnglish(clause.english, 1).phonemes;
        listing += fmt::format(
            "{}  {}  (calm {:.1f} s, least {} s{})\n    {}\n", voice.name, voice.line.Rest(), time.calm, time.least,
            voice.seconds.value_or(time.calm) < time.least ? ": TOO LONG" : "", TranscriptOf(voice.sentence));
    }
    return listing;
}

} // namespace content
