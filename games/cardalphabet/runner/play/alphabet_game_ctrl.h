#pragma once

#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/kit/cards/card_memory.h"

namespace Zelto::CardAlphabet {

/// Turns each reading of the letter cards that is a new answer into one CMD_ONCARD.
class AlphabetGameCtrl final : public Component, private RunnerWords
{
private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;

    void OpenCardService(const EventArgument&) { mIsOpen = true, CardService::SetMotionOneshot(); }
    void CloseCardService(const EventArgument&) { mIsOpen = false; }
    void ClearCardsPre(const EventArgument&);
    void OnCard(const CardMemory::Cards& cards);
    void OnException(ExceptionType type, ExceptionCode, const std::string&);

    bool mIsOpen = false;
    CardMemory& mTable = CardMemory::Letters;
};

} // namespace Zelto::CardAlphabet
