#include "recognition/services/card_service.h"

#include "foundation/log/log.h"

namespace Zelto {
namespace {

/// Intersection over union.
float OverlapRate(const Rect2f& a, const Rect2f& b)
{
    const float width = a.Width() + b.Width() - (std::max(a.right, b.right) - std::min(a.left, b.left));
    const float height = a.Height() + b.Height() - (std::max(a.bottom, b.bottom) - std::min(a.top, b.top));
    if (width <= 0 || height <= 0)
        return 0;
    return width * height / (a.Width() * a.Height() + b.Width() * b.Height() - width * height);
}

} // namespace

Rect2f CardService::Card::GetRect(const std::vector<float>& coordinates)
{
    const auto& c = coordinates;
    const auto [left, right] = std::minmax({At(c, 0), At(c, 2), At(c, 4), At(c, 6)});
    const auto [top, bottom] = std::minmax({At(c, 1), At(c, 3), At(c, 5), At(c, 7)});
    return {left, top, right, bottom};
}

bool CardService::Card::SameAs(const Card& card) const
{
    return !coordinates.empty() && coordinates.size() == card.coordinates.size() && text == card.text &&
           OverlapRate(GetRect(coordinates), GetRect(card.coordinates)) > POSITION_ALGORITHEM_DEVIATION;
}

bool CardService::IsCardsPositionUnchanged(const std::vector<Card>& previous, const std::vector<Card>& current)
{
    return !previous.empty() && std::ranges::equal(previous, current, &Card::SameAs);
}

CardService::CardService()
{
    RepeatFailedLooks();
    ZeltoLibBridge::zeltoopt_card_service_set_callback(MarshalHelper::ConvertObjToPtr(
        Native::CardServiceCallback{OnDetectStarted, ResetDetectorAndFinish, OnCard, OnException}));
    ZeltoLibBridge::zeltoopt_game_range_service_set_callback(
        MarshalHelper::ConvertObjToPtr(Native::RegionServiceCallback{OnRegion}));
}

void CardService::ConfigMotionService()
{
    TakeOverDetector(MotionDetectionType::GAME_RANGE, OnMotion, /*sensitivity*/ 0, /*usesModel*/ false);
}

void CardService::SetCardType(CardType type)
{
    ZeltoLibBridge::zeltoopt_card_service_set_card_type(type);
}

void CardService::Reset()
{
    ZeltoLibBridge::zeltoopt_game_range_service_reset_state();
}

void CardService::OnCard(const Native::CardResult* record)
{
    using namespace MarshalHelper;
    TakeResult("card result", [&] {
        const Native::CardResult& result = RecordAt(record);
        std::vector<Card> cards;
        // For this recogniser a count below zero is a way to say "none".
        for (const Native::Card& card : ListAt(result.cards, std::max(result.cardSize, 0))) {
            CheckFinite(card.coordinates);
            cards.push_back({{std::begin(card.coordinates), std::end(card.coordinates)}, InlineText(card.text)});
        }
        Report(sOnCardCallback, std::move(cards));
    });
}

void CardService::OnMotion(const MotionResult* record)
{
    if (!IsInMotionMode())
        return;
    TakeMotion(record, [](const MotionResult& report) {
        AttachToMainThread([state = report.state] {
            sLogPrinter.Print(state);
            sOnMotionCallback.Send(state);
        });
    });
}

void CardService::OnRegion(const Native::Region* record)
{
    MarshalHelper::Take("play area", [&] {
        const auto [left, top, right, bottom] = MarshalHelper::RecordAt(record);
        MarshalHelper::CheckFinite({{left, top, right, bottom}});
        Log::I("Card service region: [{}, {} - {}, {}]", left, top, right, bottom);
    });
}

} // namespace Zelto
