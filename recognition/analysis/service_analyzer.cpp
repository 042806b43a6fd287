/*
 * Listens to six recognition services, to camera messages and to the library's network callbacks,
 * and reports what it hears as analytics events. For a detection, OnStarted notes the time,
 * OnException keeps what went wrong, and OnFinished sends one event made from both. For a web
 * request, the start time is stored under its url until the answer comes, which may first switch
 * the protocol and then has its cost reported.
 */
#include "recognition/analysis/service_analyzer.h"

#include "engine/storage/preferences.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/log/log.h"
#include "foundation/player_pref_keys.h"
#include "foundation/utils/time_utils.h"
#include "recognition/services/animal_math_service.h"
#include "recognition/services/book_service.h"
#include "recognition/services/card_service.h"
#include "recognition/services/color_service.h"
#include "recognition/services/line_service.h"
#include "recognition/services/paint_service.h"

namespace Zelto {
namespace {

constexpr int32_t kStatusOk = 0;
constexpr int32_t kStatusWorthTryingQuic = 2;

float SecondsSince(int64_t milliseconds)
{
    // The difference becomes a float before the division, so 1250 ms gives 1.25 and not 1.
    return float(TimeUtils::TimeInMillseconds() - milliseconds) / 1000;
}

} // namespace

// Registers the address of this track, so it has to wait for Start: the vector copies the tracks
// out of its initialiser list, and only then do they lie in their final place. Adding tracks later
// could move them and leave the callbacks pointing at freed memory.
template <class Service>
void ServiceAnalyzer::ServiceEventTrack::Join()
{
    Service::AddOnDetectStartedCallback({this, &ServiceEventTrack::OnStarted});
    Service::AddOnDetectFinishedCallback({this, &ServiceEventTrack::OnFinished});
    Service::AddOnExceptionCallback({this, &ServiceEventTrack::OnException});
}

void ServiceAnalyzer::ServiceEventTrack::OnStarted()
{
    // Otherwise one failed detection would make the next one count as an error too.
    mException.reset();
    mStartTime = TimeUtils::TimeInMillseconds();
}

// Nothing is sent yet. A second exception within the same detection replaces the first.
void ServiceAnalyzer::ServiceEventTrack::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    mException = {type, code, message};
}

void ServiceAnalyzer::ServiceEventTrack::OnFinished()
{
    using namespace EventConstants;
    EventValues values{{KEY_COST, fmt::format("{:.1f}", SecondsSince(mStartTime))}};
    if (mException) {
        values.emplace_back(KEY_TYPE, MarshalHelper::NameOf(mException->type));
        values.emplace_back(KEY_MESSAGE, mException->message);
    }
    EventTracker::SendEvent(mPrefix + (mException ? "_service_recognize_error" : "_service_recognize_success"),
                            std::move(values));
}

ServiceAnalyzer::ServiceAnalyzer()
    : mTracks{
          {&ServiceEventTrack::Join<BookService>, "book"},
          {&ServiceEventTrack::Join<LineService>, "line"},
          {&ServiceEventTrack::Join<ColorService>, "color"},
          {&ServiceEventTrack::Join<PaintService>, "paint"},
          {&ServiceEventTrack::Join<CardService>, "card"},
          {&ServiceEventTrack::Join<AnimalMathService>, "animal_math"},
      }
{
    // Only a stored 1 turns QUIC on. The call also tells the library, which has its own switch.
    EnableQuic(Preferences::GetInt(PlayerPrefKeys::KEY_SERVICE_QUIC_ENABLED) == 1);
}

void ServiceAnalyzer::Start()
{
    for (ServiceEventTrack& track : mTracks)
        (track.*track.mJoin)();
    MessageBridge::GetInstance().AddMessageObserver(this);
    ZeltoLibBridge::zeltoopt_set_network_callback(
        MarshalHelper::ConvertObjToPtr(Native::NetworkCallback{OnBeforeRequest, OnAfterRequest}));
}

void ServiceAnalyzer::OnMessage(const Message& message)
{
    if (message.schema == MessageSchemas::SYSTEM_CAMERA_ERROR_INIT)
        EventTracker::SendEvent("camera_error_init", {{EventConstants::KEY_MESSAGE, message.GetMessage()}});
    else if (message.schema == MessageSchemas::SYSTEM_CAMERA_FPS)
        EventTracker::SendEvent("camera_preview_fps", {{EventConstants::KEY_VALUE, message.GetMessage()}});
    else if (message.schema == MessageSchemas::SYSTEM_CAMERA_ERROR_DRAIN)
        EventTracker::SendEvent("camera_error_drain");
}

// Keeps three places in step: the flag that SwitchProtocolAfter reads, the preference that the
// constructor reads, and the library.
void ServiceAnalyzer::EnableQuic(bool enabled)
{
    mQuicEnabled = enabled;
    Preferences::SetInt(PlayerPrefKeys::KEY_SERVICE_QUIC_ENABLED, enabled);
    ZeltoLibBridge::zeltoopt_set_quic_enabled(enabled);
}

void ServiceAnalyzer::OnBeforeRequest(const char* url)
{
    // The text is copied before the hop, as the lambda may run when `url` is no longer valid. The
    // map is touched only in such main-thread tasks and so needs no lock.
    AiService::AttachToMainThread(
        [url = MarshalHelper::Text(url)] { mRequestInfos[url] = TimeUtils::TimeInMillseconds(); });
}

void ServiceAnalyzer::OnAfterRequest(const char* url, int32_t status)
{
    AiService::AttachToMainThread([url = MarshalHelper::Text(url), status] {
        SwitchProtocolAfter(status);
        ReportRequest(url, status);
    });
}

void ServiceAnalyzer::SwitchProtocolAfter(int32_t status)
{
    // With QUIC on, any status but 0 turns it off; with QUIC off, only 2 turns it on. A status of
    // 1 therefore ends QUIC but never starts it.
    if (mQuicEnabled ? status == kStatusOk : status != kStatusWorthTryingQuic)
        return;
    EnableQuic(!mQuicEnabled);
    Preferences::Save();
    Log::W("Switch network protocol: quic {}", mQuicEnabled ? "True" : "False");
}

void ServiceAnalyzer::ReportRequest(const std::string& url, int32_t status)
{
    using namespace EventConstants;
    // Finding and removing are one step, so each noted start is reported at most once. An answer
    // without a noted start yields an empty node, and nothing is sent.
    const auto request = mRequestInfos.extract(url);
    if (!request || request.mapped() <= 0)
        return;
    EventTracker::SendEvent("metrics_http_request_cost",
                            {{KEY_COST, fmt::format("{:.2f}", SecondsSince(request.mapped()))},
                             {KEY_URL, url},
                             {"status", std::to_string(status)}});
}

} // namespace Zelto
