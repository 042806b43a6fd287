// Whole families: two or three tablets play with all nine saves that the cloud keeps. Their clocks are wrong, answers
// come late, odd or never, the line is dead for hours, and tablets die at any moment. In the end all that was ever done
// must be on every tablet, once. In every other family a tablet on an old version writes now and then, without looking.
//
//     ZELTO_LIVES=1000 ZELTO_FIRST_LIFE=1 build/desk/zelto-tests --gtest_filter=Families.*

#include <set>

#include "engine/base/random.h"
#include "engine/storage/folders.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/host_values.h"
#include "foundation/saves/global_game_save.h"
#include "foundation/saves/player_save_data_loader.h"
#include "foundation/saves/save_files.h"
#include "foundation/utils/time_utils.h"
#include "games/animalmath/data/game_save.h"
#include "games/books/detective/data/game_save.h"
#include "games/books/nature/data/game_save.h"
#include "games/cardalphabet/tree/data/game_save.h"
#include "games/cardnumber/dinosaur/data/game_save.h"
#include "games/cardnumber/fishing/data/game_save.h"
#include "games/draw/data/game_save.h"
#include "games/drawrenk/data/game_save.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using Tree = Card::Alphabet::GameSave;
using Fishing = Card::Number::GameSave;
using Dinosaurs = CardNumber::GameSave;
using Zoo = AnimalMath::GameSave;

// One row per save: the name under which the cloud keeps it, its file on the tablet, and the two
// functions that depend on its type.
struct Game
{
    const char *type, *file;
    void (*registerSave)();
    const SaveKind& (*kind)();
};

template <class Save>
Game GameOf(const char* type)
{
    // A lambda without captures turns into a plain function pointer, so saves of different types
    // fit into one table.
    return {type, Save::NAME, [] { Save::Register(); }, KindOf<Save>};
}

// The order counts: Play(game, globalDeed) picks its deed by the index in this table, and
// SaveTexts gives its texts in the same order. A new save needs a row here and a case there.
const Game kGames[]{
    GameOf<GlobalGameSave>("zelto"), GameOf<TOLV::GameSave>("sorbalin"), GameOf<Fishing>("pekpek"),
    GameOf<Tree>("trimola"),         GameOf<Zoo>("animalmath"),          GameOf<Nature::GameSave>("nature"),
    GameOf<Draw::GameSave>("draw"),  GameOf<Dinosaurs>("cardnumber"),    GameOf<DrawRENK::GameSave>("drawRENK")};

/// What may honestly take any value again, and what belongs together.
const std::vector<std::vector<std::string>> kFree{{"difficulty"},
                                                  {"timeLimitLevel"},
                                                  {"gameMode"},
                                                  {"AnimalGameLevel"},
                                                  {"centerChapterIndex"},
                                                  {"centerLevelIndex"},
                                                  {"recentPlayedLevelIndex"},
                                                  {"selectCollect"},
                                                  {"preSingleFoodName"},
                                                  {"prePlusFoodAName"},
                                                  {"prePlusFoodBName"},
                                                  {"questionProgress"},
                                                  {"endPlotPlayed"},
                                                  {"lastQuestionId", "lastScore"},
                                                  {"animalFeedTimeStamp", "animalFeedFullCounts"}};
// Left out of the comparison between tablets, notes included. Pictures are checked apart, on the
// tablet that drew them.
const std::set<std::string> kOwn{"collectImgPath", "collectGetTimes", "playLimitUnlockTime", kNotesKey};
// Numbers that add up over the tablets: two feedings here and three there make five. For other
// progress the highest value holds.
const std::set<std::string> kCounted{"animalFeedCount", "animalFeedTimes", "sceneHeartCounts"};

bool IsFree(const std::string& name)
{
    return std::ranges::any_of(kFree, [&](const auto& group) { return std::ranges::count(group, name) > 0; });
}

bool IsCounted(const std::string& path)
{
    // The name is looked for one step above the value, because the counts are entries of these
    // fields: ".../animalFeedCount/2" is counted, ".../animalFeedCount" itself is not.
    return kCounted.contains(FileNameOf(FolderOf(path)));
}

/// All that a record tells, by paths such as "draw.save/books/1/levels/0/complished".
struct Facts
{
    // Flags are kept as 0 or 1, texts as 1 for being there, numbers as they are.
    std::map<std::string, double> progress; ///< Never less, and never more than what was done.
    // Under the path of a group's first name stand the values of the whole group, such as "3 30 "
    // for a question and its score. A question from one tablet with the score of another thus
    // shows as a value nobody has seen.
    std::map<std::string, std::string> free;

    // Walks down the JSON and adds one entry per leaf. Null adds nothing, so a missing value and a
    // null one are the same.
    void Read(const std::string& path, const Json& value)
    {
        using enum Json::Kind;
        const std::string name = FileNameOf(path);
        if (name == "collectedAnimals") {
            // Rescues are keyed by name and play records by start, not by place, so their order
            // doesn't matter. Adding up makes a double visible: the same rescue twice gives 2.
            for (const Json& rescue : value.Items())
                progress[path + "/" + rescue["name"].AsString()] += 1;
        } else if (name == "playRecords") {
            for (const Json& record : value.Items())
                progress[path + "/" + record["start"].AsString()] += record["end"].AsDouble();
        } else if (value.GetKind() == Array) {
            // An entry that is a text is named by that text, again to make the order of a list
            // irrelevant; others go by their index.
            for (size_t i = 0; i < value.Items().size(); ++i)
                Read(path + "/" +
                         (value.Items()[i].GetKind() == String ? value.Items()[i].AsString() : std::to_string(i)),
                     value.Items()[i]);
        } else if (value.GetKind() == Object) {
            for (const std::string& key : value.Keys())
                if (!IsFree(key) && !kOwn.contains(key))
                    Read(path + "/" + key, value[key]);
            for (const auto& group : kFree)
                if (value.Find(group[0]))
                    ReadFree(path + "/" + group[0], value, group);
        } else if (value.GetKind() == Bool) {
            // Flags that start with isFirst go from true to false, the others from false to true.
            // Turned round, both kinds of progress go from 0 to 1.
            progress[path] = value.AsBool() != name.starts_with("isFirst");
        } else if (value.GetKind() != Null) {
            progress[path] = value.GetKind() == String ? 1 : value.AsDouble();
        }
    }

private:
    void ReadFree(const std::string& path, const Json& record, const std::vector<std::string>& group)
    {
        const Json& first = record[group[0]];
        // Plain values, and lists that stand alone in their group, become one text for the whole
        // group.
        if (first.GetKind() != Json::Kind::Array || group.size() == 1) {
            for (const std::string& name : group)
                free[path] += record[name].Dump() + " ";
            return;
        }
        // Lists that belong together are read slot by slot, so each slot is a choice of its own:
        // its time with its count. The lists of a group must be equally long.
        for (size_t i = 0; i < first.Items().size(); ++i)
            for (const std::string& name : group)
                free[path + "/" + std::to_string(i)] += record[name].Items()[i].Dump() + " ";
    }
};

// Keeps one copy per game and lets each upload replace it whole; joining is left to the tablets.
class Cloud
{
public:
    struct Copy
    {
        std::string text;
        std::int64_t seconds = 0;
    };

    std::string Answer(const Request& request)
    {
        const Json& body = request.GetBody();
        // A game that was never uploaded gets an empty copy here, and its download then answers
        // with an empty text and time 0.
        Copy& copy = copies[body["game_type"].AsString()];
        if (const Json* text = body.Find("game_process_config")) {
            // The time is that of the running clock, which Use has set with the tablet's error, so
            // the stamps of two tablets need not be in their true order.
            copy = {text->AsString(), Clock::UtcMilliseconds() / 1000};
            return R"({"code":100,"message":"ok"})";
        }
        return AnswerWith(body["game_type"].AsString(), copy.text, copy.seconds);
    }

    static std::string AnswerWith(const std::string& type, const std::string& text, std::int64_t seconds)
    {
        return Json::Object({{"code", 100},
                             {"message", "ok"},
                             {"data", Json::Object({{"game_type", type},
                                                    {"game_process_config", text},
                                                    {"last_update_time_stamp", seconds}})}})
            .Dump();
    }

    std::map<std::string, Copy> copies; ///< By game type.
};

// What stays of a tablet when its app dies is the folder; the store is made anew by Start.
struct Tablet
{
    std::string name, folder;
    // In milliseconds, added to the true time whenever the tablet is in use.
    std::int64_t clockError = 0;
    std::unique_ptr<PlayerSaveDataManager> store;
    int run = 0; ///< Answers for an earlier one reach nobody.
    // By path, the picture last drawn here. Check wants it unchanged, whatever the other tablets
    // drew at the same place.
    std::map<std::string, std::string> drawings;
};

// A request under way. What the cloud did with it was settled when it was sent; no answer means
// that it or its reply was lost.
struct Letter
{
    Tablet* tablet;
    // The tablet's run at the time of sending. If it has started again since, the callbacks belong
    // to a store that is gone and must not be called.
    int run;
    std::int64_t time;
    std::optional<Response> answer;
    HttpClient::OnSuccess onSuccess;
    HttpClient::OnFailure onFailure;
};

// One process plays all tablets in turn, with Use switching between them. A deed changes a save,
// the store sends it over sLine, Fate decides what the cloud and the answer make of it, and the
// letter waits in mLetters until DeliverOne calls back. Alongside, Play keeps its own books of
// what was done and seen, and Check compares the tablets with these. All chance comes from the
// seed, so the same number gives the same life.
class FamilyLife
{
public:
    FamilyLife(std::uint64_t seed, const std::string& folder)
        : mRandom(seed), mFolder(folder), mHasOldVersion(seed % 2 == 0)
    {
        // The stores' traffic ends here instead of in the network. The first function queues a
        // letter, the second is for those who wait and gets its answers at once, in the order of
        // the requests.
        PlayerSaveDataLoader::sLine = {
            [this](const Request& request, HttpClient::OnSuccess onSuccess, HttpClient::OnFailure onFailure) {
                mLetters.push_back(
                    {mTablet, mTablet->run, mNow, Fate(request), std::move(onSuccess), std::move(onFailure)});
            },
            [this](const std::vector<Request>& requests, double) {
                std::vector<std::optional<Response>> answers;
                for (const Request& request : requests)
                    answers.push_back(Fate(request));
                return answers;
            }};
        // The limit is drawn again on each pass. Tablets 0 and 1 are made in any case, as the
        // limit is at least 2; a third comes if the third draw is 1, and a fourth cannot, as 3 < 3
        // fails.
        for (int i = 0; i < 2 + Draw(2); ++i) {
            auto& tablet = mTablets.emplace_back(std::make_unique<Tablet>());
            tablet->name = std::string(1, char('A' + i));
            tablet->folder = folder + "/" + tablet->name;
            // Two tablets in three have the right time, the others are wrong by up to 1000 days
            // either way.
            tablet->clockError = Draw(3) ? 0 : (Draw(2000) - 1000) * 86'400'000ll;
            Start(*tablet);
        }
    }

    ~FamilyLife()
    {
        // The pointer goes first, since the store it points to dies with the tablets.
        PlayerSaveDataManager::sOther = nullptr;
        mTablets.clear();
        DeletePath(mFolder);
    }

    void Live(int steps)
    {
        while (steps-- > 0)
            Step();
    }

    /// One child goes from tablet to tablet, and the network is good: each goes on where the last one was left, also
    /// where that had honestly gone back.
    void GoAround(int steps)
    {
        CalmDown();
        DeliverAll();
        // FactsHere passes over a save without a file, so all saves are read and written once on
        // each tablet before any are compared.
        for (const auto& tablet : mTablets) {
            Use(*tablet);
            for (const Game& game : kGames)
                tablet->store->Read(game.file);
            tablet->store->WriteChanged();
        }
        while (steps-- > 0) {
            // Mostly one to two minutes, but one time in eight up to a day and more, so that time
            // limits also run out between two deeds.
            Pass(Draw(8) ? 60 + Draw(40) : Draw(100'000));
            Tablet& left = *mTablets[Draw(int(mTablets.size()))];
            Use(left);
            Play();
            // Taken before the sending, which must not change what the child has left behind.
            const Facts last = FactsHere();
            left.store->SendBeforeLeaving();
            // The tablet just left starts again as well. Each must show the very same facts, free
            // choices included, after nothing but a start and its downloads.
            for (const auto& tablet : mTablets) {
                Start(*tablet);
                DeliverAll();
                const Facts facts = FactsHere();
                EXPECT_EQ(Different(facts.progress, last.progress) + Different(facts.free, last.free), "")
                    << "Tablet " << tablet->name << " after " << left.name;
            }
        }
    }

    /// Everybody comes home, with a good network at last.
    void Settle()
    {
        CalmDown();
        // Each round starts every tablet, lets it fetch, and makes it send. News needs several
        // rounds to go through the cloud to all and back, and the count begins at zero in each, so
        // the test looks at the last one alone.
        for (int round = 0; round < 6; ++round) {
            mUploads = 0;
            for (const auto& tablet : mTablets) {
                Start(*tablet);
                DeliverAll();
                if (round == 0) { // The play time goes along with a choice.
                    tablet->store->TakeNews();
                    // Game 0 with deed 0 changes the time limit level, a choice that differs from
                    // the one before and so has to be sent.
                    Play(0, 0);
                }
                Pass(1000);
                Use(*tablet);
                // Delivering the post may have changed several saves, so what is left is sent now
                // and answered before the next tablet's turn.
                tablet->store->Flush(true);
                DeliverAll();
                tablet->store->TakeNews();
            }
        }
        EXPECT_EQ(mUploads, 0) << "The tablets never come to rest";
    }

    void Check()
    {
        std::map<std::string, std::string> first;
        for (const auto& tablet : mTablets) {
            Start(*tablet);
            const Facts facts = FactsHere();
            // A copy, because the allowance below is for this tablet alone and mDone must stay
            // exact for the next.
            auto done = mDone;
            for (const auto& [path, value] : facts.progress)
                if (mHasOldVersion && IsCounted(path) && value >= mMost[path] && value < done[path])
                    done[path] = value; // What the old version had not seen may count as the same.
            EXPECT_EQ(Different(facts.progress, done), "") << "Tablet " << tablet->name;
            for (const auto& [path, value] : facts.free)
                EXPECT_TRUE(mSeen[path].contains(value)) << path << " is " << value << ", which nobody has seen";
            for (const auto& [path, value] : facts.free)
                for (const std::string& other : mSeen[path])
                    EXPECT_TRUE(!IsBeforeTheFirstWin(path) || std::stoi(value) >= std::stoi(other))
                        << path << " is back";
            if (first.empty())
                first = facts.free;
            // Having been seen is not enough: all tablets must have settled on the same choice.
            EXPECT_EQ(Different(facts.free, first), "") << "Tablet " << tablet->name << " and the first one";
            for (const auto& [path, picture] : tablet->drawings)
                EXPECT_EQ(PictureAt(path), picture);
        }
    }

    /// Whatever two copies there were: joined twice they change no more, and the order doesn't matter.
    void CheckJoins()
    {
        for (const Game& game : kGames) {
            std::vector<std::string> texts;
            for (const auto& [type, text] : mHistory)
                if (type == game.type)
                    texts.push_back(text);
            // The empty text says that the two copies have no known common state, which leaves the
            // join nothing but the copies themselves.
            const auto join = [&](const std::string& here, const std::string& cloud) {
                return JoinSaves(game.kind(), "", here, cloud, 0, "a").here;
            };
            const auto factsOf = [this](const std::string& text) {
                Facts facts;
                facts.Read("", Json::Parse(text));
                if (mHasOldVersion) // Of choices that an old version has left without notes, the cloud's holds.
                    facts.free.clear();
                return std::pair(facts.progress, facts.free);
            };
            // Five random triples per game; the same copy may be drawn more than once, which a
            // join must bear too.
            for (int i = 0; i < 5 && !texts.empty(); ++i) {
                const std::string &a = texts[Draw(int(texts.size()))], &b = texts[Draw(int(texts.size()))],
                                  &c = texts[Draw(int(texts.size()))], both = join(a, b);
                // Joining the same copy again must not change a letter. Order and grouping are
                // compared by facts instead, where lists may stand in another order.
                EXPECT_EQ(join(both, b), both);
                EXPECT_EQ(factsOf(join(b, a)), factsOf(both));
                EXPECT_EQ(factsOf(join(both, c)), factsOf(join(a, join(b, c)))) << a << "\n" << b << "\n" << c;
            }
        }
    }

    /// A copy that a game can read is one that can be joined, however odd it is.
    void CheckForeignCopies()
    {
        for (const auto& [type, text] : mHistory) {
            const Game& game = *std::ranges::find(kGames, type, &Game::type);
            Json foreign = Json::Parse(text);
            // One to three changes, which may also hit the same place and build on each other.
            for (int changes = 1 + Draw(3); changes > 0; --changes)
                foreign = Altered(foreign);
            const std::string odd = foreign.Dump();
            // A copy that the game itself refuses is no case for the join.
            if (!game.kind().canRead(odd))
                continue;
            // The odd copy is tried on either side, and with each of three pasts: none, the odd
            // copy, or the good one as the last common state.
            for (const auto& [here, cloud] : {std::pair(text, odd), std::pair(odd, text)}) {
                for (const std::string& known :
                     {std::string(), R"({"both":)" + odd + "}", R"({"both":)" + text + "}"}) {
                    // Catching here adds the odd text to the report and lets the remaining copies
                    // be tried.
                    try {
                        const JoinedSave joined = JoinSaves(game.kind(), known, here, cloud, 0, "a");
                        EXPECT_TRUE(game.kind().canRead(joined.here) && game.kind().canRead(joined.cloud)) << odd;
                    } catch (const std::exception& failure) {
                        ADD_FAILURE() << failure.what() << "\n" << odd;
                    }
                }
            }
        }
    }

private:
    /// Somewhere in it, something is of another kind or length.
    Json Altered(const Json& value)
    {
        using enum Json::Kind;
        const size_t size = value.GetKind() == Object  ? value.Keys().size()
                            : value.GetKind() == Array ? value.Items().size()
                                                       : 0;
        // Five times in six it goes down into one random entry, otherwise the change happens at
        // this level. An empty list or object has nowhere to go down to.
        if (size > 0 && Draw(6)) {
            const size_t place = Draw(int(size));
            if (value.GetKind() == Object) {
                Json changed = value;
                changed.Set(value.Keys()[place], Altered(value[value.Keys()[place]]));
                return changed;
            }
            std::vector<Json> items(value.Items().begin(), value.Items().end());
            items[place] = Altered(items[place]);
            return Json::Array(std::move(items));
        }
        if (value.GetKind() == Array && Draw(2)) {
            std::vector<Json> items(value.Items().begin(), value.Items().end());
            // Shorter by the last entry or longer by a copy of the first. An empty list can but
            // grow, and gets a null.
            Draw(2) && !items.empty() ? items.pop_back() : items.push_back(items.empty() ? Json() : items[0]);
            return Json::Array(std::move(items));
        }
        // One of each kind, with the edges: below zero, a fraction, a number that barely fits 32
        // bits when doubled no more, a text of digits, and empty containers.
        const Json others[]{Json(), true, 0, 1, -1, 2'000'000'000, 1.5, "", "7", Json::Array(), Json::Object()};
        return others[Draw(int(std::size(others)))];
    }

    /// Of the place in a level. Until then it only goes on. A level's second part may be over without a star.
    bool IsBeforeTheFirstWin(const std::string& path) const
    {
        const std::string name = FileNameOf(path);
        // The star lies beside the place: ".../lastQuestionId" looks at ".../starCount", and
        // ".../questionProgress" at ".../stars/0". No entry, or zero, means not yet won.
        const auto prize = mDone.find(FolderOf(path) + (name == "lastQuestionId" ? "/starCount" : "/stars/0"));
        return (name == "lastQuestionId" || name == "questionProgress") && (prize == mDone.end() || prize->second <= 0);
    }

    Facts FactsHere() const
    {
        Facts facts;
        for (const Game& game : kGames)
            if (FileExists(mTablet->store->GetPlayerDataDir() + "/" + game.file))
                facts.Read(game.file, Json::Parse(mTablet->store->Read(game.file)->Serialize()));
        return facts;
    }

    // Gives 0 to below - 1; below must be greater than zero because of the remainder. One more
    // draw anywhere shifts all later ones, and a seed noted from a failure then tells another
    // story.
    int Draw(int below) { return int(mRandom.Bits() % std::uint64_t(below)); }

    template <class Value>
    static std::string Different(const std::map<std::string, Value>& is, const std::map<std::string, Value>& should)
    {
        // Lists what is missing or different and then what is too much. Empty means equal, so a
        // comparison with "" prints all differences at once.
        std::string all;
        for (const auto& [path, value] : should)
            if (!is.contains(path) || is.at(path) != value)
                all += fmt::format("{} is {}, not {}\n", path,
                                   is.contains(path) ? fmt::format("{}", is.at(path)) : "gone", value);
        for (const auto& [path, value] : is)
            if (!should.contains(path))
                all += fmt::format("{} is {}, out of nowhere\n", path, value);
        return all;
    }

    /// From now on, this is the tablet on which the app runs.
    void Use(Tablet& tablet)
    {
        // Folders, device name, clock and manager are shared by the whole process, so all of them
        // have to change together. Otherwise one tablet would write into the folder, or at the
        // time, of another.
        mTablet = &tablet;
        SetFolders({.data = tablet.folder, .cache = mFolder + "/cache", .package = PackageFolder()});
        HostValues::DEVICE_ID = tablet.name;
        Clock::SetUtc(mNow + tablet.clockError);
        PlayerSaveDataManager::sOther = tablet.store.get();
    }

    void Start(Tablet& tablet)
    {
        // Letters still under way for the run before become void with this, ahead of the store
        // that their callbacks belong to.
        ++tablet.run;
        tablet.store.reset();
        // The first Use sets folder and clock before the new store is made; the second makes that
        // store the current one, so that the saves below register with it.
        Use(tablet);
        tablet.store = std::make_unique<PlayerSaveDataManager>();
        Use(tablet);
        for (const Game& game : kGames)
            game.registerSave();
        tablet.store->Download({}, {});
    }

    void Pass(int seconds)
    {
        // The true time and the running clock move by the same amount, which keeps the tablet's
        // error as it is.
        mNow += seconds * 1000ll;
        Clock::Advance(seconds);
    }

    void CalmDown()
    {
        // Nothing sets this back: from here on Fate answers each request properly.
        mIsCalm = true;
        mIsLineDead = false;
    }

    void Step()
    {
        // The line changes its state one time in twenty, so a dead one tends to stay dead for many
        // steps.
        mIsLineDead ^= Draw(20) == 0;
        Pass(Draw(8) ? Draw(40) : Draw(100'000));
        Tablet& tablet = *mTablets[Draw(int(mTablets.size()))];
        Use(tablet);
        // In ten steps, 0 to 3 call the store, 4 is the old version's, 5 and 6 are play, and 7 to
        // 9 bring post. Without an old version 4 ends in the default below.
        const int step = Draw(10);
        if (step == 4 && mHasOldVersion)
            return WriteBlindly();
        if (step == 5 || step == 6)
            return Play();
        if (step > 6)
            for (int count = Draw(12); count > 0 && !mLetters.empty(); --count)
                DeliverOne(Draw(int(mLetters.size())));

        // The post may have put another tablet in use.
        Use(tablet);
        // Kept from before the step, to be put back if the tablet dies in it.
        const auto saves = SaveTexts();
        switch (step) {
        case 0: tablet.store->TakeNews(); break;
        case 1: tablet.store->SendBeforeLeaving(); break;
        case 2: tablet.store->SyncAfterPause(); break;
        case 3: tablet.store->Flush(true); break;
        default:
            if (const auto own = std::ranges::find(mLetters, &tablet, &Letter::tablet); own != mLetters.end())
                DeliverOne(int(own - mLetters.begin()));
        }
        if (Draw(5))
            return;
        // It has died in the midst of that. What is agreed is noted first, and the saves have not followed.
        Use(tablet);
        // Saves go back in table order until a draw says stop: the first with a chance of one
        // half, the first two with a quarter. The rest count as already written.
        for (size_t i = 0; i < saves.size() && Draw(2); ++i)
            if (saves[i])
                WriteSave(tablet.store->GetPlayerDataDir() + "/" + kGames[i].file, *saves[i]);
        Start(tablet);
    }

    std::vector<std::optional<std::string>> SaveTexts() const
    {
        std::vector<std::optional<std::string>> texts;
        for (const Game& game : kGames)
            texts.push_back(ReadSave(mTablet->store->GetPlayerDataDir() + "/" + game.file));
        return texts;
    }

    /// What the cloud once had, from a tablet that hasn't looked since.
    void WriteBlindly()
    {
        if (mSent.empty() || mIsLineDead)
            return;
        // Any earlier upload will do, however old. Without its notes it replaces the cloud's copy
        // whole, and what came later has to be brought back by the other tablets.
        const auto& [type, text] = mSent[Draw(int(mSent.size()))];
        Json known = Json::Object();
        const Json sent = Json::Parse(text);
        for (const std::string& key : sent.Keys())
            if (key != kNotesKey)
                known.Add(key, sent[key]);
        mCloud.copies[type] = {known.Dump(), mNow / 1000};
    }

    // The post.

    /// Whichever tablets they are for, the one in use stays in use.
    void DeliverAll()
    {
        Tablet& inUse = *mTablet;
        // A callback may send again, so this goes on until nothing is left rather than once
        // through the list.
        while (!mLetters.empty())
            DeliverOne(0);
        Use(inUse);
    }

    void DeliverOne(int index)
    {
        // Copied and taken out before the callbacks run, since these may add letters and move the
        // whole vector.
        const Letter letter = mLetters[index];
        mLetters.erase(mLetters.begin() + index);
        // After this wait the letter is at least as old as the time-out, so it ends as a failure
        // below even if the cloud had answered.
        if (mIsLineDead)
            Pass(HttpClient::TIMEOUT);
        if (letter.run != letter.tablet->run)
            return;
        Use(*letter.tablet);
        if (letter.answer && mNow - letter.time < HttpClient::TIMEOUT * 1000)
            letter.onSuccess(*letter.answer);
        else
            letter.onFailure(HttpClient::ERROR_TYPE_NETWORK, "No network");
    }

    std::optional<Response> Fate(const Request& request)
    {
        const std::string type = request.GetBody()["game_type"].AsString();
        const Json* upload = request.GetBody().Find("game_process_config");
        // Counts the attempt whether or not it arrives; Settle wants none at all in its last
        // round.
        mUploads += !!upload;
        if (upload)
            mSent.emplace_back(type, upload->AsString());
        switch (mIsCalm ? 9 : mIsLineDead ? 0 : Draw(10)) {
        case 0: return std::nullopt;
        case 1: mCloud.Answer(request); return std::nullopt;
        case 2: return Response{200, OddAnswer(type)};
        default: return Response{200, mCloud.Answer(request)};
        }
    }

    std::string OddAnswer(const std::string& type)
    {
        const Cloud::Copy& copy = mCloud.copies[type];
        switch (Draw(5)) {
        case 0: return R"({"code":100,"message":"ok","data":{}})";
        case 1: return R"({"code":100,"message":"ok"})";
        case 2: return R"({"code":500,"message":"busy","data":null})";
        case 3: return "<html>Welcome";
        // The last kind looks right from outside, with a true time, but its save is cut in half.
        default: return Cloud::AnswerWith(type, copy.text.substr(0, copy.text.size() / 2), copy.seconds);
        }
    }

    // The child.

    void Play() { Play(Draw(9), Draw(mIsCalm ? 2 : 4)); } // Time alone is not sent.

    // Plays one deed on the tablet in use and books it. The facts before and after show what this
    // deed added, apart from what had come from other tablets.
    void Play(int game, int globalDeed)
    {
        const Facts before = FactsIn(game);
        switch (game) {
        case 0: PlayGlobal(globalDeed); break;
        case 1: PlayBook(); break;
        case 2: PlayAny<Fishing>(); break;
        case 3: Draw(2) ? PlayTree() : PlayAny<Tree>(); break;
        case 4: PlayZoo(); break;
        case 5: PlayAny<Nature::GameSave>(); break;
        case 6: PlayAny<Draw::GameSave>(); break;
        case 7: Draw(2) ? Rescue() : PlayAny<Dinosaurs>(); break;
        case 8: PlayAny<DrawRENK::GameSave>(); break;
        }
        mTablet->store->WriteChanged();

        const Facts facts = FactsIn(game);
        for (const auto& [path, value] : facts.progress) {
            const auto old = before.progress.find(path);
            double& most = mMost.emplace(path, value).first->second;
            most = std::max(most, value);
            if (IsCounted(path))
                mDone[path] += value - (old == before.progress.end() ? 0 : old->second);
            else
                mDone[path] = most;
        }
        for (const auto& [path, value] : facts.free)
            mSeen[path].insert(value);
        // Each state of each save is kept as material for CheckJoins and CheckForeignCopies.
        mHistory.emplace_back(kGames[game].type, mTablet->store->Read(kGames[game].file)->Serialize());
    }

    Facts FactsIn(int game) const
    {
        Facts facts;
        facts.Read(kGames[game].file, Json::Parse(mTablet->store->Read(kGames[game].file)->Serialize()));
        return facts;
    }

    /// One number, truth value or text goes further; a free one changes.
    template <class Save>
    void PlayAny()
    {
        const std::shared_ptr<Save> save = Save::Read();
        // The changed JSON is read back into the same object that Read gave, not into a new one.
        ReadJson(Advanced(ToJsonValue(*save), Save::NAME), *save);
    }

    // Follows one random path down and changes the value at its end. It may also change nothing,
    // when it meets a null, a fraction, a field that is left out or an index past the end of a
    // list.
    Json Advanced(const Json& value, const std::string& path)
    {
        using enum Json::Kind;
        const std::string name = FileNameOf(path);
        switch (value.GetKind()) {
        case Null: return value;
        // Both kinds of flag go one way: isFirst to false, others to true. A flag that is already
        // there stays.
        case Bool: return !name.starts_with("isFirst");
        case Integer: return IsFree(name) ? Draw(9) : value.AsInteger() + 1 + Draw(2);
        case Fraction: return value;
        case String:
            if (name != "collectImgPath")
                return fmt::format("food{}", Draw(9));
            // The tablet's name in the picture's path tells drawings of different tablets apart.
            return mTablet->drawings[path] = fmt::format("/{}/{}.png", mTablet->name, Draw(1000));
        case Array: {
            std::vector<Json> items(value.Items().begin(), value.Items().end());
            if (const int index = Draw(3); index < std::ssize(items))
                items[index] = Advanced(items[index], fmt::format("{}/{}", path, index));
            return Json::Array(std::move(items));
        }
        case Object: {
            static const std::set<std::string> kOthers{
                "collectedAnimals", "collectGetTimes", "id", "name", "desc", "period", "type", "wordLevels"};
            const std::string& key = value.Keys()[Draw(int(value.Keys().size()))];
            Json changed = value;
            // These fields have rules of their own that a random value would break. An object with
            // questionProgress is left to PlayBook, which moves its fields together.
            if (!kOthers.contains(key) && !value.Find("questionProgress"))
                changed.Set(key, Advanced(value[key], path + "/" + key));
            return changed;
        }
        }
        return {};
    }

    static std::string PictureAt(const std::string& path)
    {
        // The path starts with the save's file. The other steps are taken one by one, as an index
        // in a list and as a name in an object: "file/a/2/b" goes to a, its third entry, and there
        // to b.
        Json value =
            Json::Parse(PlayerSaveDataManager::GetInstance().Read(path.substr(0, path.find('/')))->Serialize());
        for (size_t start = path.find('/'); start != path.npos;) {
            const size_t end = path.find('/', start + 1);
            const std::string step = path.substr(start + 1, end - start - 1);
            value = value.GetKind() == Json::Kind::Array ? Json(value.Items()[std::stoi(step)]) : Json(value[step]);
            start = end;
        }
        return value.AsString();
    }

    void PlayGlobal(int deed)
    {
        const auto save = GlobalGameSave::Read();
        const std::int64_t now = TimeUtils::TimeInMillseconds();
        switch (deed) {
        // Adds 1 to 3 and wraps at 4, so the level does change: from 2 it goes to 3, 0 or 1.
        case 0: save->SetTimeLimitLevel(TimeLimitLevel((int(save->GetTimeLimitLevel()) + 1 + Draw(3)) % 4)); break;
        case 1: save->inited = true; break;
        case 2: save->playLimitUnlockTime = now; break;
        default: save->AddPlayRecord({now * 1000 + mGames++, now * 1000 + Draw(1000)}); // never two at once
        }
    }

    template <class Save>
    void PlaySeries(Save& save)
    {
        Draw(2) ? save.SetGameTypePlayed(fmt::format("type{}", Draw(4))) : save.SetDifficulty(Difficulty(1 + Draw(3)));
    }

    void PlayBook()
    {
        const auto save = TOLV::GameSave::Read();
        if (Draw(3) == 0)
            return PlaySeries(*save);
        TOLV::DetectiveLevel& level = save->BookAt(Draw(2)).LevelAt(Draw(2));
        level.complished = true;
        // The first part comes first: each call finds one more thing until all are found, which
        // wins it with one to three stars. Calls after that play the second part.
        if (level.IsPart1Complished()) {
            level.SetPart2Complished(Draw(4)); // A colouring may earn none.
            save->BookAt(0).endPlotPlayed = Draw(2);
        } else if (++level.questionProgress == TOLV::DetectiveLevel::kAllFound) {
            level.SetPart1Complished(1 + Draw(3));
        }
    }

    void PlayTree()
    {
        Tree::Level& level = Tree::Read()->LevelAt(Draw(3));
        // A negative question means that no round is under way, so the score begins at zero. Four
        // calls then give questions 1 to 4 and scores 10 to 40; the fourth closes the round with
        // -1 and keeps the best stars.
        if (level.lastQuestionId < 0)
            level.lastScore = 0;
        level.lastQuestionId = std::max(level.lastQuestionId, 0) + 1;
        level.lastScore += 10;
        level.maxScore = std::max(level.maxScore, level.lastScore);
        if (level.lastQuestionId == 4) {
            level.lastQuestionId = -1;
            level.starCount = std::max(level.starCount, 1 + Draw(3));
        }
    }

    void PlayZoo()
    {
        const auto save = Zoo::Read();
        AnimalMath::SaveLevelData& block =
            save->animalFeedSaveLevelData ? *save->animalFeedSaveLevelData : save->animalFeedSaveLevelData.emplace();
        if (Draw(2))
            return PlayAny<Zoo>();
        const int slot = Draw(3);
        // A slot whose stamp is older than 1800 seconds starts over. The first feeding after that
        // sets the new stamp, so time and count change as the pair that kFree names.
        if (!block.IsStampedWithin(slot, 1800))
            block.animalFeedFullCounts[slot] = 0;
        if (block.animalFeedFullCounts[slot]++ == 0)
            block.animalFeedTimeStamp[slot] = AnimalMathTools::GetTimeStamp();
    }

    void Rescue()
    {
        const auto save = Dinosaurs::Read();
        const auto mode = CardNumber::GameMode(Draw(4));
        save->AddRescue(Draw(3), mode, save->levelIndexList[int(mode)]);
    }

    RandomStream mRandom;
    std::string mFolder;
    // The true time in milliseconds, which no tablet sees without its own error.
    std::int64_t mNow = 1'800'000'000'000;
    Cloud mCloud;
    // Held by pointer, so that mTablet and the letters still point to the right tablet when the
    // list grows.
    std::vector<std::unique_ptr<Tablet>> mTablets;
    Tablet* mTablet = nullptr;
    std::vector<Letter> mLetters;
    // mHistory has each save after a deed, mSent each upload that was tried.
    std::vector<std::pair<std::string, std::string>> mHistory, mSent; ///< Game types and texts.
    bool mHasOldVersion;
    std::map<std::string, double> mDone, mMost; ///< By all tablets together, and at one of them.
    // By path, each value that a free choice had on some tablet right after a deed.
    std::map<std::string, std::set<std::string>> mSeen;
    int mUploads = 0, mGames = 0;
    bool mIsCalm = false;
    bool mIsLineDead = false; ///< Of the whole house: nothing arrives, and each request waits for its time-out.
};

struct Families : EngineTest
{
    // Runs one family per seed and stops after the first that fails. The trace names its number,
    // which ZELTO_FIRST_LIFE takes to play that life again.
    void ForEach(int lives, const std::function<void(FamilyLife&)>& live)
    {
        const auto numberIn = [](const char* variable, int otherwise) {
            const char* text = std::getenv(variable);
            return text ? std::atoi(text) : otherwise;
        };
        // The account and the fishing game's data are set up once, before any tablet starts.
        PlayerAccountManager::GetInstance().SetAccount(Account{.session = "s", .id = "1001"});
        Card::Number::GameDataManager::GetInstance().InitPayload();
        const int first = numberIn("ZELTO_FIRST_LIFE", 1), end = first + numberIn("ZELTO_LIVES", lives);
        for (int life = first; life < end && !HasFailure(); ++life) {
            SCOPED_TRACE(fmt::format("ZELTO_FIRST_LIFE={}", life));
            FamilyLife family(life, CacheFolder() + "/family");
            live(family);
            // Logs of one life are of no use to the next and would pile up over a thousand.
            host.log.clear(), host.errors.clear(), host.messages.clear();
        }
    }

    RecordingHost host;
};

TEST_F(Families, LoseNothingAndInventNothing)
{
    // Settling has to come before Check, which expects all tablets to be equal. The last two
    // checks need no tablets, just the saves gathered on the way.
    ForEach(4, [](FamilyLife& family) {
        family.Live(150);
        family.Settle();
        family.Check();
        family.CheckJoins();
        family.CheckForeignCopies();
    });
}

TEST_F(Families, GoOnWhereTheChildWasLast)
{
    ForEach(6, [](FamilyLife& family) { family.GoAround(8); });
}

} // namespace
} // namespace Zelto
