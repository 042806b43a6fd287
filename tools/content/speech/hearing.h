#pragma once

#include <string>

namespace content {

/// Listens to every finished clip of speech below a folder. Prints what a child would stumble over, a line each, and
/// last the figures of all. False if there was a fault.
bool TellFaultsHeardIn(const std::string& folder);

} // namespace content
