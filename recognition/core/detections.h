#pragma once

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
    // On the library's threads.

    static void OnDetectStarted() { AiService::Post(sOnDetectStartedCallback); }
    static void OnDetectFinished() { AiService::Post(sOnDetectFinishedCallback); }
    static void OnException(ExceptionType type, ExceptionCode code, const char* message)
    {
        AiService::Post(sOnExceptionCallback, type, code, MarshalHelper::Text(message));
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
