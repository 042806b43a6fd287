#pragma once

#include <functional>
#include <string>
#include <vector>

namespace content {

struct Task
{
    std::string name; ///< Stands before the message of a failure that names no place itself.
    std::function<void()> run;
};

/// Runs each task in a process of its own, JOBS of them at a time, and returns whether all went well. A task that fails
/// says so on standard error. Processes, because the speech library keeps state that would leak from one clip into the
/// next, and so that a crash inside a library is pinned to its source.
bool RunApart(const std::vector<Task>& tasks);

/// Ends a task whose mistakes have been told already.
struct AlreadyTold
{
};

} // namespace content
