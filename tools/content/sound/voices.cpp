/*
 * Turns lines of clip name, length and sentence into spoken Ogg Vorbis clips. A "speaker" line
 * changes the voice for the lines after it. Speaking is put off: the lines are first gathered as
 * pieces with a key and a closure, and the clips that come back are matched to the names by
 * position.
 */
#include "tools/content/sound/voices.h"

#include "tools/content/frame/cache.h"
#include "tools/content/frame/lines.h"
#include "tools/content/sound/speech.h"

namespace content {

void MakeVoices(Job& job)
{
    std::vector<std::string> names;
    std::vector<Piece> pieces;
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
        const std::string sentence = line.Rest();
        if (sentence.empty())
            line.Fail("the sentence is missing. Write it after the length.");
        // A length of 0 in the key can stand for "-", since stated lengths begin at 0.1. The
        // closure copies its values because the speaker may change on a later line.
        pieces.push_back({line.Place(), fmt::format("voice {} {} {}", speaker.name, seconds.value_or(0), sentence),
                          [=] { return Speak(sentence, speaker, seconds).OggVorbis(); }});
    }
    auto name = names.begin();
    for (std::string& clip : CachedApart(pieces))
        job.Write(*name++ + ".ogg", std::move(clip));
}

} // namespace content
