#pragma once

namespace Zelto {

enum class PerformanceLevel
{
    LOW,
    MEDIUM,
    HIGH
};

/// Watches something between Start and Stop.
class Monitor
{
public:
    virtual ~Monitor() = default;
    virtual void Start() = 0;
    virtual void Stop() = 0;
};

struct PerformanceAnalyser
{
    /// From now on the log tells how long each detection of a book or of cards took.
    static void StartMonitors();
    /// By the number of processors.
    static PerformanceLevel GetLevel();
};

} // namespace Zelto
