#pragma once

#include "games/cardnumber/fishing/data/fishing_words.h"
#include "games/kit/cards/card_memory.h"

namespace Zelto::Card::Number {

/// Turns the cards on the table into readings for NumberScore, one at a time: after each, the table is only watched
/// until the game opens the card service again. It also repeats the tutorial's tips.
class CardServiceNumber final : public FishingPart<CardServiceNumber>
{
public:
    Ref<Object> scene; ///< Where a failure is shown.
    FIELDS(scene)

    void OpenCardService();
    /// Opens it. It counts as waiting for cards only once those that lie there have been read.
    void ReadAgain();
    void CloseCardService();
    /// Nobody lays cards from now on, and the table isn't even watched.
    void Rest();
    /// It is open, and what lay on the table has been read.
    bool IsWaitingForCards() const { return mIsOpen && !mFirstLook.IsRunning(); }
    /// What lies there now is no answer any more, unless it happens to be right.
    void ClearCardsPre();
    /// What lies there is right already, and need not be asked for.
    bool HasAnswer() const;

    /// Who gets no further had better begin anew: several cards lie there or, in the tutorial, those that it asks for
    /// with others beside them.
    bool AreCardsInTheWay() const;
    bool hasAskedToClear = false; ///< The cat has last asked for an empty table.

    void SetTutorialTipVoiceOn();
    void SetTutorialTipVoiceOff();
    bool HasTutorialTipVoice() const { return tutorialTipVoice; }
    void RestTutorialTimer() { timer = 0; }

private:
    using Card = CardMemory::Card;
    using Cards = CardMemory::Cards;

    void OnCreated() override;
    void OnShown() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnHidden() override;

    void OnCard(const Cards& cards);
    void OnEmptyTable();
    void OnException(ExceptionType type, ExceptionCode code, const std::string& message);

    std::string SignsBefore(const Card& number, const Cards& numbers) const;
    Cards TermsAmong(const Cards& numbers) const;
    std::string ReadingOf(const Cards& numbers) const;
    bool IsRight(const Cards& numbers) const;

    CardMemory& mTable = CardMemory::Numbers;
    Cards mSigns;   ///< That lie on the table.
    Cards cardsPre; ///< Whose calculation stands there.
    bool mIsOpen = false;
    TaskHandle mFirstLook;
    bool tutorialTipVoice = false;
    float timer = 0;     ///< Since the last reminder,
    float playTimer = 0; ///< and for how long the cat speaks it.
};

} // namespace Zelto::Card::Number
