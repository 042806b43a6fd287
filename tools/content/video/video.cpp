/*
 * Turns a storyboard into the bytes of a WebM film. A text script of the board goes to the cache
 * along with a callback that does the rendering. The callback mixes effects and speech into one
 * track, saves that in a scratch folder, then pipes raw frames to an ffmpeg process, which joins
 * the two. The sound file has to be complete before ffmpeg starts, since it is one of its inputs.
 */
#include "tools/content/video/video.h"

#include <algorithm>
#include <cmath>
#include <csignal>

#include <glib.h>

#include "tools/content/frame/cache.h"
#include "tools/content/frame/disk.h"
#include "tools/content/speech/reader.h"
#include "tools/content/speech/speech.h"
#include "tools/content/video/film.h"

namespace content {

namespace {

constexpr int kFramesASecond = 25;
constexpr double kFadeSeconds = 0.7;

// A program and not its libraries, which every run would have to load. One thread and "bitexact" give the same bytes.
constexpr const char* kEncoder =
    "ffmpeg -v error -f rawvideo -pixel_format bgra -video_size {0}x{1} -framerate {2} -i - -i {3}/sound.ogg "
    "-c:v libvpx -pix_fmt yuv420p -deadline realtime -cpu-used -8 -threads 1 -b:v 1M -qmin 8 -qmax 24 -g 100 "
    "-c:a copy -fflags +bitexact -flags +bitexact -map_metadata -1 {3}/video.webm";

/// What would ring on beyond the film fades towards its end.
void EndWithin(Wave& effect, double seconds)
{
    if (effect.Seconds() <= seconds)
        return;
    effect.SetSeconds(seconds);
    // With 0.4 s of film left the fade takes all 0.4 s, not 0.7, so it never reaches back past the
    // effect's first sample.
    const size_t fading = std::min(kFadeSeconds, seconds) * effect.rate;
    // Counts back from the end: the last sample is multiplied by 0, and earlier ones by factors
    // rising towards 1.
    for (std::vector<float>& channel : effect.channels)
        for (size_t i = 0; i < fading; ++i)
            channel.rbegin()[i] *= float(i) / fading;
}

Wave SoundTrackOf(const Storyboard& board)
{
    Wave track{kSynthesiserRate, {{}}};
    track.SetSeconds(board.seconds);
    for (const auto& [start, score] : board.effects) {
        Wave effect = Synthesise(score);
        // An effect starting at 9 s in a 10 s film may last 1 s. Sentences get no such cut or
        // fade.
        EndWithin(effect, board.seconds - start);
        track.Add(effect, start);
    }
    for (const auto& [start, sentence] : board.sentences)
        track.Add(Speak(sentence, kSpeakers[0]), start);
    return track;
}

std::string WebmOf(const Storyboard& board)
{
    const ScratchFolder scratch;
    WriteFile(scratch.path / "sound.ogg", SoundTrackOf(board).OggVorbis());

    Film film(board);
    const int width = film.FrameAt(0).Width(), height = film.FrameAt(0).Height();
    g_autofree char* folder = g_shell_quote(scratch.path.c_str());
    // If ffmpeg quits early, writing to its pipe would otherwise kill this process before the exit
    // status could be checked.
    signal(SIGPIPE, SIG_IGN);
    std::unique_ptr<FILE, decltype(&pclose)> encoder(
        popen(fmt::format(kEncoder, width, height, kFramesASecond, folder).c_str(), "w"), pclose);
    // 2.5 s gives 62.5, rounded to 63 frames, the last of them taken at 2.48 s.
    for (int frame = 0; encoder && frame < std::lround(board.seconds * kFramesASecond); ++frame)
        fwrite(film.FrameAt(double(frame) / kFramesASecond).Pixels(), 4, width * height, encoder.get());
    // Closing waits for ffmpeg to finish the file read below. release() keeps the deleter from
    // closing the pipe a second time.
    if (!encoder || pclose(encoder.release()) != 0)
        throw std::runtime_error("ffmpeg has failed; its reason is above.");
    return ReadFile(scratch.path / "video.webm").value();
}

/// All that is seen and heard, and when.
std::string ScriptOf(const Storyboard& board)
{
    // The script stands for the board in the cache, so a new field that alters picture or sound
    // must be written here too.
    std::string script = fmt::format("video {}\n{}\n{}\n", board.seconds, board.picture, board.hand);
    for (const auto& [verb, layer, start, seconds, by] : board.cues)
        script += fmt::format("{} {} {} {} {} {}\n", start, int(verb), layer, seconds, by.x, by.y);
    for (const auto& [start, sentence] : board.sentences)
        script += fmt::format("{} {}\n", start, TranscriptOf(sentence));
    // Notes get film time: one at 0.5 s in a score starting at 2 s is written as 2.5.
    for (const auto& [start, score] : board.effects)
        for (const Note& note : score.notes)
            script += fmt::format("{} {} {} {} {} {} {}\n", start + note.start, note.instrument->name, note.seconds,
                                  note.pitch, note.endPitch, note.level, note.pan);
    return script;
}

} // namespace

void MakeVideo(Job& job)
{
    job.Write(job.Stem() + ".webm", VideoOf(ReadStoryboard(job), job.Source()));
}

std::string VideoOf(const Storyboard& board, const std::string& place)
{
    return CachedApart({{place, ScriptOf(board), [&] { return WebmOf(board); }}})[0];
}

} // namespace content
