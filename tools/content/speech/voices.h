#pragma once

#include "tools/content/frame/lines.h"
#include "tools/content/speech/speech.h"

namespace content {

struct VoiceLine
{
    Line line; ///< Read up to its sentence.
    std::string name;
    Speaker speaker;
    std::optional<double> seconds;
    Sentence sentence;
};

/// Each line of NAME.voices (clip, seconds, sentence) becomes CLIP.ogg.
void MakeVoices(Job& job);

/// For proofreading: each sentence of a table with the time that it takes, and below it how it is spoken.
std::string ListingOfVoices(const std::string& source);

// The same for voices that another kind of source holds.
std::vector<std::string> ClipsOf(const std::vector<VoiceLine>& voices);
std::string ListingOf(std::vector<VoiceLine> voices);

} // namespace content
