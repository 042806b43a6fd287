#pragma once

#include <string>

namespace Zelto::Debugger {

/// Has the vision library save its working images, and deletes those that are older than half an hour.
void Enable();

/// Where it saves them.
std::string ImageFolder();

} // namespace Zelto::Debugger
