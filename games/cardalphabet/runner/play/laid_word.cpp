#include "games/cardalphabet/runner/play/laid_word.h"

#include <algorithm>
#include <ranges>

#include "engine/base/names.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kLeastPush = 0.05f, kAway = 0.8f;
constexpr float kEdgeToEdge = 1.2f;  ///< Or nearly so.
constexpr float kNextRow = 2;        ///< From row to row, at most.
constexpr float kHighestStep = 1.8f; ///< From what is kept up to the letter that goes on.

Cards Joined(Cards cards, const Cards& others)
{
    for (const Card& card : others)
        if (!IsIn(cards, card))
            cards.push_back(card);
    return cards;
}

/// With what lies in one row with them. Only the loose ones may lie after a gap.
Cards WithRow(const Cards& letters, const Cards& loose, const Cards& cards)
{
    return JudgedCards::WithJoined(JudgedCards::WithJoined(letters, loose, LieInOneRow), cards, LieSideBySide);
}

/// On its right, in a level row.
bool IsFollowedBy(const Card& card, const Card& next)
{
    return LieLevel(card, next) && Widths(card, next) > kHalfCard;
}

bool LieTogether(const Card& card, const Card& other)
{
    return LieInOneRow(card, other) || Distance(card, other) < kNextPlace;
}

bool Touch(const Card& card, const Card& next)
{
    return IsFollowedBy(card, next) && Distance(card, next) < kEdgeToEdge;
}

/// Most words of a level begin alike. So nobody means a letter beside which others of the last word still lie.
bool LieAmong(const Cards& letters, const Cards& old)
{
    return std::ranges::any_of(
        old, [&](const Card& other) { return !IsIn(letters, other) && LieInOneRow(letters.back(), other); });
}

/// Words may end as they begin. Behind a mistake their last letter begins nothing.
bool Ends(const Cards& row, const Card& card)
{
    const Cards right = RightOf(row);
    const char last = RunnerWords::Data().CurrentQuestion().word.text.back();
    const bool isFirstAndLast =
        !RightOf({card}).empty() && RunnerWords::Small(card.text[0]) == RunnerWords::Small(last);
    return isFirstAndLast && !IsIn(row, card) && !right.empty() && right.size() < row.size() &&
           LieInLine(right.back(), card) && Widths(row.back(), card) > 0;
}

} // namespace

/// The longest beginning of the word that what was laid belongs to. A whole word counts wherever it lies in a row.
class LaidWord::Beginning
{
public:
    Beginning(const LaidWord& laid, const Look& look, const Cards& row)
        : mLaid(laid), mLook(look), mRow(row), mOld(laid.OldInPlace()), mRowBefore(laid.Row())
    {
    }

    Cards Find()
    {
        for (const bool isWhole : {true, false}) {
            mIsWhole = isWhole;
            GoOn();
            if (!mBest.empty())
                break;
        }
        return mBest;
    }

private:
    void GoOn()
    {
        if (mBegun.size() > mBest.size() && IsMeant())
            mBest = mBegun;
        if (IsWhole(mBegun))
            return;
        const char next = RunnerWords::Small(RunnerWords::Data().CurrentQuestion().word.text[mBegun.size()]);
        for (const Card& card : mLook.cards)
            if (RunnerWords::Small(card.text[0]) == next && IsLeftOut(card) &&
                (mBegun.empty() || Follows(card) || FollowsFromOld(card))) {
                mBegun.push_back(card);
                GoOn();
                mBegun.pop_back();
            }
    }

    bool Follows(const Card& card) const
    {
        const Card& last = mBegun.back();
        const bool isOnRight = Widths(last, card) > kHalfCard;
        const float step = std::abs(Heights(last, card));
        const bool areOnlyPushed = mLaid.mJudged.Unspent(mBegun).empty();
        if (!areOnlyPushed && IsIn(mRow, last) && IsIn(mRow, card) && PlaceIn(mRow, last) < PlaceIn(mRow, card) &&
            ((mLaid.IsNew(card) && Heights(last, card) > -kMostOutOfLine) || Distance(last, card) < kFarthest))
            return true;
        if (isOnRight && step < kMostOfOthersOutOfLine && (mIsWhole ? LieNear : LieSideBySide)(last, card))
            return true;
        const bool isLaid = IsIn(mLook.laid, card), isBelow = LiesBelow(mBegun, card);
        const auto isNear = [&](float reach) {
            return std::ranges::any_of(mBegun, [&](const Card& other) { return Distance(other, card) < reach; });
        };
        const bool hasStayed = mLaid.mJudged.IsUntouched(card) && !(mIsWhole && GoesOnBeside(card));
        const bool beginsNextRow =
            isBelow && Widths(mBegun.front(), card) < 0 && !hasStayed && Heights(mBegun.front(), card) < kNextRow;
        if (!beginsNextRow && !isNear(areOnlyPushed ? kNextPlace : kFarthest) && (areOnlyPushed || !isLaid))
            return false;
        if (isLaid || (mIsWhole && IsIn(mRow, card)))
            return isBelow || (isOnRight && step < kMostOutOfLine);
        const bool hasCome = IsIn(mLook.pushed, card) || IsIn(mLook.cameToLight, card) || (mIsWhole && !hasStayed);
        return hasCome && (mIsWhole || !IsIn(mLook.pushedOut, card)) && (isBelow || (isOnRight && LieNear(last, card)));
    }

    /// The child has taken it into the word by laying others to it.
    bool GoesOnBeside(const Card& card) const
    {
        return std::ranges::any_of(JudgedCards::WithJoined({card}, mLook.cards, LieSideBySide), [&](const Card& other) {
            return !mLaid.mJudged.IsUntouched(other) && Widths(card, other) > 0;
        });
    }

    /// What is left of the last word goes on as it did.
    bool FollowsFromOld(const Card& card) const
    {
        const Card& last = mBegun.back();
        if (!mLaid.IsInOldPlace(last) || !mLaid.IsInOldPlace(card))
            return false;
        Cards order = mOld;
        for (const Card& other : {last, card})
            if (!IsIn(order, other))
                Insert(order, other);
        return PlaceIn(order, last) < PlaceIn(order, card);
    }

    bool IsMeant() const
    {
        if (!IsWhole(mBegun) && (mIsWhole || !IsBegunNow()))
            return false;
        if (const Cards kept = Among(mBegun, mOld); kept.size() == 1 && LieAmong(kept, mOld))
            return false;
        return std::ranges::none_of(mLook.cards,
                                    [this](const Card& card) { return IsLeftOut(card) && Disturbs(card); });
    }

    /// Nothing that was laid now, or was right before, is left out.
    bool IsBegunNow() const
    {
        const auto isAnyLeftOut = [this](const Cards& cards) {
            return std::ranges::any_of(cards, std::bind_front(&Beginning::IsLeftOut, this));
        };
        Cards right = mLaid.mJudged.Unspent(mRowBefore);
        std::erase_if(right, [this](const Card& card) { return !IsInItsPlace(mRowBefore, card); });
        const bool wasRight = right.size() > 1 || (right.size() == 1 && mRowBefore.size() == 1);
        if (isAnyLeftOut(mLook.laid) || (wasRight && isAnyLeftOut(right)) || Ends(mRowBefore, mBegun.front()))
            return false;
        if (mLook.laid.empty()) // An old card may have been lifted only, and laid back.
            return mBegun.size() > std::max<size_t>(RightOf(mRowBefore).size(), 1) &&
                   std::ranges::any_of(Among(mBegun, mLook.pushed), std::not_fn(std::bind_front(IsIn, mOld)));
        // What was kept of the last word is meant by who goes on beside it.
        const Cards kept = mRowBefore.empty() ? mLaid.LeftOfOld(mLook.laid) : Cards();
        const auto isBesideKept = [&](const Card& card) { return LieSideBySide(kept.back(), card); };
        return !isAnyLeftOut(kept) || std::ranges::none_of(mLook.laid, isBesideKept);
    }

    /// It has to go before the word is right.
    bool Disturbs(const Card& card) const
    {
        return std::ranges::adjacent_find(mBegun, std::bind_front(&Beginning::StandsOnTheWay, this, card)) !=
                   mBegun.end() ||
               IsBuiltOn(card) || GoesOnFromWhole(card) || LiesBeside(card);
    }

    /// An old one was slid there, and the word laid to it.
    bool IsBuiltOn(const Card& card) const
    {
        return mLaid.mJudged.Laid({card}).empty() && !mLaid.mJudged.IsUntouched(card) && HasNoneStayed() &&
               Touch(card, mBegun.front());
    }

    /// With one letter more, at its end or in the next row.
    bool GoesOnFromWhole(const Card& card) const
    {
        if (!IsWhole(mBegun) || mLaid.mJudged.Laid({card}).empty())
            return false;
        const auto isPushed = std::bind_front(&LaidWord::HasLeftFirstPlace, &mLaid);
        const bool isLaidBelow = IsLater(card) && !isPushed(card) && std::ranges::none_of(mBegun, isPushed) &&
                                 LiesBelow(mBegun, card) &&
                                 std::ranges::any_of(mBegun, std::bind_front(LieTogether, card));
        // No further off than the word's own letters.
        const float reach = std::max(kEdgeToEdge, Distance(mBegun[mBegun.size() - 2], mBegun.back()) + kLeastPush);
        return isLaidBelow || (IsFollowedBy(mBegun.back(), card) && Distance(mBegun.back(), card) < reach);
    }

    /// In line with them, and laid to them.
    bool LiesBeside(const Card& card) const
    {
        const bool isBefore = IsIn(mRowBefore, card) && (mLaid.IsNew(card) || IsIn(mLaid.Word(), card));
        const bool isTakenOut = IsWhole(mBegun) && mLaid.mJudged.IsUntouched(card) && HasNoneStayed();
        const bool areOld = mLaid.mJudged.Unspent(mBegun).empty() && !isTakenOut;
        const auto isPushed = std::bind_front(&LaidWord::HasLeftFirstPlace, &mLaid);
        const bool isPushedOff = isPushed(card) && !std::ranges::all_of(mBegun, isPushed);
        Cards stayed = mBegun;
        std::erase_if(stayed, std::bind_front(IsIn, mLook.laid));
        const bool isMovedOn =
            !stayed.empty() && mLaid.IsNew(card) && isPushed(card) && std::ranges::all_of(stayed, isPushed);
        // Where the word goes on in another row, it stands in the way also after a gap.
        const auto reachOf = [&, isNewThere = isBefore && !isPushed(card)](const Card& other) {
            return isNewThere && !other.SameAs(mBegun.back()) ? kFarthest : kNextPlace;
        };
        return (areOld || isBefore || isMovedOn || IsIn(mLook.laid, card)) &&
               std::ranges::any_of(mBegun, [&](const Card& other) {
                   return (isPushedOff ? LieLevel : LieInLine)(card, other) && Distance(card, other) < reachOf(other);
               });
    }

    /// Where the last word left them.
    bool HasNoneStayed() const
    {
        return std::ranges::none_of(mBegun, std::bind_front(&JudgedCards::IsUntouched, &mLaid.mJudged));
    }

    /// Than the word's first letter.
    bool IsLater(const Card& card) const
    {
        return mLaid.mJudged.NumberOf(card) > mLaid.mJudged.NumberOf(mBegun.front());
    }

    /// From one letter to the next, as rows are read: between them, at the end of the first one's row, or in a row of
    /// its own.
    bool StandsOnTheWay(const Card& card, const Card& last, const Card& next) const
    {
        const bool endsRow = Touch(last, card) && LiesBelow({last}, next);
        const bool hasOwnRow = IsIn(mRowBefore, card) && PlaceIn(mRow, last) < PlaceIn(mRow, card) &&
                               PlaceIn(mRow, card) < PlaceIn(mRow, next) && LiesBelow({last}, card) &&
                               LiesBelow({card}, next);
        return StandsBetween(card, last, next) || (mLaid.IsNew(card) && (endsRow || hasOwnRow));
    }

    bool IsLeftOut(const Card& card) const { return !IsIn(mBegun, card); }

    const LaidWord& mLaid;
    const Look& mLook;
    const Cards& mRow; ///< With what has come.
    const Cards mOld, mRowBefore;
    Cards mBegun, mBest;
    bool mIsWhole = false; ///< Only that is looked for.
};

void LaidWord::BeginQuestion()
{
    mFirstPlaces.clear();
    mUncovered.clear();
    mCovered.clear();
    mWord.clear();
    if (mRow.empty())
        return;
    mOld = std::exchange(mRow, {});
}

void LaidWord::Notice(const Cards& cards)
{
    mWord.clear();
    LookAt(cards);
}

Cards LaidWord::Read(const Cards& cards)
{
    Look look = LookAt(cards);
    LeaveOutDrawnOut(look);
    Follow(look);
    MakeRoom(look.laid);
    std::erase_if(mWord, [this](int number) { return std::ranges::find(mRow, number, &Letter::number) == mRow.end(); });
    const Cards row = RowWith(look);
    Cards word = Beginning(*this, look, row).Find();
    if (!IsWhole(word) && IsTooLong(JudgedCards::WithJoined(look.laid, row, LieSideBySide)))
        word.clear();
    const bool isFound = !word.empty();
    if (word.empty() && !look.laid.empty()) {
        word = WithoutApart(RowOfLaid(look), look);
        if (!IsWhole(word) && RightOf(word).size() == word.size() && HasExchanged(row))
            word = row; // Nothing is missing.
    } else if (word.empty()) {
        const auto isSlidIn = [&](const Card& card) { return !IsIn(Row(), card) && IsInItsPlace(row, card); };
        word = look.pushedAway.size() < 2 && std::ranges::none_of(look.pushedAway, isSlidIn) ? Word() : row;
        for (const Card& card : row)
            if (!IsIn(Row(), card) && !IsIn(word, card))
                Insert(word, card);
    }
    if (!isFound && IsWhole(RightOf(word)))
        word = WithOthers(word, cards);
    else if (!word.empty() && !IsWhole(RightOf(word)))
        word = WithRest(word, row, cards);
    Understand(Merged(word, row));
    mWord.clear();
    for (const Card& card : word)
        mWord.push_back(mJudged.NumberOf(card));
    return word;
}

bool LaidWord::HasClearMistake(const Cards& word, const Cards& cards) const
{
    const Cards right = RightOf(word), laid = mJudged.Unspent(word);
    if (right.size() == word.size())
        return true;
    const auto isAskedFor = [&](const Card& card) {
        return !IsIn(right, card) && RightOf(Joined(right, {card})).size() > right.size();
    };
    const Card& wrong = word[right.size()];
    const auto maybeInPlace = [&](const Card& card) {
        const bool followsRight = !right.empty() && LieSideBySide(right.back(), card) && Widths(right.back(), card) > 0;
        return !card.SameAs(wrong) && (LieOverEachOther(card, wrong) || (isAskedFor(card) && followsRight));
    };
    const bool isOldWordTouched = OldInPlace().size() < mOld.size();
    const auto mayGoWith = [&](const Card& card, const Card& other) {
        return LieNear(card, other) || (LieLevel(card, other) && (isOldWordTouched || !mJudged.IsUntouched(card)));
    };
    const auto isNear = [&](const Card& card) {
        return std::ranges::any_of(word, [&](const Card& other) { return std::abs(Heights(other, card)) < kNextRow; });
    };
    const auto mayBeElsewhere = [&] {
        Cards others = word;
        std::erase_if(others, std::bind_front(&Card::SameAs, wrong));
        return RightOf(others).size() > right.size() &&
               std::ranges::none_of(others, std::bind_front(LieInOneRow, wrong));
    };
    const auto mayBelong = [&, touching = JudgedCards::WithJoined(word, cards, LieSideBySide)](const Card& card) {
        const bool liesAsLaid = IsNew(card) && !HasLeftFirstPlace(card);
        return !IsIn(word, card) &&
               ((isAskedFor(card) && std::ranges::any_of(word, std::bind_front(mayGoWith, card))) ||
                (liesAsLaid && isNear(card)) || (IsIn(touching, card) && !mJudged.IsUntouched(card)));
    };
    // What is left of the last word may go on with them, once they have been slid into their place.
    const Cards kept = RightOf(OldInPlace());
    const bool mayGoOn = !kept.empty() && !IsIn(word, kept.back()) && Distance(kept.back(), wrong) < kFarthest &&
                         RightOf(Joined(kept, word)).size() > kept.size();
    // It may also have been begun anew, apart from what is left of the last one.
    const bool isKeptApart = !laid.empty() && laid.size() < word.size() &&
                             JudgedCards::WithJoined(laid, word, LieSideBySide).size() == laid.size();
    return !HasRoomForMissing(word) && !isKeptApart && !mayGoOn && !mayBeElsewhere() &&
           RightOf(laid).size() <= right.size() && std::ranges::none_of(word, maybeInPlace) &&
           std::ranges::none_of(cards, mayBelong);
}

LaidWord::Look LaidWord::LookAt(const Cards& cards)
{
    Look look{.cards = cards, .laid = mJudged.Unjudged(cards)};
    const Cards word = Word();
    const auto before = std::exchange(mSeen, {});
    std::erase_if(look.laid, [&](const Card& card) { return before.contains(mJudged.NumberOf(card)); });
    std::erase_if(mCovered, [&](const Card& card) { // It would have been seen there.
        return std::ranges::none_of(std::views::values(before), std::bind_front(LieOverEachOther, card));
    });
    for (const Card& card : cards) {
        const int number = mJudged.NumberOf(card);
        const auto known = before.find(number);
        if (known != before.end() && Distance(known->second, card) > kLeastPush) {
            look.pushed.push_back(card);
            if (IsIn(word, known->second) && !IsIn(RightOf(word), known->second))
                look.pushedOut.push_back(card);
        } else if ((known == before.end() && !IsIn(look.laid, card)) || mUncovered.contains(number)) {
            look.cameToLight.push_back(card);
            mUncovered.insert(number);
        }
        mSeen[number] = card;
    }
    for (const Card& card : look.laid)
        mFirstPlaces.try_emplace(mJudged.NumberOf(card), card);
    for (const auto& [number, card] : before)
        if (!mSeen.contains(number) && std::ranges::any_of(look.laid, std::bind_front(LieOverEachOther, card)))
            mCovered.push_back(card);
    return look;
}

/// A wrong letter on which the right one was laid comes to light elsewhere, as if it had just been laid. One that the
/// word has, too, may also have been taken away before, and is meant if it is laid to others.
void LaidWord::LeaveOutDrawnOut(Look& look)
{
    const std::string word = LowerCase(RunnerWords::Data().CurrentQuestion().word.text);
    std::erase_if(look.laid, [&](const Card& card) {
        const auto covered = std::ranges::find(mCovered, card.text, &Card::text);
        const bool isMeant = std::ranges::count(word, RunnerWords::Small(card.text[0])) > 0 &&
                             std::ranges::any_of(look.cards, std::bind_front(LieSideBySide, card));
        if (covered == mCovered.end() || isMeant)
            return false;
        mFirstPlaces[mJudged.NumberOf(card)] = *covered;
        look.pushed.push_back(card);
        look.pushedOut.push_back(card);
        return true;
    });
}

/// A letter that was pushed away leaves the row, unless it was all that was right. Several stay together.
void LaidWord::Follow(Look& look)
{
    std::erase_if(mRow, [this](const Letter& letter) { return !mSeen.contains(letter.number); });
    const auto isAway = [this](const Letter& letter) {
        return Distance(letter.place, mSeen.at(letter.number)) > kAway;
    };
    for (const Letter& letter : mRow)
        if (isAway(letter))
            look.pushedAway.push_back(mSeen.at(letter.number));
    if (look.pushedAway.size() == 1 && (mRow.size() > 1 || RightOf(look.pushedAway).empty()))
        std::erase_if(mRow, isAway);
}

/// A row that was pushed away is given up once others are laid in its place.
void LaidWord::MakeRoom(const Cards& laid)
{
    const auto isPushed = [this](const Letter& letter) { return HasLeftFirstPlace(mSeen.at(letter.number)); };
    const auto isReplaced = [&](const Letter& letter) {
        return std::ranges::any_of(
            laid, [&](const Card& card) { return Distance(mFirstPlaces.at(letter.number), card) < kAway; });
    };
    const Cards row = Row();
    const bool mayGoOn = !row.empty() && RightOf(row).size() == row.size() && RightOf(laid).empty();
    if (!mayGoOn && std::ranges::all_of(mRow, isPushed) && std::ranges::any_of(mRow, isReplaced))
        mRow.clear();
}

/// What is right keeps its order. The others are ordered as they lie there now.
Cards LaidWord::RowAmong(const Cards& cards) const
{
    return Merged(RightOf(Word()), Among(cards, Row()));
}

/// All that belongs to the word, or may: also an old card that was pushed there, and one that came to light again.
Cards LaidWord::RowWith(const Look& look) const
{
    Cards row = RowAmong(look.cards);
    for (const Card& card : look.laid)
        Insert(row, card);
    for (const Card& card : look.pushed) // To the first letter, which was slid out of an old word before.
        if (row.empty())
            row = SlidTo({card}, look.cards);
    for (const Card& card : Joined(look.pushed, look.cameToLight)) {
        if (IsIn(row, card) || std::ranges::none_of(row, std::bind_front(LieInOneRow, card)))
            continue;
        Cards more = row;
        Insert(more, card);
        const Cards right = RightOf(more);
        const auto isPutBetween = [&](const Card& last, const Card& next) { return StandsBetween(card, last, next); };
        if (std::ranges::adjacent_find(row, isPutBetween) != row.end() ||
            (IsIn(right, card) && right.size() >= RightOf(row).size()) ||
            ((IsIn(look.cameToLight, card) || WasInOldWord(card)) && LieSideBySide(row.back(), card)))
            row = more;
    }
    return row;
}

/// An old letter that was pushed to them has to touch the row.
Cards LaidWord::GroupOf(const Cards& laid, const Cards& cards) const
{
    Cards others = cards;
    const Cards kept = RightOf(OldInPlace());
    const bool goesOn = !kept.empty() && RightOf(Joined(kept, laid)).size() > kept.size();
    std::erase_if(others, [&](const Card& card) {
        return mJudged.Laid({card}).empty() && !(goesOn && mJudged.IsUntouched(card));
    });
    return WithRow(laid, others, cards);
}

/// The word's beginning, if it was slid out of an old word to where these are.
Cards LaidWord::SlidTo(const Cards& others, const Cards& cards) const
{
    Cards moved = cards;
    std::erase_if(moved, std::bind_front(&JudgedCards::IsUntouched, &mJudged));
    Cards begun = RightOf(Merged({}, JudgedCards::WithJoined(others, moved, LieTogether)));
    std::erase_if(begun, std::bind_front(IsIn, others));
    return begun;
}

/// To which these were laid. What was only pushed together, away from them, is none.
Cards LaidWord::RowOf(const Cards& laid, const Cards& cards) const
{
    const Cards row = RowAmong(cards);
    const auto isOld = [this](const Card& card) { return WasInOldWord(card) || !IsNew(card); };
    const auto isLaidThere = [&](const Card& card) {
        return std::ranges::any_of(
            row, [&](const Card& other) { return LieNear(other, card) || Distance(other, card) < kNextPlace; });
    };
    if (row.empty()) {
        const Cards first = SlidTo(laid, cards);
        return first.empty() ? LeftOfOld(laid) : first;
    }
    const bool isRow = std::ranges::any_of(laid, isLaidThere) || !std::ranges::all_of(row, isOld);
    return isRow ? row : Cards();
}

/// The whole word isn't right there, so what disturbs it has to go.
Cards LaidWord::WithOthers(const Cards& word, const Cards& cards) const
{
    const auto isBackwards = [](const Card& card, const Card& next) {
        return LieLevel(card, next) && Widths(card, next) < 0;
    };
    const bool isInOrder = std::ranges::adjacent_find(word, isBackwards) == word.end();
    return Merged(isInOrder ? word : Cards(),
                  Joined(JudgedCards::WithJoined(word, cards, LieInOneRow), mJudged.Unspent(Row())));
}

/// If the other letters are there, too. Then either nothing else lies there, or what disturbs the word has to go.
Cards LaidWord::WithRest(const Cards& word, const Cards& row, const Cards& cards) const
{
    if (const Cards all = ReadAsWord(cards); !all.empty())
        return all;
    // After the others were laid.
    const auto isPutThere = [&](const Card& card) {
        return HasLeftFirstPlace(card) || std::ranges::all_of(row, [&](const Card& other) {
                   return IsIn(word, other) || mJudged.NumberOf(card) > mJudged.NumberOf(other);
               });
    };
    const bool isBegunAnew = RightOf(word).size() == word.size() && std::ranges::all_of(word, isPutThere);
    Cards laid = cards;
    std::erase_if(laid, [&](const Card& card) { return mJudged.IsUntouched(card) && !IsIn(word, card); });
    const Cards around = Merged(mJudged.Unspent(row), JudgedCards::WithJoined(word, laid, LieTogether));
    const Cards beside = Merged({}, WithRow(word, laid, cards));
    if (!isBegunAnew && IsTooLong(around) && HasWhole(around))
        return around;
    return IsTooLong(beside) && HasWhole(beside) ? beside : word;
}

/// What was laid, with the row to which it was laid, or with what is right of it.
Cards LaidWord::RowOfLaid(const Look& look) const
{
    const Cards& laid = look.laid;
    Cards all = RowOf(laid, look.cards);
    if (all.empty())
        return Merged({}, GroupOf(laid, look.cards));
    const bool isEnd = std::ranges::any_of(laid, std::bind_front(Ends, all));
    Cards right = RightOf(mWord.empty() ? all : Word());
    for (const Card& card : laid)
        Insert(all, card);
    const Cards come = Joined(Joined(look.pushedAway, look.pushed), look.cameToLight);
    all = Merged(all, JudgedCards::WithJoined(all, Joined(all, come), LieSideBySide));
    const Cards row = isEnd ? all : JudgedCards::WithJoined(laid, all, LieNear);
    std::erase_if(right, std::bind_front(IsIn, row));
    const Cards word = Joined(right, row);
    const bool liesBefore =
        !right.empty() && Widths(right.back(), row.front()) < 0 && Heights(right.back(), row.front()) < kHalfCard;
    if (liesBefore && RightOf(word).size() > right.size()) // It can't go on there.
        return Merged(right, row);
    // Where the asked letter was laid behind a wrong one, far from what is right, that one is spoken of next.
    const auto liesFarOff = [&](const Card& card) {
        return std::ranges::none_of(row, [&](const Card& other) { return Distance(other, card) < kFarthest; });
    };
    const auto isRightOnlyThere = [&](const Card& card) {
        return IsInItsPlace(row, card) && !IsInItsPlace(word, card);
    };
    if (std::ranges::all_of(right, liesFarOff) && std::ranges::any_of(laid, isRightOnlyThere))
        return row;
    return RightOf(word).size() > RightOf(row).size() ? word : row;
}

/// Other letters that lie apart from a new row don't make it too long, nor does a single old one that begins the word.
/// Most words of a level begin alike.
Cards LaidWord::WithoutApart(const Cards& word, const Look& look) const
{
    const Cards row = Merged({}, JudgedCards::WithJoined(look.laid, look.cards, LieSideBySide));
    const bool hasAllLaid = std::ranges::all_of(mJudged.Unspent(word), std::bind_front(IsIn, row));
    const bool isAllRight = row.size() > 1 && RightOf(row).size() == row.size();
    const bool goesOn = RightOf(row).empty() && !Among(RightOf(Word()), row).empty();
    const bool isOwnRow = hasAllLaid && !goesOn && (row.size() > 1 || RightOf(word).size() < 2);
    return isAllRight || (IsTooLong(word) && !IsTooLong(row) && isOwnRow) ? row : word;
}

/// The last word's letters that these go on from.
Cards LaidWord::LeftOfOld(const Cards& laid) const
{
    const Cards old = OldInPlace(), right = RightOf(old), all = Joined(right, laid);
    const bool isAllRight = RightOf(all).size() == all.size();
    const bool hasToGo = old.size() == mOld.size() && right.size() < old.size(); // The rest, before it can go on.
    if (right.empty() || (hasToGo && !isAllRight) || (right.size() == 1 && LieAmong(right, old)))
        return {};
    const auto goesOn = [&, last = right.back()](const Card& card) {
        const float down = Heights(last, card);
        return Distance(last, card) < kFarthest &&
               (down > kHalfCard ||
                (down > -(isAllRight ? kHighestStep : kMostOutOfLine) && Widths(last, card) > kHalfCard));
    };
    return std::ranges::all_of(laid, goesOn) ? right : Cards();
}

void LaidWord::Understand(const Cards& row)
{
    Letters letters;
    for (const Card& card : row) {
        const int number = mJudged.NumberOf(card);
        const auto known = std::ranges::find(mRow, number, &Letter::number);
        const bool hasPlace = known != mRow.end() && Distance(known->place, card) <= kAway;
        letters.push_back({number, hasPlace ? known->place : card});
        mFirstPlaces.try_emplace(number, card);
    }
    mRow = letters;
}

Cards LaidWord::Word() const
{
    Cards cards;
    for (const int number : mWord)
        cards.push_back(mSeen.at(number));
    return cards;
}

Cards LaidWord::Row() const
{
    Cards cards;
    for (const Letter& letter : mRow)
        cards.push_back(mSeen.at(letter.number));
    return cards;
}

/// Also one that was lifted and laid back.
Cards LaidWord::OldInPlace() const
{
    Cards cards;
    for (const Letter& letter : mOld)
        for (const Card& card : std::views::values(mSeen))
            if (card.text == letter.place.text && Distance(letter.place, card) <= kAway &&
                mJudged.Laid({card}).empty() && !IsIn(cards, card))
                cards.push_back(card);
    return cards;
}

/// Nobody had judged it before this word.
bool LaidWord::IsNew(const Card& card) const
{
    return !mJudged.Unspent({card}).empty();
}

bool LaidWord::WasInOldWord(const Card& card) const
{
    return std::ranges::find(mOld, mJudged.NumberOf(card), &Letter::number) != mOld.end();
}

bool LaidWord::IsInOldPlace(const Card& card) const
{
    return std::ranges::any_of(mOld, [&](const Letter& old) { return Distance(old.place, card) < kHalfCard; });
}

bool LaidWord::HasLeftFirstPlace(const Card& card) const
{
    const auto first = mFirstPlaces.find(mJudged.NumberOf(card));
    return first == mFirstPlaces.end() || Distance(first->second, card) > kAway;
}

} // namespace Zelto::CardAlphabet
