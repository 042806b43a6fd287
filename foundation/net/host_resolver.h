#pragma once

#include <string>

namespace Zelto {

/// Chooses between the backend's hosts, and remembers its choice across runs.
class HostResolver
{
public:
    static constexpr int HOST_UNREACHABLE_SWITCH_THRESHOLD = 2;

    static HostResolver& Get();

    /// "https://" and the host in use, or the one that the debug page has stored.
    std::string GetHost() const;

    /// Counts a network error. Successes in between don't reset the count.
    void ReportError();

private:
    HostResolver();

    int mHostIndex;
    int mHostUnreachableCount = 0;
};

} // namespace Zelto
