#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "foundation/host/message_bridge.h"
#include "recognition/native/zelto.h"

namespace Zelto {

/// Turns detections, the camera's troubles and the library's web requests into analytics events, and has the library
/// change its network protocol when requests fail. Once started it must live as long as the process.
class ServiceAnalyzer : public MessageObserver
{
public:
    ServiceAnalyzer();
    void Start();
    void OnMessage(const Message& message) override;

    /// Remembered for the next start.
    static void EnableQuic(bool enabled);

private:
    /// One event for each detection of one service.
    struct ServiceEventTrack
    {
        template <class Service>
        void Join();
        void OnStarted();
        void OnException(ExceptionType type, ExceptionCode code, const std::string& message);
        void OnFinished();

        struct Exception
        {
            ExceptionType type;
            ExceptionCode code;
            std::string message;
        };

        void (ServiceEventTrack::*mJoin)();
        std::string mPrefix;
        std::optional<Exception> mException;
        int64_t mStartTime = 0;
    };

    // On the library's threads.
    static void OnBeforeRequest(const char* url);
    static void OnAfterRequest(const char* url, int32_t status);

    static void SwitchProtocolAfter(int32_t status);
    static void ReportRequest(const std::string& url, int32_t status);

    std::vector<ServiceEventTrack> mTracks;
    static inline std::map<std::string, int64_t> mRequestInfos; ///< When each request under way began.
    static inline bool mQuicEnabled = false;
};

} // namespace Zelto
