/*
 * Cuts schemes off URLs as plain text and fetches the bytes behind a file or web URL in a routine,
 * so that a caller waits for frames instead of blocking.
 */
#include "foundation/resources/resource_url.h"

#include "engine/storage/files.h"
#include "engine/web/web_transfer.h"

namespace Varnoki::Utils {

std::string AssetPathOf(std::string url)
{
    for (size_t at = 0; (at = url.find(kResourceScheme, at)) != url.npos;)
        url.erase(at, kResourceScheme.size());
    return url;
}

Routine FetchUrl(std::string url, std::optional<std::string>& bytes)
{
    if (url.starts_with(kFileScheme)) {
        const auto reading = OnWorker([path = url.substr(kFileScheme.size())] { return TryReadFile(path); });
        bytes = co_await reading;
    } else if (IsWebUrl(url)) {
        const WebTransfer transfer({.url = url});
        co_await Until([&] { return transfer.IsDone(); });
        if (transfer.Reply().IsOk())
            bytes = transfer.Reply().body;
    } else {
        // Nothing is read for other URLs, but the caller still gets its answer in a later frame.
        co_await NextFrame();
    }
}

} // namespace Varnoki::Utils
