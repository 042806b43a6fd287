#include "games/cardalphabet/runner/play/alphabet_game_ctrl.h"

#include <ranges>

#include "engine/base/names.h"
#include "foundation/host/message_bridge.h"
#include "games/kit/cards/card_trouble.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr int cardNumLimitMax = 8;

} // namespace

COMPONENT(AlphabetGameCtrl);

void AlphabetGameCtrl::OnCreated()
{
    CardService::AddOnCardCallback({this, &AlphabetGameCtrl::OnCard});
    CardService::AddOnExceptionCallback({this, &AlphabetGameCtrl::OnException});
    Listen(CMD_OPEN_CARD_SERVICE, {this, &AlphabetGameCtrl::OpenCardService});
    Listen(CMD_CLOSE_CARD_SERVICE, {this, &AlphabetGameCtrl::CloseCardService});
    Listen(CMD_GET_QUESTION, {this, &AlphabetGameCtrl::BeginWord});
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

/// It is presented first, and may be laid meanwhile.
void AlphabetGameCtrl::BeginWord(const EventArgument&)
{
    mHasWord = true;
    mLaidWord.BeginQuestion();
}

void AlphabetGameCtrl::OpenCardService(const EventArgument&)
{
    mIsOpen = true;
    const Cards laid = mJudgedCards.Unspent(mJudgedCards.Lying());
    const auto layThere = [this](const JudgedCards::Card& card) { return mLettersBefore.contains(card.text); };
    if (std::ranges::all_of(laid, layThere)) // Who has only put the last word's letters aside has not answered.
        mJudgedCards.BeginQuestion();
    CardService::SetMotionOneshot();
}

void AlphabetGameCtrl::ClearCardsPre(const EventArgument&)
{
    mJudgedCards.BeginQuestion();
    mLettersBefore.clear();
    for (const JudgedCards::Card& card : mJudgedCards.Lying())
        mLettersBefore.insert(card.text);
    mRow.clear(); // It may spell the next word.
}

void AlphabetGameCtrl::OnCard(const Cards& cards)
{
    const bool areOnlyPushed = mJudgedCards.AreOnlyPushed(cards), hasNew = mJudgedCards.HasNew(cards);
    Cards row = cards;
    if (mHasWord)
        row = mLaidWord.Read(cards);
    else
        mLaidWord.Notice(cards);
    const bool isTooLong = IsTooLong(row);
    if (!isTooLong) {
        SharedWords::Retract(kTooMany);
        Data().hasTooMany = false;
    }
    if (!mIsOpen || cards.empty()) {
        mRow.clear();
        return mJudgedCards.Notice(cards);
    }
    const std::string text = Spelling(row);
    const Cards rowBefore = std::exchange(mRow, row);
    const std::string textBefore = Spelling(rowBefore);
    if (text != textBefore)
        Data().laidLetters = text;
    const bool isRearranged = textBefore != text && std::ranges::is_permutation(textBefore, text);
    const bool isRowUnchanged = CardService::IsCardsPositionUnchanged(rowBefore, row);
    const bool isRight = Data().CurrentQuestion().word.IsSpelledBy(text);
    const bool isOnlyPushed = areOnlyPushed && textBefore == text && !isRight;
    // Who took others away hears that more must go.
    const bool isReadAlready = (isRowUnchanged || isOnlyPushed) && !isTooLong;
    // Nobody is corrected who has laid nothing.
    const bool isLonger = !textBefore.empty() && text.size() > textBefore.size(); // One may have been slid there.
    const bool isNobodys =
        mJudgedCards.Unspent(row).empty() || !(hasNew || isTooLong || isRearranged || isLonger || BeginsWord(text));
    if (!mJudgedCards.IsAnswer(cards, isRight) || isReadAlready || (isNobodys && !isRight))
        return;

    Data().laidLetters = text;
    Data().hasTooMany = isTooLong;
    Data().isMistakeClear = mLaidWord.HasClearMistake(row, cards);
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

void AlphabetGameCtrl::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (mIsOpen)
        TellOfCardTrouble(object(), type);
}

} // namespace Zelto::CardAlphabet
