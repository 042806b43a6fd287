// A child of four to six plays sums straight into the dinosaurs' card reading, without the ice and the car: it leaves
// old cards or shoves them aside, takes some of them for the next sum, lays wrong ones and puts them right, and rests
// its hand over the table.
//
//     build/desk/zelto-tests --gtest_filter='LaidNumbers.*' --gtest_random_seed=7 # other children

#include <numeric>
#include <random>

#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"
#include "tests/support/engine_test.h"

namespace Zelto::CardNumber {
namespace {

using Cards = CardMemory::Cards;

struct Door : CardService
{
    static void Look(const Cards& cards)
    {
        sMotionOneshot = false;
        OnDetectStarted();
        Report(sOnCardCallback, cards);
    }
    static bool IsAskedToLookAgain() { return sMotionOneshot; }
};

/// One block on the judge line, and what reads the cards for it.
class Level final : public Actor
{
public:
    Level()
    {
        const Ref<Object> pile = Object::Make("Pile");
        pile->SetActive(false); // It needs no puppets then.
        EndLineCtrl::instance = pile->Add<EndLineCtrl>();
        EndLineCtrl::instance->answerObstacle = mBlock = pile->Add<Obstacle>();
        Data().allObstacleList = Data().eliminateList = {mBlock};
        Data().mCurrentGameMode = GAME_MODE_ADD_20;
        Data().SetOperator(Operator::ADD);
        Data().SetEachQuestionNumber(1);
        reader = Object::Make("Reader")->Add<NumberGameCtrl>();
    }

    void Ask(int number)
    {
        EndLineCtrl::instance->answerNumber = mBlock->number = number + Data().mEachQuestionNumber;
        reader->ClearCardsPre();
    }
    static void Open() { Send(CMD_OPEN_CARD_SERVICE); }
    void OnAnswer(const std::function<void(int sum)>& handler) const
    {
        EventManager::AddListener(CMD_ONCARD,
                                  {reader.get(), [=](const EventArgument& reading) {
                                       handler(Equation(ArgumentAs<std::string>(reading), Operator::ADD, 0).Value());
                                   }});
    }

    Ref<NumberGameCtrl> reader;

private:
    Ref<Obstacle> mBlock;
};

constexpr float kFirstPlace = 0.5f, kLastPlace = 5.4f; ///< On the table, in cards.

struct Figures
{
    int questions = 0, mistakes = 0;
    int notAccepted = 0; ///< Right sums, after two looks.
    int falsePraise = 0; ///< Old cards were counted in, and made the sum too early.
    int calledWrong = 0; ///< Right sums.
    int oldCalledWrong = 0;
    int unspoken = 0; ///< Mistakes that got no answer.
};

class SummingChild
{
public:
    SummingChild(unsigned seed, Figures& figures) : mRandom(seed), n(figures)
    {
        mLevel.OnAnswer(std::bind_front(&SummingChild::Judge, this));
        Door::Look({}); // The table was empty on the map.
    }

    void PlayQuestion()
    {
        mMine.clear();
        const bool isEarly = Chance(0.5); // While the last answer is still being praised, and the game only watches.
        if (isEarly)
            Tidy();
        mTarget = Between(2, 19);
        mLevel.Ask(mTarget);
        Read();
        engine::RunFrame();
        Level::Open();
        mIsAnswered = false;
        ++n.questions;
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
        for (int look = 0; look < 2 && !mIsAnswered; ++look)
            Look();
        n.notAccepted += !std::exchange(mIsAnswered, true);
    }

private:
    struct OnTable
    {
        int number;
        Vec2 place;
        int id = 0;
    };

    bool Chance(double share) { return std::bernoulli_distribution(share)(mRandom); }
    int Between(int least, int most) { return std::uniform_int_distribution(least, most)(mRandom); }
    float Between(float least, float most) { return std::uniform_real_distribution(least, most)(mRandom); }
    std::vector<OnTable>::iterator AnyCard() { return mTable.begin() + Between(0, int(mTable.size()) - 1); }
    bool IsMine(const OnTable& card) const { return std::ranges::count(mMine, card.id) > 0; }

    /// The hand comes to rest, now and then over a card. It may go on before the second look.
    void Look()
    {
        if (!mTable.empty() && Chance(0.08)) {
            mHiddenId = AnyCard()->id;
            for (int look = 0, most = Between(1, 2); look < most; ++look)
                Read();
            mHiddenId = 0;
        }
        do
            Read();
        while (Door::IsAskedToLookAgain());
    }

    void Read()
    {
        Cards cards;
        for (const OnTable& card : mTable) {
            const auto isAbove = [&](const OnTable& other) {
                return other.id > card.id && Overlap(other.place, card.place, 0.5f);
            };
            if (card.id == mHiddenId || std::ranges::any_of(mTable, isAbove))
                continue;
            const float left = card.place.x + Between(-0.02f, 0.02f), top = card.place.y + Between(-0.02f, 0.02f);
            cards.push_back(
                {{left, top, left + 1, top, left + 1, top + 1, left, top + 1}, std::to_string(card.number)});
        }
        std::ranges::sort(cards, {}, [](const auto& card) { return card.coordinates[0]; });
        Door::Look(cards);
    }

    void Judge(int sum)
    {
        mIsAnswered = sum == mTarget;
        const auto addMine = [this](int sum, const OnTable& card) { return sum + IsMine(card) * card.number; };
        const bool isLaid = mTarget == std::accumulate(mTable.begin(), mTable.end(), 0, addMine);
        if (mIsAnswered) {
            n.falsePraise += !mMine.empty() && !isLaid;
            return;
        }
        mIsSpoken = true;
        n.oldCalledWrong += mMine.empty();
        n.calledWrong += isLaid && mHiddenId == 0;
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
            if (!mIsAnswered)
                Look();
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
    Level mLevel;
    std::vector<OnTable> mTable; ///< The uppermost last.
    std::vector<int> mMine;      ///< What was laid for this question.
    int mLastId = 0, mTarget = 0;
    int mHiddenId = 0; ///< Under the hand.
    bool mIsAnswered = true, mIsSpoken = false;
};

using LaidNumbers = engine::EngineTest;

TEST_F(LaidNumbers, AChildIsUnderstood)
{
    constexpr int kGames = 2500, kQuestions = 8;
    Figures figures;
    for (int game = 0; game < kGames; ++game) {
        SummingChild child(unsigned(GTEST_FLAG_GET(random_seed) * kGames + game), figures);
        for (int question = 0; question < kQuestions; ++question)
            child.PlayQuestion();
        Scene::Clear();
    }
    const auto check = [](const char* name, int count, int most) {
        fmt::print("{:5} {}\n", count, name);
        EXPECT_LE(count, most) << name;
    };
    check("right sums not accepted", figures.notAccepted, 10);
    check("sums praised too early, since old cards were counted in", figures.falsePraise, 750);
    check("right sums called wrong", figures.calledWrong, 10);
    check("old cards called wrong", figures.oldCalledWrong, 160);
    check("mistakes never spoken of", figures.unspoken, 160);
    fmt::print("of {} sums and {} mistakes\n", figures.questions, figures.mistakes);
}

} // namespace
} // namespace Zelto::CardNumber
