#pragma once

#include <array>
#include <vector>

#include "recognition/core/detections.h"
#include "recognition/core/request_loop.h"

namespace Zelto {

/// The animal puzzle board and the feeding board. While enabled it asks for a frame a second after each detection.
/// The failure SERVICE_PIPELINE_NO_BOOK means that no board is seen, SERVICE_PIPELINE_NO_MATCH_PAGE the wrong one.
class AnimalService : public BaseBackendService, public Detections<AnimalService>
{
public:
    static constexpr int LOOP_INTERVAL_SECOND = 1;

    using PuzzleResult = Native::PuzzleResult;

    struct FoodCard
    {
        std::string text; ///< "honey", "fish" …
        std::array<float, 8> position{};
    };

    HANDLER_LIST(OnPuzzleCallback, const PuzzleResult&)
    HANDLER_LIST(OnFeedCallback, const std::vector<FoodCard>&)

    /// "0" is the puzzle board, "1" the feeding board.
    static void SetBoardId(const std::string& boardId);
    /// Twice the animal's level, plus 1 when it is grown.
    static void SetAnimalId(int id);

    /// Reads the board that SetBoardId named last, whichever is named here.
    static void Enable(const std::string& boardId);
    static void Disable();
    static void TriggerOnce();
    static void LookNow() { TriggerOnce(); }
    static void LookLater() {} ///< It does so anyway.
    static bool IsEnabled() { return sLoop.IsEnabled(); }

    AnimalService();
    static constexpr int64_t kServiceBit = ServiceBits::SERVICE_ANIMAL;
    int64_t GetMode() const override { return kServiceBit; }
    bool GiveUp() override { return FailWithoutPicture(ExceptionCode::SERVICE_PIPELINE_NO_BOOK); }
    bool IsOneshot() const override { return true; }

private:
    static void OnPuzzle(const PuzzleResult* record);
    static void OnFeed(const Native::FeedResult* record);

    static inline RequestLoop sLoop;
};

} // namespace Zelto
