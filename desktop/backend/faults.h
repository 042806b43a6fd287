#pragma once

#include <istream>
#include <optional>
#include <string>
#include <vector>

#include "desktop/backend/exchange.h"

namespace desk {

/// What goes wrong with one request.
struct Mishap
{
    double delay = 0;             ///< Seconds, over which a pack's bytes are spread; or for ever.
    bool refuse = false;          ///< The connection closes without an answer.
    bool cut = false;             ///< It closes in the middle of the answer.
    std::optional<Answer> answer; ///< Given instead of serving the request.
};

/// The faults that the backend has been told to show.
class Faults
{
public:
    /// Reads "PATH [after N] [times N] KIND"; the console's help lists the kinds.
    void Add(std::istream& words);
    void Clear() { mFaults.clear(); }

    /// Counts one request. All faults whose PATH begins the request's path act together.
    Mishap Draw(const std::string& path);

private:
    struct Fault
    {
        std::string pathStart;
        int toSpare = 0;
        std::optional<int> timesLeft;
        Mishap mishap;
    };
    std::vector<Fault> mFaults;
};

} // namespace desk
