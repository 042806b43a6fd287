#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>

#include "engine/web/web.h"

namespace engine {

/// What the main thread and the web worker share of one transfer.
struct WebExchange
{
    // Set before the worker gets it.
    WebRequest request;
    WebSettings settings;
    std::function<void()> onOver; ///< Called on the worker; not for one that was given up.

    std::atomic<float> progress = 0;

    // The worker's until onOver.
    WebReply reply;
    double steppedDelay = 0;

    /// Held around each write, so that none follows the giving up.
    std::mutex writing;
    std::atomic<bool> isGivenUp = false;
};

/// Hands the exchange to the one thread that runs them all, side by side.
void RunOnWebWorker(std::shared_ptr<WebExchange> exchange);

} // namespace engine
