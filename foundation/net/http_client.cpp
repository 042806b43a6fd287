/*
 * Sends requests to the backend and turns each transfer's end into one call of the caller's
 * success or failure callback. SendRequest fixes the URL and the callbacks in an InternalCallback,
 * then starts Exchange as a routine on the owning component. Exchange waits for the consent, adds
 * the common headers, runs the transfer and sorts the reply by outcome. Ask takes a shorter path
 * without callbacks or events: it blocks until its transfers have ended. Bodies pass through
 * MaskSecrets before they are logged.
 */
#include "foundation/net/http_client.h"

#include <deque>

#include "engine/codec/utf8.h"
#include "engine/scene/component.h"
#include "engine/web/web_transfer.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/consent.h"
#include "foundation/app/host_values.h"
#include "foundation/log/log.h"
#include "foundation/net/host_resolver.h"
#include "foundation/net/requests.h"
#include "foundation/net/secrets.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

constexpr size_t kLongestLoggedBody = 64 << 10;

std::string BodyForLog(std::string_view body)
{
    // Cutting first bounds the work of masking to 65,536 bytes. The cut counts bytes, so it may
    // fall inside a JSON string or a multi-byte character; MaskSecrets copes with a string left
    // open by hiding it to the end of the text.
    const std::string masked = MaskSecrets(body.substr(0, kLongestLoggedBody));
    return EncodeUtf8(DecodeUtf8(masked)) + (body.size() > kLongestLoggedBody ? "…" : "");
}

/// Tells one request's outcome: first to the caller, then as an event.
struct InternalCallback
{
    std::string url;
    HttpClient::OnSuccess onSuccess;
    HttpClient::OnFailure onFailure;
    std::string session; ///< Of the account that it is about, if any.
    // Set when the callback is built, in SendRequest, and kept by its copies. The cost therefore
    // includes the time spent waiting for the consent.
    std::int64_t mStartTime = TimeUtils::TimeInMillseconds();

    // Seconds with one decimal: 1234 ms gives "1.2".
    std::string Cost() const { return fmt::format("{:.1f}", (TimeUtils::TimeInMillseconds() - mStartTime) / 1000.f); }

    /// The log is sent later. Of an account that has left this tablet, perhaps for good, it tells nothing.
    bool IsForLog() const
    {
        // Compares with the account held when the reply arrives, not when the request was sent. A
        // request without a session is about no account, so its reply may be logged.
        const Account* held = PlayerAccountManager::GetInstance().GetAccount();
        return session.empty() || (held && held->session == session);
    }

    void Success(const Response& response) const
    {
        using namespace EventConstants;
        // Must be asked before onSuccess, since the caller's handler could change the held account
        // and with it the answer.
        if (IsForLog())
            Log::I("HttpClient response: " + BodyForLog(response.body));
        onSuccess(response);
        EventTracker::SendEvent("server_api_success", {{KEY_URL, url}, {KEY_COST, Cost()}});
    }

    void Failure(int type, const std::string& message) const
    {
        using namespace EventConstants;
        Log::E("HttpClient error: {},{}", url, message);
        onFailure(type, message);
        EventTracker::SendEvent(
            "server_api_error",
            {{KEY_URL, url}, {KEY_TYPE, std::to_string(type)}, {KEY_MESSAGE, message}, {KEY_COST, Cost()}});
    }
};

void AppendHeaders(WebRequest& request)
{
    // The version check may go out before the consent, and Ask and Exchange share this list, so
    // the device ID is decided here and stays empty until the consent is given.
    request.headers.insert(request.headers.end(), {{"channel", HostValues::CHANNEL},
                                                   {"Device-Model", HostValues::DEVICE_MODEL},
                                                   {"Device-ID", Consent::IsGiven() ? HostValues::DEVICE_ID : ""},
                                                   {"Device-Network", HostValues::SYSTEM_NETWORK},
                                                   {"Device-Version", HostValues::SYSTEM_VERSION},
                                                   {"Device-Platform", HostValues::SYSTEM_PLATFORM},
                                                   {"Device-Timestamp", TimeUtils::CurrentTimestamp()},
                                                   {"App-Version", HostValues::VERSION},
                                                   {"App-Name", "zelto"},
                                                   {"Service-Phase", HttpClient::DEFAULT_PHASE}});
}

WebRequest ToWeb(const Request& request, const std::string& url)
{
    // The body of a GET is not sent. It still serves SendRequest, which looks for a session in it.
    const bool isPost = request.GetMethod() == Request::Method::POST;
    WebRequest web{.url = url, .headers = {{"Content-Type", HttpClient::kJsonContentType}}};
    Log::I("HttpClient request: {} {}", isPost ? "POST" : "GET", url);
    if (isPost) {
        web.method = WebMethod::Post;
        web.body = request.GetBody().Dump();
        Log::I("HttpClient request: " + BodyForLog(web.body));
    }
    return web;
}

// The parameters are taken by value because the routine outlives the call that starts it;
// references to the caller's locals would dangle after the first wait.
Routine Exchange(WebRequest request, InternalCallback reporter, bool mayPrecedeConsent = false)
{
    if (!mayPrecedeConsent)
        co_await Until(Consent::IsGiven);
    // The reporter's URL is the one used for both kinds of request, as the form overload leaves
    // the URL of its WebRequest empty. Events thus name the address that was really called.
    request.url = reporter.url;
    request.timeLimit = HttpClient::TIMEOUT;
    AppendHeaders(request);
    const WebTransfer transfer(std::move(request));
    co_await Until([&] { return transfer.IsDone(); });

    const WebReply& reply = transfer.Reply();
    // Only this outcome counts towards a switch of host. An error status means that a host did
    // answer, so it leaves the count alone.
    if (reply.outcome == WebOutcome::NetworkError) {
        HostResolver::Get().ReportError();
        reporter.Failure(HttpClient::ERROR_TYPE_NETWORK, reply.error);
    } else if (reply.outcome == WebOutcome::Unfinished) {
        reporter.Failure(HttpClient::ERROR_TYPE_INTERNAL, "Request is not finished!");
    } else if (!reply.IsOk()) {
        reporter.Failure(HttpClient::ERROR_TYPE_SERVER, fmt::format("Error response code {}", reply.status));
    } else {
        reporter.Success({reply.status, reply.body});
    }
}

} // namespace

HttpClient::HttpClient(Component* owner) : mBehaviour(owner ? owner : HostValues::sApp.get()) {}

void HttpClient::SendRequest(const Request& request, OnSuccess onSuccess, OnFailure onFailure) const
{
    // Not every body has a session; Find then gives null and the reporter keeps an empty string,
    // which IsForLog takes as "about no account".
    const Json* session = request.GetBody().Find("session");
    // The host is chosen now. A request that waits for the consent keeps it, even if errors of
    // others switch the host meanwhile.
    InternalCallback reporter{HostResolver::Get().GetHost() + request.GetPath(), onSuccess, onFailure,
                              session ? session->AsString() : ""};
    if (request.GetMethod() != Request::Method::POST && request.GetMethod() != Request::Method::GET)
        return reporter.Failure(ERROR_TYPE_INVALID_PARAMETERS, "Http request method is null!");
    const bool isVersionCheck = request.GetPath() == kVersionCheckPath;
    mBehaviour->Start(Exchange(ToWeb(request, reporter.url), reporter, isVersionCheck));
}

std::vector<std::optional<Response>> HttpClient::Ask(const std::vector<Request>& requests, double timeLimit)
{
    // One empty entry per request, so that callers can match answers to requests by position here
    // as well.
    if (!Consent::IsGiven())
        return std::vector<std::optional<Response>>(requests.size());
    // A deque doesn't move its elements when it grows at the end, so a transfer stays in place
    // once built. All of them are created before the first Wait, rather than one after another's
    // answer.
    std::deque<WebTransfer> transfers;
    for (const Request& request : requests) {
        WebRequest web = ToWeb(request, HostResolver::Get().GetHost() + request.GetPath());
        web.timeLimit = timeLimit;
        AppendHeaders(web);
        transfers.emplace_back(std::move(web));
    }
    std::vector<std::optional<Response>> responses;
    for (const WebTransfer& transfer : transfers) {
        const WebReply& reply = transfer.Wait();
        // A failure leaves an empty entry instead of being skipped, which keeps the order of the
        // requests. It isn't reported to HostResolver either.
        responses.push_back(reply.IsOk() ? std::optional(Response{reply.status, reply.body}) : std::nullopt);
    }
    return responses;
}

void HttpClient::SendRequest(const std::string& path, std::vector<FormPart> form, OnSuccess onSuccess,
                             OnFailure onFailure) const
{
    // No Content-Type is set here, unlike in ToWeb: a multipart type must name the boundary
    // between the parts, which this code doesn't know. No session is passed on, so the reply
    // counts as being about no account.
    mBehaviour->Start(Exchange({.method = WebMethod::Post, .form = std::move(form)},
                               {HostResolver::Get().GetHost() + path, onSuccess, onFailure}));
}

} // namespace Zelto
