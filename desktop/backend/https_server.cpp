#include "desktop/backend/https_server.h"

#include <chrono>
#include <cmath>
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
constexpr size_t kSlowPieces = 100;
constexpr double kStallCheckSeconds = 0.1;
constexpr int kPatienceSeconds = 60; // with a client on a busy machine

/// The library tells a handler nothing of its connection, but serves each on the thread that shook its hand.
thread_local int sConnection = -1;

void Sleep(double seconds)
{
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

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

/// Where the client wants to go on. Taken off the request, as the library would cut every answer for it, and not only
/// those that know of it.
size_t TakeStart(const httplib::Request& request)
{
    httplib::Ranges& ranges = const_cast<httplib::Request&>(request).ranges;
    const ssize_t start = ranges.size() == 1 ? ranges[0].first : 0;
    ranges.clear();
    return std::max<ssize_t>(start, 0);
}

/// Sends a pack, or what is to be cut, piece by piece, and so that it takes these seconds.
void Stream(std::shared_ptr<std::istream> source, const std::string& contentType, size_t start, bool cut,
            double seconds, httplib::Response& response)
{
    const size_t size = source->seekg(0, std::ios::end).tellg();
    if (start > 0 && start >= size)
        response.status = 416;
    if (start >= size)
        return;
    if (start > 0) {
        response.status = 206;
        response.set_header("Content-Range", fmt::format("bytes {}-{}/{}", start, size - 1, size));
    }
    const size_t whole = size - start, end = cut ? whole / 2 : whole;
    const bool stalls = std::isinf(seconds);
    const size_t pieceSize = seconds > 0 && !stalls ? whole / kSlowPieces + 1 : kSendPiece;

    auto send = [=, piece = std::string(pieceSize, 0)](size_t offset, size_t wanted, httplib::DataSink& sink) mutable {
        const size_t count = std::min({wanted, pieceSize, end - std::min(offset, end)});
        if (!stalls)
            Sleep(seconds * double(count) / double(whole));
        while (count == 0 && stalls && sink.is_writable())
            Sleep(kStallCheckSeconds);
        return count > 0 && source->seekg(start + offset).read(piece.data(), count) && sink.write(piece.data(), count);
    };
    response.set_content_provider(whole, contentType, std::move(send));
}

bool SendMore(size_t, httplib::DataSink& sink)
{
    static const std::string piece(kSendPiece, '.');
    return sink.write(piece.data(), piece.size());
}

void Deliver(Answer answer, size_t start, bool cut, double seconds, httplib::Response& response)
{
    response.status = answer.status;
    if (!answer.location.empty())
        response.set_header("Location", answer.location);
    if (answer.isEndless) {
        response.set_chunked_content_provider(answer.contentType, SendMore);
    } else if (!answer.file.empty()) {
        Stream(std::make_shared<std::ifstream>(answer.file, std::ios::binary), answer.contentType, start, cut, seconds,
               response);
    } else if (cut) {
        Stream(std::make_shared<std::istringstream>(std::move(answer.body)), answer.contentType, 0, cut, seconds,
               response);
    } else {
        Sleep(seconds);
        response.set_content(answer.body, answer.contentType);
    }
}

void Respond(Backend& backend, const httplib::Request& request, httplib::Response& response)
{
    const size_t start = TakeStart(request);
    Mishap mishap = backend.Take(CallOf(request));
    if (request.has_header(engine::kSteppedTimeHeader))
        response.set_header(engine::kSteppedDelayHeader, std::to_string(std::exchange(mishap.delay, 0)));

    if (!mishap.refuse)
        return Deliver(std::move(*mishap.answer), start, mishap.cut, mishap.delay, response);
    Sleep(mishap.delay);
    ::shutdown(sConnection, SHUT_RDWR);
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
