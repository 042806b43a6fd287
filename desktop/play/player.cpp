/*
 * Runs the steps of a playthrough in order on the Program, while a trace listener stamps each line
 * with the time and hands it to the judge. PlayStep runs one verb, and Blame adds the step's place
 * to whatever fails in it. Verbs let the app run through PassFrames and PassSeconds, which find
 * the Player by Get and check the bans after each frame.
 */
#include "desktop/play/player.h"

#include "desktop/app/program.h"
#include "desktop/app/trace.h"
#include "engine/base/random.h"
#include "engine/device/device.h"
#include "engine/time/clock.h"

namespace desk {

Player::Player(Rules rules) : rules(rules)
{
    sInstance = this;
    if (rules.seed)
        engine::SeedRandom(*rules.seed);
    if (!rules.failsOnErrors)
        judge.Allow("*");
    ListenToTrace([this](std::string line) {
        // Before the judge, because the line is moved away there.
        if (onTraceLine)
            onTraceLine(line);
        judge.Add({engine::Clock::RealTime(), std::move(line)});
    });
}

Player::~Player()
{
    // The listener holds a pointer to this Player and must not outlive it.
    ListenToTrace(nullptr);
    sInstance = nullptr;
}

Player& Player::Get()
{
    if (!sInstance)
        engine::Fail("No playthrough is running");
    return *sInstance;
}

std::optional<size_t> Player::Play(const std::vector<Step>& steps, size_t first)
{
    for (size_t place = 0; place < steps.size(); ++place) {
        const Step& step = steps[place];
        if (place >= first)
            Blame(step, [&] { PlayStep(step); });
        else if (step.verb->kind == Verb::Lasting || step.verb->kind == Verb::Rule)
            Blame(step, [&] { RunVerb(*step.verb, step.words); });
        if (wantsRestart)
            return unfinished.empty() ? place + 1 : place;
    }
    // For playthroughs none of whose lines has started the app.
    Program::Get().StartApp();
    return std::nullopt;
}

void Player::PlayStep(const Step& step)
{
    Program& program = Program::Get();
    const Verb& verb = *step.verb;
    if (verb.kind == Verb::SetUp && program.HasStarted())
        engine::Fail("\"{}\" belongs before the first line that starts the app", verb.name);
    if (verb.StartsApp())
        program.StartApp();

    // Asked after StartApp, so the verb that starts the app can itself count as a move.
    const bool isMove = program.HasStarted() && verb.kind != Verb::Look && verb.kind != Verb::Rule;
    if (isMove) {
        // What came before the move can't meet an expectation after it, and unexpected errors
        // among it fail now.
        judge.PassAll();
        PrintInTrace("> " + step.text);
    }
    // Noted before and after the verb: the first excuses a sentence cut early in the move, the
    // second one cut shortly after it.
    if (isMove)
        judge.NoteMove(engine::Clock::RealTime());
    RunVerb(verb, step.words);
    judge.CheckBans();
    if (isMove)
        judge.NoteMove(mark = engine::Clock::RealTime());
}

void Player::Finish(const std::vector<Step>& steps)
{
    if (!steps.empty())
        Blame(steps.back(), [this] { judge.CheckBans(), judge.PassAll(); });
}

void Player::Blame(const Step& step, const std::function<void()>& work)
{
    try {
        work();
    } catch (const std::exception& exception) {
        const TraceLine* error = judge.FirstError();
        engine::Fail("{}: {}\n  {}{}", step.place, step.text, exception.what(),
                     error ? fmt::format("\n  Perhaps because at {:.3f} came: {}", error->time, error->text) : "");
    }
}

void PassFrames(int count)
{
    if (engine::Device::IsPaused())
        engine::Fail("The app is paused");
    Player& player = Player::Get();
    for (; count > 0; --count) {
        Program::Get().Step(player.frameSeconds);
        player.judge.CheckBans();
    }
}

void PassSeconds(double seconds)
{
    const double end = engine::Clock::RealTime() + seconds;
    // The slack keeps a rounding error just short of the end from costing another frame.
    while (engine::Clock::RealTime() + engine::Clock::kSlack < end)
        PassFrames();
}

} // namespace desk
