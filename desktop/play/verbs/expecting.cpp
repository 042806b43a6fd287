// Waiting, and what must and must not come in the trace.

#include "desktop/play/player.h"
#include "engine/base/failure.h"
#include "engine/time/clock.h"

namespace desk {
namespace {

using namespace engine;

/// For what is awaited without a time of its own.
constexpr double kPatienceSeconds = 60;

double SecondsOf(Words& words)
{
    const double seconds = words.Number();
    if (seconds < 0)
        Fail("A time cannot be negative");
    return seconds;
}

std::string PatternOf(Words& words)
{
    if (words.Done())
        Fail("The line of the trace is missing, such as: scene 03.Home");
    return words.Rest();
}

void Expect(Words& words)
{
    Player& player = Player::Get();
    std::optional<double> earliest;
    // Without a time of its own the patience counts from now, while the limit counts from the
    // mark. With the mark 5 s back the line may come up to 65 s after it. A mark that lies ahead
    // of the clock counts as 0 s back.
    double latest = std::max(Clock::RealTime() - player.mark, 0.) + kPatienceSeconds;
    if (words.Take("within")) {
        latest = SecondsOf(words);
    } else if (words.Take("after")) {
        earliest = SecondsOf(words);
        // The line may come this many frames after the time, or one if nothing is said. At 60
        // frames a second "after 2" allows 2 to about 2.017 s, and "after 2 late 3" up to 2.05 s.
        latest = *earliest + (words.Take("late") ? words.Integer() : 1) * player.frameSeconds;
    }
    const std::string pattern = PatternOf(words);

    std::optional<TraceLine> line;
    // The trace is asked before the clock, so a line that is already there is taken without
    // another frame. Its own time is then judged below.
    while (!(line = player.judge.Take(pattern))) {
        if (Clock::RealTime() - player.mark > latest + Clock::kSlack)
            Fail("It has not come within {:.3f} s of {:.3f}", latest, player.mark);
        PassFrames();
    }
    const double took = line->time - player.mark;
    if (earliest && took < *earliest - Clock::kSlack)
        Fail("It came early, after {:.3f} s, at {:.3f}", took, line->time);
    if (took > latest + Clock::kSlack)
        Fail("It came late, after {:.3f} s, at {:.3f}", took, line->time);
    // The next expectation counts from the time of the line, not from the frame in which it was
    // found.
    player.mark = line->time;
}

void WaitUntil(Words& words)
{
    // With the prefix, "wait until came X" finds the verb "check came".
    const Verb& check = TakeVerb(words, "check ");
    // Empties the caller's words, because RunVerb would fail on any left over after this verb. The
    // copy stays whole, so every try reads the same words from their start.
    const Words what = std::exchange(words, Words(""));
    // The end is fixed once, and a frame passes only after a failed try. A check that holds
    // already therefore returns before the app moves on.
    for (const double end = Clock::RealTime() + kPatienceSeconds;; PassFrames()) {
        try {
            return RunVerb(check, what);
        } catch (const Failure& failure) {
            if (Clock::RealTime() >= end)
                Fail("Still after {} s: {}", kPatienceSeconds, failure.what());
        }
    }
}

void Wait(Words& words)
{
    const double count = SecondsOf(words);
    // Frames are whole, so a fraction is cut off: "wait 2.9 frames" plays 2.
    if (words.Take("frames") || words.Take("frame"))
        PassFrames(int(count));
    else
        PassSeconds(count);
}

void NeverFor(Words& words)
{
    const double seconds = SecondsOf(words);
    // Read before any time passes, so a line without a pattern fails at once. The trace is
    // searched a single time, after the whole wait, so a forbidden line is reported only at the
    // end.
    const std::string pattern = PatternOf(words);
    PassSeconds(seconds);
    if (const TraceLine* line = Player::Get().judge.Find(pattern))
        Fail("At {:.3f} came: {}", line->time, line->text);
}

void CheckCame(Words& words)
{
    if (!Player::Get().judge.Find(PatternOf(words)))
        Fail("It has not come");
}

const Verb kCheckCame{"check came", "LINE", "this line has come since the last move or expected line", Verb::Look,
                      CheckCame};

const Verb kExpect{"expect", "[within SECONDS | after SECONDS [late FRAMES]] LINE",
                   "plays on until this line of the trace comes; * stands for anything", Verb::Look, Expect};

const Verb kWait{"wait", "SECONDS | N frames", "lets time pass", Verb::Look, Wait};

const Verb kWaitUntil{"wait until", "CHECK", "plays on until \"check CHECK\" would pass", Verb::Look, WaitUntil};

const Verb kNever{"never", "LINE", "this must not come, from the last move or expected line on", Verb::Rule,
                  [](Words& words) { Player::Get().judge.Ban(PatternOf(words)); }};

const Verb kNeverCutOff{
    "never cut off", "",
    "from here on every sentence is heard out, unless there was a move, a pause or a new scene in the "
    "two seconds before",
    Verb::Rule, [](Words&) { Player::Get().judge.BanCuts(true); }};

const Verb kNeverFor{"never for", "SECONDS LINE", "the same, but only while so much time passes", Verb::Look, NeverFor};

const Verb kAllow{"allow", "LINE", "this error line may come from now on; or ends a \"never\" of the same words",
                  Verb::Rule, [](Words& words) { Player::Get().judge.Allow(PatternOf(words)); }};

} // namespace
} // namespace desk
