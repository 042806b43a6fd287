#pragma once

#include "desktop/doors/backend/local_backend.h"
#include "engine/storage/folders.h"
#include "engine/storage/json.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {

/// A test that talks to the real local backend, with a recording host, a bare stand-in for the app object and the
/// parents' consent.
class BackendTest : public EngineTest
{
protected:
    BackendTest();

    /// The requests that reached the backend since the last call: method, path, headers, body and form of each.
    std::vector<Json> TakeReceived();
    /// The analytics events since the last call, as the name and the JSON of the values.
    std::vector<std::string> TakeEvents();

    /// Makes an account on the backend, and has the app hold it.
    void LogIn(const std::string& phone = desk::LocalBackend::kTestPhone);

    RecordingHost host;
    const std::string backendFolder = CacheFolder() + "/backend";
    const std::string packsFolder = CacheFolder() + "/packs"; ///< Empty until the test fills it.
    desk::LocalBackend backend{{.folder = backendFolder, .packs = packsFolder}};
};

} // namespace Zelto
