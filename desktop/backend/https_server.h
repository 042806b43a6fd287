#pragma once

#include <string>

namespace desk {

class Backend;

/// Serves the backend on a free port of the loopback address, from threads that run until the process ends. Writes its
/// certificate to the file and returns the port.
int StartHttpsServer(Backend& backend, const std::string& certificateFile);

} // namespace desk
