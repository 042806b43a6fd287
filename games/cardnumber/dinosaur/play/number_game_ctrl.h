#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"
#include "recognition/services/card_service.h"

namespace Zelto::CardNumber {

/// Reads the number cards on the table, and sends each new reading as CMD_ONCARD.
class NumberGameCtrl final : public Actor
{
public:
    using Cards = std::vector<CardService::Card>;

    /// The next reading counts as new, whatever lies there.
    void ClearCardsPre() { cardsPre.clear(); }
    // Whether the car urges a child who lays nothing.
    void SetStartRefresh() { isStartRefresh = true; }
    void SetStopRefresh() { isStartRefresh = false; }
    bool IsReading() const { return !isCloseCardService; }

    /// From left to right, with up to three cards that lie edge to edge as one number. None begins with 0.
    static std::string GetMergeCard(Cards cards);

private:
    void OnCreated() override;
    void OnShown() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnHidden() override;

    void OpenCardService(const EventArgument& recognitionMode);
    void CloseCardService();
    void OnCard(const Cards& seen);
    void OnException(ExceptionType type, ExceptionCode, const std::string&);

    Cards cardsPre;
    float timeNoCard = 0;
    bool isStartRefresh = false, isCloseCardService = false;
};

} // namespace Zelto::CardNumber
