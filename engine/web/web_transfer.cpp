#include "engine/web/web_transfer.h"

#include <algorithm>
#include <cmath>
#include <future>

#include "engine/base/failure.h"
#include "engine/base/log.h"
#include "engine/time/answers.h"
#include "engine/time/clock.h"
#include "engine/web/exchange.h"

namespace engine {
namespace {

constexpr const char* kWebAnswers = "web";

// What a transfer takes on the stepped clock; a download long enough for its progress to show.
constexpr double kSteppedRequestSeconds = 0.05;
constexpr double kSteppedDownloadSeconds = 0.5;
/// There the request's limit counts stepped time, and this one only keeps a dead server from hanging the run.
constexpr double kSteppedWallLimitSeconds = 300;

WebSettings& CurrentWebSettings()
{
    static WebSettings settings;
    return settings;
}

/// For the trace: without host, port and query.
std::string PathOfUrl(std::string_view url)
{
    if (const size_t scheme = url.find("://"); scheme != url.npos)
        url.remove_prefix(std::min(url.find('/', scheme + 3), url.size()));
    return std::string(url.substr(0, url.find('?')));
}

} // namespace

void SetWebSettings(WebSettings settings)
{
    CurrentWebSettings() = std::move(settings);
}

struct WebTransfer::State : std::enable_shared_from_this<State>
{
    std::shared_ptr<WebExchange> exchange = std::make_shared<WebExchange>();
    std::future<void> end; ///< Of the exchange, which the main thread may hear of later.
    std::string path;
    bool isDone = false;
    double began = Clock::RealTime();
    double steppedSeconds = 0;

    /// What the main thread does when the answer is due.
    std::function<void()> Arrival()
    {
        return [weak = weak_from_this()] {
            if (const auto state = weak.lock(); state && !state->isDone) {
                const WebReply& reply = state->exchange->reply;
                const bool answered = reply.outcome == WebOutcome::Answered;
                state->isDone = true;
                Trace("web", answered ? fmt::format("{} {}", reply.status, state->path) : "failed " + state->path);
            }
        };
    }

    void Run(std::function<void()> onOver)
    {
        const auto over = std::make_shared<std::promise<void>>();
        end = over->get_future();
        exchange->onOver = [over, onOver = std::move(onOver)] {
            onOver();
            over->set_value();
        };
        RunOnWebWorker(exchange);
    }

    void BeginOnWall()
    {
        Run([answer = Answer::Expect(kWebAnswers), arrival = Arrival()] { answer.Give(arrival); });
    }

    // Waiting here lets the server see requests in the order of the run, whichever of them are given up later.
    void BeginStepped()
    {
        WebRequest& request = exchange->request;
        const double limit = std::exchange(request.timeLimit, kSteppedWallLimitSeconds);
        request.headers.emplace_back(kSteppedTimeHeader, std::to_string(Clock::UtcMilliseconds()));
        Run([] {});
        end.wait();

        const double usual = request.saveAs.empty() ? kSteppedRequestSeconds : kSteppedDownloadSeconds;
        steppedSeconds = std::max(usual, exchange->steppedDelay);
        const bool isTimeUp = request.saveAs.empty() ? steppedSeconds > limit : std::isinf(steppedSeconds);
        if (isTimeUp)
            exchange->reply = {.outcome = WebOutcome::NetworkError, .error = "Timeout was reached"};
        Answer::Expect(kWebAnswers, isTimeUp ? limit : steppedSeconds).Give(Arrival());
    }
};

WebTransfer::WebTransfer(WebRequest request) : mState(std::make_shared<State>())
{
    mState->path = PathOfUrl(request.url);
    Trace("web", (request.method == WebMethod::Get ? "GET " : "POST ") + mState->path);
    mState->exchange->request = std::move(request);
    mState->exchange->settings = CurrentWebSettings();
    if (Clock::IsStepped())
        mState->BeginStepped();
    else
        mState->BeginOnWall();
}

WebTransfer::~WebTransfer()
{
    const std::lock_guard lock(mState->exchange->writing);
    mState->exchange->isGivenUp = true;
}

bool WebTransfer::IsDone() const
{
    return mState->isDone;
}

float WebTransfer::Progress() const
{
    if (IsDone() && Reply().outcome == WebOutcome::Answered)
        return 1;
    if (mState->steppedSeconds == 0)
        return mState->exchange->progress;
    // What never got an answer shows no progress either.
    const double share = std::min(1.0, (Clock::RealTime() - mState->began) / mState->steppedSeconds);
    return mState->exchange->reply.status == 0 ? 0 : float(share);
}

const WebReply& WebTransfer::Reply() const
{
    if (!IsDone())
        Fail("The request for {} is still under way", mState->path);
    return mState->exchange->reply;
}

const WebReply& WebTransfer::Wait() const
{
    mState->end.wait();
    mState->Arrival()();
    return Reply();
}

} // namespace engine
