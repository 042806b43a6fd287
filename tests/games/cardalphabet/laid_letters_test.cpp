// A child of four to six plays words straight into the runner's card reading, without the app's pictures: it clears the
// table or leaves the last word there, lays crooked rows, takes a letter back, shoves old cards into a heap, now and
// then lays a wrong or doubled letter, and rests its hand over the table. Somebody pushes the tablet now and then.
//
//     LEVELS=8000 SEED=70001 build/desk/zelto-tests --gtest_filter='LaidLetters.*'    # 40,000 words

#include <array>
#include <cstdlib>
#include <fstream>
#include <random>

#include <nlohmann/json.hpp>

#include "desktop/vision/eyesight.h"
#include "engine/base/names.h"
#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/cardalphabet/runner/play/alphabet_game_ctrl.h"
#include "tests/support/engine_test.h"

namespace Zelto::CardAlphabet {
namespace {

struct Door : CardService
{
    static void Send(const std::vector<Card>& cards)
    {
        sMotionOneshot = false;
        sOnCardCallback.Send(cards);
    }
    static bool IsAskedToLookAgain() { return sMotionOneshot; }
};

struct World : RunnerWords
{
    using RunnerWords::Data;
    using RunnerWords::Listen;
    using RunnerWords::Send;
    using Evt = InternalEvt;
};

constexpr float kFarthestOffRow = 0.45f; ///< In cards. Beyond that nobody would say that the letter stands in the row.

/// A card, with its middle in cards.
struct OnTable
{
    int id;
    char face;
    float x, y;
};

struct Figures
{
    int words = 0, mistakes = 0;
    int notAccepted = 0;               ///< Right words, after two readings.
    int stuck = 0;                     ///< Of these, after the child has cleared the table and laid the word anew.
    int falsePraise = 0;               ///< Words that are not laid so.
    int falseLetter = 0;               ///< Right letters that were called wrong.
    int wrongPlace = 0;                ///< Mistakes for which another letter was named.
    int falseTooMany = 0;              ///< "Too many", where nothing is.
    int onlySpelled = 0, unspoken = 0; ///< Mistakes that weren't corrected, and those that got no answer at all.
};

class Child
{
public:
    Child(unsigned seed, Figures& figures, double missed) : mRandom(seed), n(figures), mEyes(missed, seed) {}

    void PlayLevel(const std::vector<std::string>& words)
    {
        if (Chance(0.05)) { // Something lay there before the game.
            for (char c : std::string("bus"))
                Put(c, 2 + 1.2f * float(mTable.size()), 3);
            Look();
        }
        for (size_t i = 0; i < words.size(); ++i) {
            World::Data().questionNum = int(i);
            if (Chance(0.1))
                PushTablet();
            PlayWord(words[i]);
        }
    }

    void OnAnswer(const std::string& text)
    {
        mVerdictText = text;
        mHasVerdict = true;
    }

private:
    enum class Plan
    {
        Clear,
        Leave,
        Heap,
        Keep
    };
    struct Slot
    {
        float x, y;
        int id = 0;
    };

    double Unit() { return std::uniform_real_distribution<>(0, 1)(mRandom); }
    bool Chance(double p) { return Unit() < p; }
    float Between(float a, float b) { return a + (b - a) * float(Unit()); }
    float Noise(float sd) { return float(std::normal_distribution<>(0, sd)(mRandom)); }

    int Put(char face, float x, float y)
    {
        mTable.push_back({++mLastId, Chance(0.3) ? char(std::toupper(face)) : face, x, y});
        return mLastId;
    }
    /// In its view all cards move alike.
    void PushTablet()
    {
        const float right = Between(-0.4f, 0.4f), down = Between(-0.4f, 0.4f);
        for (OnTable& card : mTable)
            card.x += right, card.y += down;
        for (Slot& slot : mOldSlots)
            slot.x += right, slot.y += down;
        Look();
    }
    OnTable* Find(int id)
    {
        for (OnTable& card : mTable)
            if (card.id == id)
                return &card;
        return nullptr;
    }
    void Take(int id)
    {
        std::erase_if(mTable, [=](const OnTable& card) { return card.id == id; });
    }

    // --- truth
    bool IsFilled(size_t i) { return mSlots[i].id != 0; }
    bool IsRightAt(size_t i)
    {
        const OnTable* c = Find(mSlots[i].id);
        return c && std::tolower(c->face) == mWord[i];
    }
    bool IsRight()
    {
        for (size_t i = 0; i < mSlots.size(); ++i)
            if (!IsRightAt(i))
                return false;
        return mExtra == 0;
    }
    int FirstWrong()
    {
        for (size_t i = 0; i < mSlots.size(); ++i)
            if (IsFilled(i) && !IsRightAt(i))
                return int(i);
        return -1;
    }
    bool HasMistake() { return FirstWrong() >= 0 || mExtra != 0; }

    // --- readings
    void Read(bool hidden, float hx, float hy)
    {
        mHasVerdict = false;
        Door::Send(See(hidden, hx, hy));
        const bool leaves = hidden && Chance(0.5); // Before the second look.
        while (!leaves && Door::IsAskedToLookAgain() && !(mHasVerdict && mVerdictText == mWord))
            Door::Send(See(hidden, hx, hy));
        // Only named after a second or more, if the same still lies there.
        const std::string pending = std::exchange(mPending, {});
        if (mHasVerdict && mIsOpen && !mIsOver)
            Judge(LowerCase(mVerdictText), hidden);
        else if (!pending.empty() && LowerCase(World::Data().laid.text) == pending && mIsOpen && !mIsOver)
            Judge(pending, hidden);
    }

    std::vector<CardService::Card> See(bool hidden, float hx, float hy)
    {
        std::vector<CardService::Card> seen;
        for (size_t i = 0; i < mTable.size(); ++i) {
            const OnTable& card = mTable[i];
            bool covered = hidden && std::hypot(card.x - hx, card.y - hy) < 1.3f;
            for (size_t j = i + 1; j < mTable.size(); ++j)
                covered |= std::abs(mTable[j].x - card.x) < 0.5f && std::abs(mTable[j].y - card.y) < 0.5f;
            if (covered)
                continue;
            const float l = card.x - 0.5f + Noise(0.015f), r = card.x + 0.5f + Noise(0.015f),
                        t = card.y - 0.5f + Noise(0.015f), b = card.y + 0.5f + Noise(0.015f);
            if (const std::optional<std::string> face = mEyes.Read(desk::Deck::Letters, {card.face}))
                seen.push_back({{l, t, r, t, r, b, l, b}, *face});
        }
        std::ranges::stable_sort(seen, {}, [](const auto& card) { return card.coordinates[0]; });
        return seen;
    }

    void Judge(const std::string& text, bool isHidden)
    {
        if (text == mWord) {
            mIsOver = true;
            World::Send(World::Evt::CMD_CLOSE_CARD_SERVICE);
            n.falsePraise += !IsRight();
            return;
        }
        if (text.size() > mWord.size()) {
            if (mExtra != 0)
                mSpoken = true;
            else {
                ++n.falseTooMany;
            }
            return;
        }
        size_t wrong = 0;
        while (wrong < text.size() && text[wrong] == mWord[wrong])
            ++wrong;
        if (wrong == text.size())
            return; // Accepted so far.
        if (isHidden) {
            mPending = text;
            return;
        }
        if (!HasMistake() && wrong < mSlots.size() && !IsFilled(wrong))
            return; // The child has left its place free.
        if (World::Data().laid.verdict == LaidWord::Verdict::Unclear) {
            mSpelled |= HasMistake();
            return;
        }
        mSpoken |= HasMistake();
        n.falseLetter += !HasMistake();
        n.wrongPlace += HasMistake() && FirstWrong() != int(wrong);
    }

    /// After a move the hand comes to rest, now and then over the table.
    void Look()
    {
        if (Chance(0.08) && !mTable.empty()) {
            const OnTable& near = mTable[size_t(Unit() * double(mTable.size()))];
            Read(true, near.x + Noise(0.5f), near.y + Noise(0.5f));
        }
        if (!mIsOver)
            Read(false, 0, 0);
    }

    // --- places
    bool IsFree(float x, float y, int except = 0, float room = 1.1f)
    {
        for (const OnTable& card : mTable)
            if (card.id != except && std::abs(card.x - x) < room && std::abs(card.y - y) < room)
                return false;
        return x > 0.5f && x < 7.8f && y > 0.5f && y < 7.8f;
    }

    bool PlanRow(size_t from)
    {
        const size_t length = mWord.size();
        const float sd = Chance(0.05) ? 0.25f : 0.12f, room = Chance(0.7) ? 1.6f : 1.1f;
        for (int attempt = 0; attempt < 60; ++attempt) {
            std::vector<Slot> slots(mSlots.begin(), mSlots.begin() + long(from));
            const float slope = Between(-0.06f, 0.06f), step = Between(1.1f, 1.3f);
            const bool breaks = from == 0 && ((length >= 4 && Chance(0.2)) || (attempt > 30 && length >= 4));
            const size_t end = breaks ? (length + 1) / 2 : length;
            float x = from ? slots.back().x + step : Between(0.6f, std::max(0.7f, 7.7f - step * float(end - 1)));
            float y = from ? slots.back().y : Between(0.7f, 7.5f);
            const float x0 = x, y0 = y;
            for (size_t i = from; i < length; ++i) {
                if (breaks && i == end) {
                    x = x0 + Noise(0.15f);
                    y = y0 + Between(1.2f, 1.6f);
                }
                slots.push_back({x, y + std::clamp(Noise(sd), -kFarthestOffRow, kFarthestOffRow)});
                x += step + Between(-0.02f, 0.05f);
                y += slope;
            }
            if (std::ranges::all_of(slots.begin() + long(from), slots.end(), [&](const Slot& s) {
                    return IsFree(s.x, s.y, 0, from || attempt > 40 ? 1.1f : room);
                })) {
                mSlots = slots;
                return true;
            }
        }
        return false;
    }

    void Prepare()
    {
        if (mTable.empty())
            return;
        const double dice = Unit();
        Plan plan = dice < 0.55 ? Plan::Clear : dice < 0.75 ? Plan::Leave : dice < 0.9 ? Plan::Heap : Plan::Keep;
        size_t common = 0;
        while (common < mOldSlots.size() && common < mWord.size() && mOldWord[common] == mWord[common])
            ++common;
        common = std::min(common, mWord.size() - 1);
        if (plan == Plan::Keep && (common == 0 || mOldSlots.size() != mOldWord.size()))
            plan = Plan::Clear;
        if (plan == Plan::Clear) {
            while (!mTable.empty()) {
                const size_t many = Chance(0.6) ? mTable.size() : 1 + size_t(Unit() * 2);
                for (size_t i = 0; i < many && !mTable.empty(); ++i)
                    mTable.erase(mTable.begin() + long(Unit() * double(mTable.size())));
                Look();
            }
        } else if (plan == Plan::Heap) {
            const float hx = Chance(0.5) ? Between(0.9f, 2) : Between(6.2f, 7.4f),
                        hy = Chance(0.5) ? Between(0.9f, 1.8f) : Between(6.4f, 7.4f);
            for (OnTable& card : mTable) {
                card.x = std::clamp(hx + Noise(0.7f), 0.5f, 7.8f);
                card.y = std::clamp(hy + Noise(0.5f), 0.5f, 7.8f);
                if (Chance(0.3))
                    Look();
            }
            Look();
        } else if (plan == Plan::Keep) {
            mKept = common;
            std::vector<int> kept;
            for (size_t i = 0; i < common; ++i)
                kept.push_back(mOldSlots[i].id);
            std::erase_if(mTable, [&](const OnTable& card) { return std::ranges::find(kept, card.id) == kept.end(); });
            Look();
        }
    }

    void Lay(size_t i, char face) { mSlots[i].id = Put(face, mSlots[i].x + Noise(0.02f), mSlots[i].y + Noise(0.02f)); }

    void Mend(size_t i)
    {
        const double dice = Unit();
        if (dice < 0.5) {
            Take(mSlots[i].id);
            mSlots[i].id = 0;
            Look();
            if (!mIsOver)
                Lay(i, mWord[i]);
        } else if (dice < 0.75) {
            OnTable* card = Find(mSlots[i].id);
            const bool isNear = Chance(0.5);
            for (int attempt = 0; attempt < 30; ++attempt) {
                const float x = isNear ? card->x + Noise(0.3f) : Between(0.6f, 7.7f);
                const float y = isNear ? card->y + (Chance(0.5) ? 1 : -1) * Between(1, 1.6f) : Between(0.6f, 7.7f);
                if (!IsFree(x, y, card->id) && attempt < 29)
                    continue;
                card->x = x, card->y = y;
                break;
            }
            mSlots[i].id = 0;
            Look();
            if (!mIsOver)
                Lay(i, mWord[i]);
        } else {
            if (dice < 0.9)
                Take(mSlots[i].id);
            Lay(i, mWord[i]);
        }
        if (!mIsOver)
            Look();
    }

    void EndMistake()
    {
        ++n.mistakes;
        n.onlySpelled += !mSpoken && mSpelled;
        n.unspoken += !mSpoken && !mSpelled;
        mSpoken = mSpelled = false;
    }

    void Open()
    {
        mIsOpen = true;
        World::Send(World::Evt::CMD_OPEN_CARD_SERVICE);
        Read(false, 0, 0);
    }

    void PlayWord(const std::string& word)
    {
        ++n.words;
        mWord = word;
        mIsOver = mIsOpen = false;
        mExtra = 0;
        mKept = 0;
        mSpoken = mSpelled = false;
        mSlots.clear();
        World::Data().cardNumLimit = int(word.size());
        const double when = Unit(); // Tidies before, during or after the presentation.
        if (when < 0.6)
            Prepare();
        World::Send(World::Evt::CMD_GET_QUESTION);
        World::Send(World::Evt::CND_CLEAR_CARDPRE);
        if (when >= 0.6 && when < 0.75)
            Prepare();
        const bool isEarly = when < 0.75 && Chance(0.15);
        if (!isEarly)
            Open();
        if (when >= 0.75 && !mIsOver)
            Prepare();
        // The row.
        mSlots.clear();
        for (size_t i = 0; i < mKept; ++i)
            mSlots.push_back(mOldSlots[i]);
        if (mIsOver)
            return End();
        if (!PlanRow(mKept)) { // No room: it clears the table.
            mTable.clear();
            mKept = 0;
            mSlots.clear();
            Look();
            while (!PlanRow(0))
                ;
        }
        std::vector<size_t> order;
        for (size_t i = mKept; i < word.size(); ++i)
            order.push_back(i);
        if (Chance(0.05) && order.size() > 1)
            std::swap(order[size_t(Unit() * double(order.size()))], order.back());
        for (size_t step = 0; step < order.size() && !mIsOver; ++step) {
            const size_t i = order[step];
            if (isEarly && !mIsOpen && step == (order.size() > 2 ? 2u : 1u))
                Open();
            if (mIsOver)
                break;
            char face = word[i];
            if (Chance(0.06))
                face = char('a' + int(Unit() * 26));
            else if (i > 0 && Chance(0.03))
                face = word[i - 1];
            Lay(i, face);
            const bool isWrong = face != word[i];
            const bool isLast = step + 1 == order.size();
            if (isLast && !isWrong && !HasMistake() && Chance(0.03)) { // One too many.
                const Slot& last = mSlots.back();
                const float x = last.x + Between(1.05f, 1.3f), y = last.y + Noise(0.12f);
                if (IsFree(x, y, last.id, 1)) {
                    mExtra = Put(Chance(0.5) ? word.back() : char('a' + int(Unit() * 26)), x, y);
                    Look();
                    for (int look = 0; look < 2 && !mIsOver && !mSpoken; ++look)
                        Look();
                    if (mIsOver)
                        break;
                    EndMistake();
                    if (OnTable* card = Find(mExtra); Chance(0.75))
                        Take(mExtra);
                    else
                        card->y += (card->y > 4 ? -1 : 1) * Between(1.2f, 3);
                    mExtra = 0;
                    Look();
                    break;
                }
            }
            if (!isWrong && !isLast && Chance(0.25))
                continue; // The next one follows at once.
            Look();
            if (mIsOver)
                break;
            if (isWrong && mIsOpen && (mSpoken || mSpelled)) {
                EndMistake();
                Mend(i);
            }
            if (!mIsOver && !HasMistake() && !isLast && Chance(0.04)) { // Takes it back, and lays it again.
                Take(mSlots[i].id);
                mSlots[i].id = 0;
                Look();
                if (!mIsOver) {
                    Lay(i, word[i]);
                    Look();
                }
            }
            if (!mIsOver && Chance(0.05)) {
                OnTable& card = mTable[size_t(Unit() * double(mTable.size()))];
                card.x += Between(-0.3f, 0.3f) * 0.5f;
                card.y += Between(-0.3f, 0.3f);
                Look();
            }
        }
        if (!mIsOpen && !mIsOver)
            Open();
        // Mistakes of which nothing has been said: it waits for two looks, then finds them itself.
        while (!mIsOver && FirstWrong() >= 0) {
            for (int i = 0; i < 2 && !mIsOver && !mSpoken; ++i)
                Look();
            if (mIsOver)
                break;
            EndMistake();
            Mend(size_t(FirstWrong()));
        }
        if (!mIsOver)
            Settle();
        End();
    }

    void Settle()
    {
        // It is right now.
        for (int i = 0; i < 2 && !mIsOver; ++i)
            Read(false, 0, 0);
        if (mIsOver)
            return;
        ++n.notAccepted;
        mTable.clear();
        Read(false, 0, 0);
        mSlots.clear();
        while (!PlanRow(0))
            ;
        for (size_t i = 0; i < mWord.size(); ++i) {
            Lay(i, mWord[i]);
            if (!mIsOver)
                Read(false, 0, 0);
        }
        for (int i = 0; i < 2 && !mIsOver; ++i)
            Read(false, 0, 0);
        if (!mIsOver) {
            ++n.stuck;
            World::Send(World::Evt::CMD_CLOSE_CARD_SERVICE);
        }
    }

    void End()
    {
        mIsOpen = false;
        mOldWord = mWord;
        mOldSlots = mSlots;
        for (const Slot& slot : mOldSlots)
            if (!Find(slot.id)) {
                mOldSlots.clear();
                break;
            }
        World::Send(World::Evt::CND_CLEAR_CARDPRE);
        Read(false, 0, 0); // The hand has gone.
    }

    std::mt19937 mRandom;
    Figures& n;
    desk::Eyesight mEyes;
    std::vector<OnTable> mTable;
    int mLastId = 0;
    std::string mWord, mOldWord;
    std::vector<Slot> mSlots, mOldSlots;
    int mExtra = 0;
    size_t mKept = 0;
    bool mIsOpen = false, mIsOver = false, mSpoken = false, mSpelled = false;
    std::string mVerdictText, mPending;
    bool mHasVerdict = false;
};

int FromEnvironment(const char* name, int otherwise)
{
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

Figures PlayLevels(int levels, int firstSeed, double missed = 0)
{
    const auto label = nlohmann::json::parse(std::ifstream("packs/varnoki_alphabet_card_v2/1/label.json"));
    Figures figures;
    for (int seed = firstSeed; seed < firstSeed + levels; ++seed) {
        std::vector<std::string> words;
        Level level;
        for (const auto& question : label["levels"][size_t(seed) % label["levels"].size()]["questions"]) {
            words.push_back(question["word"]["text"]);
            level.questions.push_back({.word = {.text = words.back()}});
        }
        World::Data().curLevel = level;
        World::Data().questionNum = 0;
        Door::Send({}); // The table was empty on the map.
        const Ref<Object> object = Object::Make("Ctrl");
        object->Add<AlphabetGameCtrl>();
        Child child(unsigned(seed), figures, missed);
        World::Listen(World::Evt::CMD_ONCARD, {object.get(), [&](const EventArgument& text) {
                                                   child.OnAnswer(ArgumentAs<std::string>(text));
                                               }});
        child.PlayLevel(words);
        Door::Send({});
        object->Destroy();
        EventManager::Clear();
        engine::RunFrame();
    }
    return figures;
}

using LaidLetters = EngineTest;

/// Of 40,000 words.
void ExpectAtMost(const Figures& figures, const std::array<int, 7>& most)
{
    const std::pair<const char*, int> kRows[] = {
        {"right words not accepted", figures.notAccepted},
        {"words praised that aren't laid so", figures.falsePraise},
        {"right letters called wrong", figures.falseLetter},
        {"mistakes for which another letter was named", figures.wrongPlace},
        {"\"too many\" where nothing is", figures.falseTooMany},
        {"mistakes never spoken of", figures.unspoken},
        {"mistakes after which the word was only spelled", figures.onlySpelled},
    };
    for (size_t row = 0; row < most.size(); ++row) {
        const auto& [name, count] = kRows[row];
        fmt::print("{:5} {}\n", count, name);
        // So few words say little about rare cases: three standard deviations more may come by chance.
        const double expected = double(most[row]) * figures.words / 40000;
        EXPECT_LE(count, expected + 3 * std::sqrt(expected + 1)) << name;
    }
    EXPECT_EQ(figures.stuck, 0);
    fmt::print("of {} words and {} mistakes\n", figures.words, figures.mistakes);
}

TEST_F(LaidLetters, AChildIsUnderstood)
{
    ExpectAtMost(PlayLevels(FromEnvironment("LEVELS", 800), FromEnvironment("SEED", 1)),
                 {130, 135, 250, 200, 100, 50, 300});
}

TEST_F(LaidLetters, AChildIsUnderstoodByEyesThatErr)
{
    ExpectAtMost(PlayLevels(FromEnvironment("LEVELS", 800), FromEnvironment("SEED", 1), 0.03),
                 {130, 270, 500, 200, 100, 50, 360});
}

} // namespace
} // namespace Zelto::CardAlphabet
