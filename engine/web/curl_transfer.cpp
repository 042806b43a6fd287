/*
 * Carries out one web exchange with libcurl. The constructor sets up a handle and adds it to the
 * multi handle; libcurl then calls back into Keep with the bytes, into Measure for progress and
 * silence and, for a post, into a check of the host before each request. Finish turns the result
 * into the reply and calls onOver. Text in reply.error marks a transfer broken off here and takes
 * precedence over libcurl's own result. The handle holds pointers to this object, its lists and
 * its form, so they must outlive it.
 */
#include "engine/web/curl_transfer.h"

#include <cstdlib>

#include "engine/base/failure.h"
#include "engine/base/names.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr std::uint64_t kLargestAnswerInMemory = 32 << 20;
constexpr long kReceiveBufferBytes = 256 << 10;
constexpr long kMostRedirects = 5;
constexpr int kPartialContent = 206;

std::string HeaderLine(const std::string& name, std::string value)
{
    std::erase_if(value, [](char c) { return c == '\r' || c == '\n'; }); // they would begin another header
    const bool isBlank = value.find_first_not_of(" \t") == value.npos;
    return isBlank ? name + ";" : name + ": " + value; // to libcurl, "Name:" means to leave the header out
}

/// With scheme and port.
std::string HostOf(std::string_view url)
{
    const size_t scheme = url.find("://");
    return LowerCase(url.substr(0, url.find_first_of("/?#", scheme == url.npos ? 0 : scheme + 3)));
}

} // namespace

CurlTransfer::CurlTransfer(CURLM* multi, std::shared_ptr<WebExchange> exchange)
    : mMulti(multi), mExchange(std::move(exchange))
{
    const WebRequest& request = mExchange->request;
    curl_easy_setopt(mHandle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(mHandle, CURLOPT_PROTOCOLS_STR, "http,https");
    // The first request may go over plain HTTP, a redirect may not.
    curl_easy_setopt(mHandle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(mHandle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(mHandle, CURLOPT_MAXREDIRS, kMostRedirects);
    curl_easy_setopt(mHandle, CURLOPT_NOSIGNAL, 1L);
    // Else a name server that keeps silent holds every transfer up, whatever their limits.
    curl_easy_setopt(mHandle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(mHandle, CURLOPT_BUFFERSIZE, kReceiveBufferBytes);
    SetRoute(mExchange->settings);
    SetContent(request);
    if (request.saveAs.empty()) // Else Measure ends it.
        curl_easy_setopt(mHandle, CURLOPT_TIMEOUT_MS, long(request.timeLimit * 1000));
    if (request.goesOn)
        AskForRest(request.saveAs);
    if (request.method == WebMethod::Post)
        StayWithHost();

    // libcurl breaks off when the count returned differs from the one given. The typed variable
    // makes the lambda a plain function pointer, which curl_easy_setopt, taking any type, would
    // not.
    const curl_write_callback receive = [](char* bytes, size_t, size_t count, void* self) {
        return static_cast<CurlTransfer*>(self)->Keep({bytes, count}) ? count : 0;
    };
    curl_easy_setopt(mHandle, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(mHandle, CURLOPT_WRITEDATA, this);

    const curl_xferinfo_callback measure = [](void* self, curl_off_t all, curl_off_t done, curl_off_t, curl_off_t) {
        return static_cast<CurlTransfer*>(self)->Measure(all, done);
    };
    curl_easy_setopt(mHandle, CURLOPT_XFERINFOFUNCTION, measure);
    curl_easy_setopt(mHandle, CURLOPT_XFERINFODATA, this);
    // Progress calls are off by default, and Measure would never run.
    curl_easy_setopt(mHandle, CURLOPT_NOPROGRESS, 0L);

    curl_multi_add_handle(mMulti, mHandle);
}

CurlTransfer::~CurlTransfer()
{
    // The handle must leave the multi handle before it is cleaned up, and the form and lists go
    // last because it refers to them.
    curl_multi_remove_handle(mMulti, mHandle);
    curl_easy_cleanup(mHandle);
    curl_mime_free(mForm);
    curl_slist_free_all(mRoute);
    curl_slist_free_all(mHeaders);
}

void CurlTransfer::SetRoute(const WebSettings& settings)
{
    // Without a folder of certificates libcurl reads the system's file once, not for every connection.
    curl_easy_setopt(mHandle, CURLOPT_CAPATH, nullptr);
    if (!settings.trustedCertificate.empty()) {
        curl_easy_setopt(mHandle, CURLOPT_CAINFO, settings.trustedCertificate.c_str());
        curl_easy_setopt(mHandle, CURLOPT_CA_CACHE_TIMEOUT, 0L); // a server that restarts writes a new one
    }
    if (!settings.connectTo.empty()) {
        // The empty host and port in front match every connection, so "::localhost:8080" sends all
        // there while URL and host header stay.
        mRoute = curl_slist_append(nullptr, ("::" + settings.connectTo).c_str());
        curl_easy_setopt(mHandle, CURLOPT_CONNECT_TO, mRoute);
        curl_easy_setopt(mHandle, CURLOPT_PROXY, "");
    }
}

void CurlTransfer::SetContent(const WebRequest& request)
{
    // Removes the header with which libcurl would ask leave for a larger body and wait for the
    // answer.
    mHeaders = curl_slist_append(nullptr, "Expect:");
    for (const auto& [name, value] : request.headers)
        mHeaders = curl_slist_append(mHeaders, HeaderLine(name, value).c_str());
    curl_easy_setopt(mHandle, CURLOPT_HTTPHEADER, mHeaders);

    if (request.method == WebMethod::Get)
        return;
    if (request.form.empty()) {
        // The size is given because a body may hold zero bytes. libcurl does not copy the body; it
        // stays in mExchange, which this object keeps alive.
        curl_easy_setopt(mHandle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        curl_easy_setopt(mHandle, CURLOPT_POSTFIELDS, request.body.data());
        return;
    }
    mForm = curl_mime_init(mHandle);
    for (const FormPart& field : request.form) {
        curl_mimepart* part = curl_mime_addpart(mForm);
        curl_mime_name(part, field.name.c_str());
        curl_mime_data(part, field.content.data(), field.content.size());
        if (!field.fileName.empty())
            curl_mime_filename(part, field.fileName.c_str());
        if (!field.contentType.empty())
            curl_mime_type(part, field.contentType.c_str());
    }
    curl_easy_setopt(mHandle, CURLOPT_MIMEPOST, mForm);
}

void CurlTransfer::AskForRest(const std::string& file)
{
    // A missing file counts as 0 bytes and is asked for whole; one of 1000 bytes gives the range
    // "1000-".
    mFromBefore = InfoOfFile(file).value_or(FileInfo()).size;
    if (mFromBefore > 0)
        curl_easy_setopt(mHandle, CURLOPT_RANGE, fmt::format("{}-", mFromBefore).c_str());
}

/// A file may take as long as it likes while its bytes come. Anything but 0 breaks the transfer off.
int CurlTransfer::Measure(curl_off_t all, curl_off_t done)
{
    // libcurl counts only what this transfer brings: with 600 bytes there before and 100 of 400
    // come, progress is 700 / 1000.
    if (all > 0)
        mExchange->progress = float(double(mFromBefore + done) / double(mFromBefore + all));

    const auto now = std::chrono::steady_clock::now();
    // The clock starts anew whenever the count has changed, so the limit is on silence and not on
    // the whole.
    if (std::exchange(mSeen, done) != done)
        mLastByte = now;
    const WebRequest& request = mExchange->request;
    return !request.saveAs.empty() && now - mLastByte > std::chrono::duration<double>(request.timeLimit);
}

/// What is posted to a host is for no other: the request follows a redirect only to where it was sent.
void CurlTransfer::StayWithHost()
{
    // libcurl calls this once connected and before it sends, for each redirect as well, so a
    // refused host never gets the body.
    const curl_prereq_callback check = [](void* self, char*, char*, int, int) {
        CurlTransfer& transfer = *static_cast<CurlTransfer*>(self);
        const char* url = nullptr;
        curl_easy_getinfo(transfer.mHandle, CURLINFO_EFFECTIVE_URL, &url);
        if (url && HostOf(url) == HostOf(transfer.mExchange->request.url))
            return CURL_PREREQFUNC_OK;
        transfer.mExchange->reply.error = "The answer leads to another host";
        return CURL_PREREQFUNC_ABORT;
    };
    curl_easy_setopt(mHandle, CURLOPT_PREREQFUNCTION, check);
    curl_easy_setopt(mHandle, CURLOPT_PREREQDATA, this);
}

// Returning false breaks the transfer off.
bool CurlTransfer::Keep(std::string_view bytes)
{
    const std::string& file = mExchange->request.saveAs;
    const std::lock_guard lock(mExchange->writing);
    // An error page sets no error text, so Finish still reports it as answered.
    if (IsGivenUp() || IsErrorPage())
        return false;
    try {
        // Opened with the first bytes, when the status is known; a failed connection or an error
        // page leaves an existing file as it was.
        if (!file.empty() && !mFile)
            OpenFile();
        mReceived += bytes.size();
        if (mReceived > (file.empty() ? kLargestAnswerInMemory : sLargestFile))
            Fail("The answer is too large");
        if (file.empty())
            mExchange->reply.body += bytes;
        else
            mFile->Write(bytes);
        return true;
    } catch (const DiskFull& failure) {
        // Only a full disk has its own outcome; other errors leave mEndedByUs at Unfinished.
        mEndedByUs = WebOutcome::DiskFull;
        mExchange->reply.error = failure.what();
        return false;
    } catch (const std::exception& failure) {
        mExchange->reply.error = failure.what();
        return false;
    }
}

/// A server that cannot go on in the middle sends all of it.
void CurlTransfer::OpenFile()
{
    if (Status() != kPartialContent)
        mFromBefore = 0;
    // The limit in Keep covers the whole file, with the part from before.
    mReceived = mFromBefore;
    const std::string& file = mExchange->request.saveAs;
    mFile.emplace(file, mFromBefore > 0 ? OutputFile::Mode::Append : OutputFile::Mode::Replace);

    curl_off_t length = 0; // Or -1.
    curl_easy_getinfo(mHandle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    const std::uint64_t toCome = std::max<curl_off_t>(length, 0);
    if (toCome > sLargestFile) // A server's mistake, and no reason to say that the device is full.
        Fail("The answer is said to have {} bytes", toCome);
    RequireRoom(FolderOf(file), toCome);
}

int CurlTransfer::Status() const
{
    long status = 0;
    curl_easy_getinfo(mHandle, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
}

/// Nobody reads it, and it may have no end.
bool CurlTransfer::IsErrorPage() const
{
    return Status() >= 400;
}

void CurlTransfer::Finish(CURLcode result)
{
    WebReply& reply = mExchange->reply;
    if (result == CURLE_OK)
        Keep(""); // an empty answer makes its file too
    mFile.reset();

    reply.status = Status();
    // Breaking off in a callback also makes libcurl report an error, so ours is looked at first.
    if (!reply.error.empty()) {
        reply.outcome = mEndedByUs;
    } else if (result != CURLE_OK && !IsErrorPage()) {
        reply.outcome = WebOutcome::NetworkError;
        reply.error = curl_easy_strerror(result); // the detailed text would name addresses and times
    } else {
        reply.outcome = WebOutcome::Answered;
    }
    if (reply.outcome != WebOutcome::Answered)
        reply.body = {};

    // The -1 asks for the headers of the last request, after any redirects. Without this header
    // steppedDelay stays as it was.
    if (curl_header * delay; curl_easy_header(mHandle, kSteppedDelayHeader, 0, CURLH_HEADER, -1, &delay) == CURLHE_OK)
        mExchange->steppedDelay = std::atof(delay->value);
    // Comes last, since the reply is no longer the worker's from here on.
    if (!IsGivenUp())
        mExchange->onOver();
}

} // namespace engine
