#include "games/cardalphabet/runner/play/alphabet_game_ctrl.h"

#include <ranges>

#include "engine/base/names.h"
#include "foundation/audio/dub_audio_player.h"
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

void AlphabetGameCtrl::OnCard(const std::vector<CardService::Card>& cards)
{
    const bool areTooMany = std::ssize(cards) > Data().cardNumLimit;
    if (!areTooMany)
        DubAudioPlayer::Retract("App/Audios/Dub/Au_Card_IP2_10d");
    if (!mIsOpen || cards.empty())
        return mJudgedCards.Notice(cards);
    std::string text;
    for (const CardService::Card& card : cards | std::views::take(cardNumLimitMax))
        text += card.text;
    if (!caseSensitive)
        text = LowerCase(text);
    if (!mJudgedCards.IsAnswer(cards, Data().CurrentQuestion().word.IsSpelledBy(text)))
        return;

    Effect("effect_numcard", AssetCategory::CardNumber);
    if (areTooMany && !std::exchange(mIsComplaining, true))
        VoiceFrom(AssetCategory::App, "Au_Card_IP2_10d", {this, [this] { mIsComplaining = false; }});
    Send(CMD_ONCARD, text);
}

void AlphabetGameCtrl::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    if (mIsOpen)
        TellOfCardTrouble(object(), type);
}

} // namespace Zelto::CardAlphabet
