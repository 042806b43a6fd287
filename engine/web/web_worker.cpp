/*
 * Runs web exchanges on one background thread that drives curl's multi interface. RunOnWebWorker
 * queues an exchange under a mutex and wakes the thread, whose loop turns the queue into
 * transfers, drops those given up, lets curl move data, finishes what is over and sleeps in a
 * poll. The queue is what the threads share under the mutex; the transfers stay local to the loop.
 */
#include <algorithm>
#include <csignal>
#include <list>
#include <thread>

#include "engine/web/curl_transfer.h"
#include "engine/web/exchange.h"

namespace engine {
namespace {

// How long a silent connection may stay open after its transfer was given up, and the wait with nothing to do.
constexpr int kBusyPollMilliseconds = 100;
constexpr int kIdlePollMilliseconds = 3'600'000;

class WebWorker
{
public:
    WebWorker()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        mMulti = curl_multi_init();
        mThread = std::jthread([this](std::stop_token stop) { Run(stop); });
    }

    ~WebWorker()
    {
        // Without the wakeup the join could wait out an idle poll of an hour. The multi handle
        // goes last, as the loop uses it to its end.
        mThread.request_stop();
        curl_multi_wakeup(mMulti);
        mThread.join();
        curl_multi_cleanup(mMulti);
    }

    void Add(std::shared_ptr<WebExchange> exchange)
    {
        const std::lock_guard lock(mMutex);
        mArrivals.push_back(std::move(exchange));
        // A wakeup that comes before the poll makes that poll return at once, so an exchange
        // queued in between isn't left lying.
        curl_multi_wakeup(mMulti);
    }

private:
    void Run(std::stop_token stop)
    {
        // TLS writes to sockets that the peer may have closed.
        sigset_t brokenPipe;
        sigemptyset(&brokenPipe);
        sigaddset(&brokenPipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

        std::list<CurlTransfer> transfers;
        while (!stop.stop_requested()) {
            for (auto& exchange : TakeArrivals())
                transfers.emplace_back(mMulti, std::move(exchange));
            transfers.remove_if(std::mem_fn(&CurlTransfer::IsGivenUp));

            int count = 0;
            curl_multi_perform(mMulti, &count);
            while (const CURLMsg* message = curl_multi_info_read(mMulti, &count)) {
                const auto over = std::ranges::find(transfers, message->easy_handle, &CurlTransfer::Handle);
                over->Finish(message->data.result);
                transfers.erase(over);
            }
            const int longest = transfers.empty() ? kIdlePollMilliseconds : kBusyPollMilliseconds;
            curl_multi_poll(mMulti, nullptr, 0, longest, nullptr);
        }
    }

    std::vector<std::shared_ptr<WebExchange>> TakeArrivals()
    {
        const std::lock_guard lock(mMutex);
        return std::exchange(mArrivals, {});
    }

    CURLM* mMulti;
    std::mutex mMutex;
    std::vector<std::shared_ptr<WebExchange>> mArrivals;
    std::jthread mThread;
};

} // namespace

void RunOnWebWorker(std::shared_ptr<WebExchange> exchange)
{
    // Made by the first request, so a run without any starts no thread.
    static WebWorker worker;
    worker.Add(std::move(exchange));
}

} // namespace engine
