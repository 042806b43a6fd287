#pragma once

#include <array>
#include <vector>

#include "recognition/core/motion_driven.h"

namespace Zelto {

/// The food, digit and dot cards on the two printed arithmetic boards. In motion mode a result waits for the next
/// motion report, and is dropped if a hand moves over the board by then.
class AnimalMathService : public BaseBackendService, public MotionDriven<AnimalMathService>
{
public:
    static constexpr int LOOP_INTERVAL_SECOND = 1;

    using MathCardType = Native::MathCardType;
    using MathCardDetectionType = Native::MathCardDetectionType;
    enum class MathBackboard
    {
        NUMBER, ///< For feeding.
        PLUS,   ///< For addition.
    };

    struct MathCard
    {
        MathCardType type{};
        std::array<float, 4> position{}; ///< Left, top, right, bottom, 0 to 1.
    };

    HANDLER_LIST(OnMathCallback, const std::vector<MathCard>&)

    /// In motion mode a result is held back until the next motion report, and dropped if a hand moves by then. A game
    /// that waits until two looks agree needs that no more than with other cards.
    static inline bool sWaitsForHand = true;

    /// LookAgain for who is about to ask for something that a moving hand may just be laying. One that never rests is
    /// waited for only briefly.
    static Routine LookAfterRest()
    {
        co_await LetHandRest(kBeforeRequest);
        co_await LookAgain();
    }
    static Routine AskAfterRest(Action ask)
    {
        co_await LookAfterRest();
        ask();
    }

    /// Also discards a result that is held back. From loop to motion mode an enabled service is fed at once.
    static void SetRecognitionMode(int mode);
    static void SetBackboard(MathBackboard board);
    static void SetCardDetectionType(MathCardDetectionType type);
    /// Has the library keep the present camera picture. Nothing comes back.
    static void SampleImage();
    /// Only recorded: the loop always waits LOOP_INTERVAL_SECOND.
    static void SetLoopInterval(float seconds) { sLoopInterval = seconds; }

    AnimalMathService();
    static constexpr int64_t kServiceBit = ServiceBits::SERVICE_ANIMAL_MATH;
    int64_t GetMode() const override { return ServiceBits::SERVICE_MOTION; }
    bool IsOneshot() const override { return false; }
    int64_t GetBit() const override { return kServiceBit; }
    bool GiveUp() override { return FailWithoutPicture(ExceptionCode::SERVICE_PIPELINE_ANIMAL_MATH_NO_BACKBOARD); }

private:
    friend MotionDriven;
    static constexpr int kMode = AiCore::MODE_ANIMAL_MATH_SERVICE;

    static void ConfigMotionService();
    static void OnMath(const Native::MathResult* record);
    static void OnMotion(const MotionResult* record);
    static void Deliver(uint64_t number, const std::vector<MathCard>& cards);

    static inline float sLoopInterval = LOOP_INTERVAL_SECOND;
};

} // namespace Zelto
