/*
 * Runs the backend as a child process that is steered through its standard streams. It starts the
 * server, prints the port, then answers each input line with one result until the input ends.
 * Commands run on this thread while the server's own threads handle requests.
 */
#include <csignal>
#include <cstdlib>
#include <iostream>

#include "desktop/backend/backend.h"
#include "desktop/backend/https_server.h"
#include "engine/base/failure.h"

namespace {

constexpr const char* kUsage = R"(zelto-backend FOLDER PACKS [LOGIN-CODE]

Serves the app's backend over HTTPS on a free port of the loopback address, and prints "ok PORT".
FOLDER holds accounts, saves and uploads, and certificate.pem for the client to trust. PACKS holds catalogue.json.
Without a LOGIN-CODE of six digits, each code that is asked for is printed on standard error.

It ends with its standard input. Each line there is a command, answered by "ok ..." or "error ...":
)";

template <class Step>
bool Report(Step step)
{
    // The flush of std::endl matters: a parent reading through a pipe would otherwise wait for an
    // answer that sits in the buffer.
    try {
        const std::string result = step();
        std::cout << "ok " << result << std::endl;
        return true;
    } catch (const std::exception& failure) {
        std::cout << "error " << failure.what() << std::endl;
        return false;
    }
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 3 && count != 4) {
        std::cerr << kUsage << desk::Backend::kCommandHelp;
        return 2;
    }
    // Writing to a connection that the client has closed would otherwise kill the process.
    std::signal(SIGPIPE, SIG_IGN);

    // Filled inside Report, so that a failure to load the accounts becomes an "error" line, but
    // declared out here because the server's threads keep using it.
    std::optional<desk::Backend> backend;
    const bool started = Report([&] {
        const std::string folder = arguments[1];
        backend.emplace(desk::ServiceOptions{folder, arguments[2], count == 4 ? arguments[3] : ""});
        return std::to_string(desk::StartHttpsServer(*backend, folder + "/certificate.pem"));
    });
    for (std::string line; started && std::getline(std::cin, line);)
        Report([&] { return backend->Obey(line); });

    // Whatever was answered is on disk, so there is no reason to wait for slow requests.
    std::_Exit(started ? 0 : 1);
}
