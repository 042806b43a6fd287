#pragma once

#include "engine/time/clock.h"
#include "recognition/core/ai_service.h"
#include "recognition/core/marshal_helper.h"

namespace Zelto {

/// The three lists that every backend service has, one set for each, and the entry points that feed them.
template <class Service>
class Detections
{
    HANDLER_LIST(OnDetectStartedCallback)
    HANDLER_LIST(OnDetectFinishedCallback)
    HANDLER_LIST(OnExceptionCallback, ExceptionType, ExceptionCode, const std::string& /*message*/)

protected:
    /// In a pause neither results nor failures reach the game, which has the table read again afterwards.
    static bool IsGameHeld() { return Clock::TimeScale() == 0; }

    // On the library's threads.

    static void OnDetectStarted() { AiService::Post(sOnDetectStartedCallback); }
    static void OnDetectFinished() { AiService::Post(sOnDetectFinishedCallback); }
    static void OnException(ExceptionType type, ExceptionCode code, const char* message)
    {
        AiService::AttachToMainThread([type, code, text = MarshalHelper::Text(message)] {
            if (!IsGameHeld())
                sOnExceptionCallback.Send(type, code, text);
        });
    }

    /// A result that `copyAndPost` refuses becomes a failure, so that no game waits for it in vain.
    static void TakeResult(std::string_view what, const std::function<void()>& copyAndPost)
    {
        if (const auto refusal = MarshalHelper::Take(what, copyAndPost))
            OnException(ExceptionType::TYPE_SERVICE_PIPELINE, ExceptionCode::SERVICE_PIPELINE_NO_RESULT,
                        refusal->c_str());
    }
};

} // namespace Zelto
