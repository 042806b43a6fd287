#pragma once

#include <atomic>

#include "foundation/app/presence.h"
#include "recognition/core/ai_core.h"
#include "recognition/core/detections.h"
#include "recognition/core/motion_log_printer.h"
#include "recognition/core/request_loop.h"
#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto {

/// Seconds for LetHandRest.
constexpr float kBeforeRequest = 5, kBeforeCorrection = 10;

/// What the book, card and animal-math services share. In motion mode the host feeds the motion detector, and the
/// service picks the frames worth reading; in loop mode it asks for one frame after the other. Recognition is paused
/// for the length of each detection.
///
/// A Service brings LOOP_INTERVAL_SECOND, ConfigMotionService() and the constants kMode and kServiceBit.
template <class Service>
class MotionDriven : public Detections<Service>
{
public:
    static constexpr int RECOGNITION_MODE_MOTION = 1, RECOGNITION_MODE_LOOP = 2;

    /// Reads and is written like a number. It outlives scenes.
    class RecognitionMode
    {
    public:
        operator int() const { return mMode; }
        void operator=(int mode)
        {
            if (mMode.exchange(mode) != mode)
                sLoop.CallOffWait();
        }

    private:
        std::atomic<int> mMode = RECOGNITION_MODE_MOTION;
    };
    static inline RecognitionMode sRecognitionMode;
    static void SetRecognitionMode(int mode) { sRecognitionMode = mode; }

    /// Or has moved, and what it did hasn't been read: nobody knows then what lies on the table. Only known in motion
    /// mode.
    static bool IsHandMoving() { return IsInMotionMode() && sIsHandMoving && !AiCore::IsCameraAway(); }
    /// A moving hand may just be laying what is to be asked for, or mending what is to be corrected: lets it come to rest
    /// and be read, for so many seconds at most. Whoever still moves then may be asked, but isn't corrected.
    static Routine LetHandRest(float longest)
    {
        const Clock::Deadline end(longest);
        co_await Until([=] { return end.HasCome() || !(IsHandMoving() || MotionDriven::IsInDoubt()); });
    }

    static void Enable()
    {
        sLoop.Enable();
        if (!IsInMotionMode())
            return TriggerOnce();
        Service::ConfigMotionService();
        AiCore::SetMode(Service::kMode);
    }

    /// Has the table read now, and whenever a hand has come to rest.
    static void Watch()
    {
        Service::SetRecognitionMode(RECOGNITION_MODE_MOTION);
        SetMotionOneshot();
        Enable();
    }

    static void Disable()
    {
        sLoop.Disable();
        AiCore::SetMode(AiCore::MODE_NONE);
    }

    /// Has the frame of the next motion report read, whatever its state.
    static void SetMotionOneshot() { sMotionOneshot = true; }
    /// Has one frame read, past the motion detector.
    static void TriggerOnce() { ModeMessage{Service::kServiceBit, true}.Send(); }

    static bool IsEnabled() { return sLoop.IsEnabled(); }

    /// Has the table read now, in either mode, and also while the service is disabled.
    static void LookNow()
    {
        if (IsEnabled() && IsInMotionMode()) {
            sMotionOneshot = true;
            return;
        }
        sLoop.CallOffWait();
        TriggerOnce();
    }

    /// The same after a while, unless it is read before that, and only while the service is enabled.
    static void LookLater() { sLoop.RequestAfter(Service::LOOP_INTERVAL_SECOND, LookNow); }

protected:
    MotionDriven()
    {
        MotionDriven::AddOnDetectStartedCallback(OnDetectStartedInternal);
        MotionDriven::AddOnDetectFinishedCallback(OnDetectFinishedInternal);
    }

    static bool IsInMotionMode() { return sRecognitionMode == RECOGNITION_MODE_MOTION; }

    /// For a service that reads what lies there, whoever put it there: a look that failed is repeated after a second,
    /// though no hand moves, until one succeeds. Games need do nothing for it.
    static void RepeatFailedLooks()
    {
        MotionDriven::AddOnExceptionCallback([](ExceptionType, ExceptionCode code, const std::string&) {
            if (IsInMotionMode() && Service::HasFailed(code))
                sLoop.RequestAfter(1, [] { sMotionOneshot = true; });
        });
    }

    static bool HasFailed(ExceptionCode) { return true; }

    /// There is one detector: this takes it from whichever service had it.
    static void TakeOverDetector(MotionDetectionType type, void (*onMotion)(const MotionResult*), int sensitivity,
                                 bool usesModel)
    {
        ZeltoLibBridge::zeltoopt_motion_service_set_detection_type(type);
        ZeltoLibBridge::zeltoopt_motion_service_set_callback(
            MarshalHelper::ConvertObjToPtr(Native::MotionServiceCallback{onMotion}));
        ZeltoLibBridge::zeltoopt_motion_service_set_sensitivity_factor(sensitivity);
        ZeltoLibBridge::zeltoopt_motion_service_set_model_enabled(usesModel);
    }

    // On the library's threads.

    /// Lets `tell` pass the report on, and then feeds its frame if that is worth reading or was asked for.
    static void TakeMotion(const MotionResult* record, void (*tell)(const MotionResult&))
    {
        MarshalHelper::Take("motion report", [&] {
            const MotionResult& report = MarshalHelper::RecordAt(record);
            MarshalHelper::CheckMember(report.state, MotionState::NONE, MotionState::POINT);
            // Once it rests, its frame is read before the next report comes.
            const bool isRead = sLastMotion.exchange(report.state) == MotionState::POINT;
            if (isRead || report.state == MotionState::START || report.state == MotionState::MOVING)
                sIsHandMoving = report.state == MotionState::MOVING;
            AiService::AttachToMainThread([isMoving = report.state == MotionState::MOVING] {
                AiCore::NotePicture();
                if (isMoving)
                    Presence::NoteChange();
            });
            tell(report);
            if (sMotionOneshot.exchange(false) || report.state == MotionState::POINT)
                ZeltoLibBridge::zeltoopt_input_image(report.img, Service::kServiceBit);
        });
    }

    static void ResetDetectorAndFinish()
    {
        Guarded(ZeltoLibBridge::zeltoopt_motion_service_reset_state);
        MotionDriven::OnDetectFinished();
    }

    static inline std::atomic<bool> sMotionOneshot = false, sIsHandMoving = false;
    static inline std::atomic<MotionState> sLastMotion = MotionState::NONE;
    static inline RequestLoop sLoop;
    static inline MotionLogPrinter sLogPrinter;

private:
    static constexpr const char* kPauseTag = "SdkInternal";

    static void OnDetectStartedInternal()
    {
        sLoop.CallOffWait();
        AiCore::DisableRecognition(kPauseTag);
    }

    static void OnDetectFinishedInternal()
    {
        AiCore::EnableRecognition(kPauseTag);
        if (IsInMotionMode())
            sLogPrinter.Reset();
        else
            sLoop.RequestAfter(Service::LOOP_INTERVAL_SECOND, TriggerOnce);
    }
};

} // namespace Zelto
