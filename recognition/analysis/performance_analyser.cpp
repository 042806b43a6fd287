/*
 * Times recognition requests and grades the device. A CostMonitor notes the time when its service
 * reports a start and, at the finish, logs the difference with a severity taken from that
 * service's limits. StartMonitors sets this going for books and cards, while GetLevel stands apart
 * and looks at the processor count alone.
 */
#include "recognition/analysis/performance_analyser.h"

#include "engine/device/device.h"
#include "foundation/log/log.h"
#include "foundation/utils/time_utils.h"
#include "recognition/services/book_service.h"
#include "recognition/services/card_service.h"

namespace Zelto {
namespace {

constexpr int kMostProcessorsOfLow = 4;
constexpr int kMostProcessorsOfMedium = 6;

// Each limit belongs to the harsher side: for a book, 499 ms is information, 500 a warning and
// 1000 an error.
struct CostLimits
{
    const char* service;
    int warningFromMs, errorFromMs;
};
constexpr CostLimits kBookLimits{"Book", 500, 1000};
constexpr CostLimits kCardLimits{"Card", 400, 800};

template <class Service, const CostLimits& limits>
class CostMonitor : public Monitor
{
public:
    void Start() override
    {
        Service::AddOnDetectStartedCallback({this, &CostMonitor::OnStarted});
        Service::AddOnDetectFinishedCallback({this, &CostMonitor::OnFinished});
    }

    void Stop() override
    {
        Service::RemoveOnDetectStartedCallback({this, &CostMonitor::OnStarted});
        Service::RemoveOnDetectFinishedCallback({this, &CostMonitor::OnFinished});
    }

private:
    void OnStarted() { mStartTime = TimeUtils::TimeInMillseconds(); }

    void OnFinished()
    {
        const int64_t cost = TimeUtils::TimeInMillseconds() - mStartTime;
        const std::string line = fmt::format("{} service request cost: {}ms", limits.service, cost);
        if (cost < limits.warningFromMs)
            Log::I(line);
        else if (cost < limits.errorFromMs)
            Log::W(line);
        else
            Log::E(line);
    }

    int64_t mStartTime = 0;
};

using BookServiceMonitor = CostMonitor<BookService, kBookLimits>;
using CardServiceMonitor = CostMonitor<CardService, kCardLimits>;

} // namespace

void PerformanceAnalyser::StartMonitors()
{
    // Made on the first call and never deleted, so the callbacks that point at the monitors stay
    // valid.
    static Monitor* const sMonitors[] = {new BookServiceMonitor, new CardServiceMonitor};
    for (Monitor* monitor : sMonitors)
        monitor->Start();
}

// Both limits are inclusive: 4 processors give LOW, 5 and 6 MEDIUM, and 7 HIGH.
PerformanceLevel PerformanceAnalyser::GetLevel()
{
    const int processors = Device::hardware.processorCount;
    if (processors <= kMostProcessorsOfLow)
        return PerformanceLevel::LOW;
    return processors <= kMostProcessorsOfMedium ? PerformanceLevel::MEDIUM : PerformanceLevel::HIGH;
}

} // namespace Zelto
