#pragma once

#include <string>

#include <sys/types.h>

#include "foundation/settings.h"

namespace desk {

/// The program zelto-backend, running for as long as this object and never longer than this process. The app is
/// pointed at it: its hosts keep their names, but every connection goes there, and only its certificate is trusted.
class LocalBackend
{
public:
    static constexpr const char* kTestPhone = "13800000000";
    static constexpr const char* kTestCode = "123456";

    struct Options
    {
        std::string folder;                ///< Accounts, saves and uploads; a later start finds them again.
        std::string packs;                 ///< By default those of the build.
        std::string loginCode = kTestCode; ///< Lets every number in; when empty, codes are printed.
    };

    /// Returns when the backend listens.
    explicit LocalBackend(Options options);
    LocalBackend(const LocalBackend&) = delete;
    ~LocalBackend();

    /// One command, such as "fault /api/book/list status 500"; `zelto-backend --help` lists them. Returns what it
    /// prints, and fails when the backend doesn't understand it.
    std::string Tell(const std::string& command);

    /// Without the network every connection fails, as on a tablet in flight mode.
    void SetNetwork(bool on);

    /// For other clients than the app.
    int Port() const { return mPort; }
    std::string CertificateFile() const { return mOptions.folder + "/certificate.pem"; }

private:
    void Launch();
    void Stop();
    std::string ReadResult();

    Options mOptions;
    pid_t mProcess = -1;
    int mConsole = -1;
    int mPort = 0;
};

} // namespace desk
