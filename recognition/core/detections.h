#pragma once

#include "engine/scene/routine.h"
#include "engine/time/clock.h"
#include "foundation/app/presence.h"
#include "recognition/core/ai_core.h"
#include "recognition/core/marshal_helper.h"

namespace Zelto {

/// The three lists that every backend service has, one set for each, and the entry points that feed them.
template <class Service>
class Detections
{
    HANDLER_LIST(OnDetectStartedCallback)
    HANDLER_LIST(OnDetectFinishedCallback)
    HANDLER_LIST(OnExceptionCallback, ExceptionType, ExceptionCode, const std::string& /*message*/)

public:
    /// Has the table read, and ends once the game has been told what a look that began after this call has found. Who
    /// speaks of what lies there awaits this first: the child may just have changed it, and nobody knows how long a
    /// look takes. A wait of so many seconds ends with it, and becomes longer only with a slow one. While the camera is
    /// away nobody waits for it.
    static Routine LookAgain(float atLeast = 0)
    {
        const Clock::Deadline end(atLeast);
        if (atLeast > kUsualLook)
            co_await Seconds(atLeast - kUsualLook);
        const int before = sLooksBegun;
        Service::LookNow();
        co_await Until(
            [=] { return end.HasCome() && (AiCore::IsCameraAway() || (sLooksTold > before && !sIsInDoubt)); });
    }
    static bool IsInDoubt() { return sIsInDoubt; }
    /// Any look may err. Whoever has just been told of something new that isn't right has the table read once more,
    /// and LookAgain waits for that, too.
    static void LookTwice()
    {
        sIsInDoubt = true;
        Service::LookNow();
    }
    static Routine AfterLook(Action action, float atLeast = 0)
    {
        co_await LookAgain(atLeast);
        action();
    }

protected:
    /// Main thread. In a pause the game hears neither of results nor of failures, and has the table read again
    /// afterwards.
    template <class... Args, class... Values>
    static void Tell(const Event<Args...>& handlers, const Values&... values)
    {
        if (Clock::TimeScale() == 0)
            return;
        sLooksTold = sLooksBegun;
        sIsInDoubt = false;
        handlers.Send(values...);
    }
    /// For want of a picture, as if one had shown nothing. Should it come after all, nobody wants it any more.
    static bool FailWithoutPicture(ExceptionCode code)
    {
        AiCore::SetMode(AiCore::MODE_NONE);
        BeginLook();
        Tell(sOnExceptionCallback, ExceptionType::TYPE_SERVICE_PIPELINE, code, "The camera gives no picture");
        sOnDetectFinishedCallback.Send();
        return true;
    }

    // On the library's threads.

    /// What a look has found, or why it has failed.
    template <class... Args, class... Values>
    static void Report(const Event<Args...>& handlers, Values... values)
    {
        AiService::AttachToMainThread([&handlers, ... values = std::move(values)] { Tell(handlers, values...); });
    }

    static void OnDetectStarted()
    {
        AiService::AttachToMainThread([] {
            AiCore::NotePicture(Service::kServiceBit);
            BeginLook();
        });
    }
    static void OnDetectFinished()
    {
        AiService::AttachToMainThread([] {
            AiCore::NotePicture(Service::kServiceBit);
            sOnDetectFinishedCallback.Send();
        });
    }
    static void OnException(ExceptionType type, ExceptionCode code, const char* message)
    {
        NoteSeen(fmt::format("failure {}", int(code)));
        Report(sOnExceptionCallback, type, code, MarshalHelper::Text(message));
    }

    /// For where no motion detector runs.
    static void NoteSeen(std::string what)
    {
        AiService::AttachToMainThread([what = std::move(what)] { Presence::NoteSeen(what); });
    }

    /// A result that `copyAndPost` refuses becomes a failure, so that no game waits for it in vain.
    static void TakeResult(std::string_view what, const std::function<void()>& copyAndPost)
    {
        if (const auto refusal = MarshalHelper::Take(what, copyAndPost))
            OnException(ExceptionType::TYPE_SERVICE_PIPELINE, ExceptionCode::SERVICE_PIPELINE_NO_RESULT,
                        refusal->c_str());
    }

private:
    static void BeginLook()
    {
        ++sLooksBegun;
        sOnDetectStartedCallback.Send();
    }

    static constexpr float kUsualLook = 0.5f;
    static inline int sLooksBegun = 0, sLooksTold = 0; ///< Of the main thread.
    static inline bool sIsInDoubt = false;
};

} // namespace Zelto
