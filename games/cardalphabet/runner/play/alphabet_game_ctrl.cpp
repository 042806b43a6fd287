#include "games/cardalphabet/runner/play/alphabet_game_ctrl.h"

#include "engine/base/names.h"
#include "foundation/host/message_bridge.h"
#include "games/cardalphabet/runner/play/laid_word.h"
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
    Data().gameState = GAME_INIT;
}

void AlphabetGameCtrl::OnShown()
{
    CardService::SetCardType(CardService::CardType::CARD_EN52);
    CardMemory::Watch();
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

/// Whoever has played with the letters since the last word has not answered.
void AlphabetGameCtrl::ClearCardsPre(const EventArgument&)
{
    mTable.TakeAnswer();
    mTable.BeginQuestion();
    Data().laidLetters.clear();
}

void AlphabetGameCtrl::OnCard(const CardMemory::Cards& cards)
{
    using enum LaidWord::Verdict;
    mTable.Notice(cards);
    if (!mIsOpen)
        return;
    const auto [text, verdict, letters] = LaidWord::Read(mTable, LowerCase(Data().CurrentQuestion().word.text));
    const bool hasLaid = !mTable.New().empty();
    mTable.TakeAnswer();
    Data().hasTooMany = verdict == TooMany;
    if (!Data().hasTooMany)
        SharedWords::Retract(kTooMany);
    // Who has only taken letters away isn't corrected.
    const std::string before = std::exchange(Data().laidLetters, text);
    const bool isTaken = !hasLaid && text.size() < before.size();
    if (text == before || text.empty() || (isTaken && (verdict == Wrong || verdict == Unclear)))
        return;
    Data().isMistakeClear = verdict != Unclear;
    Effect("effect_numcard", AssetCategory::CardNumber);
    Send(CMD_ONCARD, text);
}

void AlphabetGameCtrl::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (mIsOpen)
        TellOfCardTrouble(object(), type);
}

} // namespace Zelto::CardAlphabet
