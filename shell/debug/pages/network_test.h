/*
 * Declares the speed test and the tally that it keeps. Answers and failures are collected apart,
 * and together they give the number of the running round.
 */
#pragma once

#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"
#include "recognition/services/book_service.h"
#include "shell/debug/fps.h"

namespace Zelto {

/// Measures how long book recognition takes to answer, round after round until it is stopped.
class NetworkTest final : public Behaviour
{
public:
    struct Rounds
    {
        // One entry for each answer, including those that found no page, so its size is the number
        // of successes.
        std::vector<std::int64_t> answerTimesMs;
        std::vector<ExceptionType> failures;

        std::string Report() const;
    };

private:
    void OnCreated() override;
    void OnStarted() override { FPS::HideOn(object()); }
    void OnDestroyed() override;

    void StartTesting();
    void StopTesting();
    void OnDetectStarted();
    void OnBook(const BookService::Book&) { CountAnswer(); }
    void OnException(ExceptionType type, ExceptionCode, const std::string&);
    void CountAnswer();

    Ref<Text> mText, mButtonLabel;
    Rounds mRounds;
    // Set at the start of each detection and read when its answer is counted.
    std::int64_t mStartTime = 0;
    bool mIsTesting = false;
};

} // namespace Zelto
