#pragma once

#include <vector>

#include "foundation/utils/geometry.h"
#include "recognition/core/motion_driven.h"

namespace Zelto {

/// The letter and number cards that lie on the table.
class CardService : public BaseBackendService, public MotionDriven<CardService>
{
public:
    static constexpr int LOOP_INTERVAL_SECOND = 3;
    static constexpr float POSITION_ALGORITHEM_DEVIATION = 0.8f;

    using CardType = Native::CardType;

    struct Card
    {
        std::vector<float> coordinates; ///< Four corners in the camera preview, x0, y0 … x3, y3.
        std::string text;

        /// The same text, and the two bounding rectangles overlap by more than POSITION_ALGORITHEM_DEVIATION.
        bool SameAs(const Card& card) const;
        static Rect2f GetRect(const std::vector<float>& coordinates);
    };

    HANDLER_LIST(OnCardCallback, const std::vector<Card>&)
    HANDLER_LIST(OnMotionCallback, MotionState)

    static void ConfigMotionService();
    static void SetCardType(CardType type);
    /// Has the play area searched anew.
    static void Reset();

    /// Card by card, in their order. Empty lists count as changed.
    static bool IsCardsPositionUnchanged(const std::vector<Card>& previous, const std::vector<Card>& current);

    CardService();
    static constexpr int64_t kServiceBit = ServiceBits::SERVICE_CARD;
    int64_t GetMode() const override { return ServiceBits::SERVICE_MOTION | ServiceBits::SERVICE_REGION; }
    bool IsOneshot() const override { return false; }

private:
    friend MotionDriven;
    static constexpr int kMode = AiCore::MODE_CARD_SERVICE;

    static void OnCard(const Native::CardResult* record);
    static void OnMotion(const MotionResult* record);
    static void OnRegion(const Native::Region* record);
};

} // namespace Zelto
