#include "games/cardalphabet/runner/play/alphabet_game_ctrl.h"

#include <ranges>

#include "engine/base/names.h"
#include "foundation/host/message_bridge.h"
#include "games/kit/cards/card_trouble.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr int cardNumLimitMax = 8;

/// Some of the others lie on its left and some on its right.
bool LiesBetween(const CardService::Card& card, const std::vector<CardService::Card>& others)
{
    const Rect2f place = CardService::Card::GetRect(card.coordinates);
    bool isAnyBefore = false, isAnyAfter = false;
    for (const CardService::Card& other : others) {
        const Rect2f there = CardService::Card::GetRect(other.coordinates);
        if (std::abs(there.CenterY() - place.CenterY()) <= place.Height() / 2 && !other.SameAs(card))
            (there.left < place.left ? isAnyBefore : isAnyAfter) = true;
    }
    return isAnyBefore && isAnyAfter;
}

/// How many letters of the word it begins with.
size_t LettersRight(std::string_view text)
{
    while (!RunnerWords::BeginsWord(std::string(text)))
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
    const bool isRight = Data().CurrentQuestion().word.IsSpelledBy(text);
    const bool isOnlyPushed = areOnlyPushed && Spelling(rowBefore) == text && !isRight;
    // Who took others away hears that more must go.
    const bool isReadAlready = (isRowUnchanged || isOnlyPushed) && !isTooLong;
    if (!mJudgedCards.IsAnswer(cards, isRight) || isReadAlready)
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
    if (BeginsWord(Spelling(cards)))
        return cards;
    // A letter that has been laid elsewhere may not belong to the word.
    const std::array places{cards, mJudgedCards.LineOfLast(cards), mJudgedCards.NeighboursOfLast(cards)};
    for (const Cards& place : places)
        if (Cards row = BegunAmong(place); !row.empty())
            return row;
    Cards best = cards;
    size_t mostRight = 0;
    for (const Cards& place : places) {
        Cards laid = WithoutUntouched(place);
        const size_t right = LettersRight(Spelling(laid));
        if (right > mostRight) {
            mostRight = right;
            best = std::move(laid);
        }
    }
    return best;
}

/// Old ones may have been pushed into the word, or out of its way, or belong to it as they lie.
AlphabetGameCtrl::Cards AlphabetGameCtrl::BegunAmong(const Cards& cards) const
{
    return mJudgedCards.NewWithOld(cards, [&](const Cards& some) {
        const auto isInTheWay = [&](const CardService::Card& card) {
            return std::ranges::none_of(some, std::bind_front(&CardService::Card::SameAs, &card)) &&
                   LiesBetween(card, some);
        };
        return BeginsWord(Spelling(some)) && std::ranges::none_of(cards, isInTheWay);
    });
}

AlphabetGameCtrl::Cards AlphabetGameCtrl::WithoutUntouched(const Cards& cards) const
{
    Cards laid = cards, touched = cards;
    std::erase_if(touched, std::bind_front(&JudgedCards::IsUntouched, &mJudgedCards));
    std::erase_if(laid,
                  [&](const auto& card) { return mJudgedCards.IsUntouched(card) && !LiesBetween(card, touched); });
    return laid;
}

void AlphabetGameCtrl::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (mIsOpen)
        TellOfCardTrouble(object(), type);
}

} // namespace Zelto::CardAlphabet
