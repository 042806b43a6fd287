#include "desktop/backend/https_server.h"

#include <chrono>
#include <fstream>
#include <thread>

#include <httplib.h>

#include "desktop/backend/backend.h"
#include "desktop/backend/certificate.h"
#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "engine/web/web.h"

namespace desk {
namespace {

constexpr size_t kServerThreads = 16;
constexpr int kWaitingConnections = 128;
constexpr size_t kLargestRequest = 64 << 20;
constexpr size_t kSendPiece = 256 << 10;
constexpr int kPatienceSeconds = 60; // with a client on a busy machine

/// The library tells a handler nothing of its connection, but serves each on the thread that shook its hand.
thread_local int sConnection = -1;

struct LoopbackServer : httplib::SSLServer
{
    using SSLServer::SSLServer;

    int Bind()
    {
        const int port = is_valid() ? bind_to_any_port("127.0.0.1") : -1;
        // The library's queue of five overflows when an app uploads all its saves at once.
        if (port < 0 || ::listen(svr_sock_, kWaitingConnections) != 0)
            engine::Fail("No port of the loopback address could be opened");
        return port;
    }
};

Call CallOf(const httplib::Request& request)
{
    Call call{.method = request.method, .path = request.path, .body = request.body, .time = std::time(nullptr)};
    call.headers.insert(request.headers.begin(), request.headers.end());
    for (const auto& [name, part] : request.files)
        call.form[name] = {part.content, part.filename, part.content_type};
    if (request.has_header(engine::kSteppedTimeHeader))
        call.time = std::stoll(request.get_header_value(engine::kSteppedTimeHeader)) / 1000;
    return call;
}

void Deliver(Answer answer, bool cut, httplib::Response& response)
{
    response.status = answer.status;
    if (!answer.location.empty())
        response.set_header("Location", answer.location);
    if (answer.file.empty() && !cut)
        return response.set_content(answer.body, answer.contentType);

    std::shared_ptr<std::istream> source;
    if (answer.file.empty())
        source = std::make_shared<std::istringstream>(std::move(answer.body));
    else
        source = std::make_shared<std::ifstream>(answer.file, std::ios::binary);
    const size_t size = source->seekg(0, std::ios::end).tellg();
    const size_t end = cut ? size / 2 : size;

    auto send = [=, piece = std::string(kSendPiece, 0)](size_t offset, size_t wanted, httplib::DataSink& sink) mutable {
        const size_t count = std::min({wanted, kSendPiece, end - std::min(offset, end)});
        return count > 0 && source->seekg(offset).read(piece.data(), count) && sink.write(piece.data(), count);
    };
    if (size > 0)
        response.set_content_provider(size, answer.contentType, std::move(send));
}

void Respond(Backend& backend, const httplib::Request& request, httplib::Response& response)
{
    Mishap mishap = backend.Take(CallOf(request));
    if (request.has_header(engine::kSteppedTimeHeader))
        response.set_header(engine::kSteppedDelayHeader, std::to_string(mishap.delay));
    else
        std::this_thread::sleep_for(std::chrono::duration<double>(mishap.delay));

    if (mishap.refuse)
        ::shutdown(sConnection, SHUT_RDWR);
    else
        Deliver(std::move(*mishap.answer), mishap.cut, response);
}

} // namespace

int StartHttpsServer(Backend& backend, const std::string& certificateFile)
{
    const auto server = std::make_shared<LoopbackServer>([&](SSL_CTX& context) {
        engine::WriteFile(certificateFile, InstallFreshCertificate(context));
        SSL_CTX_set_info_callback(&context, [](const SSL* ssl, int, int) { sConnection = SSL_get_fd(ssl); });
        return true;
    });
    server->new_task_queue = [] { return new httplib::ThreadPool(kServerThreads); };
    // A client sends again when a kept connection dies, which would hide a refusal.
    server->set_keep_alive_max_count(1);
    server->set_keep_alive_timeout(kPatienceSeconds);
    server->set_read_timeout(kPatienceSeconds);
    server->set_write_timeout(kPatienceSeconds);
    server->set_tcp_nodelay(true);
    server->set_payload_max_length(kLargestRequest);
    server->set_socket_options([](socket_t) {}); // the default would let two backends share a port

    const auto respond = [&backend](const httplib::Request& request, httplib::Response& response) {
        Respond(backend, request, response);
    };
    server->Get(".*", respond);
    server->Post(".*", respond);

    const int port = server->Bind();
    std::thread([server] { server->listen_after_bind(); }).detach();
    return port;
}

} // namespace desk
