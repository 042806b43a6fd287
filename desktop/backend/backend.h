#pragma once

#include <deque>
#include <mutex>
#include <string>

#include "desktop/backend/faults.h"
#include "desktop/backend/service.h"

namespace desk {

/// The service with its faults, between the server's threads and the console.
class Backend
{
public:
    static const char* const kCommandHelp;

    explicit Backend(ServiceOptions options) : mService(std::move(options)) {}

    /// The mishap that befalls the call; unless it refuses, it holds the answer.
    Mishap Take(const Call& call);

    /// Carries out one line of the console and returns one line, mostly empty. Fails on a line it doesn't understand.
    std::string Obey(const std::string& command);

private:
    std::mutex mMutex;
    Service mService;
    Faults mFaults;
    bool mIsLineDead = false;
    std::deque<engine::Json> mReceived;
};

} // namespace desk
