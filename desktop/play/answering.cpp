/*
 * Lets a playthrough answer the running game's questions without spelling out the moves. The
 * answer verb looks up the current wish again and again and has Answerer::Fulfil play the moves
 * for a right or wrong answer, until enough questions are answered or a check passes. Waiting is
 * done by LookUntil, which lets the app run on between looks. Limits on time and repeats turn a
 * game that is stuck into a failure.
 */
#include "desktop/play/answering.h"

#include "desktop/play/player.h"
#include "engine/time/clock.h"

namespace desk {

using namespace engine;

namespace {

constexpr double kSecondsBetweenLooks = 0.1;
constexpr double kMostSecondsToNotice = 2, kMostSecondsForButton = 30, kMostSecondsUnasked = 180;
constexpr double kMostSecondsOfAnswering = 3600;
constexpr int kMostRepeatsOfWish = 30;

/// Plays on until it holds; false if the time runs out first.
bool LookUntil(double seconds, const std::function<bool()>& holds)
{
    // The condition is tested before the clock, so it gets at least one look, and another after
    // the last pause.
    for (const double end = Clock::RealTime() + seconds; !holds(); PassSeconds(kSecondsBetweenLooks))
        if (Clock::RealTime() >= end)
            return false;
    return true;
}

/// Why the check of these words fails; empty if it passes.
std::string FailureOfCheck(Words words)
{
    // Outside the try, so that a failure to find the verb ends the step instead of passing for a
    // check that doesn't hold yet. The words are a copy, which lets the caller repeat the check.
    const Verb& check = TakeVerb(words, "check ");
    try {
        RunVerb(check, words);
        return {};
    } catch (const Failure& failure) {
        return failure.what();
    }
}

void AnswerQuestions(Words& words)
{
    const bool rightly = words.OneOf({"wrong", "right"});
    Answerer answerer{[](const std::string& line) { Player::Get().PlayStep(ReadStep(line, "answer")); }};
    int questionsLeft = 1;
    // The check takes all remaining words with it, and the number of questions is set so high that
    // only the check ends the loop.
    if (words.Take("until"))
        answerer.isOver = [check = std::exchange(words, Words(""))] { return FailureOfCheck(check).empty(); },
        questionsLeft = std::numeric_limits<int>::max();
    else if (words.Take("times"))
        questionsLeft = words.Integer();

    const double latestEnd = Clock::RealTime() + kMostSecondsOfAnswering;
    Wish wish, lastWish;
    // Chores don't count. With "times 2", a chore, a question, a chore and a question leave 2, 1,
    // 1 and 0.
    for (int repeats = 0; questionsLeft > 0; questionsLeft -= wish.isQuestion) {
        // The look itself stores the wish it finds. One without moves for a right answer means
        // that the game wants nothing at present.
        if (!LookUntil(kMostSecondsUnasked, [&] { return answerer.isOver() || !(wish = CurrentWish()).right.empty(); }))
            Fail("Nothing was asked for {} s in {}: \"{}\"", kMostSecondsUnasked, Scene::Name(), wish.sentence);
        if (answerer.isOver())
            return;
        // The exchange stores this wish and gives back the one before. The same wish is fulfilled
        // up to 30 times in a row; when it comes for the 31st time, the step fails.
        repeats = std::exchange(lastWish, wish) == wish ? repeats + 1 : 0;
        if (repeats == kMostRepeatsOfWish || Clock::RealTime() > latestEnd)
            Fail("The game keeps asking: \"{}\"", wish.sentence);
        if (const std::string missed = answerer.Fulfil(wish, rightly); !missed.empty())
            throw Failure(missed);
    }
}

void CheckWish(Words& words)
{
    if (const std::string sentence = CurrentWish().sentence; !Matches(words.Rest(), sentence))
        Fail("The game says \"{}\"", sentence);
}

void CheckAsked(Words&)
{
    if (const Wish wish = CurrentWish(); !wish.isQuestion)
        Fail("No question is open; the game says \"{}\"", wish.sentence);
}

const Verb kAnswer{"answer", "right|wrong [times N | until CHECK]",
                   "does the game's chores until it asks a question, and answers that", Verb::Look, AnswerQuestions};

const Verb kCheckWish{"check wish", "SENTENCE", "the game's line under the table; * stands for anything", Verb::Look,
                      CheckWish};

const Verb kCheckAsked{"check asked", "", "the game waits for an answer", Verb::Look, CheckAsked};

} // namespace

std::string Answerer::Fulfil(const Wish& wish, bool rightly) const
{
    for (const std::string& move : rightly ? wish.right : wish.wrong) {
        const Step step = ReadStep(move, "answer");
        const bool taps = step.verb->name == "tap", waits = step.verb->name == "wait until";
        // The check that must pass before the move is made: "tap Door" waits for "tappable Door",
        // while "wait until" brings its own check. Other moves are ready at once.
        const Words awaited((taps ? "tappable " : "") + Words(step.words).Rest());
        std::string missed;
        const auto isReady = [&] { return isOver() || !(taps || waits) || (missed = FailureOfCheck(awaited)).empty(); };
        if (!LookUntil(kMostSecondsForButton, isReady))
            return fmt::format("`{}` has waited {} s: {}", move, kMostSecondsForButton, missed);
        if (isOver())
            return {};
        play(move);
    }
    // The result is ignored on purpose: a wish that stays the same is no failure here, but is
    // counted as a repeat by AnswerQuestions.
    LookUntil(kMostSecondsToNotice, [&] { return isOver() || CurrentWish().right != wish.right; });
    return {};
}

} // namespace desk
