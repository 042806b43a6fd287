#pragma once

#include <optional>
#include <string>
#include <unordered_set>
#include <vector>

namespace content {

struct Target
{
    std::string source;
    std::string folder; ///< Where its outputs go.
};

using Paths = std::unordered_set<std::string>;

/// Makes the targets whose inputs have changed; the folder `records` remembers the inputs and outputs of each.
/// Returns every output and record of the targets, or nothing if there were mistakes.
std::optional<Paths> Update(const std::vector<Target>& targets, const std::string& records);

void RemoveAllBut(const Paths& kept, const std::string& folder);

} // namespace content
