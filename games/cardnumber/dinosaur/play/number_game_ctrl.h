#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"
#include "games/kit/cards/card_memory.h"

namespace Zelto::CardNumber {

/// Reads the number cards on the table, and sends each new answer as CMD_ONCARD. After a right one it judges no more,
/// and only watches the table.
class NumberGameCtrl final : public Actor
{
public:
    using Cards = CardMemory::Cards;

    /// What was laid a moment before is no answer, though it is read only now.
    void ClearCardsPre();
    // Whether the car urges a child who lays nothing.
    void SetStartRefresh() { isStartRefresh = true; }
    void SetStopRefresh() { isStartRefresh = false; }
    bool IsReading() const { return !isCloseCardService && !mLastLookBefore.IsRunning(); }

    /// From left to right, with up to three cards that lie edge to edge as one number. None begins with 0.
    static std::string GetMergeCard(Cards cards);
    static bool IsRight(const Cards& numbers);
    // What the child is laying. A number is judged by itself: old cards don't belong to it, nor do those that were
    // called wrong, unless others have been laid to them.
    bool IsBegun(const Solution& solution) const;
    /// The right digits lie there and make no number yet, whatever lies beside them.
    bool MustBeJoined(const Solution& solution) const;
    void CallWrong();
    /// All that was laid for the question and hasn't been called wrong.
    Cards OfferedCards() const;

private:
    void OnCreated() override;
    void OnShown() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnHidden() override;

    void OpenCardService(const EventArgument& recognitionMode);
    void CloseCardService();
    void OnCard(const Cards& seen);
    static std::string ReadingOf(const Cards& numbers);
    static std::vector<int> NumbersOf(const Cards& cards);
    Cards MeantCards() const;
    void OnException(ExceptionType type, ExceptionCode, const std::string&);

    CardMemory& mTable = CardMemory::Numbers;
    Cards mCalledWrong;
    TaskHandle mLastLookBefore;
    float timeNoCard = 0;
    bool isStartRefresh = false, isCloseCardService = true;
};

} // namespace Zelto::CardNumber
