#pragma once

#include <memory>

#include "engine/web/web.h"

namespace engine {

/// A request under way. Destroying it gives it up: from then on nothing is written. So a transfer that is a local of
/// a routine ends with the routine's owner:
///
///     WebTransfer transfer({.url = url, .timeLimit = 180, .saveAs = file});
///     co_await Until([&] { return transfer.IsDone(); });
///     if (transfer.Reply().IsOk()) …
///
/// It is never done in the frame in which it began. On the stepped clock the exchange is real, but over when the
/// constructor returns; progress and reply then show in fixed frames.
class WebTransfer
{
public:
    explicit WebTransfer(WebRequest request);
    WebTransfer(const WebTransfer&) = delete;
    ~WebTransfer();

    bool IsDone() const;
    float Progress() const;        ///< 0 to 1.
    const WebReply& Reply() const; ///< Fails until it is done.

    /// Blocks until it is done: for the moment before the app is paused, after which no frame may come.
    const WebReply& Wait() const;

private:
    struct State;
    std::shared_ptr<State> mState;
};

} // namespace engine
