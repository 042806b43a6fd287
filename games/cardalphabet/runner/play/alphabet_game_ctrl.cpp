#include "games/cardalphabet/runner/play/alphabet_game_ctrl.h"

#include <ranges>

#include "engine/base/names.h"
#include "foundation/host/message_bridge.h"
#include "games/kit/cards/card_trouble.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr int cardNumLimitMax = 8;

bool IsInLine(const JudgedCards::Cards& cards, const CardService::Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(JudgedCards::LieInLine, card));
}

bool LiesBelow(const JudgedCards::Cards& cards, const CardService::Card& card)
{
    const auto middle = [](const CardService::Card& one) {
        return CardService::Card::GetRect(one.coordinates).CenterY();
    };
    return middle(card) > std::ranges::max(cards | std::views::transform(middle));
}

/// Some of them lie on its left and some on its right.
bool LiesBetween(const JudgedCards::Cards& cards, const CardService::Card& card)
{
    const auto leftOf = [](const CardService::Card& one) { return CardService::Card::GetRect(one.coordinates).left; };
    JudgedCards::Cards before = cards, after = cards;
    std::erase_if(before, [&](const auto& other) { return leftOf(other) >= leftOf(card); });
    std::erase_if(after, [&](const auto& other) { return leftOf(other) <= leftOf(card); });
    return IsInLine(before, card) && IsInLine(after, card);
}

bool IsWord(std::string_view text)
{
    return RunnerWords::Data().CurrentQuestion().word.IsSpelledBy(text);
}

/// How many letters of the word it begins with.
size_t LettersRight(std::string_view text)
{
    while (!RunnerWords::BeginsWord(text))
        text.remove_suffix(1);
    return text.size();
}

} // namespace

COMPONENT(AlphabetGameCtrl);

void AlphabetGameCtrl::OnCreated()
{
    CardService::AddOnCardCallback({this, &AlphabetGameCtrl::OnCard});
    CardService::AddOnExceptionCallback({this, &AlphabetGameCtrl::OnException});
    Listen(CMD_OPEN_CARD_SERVICE, {this, &AlphabetGameCtrl::OpenCardService});
    Listen(CMD_CLOSE_CARD_SERVICE, {this, &AlphabetGameCtrl::CloseCardService});
    Listen(CND_CLEAR_CARDPRE, {this, &AlphabetGameCtrl::ClearCardsPre});
    Data().gameState = GAME_INIT;
    mJudgedCards.BeginQuestion();
}

void AlphabetGameCtrl::OnShown()
{
    CardService::SetCardType(CardService::CardType::CARD_EN52);
    mJudgedCards.BeginGame();
    JudgedCards::Watch();
}

/// Also as the scene ends.
void AlphabetGameCtrl::OnHidden()
{
    CardService::Disable();
    Varnoki::MessageBridge::SendMessage("unity/preview/hide");
}

void AlphabetGameCtrl::OpenCardService(const EventArgument&)
{
    mIsOpen = true;
    mJudgedCards.BeginQuestion(); // Whoever has played with the letters since the last one has not answered.
    CardService::SetMotionOneshot();
}

void AlphabetGameCtrl::ClearCardsPre(const EventArgument&)
{
    mJudgedCards.BeginQuestion();
    mRow.clear(); // It may spell the next word.
}

void AlphabetGameCtrl::OnCard(const Cards& cards)
{
    const bool areOnlyPushed = mJudgedCards.AreOnlyPushed(cards); // First: RowAmong asks where they went.
    const Cards row = mIsOpen ? RowAmong(cards) : cards;
    const bool isTooLong = std::ssize(row) > Data().cardNumLimit;
    if (!isTooLong)
        SharedWords::Retract(kTooMany);
    if (!mIsOpen || cards.empty()) {
        mRow.clear();
        return mJudgedCards.Notice(cards);
    }
    const std::string text = Spelling(row);
    const Cards rowBefore = std::exchange(mRow, row);
    const bool isRowUnchanged = CardService::IsCardsPositionUnchanged(rowBefore, row);
    const bool isRight = IsWord(text);
    const bool isOnlyPushed = areOnlyPushed && Spelling(rowBefore) == text && !isRight;
    // Who took others away hears that more must go.
    const bool isReadAlready = (isRowUnchanged || isOnlyPushed) && !isTooLong;
    const bool isNobodys = mJudgedCards.Laid(row).empty() && !BeginsWord(text);
    if (!mJudgedCards.IsAnswer(cards, isRight) || isReadAlready || isNobodys)
        return;

    Effect("effect_numcard", AssetCategory::CardNumber);
    Send(CMD_ONCARD, text);
}

std::string AlphabetGameCtrl::Spelling(const Cards& cards) const
{
    std::string text;
    for (const CardService::Card& card : cards | std::views::take(cardNumLimitMax + 1)) // One more is too many.
        text += card.text;
    return caseSensitive ? text : LowerCase(text);
}

AlphabetGameCtrl::Cards AlphabetGameCtrl::RowAmong(const Cards& cards) const
{
    const auto isUntouched = std::bind_front(&JudgedCards::IsUntouched, &mJudgedCards);
    if (BeginsWord(Spelling(cards)) || std::ranges::all_of(cards, isUntouched))
        return cards;
    // The word may lie in one row, or side by side, and elsewhere what was wrong or has been taken from the last one.
    std::vector<Cards> places{cards};
    for (const auto areJoined : {JudgedCards::LieInLine, JudgedCards::LieSideBySide})
        for (const CardService::Card& card : mJudgedCards.Laid(cards))
            places.push_back(JudgedCards::WithJoined({card}, cards, areJoined));
    Cards best;
    for (const Cards& place : places)
        for (Cards& row : RowsIn(place, cards))
            if (best.empty() || Rate(row) > Rate(best))
                best = std::move(row);
    return best.empty() ? cards : best;
}

/// All cards that were laid there for the word, with any of the old ones in line with them. In the end comes what has just
/// been laid elsewhere, or all that was laid below, where the word may go on. Nothing that is left out may stand between.
std::vector<AlphabetGameCtrl::Cards> AlphabetGameCtrl::RowsIn(const Cards& place, const Cards& cards) const
{
    const Cards laid = mJudgedCards.Laid(place), allLaid = mJudgedCards.Laid(cards),
                unjudged = mJudgedCards.Unjudged(cards);
    Cards old = place;
    std::erase_if(old, [&](const CardService::Card& card) {
        return JudgedCards::LiesAmong(laid, card) || (!laid.empty() && !IsInLine(laid, card));
    });
    std::vector<Cards> rows;
    for (Cards& meant : JudgedCards::ChoicesOf(old)) {
        meant.insert(meant.end(), laid.begin(), laid.end());
        for (const bool goesOnBelow : {false, true}) {
            Cards row, apart;
            for (const CardService::Card& card : cards) {
                const bool isInLine = IsInLine(meant, card);
                if (JudgedCards::LiesAmong(meant, card) || (isInLine && JudgedCards::LiesAmong(unjudged, card)))
                    row.push_back(card);
                else if (!isInLine && (goesOnBelow ? JudgedCards::LiesAmong(allLaid, card) && LiesBelow(meant, card)
                                                   : JudgedCards::LiesAmong(unjudged, card)))
                    apart.push_back(card);
            }
            row.insert(row.end(), apart.begin(), apart.end());
            const auto isInTheWay = [&](const auto& card) {
                return !JudgedCards::LiesAmong(row, card) && LiesBetween(row, card);
            };
            if (!row.empty() && std::ranges::none_of(cards, isInTheWay))
                rows.push_back(std::move(row));
        }
    }
    return rows;
}

/// The child means the word, or how it begins, or what is most like it. Old cards that only lengthen a beginning have
/// not been laid for it.
std::tuple<bool, bool, size_t, int> AlphabetGameCtrl::Rate(const Cards& row) const
{
    const std::string text = Spelling(row);
    const size_t right = LettersRight(text);
    const bool isBeginning = right == text.size();
    return {IsWord(text), isBeginning, isBeginning ? mJudgedCards.Laid(row).size() : right, -std::ssize(row)};
}

void AlphabetGameCtrl::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (mIsOpen)
        TellOfCardTrouble(object(), type);
}

} // namespace Zelto::CardAlphabet
