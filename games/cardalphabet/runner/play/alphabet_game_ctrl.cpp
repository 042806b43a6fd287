#include "games/cardalphabet/runner/play/alphabet_game_ctrl.h"

#include "engine/base/names.h"
#include "foundation/host/message_bridge.h"
#include "games/kit/cards/card_trouble.h"

namespace Zelto::CardAlphabet {

COMPONENT(AlphabetGameCtrl);

void AlphabetGameCtrl::OnCreated()
{
    CardService::AddOnCardCallback({this, &AlphabetGameCtrl::OnCard});
    CardService::AddOnExceptionCallback({this, &AlphabetGameCtrl::OnException});
    Listen(CMD_OPEN_CARD_SERVICE, {this, &AlphabetGameCtrl::OpenCardService});
    Listen(CMD_CLOSE_CARD_SERVICE, {this, &AlphabetGameCtrl::CloseCardService});
    Listen(CND_CLEAR_CARDPRE, {this, &AlphabetGameCtrl::ClearCardsPre});
}

void AlphabetGameCtrl::OnShown()
{
    CardService::SetCardType(CardService::CardType::CARD_EN52);
    CardService::Watch();
}

/// Also as the scene ends.
void AlphabetGameCtrl::OnHidden()
{
    CardService::Disable();
    Varnoki::MessageBridge::SendMessage("unity/preview/hide");
}

/// What was laid since the last word is no answer to the next.
void AlphabetGameCtrl::ClearCardsPre(const EventArgument&)
{
    mTable.TakeAnswer();
    mTable.BeginQuestion();
    Data().laid = {};
}

void AlphabetGameCtrl::OnCard(const CardMemory::Cards& cards)
{
    using enum LaidWord::Verdict;
    mTable.Notice(cards);
    if (!mIsOpen)
        return;
    const std::string before = Data().laid.text;
    const LaidWord word = LaidWord::Read(mTable, LowerCase(Data().CurrentQuestion().word.text));
    const bool isProgress = word.verdict == Right || (word.verdict == Begun && !before.starts_with(word.text));
    if (!isProgress && !mTable.IsSure())
        return;
    Data().laid = word;
    if (!Data().HasTooManyLetters())
        SharedWords::Retract(kTooMany);
    // Who has only taken letters away isn't corrected, nor is what was only out of sight.
    const bool isTaken = mTable.New().empty() && (before.empty() || word.text.size() < before.size());
    if (mTable.IsSure())
        mTable.TakeAnswer();
    if (word.text == before || word.text.empty() || (isTaken && (word.verdict == Wrong || word.verdict == Unclear)))
        return;
    Effect("effect_numcard", AssetCategory::CardNumber);
    Send(CMD_ONCARD, word.text);
}

void AlphabetGameCtrl::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (mIsOpen)
        TellOfCardTrouble(object(), type);
}

} // namespace Zelto::CardAlphabet
