/*
 * Turns written recipes into scores, and those into Ogg Vorbis clips. A heading picks the kind of
 * sound, names the clip and changes settings; the lines below it, up to the next heading, are
 * tracks of notes. A Recipe gathers them in a fixed order: settings first, as the tempo gives each
 * note its length while it is read, then tracks, then Finish, which hands out the Score.
 * MakeSounds does so for a whole source, ReadEffect for a single line.
 */
#include "tools/content/sound/recipes.h"

#include <algorithm>
#include <ranges>

#include "engine/base/parse_number.h"
#include "tools/content/frame/cache.h"

namespace content {

namespace {

// Room and loudness are where a kind starts; a heading can replace the one and scale the other.
struct SoundKind
{
    std::string_view name;
    bool loops;
    float room, loudness;
};

// Music stays well below the voices that speak over it.
constexpr SoundKind kSoundKinds[] = {
    {"effect", false, .2f, .16f}, {"loop", true, .2f, .1f}, {"music", true, .5f, .08f}};
// A letter's place in this string is its distance from C in semitones, with blanks for the black
// keys: F is at 5, B at 11.
constexpr std::string_view kOctave = "C D EF G A B";
constexpr double kLongestSound = 600;

struct Track
{
    const Instrument* instrument;
    double step = 1; ///< The beats that a note lasts unless it says otherwise.
    float level = 1, pan = 0;
    // Where the next note starts and, in the end, the track's whole length, rests included.
    double seconds = 0;
    std::vector<Note> notes;
};

float ParsePitch(const Line& line, std::string_view text)
{
    const size_t letter = text.size() < 2 ? text.npos : kOctave.find(text.front());
    const std::string_view sign = letter == text.npos ? "" : text.substr(1, text.size() - 2);
    if (letter == text.npos || text.back() < '1' || text.back() > '8' || !(sign.empty() || sign == "#" || sign == "b"))
        line.Fail("\"{}\" is no note. Write notes like C4, F#5 or Bb3, and \".\" for a rest.", text);
    // C4 gives 12 * 5 + 0 = 60, F#5 gives 72 + 5 + 1 = 78 and Bb3 gives 48 + 11 - 1 = 58.
    return 12 * (text.back() - '0' + 1) + int(letter) + (sign == "#") - (sign == "b");
}

/// One step: "C5", the chord "C4+E4", the glide "C4>G4" or the rest ".", perhaps with its length in steps: "C5:2".
void ReadStep(Line& line, Track& track, double beatSeconds)
{
    const std::string word = line.Word("a note");
    const size_t colon = word.find(':');
    const double steps = colon == word.npos ? 1 : engine::ParseNumber<double>(word.substr(colon + 1)).value_or(0);
    const double seconds = steps * track.step * beatSeconds;
    // A number that can't be parsed has become 0 and fails here. Finish relies on this: a track
    // without length would repeat its notes for ever.
    if (!(seconds > 0 && track.seconds + seconds <= kLongestSound))
        line.Fail("\"{}\" has no sensible length. Write the number of steps after the colon, as in C5:1.5.", word);

    if (const std::string chord = word.substr(0, colon); chord != ".") {
        for (const auto part : std::views::split(chord, '+')) {
            const std::string_view tone(part.begin(), part.end());
            const size_t arrow = tone.find('>');
            const float pitch = ParsePitch(line, tone.substr(0, arrow));
            const float endPitch = arrow == tone.npos ? pitch : ParsePitch(line, tone.substr(arrow + 1));
            track.notes.push_back({track.instrument, track.seconds, seconds, pitch, endPitch, track.level, track.pan});
        }
    }
    track.seconds += seconds;
}

class Recipe
{
public:
    explicit Recipe(const SoundKind& kind) : mScore{.loops = kind.loops, .room = kind.room, .loudness = kind.loudness}
    {
    }

    void ReadSettings(Line& line)
    {
        while (!line.AtEnd()) {
            if (line.Take("tempo"))
                mBeatSeconds = 60 / line.Value("the tempo in beats a minute", 20, 2000);
            else if (line.Take("length"))
                mScore.seconds = line.Value("the length in seconds", 0.02, kLongestSound);
            else if (line.Take("room"))
                mScore.room = line.Value("the amount of echo", 0, 1);
            else if (line.Take("level"))
                mScore.loudness *= line.Value("the level", 0.01, 2);
            else
                line.ExpectEnd();
        }
    }

    void ReadTrack(Line& line)
    {
        // A line that begins with "|" goes on with the last track and keeps its step, level and
        // pan. Further along a line, "|" is skipped as a mere bar line.
        if (mTracks.empty() || !line.Take("|"))
            mTracks.push_back({&line.OneOf(kInstruments, "instrument")});
        for (Track& track = mTracks.back(); !line.AtEnd();) {
            if (line.Take("step"))
                track.step = line.Value("the step in beats", 0.005, 64);
            else if (line.Take("level"))
                track.level = line.Value("the level", 0, 4);
            else if (line.Take("pan"))
                track.pan = line.Value("the side", -1, 1);
            else if (!line.Take("|"))
                ReadStep(line, track, mBeatSeconds);
        }
    }

    /// In what loops, short tracks repeat until the longest has ended.
    Score Finish(const Line& heading) const
    {
        // This also holds if there are no tracks at all, so the search for the longest one below
        // never meets an empty list.
        if (std::ranges::all_of(mTracks, [](const Track& track) { return track.notes.empty(); }))
            heading.Fail("this sound has no notes. Add a track such as \"bell C5 E5\".");
        Score score = mScore;
        if (score.loops && !score.seconds)
            score.seconds = std::ranges::max(mTracks, {}, &Track::seconds).seconds;
        for (const Track& track : mTracks) {
            for (Note note : track.notes) {
                if (!score.loops)
                    score.notes.push_back(note);
                // In a loop of 8 s, a track of 2 s puts its note at 0.5 s also at 2.5, 4.5 and 6.5
                // s. The tiny margin drops a repeat that rounding has left just short of the end,
                // which would double the note at the start.
                for (; score.loops && note.start < *score.seconds - 1e-6; note.start += track.seconds)
                    score.notes.push_back(note);
            }
        }
        return score;
    }

private:
    Score mScore;
    double mBeatSeconds = 1;
    std::vector<Track> mTracks;
};

// Takes the line by value, so the word is consumed in a copy and the heading can still be read in
// full.
bool StartsSound(Line line)
{
    return std::ranges::any_of(kSoundKinds, [&](const SoundKind& kind) { return line.Take(kind.name); });
}

} // namespace

void MakeSounds(Job& job)
{
    std::vector<std::string> names;
    std::vector<Piece> pieces;
    std::vector<Line> lines = ReadLines(job, job.Source());
    for (auto line = lines.begin(); line != lines.end();) {
        Line& heading = *line;
        std::string key = "sound " + heading.Rest();
        Recipe recipe(heading.OneOf(kSoundKinds, "kind of sound"));
        names.push_back(heading.NewName(names));
        recipe.ReadSettings(heading);
        for (++line; line != lines.end() && !StartsSound(*line); ++line) {
            key += "\n" + line->Rest();
            recipe.ReadTrack(*line);
        }
        // Finish runs at once, so its complaint comes while the source is read. The synthesis
        // waits in the closure, which owns its score.
        pieces.push_back(
            {heading.Place(), key, [score = recipe.Finish(heading)] { return Synthesise(score).OggVorbis(); }});
    }
    auto name = names.begin();
    // Clips find their names by position alone, so both lists must keep the same order.
    for (std::string& clip : CachedApart(pieces))
        job.Write(*name++ + ".ogg", std::move(clip));
}

Score ReadEffect(Line& line)
{
    // No settings are read here, so a beat lasts one second.
    Recipe recipe(kSoundKinds[0]);
    recipe.ReadTrack(line);
    return recipe.Finish(line);
}

} // namespace content
