/*
 * Reads the script of a film line by line into a storyboard: its picture, hand and length, and
 * what is said, played and shown at which time. Lines are checked against what was read before
 * them, so the picture and the length must stand above the lines that use them.
 */
#include "tools/content/video/storyboard.h"

#include <algorithm>

#include "tools/content/pictures/svg.h"
#include "tools/content/sound/recipes.h"
#include "tools/content/speech/reader.h"
#include "tools/content/speech/speech.h"

namespace content {

namespace {

struct CueName
{
    std::string_view name;
    Cue::Verb verb;
};

constexpr CueName kCueNames[] = {{"draw", Cue::Draw}, {"show", Cue::Show}, {"hide", Cue::Hide}, {"move", Cue::Move}};
constexpr double kLongestVideo = 300;

Cue ReadCue(Line& line, double start, const pugi::xml_document& picture)
{
    // Braces evaluate from left to right, so the verb is read before the id.
    Cue cue{line.OneOf(kCueNames, "cue (besides say and play)").verb, line.Word("the layer's id"), start};
    // Just the elements directly in the svg count, as Film makes its layers from these.
    if (!picture.child("svg").find_child_by_attribute("id", cue.layer.c_str()))
        line.Fail("no element directly in the picture's <svg> has the id \"{}\". Name the picture first, and one of "
                  "its layers here.",
                  cue.layer);
    cue.seconds = line.Value("the time it takes", 0, kLongestVideo);
    if (cue.verb == Cue::Move)
        cue.by = {line.Value("the way to the right", -9999, 9999), line.Value("the way down", -9999, 9999)};
    return cue;
}

} // namespace

double Cue::ProgressAt(double time) const
{
    // The end is tested first, so a cue of 0 s jumps to 1 at its start and never divides by 0. A
    // cue from 2 s that takes 4 s is at 0.25 at 3 s.
    return time >= start + seconds ? 1 : time <= start ? 0 : (time - start) / seconds;
}

Storyboard ReadStoryboard(Job& job)
{
    Storyboard board;
    pugi::xml_document picture;
    std::optional<Reader> reader;
    for (Line& line : ReadLines(job, job.Source())) {
        const auto readSvg = [&] {
            return ReadSvg(job, job.Resolve(job.Source(), line.Number(), line.Word("the SVG")));
        };
        if (line.Take("picture")) {
            board.picture = TextOf(picture = readSvg());
        } else if (line.Take("hand")) {
            board.hand = TextOf(readSvg());
        } else if (line.Take("length")) {
            board.seconds = line.Value("the length in seconds", 0.1, kLongestVideo);
        } else {
            const double start = line.Value("a time within the length stated above", 0, board.seconds);
            if (line.Take("say")) {
                if (!reader)
                    reader.emplace(job);
                Sentence sentence = reader->Read(line);
                // At 5 s, a sentence of 4 s would end at 9 s, too late for a length of 8. It may
                // end exactly with the film.
                if (const double end = start + SpeakingTimeOf(sentence).calm; end > board.seconds)
                    line.Fail("this is spoken until {:.1f} s. Say it sooner, or raise the length.", end);
                board.sentences.emplace_back(start, std::move(sentence));
                // The sentence is the whole rest of the line, so there is no end to check.
                continue;
            }
            if (line.Take("play"))
                board.effects.emplace_back(start, ReadEffect(line));
            else
                board.cues.push_back(ReadCue(line, start, picture));
        }
        line.ExpectEnd();
    }
    if (board.picture.empty() || board.seconds == 0)
        job.Fail(0, "begin with two lines such as \"picture _apple.svg\" and \"length 8\".");
    // Film goes by the order of the cues. The sort is stable, so of two show or hide cues for a
    // layer with the same start, the one written later decides.
    std::ranges::stable_sort(board.cues, {}, &Cue::start);
    return board;
}

} // namespace content
