#include "recognition/services/animal_service.h"

#include "recognition/core/ai_core.h"
#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto {

AnimalService::AnimalService()
{
    ZeltoLibBridge::zeltoopt_animal_service_set_callback(MarshalHelper::ConvertObjToPtr(
        Native::AnimalServiceCallback{OnDetectStarted, OnDetectFinished, OnPuzzle, OnFeed, OnException}));
    SetBoardId("0");
    AddOnDetectFinishedCallback([] { sLoop.RequestAfter(LOOP_INTERVAL_SECOND, TriggerOnce); });
}

void AnimalService::SetBoardId(const std::string& boardId)
{
    BookInfo board{.bookId = "backboard", .pageId = boardId};
    ZeltoLibBridge::zeltoopt_set_book_info(board, ServiceBits::SERVICE_ANIMAL);
}

void AnimalService::SetAnimalId(int id)
{
    ZeltoLibBridge::zeltoopt_animal_service_set_animal_id(id);
}

void AnimalService::Enable(const std::string& /*boardId*/)
{
    sLoop.Enable();
    TriggerOnce();
}

void AnimalService::Disable()
{
    sLoop.Disable();
    AiCore::SetMode(AiCore::MODE_NONE);
}

void AnimalService::TriggerOnce()
{
    AiCore::SetMode(AiCore::MODE_ANIMAL_SERVICE);
}

void AnimalService::OnPuzzle(const PuzzleResult* record)
{
    TakeResult("puzzle result", [&] {
        const PuzzleResult& result = MarshalHelper::RecordAt(record);
        NoteSeen(fmt::format("{} {}", result.puzzleState, result.hasCard));
        Report(sOnPuzzleCallback, result);
    });
}

void AnimalService::OnFeed(const Native::FeedResult* record)
{
    using namespace MarshalHelper;
    TakeResult("feed result", [&] {
        const Native::FeedResult& result = RecordAt(record);
        std::vector<FoodCard> cards;
        std::string seen;
        for (const Native::FoodCard& card : ListAt(result.cards, result.cardSize)) {
            CheckFinite(card.position);
            cards.push_back({InlineText(card.text), std::to_array(card.position)});
            seen += cards.back().text + " ";
        }
        NoteSeen(seen);
        Report(sOnFeedCallback, std::move(cards));
    });
}

} // namespace Zelto
