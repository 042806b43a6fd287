// Random play: a monkey plays in rounds, and after each round has to find its way home. See docs/playthroughs.md.

#include <algorithm>
#include <set>

#include <fmt/format.h>

#include "desktop/app/program.h"
#include "desktop/app/trace.h"
#include "desktop/play/player.h"
#include "desktop/play/random/growth.h"
#include "desktop/play/random/monkey.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/input/finger.h"
#include "engine/scene/scene.h"
#include "engine/storage/json.h"
#include "engine/time/clock.h"

namespace desk {
namespace {

using namespace engine;
using Mood = Monkey::Mood;

// A round is a few spells of one mood each, so that wild ones also strike where only keen ones get to.
constexpr double kLongestWildSeconds = 20, kLongestKeenSeconds = 40;
constexpr double kShareOfKeenSpells = 0.6;
constexpr double kShareOfLastSpells = 0.25, kShareOfLastSpellsInLevel = 0.04;
/// Of the rounds: those at whose end the system kills the app, wherever it stands.
constexpr double kShareOfKills = 0.08;

/// A cache that fills late looks like a leak, until it is full. So a doubt makes the play up to so many times as long.
constexpr int kMostTimesAsLong = 4;

/// On a slow device a few wrong turns into a level use up the usual time, which is bad luck and no fault. So the device
/// then gets its speed back, and the monkey so much time that only a dead end keeps it from home.
constexpr double kUsualSecondsToGetHome = 180, kMostSecondsToGetHome = 900;
constexpr double kMostSecondsWithoutTappable = 60;
constexpr std::string_view kHomeButton = "StartGameBtn";

constexpr double kSecondsBetweenPictures = 15;
constexpr int kScreenPixelsInPicturePixel = 8;

constexpr std::string_view kPageNames[] = {"*Page", "*LevelDialog", "*Dialog(Clone)", "*UI*", "Collect", "Video"};

/// What outlives a restart.
struct Tour
{
    int restarts = 0;
    double secondsPlayed = 0;
    /// Scenes, and as SCENE/PAGE the pages on which something could be tapped.
    std::vector<std::string> reached;
    FIELDS(restarts, secondsPlayed, reached)
};

Tour sTour;

/// The part of a random play that one process plays.
class RandomPlay
{
public:
    RandomPlay(const Monkey::Character& character, bool isPatient, bool draws)
        : mMayQuit(character.mayQuit), mIsPatient(isPatient), mDraws(draws),
          mMonkey(character, [this](const std::string& line) { Say(line); })
    {
    }

    /// False if the app has to start again first.
    bool PlayUntil(double seconds)
    {
        GrowthWatch::Verdict verdict;
        for (int times = 1; times <= kMostTimesAsLong; ++times) {
            PlayRounds(seconds * times);
            verdict = mGrowth.Judge();
            if (mHasEnded || (verdict.growth.empty() && (verdict.canTell || mMayQuit)))
                break;
        }
        Player::Get().judge.PassAll();
        mGrowth.Report();
        if (!verdict.growth.empty() && !mHasEnded)
            throw Failure(verdict.growth);
        if (!verdict.canTell && !mMayQuit)
            Fail("It has stayed too short a time to tell whether memory grows");
        sTour.secondsPlayed = SecondsPlayed();
        return !mHasEnded;
    }

private:
    double SecondsPlayed() const { return sTour.secondsPlayed + Clock::RealTime() - mStart; }

    void PlayRounds(double end)
    {
        do {
            do
                PlaySpell(end);
            while (mIsPatient ? SecondsPlayed() < end && !mHasEnded
                              : !mMonkey.Chance(IsInLevel() ? kShareOfLastSpellsInLevel : kShareOfLastSpells));
            if (mMayQuit && SecondsPlayed() < end && mMonkey.Chance(kShareOfKills))
                mHasEnded = true;
            GoHome();
        } while (SecondsPlayed() < end && !mHasEnded);
    }

    void PlaySpell(double latestEnd)
    {
        const Mood mood = mMonkey.Chance(kShareOfKeenSpells) ? Mood::Keen : Mood::Wild;
        const double longest = mood == Mood::Keen ? kLongestKeenSeconds : kLongestWildSeconds;
        const double end = std::min(latestEnd, SecondsPlayed() + mMonkey.Between(0, longest));
        while (SecondsPlayed() < end && !mHasEnded)
            mMonkey.Move(mood, LookAround());
    }

    void Say(const std::string& line)
    {
        if (mHasEnded)
            return;
        try {
            Player::Get().PlayStep(ReadStep(line, "random play"));
            // On a slow device a sentence begins late, and so the next one cuts it.
            if (line.starts_with("delay worker "))
                Player::Get().judge.BanCuts(line.ends_with(" 0"));
        } catch (const Failure& failure) {
            if (!Device::HasQuit())
                Fail("Around the move `{}`: {}", line, failure.what());
        }
        mHasEnded = Device::HasQuit();
    }

    // Network, mirror and table stay as the round left them: the way out must not depend on any of these.
    void GoHome()
    {
        if (TapHomeward(kUsualSecondsToGetHome))
            return;
        Say("delay worker 0");
        if (TapHomeward(kMostSecondsToGetHome - kUsualSecondsToGetHome))
            return;
        Say("print tappables");
        Fail("{} s of tapping have not led home", kMostSecondsToGetHome);
    }

    /// False if the time has run out.
    bool TapHomeward(double seconds)
    {
        const double end = Clock::RealTime() + seconds;
        while (!mHasEnded) {
            const Monkey::Tappables tappables = LookAround();
            if (Scene::Name() == kHomeScene && std::ranges::count(tappables, kHomeButton, &Object::name)) {
                PrintInTrace("| home again");
                break;
            }
            if (Clock::RealTime() > end)
                return false;
            mMonkey.Move(Mood::Homeward, tappables);
        }
        return true;
    }

    Monkey::Tappables LookAround()
    {
        const Monkey::Tappables tappables = Finger::Tappables();
        if (!tappables.empty())
            mLastTappableTime = Clock::RealTime();
        else if (Clock::RealTime() > mLastTappableTime + kMostSecondsWithoutTappable)
            Fail("Nothing could be tapped for {} s", kMostSecondsWithoutTappable);

        const bool isNew = NotePlaces(tappables);
        if (mDraws && (isNew || Clock::RealTime() > mLastPictureTime + kSecondsBetweenPictures)) {
            mLastPictureTime = Clock::RealTime();
            Program::Get().PictureOfScreen(
                {Screen().width / kScreenPixelsInPicturePixel, Screen().height / kScreenPixelsInPicturePixel});
        }
        return tappables;
    }

    /// Whether one of them is new.
    static bool NotePlaces(const Monkey::Tappables& tappables)
    {
        std::set<std::string> places{Scene::Name()};
        for (Ref<Object> object : tappables)
            for (; object; object = object->Parent())
                if (std::ranges::any_of(kPageNames, [&](std::string_view page) { return Matches(page, object->name); }))
                    places.insert(Scene::Name() + "/" + object->name);
        places.insert(sTour.reached.begin(), sTour.reached.end());
        return std::exchange(sTour.reached, {places.begin(), places.end()}).size() < places.size();
    }

    const bool mMayQuit, mIsPatient, mDraws;
    const double mStart = Clock::RealTime();
    Monkey mMonkey;
    GrowthWatch mGrowth{mDraws};
    bool mHasEnded = false;
    double mLastTappableTime = mStart, mLastPictureTime = mStart;
};

void PlayAtRandom(Words& words)
{
    Player& player = Player::Get();
    const double seconds = words.Number();
    words.OneOf({"seed"});
    const int seed = player.rules.seed.value_or(words.Integer());
    Monkey::Character character{.mayQuit = !words.Take("staying")};
    const bool isPatient = words.Take("patient"), draws = !words.Take("unseen");
    if (words.Take("likes"))
        while (!words.Done() && !words.Take("shuns"))
            character.likes.push_back(words.Text());
    while (!character.likes.empty() && !words.Done())
        character.shuns.push_back(words.Text());

    sTour = player.unfinished.empty() ? Tour() : FromJson<Tour>(std::exchange(player.unfinished, ""));
    PrintInTrace(fmt::format("| seed {}, after {} restarts and {:.0f} s", seed, sTour.restarts, sTour.secondsPlayed));
    character.seed = RandomStream(std::uint64_t(seed) << 32 | sTour.restarts).Bits();
    SeedRandom(~character.seed);
    player.PlayStep(ReadStep("small fingers", "random play"));
    player.PlayStep(ReadStep("never cut off", "random play"));

    try {
        if (!RandomPlay(character, isPatient, draws).PlayUntil(seconds)) {
            ++sTour.restarts;
            player.unfinished = ToJson(sTour);
            return player.PlayStep(ReadStep("restart", "random play"));
        }
    } catch (const Failure& failure) {
        Fail("With --seed {}, after {} restarts, at {:.3f} in {}: {}", seed, sTour.restarts, Clock::RealTime(),
             Scene::Name(), failure.what());
    }
    for (const std::string& place : sTour.reached)
        PrintInTrace("| reached " + place);
}

void CheckReached(Words& words)
{
    while (!words.Done()) {
        const std::string place = words.Text();
        // Another seed need not come by the same places.
        if (!Player::Get().rules.seed &&
            std::ranges::none_of(sTour.reached, [&](const std::string& reached) { return Matches(place, reached); }))
            Fail("The random play has not reached {}; try it with other seeds", place);
    }
}

const Verb kRandomPlay{"random play", "SECONDS seed N [staying] [patient] [unseen] [likes OBJECT... [shuns OBJECT...]]",
                       "taps, types and disturbs at random, and ends at home; staying, it never ends the app; patient, "
                       "it goes home only at the end; unseen, it draws nothing",
                       Verb::Move, PlayAtRandom};

const Verb kCheckReached{"check reached", "SCENE[/PAGE]...", "the last random play came by all of these", Verb::Look,
                         CheckReached};

} // namespace
} // namespace desk
