#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string_view>

#include <curl/curl.h>

#include "engine/storage/output_file.h"
#include "engine/web/exchange.h"

namespace engine {

/// One exchange as a libcurl handle. Lives on the web worker.
class CurlTransfer
{
public:
    /// An answer that never ends would fill the disk. The largest pack has 18 MB; tests set another limit.
    static inline std::uint64_t sLargestFile = 128 << 20;

    CurlTransfer(CURLM* multi, std::shared_ptr<WebExchange> exchange);
    CurlTransfer(const CurlTransfer&) = delete;
    ~CurlTransfer();

    CURL* Handle() const { return mHandle; }
    bool IsGivenUp() const { return mExchange->isGivenUp; }

    /// Fills in the reply and reports it.
    void Finish(CURLcode result);

private:
    void SetRoute(const WebSettings& settings);
    void SetContent(const WebRequest& request);
    void AskForRest(const std::string& file);
    void StayWithHost();
    int Measure(curl_off_t all, curl_off_t done);
    bool Keep(std::string_view bytes);
    void OpenFile();
    int Status() const;
    bool IsErrorPage() const;

    CURLM* mMulti;
    std::shared_ptr<WebExchange> mExchange;
    CURL* mHandle = curl_easy_init();
    curl_slist* mHeaders = nullptr;
    curl_slist* mRoute = nullptr;
    curl_mime* mForm = nullptr;
    std::optional<OutputFile> mFile;
    std::uint64_t mFromBefore = 0; ///< What the file held already.
    std::uint64_t mReceived = 0;
    WebOutcome mEndedByUs = WebOutcome::Unfinished; ///< The outcome if there is an error of ours.
    curl_off_t mSeen = 0;
    std::chrono::steady_clock::time_point mLastByte = std::chrono::steady_clock::now();
};

} // namespace engine
