#pragma once

#include <string>
#include <vector>

#include "engine/base/fields.h"

namespace Zelto {

struct Metric
{
    std::string network;
    std::string timestamp;
    std::string name;
    std::string message;
    FIELDS(network, timestamp, name, message)
};

/// One report to the log service.
struct ExceptionMetrics
{
    std::string deviceModel;
    std::string appVersion;
    std::string deviceId;
    std::string platform;
    std::string channel;
    std::string phase;
    std::vector<Metric> metrics; ///< Oldest first.
    FIELDS(deviceModel, appVersion, deviceId, platform, channel, phase, metrics)
};

namespace UploadMetrics {

constexpr const char* REPORT_ERROR_NAME = "report_exception_service";

/// Posts the reports that wait in the folder "exceptions". One that fails again stays, with a metric that says why.
void UploadCacheExceptions();

} // namespace UploadMetrics
} // namespace Zelto
