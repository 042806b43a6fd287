// The life of the app, and the device and clock it lives on.

#include <ctime>

#include "desktop/app/program.h"
#include "desktop/play/player.h"
#include "engine/base/random.h"
#include "engine/device/device.h"
#include "engine/scene/scene.h"
#include "engine/time/answers.h"
#include "engine/time/clock.h"
#include "foundation/app/consent.h"

namespace desk {
namespace {

using namespace engine;

void OpenScene(Words& words)
{
    // Given before the load, so the scene already finds the consent when it comes up.
    Zelto::Consent::Give();
    Scene::Load(words.Text());
    PassFrames();
}

void SetDate(Words& words)
{
    const std::string text = words.Rest();
    std::tm time{};
    const char* end = strptime(text.c_str(), "%Y-%m-%d %H:%M:%S", &time);
    // strptime returns null where the text does not fit, and otherwise the place after what it
    // read. Anything left there, such as a time zone, is refused too.
    if (!end || *end)
        Fail("\"{}\" is no time such as 2026-03-01 18:30:00", text);
    // timegm takes the fields as UTC, where mktime would apply the zone of the computer that runs
    // the playthrough. The clock counts milliseconds.
    Clock::SetUtc(std::int64_t(timegm(&time)) * 1000);
}

double PositiveNumber(Words& words)
{
    const double number = words.Number();
    // Zero is refused as well, since "fps" divides by this number.
    if (number <= 0)
        Fail("The number must be above 0");
    return number;
}

void Return(Words& words)
{
    if (!Device::IsPaused())
        Fail("The app is not paused");
    // The clock is moved while the app is still paused, so it wakes up to the later date. "after
    // 2.5" adds 2500 ms; without "after" the date is left alone here.
    if (words.Take("after"))
        Clock::SetUtc(Clock::UtcMilliseconds() + std::int64_t(PositiveNumber(words) * 1000));
    Device::SetPaused(false);
}

void ScriptNumbers(Words& words)
{
    // The first number is read without asking whether there is one, so the list handed on has at
    // least one entry.
    std::vector<double> numbers{words.Number()};
    while (!words.Done())
        numbers.push_back(words.Number());
    ScriptRandom(numbers);
}

void SetGravity(Words& words)
{
    // "none" takes only the gyroscope away; the last gravity stays stored.
    Device::hardware.hasGyroscope = !words.Take("none");
    // Inside braces the three numbers are read from left to right, as X, Y and Z.
    if (Device::hardware.hasGyroscope)
        Device::hardware.gravity = {float(words.Number()), float(words.Number()), float(words.Number())};
}

void DelayAnswers(Words& words)
{
    // Read before the call below, because the order of arguments in a call is not fixed.
    const std::string source = words.Text();
    SetAnswerDelay(source, words.Number());
}

// Nothing to run: being a Look is what starts the app.
const Verb kStart{"start", "", "starts the app, as any move, wait or check does", Verb::Look, [](Words&) {}};

const Verb kOpen{"open", "SCENE",
                 "opens a scene directly, whatever was up, as if a parent had agreed to the privacy policy", Verb::Move,
                 OpenScene};

const Verb kPause{"pause", "", "sends the app to the background, where no frames run", Verb::Move,
                  [](Words&) { Device::SetPaused(true); }};

const Verb kReturn{"return", "[after SECONDS]", "brings it back; the date has moved on", Verb::Move, Return};

// Only sets a flag on the player; the app does not end inside the verb.
const Verb kRestart{"restart", "", "ends the app; the next lines set up and start a new process on the same data",
                    Verb::Move, [](Words&) { Player::Get().wantsRestart = true; }};

const Verb kDate{"date", "YYYY-MM-DD HH:MM:SS", "sets the clock, in UTC", Verb::Setting, SetDate};

// The offset is in whole minutes, so 5.5 hours become 330.
const Verb kZone{"zone", "HOURS", "local time is so far ahead of UTC", Verb::Lasting,
                 [](Words& words) { Clock::SetUtcOffset(int(words.Number() * 60)); }};

// Kept as the length of a frame: 50 frames a second are 0.02 s.
const Verb kFrameRate{"fps", "N", "frames a second; 60 unless said", Verb::Lasting,
                      [](Words& words) { Player::Get().frameSeconds = 1 / PositiveNumber(words); }};

// Steps the program directly, because PassFrames takes a count of frames and no length.
const Verb kHitch{"hitch", "SECONDS", "one frame of this length", Verb::Look,
                  [](Words& words) { Program::Get().Step(PositiveNumber(words)); }};

const Verb kDelay{"delay", "SOURCE SECONDS", "the answers of a source, such as worker, fall due later", Verb::Setting,
                  DelayAnswers};

const Verb kSeed{"seed", "N", "seeds the random numbers", Verb::Lasting, [](Words& words) {
                     // Read even where the rules bring a seed that outranks it, since a word left
                     // unread would fail the verb.
                     const int seed = words.Integer();
                     SeedRandom(Player::Get().rules.seed.value_or(seed));
                 }};

const Verb kRandom{"random", "NUMBER...", "the next draws give these, brought into their range", Verb::Setting,
                   ScriptNumbers};

const Verb kProcessors{"processors", "N", "8 unless said", Verb::Lasting,
                       [](Words& words) { Device::hardware.processorCount = words.Integer(); }};

const Verb kGravity{"gravity", "X Y Z | none", "what the gyroscope reads; upright is 0 -1 0", Verb::Lasting,
                    SetGravity};

} // namespace
} // namespace desk
