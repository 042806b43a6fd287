/*
 * Runs the backend as a child process and talks to it over a socket pair that is its standard
 * input and output. The constructor launches it, reads its port from the first line and directs
 * the app's connections there. After that, each command is one line out and one line back, so a
 * result must be read before the next command is sent.
 */
#include "desktop/doors/backend/local_backend.h"

#include <cstring>
#include <filesystem>

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "desktop/app/run_folder.h"
#include "engine/base/failure.h"

namespace desk {
namespace {

constexpr int kDeadPort = 1; // reserved for a service that nobody runs

} // namespace

LocalBackend::LocalBackend(Options options) : mOptions(std::move(options))
{
    if (mOptions.packs.empty())
        mOptions.packs = ProgramFolder().parent_path() / "packs";
    // No destructor runs for an object whose constructor throws, so the process and the console
    // are released here.
    try {
        Launch();
        // The first line comes unasked once the backend listens: "ok 45123" gives port 45123.
        mPort = std::stoi(ReadResult());
    } catch (...) {
        Stop();
        throw;
    }
    SetNetwork(true);
}

LocalBackend::~LocalBackend()
{
    Stop();
}

// The backend ends with its input, which the system closes however this process ends.
void LocalBackend::Launch()
{
    // Both ends close on exec; only the copies made below for standard input and output stay open
    // in the child. If it inherited our end as well, it would never see its input end.
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        engine::Fail("The local backend could not be given a console: {}", std::strerror(errno));
    mConsole = ends[0];

    std::string program = ProgramFolder() / "zelto-backend";
    char* arguments[] = {program.data(), mOptions.folder.data(), mOptions.packs.data(), mOptions.loginCode.data(),
                         nullptr};
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    const int error = posix_spawn(&mProcess, program.c_str(), &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    // With this end still open here, reading would wait forever after the backend has died.
    close(ends[1]);
    if (error) {
        // After a failed spawn the process id is unspecified; -1 keeps Stop from waiting for it.
        mProcess = -1;
        engine::Fail("{} could not be started: {}", program, std::strerror(error));
    }
}

// Runs once for each object, from the constructor's catch or from the destructor. It blocks until
// the backend has ended, and resumes the wait if a signal interrupts it.
void LocalBackend::Stop()
{
    if (mConsole >= 0) {
        shutdown(mConsole, SHUT_RDWR); // reaches it even if a forked child holds our end too
        close(mConsole);
    }
    while (mProcess > 0 && waitpid(mProcess, nullptr, 0) < 0 && errno == EINTR) {
    }
}

// Collects pieces until the line is complete, then cuts at the first space: "ok 123456" returns
// "123456", while another first word fails with the text after it. Without a space, find gives
// npos, and adding 1 makes 0, so the whole line becomes the message.
std::string LocalBackend::ReadResult()
{
    std::string line;
    while (!line.ends_with('\n')) {
        char piece[4096];
        const ssize_t count = read(mConsole, piece, sizeof piece);
        if (count > 0)
            line.append(piece, count);
        else if (count == 0 || errno != EINTR)
            engine::Fail("The local backend has ended");
    }
    line.pop_back();
    const std::string text = line.substr(line.find(' ') + 1);
    if (!line.starts_with("ok "))
        engine::Fail("The local backend says: {}", text);
    return text;
}

std::string LocalBackend::Tell(const std::string& command)
{
    // A line break would make two commands with two results, and the next Tell would read the
    // wrong one.
    if (command.find('\n') != command.npos)
        engine::Fail("A command for the local backend is one line");
    const std::string line = command + '\n';
    // MSG_NOSIGNAL turns a closed console into an error here, where SIGPIPE would end the whole
    // app.
    if (send(mConsole, line.data(), line.size(), MSG_NOSIGNAL) != std::ssize(line))
        engine::Fail("The local backend has ended");
    return ReadResult();
}

void LocalBackend::SetNetwork(bool on)
{
    Zelto::BuildSettings settings = Zelto::GetBuildSettings();
    settings.web = {.trustedCertificate = CertificateFile(),
                    .connectTo = fmt::format("127.0.0.1:{}", on ? mPort : kDeadPort)};
    Zelto::SetBuildSettings(std::move(settings));
}

} // namespace desk
