// A child of four to six plays sums: the whole fishing game, and the dinosaurs' card reading without the ice and the
// car. It leaves old cards or shoves them aside, takes some of them for the next sum, lays wrong ones and puts them
// right, and rests its hand over the table. Now and then somebody pushes the tablet.
//
//     build/desk/zelto-tests --gtest_filter='LaidNumbers.*' --gtest_random_seed=7 # other children

#include <array>
#include <numeric>
#include <random>
#include <set>

#include "desktop/vision/eyesight.h"
#include "foundation/app/host_values.h"
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/cardnumber/fishing/play/number_score.h"
#include "tests/support/engine_test.h"

namespace Zelto {
namespace {

struct Door : CardService
{
    static void Look(const std::vector<Card>& cards)
    {
        sMotionOneshot = false;
        OnDetectStarted();
        Report(sOnCardCallback, cards);
    }
    static bool IsAskedToLookAgain() { return sMotionOneshot; }
};

constexpr float kFirstPlace = 0.5f, kLastPlace = 5.4f; ///< On the table, in cards.
constexpr float kLookSeconds = 0.25f;
constexpr double kMissed = 1 / 30.;        ///< Of all cards, in one look. Half as many are taken for others.
constexpr float kSoon = 2, kPatience = 12; ///< In seconds.

struct Figures
{
    int questions = 0, mistakes = 0;
    int notAccepted = 0; ///< Right sums, for as long as the child was patient,
    int late = 0;        ///< and those that counted, but not soon.
    int falsePraise = 0; ///< Old cards were counted in, and made the sum too early.
    int falseSum = 0;    ///< Called wrong, and not what the child has laid: with old, hidden or misread cards.
    int unspoken = 0;    ///< Mistakes that got no answer.
};

class SummingChild
{
public:
    SummingChild(unsigned seed, Figures& figures) : mRandom(seed), n(figures), mEyes(kMissed, seed) {}
    virtual ~SummingChild() = default;

    void PlayQuestion()
    {
        mMine.clear();
        mSums.clear();
        const bool isEarly = Chance(0.5); // While the last answer is still being praised, and the game only watches.
        if (isEarly)
            Tidy();
        mTarget = Ask();
        mIsAnswered = false;
        ++n.questions;
        Pass(1);
        if (Chance(0.1))
            PushTablet();
        Look();
        if (!isEarly)
            Tidy();
        if (mIsAnswered) // Old cards were right by chance.
            return;
        const int first =
            mTarget < 11 && Chance(0.4) ? mTarget : Between(std::max(1, mTarget - 10), std::min(10, mTarget - 1));
        for (const int number : {first, mTarget - first})
            if (number > 0 && !mIsAnswered)
                Lay(number);
        if (mIsAnswered)
            return;
        const double laid = Clock::GameTime();
        Look();
        Pass(kPatience, mIsAnswered);
        n.notAccepted += !mIsAnswered;
        n.late += mIsAnswered && Clock::GameTime() > laid + kSoon;
    }

protected:
    /// Waits for the game's next question, and gives a number that is right.
    virtual int Ask() = 0;
    virtual bool IsRight(int sum) const { return sum == mTarget; }
    virtual void WatchScreen() {}

    void Praise()
    {
        mIsAnswered = mIsSpoken = true;
        n.falsePraise += !mMine.empty() && !IsRight(SumOfMine());
    }
    void CallWrong(int sum)
    {
        mIsSpoken = true;
        n.falseSum += !mSums.contains(sum);
    }

    int Between(int least, int most) { return std::uniform_int_distribution(least, most)(mRandom); }
    void Pass(float seconds, const bool& isOver = false)
    {
        for (; seconds > 0 && !isOver; seconds -= kLookSeconds) {
            engine::RunFrame(kLookSeconds);
            WatchScreen();
            if (Door::IsAskedToLookAgain())
                Read();
        }
    }

    bool mIsAnswered = true;

private:
    struct OnTable
    {
        int number;
        Vec2 place;
        int id = 0;
    };

    bool Chance(double share) { return std::bernoulli_distribution(share)(mRandom); }
    float Between(float least, float most) { return std::uniform_real_distribution(least, most)(mRandom); }
    std::vector<OnTable>::iterator AnyCard() { return mTable.begin() + Between(0, int(mTable.size()) - 1); }
    bool IsMine(const OnTable& card) const { return std::ranges::count(mMine, card.id) > 0; }
    int SumOfMine() const
    {
        const auto add = [this](int sum, const OnTable& card) { return sum + IsMine(card) * card.number; };
        return std::accumulate(mTable.begin(), mTable.end(), 0, add);
    }

    /// The hand comes to rest, now and then over a card, and soon goes on.
    void Look()
    {
        if (!mTable.empty() && Chance(0.08)) {
            mHiddenId = AnyCard()->id;
            Read();
            Pass(Between(0.f, 1.f));
            mHiddenId = 0;
        }
        Read();
        Pass(Between(0.f, 2.f));
    }

    void Read()
    {
        std::vector<CardService::Card> cards;
        int sum = 0;
        for (const OnTable& card : mTable) {
            const auto isAbove = [&](const OnTable& other) {
                return other.id > card.id && Overlap(other.place, card.place, 0.5f);
            };
            if (card.id == mHiddenId || std::ranges::any_of(mTable, isAbove))
                continue;
            sum += IsMine(card) * card.number;
            const float left = card.place.x + Between(-0.02f, 0.02f), top = card.place.y + Between(-0.02f, 0.02f);
            if (const auto face = mEyes.Read(desk::Deck::Numbers, std::to_string(card.number)))
                cards.push_back({{left, top, left + 1, top, left + 1, top + 1, left, top + 1}, *face});
        }
        std::ranges::sort(cards, {}, [](const auto& card) { return card.coordinates[0]; });
        mSums.insert(sum);
        Door::Look(cards);
    }

    /// In its view all cards move alike.
    void PushTablet()
    {
        const Vec2 way{Between(-0.4f, 0.4f), Between(-0.4f, 0.4f)};
        for (OnTable& card : mTable)
            card.place += way;
    }

    static bool Overlap(Vec2 one, Vec2 other, float most)
    {
        return std::abs(one.x - other.x) < most && std::abs(one.y - other.y) < most;
    }
    bool IsFree(Vec2 place) const
    {
        return place.x < kLastPlace &&
               std::ranges::none_of(mTable, [&](const OnTable& card) { return Overlap(card.place, place, 1.05f); });
    }
    Vec2 AnyPlace()
    {
        Vec2 place;
        for (int attempt = 0; attempt == 0 || (attempt < 50 && !IsFree(place)); ++attempt)
            place = {Between(kFirstPlace, kLastPlace), Between(kFirstPlace, kLastPlace)};
        return place;
    }
    /// Mostly to the right of the other one.
    Vec2 NextPlace()
    {
        const auto last = std::ranges::find_if(mTable, [this](const OnTable& card) { return IsMine(card); });
        if (last != mTable.end() && Chance(0.75))
            if (const Vec2 place = last->place + Vec2{Between(1.1f, 2.f), Between(-0.15f, 0.15f)}; IsFree(place))
                return place;
        return AnyPlace();
    }

    /// A family has two cards of each number, so an old one may be taken for it.
    void Put(int number, Vec2 place)
    {
        const auto old =
            std::ranges::find_if(mTable, [&](const OnTable& card) { return card.number == number && !IsMine(card); });
        if (old != mTable.end() && (std::ranges::count(mTable, number, &OnTable::number) > 1 || Chance(0.5)))
            mTable.erase(old);
        mTable.push_back({number, place, ++mLastId});
        mMine.push_back(mLastId);
    }

    void Lay(int number)
    {
        const Vec2 place = NextPlace();
        if (Chance(0.08)) {
            mIsSpoken = false;
            Put(number % 10 + 1, place);
            Look();
            Pass(kPatience, mIsSpoken);
            if (mIsAnswered)
                return;
            ++n.mistakes;
            n.unspoken += !mIsSpoken;
            mMine.pop_back();
            if (Chance(0.65))
                mTable.pop_back();
            else
                mTable.back().place = AnyPlace();
            if (Chance(0.7))
                Look();
        }
        if (mIsAnswered)
            return;
        Put(number, place);
        if (Chance(0.75))
            Look();
    }

    void Tidy()
    {
        const int dice = Between(0, 99);
        if (dice < 42 || mTable.size() > 5) {
            while (!mTable.empty()) {
                Chance(0.6) ? mTable.clear() : void(mTable.erase(AnyCard()));
                Look();
            }
        } else if (dice < 64) {
            const Vec2 heap{Chance(0.5) ? 1.f : 4.8f, Chance(0.5) ? 1.f : 4.8f};
            for (OnTable& card : mTable) {
                card.place = heap + Vec2{Between(-0.5f, 0.6f), Between(-0.5f, 0.6f)};
                if (Chance(0.3))
                    Look();
            }
            Look();
        } else if (dice < 76 && !mTable.empty()) {
            mTable.erase(AnyCard());
            Look();
        }
    }

    std::mt19937 mRandom;
    Figures& n;
    desk::Eyesight mEyes;
    std::vector<OnTable> mTable; ///< The uppermost last.
    std::vector<int> mMine;      ///< What was laid for this question,
    std::set<int> mSums;         ///< and what it has made so far.
    int mTarget = 0;             ///< That it wants to make.
    int mLastId = 0;
    int mHiddenId = 0; ///< Under the hand.
    bool mIsSpoken = false;
};

/// One block on the judge line, and what reads the cards for it.
class Rescuer final : public SummingChild, private CardNumber::Actor
{
public:
    Rescuer(unsigned seed, Figures& figures) : SummingChild(seed, figures)
    {
        using namespace CardNumber;
        const Ref<Object> pile = Object::Make("Pile");
        pile->SetActive(false); // It needs no puppets then.
        EndLineCtrl::instance = pile->Add<EndLineCtrl>();
        EndLineCtrl::instance->answerObstacle = mBlock = pile->Add<Obstacle>();
        Data().allObstacleList = Data().eliminateList = {mBlock};
        Data().mCurrentGameMode = GAME_MODE_ADD_20;
        Data().SetOperator(Operator::ADD);
        Data().SetEachQuestionNumber(1);
        mReader = Object::Make("Reader")->Add<NumberGameCtrl>();
        EventManager::AddListener(
            CMD_ONCARD, {mReader.get(), [this](const EventArgument& reading) {
                             const int sum = Equation(ArgumentAs<std::string>(reading), Operator::ADD, 0).Value();
                             IsRight(sum) ? Praise() : CallWrong(sum);
                         }});
    }

private:
    int Ask() override
    {
        Pass(3); // The ice breaks.
        const int number = Between(2, 19);
        CardNumber::EndLineCtrl::instance->answerNumber = mBlock->number = number + Data().mEachQuestionNumber;
        mReader->ClearCardsPre();
        Send(CMD_OPEN_CARD_SERVICE);
        return number;
    }

    Ref<CardNumber::Obstacle> mBlock;
    Ref<CardNumber::NumberGameCtrl> mReader;
};

/// The whole game, in a level that never ends.
class Angler final : public SummingChild
{
public:
    Angler(unsigned seed, Figures& figures) : SummingChild(seed, figures)
    {
        Scene::Load("GameNumber");
        Pass(4);
        mScore = Card::Number::NumberScore::instance;
        mGame = Card::Number::GameNumber::instance;
        mGame->game->SetActive(true);
        Card::Number::CardServiceNumber::instance->CloseCardService(); // As after the check that the table is empty.
        mGame->SetGameState(Card::Number::GameNumber::GameState::Prepare);
        while (mGame->gameState != Card::Number::GameNumber::GameState::Playing)
            Pass(kLookSeconds);
    }

private:
    int Ask() override
    {
        while (mScore->isPlayingAni)
            Pass(kLookSeconds);
        return std::stoi(mScore->bubbleList[Between(0, int(mScore->bubbleList.size()) - 1)]->name);
    }
    bool IsRight(int sum) const override
    {
        return std::ranges::count(mScore->bubbleList, std::to_string(sum),
                                  [](const auto& bubble) { return bubble->name; }) > 0;
    }
    void WatchScreen() override
    {
        if (!mScore)
            return;
        const Ref<Object> answer = mScore->answerUI;
        const std::string shown = answer->OwnActiveFlag() ? answer->Get<Text>("NumAnswer")->text : "";
        const bool isNew = shown != std::exchange(mShown, shown);
        if (mScore->isPlayingAni && !mIsAnswered)
            Praise();
        else if (!mScore->isPlayingAni && isNew && !shown.empty())
            CallWrong(std::stoi(shown));
        mScore->allGoldfishNumber = 0; // The third would end the level.
    }

    Ref<Card::Number::GameNumber> mGame;
    Ref<Card::Number::NumberScore> mScore;
    std::string mShown; ///< What the cards make.
};

struct LaidNumbers : engine::EngineTest
{
    LaidNumbers()
    {
        const Ref<Object> app = Object::Make("App");
        HostValues::sApp = app->Add<Component>();
        Scene::KeepAcrossLoads(*app);
    }

    template <class Child>
    static void ExpectAtMost(int questions, const std::array<int, 5>& most)
    {
        Figures figures;
        Child child(unsigned(GTEST_FLAG_GET(random_seed)), figures);
        while (figures.questions < questions)
            child.PlayQuestion();
        const std::pair<const char*, int> kRows[] = {
            {"right sums not accepted", figures.notAccepted},
            {"right sums that counted late", figures.late},
            {"sums praised too early, since old cards were counted in", figures.falsePraise},
            {"sums called wrong that weren't laid", figures.falseSum},
            {"mistakes never spoken of", figures.unspoken},
        };
        for (size_t row = 0; row < most.size(); ++row) {
            fmt::print("{:5} {}\n", kRows[row].second, kRows[row].first);
            EXPECT_LE(kRows[row].second, most[row]) << kRows[row].first;
        }
        fmt::print("of {} sums and {} mistakes\n", figures.questions, figures.mistakes);
    }
};

TEST_F(LaidNumbers, AreUnderstoodByTheDinosaurs)
{
    ExpectAtMost<Rescuer>(10000, {20, 190, 480, 210, 100});
}

TEST_F(LaidNumbers, AreUnderstoodByTheFishingCat)
{
    ExpectAtMost<Angler>(400, {3, 14, 45, 25, 6});
}

} // namespace
} // namespace Zelto
